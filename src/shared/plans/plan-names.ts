import type { PlanCode } from '../../../contract/plans.ts';
import { base64Of } from '../util/base64';

/** How pages speak of a plan. */
export type PlanKey = 'basic' | 'premium' | 'premium_plus';
export type PaidPlan = Exclude<PlanKey, 'basic'>;
/** How addresses and pixels do. */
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

/** Where only the sign-on is known: Premium of who hasn't signed up to the end is the express one. */
export const memberPlanType = (member: Member | undefined): PlanType =>
  member?.userPlan === 'QUILLFIN_PREMIUM' && !member.full ? 'premiumexpress' : planType(member?.userPlan);

/** The nickname of a price as addresses and pixels carry it. */
export const priceParam = base64Of;
