/*
 * Checks the rules that turn a plan into a way to pay, a button label, a plan code and a price
 * breakdown. The payment cases each change a few fields of a yearly plan that costs $77.88. They
 * work out the payment path first, because the label depends on its action.
 */
import { expect, it } from 'vitest';
import type { CheckoutPlan } from '../../../../contract/plans.ts';
import { breakdown, payLabel, paymentPath, planCode } from './checkout-rules';

const plan = (changes: Partial<CheckoutPlan>): CheckoutPlan => ({
  nickname: 'n',
  appStoreProductId: 'p',
  recurringInterval: 'YEAR',
  listPrice: '$119.88',
  effectivePrice: '$77.88',
  productTitle: 'Premium',
  amountInCents: 7788,
  isUpgrade: false,
  ...changes,
});
const trial = { freeTrial: true, amountInCents: 0 };

// The columns are the case's name, the changed fields, whether a usable card is saved, and the
// expected action, form and label.
it.each([
  ['a purchase', {}, true, 'order', 'payment', 'Pay $77.88'],
  ['an upgrade', { isUpgrade: true }, true, 'order', 'payment', 'Upgrade for $77.88'],
  ['a trial', trial, true, 'trial', 'setup', 'Start Free Trial'],
  [
    'a trial by its name only',
    { amountInCents: 0, productTitle: 'Premium Free Trial' },
    true,
    'trial',
    'setup',
    'Start Free Trial',
  ],
  [
    'a trial that takes a payment',
    { freeTrial: true, amountInCents: 100, shouldCaptureAmount: true },
    true,
    'order',
    'payment',
    'Pay $1.00',
  ],
  ['another interval', { isChangeInterval: true }, true, 'order', 'card', 'Pay $77.88'],
  ['a free upgrade', { isFreeUpgrade: true, amountInCents: 0 }, true, 'order', 'none', 'Upgrade for Free'],
  [
    'a free upgrade without a card',
    { isFreeUpgrade: true, amountInCents: 0 },
    false,
    'order',
    'setup',
    'Upgrade for Free',
  ],
  [
    'a direct change, whatever else it is',
    { ...trial, isDirectChangeToPlan: true, isChangeInterval: true },
    true,
    'change',
    'none',
    'Change Plan',
  ],
])('knows what %s takes', (_, changes, has_card, action, form, label) => {
  const path = paymentPath(plan(changes), has_card);
  expect(path).toMatchObject({ action, form });
  expect(payLabel(plan(changes), path)).toBe(label);
});

it.each([
  ['Premium', 'QUILLFIN_PREMIUM'],
  ['Premium+', 'QUILLFIN_PREMIUM_PLUS'],
  ['Premium Plus', 'QUILLFIN_PREMIUM_PLUS'],
])('activates "%s" as %s', (productTitle, code) => expect(planCode({ productTitle })).toBe(code));

it('explains a price that has a discount', () => {
  const price = { recurringInterval: 'YEAR', rawListPrice: '$119.88', rawEffectivePrice: '$77.88' } as const;
  // 11988 - 7788 = 4200 cents, hence the discount of $42.00.
  expect(breakdown(price, 7788).map(({ amount }) => amount)).toEqual(['$119.88', '-$42.00', '$77.88']);
  // Here $74.34 is due instead of the plan's $77.88, so the rows wouldn't lead to the amount due
  // and are left out.
  expect(breakdown(price, 7434)).toEqual([]);
  // Equal list and effective prices leave no discount to show.
  expect(breakdown({ ...price, rawListPrice: '$77.88' }, 7788)).toEqual([]);
  expect(breakdown(undefined, 7788)).toEqual([]);
});
