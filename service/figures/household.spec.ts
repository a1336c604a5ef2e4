/*
 * Checks when `expensesOf` reports the average from synced transactions and when it falls back to
 * the stored `monthlyHouseholdExpenses`. One group of tests moves the clock, cuts the accounts off
 * and moves on; the last test changes the stored answer and the accounts on a single day.
 */
import { expect, test } from '@playwright/test';
import { unsync } from '../accounts/linking.ts';
import { goTo, start } from '../sample/test-steps.ts';
import type { Member } from '../state.ts';
import { accountId, accountsOf } from './account.ts';
import { expensesOf, setExpenses } from './household.ts';

const ends: Record<string, (member: Member) => void> = {
  'the plan has ended': ({ billing }) => void (billing.plan = null),
  'no account is synced anymore': (member) => {
    for (const account of accountsOf(member).filter(({ Key }) => Key === 'bank' || Key === 'credit-card'))
      unsync(member, accountId(account));
  },
};
for (const [end, happens] of Object.entries(ends))
  test(`expenses that followed the accounts stay as they were when ${end}`, () => {
    const member = start('2026-12-25');
    const expensesOn = (day: string): number | null => {
      goTo(member, day);
      return expensesOf(member).amount;
    };
    const [before, last] = [expensesOn('2027-01-05'), expensesOn('2027-02-05')];
    // The average has to move while accounts are synced; otherwise the final comparison would also
    // pass for an amount that had never followed them.
    expect(last).not.toBe(before);
    happens(member);
    expect([expensesOn('2027-03-05'), expensesOn('2027-07-05')]).toEqual([last, last]);
  });

test('until the member has chosen, expenses follow a synced checking account, but neither savings nor a card alone', () => {
  const member = start('2026-12-24');
  const { usual } = expensesOf(member);
  const stated = { monthlyHouseholdExpenses: 9_000, totalExpenses: 9_000, autoDeterminedMonthlyExpenses: null };
  member.quillmark.expensesInfo = stated;
  expect(expensesOf(member).amount).toBe(usual);
  setExpenses(member, 2_400);
  expect(expensesOf(member).amount).toBe(2_400);

  // `setExpenses` stored a new object with `autoUpdateMonthlyExpenses: false`, which alone stops
  // the following. Putting back the untouched `stated` removes that choice, so the 9,000 below
  // results from unsyncing.
  member.quillmark.expensesInfo = stated;
  for (const account of accountsOf(member))
    if (account.tradeLineUserData.financialAccountUserData?.qfAccountType === 'Checking')
      unsync(member, accountId(account));
  expect(expensesOf(member).amount).toBe(9_000);
});
