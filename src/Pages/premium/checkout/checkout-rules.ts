import type { CheckoutPlan } from '../../../../contract/plans.ts';
import { centsOf, type ShownPlans, type ShownPrice, type SoldPlan } from '../../../shared/plans/plan-prices';
import { formatMoney } from '../../../shared/util/money';

/** What a price asks of the checkout. */
export interface PaymentPath {
  is_free_trial: boolean;
  /** "order" charges now, "trial" keeps a card for later, "change" only notes what follows the current plan. */
  action: 'order' | 'trial' | 'change';
  /** Which form takes a new card. Who moves to another interval, or pays nothing, does it with the card they have. */
  form: 'payment' | 'setup' | 'none';
}

export function paymentPath(plan: CheckoutPlan, has_card: boolean): PaymentPath {
  const { freeTrial, amountInCents, productTitle, shouldCaptureAmount, isDirectChangeToPlan } = plan;
  const is_free_trial = freeTrial === true || (amountInCents === 0 && productTitle.includes('Free Trial'));
  // A direct change wins: nothing is paid for it, whatever else is said of the price.
  if (isDirectChangeToPlan) return { is_free_trial, action: 'change', form: 'none' };
  if (is_free_trial && !shouldCaptureAmount) return { is_free_trial, action: 'trial', form: 'setup' };
  const settled = plan.isFreeUpgrade || plan.isChangeInterval;
  return { is_free_trial, action: 'order', form: settled && has_card ? 'none' : 'payment' };
}

export const planCode = ({ productTitle }: Pick<CheckoutPlan, 'productTitle'>): SoldPlan =>
  /premium(\+| plus)/i.test(productTitle) ? 'QUILLFIN_PREMIUM_PLUS' : 'QUILLFIN_PREMIUM';

/** The formatted price of a plan, by the name that the checkout buys. */
export function shownPrice(plan_info: ShownPlans, nickname: string): Partial<ShownPrice> | undefined {
  return Object.values(plan_info)
    .flatMap(({ price, price2 }) => [price, ...(price2 ? [price2] : [])])
    .find((price) => price.nickname === nickname);
}

export interface BreakdownRow {
  label: string;
  amount: string;
}

/** How the price comes about. Without a discount there is nothing to explain. */
export function breakdown(price: Partial<ShownPrice> | undefined): BreakdownRow[] {
  const [list, effective] = [centsOf(price?.rawListPrice), centsOf(price?.rawEffectivePrice)];
  if (!(list > effective)) return [];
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
  return `${isUpgrade ? 'Upgrade' : 'Pay'} ${isUpgrade ? 'for ' : ''}${formatMoney(amountInCents)}`;
}
