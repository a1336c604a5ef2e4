/*
 * Checks how the goal form finds the last day of a month, which fields it reports as wrong, and
 * how progress and due dates are worded. Today's date is passed in or set on a fake clock, so the
 * results don't depend on when the tests run.
 */
import { expect, it, vi } from 'vitest';
import type { GoalRecord } from '../../../contract/goals.ts';
import { dueText, emptyInput, errorsOf, progressOf, targetDate } from './goal-rules';

it.each([
  ['February', '2028', '2028-02-29'],
  ['December', '2026', '2026-12-31'],
  ['March', '2027', '2027-03-31'],
  ['March', '', ''],
])('%s %s ends on %s', (goalDateMonth, goalDateYear, day) => {
  expect(targetDate({ goalDateMonth, goalDateYear })).toBe(day);
});

const savings = { ...emptyInput, name: 'Trip', goalAmount: 900, accountId: 'a' };
const debt = {
  ...emptyInput,
  name: 'Debt-free',
  targetPayoffAmount: 500,
  tradelineLogicalIds: ['t1'],
  goalDateMonth: 'December',
  goalDateYear: '2026',
};
/**
 * The debt fields come along but don't matter, since a score goal returns before they are checked.
 */
const score = { ...debt, goalAmount: 780 };

// Today is December 21, 2026. December ends on the 31st and passes, while November 30 is over. The
// debt is 1500, so a target of 1501 is just too high.
it.each([
  ['trip', savings, []],
  ['trip', { ...savings, name: ' ', goalAmount: 0, accountId: '' }, ['accountId', 'goalAmount', 'name']],
  ['trip', { ...savings, goalDate: '2026-12-20' }, ['goalDate']],
  // The current month isn't over yet, so it is still allowed.
  ['pay-debt', debt, []],
  ['pay-debt', { ...debt, goalDateMonth: 'November' }, ['goalDateMonth']],
  ['pay-debt', { ...debt, targetPayoffAmount: 1_501 }, ['targetPayoffAmount']],
  ['pay-debt', { ...debt, tradelineLogicalIds: [] }, ['tradelineLogicalIds']],
  ['increase-credit', score, []],
  ['increase-credit', { ...score, goalAmount: 851 }, ['goalAmount']],
])('a new goal "%s" of %o has problems with %o', (reason, input, fields) => {
  const errors = errorsOf(reason, input, { mode: 'create', today: '2026-12-21', currentDebt: 1_500 });
  // Sorted, because the keys otherwise follow the order of the checks.
  expect(Object.keys(errors).sort()).toEqual(fields);
});

it('an existing goal may keep a past date, and a target above the remaining debt', () => {
  // The goal's date of December 31, 2026 has passed, and its target of 500 exceeds the debt of
  // 100.
  const known = { mode: 'update', today: '2027-06-01', currentDebt: 100 } as const;
  expect(errorsOf('pay-debt', debt, known)).toEqual({});
});

// Cents are cut off, not rounded, so 99.6 doesn't look like a reached goal.
it.each([
  [99.6, '$99'],
  [100, '$100'],
])('of a goal of $100, $%d is shown as %s', (currentAmount, amount) => {
  expect(progressOf({ goalReason: 'trip', currentAmount } as GoalRecord).amount).toBe(amount);
});

it('a date that has passed is late, and doesn’t matter once the goal is reached', () => {
  // Month 3 is April. A goal due on the 25th isn't late on that same day.
  vi.setSystemTime(new Date(2027, 3, 25));
  const due = (goalDate: string, goalMet: boolean) => dueText({ goalDate, goalMet } as GoalRecord);
  expect(due('2027-04-25', false)).toBe('by Apr 25, 2027');
  expect(due('2027-04-24', false)).toBe('was due Apr 24, 2027');
  expect(due('2027-04-24', true)).toBe('');
  vi.useRealTimers();
});
