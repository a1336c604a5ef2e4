/*
 * Checks the functions that take a new transaction from its first defaults to the finished
 * payload: type and category, dates and schedules, starting account, errors and rules. They return
 * new objects instead of touching a form or a service, so a case builds an input, changes the few
 * fields it is about and compares what comes back. The cases share no state that changes and can
 * run in any order.
 */
import { expect, test } from 'vitest';
import {
  applyRule,
  emptyInput,
  errorsOf,
  followDate,
  type Input,
  payloadOf,
  setType,
  startAccount,
  startSchedule,
  type TransactionType,
} from './input';
import type { RuleRecord } from '../../../../contract/rules.ts';

/**
 * These values have no errors for an expense without a lender, so a case that breaks one field
 * sees just that error. `changes` is spread last and wins even when it sets null or an empty
 * string.
 */
const input = (changes: Partial<Input> = {}): Input => ({
  ...emptyInput('2026-12-05'),
  amount: 12.5,
  accountId: '1',
  userDisplayMerchantName: 'Corner Shop',
  category: 'Groceries',
  userSubcategoryId: 7,
  ...changes,
});

test('income starts with the category "Income", if there is one, and an expense keeps no category for income', () => {
  // "INCOME" is the second entry of the second group, so the lookup has to flatten the groups and
  // ignore case to find it.
  const items = {
    Home: [['Home', 1]],
    Work: [
      ['Work', 2],
      ['INCOME', 3],
    ],
  } as Record<string, [string, number][]>;
  // Id 4 is earned but not in `items`: leaving income depends on this function, not on the
  // category's name.
  const isEarned = (id: number | null): boolean => id === 3 || id === 4;
  const change = (begun: Input, type: TransactionType, known = items): Input => setType(begun, type, known, isEarned);
  expect(change(input(), 'income')).toMatchObject({ category: 'INCOME', userSubcategoryId: 3 });
  expect(change(input(), 'income', {})).toMatchObject({ category: 'Groceries', userSubcategoryId: 7 });
  expect(change(input(), 'transfer')).toMatchObject({ category: 'Groceries', transactionType: 'transfer' });
  // Income replaced the groceries with id 3, which is earned, so going back to an expense clears
  // it. The earlier category is not restored.
  expect(change(change(input(), 'income'), 'expense')).toMatchObject({ category: null });
  const wages = input({ category: 'Side Jobs', userSubcategoryId: 4, transactionType: 'income' });
  expect(change(wages, 'expense')).toMatchObject({ category: null, userSubcategoryId: null });
  expect(change(input(), 'expense')).toMatchObject({ category: 'Groceries' });
});

test('the due date follows the date while it is being typed, until the member chooses another', () => {
  // Each step gets the previous result as `before`, so the second one moves the schedule from an
  // empty date to a full one.
  const typed = (subscriptionDay: string, subscriptionWeekDay: string) =>
    ['', '2026-12-01'].reduce(
      (before, date) => followDate({ ...before, date }, before),
      input({ recurring: { subscriptionDay, subscriptionWeekDay } }),
    );
  // 5 December 2026 is a Saturday, so day 5 and weekday 6 match the old date and move to Tuesday
  // the 1st. Day 20 and weekday 3 don't match it, so they count as chosen.
  expect(typed('5', '6').recurring).toEqual({ subscriptionDay: '1', subscriptionWeekDay: '2' });
  expect(typed('20', '3').recurring).toEqual({ subscriptionDay: '20', subscriptionWeekDay: '3' });
});

test.each([
  ['2027-01-15', '1,15'],
  ['2027-01-20', '5,20'],
  ['2027-01-29', '15,31'],
  ['2027-01-10', ''],
])('what comes on %s, and twice a month, is due on "%s"', (date, dates) => {
  // Without rules the schedule comes from `dueOn`, which fills in these days although the
  // suggested frequency is monthly.
  expect(startSchedule(date, []).subscriptionSemiMonthDays).toBe(dates);
});

test('what repeats already keeps its schedule, unless it has ended', () => {
  const pay: RuleRecord = {
    id: 1,
    qfDisplayMerchantName: 'Bellweather',
    userDisplayMerchantName: 'Bellweather',
    userSubcategoryId: -1,
    labels: [],
    ignored: false,
    subscription: true,
    subscriptionFrequency: 'EVERY_TWO_WEEKS',
    subscriptionWeekDay: '5',
  };
  // 21 January 2027 is a Thursday, so weekday 5 can only come from the rule, and day 21 only from
  // the date.
  const begin = (rule: RuleRecord) => startSchedule('2027-01-21', [rule]);
  expect(begin(pay)).toMatchObject({ subscriptionFrequency: 'EVERY_TWO_WEEKS', subscriptionWeekDay: '5' });
  expect(begin({ ...pay, isInactive: true })).toMatchObject({
    subscriptionFrequency: 'MONTHLY',
    subscriptionDay: '21',
  });
});

test.each([
  ['2', '1', '2'],
  ['9', '1', '1'],
  [undefined, '9', ''],
])('the account of the page %s, last used %s: begins with "%s"', (page_account, last, expected) => {
  // An id that isn't in the list is skipped, so "9" gives way to the last used "1".
  expect(startAccount(['1', '2'], page_account, last)).toBe(expected);
});

test.each([
  [{}, false, []],
  [{ amount: null, accountId: '' }, false, ['amount', 'accountId']],
  [{ userDisplayMerchantName: 'x'.repeat(101) }, false, ['userDisplayMerchantName']],
  [{ userDisplayMerchantName: '' }, true, ['accountIdTo']],
  [{ transactionType: 'transfer', userSubcategoryId: null, accountIdTo: '1' }, false, ['accountIdTo']],
  // `accountIdTo` was chosen while the type was still a transfer.
  [{ accountIdTo: '1' }, false, []],
] as const)('%j with a lender %s lacks %j', (changes, lender, missing) => {
  // Key order counts here: the expected names stand in the order in which `errorsOf` adds them.
  expect(Object.keys(errorsOf(input(changes), lender))).toEqual(missing);
});

test('a transfer gets the transfer category and the name of the other account', () => {
  const recurring = { subscriptionFrequency: 'MONTHLY' } as const;
  const moved = input({ transactionType: 'transfer', accountIdTo: '2', recurring });
  // The typed name and category 7 give way to "Savings" and 9. No priority is expected, although
  // one is passed in, because only expenses carry it.
  expect(payloadOf(moved, { transfer: 9, lender: false, other: 'Savings', priority: 'NICE_TO_HAVE' })).toEqual({
    transactionDatetime: '2026-12-05T23:59:59',
    amount: 12.5,
    income: false,
    userDisplayMerchantName: 'Savings',
    userSubcategoryId: 9,
    accountId: '1',
    accountIdTo: '2',
    labels: [],
    note: '',
    recurring,
  });
});

test.each([
  [null, 'MUST_HAVE'],
  ['NICE_TO_HAVE', 'NICE_TO_HAVE'],
] as const)('with the priority %s, an expense that is usually needed is saved as %s', (priority, saved) => {
  const usual = { transfer: 9, lender: false, other: '', priority: 'MUST_HAVE' } as const;
  // Null means that nobody has chosen, so the usual priority fills in; a chosen one wins over it.
  expect(payloadOf(input({ priority }), usual).priority).toBe(saved);
});

test('a rule replaces only the values that it sets, and can be undone', () => {
  const begun = input({ labels: ['Trip'], priority: 'MUST_HAVE' });
  // The empty labels and the absent priority set nothing, so "Trip" and MUST_HAVE survive.
  const rule = { userSubcategoryId: 3, userSubcategoryName: 'Snacks', labels: [] };
  const { input: ruled, replaced } = applyRule(begun, rule);
  expect(ruled).toEqual({ ...begun, category: 'Snacks', userSubcategoryId: 3 });
  // `replaced` holds the old values of just the keys that the rule set, here "Groceries" and 7, so
  // spreading it over the result undoes the rule.
  expect({ ...ruled, ...replaced }).toEqual(begun);
  // Labels are replaced, not merged: "Trip" is gone. The -1 leaves the category alone.
  const labels = applyRule(begun, { userSubcategoryId: -1, priority: 'NICE_TO_HAVE', labels: ['Food'] });
  expect(labels.input).toEqual({ ...begun, priority: 'NICE_TO_HAVE', labels: ['Food'] });
});
