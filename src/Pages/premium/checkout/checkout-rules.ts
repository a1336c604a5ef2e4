import type { CheckoutPlan } from '../../../../contract/plans.ts';
import { centsOf, type ShownPlans, type ShownPrice, type SoldPlan } from '../../../shared/plans/plan-prices';
import { formatMoney } from '../../../shared/util/money';

/** What buying at this price involves. */
export interface PaymentPath {
  is_free_trial: boolean;
  /**
   * "order" charges now, "trial" saves a card for later, and "change" only schedules the plan that follows the current
   * one.
   */
  action: 'order' | 'trial' | 'change';
  form: PaymentFormKind;
}

/**
 * How to pay with something new: "payment" takes a card or Google Pay, "card" only a card, and "setup" saves one for
 * later. With "none", only a saved card can be used, because nothing is due.
 */
export type PaymentFormKind = 'payment' | 'card' | 'setup' | 'none';

/** `has_card`: the member has a saved card that can still pay. */
export function paymentPath(plan: CheckoutPlan, has_card: boolean): PaymentPath {
  const { freeTrial, amountInCents, productTitle, shouldCaptureAmount, isDirectChangeToPlan } = plan;
  const is_free_trial = freeTrial === true || (amountInCents === 0 && productTitle.includes('Free Trial'));
  // This comes first: a scheduled change is free, even if the price has an amount.
  if (isDirectChangeToPlan) return { is_free_trial, action: 'change', form: 'none' };
  if (is_free_trial && !shouldCaptureAmount) return { is_free_trial, action: 'trial', form: 'setup' };
  if (!amountInCents) return { is_free_trial, action: 'order', form: has_card ? 'none' : 'setup' };
  return { is_free_trial, action: 'order', form: plan.isChangeInterval ? 'card' : 'payment' };
}

export const planCode = ({ productTitle }: Pick<CheckoutPlan, 'productTitle'>): SoldPlan =>
  /premium(\+| plus)/i.test(productTitle) ? 'QUILLFIN_PREMIUM_PLUS' : 'QUILLFIN_PREMIUM';

/** The formatted price of the plan with this nickname. */
export function shownPrice(plan_info: ShownPlans, nickname: string): Partial<ShownPrice> | undefined {
  return Object.values(plan_info)
    .flatMap(({ price, price2 }) => [price, ...(price2 ? [price2] : [])])
    .find((price) => price.nickname === nickname);
}

export interface BreakdownRow {
  label: string;
  amount: string;
}

/**
 * How the price is calculated. Empty if there is no discount to explain, or if something else is due, for example after
 * a credit: the plan's own details explain that.
 */
export function breakdown(price: Partial<ShownPrice> | undefined, due: number): BreakdownRow[] {
  const [list, effective] = [centsOf(price?.rawListPrice), centsOf(price?.rawEffectivePrice)];
  if (!(list > effective) || effective !== due) return [];
  return [
    { label: price?.recurringInterval === 'YEAR' ? 'Annual Price' : 'Monthly Price', amount: formatMoney(list) },
    { label: 'Discount', amount: `-${formatMoney(list - effective)}` },
    { label: 'Total', amount: formatMoney(effective) },
  ];
}

export function payLabel({ amountInCents, isUpgrade }: CheckoutPlan, { action }: PaymentPath): string {
  if (action === 'change') return 'Change Plan';
  if (action === 'trial') return 'Start Free Trial';
  if (!amountInCents) return 'Upgrade for Free';
  return `${isUpgrade ? 'Upgrade for' : 'Pay'} ${formatMoney(amountInCents)}`;
}
