/*
 * Checks the billing texts with tables of cases. Each case lays a few changed fields over one base
 * plan and compares the whole text, so a row shows just what matters for its result.
 */
import { expect, it } from 'vitest';
import type { Subscription } from '../../../../contract/checkout.ts';
import { priceText, statusLines } from './billing-texts';

/**
 * A running monthly plan without an introductory price, trial, cancellation or pending change.
 * Changing a field here affects the cases of both tables.
 */
const plan: Subscription = {
  orderId: 'QF-1',
  productTitle: 'Premium',
  recurring: true,
  recurringInterval: 'MONTH',
  effectivePrice: '$9.99',
  nextPaymentDate: 'Jan 3, 2027',
  currentPeriodEndDate: 'Jan 3, 2027',
  isFreeTrial: false,
  cancelled: false,
  isAppleOrder: false,
  isCombined: false,
  hasFailedPayment: false,
};

// The durations 1, 12 and 3 cover the three wordings: month, year and a number of months.
it.each([
  [{}, 'per month'],
  [{ recurring: false }, ''],
  [{ introOfferPrice: '$1', introOfferDurationInMonths: 1 }, 'for the first month, $9.99 per month after that.'],
  [{ introOfferPrice: '$1', introOfferDurationInMonths: 12, recurring: false }, 'for the first year.'],
  [{ introOfferPrice: '$1', introOfferDurationInMonths: 3, recurring: false }, 'for the first 3 months.'],
])('says what is paid: %j', (changes, text) => expect(priceText({ ...plan, ...changes })).toBe(text));

const combined = { isCombined: true, savingsAnnual: '$42.00' };
// The order of the expected lines counts. The last two rows also show that a cancellation outranks
// the rest: the pending change adds no line.
it.each([
  [{}, ['Your plan renews on Jan 3, 2027.']],
  [combined, ['Your plan renews on Jan 3, 2027.', 'You save $42.00 a year with annual billing.']],
  [{ ...combined, isAppleOrder: true }, []],
  [{ isFreeTrial: true }, ['Free trial until Jan 3, 2027; $9.99/month after that.']],
  [
    { isFreeTrial: true, pendingPlanChangeExpiresDate: 'Jan 3, 2027' },
    ['Free trial until Jan 3, 2027.', 'Your subscription will be updated to monthly billing on Jan 3, 2027.'],
  ],
  [
    { isFreeTrial: true, cancelled: true },
    ['Your free trial is canceled. You will have free access to all premium features until Jan 3, 2027.'],
  ],
  [
    { cancelled: true, pendingPlanChangeExpiresDate: 'Jan 3, 2027' },
    ['Your Premium subscription is canceled. You will have access to all Premium features until Jan 3, 2027.'],
  ],
])('describes the status: %j', (changes, lines) => expect(statusLines({ ...plan, ...changes })).toEqual(lines));
