/*
 * Checks which bills a member is told about, in what words and for which date. A test starts a
 * member on a fixed day, changes bills, rules or payments, and moves the clock forward. It then
 * reads either the outbox, where messages pile up as days pass, or the lists from billsUntil and
 * overdueBills, which are worked out afresh for the current day. The dates depend on each other: a
 * reminder goes out a set number of days before the due date, three by default, so moving a start,
 * a payment or a target day usually moves the expected text too.
 */
import { expect, test } from '@playwright/test';
import { reasons } from '../../contract/account.ts';
import { addAccount, deleteTransactions, unsync } from '../accounts/linking.ts';
import { upToDate } from '../calls/up-to-date.ts';
import { dayFromNow, setClock } from '../core/clock.ts';
import { accountId, accountsOf } from '../figures/account.ts';
import { upcoming } from '../figures/credit-account.ts';
import { changeBill } from '../money/bills.ts';
import { add, edit, takeIn } from '../money/intake.ts';
import { makeRecurring } from '../money/rules.ts';
import { roles } from '../records/money-categories.ts';
import type { Account } from '../records/money-records.ts';
import { transaction } from '../records/money-transaction.ts';
import { blankTransaction, goTo, start, startUnlinked } from '../sample/test-steps.ts';
import { cashId } from '../seed/money.ts';
import { type Member, state } from '../state.ts';
import { billsUntil, overdueBills } from './reminders.ts';

const checking = 'b10427-checking';

// The second case unlinks the account before it deletes the transactions, so the reminders can no
// longer rest on past payments from it.
for (const [what, end] of [
  ['is no longer synced', unsync],
  ['has lost its transactions', (member, id) => (unsync(member, id), deleteTransactions(member, id))],
] satisfies [string, (member: Member, id: string) => void][])
  test(`if the account that pays the bills ${what}, members are still reminded every month`, () => {
    const member = start('2026-12-25');
    upToDate(member);
    changeBill(member, 'b10427-1', { subscriptionSendReminder: true, subscriptionAlertPush: true });
    // This loan isn't linked, so its bank only gives the name.
    changeBill(member, 't10427-7', { subscriptionSendReminder: false });
    end(member, checking);
    // With three days' notice, the power bill of Mar 9 is announced on Mar 6, so stopping on Mar 7
    // takes in the March messages of all three bills.
    goTo(member, '2027-03-07');
    const sent = state.outbox.map(({ text, link }) => `${text} ${link}`).join('\n');
    for (const month of ['Jan', 'Feb', 'Mar']) {
      expect(sent).toContain(`Beacon Home Lending: $980.00 is due on ${month} 3. /transactions/recurring`);
      expect(sent).toContain(`Harbor Rewards Card: payment due on ${month} 6.`);
      // "about" is optional because ruleReminder adds it when the last two payments differ, and
      // the two cases don't leave the same payments to compare.
      expect(sent).toMatch(new RegExp(`Lakeline Power: (about )?\\$118.42 is due on ${month} 9.`));
    }
    expect(sent).not.toContain('Summit Personal Loan');
  });

test('the credit account is among the bills of the week, unless its payment is scheduled', () => {
  const member = start('2026-12-25');
  upToDate(member);
  // A function, because the list has to be worked out again after each change to the payments or
  // the clock.
  const due = () => billsUntil(member, '2027-02-10').filter((bill) => bill.startsWith('Quillfin'));
  expect(due()).toEqual([]);
  const { account } = member.creditBuilder;
  // The flag is set on the objects that upcoming returns, so this relies on them being the
  // account's own payments and not copies.
  for (const payment of account ? upcoming(account) : []) payment.cancelled = true;
  expect(due()).toEqual(['Quillfin Credit Account: $25.00 is due on Jan 9.']);
  // The next statement has closed by the second of these days.
  for (const day of ['2027-01-10', '2027-01-25']) {
    setClock(`${day}T12:00:00`);
    // The unpaid amount keeps its first due date and its $25.00 on both days, even after a newer
    // statement has added to the debt.
    expect(overdueBills(member)).toContain('Quillfin Credit Account: $25.00 was due on Jan 9.');
  }
  // The account owes $41.99, and what is overdue isn't asked for twice.
  expect(due()).toEqual(['Quillfin Credit Account: $16.99 is due on Feb 9.']);
});

test('members are reminded of recurring payments to debts that they have entered themselves', () => {
  const member = start('2026-12-25');
  upToDate(member);
  // The payment is dated by the test's clock at the moment of the call: the first ones fall on Dec
  // 25, the later ones on Jan 23.
  const pay = (name: string, accountIdTo: string, amount: number) =>
    add(member, {
      ...blankTransaction,
      transactionDatetime: `${dayFromNow(0)}T12:00:00`,
      amount,
      userDisplayMerchantName: name,
      userSubcategoryId: roles.debt,
      accountId: checking,
      accountIdTo,
    });
  const debts = ['Credit Card', 'Installment Loan'].map((qfLoanType) => {
    const name = `My ${qfLoanType}`;
    const debt = accountId(addAccount(member, { name, qfLoanType, balance: 900, requestId: '' }));
    // The reminders are set first, and go on once the payments are recurring.
    changeBill(member, debt, { subscriptionSendReminder: true, subscriptionAlertEmail: true });
    // The first payment lowers each balance from $900 to $800, which is the statement balance that
    // the card's message shows below.
    makeRecurring(member, pay(name, debt, 100), { subscriptionFrequency: 'MONTHLY', subscriptionDay: '25' });
    return { name, debt };
  });
  goTo(member, '2027-01-23');
  const sent = state.outbox.map(({ text }) => text).join('\n');
  // A rule that pays a card is worded by accountReminder, with statement and payment, while the
  // loan's rule goes through ruleReminder. Without a reported payment the amount counts as the
  // member's own, not as an estimated minimum.
  expect(sent).toContain('My Credit Card: payment due on Jan 25. Statement balance: $800.00. Your payment: $100.00.');
  expect(sent).toContain('My Installment Loan: $100.00 is due on Jan 25.');

  for (const { name, debt } of debts) pay(name, debt, 20);
  upToDate(member);
  // An extra $20 doesn't stand in for the monthly payment, so the full $100 stays due two days
  // later.
  expect(billsUntil(member, '2027-01-25')).toContain('My Installment Loan: $100.00 is due on Jan 25.');

  // The last payment to a loan is only what is left of it.
  for (const { name, debt } of debts) pay(name, debt, 730);
  upToDate(member);
  // 900 - 100 - 20 - 730 leaves $50, less than the usual $100. The $730 also covers January, so
  // the next date is in February.
  expect(billsUntil(member, '2027-02-28')).toContain('My Installment Loan: $50.00 is due on Feb 25.');

  // After a divorce, somebody else pays it.
  const left = accountsOf(member).find(({ accountName }) => accountName === 'My Installment Loan');
  Object.assign(left?.tradeLineUserData ?? {}, { skipForDebtPayoff: true, reasonWhySkipped: reasons[1] });
  goTo(member, '2027-03-08');
  // The lines are joined because toContain on an array compares whole entries, and would miss the
  // name inside a longer one.
  expect(overdueBills(member).join()).not.toContain('My Installment Loan');
});

test('members who pay a card in full are reminded of the next statement, though nobody tells us of its purchases', () => {
  const member = start('2027-01-08');
  upToDate(member);
  const card = addAccount(member, { name: 'Store Card', qfLoanType: 'Credit Card', balance: 342, requestId: '' });
  const payment = add(member, {
    ...blankTransaction,
    transactionDatetime: '2027-01-08T12:00:00',
    amount: 342,
    userDisplayMerchantName: 'Store Card',
    userSubcategoryId: roles.debt,
    accountId: checking,
    accountIdTo: accountId(card),
  });
  makeRecurring(member, payment, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '8' });
  goTo(member, '2027-02-05');
  // The $342 payment brought the known balance to zero, yet the usual amount is still announced.
  // No statement balance is mentioned, because accountReminder leaves that part out when it is
  // null.
  expect(billsUntil(member, '2027-02-08')).toContain('Store Card: payment due on Feb 8. Your payment: $342.00.');
});

test('a loan is due once, though the bill in the files of its payer has another name', () => {
  const member = start('2026-12-30', ['empty']);
  upToDate(member);
  const lines = ['2026-10-28', '2026-11-28', '2026-12-28'].map((day) =>
    transaction('SUMMIT BANK PMT', {
      id: day,
      transactionDatetime: `${day}T00:00:00`,
      amount: 126,
      accountId: cashId(member.privateId),
      userCreated: true,
      imported: true,
    }),
  );
  takeIn(member, 'file', lines);
  const loan = accountsOf(member).find(({ accountName }) => accountName === 'Summit Personal Loan') as Account;
  // Tying the payments to the loan is what lets hasBill see that the bill named SUMMIT BANK PMT
  // pays it.
  for (const { id } of lines) edit(member, id, { userSubcategoryId: roles.debt, accountIdTo: accountId(loan) });
  goTo(member, '2027-01-25');
  // toEqual checks the whole list, so a second entry under the loan's own name would fail here.
  expect(billsUntil(member, '2027-01-31')).toEqual(['SUMMIT BANK PMT: $126.00 is due on Jan 28.']);
  // From now on, it is paid in another way.
  for (const rule of member.money.rules) rule.subscriptionInactive = true;
  // hasBill passes over inactive rules, so the loan gets its own entry again, with the same amount
  // and day.
  expect(billsUntil(member, '2027-01-31')).toContain('Summit Personal Loan: $126.00 is due on Jan 28.');
});

// In the second case a payment is also due on Dec 28 itself. With seven days' notice, remind looks
// for the first one after Jan 3, and so finds Jan 4.
for (const [what, paid, when, today, due, daysAhead] of [
  // The form begins with a monthly payment, and keeps its date.
  ['a weekly payment on the weekday of the last one', '2026-12-21', ['WEEKLY', '21'], '2026-12-26', 'Dec 28', 3],
  ['a weekly payment a week ahead', '2026-12-21', ['WEEKLY', '21'], '2026-12-28', 'Jan 4', 7],
  ['a yearly payment on the first of a month', '2026-03-01', ['YEARLY', '1'], '2027-02-26', 'Mar 1', 3],
] as const)
  test(`members are reminded of ${what}`, () => {
    const member = start('2026-12-21');
    const payment = add(member, {
      ...blankTransaction,
      transactionDatetime: `${paid}T12:00:00`,
      amount: 90,
      userDisplayMerchantName: 'Little Oaks',
      userSubcategoryId: roles.home,
      accountId: checking,
    });
    const [subscriptionFrequency, subscriptionDay] = when;
    makeRecurring(member, payment, { subscriptionFrequency, subscriptionDay });
    // Takes the rule that makeRecurring has just made to be the last in the list.
    const rule = member.money.rules.at(-1);
    const reminder = { subscriptionSendReminder: true, subscriptionAlertPush: true };
    Object.assign(rule ?? {}, { ...reminder, subscriptionAlertDaysPrior: daysAhead });
    goTo(member, today);
    expect(state.outbox.map(({ text }) => text)).toContain(`Little Oaks: $90.00 is due on ${due}.`);
  });

test('Social Security is expected on the same Wednesday of each month, also after a holiday has moved it', () => {
  const member = startUnlinked();
  // Nov 11, 2026 is the second Wednesday but also Veterans Day, so that payment came on Tuesday,
  // Nov 10. The pattern must still lead to Wednesday, Jan 13, and not to a fixed date.
  const payments = ['2026-10-14', '2026-11-10', '2026-12-09'].map((day) =>
    transaction('SSA Treasury', {
      id: day,
      transactionDatetime: `${day}T00:00:00`,
      amount: 1_941,
      income: true,
      accountId: cashId(member.privateId),
      userCreated: true,
      imported: true,
    }),
  );
  takeIn(member, 'file', payments);
  // No rule is made by hand here: the loop switches on reminders for those the member has after
  // the file is taken in.
  for (const rule of member.money.rules)
    Object.assign(rule, { subscriptionSendReminder: true, subscriptionAlertPush: true });
  goTo(member, '2027-01-10');
  expect(state.outbox.map(({ text }) => text)).toContain('$1,941.00 from SSA Treasury is expected on Jan 13.');
});
