import type { ActivePlanRecord, PlanCode } from '../../contract/plans.ts';
import { dayFromNow } from '../core/clock.ts';
import type { Billing, OwnPlan } from '../seed/billing.ts';
import { knownPrice } from '../seed/plans.ts';

/** What a member pays for. Which features come with it, and how each of them stands, is in `people/plan-features.ts`. */

interface Payer {
  billing: Billing;
}

export const ownPlan = ({ billing }: Payer): OwnPlan | null => billing.plan;

export const planOf = ({ billing: { plan } }: Payer): PlanCode =>
  plan ? knownPrice(plan.nickname).code : 'QUILLFIN_BASIC';

/** On the free plan. */
export const isBasic = (member: Payer): boolean => planOf(member) === 'QUILLFIN_BASIC';

/** A plan that was cancelled lasts as long as it is paid for. */
export function endPlan({ billing }: Payer): void {
  const { plan } = billing;
  if (!plan?.cancelled || plan.until >= dayFromNow(0)) return;
  billing.plan = null;
  // Nobody pays for days that they didn't have.
  for (const charge of billing.charges) charge.open = false;
}

export function activePlan(member: Payer): ActivePlanRecord | undefined {
  const plan = ownPlan(member);
  if (!plan) return undefined;
  const { price } = knownPrice(plan.nickname);
  return {
    orderId: plan.orderId,
    productName: planOf(member),
    recurringInterval: price.recurringInterval,
    recurringPrice: price.effectivePrice,
    effectivePrice: price.effectivePrice,
    introPrice: null,
    nextBillingDate: plan.until,
    ...(plan.trial && { inTrial: true }),
    ...(plan.cancelled && { cancelled: true }),
    ...(plan.in_store && { isAppleOrder: true }),
  };
}
