/*
 * Checks how balances follow payments, imports, transfers and corrections. Each test gets a fresh
 * sample member on 24 December 2026 with 84 dollars in cash, records money through `pay` or an
 * imported file, and reads the result with `left`. After a change, `upToDate` or `goTo` has to run
 * before the balance is read, and both helpers that record money here take care of that
 * themselves.
 */
import { expect, test } from '@playwright/test';
import type { NewTransaction } from '../../contract/transactions.ts';
import { blankTransaction, goTo, start } from '../sample/test-steps.ts';
import type { Member } from '../state.ts';
import { upToDate } from '../calls/up-to-date.ts';
import { accountId, accountsOf } from './account.ts';
import { setBalance } from './balance-changes.ts';
import { balance } from './balances.ts';
import { addAccount } from '../accounts/linking.ts';
import { askAs } from '../handlers/ask-as.ts';
import '../handlers/index.ts';
import { importFile } from '../money/import.ts';
import { add } from '../money/intake.ts';
import { change, remove } from '../money/transactions.ts';
import { roles } from '../records/money-categories.ts';
import { cashId } from '../seed/money.ts';

const groceries = 2_000_003_000;

/**
 * Both are set anew before each test. `pay` and `left` look them up when they are called, so their
 * default is the cash of the current member.
 */
let member: Member;
let cash = '';

/**
 * Amounts are in dollars. `more` is spread last, so it can replace the defaults, such as the
 * account. The result carries the id that a later correction needs.
 */
const pay = (amount: number, day = '2026-12-24', more: Partial<NewTransaction> = {}) => {
  const made = add(member, {
    ...blankTransaction,
    transactionDatetime: `${day}T12:00:00`,
    amount,
    userDisplayMerchantName: 'Ferry Kiosk',
    userSubcategoryId: groceries,
    accountId: cash,
    ...more,
  });
  upToDate(member);
  return made;
};
/**
 * `balance` counts in cents, hence the division. An unknown id gives NaN, so it can't pass for an
 * account with 0 in it.
 */
const left = (id = cash): number => {
  const account = accountsOf(member).find(({ budgetingId }) => budgetingId === id);
  return account ? balance(member, account) / 100 : NaN;
};

test.beforeEach(() => {
  member = start('2026-12-24');
  cash = cashId(member.privateId);
  upToDate(member);
});

test('cash follows what is paid with it, and every correction', () => {
  expect(left()).toBe(84);
  const purchase = pay(12.5);
  expect(left()).toBe(71.5);
  change(member, purchase.id, { amount: 14 });
  goTo(member, '2026-12-25');
  expect(left()).toBe(70);
  // 70 - 100 would be below zero, but cash stops at 0.
  pay(100);
  expect(left()).toBe(0);
  change(member, purchase.id, { income: true });
  remove(member, member.money.transactions.find(({ amount }) => amount === 100)?.id ?? '');
  goTo(member, '2026-12-25');
  // The purchase now counts as income and the 100 is gone: 84 + 14 = 98. The 0 in between must not
  // become a new starting point.
  expect(left()).toBe(98);
});

test('the order in which the payments of a day are typed makes no difference', () => {
  pay(900);
  pay(2100, '2026-12-24', { income: true });
  // 84 - 900 + 2100 = 1284. Stopping at 0 after each payment instead of after the whole day would
  // give 2100.
  expect(left()).toBe(1284);
});

test('only payments that the known balance leaves out count, and only from their day on', () => {
  pay(10, '2026-12-23');
  pay(20, '2026-12-26');
  // The 10 is from before the day of the known 84, and the 20 is still ahead.
  expect(left()).toBe(84);
  pay(4);
  // This amount is in cents. The 50 dollars already include the 4 just paid, so only the 1 after
  // it is subtracted.
  setBalance(member, cash, 5_000);
  pay(1);
  expect(left()).toBe(49);
  goTo(member, '2026-12-26');
  expect(left()).toBe(29);
});

test('what a file has of the day on which the balance was copied from the bank is part of it, also weeks later', () => {
  const account = addAccount(member, { name: 'Checking', qfLoanType: 'Bank Account', balance: 1000, requestId: '' });
  goTo(member, '2027-01-10');
  const importInto = (id: string): number => {
    const file = `Date,Payee,Amount\n12/24/2026,Quay Books,-60.00\n12/23/2026,Quay Books,-20.00`;
    importFile(member, file, { preview: false, account_map: { '': id } });
    upToDate(member);
    return left(id);
  };
  // The checking balance was entered on the 24th and already contains both lines. Cash loses only
  // the 60 of the 24th, 84 - 60 = 24, because the 20 is older than its known balance.
  expect([importInto(accountId(account)), importInto(cash)]).toEqual([1000, 24]);
  pay(5, '2026-12-24', { accountId: accountId(account) });
  // Unlike a line from a file, a payment typed after the balance counts even on the same day.
  expect(left(accountId(account))).toBe(995);
});

test('what a card adds at the end of the day on which its balance was copied is owed, too', () => {
  const card = addAccount(member, { name: 'Quay Card', qfLoanType: 'Credit Card', balance: 300, requestId: '' });
  const importLines = (...lines: string[]): number => {
    const file = ['Date,Payee,Amount', ...lines].join('\n');
    importFile(member, file, {
      preview: false,
      account_map: { '': accountId(card) },
      existing_duplicates_bypass: true,
    });
    upToDate(member);
    return left(accountId(card));
  };
  expect(importLines('12/24/2026,Quay Books,-60.00')).toBe(300);
  goTo(member, '2027-01-10');
  // The 60 was in the first file and stays part of the 300. Only the new line of that day adds to
  // the debt: 300 + 20.
  expect(importLines('12/24/2026,Quay Books,-60.00', '12/24/2026,Ferry Kiosk,-20.00')).toBe(320);
});

test('a payment to a private loan repays all of it, unless the member has entered a rate', () => {
  const loan = addAccount(member, { name: 'Uncle Bob', qfLoanType: 'Installment Loan', balance: 5000, requestId: '' });
  pay(200, '2026-12-24', { accountIdTo: accountId(loan), userSubcategoryId: roles.debt });
  expect(left(accountId(loan))).toBe(4800);
  loan.tradeLineUserData.interestRate = 12;
  upToDate(member);
  // At 12 percent a year, a month's interest on 5000 is 50, so only 150 of the 200 repays the
  // loan.
  expect(left(accountId(loan))).toBe(4850);
});

test('a payment to a mortgage that is kept by hand covers its usual interest first', () => {
  const home = addAccount(member, { name: 'Our home', qfLoanType: 'Home Loan', balance: 120_000, requestId: '' });
  pay(900, '2026-12-24', { accountIdTo: accountId(home), userSubcategoryId: roles.debt });
  // Of the 900, 650 goes to interest, which is 6.5 percent a year on 120,000, and 250 lowers the
  // debt.
  expect(left(accountId(home))).toBe(119_750);
});

test('a transfer changes both accounts, also if one of them has a bank', () => {
  const [linked] = accountsOf(member);
  const id = linked?.budgetingId ?? '';
  const before = left(id);
  pay(30, '2026-12-24', { accountId: id, accountIdTo: cash, userSubcategoryId: roles.transfer });
  expect([left(id), left()]).toEqual([before - 30, 114]);
});

// Both cases must end alike: 500 + 200 from the transfer is the same 700 that is typed in the
// second one.
for (const isTypedLast of [false, true])
  test(`late purchases still change an account after another one that has paid into it was deleted${isTypedLast ? ', also if its balance was typed after the transfer' : ''}`, () => {
    const [old, next] = ['Old Bank', 'New Bank'].map((name) =>
      accountId(addAccount(member, { requestId: '', name, qfLoanType: 'Bank Account', balance: 500 })),
    ) as [string, string];
    goTo(member, '2026-12-28');
    pay(200, '2026-12-28', { accountId: old, accountIdTo: next, userSubcategoryId: roles.transfer });
    if (isTypedLast) setBalance(member, next, 70_000);
    goTo(member, '2027-01-08');
    askAs(member)('DELETE budgeting/accounts/:id', undefined, { id: old });
    goTo(member, '2027-01-08');
    expect(left(next)).toBe(700);
    pay(40, '2027-01-07', { accountId: next });
    // The purchase is dated a day before the deletion. If deleting the other account fixed this
    // balance as known on the 8th, the 40 would be left out.
    expect(left(next)).toBe(660);
  });
