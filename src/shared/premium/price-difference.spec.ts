/*
 * Checks the monthly price gap between Premium and Premium+ as text, for members with and without
 * a plan of their own. The calls run while the table is being built, before any test starts, so an
 * exception in one of them fails the whole file.
 */
import { expect, it } from 'vitest';
import type { ShownPrice } from '../plans/plan-prices';
import { price_diff_in_premium_plus as difference } from './price-difference';

const plans = (premium: Partial<ShownPrice>, plus: string) => ({
  QUILLFIN_PREMIUM: { price: premium },
  QUILLFIN_PREMIUM_PLUS: { price: { effectivePrice: plus } },
});
const usual = { effectivePrice: '$9.99' };
const bothIntervals = {
  QUILLFIN_PREMIUM: { price: usual },
  QUILLFIN_PREMIUM_PLUS: {
    price: { nickname: 'month', effectivePrice: '$15.99', recurringInterval: 'MONTH' as const },
    price2: { nickname: 'year', effectivePrice: '$131.88', recurringInterval: 'YEAR' as const },
  },
};

// In the fourth row, the intro price of 3.99 wins over 12.99, so 14.99 − 3.99 gives $11.00. The
// yearly row expects 131.88 to count as 10.99 a month: 10.99 − 6.49 = 4.50.
it.each([
  [difference(plans({ ...usual, introOffer: true, introPrice: '$4.99' }, '$14.99'), null), '$10.00'],
  [difference(plans(usual, '$14.99'), null), '$5.00'],
  [difference(plans(usual, '$14.99'), { effectivePrice: '$12.99' }), '$2.00'],
  [difference(plans(usual, '$14.99'), { effectivePrice: '12.99', introPricePerMonth: '3.99' }), '$11.00'],
  [difference(bothIntervals, { effectivePrice: '$9.99', recurringInterval: 'MONTH' }), '$6.00'],
  [difference(bothIntervals, { effectivePrice: '$6.49', recurringInterval: 'YEAR' }), '$4.50'],
  [difference(plans(usual, '$9.99'), null), ''],
  [difference(plans({}, '$14.99'), null), ''],
])('gives "%s"', (text, expected) => expect(text).toBe(expected));
