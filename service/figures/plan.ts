import { monthsBetween, shiftMonths } from '../../contract/days.ts';
import { type Feature, includes } from '../../contract/plan-features.ts';
import { type ActivePlanRecord, type Amount, type PlanCode, planKeyOf, type PlanPrice } from '../../contract/plans.ts';
import { centsOf } from '../core/cents.ts';
import type { Billing, OwnPlan } from '../records/billing.ts';
import { knownPrice } from './plan-prices.ts';

/**
 * The member's plan and its price. `people/renewal.ts` renews and ends plans; `contract/plan-features.ts` says what they
 * include.
 */

export interface Payer {
  billing: Billing;
}

export const ownPlan = ({ billing }: Payer): OwnPlan | null => billing.plan;

export const planOf = ({ billing: { plan } }: Payer): PlanCode =>
  plan ? knownPrice(plan.nickname).code : 'QUILLFIN_BASIC';

/** Whether the member is on the free plan. Ask `hasFeature` if this is about what a plan includes. */
export const isBasic = (member: Payer): boolean => planOf(member) === 'QUILLFIN_BASIC';

export const hasFeature = (member: Payer, feature: Feature): boolean => includes(planKeyOf(planOf(member)), feature);

/** A price such as 9.99 or "$9.99" in cents. */
export const priceCents = (amount: Amount | undefined): number => centsOf(Number(String(amount).replace('$', '')));

/** The length of a billing period in months. */
export const monthsOf = ({ recurringInterval }: PlanPrice): number => (recurringInterval === 'YEAR' ? 12 : 1);

type Running = Pick<OwnPlan, 'nickname' | 'began'>;

/** The plan of the next period, which the member may have asked to change. */
export const nextPlan = ({ nickname, began, next, until }: OwnPlan): Running =>
  next ? { nickname: next, began: until } : { nickname, began };

/** Whether the lower price of the first months applies to a period that begins on `day`. */
const isIntro = ({ nickname, began }: Running, day: string): boolean => {
  const { introOffer, introDuration = 1 } = knownPrice(nickname).price;
  return introOffer === true && monthsBetween(began, day) < introDuration;
};

/** What a period that begins on `day` costs, in cents. */
export function priceOn(plan: Running, day: string): number {
  const { introPrice, effectivePrice } = knownPrice(plan.nickname).price;
  return priceCents(isIntro(plan, day) ? introPrice : effectivePrice);
}

export const endOfPeriod = ({ nickname, began }: Running, day: string): string =>
  shiftMonths(began, monthsBetween(began, day) + monthsOf(knownPrice(nickname).price));

export function activePlan(member: Payer): ActivePlanRecord | undefined {
  const plan = ownPlan(member);
  if (!plan) return undefined;
  const { price } = knownPrice(plan.nickname);
  const unpaid = member.billing.charges.find(({ open }) => open);
  return {
    orderId: plan.orderId,
    productName: planOf(member),
    recurringInterval: price.recurringInterval,
    recurringPrice: price.effectivePrice,
    effectivePrice: price.effectivePrice,
    introPrice: null,
    ...(!plan.trial &&
      isIntro(plan, plan.since) && {
        introOffer: true,
        introPrice: price.introPrice,
        introDuration: price.introDuration,
      }),
    nextBillingDate: plan.until,
    ...(plan.trial && { inTrial: true }),
    ...(plan.cancelled && { cancelled: true }),
    ...(plan.next && { nextNickname: plan.next }),
    ...(plan.in_store && { isAppleOrder: true }),
    ...(unpaid && { unpaidInvoice: unpaid.id }),
  };
}
