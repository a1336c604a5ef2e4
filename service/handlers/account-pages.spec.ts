/*
 * Checks, with Playwright's runner but no browser page, what happens to balances, bills and plans
 * when accounts are deleted, linked, moved or corrected. Each test first calls start with a fixed
 * day, and some move on to later days with goTo. Requests go through askAs, while other steps call
 * functions such as addAccount, add or importFile directly. Where a test reads balances after a
 * change, it calls upToDate first, because they are worked out from the transactions. Amounts are
 * entered in whole units, but balance returns hundredths of them.
 */
import { expect, test } from '@playwright/test';
import { setClock } from '../core/clock.ts';
import { blankTransaction, goTo, start } from '../sample/test-steps.ts';
import { upToDate } from '../calls/up-to-date.ts';
import { accountId, accountsOf, openLoans } from '../figures/account.ts';
import { balance } from '../figures/balances.ts';
import { debtStatus } from '../accounts/debts.ts';
import { addAccount, keepManually } from '../accounts/linking.ts';
import { netWorth } from '../figures/worth.ts';
import { importFile } from '../money/import.ts';
import { add } from '../money/intake.ts';
import { roles } from '../records/money-categories.ts';
import type { Account } from '../records/money-records.ts';
import { cashId } from '../seed/money.ts';
import { askAs, memberNamed } from './ask-as.ts';
import './index.ts';

// Balances follow from transactions, so a payer that takes its own along would undo its payments,
// unless the balances of the receivers are stored first, as keepBalances does.
test('what an account has paid stays paid after it is deleted', () => {
  const member = start('2026-12-24');
  upToDate(member);
  const open = (name: string, qfLoanType: string): string =>
    accountId(addAccount(member, { name, qfLoanType, balance: 5000, requestId: '' }));
  const [payer, loan] = [open('Old Checking', 'Bank Account'), open('Uncle Bob', 'Installment Loan')];
  const cash = cashId(member.privateId);
  for (const [to, category] of [
    [loan, roles.debt],
    [cash, roles.transfer],
  ] as const)
    add(member, {
      ...blankTransaction,
      transactionDatetime: '2026-12-24T12:00:00',
      amount: 200,
      userDisplayMerchantName: 'By hand',
      userSubcategoryId: category,
      accountId: payer,
      accountIdTo: to,
    });
  const left = (): number[] => {
    upToDate(member);
    const accounts = accountsOf(member).filter((account) => [loan, cash].includes(accountId(account)));
    return accounts.map((account) => balance(member, account) / 100).sort((a, b) => a - b);
  };
  // The loan owes 5000 - 200 = 4800, and the cash includes the 200 that it received. Sorting puts
  // the cash first, whatever the order of the accounts is.
  expect(left()).toEqual([284, 4800]);
  askAs(member)('DELETE budgeting/accounts/:id', undefined, { id: payer });
  expect(left()).toEqual([284, 4800]);
});

test('the payoff plan follows a monthly payment that is corrected', () => {
  const ask = askAs(start('2026-12-24'));
  const total = (): number =>
    ask('calculate-debt', { monthlyAmount: 0, missingInfo: false, Experience: 'Ready' }).monthlyDebtPayment;
  const before = total();
  // The monthly payment is raised from 980 to 9,800 and then set back. So the total has to rise by
  // 9,800 - 980 = 8,820 and return to exactly what it was.
  const after = [9_800, 980].map((subscriptionAmount) => {
    ask('POST budgeting/rules/subscription-rules/:id', { subscriptionAmount }, { id: 'b10427-4' });
    return total();
  });
  expect(after).toEqual([before + 8_820, before]);
});

// The new loan is as large as what is left of the old one and repays it on the same day. If both
// counted on the day before, the same debt would be there twice.
test('whoever moves a loan on their first day hasn’t owed less before, and keeps the payoff plan', () => {
  start('2026-12-24', ['empty', 'card-debt']);
  const member = memberNamed('monthly');
  // It is the only loan with a known rate.
  const old = openLoans(member).find(({ Key }) => Key === 'auto');
  if (!old) throw new Error('The sample has no car loan');
  const seen = () => {
    upToDate(member);
    // 23 December is the day before the move, when the old loan still has to count in full and the
    // new one not at all.
    return { owed: netWorth(member, '2026-12-23').debts, plan: debtStatus(member).userType };
  };
  const before = seen();
  // Has to be read before the payment, which leaves nothing owed on the old loan.
  const amount = balance(member, old) / 100;
  const loan = addAccount(member, { name: 'Lakeside', qfLoanType: 'Car Loan', balance: amount, requestId: '' });
  add(member, {
    ...blankTransaction,
    transactionDatetime: '2026-12-24T12:00:00',
    amount,
    userDisplayMerchantName: old.accountName,
    userSubcategoryId: roles.debt,
    accountId: accountId(loan),
    accountIdTo: accountId(old),
  });
  expect(seen()).toEqual(before);
  expect(balance(member, old)).toBe(0);
});

test('the bills of a deleted card name the card in the credit report', () => {
  const ask = askAs(start('2026-12-24'));
  const payer = () =>
    ask('GET budgeting/rules').find(({ qfDisplayMerchantName: name }) => name === 'Plume Music')
      ?.subscriptionEffectiveAccountId;
  // Both ids are taken before the deletion: budgetingId says which card to delete, and
  // tradeLineLogicalId is what the bill has to show afterwards.
  const { tradeLineLogicalId, budgetingId = '' } =
    accountsOf(memberNamed('member')).find((card) => accountId(card) === payer()) ?? {};
  ask('DELETE budgeting/accounts/:id', undefined, { id: budgetingId });
  expect(payer()).toBe(tradeLineLogicalId);
});

test('nothing is due for a loan that was repaid and then deleted', () => {
  const member = start('2026-12-24');
  const ask = askAs(member);
  const loan = addAccount(member, { name: 'Uncle Bob', qfLoanType: 'Installment Loan', balance: 200, requestId: '' });
  // The single payment of 200 covers the whole balance of 200, but it also sets up a monthly bill
  // for the 24th.
  ask('POST budgeting/transactions', {
    ...blankTransaction,
    transactionDatetime: '2026-12-24T23:59:59',
    amount: 200,
    userDisplayMerchantName: 'Uncle Bob',
    userSubcategoryId: roles.debt,
    accountId: cashId(member.privateId),
    accountIdTo: accountId(loan),
    recurring: { subscriptionFrequency: 'MONTHLY', subscriptionDay: '24' },
  });
  // By now 24 January, the next day on which the bill would have been due, has passed.
  goTo(member, '2027-02-02');
  ask('DELETE budgeting/accounts/:id', undefined, { id: accountId(loan) });
  const rule = ask('GET budgeting/rules').find(({ qfDisplayMerchantName: name }) => name === 'Uncle Bob');
  expect(rule).toMatchObject({ isInactive: true, subscriptionNextPaymentDate: null });
});

test('a file in an account that is deleted soon leaves no bills', () => {
  const member = start('2026-12-24');
  const ask = askAs(member);
  const rents = (): number =>
    ask('GET budgeting/rules').filter(({ qfDisplayMerchantName: name }) => name === 'Oak Street').length;
  const account = addAccount(member, { name: 'Not mine', qfLoanType: 'Bank Account', balance: 900, requestId: '' });
  // The same amount on the 3rd of three months in a row makes one bill, not three. It has to go
  // when the account goes.
  const lines = ['2026-12-03', '2026-11-03', '2026-10-03'].map((day) => `${day},Oak Street,-700`);
  importFile(member, ['Date,Name,Amount', ...lines].join('\n'), {
    preview: false,
    account_map: { '': accountId(account) },
  });
  expect(rents()).toBe(1);
  ask('DELETE budgeting/accounts/:id', undefined, { id: accountId(account) });
  expect(rents()).toBe(0);
});

test('the account that was last used is the one of the last entry, whatever its date is, also if it was merged', () => {
  const member = start('2026-12-24', ['empty']);
  const ask = askAs(member);
  const cash = cashId(member.privateId);
  const checking = addAccount(member, { name: 'Hillbank', qfLoanType: 'Bank Account', balance: 900, requestId: '' });
  // `at` is the time of the entry and `day` the date of the transaction, so that the two can
  // disagree.
  const enter = (at: string, day: string, account: string): void => {
    setClock(`2026-12-24T${at}:00`);
    add(member, {
      ...blankTransaction,
      transactionDatetime: `${day}T12:00:00`,
      amount: 5,
      userDisplayMerchantName: 'Bakery',
      userSubcategoryId: roles.uncategorized,
      accountId: account,
    });
  };
  // Accounts without `lastUsed` are left out, and the others are listed with the latest first.
  const used = (): string[] =>
    ask('GET budgeting/accounts/ac')
      .flatMap(({ id, lastUsed }) => (lastUsed ? { id, lastUsed } : []))
      .sort((a, b) => b.lastUsed.localeCompare(a.lastUsed))
      .map(({ id }) => id);
  enter('13:00', '2026-12-20', cash);
  importFile(member, 'Date,Name,Amount\n2026-12-21,Bakery,-5\n2026-12-22,Oak Street,-700', {
    preview: false,
    account_map: { '': accountId(checking) },
  });
  // The file has put two transactions into the checking account, but an import doesn't count as
  // using it.
  expect(used()).toEqual([cash]);
  // This has the day, name and amount of a line in the file, so it is merged with that line. The
  // account counts as used all the same.
  enter('14:00', '2026-12-21', accountId(checking));
  expect(used()).toEqual([accountId(checking), cash]);
  // Dated before all the others but entered last, so the cash moves back to the front.
  enter('15:00', '2026-12-01', cash);
  expect(used()).toEqual([cash, accountId(checking)]);
});

test('a loan that was closed because of a wrong balance goes on with the right one', () => {
  const member = start('2026-12-24');
  const loan = openLoans(member).find(({ accountName }) => accountName === 'Summit Personal Loan');
  const id = keepManually(member, loan?.tradeLineLogicalId ?? '');
  const owe = (budgetingBalance: number): void => {
    askAs(member)('POST budgeting/accounts/:id/user-data', { budgetingBalance }, { id });
    upToDate(member);
  };
  // A balance of 0 makes the loan count as repaid, which closes it. The later 2,100 has to empty
  // the closing date again and give 210,000 cents. `loan` isn't fetched anew in between, so the
  // test relies on that object being changed in place.
  owe(0);
  goTo(member, '2027-01-02');
  expect(loan?.dateClosed).toBe('Jan 1, 2027');
  owe(2_100);
  expect([loan?.dateClosed, loan && balance(member, loan)]).toEqual(['', 210_000]);
});

test('after a linked card is deleted, each day keeps what was owed', () => {
  const member = start('2026-12-24');
  upToDate(member);
  goTo(member, '2027-01-12');
  const owed = (): number[] => {
    upToDate(member);
    // Found by name on each call, so that the lookup doesn't depend on the id that is used for the
    // deletion.
    const card = openLoans(member).find(({ accountName }) => accountName === 'Harbor Rewards Card');
    // The first day is before the test begins, the next two are between its start and the
    // deletion, and the last is the day of the deletion itself.
    return ['2026-12-10', '2027-01-02', '2027-01-08', '2027-01-12'].map((day) =>
      card ? balance(member, card, day) : 0,
    );
  };
  const before = owed();
  const id = openLoans(member).find(({ accountName }) => accountName === 'Harbor Rewards Card')?.budgetingId ?? '';
  askAs(member)('DELETE budgeting/accounts/:id', undefined, { id });
  expect(owed()).toEqual(before);
});

test('an account that is linked later goes on with what the member saves in it, and with their return', () => {
  const ask = askAs(start('2026-12-24'));
  const plans = { monthlyContribution: 500, annualReturn: 7 };
  const [tradeLineLogicalId, budgetingId] = ['b10427-retirement', 'b10427-brokerage'];
  // The plans are saved under `tradeLineLogicalId` before the match, and have to be found under
  // `budgetingId` after it.
  ask('POST budgeting/accounts/:id/user-data', plans, { id: tradeLineLogicalId });
  ask('POST budgeting/accounts/matches', { matches: [{ budgetingId, tradeLineLogicalId }] });
  const sources = ask('get-quillmark').wallet.investmentInfo?.investmentSources;
  expect(sources?.find(({ id }) => id === budgetingId)).toMatchObject(plans);
});

test('an account whose transactions were stopped only follows the balance of its bank, until they are resumed', () => {
  const member = start('2026-12-25');
  const id = 'b10427-checking';
  const after = (day: string): { balance: number; newest?: string } => {
    goTo(member, day);
    const account = accountsOf(member).find((account) => accountId(account) === id) as Account;
    // Takes the first match, which is the newest only because the list begins with the latest
    // transactions. Those that the member entered are skipped, since they say nothing about the
    // bank.
    const newest = member.money.transactions.find(({ accountId, userCreated }) => accountId === id && !userCreated);
    return { balance: balance(member, account), newest: newest?.id };
  };
  const before = after('2026-12-25');
  const sync = (sync: boolean): unknown =>
    askAs(member)('POST budgeting/accounts/:id/transaction-sync', { sync, delete: false }, { id });
  sync(false);
  const stopped = after('2027-01-20');
  // The same newest transaction almost four weeks later shows that none were added, while the
  // different balance shows that the bank still updates it.
  expect(stopped.newest).toBe(before.newest);
  expect(stopped.balance).not.toBe(before.balance);
  sync(true);
  expect(after('2027-02-05').newest).not.toBe(before.newest);
});
