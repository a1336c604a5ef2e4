import { GetUpgradePrices } from '../../shared/data/account-data';
import { PopulateUpgradePrice, type UpgradePrices } from '../../shared/plans/plan-prices';

export interface PlanPrices extends UpgradePrices {
  /** Both plans are sold by the month, `price`, and by the year, `price2`. */
  is_combined: boolean;
}

/** The prices of both intervals, for who is here now. */
export async function GetPlanPrices(): Promise<PlanPrices> {
  const prices = await GetUpgradePrices();
  if (!prices.upgradePlans.QUILLFIN_PREMIUM.price2) return { ...prices, is_combined: false };
  return { ...PopulateUpgradePrice(prices.upgradePlans, 'price2', true), is_combined: true };
}
