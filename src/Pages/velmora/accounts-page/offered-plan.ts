import { GetUpgradePrices } from '../../../shared/data/account-data';
import { planKey } from '../../../shared/plans/plan-names';
import { getSignOn } from '../../../shared/session/user-session';

export const isBasic = (): boolean => planKey(getSignOn()) === 'basic';

/** The id of the price offered to members on the free plan, for the pixels; null for everyone else. */
export async function offeredPlan(): Promise<string | null> {
  if (!isBasic()) return null;
  const prices = await GetUpgradePrices().catch(() => null);
  return prices?.upgradePlans.QUILLFIN_PREMIUM.price.nickname ?? null;
}
