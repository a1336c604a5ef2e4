/*
 * Moves a sample member through simulated days and checks that the balances, bills, payoff plan,
 * alerts and credit reports agree on what each debt owes and when it is next due. A case builds
 * its own member, steps the clock with goTo, enters, changes or removes payments between the
 * steps, and then reads the results, so cases share no state. Within a case the order matters: a
 * payment entered before the report on the first of a month takes another path than one entered
 * after it, even with the same date. Payments and bills are in dollars while balances are in
 * cents, so expected values are often scaled by 100.
 */
import { expect, test } from '@playwright/test';
import { correctDebts, costOf, debtPlan, debtStatus, leftToSettle } from '../accounts/debts.ts';
import { deleteTransactions, keepManually, match, unsync } from '../accounts/linking.ts';
import { upToDate } from '../calls/up-to-date.ts';
import { improvementAlerts } from '../credit/improvements.ts';
import { balanceDay } from '../figures/account-record.ts';
import { accountId, accountsOf, isDebt, openLoans, pastDue, reportedPayment } from '../figures/account.ts';
import { enterBalance, setBalance } from '../figures/balance-changes.ts';
import { balance, reportedBalance } from '../figures/balances.ts';
import { billOf } from '../money/bills.ts';
import { setAmount } from '../money/budget-amounts.ts';
import { budgetMonth } from '../money/budget-month.ts';
import { add, takeIn } from '../money/intake.ts';
import { nextPayment } from '../money/due.ts';
import { importFile } from '../money/import.ts';
import { change as changeTransaction, remove } from '../money/transactions.ts';
import { roles } from '../records/money-categories.ts';
import type { Account } from '../records/money-records.ts';
import { transaction } from '../records/money-transaction.ts';
import { blankTransaction, goTo, linkAndSync, start } from '../sample/test-steps.ts';
import type { Variant } from '../sample/reset.ts';
import { accountIdsOf } from '../seed/money.ts';
import type { Member } from '../state.ts';
import { correctTerms } from './owed.ts';

/**
 * Most cases start here, on Christmas Day 2026, a week before the report of January 1. The
 * variants choose the sample data, and the member is brought up to date once before a case touches
 * it.
 */
const begin = (...variants: Variant[]): Member => {
  const member = start('2026-12-25', variants);
  upToDate(member);
  return member;
};
/**
 * The cast hides a miss: an unknown name, or a loan that is no longer open, gives undefined and
 * fails at its first use. Cases therefore look a loan up early and keep the object, which later
 * reports update in place, as the checks of dateClosed rely on.
 */
const loanOf = (member: Member, name: string): Account =>
  openLoans(member).find(({ accountName }) => accountName === name) as Account;
/** Enters a payment to a lender, from the checking account or in cash. */
function pay(member: Member, loan: Account, amount: number, day: string): void {
  // The payment goes to the loan's budgeting account if it has one, and otherwise to its trade
  // line. Code that searches for payments by accountIdTo has to use the same id. The amount is in
  // dollars, and the day may lie before or after the member's current day.
  add(member, {
    ...blankTransaction,
    transactionDatetime: `${day}T12:00:00`,
    amount,
    userDisplayMerchantName: loan.accountName,
    userSubcategoryId: roles.debt,
    accountId: accountsOf(member).find(({ Key }) => Key === 'bank' || Key === 'cash')?.budgetingId ?? '',
    accountIdTo: loan.budgetingId ?? loan.tradeLineLogicalId,
  });
  // Callers read balances and bills right after paying, so the new payment has to be worked in
  // first.
  upToDate(member);
}
/** Links the member's first bank, and matches its loan with this one. */
function linkLender(member: Member, { tradeLineLogicalId }: Account): void {
  // The bank has to be linked first, since the match below names one of its accounts.
  linkAndSync(member);
  match(member, [{ budgetingId: 'b-lakeside-1', tradeLineLogicalId }]);
}

test('a linked debt follows the credit report while the plan lacks updates, and then its bank again', () => {
  const member = start('2026-12-24');
  upToDate(member);
  const debts = accountsOf(member).filter(
    (account) => isDebt(account) && account.tradeLineUserData.financialAccountUserData?.synced,
  );
  // Guards the loops below, which would pass without checking anything if the filter found no
  // debts.
  expect(debts.length).toBeGreaterThan(2);
  // Kept so that the same plan can be put back later.
  const { plan } = member.billing;
  member.billing.plan = null;

  // On March 5 the latest report is that of March 1, so without a plan the balance has to carry
  // that day and the reported amount.
  goTo(member, '2027-03-05');
  for (const debt of debts)
    expect([balance(member, debt), balanceDay(member, debt)]).toEqual([reportedBalance(member, debt), '2027-03-01']);

  // The day stays the same here, so the return to the bank's own cents comes from the restored
  // plan alone.
  member.billing.plan = plan;
  upToDate(member);
  for (const debt of debts)
    expect(balance(member, debt)).toBe(debt.tradeLineUserData.financialAccountUserData?.bank?.cents);
});

for (const what of ['from its bank', 'from the credit report', 'with an introductory rate'])
  test(`a loan that is known ${what} ends when the payoff plan says, if all its payments are made`, () => {
    const member = start('2027-01-05');
    // The introductory rate is tried without a plan too, so that case also rests on the credit
    // report.
    if (what !== 'from its bank') member.billing.plan = null;
    // The zero rate ends on November 20, 2027, inside the year that the case skips, so the
    // forecast has to handle the change of rate correctly.
    if (what === 'with an introductory rate')
      Object.assign(loanOf(member, 'Meridian Student Loans').tradeLineUserData, {
        promotionalRate: true,
        promotionalInterestRate: 0,
        promotionalPeriodEndDate: '2027-11-20',
      });
    // Looks the loan up anew on each call and gives 0 once it is no longer open.
    const months = (): number => {
      upToDate(member);
      const loan = openLoans(member).find(({ Key }) => Key === 'student');
      return loan ? costOf(member, loan).months : 0;
    };
    const before = months();
    // More than a year must be left, or the loan could end before the second look and the
    // subtraction of 12 would mean nothing.
    expect(before).toBeGreaterThan(12);
    goTo(member, '2028-01-05');
    expect(months()).toBe(before - 12);
  });

// Two ways to cut a loan off from its bank. Each is applied in the middle of a run, after the bank
// has already reported up to that day.
for (const [what, stop] of [
  ['the plan lacks updates', (member) => (member.billing.plan = null)],
  ['it is no longer synced', (member, loan) => unsync(member, loan.budgetingId ?? '')],
] as [string, (member: Member, loan: Account) => unknown][])
  test(`a payment that the bank of a loan has reported counts once in the next report, also if ${what}`, () => {
    // Plays the same days from a new member each time. Without an argument nothing is cut off,
    // which gives the result that the other runs have to match.
    const owed = (stopped?: string): [string, number][] => {
      const member = begin();
      const loans = accountsOf(member).filter(
        (account) =>
          isDebt(account) &&
          account.Key !== 'credit-card' &&
          account.tradeLineUserData.financialAccountUserData?.synced,
      );
      expect(loans.length).toBeGreaterThan(1);
      for (const day of ['2027-01-16', '2027-01-30', '2027-02-02']) {
        goTo(member, day);
        // The stop comes after the move, so payments up to that day are already known from the
        // bank. The step to February 2 then crosses the next report, which must not subtract them
        // again.
        if (day === stopped) for (const loan of loans) stop(member, loan);
      }
      return loans.map((loan) => [loan.accountName, balance(member, loan)]);
    };
    for (const stopped of ['2027-01-16', '2027-01-30']) expect(owed(stopped)).toEqual(owed());
  });

test('debts that are no longer synced follow their payments, and each credit report', () => {
  const member = begin();
  const [card, home] = ['Harbor Rewards Card', 'Beacon Home Lending'].map((name) => loanOf(member, name));
  // Fails early if the sample has no such linked debts, and lets the compiler treat both ids as
  // present below.
  if (!card?.budgetingId || !home?.budgetingId) throw new Error('no linked debts');
  unsync(member, card.budgetingId);
  unsync(member, home.budgetingId);
  // The second of each month is one day after a report, when the balance and the reported balance
  // should be equal.
  for (const month of ['01', '02', '03', '04', '05', '06']) {
    goTo(member, `2027-${month}-02`);
    for (const debt of [card, home]) expect(balance(member, debt)).toBe(reportedBalance(member, debt));
    // The bank that pays knows nothing of the purchases, so it can't say that nothing is due.
    expect(billOf(member, card.budgetingId)).toMatchObject({
      subscriptionNextPaymentDate: `2027-${month}-06`,
      ...(month > '01' && { subscriptionStatementBalance: reportedBalance(member, card) / 100 }),
    });
  }
  goTo(member, '2027-06-20');
  const repaid = balance(member, home);
  pay(member, home, 200, '2027-06-20');
  // $200 is 20,000 cents, and the whole of it comes off at once. The report of July 1 has to
  // arrive at the same figure rather than subtract it a second time.
  expect(balance(member, home)).toBe(repaid - 20_000);
  goTo(member, '2027-07-01');
  expect(reportedBalance(member, home)).toBe(repaid - 20_000);
});

test('a card goes on being due after its payments were deleted', () => {
  const member = begin();
  const [card, checking] = [
    loanOf(member, 'Northstar Cash Card'),
    accountsOf(member).find(({ Key }) => Key === 'bank')?.budgetingId ?? '',
  ];
  goTo(member, '2027-01-20');
  unsync(member, checking);
  deleteTransactions(member, checking);
  // With the old transactions gone, the due date has to follow the payment entered on this day,
  // which puts the next one a month later, on March 2.
  goTo(member, '2027-02-02');
  pay(member, card, 105, '2027-02-02');
  expect(billOf(member, accountId(card))?.subscriptionNextPaymentDate).toBe('2027-03-02');
});

test('the next report begins with the balance that the member has looked up', () => {
  const member = begin('empty');
  const card = loanOf(member, 'Harbor Rewards Card');
  const id = keepManually(member, card.tradeLineLogicalId);
  goTo(member, '2027-01-20');
  // The balance is set in cents, so this is $500. The payment below is for $80, or 8,000 cents,
  // which leaves 42,000 for the report of February 1.
  setBalance(member, id, 50_000, { has_payment: true });
  // Dated two days ahead of the member's current day, and before the next report.
  pay(member, card, 80, '2027-01-22');
  goTo(member, '2027-02-01');
  expect([balance(member, card), reportedBalance(member, card)]).toEqual([42_000, 42_000]);
});

test('a loan from the credit report still follows it once the member has entered a payment', () => {
  const member = begin('empty');
  const home = loanOf(member, 'Beacon Home Lending');
  const id = keepManually(member, home.tradeLineLogicalId);
  // Keeping the same trade line manually twice must return the same account instead of making a
  // second one.
  expect(keepManually(member, home.tradeLineLogicalId)).toBe(id);
  // A year of reports passes, so a manual account that stopped following them would have drifted
  // away by now.
  goTo(member, '2027-12-27');
  expect(balance(member, home)).toBe(reportedBalance(member, home));
});

// Both changes run after the January report and concern a payment dated before it, so that report
// can't have counted the $138.
for (const [what, change] of [
  ['is entered', (member, loan) => pay(member, loan, 138, '2026-12-30')],
  [
    'gets the right amount',
    (member, loan) => {
      // The loan is expected to have no budgeting account, in which case pay has stored the trade
      // line's id as the receiver.
      const [payment] = member.money.transactions.filter(({ accountIdTo }) => accountIdTo === loan.tradeLineLogicalId);
      changeTransaction(member, payment?.id ?? '', { amount: 138 });
    },
  ],
] as [string, (member: Member, loan: Account) => void][])
  test(`an earlier payment to a loan counts with the next report if it ${what} after the last one`, () => {
    const member = begin();
    const loan = loanOf(member, 'Ridgeline Recovery');
    // A slipped decimal point, $13.80 instead of $138, which the change above corrects later.
    if (what !== 'is entered') pay(member, loan, 13.8, '2026-12-30');
    goTo(member, '2027-01-02');
    // Proves that the January report has left the loan open, so that it is the late change which
    // closes it in February.
    expect(loan.dateClosed).toBe('');
    change(member, loan);
    goTo(member, '2027-02-01');
    expect(loan.dateClosed).toBe('Feb 1, 2027');
  });

// One day lies before the regular payment of December 28 and one falls on it, where the two are
// easiest to confuse.
for (const day of ['2026-12-25', '2026-12-28'])
  test(`a missed payment that was made on ${day} isn’t taken for the regular one of December 28`, () => {
    const member = begin();
    const loan = loanOf(member, 'Summit Personal Loan');
    goTo(member, day);
    pay(member, loan, 126, day);
    goTo(member, '2027-01-01');
    // Nothing is past due only if the entered $126 settled the missed payment and the regular one
    // for December was made as well.
    expect(loan.amountPastDue).toBe(0);
    // From now on, what the member enters is the regular payment.
    pay(member, loan, 126, '2027-01-26');
    // Two payments of $126 were entered in all, but just one transaction of that amount may still
    // count as created by the member by now.
    goTo(member, '2027-01-28');
    expect(member.money.transactions.filter(({ amount, userCreated }) => amount === 126 && userCreated)).toHaveLength(
      1,
    );
  });

for (const variants of [['card-debt', 'empty'], ['card-debt', 'basic'], ['card-debt']] as const)
  test(`the debt of a card that no bank updates stays until it is paid off, and then stays off (${variants.join(', ')})`, () => {
    const member = begin(...variants);
    const card = loanOf(member, 'Northstar Cash Card');
    // With 'card-debt' alone the card still has a bank that updates it, so the link is cut here to
    // bring all three variants to the same state.
    if (variants.length === 1) unsync(member, card.budgetingId ?? '');
    const owed = reportedBalance(member, card);
    goTo(member, '2027-02-02');
    // Reports passed without a payment, so the debt must not have melted away by itself.
    expect(reportedBalance(member, card)).toBe(owed);
    // $56.44 of it is interest.
    pay(member, card, 2_800, '2027-01-30');
    // Of the $2,800, $2,743.56 lowers the debt, which is 274,356 cents. Looking after two reports
    // shows that it is neither subtracted twice nor added back.
    for (const day of ['2027-03-02', '2027-04-02']) {
      goTo(member, day);
      expect([balance(member, card), reportedBalance(member, card)]).toEqual([owed - 274_356, owed - 274_356]);
    }
  });

test('a card that is paid off in parts ends when the payoff plan says', () => {
  const member = begin('card-debt', 'empty');
  const card = loanOf(member, 'Northstar Cash Card');
  // The plan has to count on the same $150 that is paid below, or the months couldn't shrink one
  // by one.
  card.tradeLineUserData.monthlyPayment = 150;
  const before = costOf(member, card).months;
  for (const month of ['01', '02', '03', '04', '05', '06']) {
    goTo(member, `2027-${month}-20`);
    pay(member, card, 150, `2027-${month}-20`);
  }
  // Six payments were made from January to June, and the report of July 1 has taken in the last,
  // so six months fewer must be left.
  goTo(member, '2027-07-01');
  expect(costOf(member, card).months).toBe(before - 6);
});

test('the statement of a card that is only in the credit report leaves out what was paid before it closed', () => {
  const member = begin('empty');
  const card = loanOf(member, 'Northstar Cash Card');
  const statement = () => billOf(member, accountId(card))?.subscriptionStatementBalance;
  goTo(member, '2027-02-04');
  pay(member, card, 100, '2027-02-04');
  goTo(member, '2027-03-04');
  pay(member, card, 200, '2027-03-04');
  // Without the interest, the payments lower the debt by $88.49 and $190.08, and $363.58 is what
  // remains after both.
  goTo(member, '2027-03-29');
  // $11.51 and $9.92 of the payments are interest.
  expect(statement()).toBe(363.58);
  // From now on, purchases can be entered with the card.
  keepManually(member, accountId(card));
  // Keeping the card manually must not change a statement that has already closed.
  expect(statement()).toBe(363.58);
});

test('the statement of a card whose file is imported has purchases that the credit report didn’t know', () => {
  const member = begin('empty');
  const card = loanOf(member, 'Northstar Cash Card');
  const owed = balance(member, card);
  goTo(member, '2027-02-02');
  pay(member, card, 100, '2027-01-08');
  // The two purchases lie on either side of the statement's closing day. Only the $40 of January
  // 10 belongs to it, so with the $100 payment the statement is $60, or 6,000 cents, below what
  // was owed.
  const lines = ['2027-01-10,Bakery,40', '2027-01-20,Bakery,25'];
  // The header has no account column, so account_map is what ties the rows to the card.
  importFile(member, ['Date,Name,Amount', ...lines].join('\n'), {
    preview: false,
    account_map: { '': accountId(card) },
  });
  upToDate(member);
  // It closed on January 14.
  expect(billOf(member, accountId(card))?.subscriptionStatementBalance).toBe((owed - 6_000) / 100);
});

test('a card is next due with its following statement once its minimum was paid', () => {
  const member = begin();
  const card = loanOf(member, 'Harbor Rewards Card');
  const due = (): unknown => billOf(member, accountId(card))?.subscriptionNextPaymentDate;
  pay(member, card, 20, '2026-12-25');
  // $20 doesn't cover the minimum, so January 6 stands. The next payment brings the total to $420,
  // and the due date moves on to February 6.
  expect(due()).toBe('2027-01-06');
  pay(member, card, 400, '2026-12-25');
  expect(due()).toBe('2027-02-06');
});

test('a late payment of all that a card owes isn’t for its next statement, too', () => {
  const member = begin('empty');
  const card = loanOf(member, 'Northstar Cash Card');
  // The first three payments come on the seventh, and the one for April comes ten days late.
  for (const day of ['2027-01-07', '2027-02-07', '2027-03-07', '2027-04-17']) {
    goTo(member, day);
    pay(member, card, 600, day);
  }
  // May 7 must hold both right after the late payment and after the report of May 1. If the
  // payment also counted for the next statement, the date would skip to June.
  for (const day of ['2027-04-18', '2027-05-02']) {
    goTo(member, day);
    expect(billOf(member, accountId(card))?.subscriptionNextPaymentDate).toBe('2027-05-07');
  }
});

test('a card that nobody uses asks for nothing once the credit report says that it is paid off', () => {
  const member = begin('empty');
  const card = loanOf(member, 'Northstar Cash Card');
  // The sample’s members buy nothing with this card.
  card.accountName = 'Fern Store Card';
  goTo(member, '2027-01-07');
  // The balance is in cents and pay takes dollars, hence the division. It pays off exactly what is
  // owed on that day.
  pay(member, card, balance(member, card) / 100, '2027-01-07');
  goTo(member, '2027-02-15');
  expect(billOf(member, accountId(card))?.subscriptionStatementBalance).toBe(0);
});

test('a card that is only in the credit report owes less as soon as a payment is entered, and again if it is deleted', () => {
  const member = begin('card-debt', 'empty');
  const card = loanOf(member, 'Northstar Cash Card');
  const owed = reportedBalance(member, card);
  goTo(member, '2027-01-20');
  // The balance falls at once by $1,943.56, the payment without its interest, while the reported
  // balance waits for the next report.
  pay(member, card, 2_000, '2027-01-19');
  // $56.44 of it is interest.
  expect([balance(member, card), reportedBalance(member, card)]).toEqual([owed - 194_356, owed]);
  // The payment just entered is expected to be the first in the list.
  remove(member, member.money.transactions[0]?.id ?? '');
  upToDate(member);
  expect(balance(member, card)).toBe(owed);
  // Entering the same payment again shows that the removed one has left nothing behind that would
  // make it count twice or not at all.
  pay(member, card, 2_000, '2027-01-19');
  goTo(member, '2027-02-02');
  expect([balance(member, card), reportedBalance(member, card)]).toEqual([owed - 194_356, owed - 194_356]);
  // Asked for a day before the payment, the balance must still be the full one.
  expect(balance(member, card, '2027-01-02')).toBe(owed);
});

// Rows without a third entry leave the loan as the report has it, and the others turn it into a
// manual account before the payment.
for (const [name, amount, kept] of [
  ['Summit Personal Loan', 300],
  ['Summit Personal Loan', 300, 'kept manually'],
  ['Northway Auto Finance', 312],
  ['Northstar Cash Card', 80, 'kept manually'],
  ['Ridgeline Recovery', 75, 'kept manually'],
  ['Ridgeline Recovery', 138],
] as const)
  test(`what was paid to a loan counts at once, as it will in the next report: $${amount} to ${name}, ${kept ?? 'reported'}`, () => {
    const member = begin('empty');
    const loan = loanOf(member, name);
    goTo(member, '2027-01-08');
    const owed = balance(member, loan);
    if (kept) keepManually(member, loan.tradeLineLogicalId);
    pay(member, loan, amount, '2027-01-05');
    const left = balance(member, loan);
    // The amount times 80 is four fifths of the payment in cents, so up to a fifth may go to
    // interest. For $300 the balance has to fall by more than 24,000.
    expect(left).toBeLessThan(owed - amount * 80);
    goTo(member, '2027-02-01');
    expect([balance(member, loan), reportedBalance(member, loan)]).toEqual([left, left]);
  });

test('nobody is asked to pay what is past due once more', () => {
  const member = begin('empty');
  const loan = loanOf(member, 'Summit Personal Loan');
  loan.tradeLineUserData.skipForDebtPayoff = false;
  // Reads the same past due amount from the alert and from the debt's status, which have to agree
  // at each step.
  const asked = () => {
    const [alert] = improvementAlerts(member).filter(({ alertType }) => alertType === 'recoverFromDelinquency');
    const debt = debtStatus(member).accounts.find(({ logicalId }) => logicalId === loan.tradeLineLogicalId);
    return [alert?.alertContent.extraInformation.delinquentAccounts?.[0]?.amountPastDue, debt?.role, debt?.pastDue];
  };
  expect(asked()).toEqual([126, 'pastDue', 126]);
  // $50 leaves $76 of the $126 past due, and the next $76 clears it. Then the alert is gone and
  // the loan returns to the plan.
  pay(member, loan, 50, '2026-12-25');
  expect(asked()).toEqual([76, 'pastDue', 76]);
  pay(member, loan, 76, '2026-12-25');
  expect(asked()).toEqual([undefined, 'plan', 0]);
  goTo(member, '2027-01-01');
  expect(loan.amountPastDue).toBe(0);
});

for (const { what, name, cents, paid, until, next } of [
  {
    what: 'a loan whose regular payment is still to come',
    name: 'Summit Personal Loan',
    cents: 12_600,
    paid: ['2027-01-05'],
    until: '2027-01-20',
    next: '2027-01-28',
  },
  {
    what: 'a loan, in two halves',
    name: 'Summit Personal Loan',
    cents: 12_600,
    paid: ['2027-01-05', '2027-01-19'],
    until: '2027-01-20',
    next: '2027-01-28',
  },
  {
    what: 'a card that is used again on the next day',
    name: 'Northstar Cash Card',
    cents: 3_500,
    paid: ['2026-12-26'],
    until: '2026-12-28',
    next: '2027-02-10',
  },
])
  test(`what is past due stays settled once the bank has paid it, and one payment is due next: ${what}`, () => {
    const member = begin('paid');
    const loan = loanOf(member, name);
    // The sample's loans are not behind with 'paid', so the case sets the past due amount itself,
    // in dollars.
    loan.amountPastDue = cents / 100;
    const id = accountIdsOf(member.privateId).checking;
    for (const day of paid) {
      goTo(member, day);
      // In the case with two halves, the first $63 must not settle everything, so something is
      // still past due before the second.
      expect(pastDue(member, loan)).toBeGreaterThan(0);
      const fields = {
        id: day,
        transactionDatetime: `${day}T01:00:00`,
        amount: cents / 100 / paid.length,
        accountId: id,
      };
      // Taken in as the bank's transaction instead of through pay, since the case is about
      // payments the member didn't enter.
      takeIn(member, 'bank', [transaction(name, { ...fields, accountIdTo: accountId(loan) })]);
    }
    goTo(member, until);
    expect(pastDue(member, loan)).toBe(0);
    expect(billOf(member, accountId(loan))?.subscriptionNextPaymentDate).toBe(next);
  });

test('whoever pays more each month to make up for a missed payment isn’t overdue', () => {
  const member = begin('paid');
  const loan = loanOf(member, 'Summit Personal Loan');
  for (const day of ['2027-01-28', '2027-02-28']) {
    goTo(member, day);
    const payment = member.money.transactions.find(({ qfDisplayMerchantName: to }) => to === loan.accountName);
    // Makes sure that the payment found is the one of this day, and not that of the month before,
    // prior to raising its amount.
    expect(payment?.transactionDatetime.slice(0, 10)).toBe(day);
    // $168 is the regular $126 and $42 more. Two such payments make up $84 of the missed $126,
    // which leaves the 4,200 cents expected below.
    Object.assign(payment ?? {}, { amount: 168 });
  }
  goTo(member, '2027-03-05');
  expect(pastDue(member, loan)).toBe(4_200);
  expect(billOf(member, accountId(loan))?.subscriptionNextPaymentDate).toBe('2027-03-28');
});

// Three states the loan may be in when the payment is entered late. Each is set up on January 3,
// after the report that has already counted the payment as missed.
for (const [what, change] of [
  ['only the report knows the loan', () => undefined],
  ['its new balance was looked up', (member, loan) => enterBalance(member, loan, 207_600)],
  ['its bank is linked', linkLender],
] as [string, (member: Member, loan: Account) => void][])
  test(`a missed payment that was made is no longer past due, also if it is entered after the next report and ${what}`, () => {
    const member = begin('empty', 'paid');
    const loan = loanOf(member, 'Summit Personal Loan');
    goTo(member, '2027-01-03');
    change(member, loan);
    goTo(member, '2027-01-05');
    pay(member, loan, 126, '2026-12-29');
    expect(pastDue(member, loan)).toBe(0);
    goTo(member, '2027-02-01');
    expect([loan.amountPastDue, loan.payStatusHistory.slice(0, 4)]).toEqual([0, 'CC11']);
    // It was entered by mistake.
    remove(member, member.money.transactions.find(({ userCreated }) => userCreated)?.id ?? '');
    // Without the mistaken payment the whole $126 has to be past due again, although a later
    // report had cleared it.
    upToDate(member);
    expect(pastDue(member, loan)).toBe(12_600);
  });

test('what an agency got before the member agreed on terms with it isn’t part of them, also if it is entered later', () => {
  const member = begin('empty');
  const debt = loanOf(member, 'Ridgeline Recovery');
  goTo(member, '2027-01-10');
  // The agreement is made on January 10 and asks for $100 in all, over four months.
  correctDebts(member, () => Object.assign(debt.tradeLineUserData, { negotiatedAmount: 100, negotiatedMonths: 4 }));
  const leftAfter = (day: string): number => {
    pay(member, debt, 50, day);
    return leftToSettle(member, debt);
  };
  // The payments share one member, so their order counts. The $50 of January 5 came before the
  // agreement and leaves all 10,000 cents, while that of January 10, the day itself, already
  // counts.
  expect(['2027-01-05', '2027-01-10'].map(leftAfter)).toEqual([10_000, 5_000]);
});

test('what settles a past due payment isn’t for the next due date, too', () => {
  const member = begin();
  const loan = loanOf(member, 'Summit Personal Loan');
  const dueAfter = (amount: number) => {
    pay(member, loan, amount, '2026-12-25');
    const rule = member.money.rules.find(({ qfDisplayMerchantName: name }) => name === loan.accountName);
    // The rule and the bill get to the date in separate ways, and both have to give the same one.
    expect(rule && nextPayment(member, rule)).toBe(billOf(member, accountId(loan))?.subscriptionNextPaymentDate);
    return rule && nextPayment(member, rule);
  };
  // The payments add up: $60 and $66 make exactly the $126 past due and don't move the date. Only
  // the third pays for December 28, so January 28 is next.
  expect([60, 66, 126].map(dueAfter)).toEqual(['2026-12-28', '2026-12-28', '2027-01-28']);
});

test('a payment that has settled what was past due still doesn’t count as a regular one after the next report', () => {
  const member = begin('empty');
  const loan = loanOf(member, 'Summit Personal Loan');
  pay(member, loan, 126, '2026-12-25');
  goTo(member, '2027-01-05');
  // The first $126 has settled what was past due, so this one is the regular payment and the next
  // is due a month after it.
  pay(member, loan, 126, '2027-01-05');
  expect(billOf(member, accountId(loan))?.subscriptionNextPaymentDate).toBe('2027-02-05');
});

test('a payment counts only for the lender that the member has chosen last', () => {
  const member = begin('empty');
  const [wrong, right] = [loanOf(member, 'Summit Personal Loan'), loanOf(member, 'Ridgeline Recovery')];
  pay(member, wrong, 126, '2026-12-25');
  const payment = member.money.transactions.find(({ amount }) => amount === 126)?.id ?? '';
  changeTransaction(member, payment, { accountIdTo: right.tradeLineLogicalId });
  upToDate(member);
  // The first loan is back at its full balance as if it had never been paid, and the second has
  // been lowered instead.
  expect([wrong, right].map((loan) => balance(member, loan))).toEqual([231_000, 5_800]);
  goTo(member, '2027-01-01');
  // The January report has to show the missed payment again, since the money went to the other
  // lender.
  expect(wrong.amountPastDue).toBe(126);
});

test('a loan goes on as before once the member has corrected that they chose the wrong account for it', () => {
  // Runs the same days with a given choice and returns all that a wrong match could have
  // disturbed, so that two runs can be compared.
  const later = (choose: (member: Member, loan: Account) => void) => {
    const member = begin();
    const loan = loanOf(member, 'Summit Personal Loan');
    goTo(member, '2026-12-29');
    choose(member, loan);
    goTo(member, '2027-03-02');
    return [balance(member, loan), reportedBalance(member, loan), loan.amountPastDue, loan.payStatusHistory];
  };
  const corrected = later((member, { tradeLineLogicalId: id }) => {
    const { tradeLineLogicalId: other, budgetingId = '' } = loanOf(member, 'Meridian Student Loans');
    const choose = (own: string | null, others: string | null): void =>
      match(member, [
        { tradeLineLogicalId: id, budgetingId: own },
        { tradeLineLogicalId: other, budgetingId: others },
      ]);
    // Gives the student loan's bank account to this loan and leaves the student loan without one.
    choose(budgetingId, null);
    // The wrong match lasts through the reports of January 1 and February 1, so putting it right
    // also has to undo what they recorded.
    goTo(member, '2027-02-05');
    choose(null, budgetingId);
  });
  expect(corrected).toEqual(later(() => undefined));
});

test('a loan that was paid off owes nothing from that day on, and leaves the budget once a report closes it', () => {
  const member = begin('empty');
  const loan = loanOf(member, 'Summit Personal Loan');
  const isBudgeted = (month: string): boolean =>
    budgetMonth(member, month).lines.some(({ parts }) => parts.some(({ account }) => account === accountId(loan)));
  goTo(member, '2026-12-27');
  // The loan gets an amount for December, so that there is something in the budget that has to
  // stay there after it closes.
  setAmount(member, '2026-12', { userCategoryId: roles.debt, accountId: accountId(loan) }, 126);
  pay(member, loan, balance(member, loan) / 100, '2026-12-27');
  expect(balance(member, loan)).toBe(0);
  goTo(member, '2027-01-01');
  expect(loan.dateClosed).toBe('Jan 1, 2027');
  // The January report closes the loan, so December keeps its line and the months from January on
  // drop it.
  expect(['2026-12', '2027-01', '2027-02'].map(isBudgeted)).toEqual([true, false, false]);
});

test('the last payment to a loan includes its interest, as in the payoff plan', () => {
  const member = begin('empty');
  const loan = loanOf(member, 'Summit Personal Loan');
  loan.tradeLineUserData.skipForDebtPayoff = false;
  // Leaves so little that the next payment is the last one.
  pay(member, loan, 2_220, '2026-12-25');
  const planned = debtPlan(member, 0).accounts.find(({ logicalId }) => logicalId === loan.tradeLineLogicalId);
  // A missing bill becomes 0 here and fails the comparison with the balance below.
  const { subscriptionAmount = 0 } = billOf(member, accountId(loan)) ?? {};
  expect(subscriptionAmount).toBeGreaterThan(balance(member, loan) / 100);
  expect(subscriptionAmount).toBe(planned?.diveZirezir_Ade);
});

test('a loan that was closed by a wrong payment goes on once the payment is corrected', () => {
  // Without a day for the correction the right amount is paid from the start, which gives the
  // expected result. Otherwise $12,600 is entered for $126, a hundred times too much.
  const after = (lender: string, corrected?: string) => {
    const member = begin('empty');
    const loan = loanOf(member, lender);
    pay(member, loan, corrected ? 12_600 : 126, '2026-12-27');
    for (const day of ['2027-01-02', '2027-03-02']) {
      goTo(member, day);
      if (day !== corrected) continue;
      // Confirms that the wrong amount really closed the loan, so that the correction has
      // something to reopen.
      expect(loan.dateClosed).toBe('Jan 1, 2027');
      const payment = member.money.transactions.find(({ amount }) => amount === 12_600)?.id ?? '';
      changeTransaction(member, payment, { amount: 126 });
      upToDate(member);
    }
    const { payStatusHistory, payStatusStartDate, payStatus, amountPastDue, dateClosed } = loan;
    // The events are compared as well, so nothing that the mistaken closing may have added can
    // stay behind.
    const events = member.events.filter(({ tradelineId }) => tradelineId === loan.tradeLineLogicalId);
    return [balance(member, loan), payStatusHistory, payStatusStartDate, payStatus, amountPastDue, dateClosed, events];
  };
  // One correction comes a day after the report that closed the loan, and the other after two more
  // reports.
  for (const lender of ['Summit Personal Loan', 'Ridgeline Recovery'])
    for (const day of ['2027-01-02', '2027-03-02']) expect(after(lender, day)).toEqual(after(lender));
});

test('a payment that is deleted after a report is owed again, and counts once if it is entered again', () => {
  const member = begin('empty');
  const loan = loanOf(member, 'Summit Personal Loan');
  // Moves to the day first and then reads, so each call also lets the reports up to that day take
  // effect.
  const owedAfter = (day: string): number => (goTo(member, day), reportedBalance(member, loan));
  pay(member, loan, 626, '2026-12-27');
  const paid = owedAfter('2027-01-02');
  remove(member, member.money.transactions.find(({ amount }) => amount === 626)?.id ?? '');
  const deleted = owedAfter('2027-02-02');
  // Most of the $626 has to come back, but the bounds are loose because the reports in between
  // change the balance too.
  expect(deleted).toBeGreaterThan(paid + 30_000);
  pay(member, loan, 626, '2026-12-27');
  expect(owedAfter('2027-03-02')).toBeLessThan(deleted - 50_000);
  // Counted twice, the payment would take about $1,252 off, so a fall of less than $750 over both
  // reports shows that it counted once.
  expect(owedAfter('2027-04-02')).toBeGreaterThan(deleted - 75_000);
});

test('a loan owes the same whenever its payments are entered, and whether or not it is kept manually', () => {
  const owed = ({ is_kept = false, paid = '', removed = '' }): [string, number, number][] => {
    const member = begin('empty');
    const loans = openLoans(member).filter(({ isCreditBuilderReportAccount: is_own }) => !is_own);
    for (const day of ['2027-01-08', '2027-01-24', '2027-02-02', '2027-03-10', '2027-04-02']) {
      goTo(member, day);
      // Repeated on each day, which is harmless because keeping a loan again returns the same
      // account.
      if (is_kept) for (const loan of loans) keepManually(member, loan.tradeLineLogicalId);
      // Whatever day the payment is entered, it is dated January 24, so only the moment of entry
      // differs between the runs.
      if (day === paid) for (const loan of loans) pay(member, loan, 135, '2027-01-24');
      // Loops over a copy, since removing payments may change the list that is being read.
      if (day === removed)
        for (const { id, amount } of [...member.money.transactions]) if (amount === 135) remove(member, id);
    }
    upToDate(member);
    return loans.map((loan) => [loan.accountName, balance(member, loan), loan.amountPastDue]);
  };
  const [never, at_once] = [owed({}), owed({ paid: '2027-01-24' })];
  // Without this check the case would also pass if the payments had no effect at all.
  expect(at_once).not.toEqual(never);
  for (const is_kept of [false, true]) {
    // The payment is entered on its own day, after one more report, and after two.
    for (const paid of ['2027-01-24', '2027-02-02', '2027-03-10']) expect(owed({ is_kept, paid })).toEqual(at_once);
    expect(owed({ is_kept, paid: '2027-01-24', removed: '2027-03-10' })).toEqual(never);
  }
});

for (const [what, days] of [
  ['cross the end of a month', ['01-31', '03-01', '03-31', '05-01']],
  ['come some days late', ['01-30', '03-03', '03-30', '05-03']],
  ['are sometimes made before the month begins', ['01-03', '01-30', '03-02', '03-28']],
  ['come after the end of the month once', ['01-26', '02-26', '04-06', '04-26']],
] as const)
  test(`payments to a loan that ${what} lower it when they are made, and by as much as others`, () => {
    const owedAfter = (paid: readonly string[]): number[] => {
      const member = begin('empty');
      const loan = loanOf(member, 'Meridian Student Loans');
      // Measures the fall around each payment within one day, so neither a report nor the passing
      // of time can be mistaken for it.
      const fell = paid.map((day) => {
        goTo(member, `2027-${day}`);
        const before = balance(member, loan);
        pay(member, loan, 184, `2027-${day}`);
        return before - balance(member, loan);
      });
      goTo(member, '2027-05-04');
      return [...fell, balance(member, loan)];
    };
    // Payments in the middle of each month are the plain case. Every single fall and the final
    // balance have to match it, in order.
    expect(owedAfter(days)).toEqual(owedAfter(['01-15', '02-15', '03-15', '04-15']));
  });

test('a loan owes the same, whether or not the member was here in the month of the first report', () => {
  const owed = [['2026-12-31', '2027-01-08'], ['2027-01-08']].map((visits) => {
    // Uses start alone, since begin would already bring the member up to date in December, which
    // the second run is meant to skip.
    const member = start('2026-12-31');
    for (const day of visits) goTo(member, day);
    return openLoans(member).map((loan) => balance(member, loan));
  });
  expect(owed[1]).toEqual(owed[0]);
});

test('a debt that a report has lowered stays so when an earlier payment is entered', () => {
  const member = begin('empty');
  goTo(member, '2027-01-02');
  const debts = (): [string, number][] => openLoans(member).map((loan) => [loan.accountName, balance(member, loan)]);
  const before = debts();
  // The payment is dated December 5, before the report of January 1, whose lower balance already
  // covers it. Loans without a reported payment are left out.
  for (const loan of openLoans(member)) if (reportedPayment(loan)) pay(member, loan, 126, '2026-12-05');
  expect(debts()).toEqual(before);
});

test('a payment that a bank has reported stays paid once its transactions are deleted', () => {
  const owed = (deleted?: string): number[] => {
    const member = begin();
    const loan = loanOf(member, 'Summit Personal Loan');
    return ['2027-01-30', '2027-02-10', '2027-03-02'].map((day) => {
      goTo(member, day);
      // Deleted only after the day is reached, so the bank has already reported the payments that
      // must stay counted.
      if (day === deleted) deleteTransactions(member, accountsOf(member)[0]?.budgetingId ?? '');
      upToDate(member);
      return balance(member, loan);
    });
  };
  for (const deleted of ['2027-01-30', '2027-02-10']) expect(owed(deleted)).toEqual(owed());
});

test('a corrected rate doesn’t change what is owed today', () => {
  const member = begin('empty');
  const home = loanOf(member, 'Beacon Home Lending');
  goTo(member, '2027-12-02');
  const owed = balance(member, home);
  // The rate is changed inside the callback, so that correctTerms can act around the change.
  correctTerms(member, () => (home.tradeLineUserData.interestRate = 5.5));
  upToDate(member);
  expect(balance(member, home)).toBe(owed);
  goTo(member, '2028-01-02');
  // One month later the debt is lower by a payment and higher by a month's interest at the new
  // rate. Dividing by 1,200 turns a yearly percentage into a monthly share: on 100,000 cents, 5.5
  // percent gives 458.
  expect(balance(member, home)).toBe(owed - reportedPayment(home) + Math.round((owed * 5.5) / 1_200));
});

test('the first late payment is an alert, and the following months aren’t', () => {
  const member = begin();
  // Cuts off the account that pays for the credit builder, so that its payments begin to be
  // missed.
  unsync(member, member.creditBuilder.account?.payer ?? '');
  for (const day of ['2027-02-02', '2027-03-02', '2027-04-02']) goTo(member, day);
  const late = member.events.filter(({ eventType }) => eventType === 'LATE_PAYMENT');
  // The newest comes first. The alert of November 2026 lies before the start and belongs to the
  // sample, so the run has added just that of March 1, and the report of April 1 added none.
  expect(late.map(({ insertionTs }) => new Date(insertionTs).toISOString().slice(0, 10))).toEqual([
    '2027-03-01',
    '2026-11-01',
  ]);
});
