/*
 * Checks badgeOf and possessive against tables of inputs, including a code that no pattern knows
 * and a missing name.
 */
import { expect, it } from 'vitest';
import { badgeOf, possessive } from './badge';

it.each([
  ['NO_MISSED_PAY_1YEAR', '1 yr'],
  ['RESPONSIBLE_SPENDING_UNDER36_18MONTHS', '18 mo'],
  ['ACCELERATED_PAYOFF_3_MONTHS', '3 mo'],
  ['TOTAL_PAYOFF_CHAMP_50_PCT', '50%'],
  ['DEBT_TO_INCOME_BELOW_12_THIN', '<12%'],
  ['QUILL_STRIDE_TASKS_150', '150'],
  ['SOMETHING_NEW', ''],
])('the badge of %s says "%s"', (code, figure) => {
  // Only the figure is compared exactly. The icon may be any string, so a wrong icon wouldn't fail
  // here.
  expect(badgeOf(code)).toEqual({ icon: expect.any(String) as string, figure });
});

it.each([
  ['ella', "Ella's"],
  ['James', "James'"],
  ['', 'Your'],
  [undefined, 'Your'],
])('the owner of the achievements: %s', (name, owner) => expect(possessive(name)).toBe(owner));
