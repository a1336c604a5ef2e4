/*
 * Plays a sample member through simulated dates and checks that account balances stay consistent
 * when bank links break, move or lose their plan. Each test starts a member on a fixed day, steps
 * the clock with goTo, changes links, entries or billing in between, and calls upToDate before it
 * reads balances. The first two tests compare whole runs of halfYear with an undisturbed run, so
 * they hold no expected amounts; the other two compare a balance with one read earlier from the
 * same member.
 */
import { expect, test } from '@playwright/test';
import { upToDate } from '../calls/up-to-date.ts';
import { findAccount, match, unsync } from '../accounts/linking.ts';
import { accountId, accountsOf, nameOf } from '../figures/account.ts';
import { balance } from '../figures/balances.ts';
import { add } from '../money/intake.ts';
import { roles } from '../records/money-categories.ts';
import type { Account } from '../records/money-records.ts';
import { blankTransaction, goTo, linkAndSync, start } from '../sample/test-steps.ts';
import { cashId } from '../seed/money.ts';
import type { Member } from '../state.ts';

/**
 * The balances after half a year in which the link of an account is broken from one day to another, or something else is
 * done on January 20.
 */
function halfYear(
  broken?: { from: string; to: string },
  name = 'Everyday Checking',
  change?: (member: Member) => void,
) {
  const member = start('2026-12-25');
  const account = accountsOf(member).find((account) => nameOf(account) === name);
  const link = account?.tradeLineUserData.financialAccountUserData;
  if (!link) throw new Error('no link');
  for (const day of ['2026-12-25', '2027-01-20', '2027-02-05', '2027-05-20', '2027-06-25']) {
    goTo(member, day);
    // The link changes after the step to that day, so the days have to be among those in the list:
    // any other date would leave the link as it is.
    if (day === broken?.from) link.connectLinkExpired = true;
    if (day === broken?.to) link.connectLinkExpired = false;
    if (day === '2027-01-20') change?.(member);
  }
  upToDate(member);
  // Accounts are keyed by name, so of two with the same name the later one would replace the
  // other.
  const balances = (day?: string): Record<string, number> =>
    Object.fromEntries(accountsOf(member).map((account) => [nameOf(account), balance(member, account, day)]));
  // April 30 lies between the break in January and the repair in May, so comparing it also checks
  // the balances filled in for days when the bank couldn't be reached.
  return { now: balances(), earlier: balances('2027-04-30') };
}

test('linked debts and savings know what was paid to them while the link of the paying account is broken', () => {
  const usual = halfYear();
  // The paying account is taken out because its own balance must differ while its payments go
  // unreported.
  const { 'Everyday Checking': paid, ...others } = usual.now;
  const { 'Everyday Checking': before, ...still_broken } = halfYear({ from: '2027-01-20', to: '' }).now;
  expect(still_broken).toEqual(others);
  expect(before).not.toBe(paid);
  const repaired = { from: '2027-01-20', to: '2027-05-20' };
  expect(halfYear(repaired)).toEqual(usual);
  expect(halfYear(repaired, 'Tidewater Brokerage')).toEqual(usual);
});

test('lenders know of their payments after the account that had paid them was moved to another bank', () => {
  const loans = ({ now }: ReturnType<typeof halfYear>) =>
    ['Beacon Home Lending', 'Northway Auto Finance', 'Harbor Rewards Card'].map((name) => now[name]);
  const moved = halfYear(undefined, undefined, (member) => {
    unsync(member, 'b10427-checking');
    linkAndSync(member);
    match(member, [{ budgetingId: 'b-lakeside-0', tradeLineLogicalId: 'b10427-checking' }]);
  });
  expect(loans(moved)).toEqual(loans(halfYear()));
});

test('a payment to a linked card counts once, though the account that has paid is kept by hand now, and one from elsewhere counts, too', () => {
  const member = start('2026-12-25');
  upToDate(member);
  unsync(member, 'b10427-checking');
  goTo(member, '2027-01-07');
  const card = accountsOf(member).find((account) => nameOf(account) === 'Harbor Rewards Card') as Account;
  const owed = balance(member, card);
  // Amounts are in dollars and balances in cents. The 200 changes nothing, as the card's bank has
  // already received a payment from that account around that day, whatever its amount; the 50 in
  // cash is news to it and takes off 5,000.
  for (const [payer, day, amount, left] of [
    ['b10427-checking', '2027-01-06', 200, owed],
    [cashId(member.privateId), '2027-01-05', 50, owed - 5_000],
  ] as const) {
    add(member, {
      ...blankTransaction,
      transactionDatetime: `${day}T12:00:00`,
      amount,
      userDisplayMerchantName: nameOf(card),
      userSubcategoryId: roles.debt,
      accountId: payer,
      accountIdTo: accountId(card),
    });
    upToDate(member);
    expect(balance(member, card)).toBe(left);
  }
});

test('once the plan has ended, a balance that the bank had confirmed stays', () => {
  const member = start('2027-01-15');
  goTo(member, '2027-01-31');
  const savings = findAccount(member, 'b10427-savings')[0];
  const before = balance(member, savings);
  add(member, {
    ...blankTransaction,
    transactionDatetime: '2027-01-30T12:00:00',
    amount: 130,
    userDisplayMerchantName: 'Somewhere',
    userSubcategoryId: roles.uncategorized,
    accountId: accountId(savings),
  });
  goTo(member, '2027-02-10');
  // The plan ends before the last update, which therefore runs without one and must not subtract
  // the 130 entered for January 30.
  member.billing.plan = null;
  upToDate(member);
  expect(balance(member, savings)).toBe(before);
});
