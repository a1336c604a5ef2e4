/*
 * Checks the arithmetic and the messages for split parts, with whole amounts in dollars and
 * remaining amounts in cents.
 */
import { expect, test } from 'vitest';
import { amountRemaining, type Part, problemOf, setAmount } from './split-parts';

const parts = (...amounts: number[]): Part[] =>
  amounts.map((amount, i) => ({
    key: String(i),
    userDisplayMerchantName: 'Corner Shop',
    userSubcategoryId: 1,
    userSubcategoryName: 'Groceries',
    amount,
  }));

// With two parts, the other one follows: 30.25 of 100 leaves 69.75, and 120 leaves 0, not -20.
// With three, the others stay.
test.each([
  [[100, 0], 0, 30.25, [30.25, 69.75]],
  [[30.25, 69.75], 1, 99.9, [0.1, 99.9]],
  [[30.25, 69.75], 0, 0, [0, 0]],
  [[30, 70], 0, 120, [120, 0]],
  [[50, 30, 20], 0, 10, [10, 30, 20]],
])('of $100.00 in %j, part %i becomes %d: %j', (amounts, at, amount, expected) => {
  expect(setAmount(100, parts(...amounts), at, amount).map((part) => part.amount)).toEqual(expected);
});

test.each([
  [[100], /two parts/],
  [[100, 0], /needs an amount/],
  [[60, 30], /full amount/],
  [[33.33, 33.33, 33.34], null],
])('%j of $100.00: %s', (amounts, expected) => {
  const problem = problemOf(100, parts(...amounts));
  if (expected) expect(problem?.text).toMatch(expected);
  else expect(problem).toBeNull();
});

test('the remaining amount is calculated in cents', () => {
  // In floating point, 0.1 + 0.2 is slightly more than 0.3, so adding dollars wouldn't give
  // exactly 0.
  expect(amountRemaining(0.3, parts(0.1, 0.2))).toBe(0);
  expect(amountRemaining(10, parts(8, 3.5))).toBe(-150);
});
