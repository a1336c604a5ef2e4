import type { PlanCode } from '../../../contract/plans.ts';
import { getSignOn } from '../session/user-session';
import { base64Of } from '../util/base64';

/** The names of plans on our pages. */
export type PlanKey = 'basic' | 'premium' | 'premium_plus';
export type PaidPlan = Exclude<PlanKey, 'basic'>;
/** The names of plans in addresses and pixels. */
export type PlanType = 'basic' | 'premium' | 'premiumplus' | 'premiumexpress';

interface Member {
  userPlan?: PlanCode;
  viewedPlan?: PlanCode;
  full?: boolean;
}

function keyOf(code: PlanCode | undefined): PlanKey {
  if (code === 'QUILLFIN_PREMIUM') return 'premium';
  return code === 'QUILLFIN_PREMIUM_PLUS' ? 'premium_plus' : 'basic';
}

/**
 * The plan of the account that the member looks at. On a shared account, pages offer what its owner's plan includes.
 */
export const planKey = (member: Member | undefined): PlanKey => keyOf(member?.viewedPlan ?? member?.userPlan);

/** Whether the account that the member looks at is on the free plan. */
export const onFreePlan = (): boolean => planKey(getSignOn()) === 'basic';

/** The member's own plan, for whatever is about buying, paying, sharing and their own settings. */
export const ownPlanKey = (member: Member | undefined): PlanKey => keyOf(member?.userPlan);

/** Whether the member bought Premium before they finished signing up. */
export const isExpress = (member: Member | undefined): boolean => member?.userPlan === 'QUILLFIN_PREMIUM_EXPRESS';

export const planType = (code: PlanCode | '' | undefined): PlanType =>
  ((code ?? '').toLowerCase().replace(/quillfin|_/g, '') || 'basic') as PlanType;

/** The plan according to the sign-on record. Premium members who haven't finished joining have the express plan. */
export const memberPlanType = (member: Member | undefined): PlanType =>
  member?.userPlan === 'QUILLFIN_PREMIUM' && !member.full ? 'premiumexpress' : planType(member?.userPlan);

/** Encodes the nickname of a price for addresses and pixels. */
export const priceParam = base64Of;
