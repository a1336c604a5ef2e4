/*
 * Checks what linking, breaking, matching and deleting accounts do to balances, net worth, income
 * and bills. A test begins with a fresh member, moves through the days with goTo, links with link
 * or linkAndSync and reads the figures. Transactions of a new link arrive when the sync finishes,
 * so finishSync has to come before figures that rest on them. Several tests run the same story
 * twice, once undisturbed and once disturbed, and expect equal results. Balances and sums are in
 * cents, while amounts and the balances given to addAccount are in dollars.
 */
import { expect, test } from '@playwright/test';
import { addAccount, deleteTransactions, findAccount, forLinking, match, unsync } from '../accounts/linking.ts';
import { accountId, accountsOf, nameOf, openLoans } from '../figures/account.ts';
import { balance, reportedBalance } from '../figures/balances.ts';
import { dayOf, income, spending } from '../figures/spending.ts';
import { netWorth } from '../figures/worth.ts';
import { askAs } from '../handlers/ask-as.ts';
import '../handlers/index.ts';
import { billOf } from '../money/bills.ts';
import { add, takeIn } from '../money/intake.ts';
import { ruleOfMerchant } from '../money/applied-rules.ts';
import { changeRule, makeRecurring } from '../money/rules.ts';
import { roles } from '../records/money-categories.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import type { Account, AccountLink } from '../records/money-records.ts';
import { transaction } from '../records/money-transaction.ts';
import { cashId } from '../seed/money.ts';
import { seedBilling } from '../seed/billing.ts';
import type { Member } from '../state.ts';
import { beginLink, endLink, justLinked } from './bank.ts';
import { blankTransaction, finishSync, goTo, link, linkAndSync, start, startUnlinked } from '../sample/test-steps.ts';
import { billsUntil } from './reminders.ts';

// The last value is the most that the loan may have gone down since its report, in cents. With 0,
// both bounds at the end are 0, so nothing may have been repaid; with 12_600, between 8,820 and
// 12,600 must have been, which leaves up to 30% of the payment for interest.
for (const [day, entered, since] of [
  ['2027-01-10', ['2026-12-25'], 0],
  ['2027-01-30', ['2026-12-25', '2026-12-28'], 12_600],
] as const)
  test(`a loan whose bank is linked on ${day} owes what is left, and the payment that was missed still counts`, () => {
    const member = startUnlinked();
    const loan = openLoans(member).find(({ accountName }) => accountName === 'Summit Personal Loan');
    if (!loan) throw new Error('no loan');
    for (const day of entered) {
      goTo(member, day);
      add(member, {
        ...blankTransaction,
        transactionDatetime: `${day}T12:00:00`,
        amount: 126,
        userDisplayMerchantName: loan.accountName,
        userSubcategoryId: roles.debt,
        accountId: cashId(member.privateId),
        accountIdTo: loan.tradeLineLogicalId,
      });
    }
    goTo(member, day);
    expect(loan.amountPastDue).toBe(0);
    // The lender's own figure, read before the link, so that whatever the link then changes shows
    // up in the difference.
    const before = reportedBalance(member, loan);
    link(member);
    match(member, [{ budgetingId: 'b-lakeside-1', tradeLineLogicalId: loan.tradeLineLogicalId }]);
    finishSync(member);

    // The missed payment and the regular one, which the bank has reported.
    const december = member.money.transactions.filter(
      (payment) => dayOf(payment).startsWith('2026-12') && payment.userCategoryId === roles.debt,
    );
    // Both rows expect two payments, though the first enters one and the second two. So the bank
    // has to add the payment that is lacking in the first row, and must not add a third in the
    // second.
    expect(december.map(({ amount }) => amount)).toEqual([126, 126]);
    // A part of each payment is interest.
    const repaid = before - balance(member, loan);
    // The lower bound fails if the payment since the report is ignored, the upper one if it is
    // taken off twice.
    expect(repaid).toBeGreaterThanOrEqual(since * 0.7);
    expect(repaid).toBeLessThanOrEqual(since);
  });

interface Entry {
  name: string;
  day: string;
  amount: number;
  income: boolean;
}
/**
 * Enters a transaction by hand, at noon of its day. The details in `more` are spread last, so they
 * replace the category chosen from `income`; that is how a payment to a loan gets its debt
 * category and its target account.
 */
const enter = (
  member: Member,
  accountId: string,
  { name, day, amount, income }: Entry,
  more: { userSubcategoryId?: number; accountIdTo?: string } = {},
): TransactionRecord =>
  add(member, {
    ...blankTransaction,
    transactionDatetime: `${day}T12:00:00`,
    amount,
    income,
    userDisplayMerchantName: name,
    userSubcategoryId: income ? roles.income : 2_000_003_000,
    accountId,
    ...more,
  });

// The match may come before or after the bank's transactions. If early, the sync ends after the
// match and has to leave out what was entered; if late, the doubles are there already and the
// match has to deal with them. The pay also has a different name in each run.
for (const is_early of [true, false])
  test(`money counts once if an account was kept manually and is linked later, ${is_early ? 'before' : 'after'} its transactions arrive`, () => {
    const member = startUnlinked();
    const manual = accountId(
      addAccount(member, { name: 'My Checking', qfLoanType: 'Bank Account', balance: 1_500, requestId: '' }),
    );
    /** The rent a day late, and the pay of the whole month: the bank has $1,840 on the 5th and the 20th. */
    const monthly = [
      ['Our rent', '02', 1_150, false],
      [is_early ? 'Bellweather Foods' : 'My pay', '05', 3_680, true],
      ['Internet', '15', 55, false],
    ] as const;
    for (const month of ['2027-01', '2027-02', '2027-03', '2027-04'])
      for (const [name, date, amount, is_pay] of monthly) {
        const day = `${month}-${date}`;
        // Days in this form sort as text. The break leaves the inner loop alone, which is enough
        // because April is the last month and its entries are in order: the one of April 15 is
        // skipped.
        if (day > '2027-04-07') break;
        goTo(member, day);
        const entered = enter(member, manual, { name, day, amount, income: is_pay });
        // One entry of each name is made recurring, the January one. Later entries of the same
        // name are added without asking for that again.
        if (month === '2027-01') makeRecurring(member, entered, { subscriptionFrequency: 'MONTHLY' });
      }
    goTo(member, '2027-04-07');
    link(member);
    if (!is_early) finishSync(member);
    const offered = forLinking(member, { linked: justLinked(member) }).find(({ name }) => name === 'Lakeside Checking');
    // The account kept by hand must be the one suggestion for the bank's checking account, as the
    // match below relies on it.
    expect(offered?.tradelines.map(({ budgetingId }) => budgetingId)).toEqual([manual]);
    match(member, [{ budgetingId: offered?.id ?? null, tradeLineLogicalId: manual }]);
    if (is_early) finishSync(member);
    // By the 21st both halves of April's pay have come, 2 × $1,840 = $3,680, so April can be
    // compared with the full months.
    goTo(member, '2027-04-21');

    const banks = accountsOf(member).filter(({ Key }) => Key === 'bank');
    expect(banks.map(nameOf)).toEqual(['My Checking']);
    // The opening $1,500 plus three months of pay less rent and internet: 150,000 + 3 × 247,500 =
    // 892,500 cents. A payment that counted twice, or a balance that started anew from the bank's
    // figure, would miss this.
    expect(balance(member, banks[0] as Account, '2027-03-31')).toBe(150_000 + 3 * (368_000 - 115_000 - 5_500));
    const earned = ['2027-02', '2027-03', '2027-04'].map((month) =>
      income(member, { from: `${month}-01`, to: `${month}-31` }),
    );
    expect(earned).toEqual([368_000, 368_000, 368_000]);
    // What the member has entered counts again if the bank's transactions are deleted.
    unsync(member, accountId(banks[0] as Account));
    deleteTransactions(member, accountId(banks[0] as Account));
    const march = { from: '2027-03-01', to: '2027-03-31' };
    // Spending is the rent and the internet as they were entered: 115,000 + 5,500 = 120,500.
    expect([income(member, march), spending(member, march)]).toEqual([368_000, 120_500]);
  });

test('what was entered while an account wasn’t synced doesn’t count beside what its bank then reports', () => {
  const member = startUnlinked();
  linkAndSync(member);
  goTo(member, '2027-01-21');
  unsync(member, 'b-lakeside-0');
  goTo(member, '2027-02-05');
  enter(member, 'b-lakeside-0', { name: 'Pay', day: '2027-02-05', amount: 3_680, income: true });
  goTo(member, '2027-02-25');
  linkAndSync(member);
  // One month's pay. If the entry of February 5 still counted beside the bank's two halves, this
  // would be 736,000.
  expect(income(member, { from: '2027-02-01', to: '2027-02-28' })).toBe(368_000);
});

test('an account that was deleted and is linked again has the balance and the months as if it had stayed', () => {
  // The first run never deletes anything and is the measure for the second. Both visit the same
  // days, so a difference can come only from deleting and linking again.
  const states = [false, true].map((is_deleted) => {
    const member = startUnlinked();
    linkAndSync(member);
    goTo(member, '2027-01-21');
    const [id, loan] = ['b-lakeside-0', 'b-lakeside-1'];
    if (is_deleted) askAs(member)('DELETE budgeting/accounts/:id', undefined, { id });
    // The account that pays this loan is the deleted one.
    if (is_deleted) unsync(member, loan);
    goTo(member, '2027-02-03');
    // The checking account is new to the member now, so connect works out its balance for each day
    // since it was deleted. The loan is still known and is merely synced again.
    if (is_deleted) linkAndSync(member);
    const months = ['2026-12', '2027-01'].map((month) => ({ from: `${month}-01`, to: `${month}-31` }));
    // The three days lie before the account was deleted, while it was gone, and on the day when it
    // was linked again. The middle one fails if the gap isn't filled in.
    return [
      balance(member, findAccount(member, loan)[0]),
      ...['2027-01-20', '2027-01-30', '2027-02-03'].map((day) => balance(member, findAccount(member, id)[0], day)),
      ...months.flatMap((month) => [income(member, month), spending(member, month)]),
    ];
  });
  expect(states[1]).toEqual(states[0]);
});

test('once a broken link works again, the days in between have the balances that they would have had', () => {
  const balances = [false, true].map((is_broken) => {
    const member = startUnlinked();
    linkAndSync(member);
    const id = 'b-lakeside-1';
    goTo(member, '2027-01-10');
    // findAccount returns the account and its link. Setting the flag on the link stands for a bank
    // that no longer answers, from January 10 until it is cleared on March 10.
    findAccount(member, id)[1].connectLinkExpired = is_broken;
    for (const day of ['2027-02-10', '2027-03-10']) goTo(member, day);
    findAccount(member, id)[1].connectLinkExpired = false;
    // One more day after the link works again, so that what was missed has come in before the
    // balances are read. January 20 and February 20 lie within the gap.
    goTo(member, '2027-03-11');
    return ['2027-01-20', '2027-02-20', '2027-03-11'].map((day) => balance(member, findAccount(member, id)[0], day));
  });
  expect(balances[1]).toEqual(balances[0]);
});

test('if a link breaks on its first day, what happened on that day counts once', () => {
  const balances = [false, true].map((is_broken) => {
    const member = startUnlinked();
    // The loan is paid on this day.
    goTo(member, '2027-01-28');
    linkAndSync(member);
    const accounts = ['b-lakeside-0', 'b-lakeside-1'].map((id) => findAccount(member, id));
    for (const [, link] of accounts) link.connectLinkExpired = is_broken;
    // Going to the same day again brings the day's events past the broken link a second time. The
    // payment of the 28th must not be taken off again, nor be lost.
    goTo(member, '2027-01-28');
    return accounts.map(([account]) => balance(member, account));
  });
  expect(balances[1]).toEqual(balances[0]);
});

test('a loan that was matched with the wrong one by mistake leaves the past, and the other loan, as they were', () => {
  const member = startUnlinked();
  goTo(member, '2027-03-10');
  const before = netWorth(member, '2027-02-10').debts;
  link(member);
  const [wrong = '', right = ''] = ['Meridian Student Loans', 'Summit Personal Loan'].map(
    (name) => openLoans(member).find((loan) => nameOf(loan) === name)?.tradeLineLogicalId,
  );
  const budgetingId = 'b-lakeside-1';
  // An asset holds the wrongly matched loan by its id. The last check shows whether matching and
  // undoing the match leave that reference alone.
  askAs(member)('POST budgeting/assets', { kind: 'other', name: 'Diploma', value: 0, loans: [wrong], requestId: '' });
  match(member, [{ budgetingId, tradeLineLogicalId: wrong }]);
  // The mistake is put right in one call: the first entry takes the match from the wrong loan, the
  // second gives the same bank account to the right one.
  match(member, [
    { budgetingId: null, tradeLineLogicalId: wrong },
    { budgetingId, tradeLineLogicalId: right },
  ]);
  // February 10 is before the link of March 10, so neither match may change what was owed then.
  expect(netWorth(member, '2027-02-10').debts).toBe(before);
  expect(member.money.assets.map(({ loans }) => loans)).toEqual([[wrong]]);
});

test('bills that a file has brought, or that were entered, go on under the name that the member knows', () => {
  const member = startUnlinked();
  const account = accountId(
    addAccount(member, { name: 'My Checking', qfLoanType: 'Bank Account', balance: 1_500, requestId: '' }),
  );
  // Builds a finished record, for takeIn, with the merchant's text as a file or a member would
  // give it. Payments that aren't imported get a category here; imported ones are left without.
  const paid = (name: string, day: string, amount: number, imported: boolean): TransactionRecord =>
    transaction(name, {
      id: `${name} ${day}`,
      transactionDatetime: `${day}T00:00:00`,
      amount,
      accountId: account,
      userCreated: true,
      imported,
      // The home.
      ...(!imported && { userSubcategoryId: 2_000_002_000 }),
    });
  goTo(member, '2027-04-03');
  const months = ['2027-01', '2027-02', '2027-03'];
  takeIn(
    member,
    'file',
    months.flatMap((month) => [
      paid('ACH DEBIT LAKELINE POWER WEB PMT', `${month}-08`, 64.8, true),
      paid('POS PURCHASE CLEARLINE FIBER ALBANY NY', `${month}-15`, 55, true),
      paid('SUMMIT PERSONAL LOAN PAYMENT', `${month}-28`, 126, true),
    ]),
  );
  const power = ruleOfMerchant(member.money, 'ACH DEBIT LAKELINE POWER WEB PMT');
  // The new name has to outlast the link: the bills and the payments of May are looked up as
  // "Electricity" below.
  if (power) changeRule(member, power, { ...power, userDisplayMerchantName: 'Electricity' });
  const entered = [...months, '2027-04'].map((month) => paid('Rent', `${month}-01`, 1_150, false));
  // Taken in one by one, as a member would enter them. The first result is January's rent, from
  // which the monthly bill is made.
  const [rent] = entered.flatMap((payment) => takeIn(member, 'member', [payment]));
  if (rent) makeRecurring(member, rent, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '1' });

  goTo(member, '2027-04-05');
  link(member);
  finishSync(member);
  const loan = openLoans(member).find(({ accountName }) => accountName === 'Summit Personal Loan');
  match(member, [
    { budgetingId: 'b-lakeside-0', tradeLineLogicalId: account },
    { budgetingId: 'b-lakeside-1', tradeLineLogicalId: loan?.tradeLineLogicalId ?? '' },
  ]);
  goTo(member, '2027-04-26');
  // From April 26 to May 2, the loan on the 28th and the rent on the 1st are due. Power and
  // internet, on the 8th and the 15th, fall outside. A second rent bill from the bank would make
  // this list longer.
  expect(billsUntil(member, '2027-05-02')).toEqual([
    'Summit Personal Loan: $126.00 is due on Apr 28.',
    'Rent: $1,150.00 is due on May 1.',
  ]);
  goTo(member, '2027-05-16');
  const bills = member.money.rules.filter(({ subscription }) => subscription);
  const names = bills.map(({ userDisplayMerchantName: name }) => name);
  // The pattern also looks for "maple", as Maple Court Apartments is another name for a rent payee
  // in these tests. A double bill under such a name would appear in the list and fail the check.
  expect(names.filter((name) => /rent|maple|power|electricity|fiber/i.test(name)).sort()).toEqual([
    'Clearline Fiber',
    'Electricity',
    'Rent',
  ]);
  const inMay = member.money.transactions.filter((payment) => dayOf(payment).startsWith('2027-05'));
  const shown = inMay.map(({ userDisplayMerchantName: name }) => name);
  expect(shown).toEqual(expect.arrayContaining(['Clearline Fiber', 'Electricity', 'Rent']));
});

/** The first sample member has linked her car loan and the account that pays it on the 23rd. */
const carLoan = (member: Member): Account => openLoans(member).find(({ Key }) => Key === 'auto') as Account;
const payerId = 'b10427-checking';
const deleteAccount = (member: Member, id: string): unknown =>
  askAs(member)('DELETE budgeting/accounts/:id', undefined, { id });

// Three ways in which a link stops: its flag says expired, the plan changes, or the member unsyncs
// the account. Each is tried soon after the payment of January 23 and again on the day before the
// check.
for (const [what, end] of [
  ['breaks', (link: AccountLink) => (link.connectLinkExpired = true)],
  ['ends with the plan', (_: AccountLink, member: Member) => (member.billing = seedBilling(member, 'QUILLFIN_BASIC'))],
  ['is given up', ({ budgetingId }: AccountLink, member: Member) => unsync(member, budgetingId)],
] as const)
  for (const day of ['2027-01-25', '2027-02-05'])
    test(`a payment from an unknown account counts once if the link of the loan ${what} on ${day}`, () => {
      const member = start('2026-12-25', ['paid']);
      deleteAccount(member, payerId);
      goTo(member, day);
      const told = balance(member, carLoan(member));
      end(findAccount(member, accountId(carLoan(member)))[1], member);
      // The next payment is due on February 23, so nothing is paid between `told` and this day,
      // and the balance has to stay exactly as it was.
      goTo(member, '2027-02-06');
      expect(balance(member, carLoan(member))).toBe(told);
    });

test('whoever deletes a linked account on pay day and goes on by hand has as much as before, and pays debts once', () => {
  const member = start('2026-12-25', ['paid']);
  goTo(member, '2027-01-05');
  const before = netWorth(member, '2026-12-31');
  // Read after going to pay day and before the account is deleted. It is in cents, so it is
  // divided by 100 when the new account is opened with it.
  const cents = balance(member, findAccount(member, payerId)[0]);
  deleteAccount(member, payerId);
  const own = accountId(
    addAccount(member, { name: 'Checking', qfLoanType: 'Bank Account', balance: cents / 100, requestId: '' }),
  );
  goTo(member, '2027-01-24');
  expect(netWorth(member, '2026-12-31')).toEqual(before);
  // By the 24th, the payment of the 23rd is already in this balance, though its payer is gone.
  // Entering it by hand must not take another $310 off.
  const owed = balance(member, carLoan(member));
  const payment = { name: 'Northway Auto Finance', day: '2027-01-23', amount: 310, income: false };
  enter(member, own, payment, { userSubcategoryId: roles.debt, accountIdTo: accountId(carLoan(member)) });
  goTo(member, '2027-01-25');
  expect(balance(member, carLoan(member))).toBe(owed);
});

test('an account that is deleted before its bank is linked on pay day hasn’t been there twice', () => {
  const member = startUnlinked();
  // Without the pay of January 5, this is what the bank then tells.
  const own = { name: 'My Checking', qfLoanType: 'Bank Account', balance: -919.6, requestId: '' };
  // The opening balance comes from the bank's $920.40 less the half pay of $1,840, which is
  // -$919.60. So the account kept by hand and the one linked on January 5 agree about the days
  // before pay day.
  const id = accountId(addAccount(member, own));
  goTo(member, '2027-01-04');
  const before = netWorth(member, '2027-01-03');
  deleteAccount(member, id);
  goTo(member, '2027-01-05');
  linkAndSync(member);
  expect(netWorth(member, '2027-01-03').assets).toBe(before.assets);
});

test('a loan that is linked again contains a payment that its payer’s bank only tells now', () => {
  const member = startUnlinked();
  const loan = openLoans(member).find(({ accountName }) => accountName === 'Summit Personal Loan') as Account;
  const matchLoan = (): void =>
    match(member, [{ budgetingId: 'b-lakeside-1', tradeLineLogicalId: loan.tradeLineLogicalId }]);
  linkAndSync(member);
  matchLoan();
  goTo(member, '2027-02-18');
  unsync(member, 'b-lakeside-0');
  deleteAccount(member, 'b-lakeside-1');
  goTo(member, '2027-03-04');
  const owed = balance(member, loan);
  // The payer is still known and is synced again, while the loan's bank account is new after its
  // deletion. Its balance is therefore worked out from the lender's report and the payments that
  // are known.
  linkAndSync(member);
  matchLoan();
  goTo(member, '2027-03-05');
  expect(balance(member, loan)).toBe(owed);
});

test('a payment that was entered as a round amount lowers a loan once when the bank is linked', () => {
  const member = startUnlinked();
  const [own, loan] = [
    { name: 'My Checking', qfLoanType: 'Bank Account', balance: 2_000, requestId: '' },
    { name: 'Clearline Fiber', qfLoanType: 'Installment Loan', balance: 660, requestId: '' },
  ].map((account) => addAccount(member, account)) as [Account, Account];
  goTo(member, '2027-01-15');
  const payment = { name: 'My phone', day: '2027-01-15', amount: 60, income: false };
  enter(member, accountId(own), payment, { userSubcategoryId: roles.debt, accountIdTo: accountId(loan) });
  goTo(member, '2027-01-25');
  linkAndSync(member);
  match(member, [{ budgetingId: 'b-lakeside-0', tradeLineLogicalId: accountId(own) }]);
  goTo(member, '2027-01-26');
  // The bank's payment is $55, not the round $60 that was entered: 66,000 - 5,500 = 60,500.
  // Counting the entry instead would give 60,000, and counting both 54,500.
  expect(balance(member, loan)).toBe(60_500);
});

test('an account whose transactions were deleted gets them back when it is linked again', () => {
  const member = startUnlinked();
  linkAndSync(member);
  const reported = (): string[] => member.money.transactions.map(({ id }) => id);
  const before = reported();
  unsync(member, 'b-lakeside-0');
  deleteTransactions(member, 'b-lakeside-0');
  expect(reported()).toEqual([]);
  // The id is that of an account and not of a bank, so endLink syncs this one account again. As
  // none of its bank's transactions are left, its last three months are fetched anew and arrive
  // with finishSync.
  beginLink(member, { institutionId: 'b-lakeside-0' });
  endLink(member, 'linked');
  finishSync(member);
  expect(reported()).toEqual(before);
});

test('a round payment that was entered while an account was kept by hand doesn’t change what its bank tells later', () => {
  const told = [false, true].map((is_entered) => {
    const member = start('2026-12-25', ['paid']);
    const loan = openLoans(member).find(({ Key }) => Key === 'student') as Account;
    goTo(member, '2027-01-25');
    for (const id of [accountId(loan), payerId]) unsync(member, id);
    goTo(member, '2027-01-26');
    const payment = { name: loan.accountName, day: '2027-01-26', amount: 180, income: false };
    const details = { userSubcategoryId: roles.debt, accountIdTo: accountId(loan) };
    if (is_entered) enter(member, payerId, payment, details);
    goTo(member, '2027-02-03');
    // The payer alone is linked again; the loan stays unsynced. Its balance and the payments of
    // its bill must still come out as if nothing had been entered.
    beginLink(member, { institutionId: payerId });
    endLink(member, 'linked');
    finishSync(member);
    const balances = [findAccount(member, payerId)[0], loan].map((account) => balance(member, account));
    return { balances, payments: billOf(member, accountId(loan))?.subscriptionPayments };
  });
  expect(told[1]).toEqual(told[0]);
});

test('what was linked and not matched is there once after the double is deleted, with its bills', () => {
  const member = startUnlinked();
  const own = accountId(
    addAccount(member, { name: 'My Checking', qfLoanType: 'Bank Account', balance: 2_000, requestId: '' }),
  );
  const owed = netWorth(member).debts;
  for (const month of ['2027-01', '2027-02']) {
    goTo(member, `${month}-01`);
    enter(member, own, { name: 'Maple Court Apartments', day: `${month}-01`, amount: 1_150, income: false });
    // Linked after January's rent and never matched, so from here on the member has the checking
    // account and the loan twice.
    if (month === '2027-01') linkAndSync(member);
  }
  goTo(member, '2027-02-10');
  // Deletes one of each pair: the checking account kept by hand and the bank's version of the
  // loan. The rent bill has to survive, although its entries were made in the deleted account.
  for (const id of [own, 'b-lakeside-1']) deleteAccount(member, id);
  expect(netWorth(member, '2026-12-25').debts).toBe(owed);
  expect(billsUntil(member, '2027-03-02')).toContain('Maple Court Apartments: $1,150.00 is due on Mar 1.');
});

test('what was bought with a card since its last report is still owed when the card is matched', () => {
  const member = startUnlinked();
  const card = openLoans(member).find(({ Key }) => Key === 'credit-card') as Account;
  const owed = balance(member, card);
  const own = accountId(
    addAccount(member, { name: 'My Card', qfLoanType: 'Credit Card', balance: owed / 100, requestId: '' }),
  );
  goTo(member, '2027-01-10');
  enter(member, own, { name: 'Greenleaf Market', day: '2027-01-10', amount: 50, income: false });
  goTo(member, '2027-01-20');
  match(member, [{ budgetingId: own, tradeLineLogicalId: card.tradeLineLogicalId }]);
  goTo(member, '2027-01-21');
  // The card's report doesn't know the purchase of January 10, so the match must add its $50, or
  // 5,000 cents, to what was owed.
  expect(balance(member, card)).toBe(owed + 5_000);
});

test('a linked card still brings its purchases after its match was undone', () => {
  const member = start('2026-12-25', ['paid']);
  const card = openLoans(member).find(({ Key }) => Key === 'credit-card') as Account;
  const { budgetingId: id, tradeLineLogicalId } = card;
  // A null id undoes the match. Both ids are read beforehand, because the card's transactions are
  // looked up by its former bank id below.
  match(member, [{ budgetingId: null, tradeLineLogicalId }]);
  goTo(member, '2027-01-20');
  expect(member.money.transactions.find(({ accountId }) => accountId === id)?.transactionDatetime).toContain('2027-01');
});

test('a bank is linked though the widget is open in another tab, too', () => {
  const member = startUnlinked();
  // The ticket is what follows "=" in the address that beginLink returns.
  const open = (institutionId?: string): string => beginLink(member, { institutionId }).split('=')[1] ?? '';
  const end = (ticket: string): string[] | undefined => {
    endLink(member, 'linked', ticket);
    return member.money.link?.institutions.map(({ name }) => name);
  };
  // Both widgets are open before either ends, so each wish has to be kept under its own ticket.
  // The first names no bank and gets Lakeside; without its ticket, endLink would take the newest
  // wish, Summit's.
  const [first, second] = [open(), open('summit')];
  expect([end(first), end(second)]).toEqual([['Lakeside Credit Union'], ['Summit Bank']]);
});
