/*
 * Asks for the upgrade plans of the signed-in member and reduces the Premium price to a line of
 * text, a trial flag and a nickname.
 */
import type { PlanPrice } from '../../../../../../contract/plans.ts';
import { Cookies } from '../../../../../shared/core/cookies';
import { GetUpgradePlan } from '../../../../../shared/data/account-data';
import { PopulateUpgradePrice } from '../../../../../shared/plans/plan-prices';
import { offerLine, type PriceText } from '../../../../../shared/plans/price-texts';
import { getSignOn } from '../../../../../shared/session/user-session';

export interface PremiumOffer {
  line: PriceText;
  /**
   * A price without a `freeTrial` flag counts as having no trial.
   */
  trial: boolean;
  /**
   * Empty if the price has no nickname.
   */
  nickname: PlanPrice['nickname'];
}

/** A sentence about the price of Premium for this member; null if no price is known. */
export async function premiumOffer(): Promise<PremiumOffer | null> {
  const planId = Cookies.get('cy_promo_plan');
  // The plan id from the cookie is passed on only if there is one. Without a sign-on, the group is
  // null.
  const answer = await GetUpgradePlan(getSignOn()?.groupId ?? null, planId ? { planId } : undefined);
  if (answer.error) return null;
  const { upgradePlans, is_qf_premium_annual } = PopulateUpgradePrice(answer.data);
  const { price } = upgradePlans.QUILLFIN_PREMIUM;
  return {
    line: offerLine(price, is_qf_premium_annual),
    trial: price.freeTrial === true,
    nickname: price.nickname ?? '',
  };
}
