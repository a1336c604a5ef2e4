/*
 * Checks when a month counts as full and which months make up the usual ones, for purchases that
 * are typed, imported or reported by a bank. The tests build up a member's accounts on a chosen
 * day, then ask `isFull` or `usualMonths`. Both read the day and the accounts when they are
 * called, so whatever a test changes must come before that call.
 */
import { expect, test } from '@playwright/test';
import { addAccount } from '../accounts/linking.ts';
import { askAs } from '../handlers/ask-as.ts';
import '../handlers/index.ts';
import { importFile } from '../money/import.ts';
import { takeIn } from '../money/intake.ts';
import { roles } from '../records/money-categories.ts';
import { transaction } from '../records/money-transaction.ts';
import { goTo, linkAndSync, start, startUnlinked } from '../sample/test-steps.ts';
import { cashId } from '../seed/money.ts';
import type { Member } from '../state.ts';
import { accountId, accountsOf } from './account.ts';
import { isFull, usualMonths, usualSpending } from './spending.ts';

/** Adds an account whose purchases the member types, or imports all at once. */
function keep(member: Member, how: 'typed' | 'imported', days: string[], amount = 40): void {
  const settings = { name: `Account ${days.join()}`, qfLoanType: 'Bank Account', balance: 900, requestId: '' };
  const id = accountId(addAccount(member, settings));
  if (how === 'imported') {
    const lines = days.map((day) => `${day},Shop,-${amount}`);
    importFile(member, ['Date,Name,Amount', ...lines].join('\n'), { preview: false, account_map: { '': id } });
    return;
  }
  // Nothing marks these as `imported`, so the limit of nine days after a file's last line doesn't
  // apply to this account.
  const facts = { amount, accountId: id, userCreated: true };
  const entries = days.map((day) =>
    transaction('Shop', { ...facts, id: `${id} ${day}`, transactionDatetime: `${day}T12:00:00` }),
  );
  takeIn(member, 'member', entries);
}

/**
 * Two purchases a month, one by the 10th and one from the 16th on. March 10 is just early enough,
 * as the first ten days end with it.
 */
const all = ['2027-01-01', '2027-01-28', '2027-02-05', '2027-02-20', '2027-03-10', '2027-03-22'];

// The dates sit on the limits. February 16 is the first day of the second half. A file that begins
// on January 3 counts from January 1, two days earlier. One that ends on February 20 is known
// until March 1, which covers February but not March. With typed payments of $400, the last on
// March 22, imported lines up to January 22 no longer put their account in use, so the December
// file holds nothing back.
for (const [what, { typed = [], imported = [], amount }, full] of [
  [
    'each month with purchases in its first ten days and its second half',
    { typed: all.with(3, '2027-02-16') },
    ['01', '02', '03'],
  ],
  ['not the month in which somebody joined on the 5th', { typed: ['2027-01-05', ...all.slice(1)] }, ['02', '03']],
  ['not a month in which the member stopped typing', { typed: all.with(-1, '2027-03-12') }, ['01', '02']],
  ['not a month whose file is missing', { imported: [...all.slice(0, 2), ...all.slice(4)] }, ['01', '03']],
  ['also the first one in a file that begins on the 3rd', { imported: all.with(0, '2027-01-03') }, ['01', '02', '03']],
  ['not those after the last file, whatever was typed', { typed: all, imported: all.slice(0, 2) }, ['01']],
  [
    'also those after a file that was imported once, if all else is typed',
    { typed: all, amount: 400, imported: ['2026-12-12', '2026-12-28'] },
    ['01', '02', '03'],
  ],
  ['not a month that only one of two accounts has told us of', { typed: all, imported: all.slice(0, 4) }, ['01', '02']],
] satisfies [string, { typed?: string[]; imported?: string[]; amount?: number }, string[]][])
  test(`the full months are ${what}`, () => {
    const member = startUnlinked();
    goTo(member, '2027-04-02');
    if (typed.length) keep(member, 'typed', typed, amount);
    if (imported.length) keep(member, 'imported', imported);
    // April is asked for as well, and isn't full in any case because it hasn't ended on April 2.
    expect(['01', '02', '03', '04'].filter((month) => isFull(member)(`2027-${month}-01`))).toEqual(full);
    expect(usualMonths(member).map(({ from }) => from)).toEqual(full.map((month) => `2027-${month}-01`).reverse());
  });

test('somebody who joins on the 8th and links a bank has the usual spending of the two months before', () => {
  const member = startUnlinked();
  goTo(member, '2027-01-08');
  linkAndSync(member);
  expect(usualMonths(member).map(({ from }) => from)).toEqual(['2026-12-01', '2026-11-01']);
  const line = { yearMonth: '2027-01', userCategoryId: roles.home };
  // The handler answers in dollars, `usualSpending` in cents.
  expect(askAs(member)('POST budget/line-history', line).average).toBe((usualSpending(member, roles.home) ?? 0) / 100);
});

// The file's last line is of December 28, so its account is known until January 6, too short for
// January. It stops mattering once the last payment of $200 or more is two months past that line:
// one on March 1 moves the limit to January 1.
test('a file that is imported only once holds later months back for two months', () => {
  const member = startUnlinked();
  linkAndSync(member);
  goTo(member, '2027-01-05');
  keep(member, 'imported', ['2026-12-12', '2026-12-28']);
  const isKnown = ['2027-02-05', '2027-03-05'].map((today) => {
    goTo(member, today);
    return isFull(member)('2027-01-01');
  });
  expect(isKnown).toEqual([false, true]);
});

test('a month isn’t full if only another account has a file of it after the plan ended', () => {
  const member = startUnlinked();
  linkAndSync(member);
  goTo(member, '2027-01-02');
  member.billing.plan = null;
  goTo(member, '2027-02-03');
  // These two purchases would be enough for January, and the file is known until February 8. What
  // is missing is news from the linked accounts.
  const lines = ['Date,Name,Amount', '2027-01-02,Shop,-40', '2027-01-30,Shop,-60'].join('\n');
  importFile(member, lines, { preview: false, account_map: { '': cashId(member.privateId) } });
  expect(isFull(member)('2027-01-01')).toBe(false);
});

test('a purchase that is typed long after the plan ended leaves the usual months as they were', () => {
  const member = startUnlinked();
  linkAndSync(member);
  member.billing.plan = null;
  goTo(member, '2028-02-10');
  const before = usualMonths(member);
  // Two empty lists would be equal, too, and the comparison below would show nothing.
  expect(before).not.toEqual([]);
  // If this purchase were the last news, the year to look at would begin in February 2027 and lose
  // the earlier months.
  keep(member, 'typed', ['2028-02-09']);
  expect(usualMonths(member)).toEqual(before);
});

test('after the plan ended, a month that was typed is full if only a loan and savings are still linked', () => {
  const member = startUnlinked();
  linkAndSync(member);
  linkAndSync(member, { institutionId: 'summit' });
  goTo(member, '2027-01-02');
  member.billing.plan = null;
  // Once unlinked, this account is known through what the member types, instead of only until the
  // bank's last report.
  askAs(member)('POST budgeting/accounts/:id/unsync', {}, { id: 'b-lakeside-0' });
  goTo(member, '2027-02-03');
  const facts = { id: 'typed', transactionDatetime: '2027-01-30T12:00:00', accountId: 'b-lakeside-0' };
  takeIn(member, 'member', [transaction('Shop', { ...facts, amount: 60, userCreated: true })]);
  expect(isFull(member)('2027-01-01')).toBe(true);
});

test('a month isn’t full while purchases are missing because the link to a card is broken', () => {
  const member = start('2026-12-31', ['expired-link']);
  goTo(member, '2027-02-02');
  // An account must be known up to the last day of the month, that day included: December 31 is
  // enough for December, but not for January.
  expect(['2026-12-01', '2027-01-01'].map(isFull(member))).toEqual([true, false]);
});

test('a month stays full if the only broken link is to an account without purchases or pay', () => {
  const member = start('2026-12-24');
  const savings = accountsOf(member).find((account) => accountId(account).endsWith('-savings'));
  // Nothing is spent from savings, so `accountsInUse` leaves them out and their silence doesn't
  // count.
  Object.assign(savings?.tradeLineUserData.financialAccountUserData ?? {}, { connectLinkExpired: true });
  goTo(member, '2027-02-02');
  expect(isFull(member)('2027-01-01')).toBe(true);
});

test('the months before another bank was linked stay full', () => {
  const member = start('2027-01-03');
  linkAndSync(member);
  // The first known day comes from the oldest transaction of all accounts together, so a bank with
  // a shorter past doesn't move it.
  expect(isFull(member)('2026-03-01')).toBe(true);
});
