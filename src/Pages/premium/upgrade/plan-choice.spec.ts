/*
 * Checks the buttons and price texts of the plan cards with tables of cases and plain price
 * objects. The first tests cover the buttons for members, visitors and trials, the next ones the
 * price lines, and the last ones the yearly label and the seasonal banner. Tests of members' own
 * prices pass the result of `ownPrice` on to `priceLines`, so they cover both steps together.
 */
import { expect, it } from 'vitest';
import type { Interval } from '../../../../contract/plans.ts';
import type { PlanKey } from '../../../shared/plans/plan-names';
import { type Price } from '../../../shared/plans/price-texts';
import { annualLabel, choiceFor, type Chooser, getHolidayBanner, ownPrice, priceLines } from './plan-choice';

/**
 * A logged-in member who isn't in a trial, with plans sold by the month and by the year. `more` is
 * spread last so that it can override these defaults.
 */
const who = (plan: PlanKey, active_interval?: Interval, more: Partial<Chooser> = {}): Chooser => ({
  plan,
  active_interval,
  is_combined: true,
  is_trial: false,
  is_logged_in: true,
  ...more,
});

// The labels for monthly billing, then those for yearly billing.
it.each([
  ['basic', who('basic'), ['Upgrade Now', 'Upgrade Now'], ['Upgrade Now', 'Upgrade Now']],
  [
    'premium by the month',
    who('premium', 'MONTH'),
    ['Current Plan', 'Switch to Annual Billing'],
    ['Upgrade Now', 'Upgrade & Switch Billing'],
  ],
  [
    'premium by the year',
    who('premium', 'YEAR'),
    ['Switch to Monthly Billing', 'Current Plan'],
    ['Upgrade & Switch Billing', 'Upgrade Now'],
  ],
  [
    'premium by the month, with an unpaid invoice',
    who('premium', 'MONTH', { is_unpaid: true }),
    ['Current Plan', 'Pay Invoice First'],
    ['Pay Invoice First', 'Pay Invoice First'],
  ],
  [
    'premium plus by the month',
    who('premium_plus', 'MONTH'),
    ['Downgrade', 'Downgrade & Switch Billing'],
    ['Current Plan', 'Switch to Annual Billing'],
  ],
  [
    'premium plus by the year',
    who('premium_plus', 'YEAR'),
    ['Downgrade & Switch Billing', 'Downgrade'],
    ['Switch to Monthly Billing', 'Current Plan'],
  ],
  [
    'premium on trial',
    who('premium', 'MONTH', { is_trial: true }),
    ['Current Plan', 'Switch to Annual Billing'],
    ['Unavailable During Free Trial', 'Unavailable During Free Trial'],
  ],
  [
    'premium at its only price',
    who('premium', 'YEAR', { is_combined: false }),
    ['Current Plan', 'Current Plan'],
    ['Upgrade Now', 'Upgrade Now'],
  ],
  ['a visitor', who('basic', undefined, { is_logged_in: false }), ['Sign Up', 'Sign Up'], ['Sign Up', 'Sign Up']],
])('offers the right buttons to %s', (_, chooser, premium, plus) => {
  // `false` comes first, so the monthly label precedes the yearly one as in the table. The empty
  // price has no free trial, which keeps trial texts out of these labels.
  const labels = (card: 'premium' | 'premium_plus') =>
    [false, true].map((annual) => choiceFor(card, {}, annual, chooser).label);
  // The unpaid case shows that only buttons that do something turn into `Pay Invoice First`:
  // `Current Plan` does nothing and stays.
  expect([labels('premium'), labels('premium_plus')]).toEqual([premium, plus]);
});

it.each([
  [28, 'Start Your Free 1 Month Trial'],
  [7, 'Start Your Free 7-Day Trial'],
])('offers a trial of %s days', (freeTrialDurationInDays, label) => {
  const price = { freeTrial: true, freeTrialDurationInDays };
  expect(choiceFor('premium', price, false, who('basic')).label).toBe(label);
});

/**
 * `introDuration` decides how this offer reads. For 1 month, the amount is the later price of
 * $9.99 and the badge says 99 cents, as 99 is below 100. For 3 months, the amount is $0.99 and the
 * badge shows `introSave`.
 */
const intro = { introOffer: true, introPrice: 0.99, introPriceCent: 99, introSave: 90, effectivePrice: '$9.99' };
it.each([
  [{ listPrice: '$9.99', effectivePrice: '$6.49', save: 35 }, false, ['$9.99', '$6.49', 'SAVE 35%']],
  [{ listPrice: '$9.99', effectivePrice: '$6.49', save: 35 }, true, [undefined, '$6.49', 'YOU’RE SAVING 35%']],
  [{ listPrice: '$9.99', effectivePrice: '$9.99', save: 0 }, false, [undefined, '$9.99', '']],
  [
    { listPrice: '$9.99', effectivePrice: '$6.49', save: 35, freeTrial: true },
    false,
    [undefined, '$6.49', '7-day free trial'],
  ],
  [{ ...intro, introDuration: 1 }, false, [undefined, '$9.99', 'First month for 99 cents']],
  [{ ...intro, introDuration: 3 }, false, [undefined, '$0.99', '90% OFF']],
])('describes the price %j, own: %s', (price, own, expected) => {
  // The list price is undefined for members' own prices, during free trials, and when nothing is
  // saved, since it would then have nothing to be compared with.
  const { list, amount, badge } = priceLines(price, true, own);
  expect([list, amount, badge]).toEqual(expected);
});

it('calculates members’ savings from the price that they pay', () => {
  const price = { listPrice: '$9.99', effectivePrice: '$6.49', save: 35 };
  const badge = (own: Price) => priceLines(own, true, true).badge;
  // Paying 499 cents instead of the list price of 999 saves 50%, not the 35% of the current offer.
  // The price here has no dollar sign, so both spellings have to parse.
  expect(badge(ownPrice(price, { effectivePrice: '4.99' }, price))).toBe('YOU’RE SAVING 50%');
  // With `monthlySave` set, the comparison is with the monthly price: 499 instead of 800 cents
  // saves 37.6%, shown as 37.
  expect(badge(ownPrice({ ...price, monthlySave: 35 }, { effectivePrice: '4.99' }, { effectivePrice: '$8' }))).toBe(
    'SAVING 37% FROM MONTHLY PLAN',
  );
});

it.each([
  [{ effectivePrice: '$6.49' }, ['$6.49', '/month']],
  [{ effectivePrice: '$7.99', inTrial: true }, ['$7.99', '/month after trial']],
  [
    { effectivePrice: '$9.99', introOffer: true, introPrice: '$0.99', introDuration: 3 },
    ['$0.99', '/mo for first 3 months'],
  ],
])('shows what members pay, not what is on offer: %j', (active, expected) => {
  // The offer has a free trial, but the first member isn't in one. `ownPrice` has to overwrite
  // `freeTrial` even with undefined, or `/month after trial` would appear for them.
  const offer = { listPrice: '$9.99', effectivePrice: '$5.99', freeTrial: true, freeTrialDurationInDays: 31 };
  const { amount, after } = priceLines(ownPrice(offer, active, offer), false, true);
  expect([amount, after]).toEqual(expected);
});

it('shows the yearly savings only if there are any', () => {
  expect([annualLabel(0), annualLabel(35)]).toEqual([
    'Annual',
    'Annual <span class="save-plan qf-tag good">SAVE 35%</span>',
  ]);
});

// Days are counted five hours behind UTC, so 04:59Z on December 2 is still 23:59 on December 1,
// and a minute later the sale is over. A saving of 59% misses the 60% that the sale needs and
// falls back to the 50% offer; 49% gets no banner.
it.each([
  ['2026-11-26T12:00:00Z', 60, 'THANKSGIVING SALE'],
  ['2026-12-02T04:59:00Z', 60, 'THANKSGIVING SALE'],
  ['2026-12-02T05:00:00Z', 60, 'SPECIAL SAVINGS'],
  ['2026-11-26T12:00:00Z', 59, 'SPECIAL SAVINGS'],
  ['2026-11-26T12:00:00Z', 49, undefined],
])('advertises on %s only what the best price delivers, with %i %% off', (now, saving, title) => {
  expect(getHolidayBanner(Date.parse(now), saving)?.title).toBe(title);
});
