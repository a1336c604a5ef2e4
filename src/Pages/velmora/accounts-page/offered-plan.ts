import { GetUpgradePrices } from '../../../shared/data/account-data';
import { onFreePlan } from '../../../shared/plans/plan-names';

/** The id of the price offered to members on the free plan, for the pixels; null for everyone else. */
export async function offeredPlan(): Promise<string | null> {
  if (!onFreePlan()) return null;
  const prices = await GetUpgradePrices().catch(() => null);
  return prices?.upgradePlans.QUILLFIN_PREMIUM.price.nickname ?? null;
}
