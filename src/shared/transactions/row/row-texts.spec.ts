/*
 * Checks the texts of a transaction row, the direction of its money, its origin and its day.
 * `record` supplies a posted expense, so each case names only what differs from it.
 */
import { expect, test } from 'vitest';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { comesIn, dayText, isUpcoming, originOf, rowDetail, rowName } from './row-texts';

/**
 * The changes are spread last and so replace the defaults. The cast allows records without the
 * fields that a test doesn't need.
 */
const record = (changes: object): TransactionRecord =>
  ({
    userDisplayMerchantName: 'Greenleaf',
    userSubcategoryName: 'Groceries',
    status: 'posted',
    income: false,
    ...changes,
  }) as TransactionRecord;
const names = { own: 'Checking', other: 'Savings' };

// Each case lists the changes to the record, its kind, the account names, and then the expected
// name and detail. `names` always includes the other account, so the cases without a kind also
// show that it is ignored for ordinary transactions.
test.each([
  [{}, {}, names, 'Greenleaf', 'Groceries'],
  [{ ignored: true }, {}, names, 'Greenleaf', 'Ignored · Groceries'],
  [{ status: 'pending' }, {}, names, 'Greenleaf', 'Pending on your Checking'],
  [{ status: 'pending' }, {}, { own: '', other: '' }, 'Greenleaf', 'Pending'],
  [{ accountIdTo: '2' }, { transfer: true }, names, 'Greenleaf', 'Transfer to: Savings'],
  [{ accountIdFrom: '2' }, { transfer: true }, names, 'Greenleaf', 'Transfer from: Savings'],
  // The list of the savings account shows both from its own side.
  [{ accountIdTo: '2', localIncomeFlag: true }, { transfer: true }, names, 'Greenleaf', 'Transfer from: Savings'],
  [{ accountIdFrom: '2', localIncomeFlag: false }, { transfer: true }, names, 'Greenleaf', 'Transfer to: Savings'],
  // Neither account is known, so the direction of the money decides.
  [{ income: true }, { transfer: true }, names, 'Greenleaf', 'Transfer from: Savings'],
  [{ virtualTransfer: true, goalName: 'Trip', isAddToGoal: true }, { transfer: true }, names, 'Greenleaf', 'To Trip'],
  [
    { virtualTransfer: true, goalName: 'Trip', isAddToGoal: false },
    { transfer: true },
    names,
    'Greenleaf',
    'From Trip',
  ],
  [{ accountIdTo: '2' }, { debt: true }, names, 'Savings', 'Groceries'],
])('%j of the kind %j', (changes, kind, accounts, name, detail) => {
  // A case names only the kind that applies; the other stays false.
  const kinds = { transfer: false, debt: false, ...kind };
  expect(rowName(record(changes), kinds, accounts)).toBe(name);
  expect(rowDetail(record(changes), kinds, accounts)).toBe(detail);
});

test('in the list of an account, its own view decides whether money comes in', () => {
  // False is an answer of its own here. Only a missing flag, as in the next line, falls back to
  // `income`.
  expect(comesIn({ income: true, localIncomeFlag: false })).toBe(false);
  expect(comesIn({ income: true, localIncomeFlag: null })).toBe(true);
});

// The first case has both marks and shows that "Imported" goes first.
test.each([
  [{ userCreated: true, imported: true }, 'Imported'],
  [{ userCreated: true, imported: false }, 'Manually Added'],
  [{ userCreated: false, imported: false, virtualTransfer: true }, 'Manually Added'],
  [{ userCreated: false, imported: false }, 'Synced'],
])('%o is %s', (item, expected) => {
  expect(originOf(item)).toBe(expected);
});

test("days are named in the member's time zone", () => {
  // Months count from 0, so this is December 5, half past midnight in local time.
  const now = new Date(2026, 11, 5, 0, 30);
  // Only the date part counts, so a time much later on the same day is still "Today".
  expect(dayText('2026-12-05T23:59:59', now)).toBe('Today');
  expect(dayText('2026-12-04T23:59:59', now)).toBe('Dec 04, 2026');
  const planned = record({ transactionDatetime: '2026-12-06T00:29:00' });
  // The planned time is 23 hours and 59 minutes ahead, a minute short of a day. Seen from a minute
  // earlier, it is exactly 24 hours, which is enough.
  expect(isUpcoming(planned, now.getTime())).toBe(false);
  expect(isUpcoming(planned, now.getTime() - 60_000)).toBe(true);
});
