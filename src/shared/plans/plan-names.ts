import type { PlanCode } from '../../../contract/plans.ts';
import { base64Of } from '../util/base64';

/** The names of plans on our pages. */
export type PlanKey = 'basic' | 'premium' | 'premium_plus';
export type PaidPlan = Exclude<PlanKey, 'basic'>;
/** The names of plans in addresses and pixels. */
export type PlanType = 'basic' | 'premium' | 'premiumplus' | 'premiumexpress';

interface Member {
  userPlan?: PlanCode;
  full?: boolean;
}

export function planKey(member: Member | undefined): PlanKey {
  if (member?.userPlan === 'QUILLFIN_PREMIUM') return 'premium';
  return member?.userPlan === 'QUILLFIN_PREMIUM_PLUS' ? 'premium_plus' : 'basic';
}

export const planType = (code: PlanCode | '' | undefined): PlanType =>
  ((code ?? '').toLowerCase().replace(/quillfin|_/g, '') || 'basic') as PlanType;

/** The plan according to the sign-on record. Premium members who haven't finished joining have the express plan. */
export const memberPlanType = (member: Member | undefined): PlanType =>
  member?.userPlan === 'QUILLFIN_PREMIUM' && !member.full ? 'premiumexpress' : planType(member?.userPlan);

/** Encodes the nickname of a price for addresses and pixels. */
export const priceParam = base64Of;
