/*
 * Turns a subscription into the sentences of the billing page: `priceText` gives the words after
 * the price, `statusLines` what happens to the plan next. Dates and prices arrive as finished
 * strings and are inserted unchanged.
 */
import type { Subscription } from '../../../../contract/checkout.ts';

/**
 * 1 gives 'month', 12 gives 'year' and 3 gives '3 months', to follow the words 'for the first'.
 */
const months = (count: number): string => (count === 1 ? 'month' : count === 12 ? 'year' : `${count} months`);

/** The terms next to a subscription's price. */
export function priceText(plan: Subscription): string {
  const { introOfferPrice, introOfferDurationInMonths = 1, recurring, recurringInterval, effectivePrice } = plan;
  const interval = recurringInterval.toLowerCase();
  // Without an introductory price, a monthly plan gives 'per month' and a single payment gives no
  // text.
  if (!introOfferPrice) return recurring ? `per ${interval}` : '';
  const after = recurring ? `, ${effectivePrice} per ${interval} after that.` : '.';
  return `for the first ${months(introOfferDurationInMonths)}${after}`;
}

/** The status of a subscription, with one sentence per line. */
export function statusLines(plan: Subscription): string[] {
  const { productTitle: title, nextPaymentDate: next, currentPeriodEndDate: end, effectivePrice } = plan;
  const { recurring, recurringInterval, pendingDowngradeExpiresDate, pendingPlanChangeExpiresDate } = plan;
  // Has to come before the check for `cancelled` alone, which would also catch a cancelled trial
  // and describe it as a subscription.
  if (plan.cancelled && plan.isFreeTrial)
    return [`Your free trial is canceled. You will have free access to all premium features until ${next}.`];
  // Returns at once, so pending changes, renewal and savings are left out for a cancelled plan.
  if (plan.cancelled)
    return [`Your ${title} subscription is canceled. You will have access to all ${title} features until ${end}.`];

  const lines: string[] = [];
  const interval = recurring ? `/${recurringInterval.toLowerCase()}` : '';
  // After a requested change, `paymentStatusText` names the new price.
  const has_changed = pendingDowngradeExpiresDate || pendingPlanChangeExpiresDate;
  // A monthly trial at $9.99 ends in '; $9.99/month after that.', but in a plain full stop if a
  // change is pending.
  const after = has_changed ? '.' : `; ${effectivePrice}${interval} after that.`;
  if (plan.isFreeTrial) lines.push(`Free trial until ${next}${after}`);
  if (pendingDowngradeExpiresDate)
    lines.push(
      title === 'Premium+'
        ? `Your subscription plan will be updated from Premium+ to Premium at the end of the current billing cycle, ending on ${pendingDowngradeExpiresDate}.`
        : `Your subscription will be updated at the end of the current billing cycle on ${pendingDowngradeExpiresDate}.`,
    );
  if (pendingPlanChangeExpiresDate)
    lines.push(`Your subscription will be updated to monthly billing on ${pendingPlanChangeExpiresDate}.`);
  // The renewal is only mentioned if no trial or pending change has been described above.
  if (!lines.length && recurring && !plan.isAppleOrder) lines.push(`Your plan renews on ${next}.`);
  if (plan.isCombined && plan.savingsAnnual && !plan.isAppleOrder)
    lines.push(`You save ${plan.savingsAnnual} a year with annual billing.`);
  return lines;
}
