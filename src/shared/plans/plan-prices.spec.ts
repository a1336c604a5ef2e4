/*
 * Checks the amounts that screens show, using plan records built by two small helpers. The rows
 * name just the fields that matter to them and are compared with toMatchObject, so a change in
 * another field goes unnoticed. The expected figures follow from calculating in whole cents and
 * rounding percentages down.
 */
import { expect, it } from 'vitest';
import type { ActivePlanRecord, PlanPrice } from '../../../contract/plans.ts';
import { planKey } from './plan-names';
import { PopulateCurrentActivePlan, PopulateUpgradePrice, type ShownPrice } from './plan-prices';

/**
 * The nickname must not be empty, because PopulateUpgradePrice hands back a plan without one
 * uncalculated.
 */
const price = (input: Partial<PlanPrice>): PlanPrice => ({
  nickname: 'n',
  appStoreProductId: 'p',
  recurringInterval: 'MONTH',
  listPrice: 9.99,
  effectivePrice: 9.99,
  ...input,
});
const year = (listPrice: number | string, effectivePrice: number | string, more: Partial<PlanPrice> = {}): PlanPrice =>
  price({ recurringInterval: 'YEAR', listPrice, effectivePrice, ...more });
const intro = { introOffer: true, introPrice: 0.99, introDuration: 1 };

/**
 * In the yearly row, 11988 cents / 12 = 999 and 7788 / 12 = 649, so 350 are saved, and 350 * 100 /
 * 999 rounds down to 35. A tenth off comes out as 10 only in cents: in dollars, 1 - 0.9 falls just
 * short of 0.1, which would round down to 9. The first year costs 5988 / 12 = 499 cents a month.
 */
const cases: [string, PlanPrice, Partial<ShownPrice>][] = [
  [
    'yearly',
    year('$119.88', '$77.88'),
    {
      listPrice: '$9.99',
      effectivePrice: '$6.49',
      effectiveYearPrice: '$77.88',
      discountYearAmount: '$42.00',
      discountAmount: '$3.50',
      save: 35,
    },
  ],
  ['evenly divided', year(120, 60), { listPrice: '$10', effectivePrice: '$5', discountAmount: '$5.00', save: 50 }],
  ['exactly a tenth off', price({ listPrice: 1, effectivePrice: 0.9 }), { save: 10 }],
  ['monthly', price({}), { listPrice: 9.99, effectivePrice: 9.99, discountAmount: '$0.00', save: 0 }],
  ['unknown', price({ listPrice: '$', effectivePrice: '$' }), { effectivePrice: '$', discountAmount: '', save: 0 }],
  // If this were merged into the monthly price, it would look as if every month cost $0.99.
  ['a first month', price(intro), { introOffer: true, effectivePrice: 9.99, introSave: 90, introPriceCent: 99 }],
  [
    'a first year',
    year(119.88, 77.88, { introOffer: true, introPrice: 59.88 }),
    { introOffer: false, introOfferDiscounted: true, realEffectivePrice: 77.88, effectivePrice: '$4.99' },
  ],
];
it.each(cases)('shows a price that is %s', (_, input, expected) => {
  const plans = { QUILLFIN_PREMIUM: { price: input } };
  const first = PopulateUpgradePrice(plans);
  expect(first.upgradePlans.QUILLFIN_PREMIUM.price).toMatchObject(expected);
  // Calculating again from the same record must give the same figures.
  expect(PopulateUpgradePrice(plans)).toEqual(first);
});

// With a discount of its own, the yearly price is 575 instead of 999 cents a month, which saves
// 42%. Without one, the saving is taken from the monthly price, which also becomes the list price.
// It is copied unformatted, hence the number 9.99 instead of '$9.99'.
it.each([
  ['a discount of its own', 119.88, 68.99, { monthlySave: 42, save: 42, listPrice: '$9.99' }],
  ['no discount', 68.99, 68.99, { monthlySave: 42, save: 42, listPrice: 9.99 }],
])('compares a yearly second price that has %s with the monthly one', (_, list, effective, expected) => {
  const plans = { QUILLFIN_PREMIUM: { price: price({}), price2: year(list, effective, { nickname: 'second' }) } };
  const { upgradePlans, ...annual } = PopulateUpgradePrice(plans, 'price2', true);
  expect(upgradePlans.QUILLFIN_PREMIUM.price2).toMatchObject(expected);
  expect(upgradePlans.QUILLFIN_PREMIUM.nickname).toBe('second');
  expect(annual).toMatchObject({ is_qf_premium_annual: true, qf_premium_annual: 68.99, qf_premium_plus_annual: '' });
});

// 6899 cents / 12 rounds to 575. The amount of 410 cents is expected as '$4.1', without a final
// zero.
it.each([
  ['YEAR', { recurringPrice: 68.99 }, { recurringPrice: '$5.75' }],
  ['MONTH', { recurringPrice: '$9.99', introPrice: 0.99 }, { recurringPrice: '$9.99', introPricePerMonth: 0.99 }],
  ['YEAR', { introPrice: 11.88, effectivePrice: 49.2 }, { introPricePerMonth: '$0.99', effectivePrice: '$4.1' }],
] as const)("shows the price of the member's plan per month: %s %j", (recurringInterval, input, expected) => {
  const plan = { recurringPrice: 60, effectivePrice: 60, nextBillingDate: '2027-01-15', ...input };
  const shown = PopulateCurrentActivePlan({ ...plan, recurringInterval } as ActivePlanRecord);
  expect(shown).toMatchObject(expected);
  expect(shown.nextBillingDate?.getDate()).toBe(15);
});

it.each([
  ['QUILLFIN_PREMIUM', 'premium'],
  ['QUILLFIN_PREMIUM_PLUS', 'premium_plus'],
  [undefined, 'basic'],
] as const)('%s is "%s"', (userPlan, key) => {
  expect(planKey({ userPlan })).toBe(key);
});
