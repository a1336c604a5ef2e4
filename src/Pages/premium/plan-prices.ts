import { GetUpgradePrices } from '../../shared/data/account-data';
import { PopulateUpgradePrice, type UpgradePrices } from '../../shared/plans/plan-prices';

export interface PlanPrices extends UpgradePrices {
  /** True if there are monthly prices (`price`) and yearly prices (`price2`). */
  is_combined: boolean;
}

/** The prices of both billing intervals for the current visitor or member. */
export async function GetPlanPrices(): Promise<PlanPrices> {
  const prices = await GetUpgradePrices();
  if (!prices.upgradePlans.QUILLFIN_PREMIUM.price2) return { ...prices, is_combined: false };
  return { ...PopulateUpgradePrice(prices.upgradePlans, 'price2', true), is_combined: true };
}
