import { type PlanCode, type PlanKey, planKeyOf } from '../../../contract/plans.ts';
import { getSignOn } from '../session/user-session';
import { base64Of } from '../util/base64';

export type { PlanKey } from '../../../contract/plans.ts';
export type PaidPlan = Exclude<PlanKey, 'basic'>;

interface Member {
  userPlan?: PlanCode;
  viewedPlan?: PlanCode;
}

/**
 * The plan of the account that the member looks at. On a shared account, pages offer what its owner's plan includes.
 */
export const planKey = (member: Member | undefined): PlanKey => planKeyOf(member?.viewedPlan ?? member?.userPlan);

/** Whether the account that the member looks at is on the free plan. */
export const onFreePlan = (): boolean => planKey(getSignOn()) === 'basic';

/** The member's own plan, for whatever is about buying, paying, sharing and their own settings. */
export const ownPlanKey = (member: Member | undefined): PlanKey => planKeyOf(member?.userPlan);

/** Whether the member bought Premium before they finished signing up. */
export const isExpress = (member: Member | undefined): boolean => member?.userPlan === 'QUILLFIN_PREMIUM_EXPRESS';

/** Encodes the nickname of a price for addresses and pixels. */
export const priceParam = base64Of;
