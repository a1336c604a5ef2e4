/*
 * Compares figures that different functions calculate from the same records: spending, budgets,
 * averages, net worth, lists and matched accounts. Every test begins with a new sample member on
 * December 21, 2026, and then changes the records, the accounts or the clock. Transactions and
 * reports have amounts in whole currency units, while the figures, balances and budgets are in
 * cents, hence the many factors of 100. Several expectations are relative to a value that was read
 * before the change, so the order of reading and changing matters.
 */
import { expect, test } from '@playwright/test';
import { canSync } from '../../contract/account.ts';
import type { AccountMatch } from '../../contract/accounts.ts';
import type { ReportPeriod } from '../../contract/reports.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { draftAmounts } from './budget-draft.ts';
import { budgetMonth, includeCard } from './budget-month.ts';
import { monthsBefore, setClock } from '../core/clock.ts';
import { accountId, accountsOf, nameOf } from '../figures/account.ts';
import { setBalance } from '../figures/balance-changes.ts';
import { balance } from '../figures/balances.ts';
import { roles } from '../records/money-categories.ts';
import {
  expenses,
  income,
  monthUpTo,
  spending,
  spent,
  totals,
  usualMonths,
  usualSpending,
} from '../figures/spending.ts';
import { netWorth } from '../figures/worth.ts';
import { addAccount, forLinking, match, unsync } from '../accounts/linking.ts';
import { leaveAccount } from './goal-transfers.ts';
import { add } from './intake.ts';
import { changeMerchant } from './merchants.ts';
import { nextPayment } from './due.ts';
import { reportData } from './reports.ts';
import { addRule, changeRule, makeRecurring } from './rules.ts';
import { merchants, search } from './search.ts';
import { editShared } from './shared-transaction.ts';
import type { Account } from '../records/money-records.ts';
import { transaction } from '../records/money-transaction.ts';
import { changeMany } from './transaction-bulk.ts';
import { freeParts, partsOf, split, unsplit } from './transaction-groups.ts';
import { change, remove } from './transactions.ts';
import { blankTransaction, goTo, start } from '../sample/test-steps.ts';
import { seedBilling } from '../seed/billing.ts';
import type { Member } from '../state.ts';

// These tests call the service's functions directly, because no page is needed to see that the figures agree.
let member: Member;

test.beforeEach(() => {
  // The tests change the member in place and some move the clock, so each needs a new start. The
  // fixed dates below rely on this day.
  member = start('2026-12-21');
});

test('the sample member has the figures that the designs show', () => {
  const month = monthUpTo();
  const shown = accountsOf(member).slice(0, 2);
  // These are cents: 428_614 stands for 4,286.14.
  expect(shown.map((account) => balance(member, account))).toEqual([428_614, 1_248_035]);
  expect(netWorth(member)).toEqual({ assets: 24_890_000, debts: 16_248_000, total: 8_642_000 });
  // Net worth was 1,240.00 lower a month ago and 9,870.00 lower a year ago.
  expect(netWorth(member, monthsBefore(1)).total).toBe(8_642_000 - 124_000);
  expect(netWorth(member, monthsBefore(12)).total).toBe(8_642_000 - 987_000);
  expect([spending(member, month), income(member, month)]).toEqual([184_216, 485_000]);
  // By the same day of the previous month, 214.00 more had been spent, which makes 205,616 cents.
  expect(spending(member, monthUpTo(monthsBefore(1)))).toBe(184_216 + 21_400);
  // The three figures have to fit together: 312,600 less 184,216 leaves 128,384.
  expect(budgetMonth(member, '2026-12')).toMatchObject({ budgeted: 312_600, actual: 184_216, leftToSpend: 128_384 });
});

test('on any day and with any amount, the parts add up to the whole', () => {
  // Besides an ordinary day, these are the first of a month, a leap day and the last of a month
  // with 31 days, where going back by months has to cope with shorter ones.
  for (const day of ['2026-12-21', '2027-03-01', '2028-02-29', '2027-01-31']) {
    member = start(day);
    const period = { from: monthsBefore(13), to: day };
    const all = expenses(member, period);
    const sum = (by: Map<string, number>) => [...by.values()].reduce((total, amount) => total + amount, 0);
    const whole = spending(member, period);
    // Each expense has one category name, so the sums by category must give the whole again,
    // without a cent lost to rounding.
    expect(sum(totals(all, (transaction) => [transaction.userCategoryName]))).toBe(whole);
    expect(all.reduce((total, transaction) => total + spent(transaction), 0)).toBe(whole);
    // The budget has its own way to the figure for the month, which has to agree with the spending
    // up to this day.
    expect(budgetMonth(member, day.slice(0, 7)).actual).toBe(spending(member, monthUpTo(day)));
    // The sample may have later transactions, but a search without filters must not list them.
    // Dates in this form can be compared as text.
    expect(
      search(member, {}).transactions.every((transaction) => transaction.transactionDatetime.slice(0, 10) <= day),
    ).toBe(true);
  }
});

test('the list of an account has its transfers with both sides, seen from there', () => {
  // The cast only satisfies the compiler. An account with this name has to exist in the sample.
  const idOf = (name: string) => accountId(accountsOf(member).find((account) => nameOf(account) === name) as Account);
  const [checking, savings] = [idOf('Everyday Checking'), idOf('Rainy Day Savings')];
  const moved = { id: '', transactionDatetime: '2026-12-20T12:00:00', amount: 150, accountId: checking };
  // Replaces everything, so the lists below have these two only. Both belong to the checking
  // account and name the savings account as the other side.
  member.money.transactions = [
    transaction('Saved', { ...moved, accountIdTo: savings }),
    transaction('Withdrawn', { ...moved, accountIdFrom: savings, income: true }),
  ];
  const flags = (accounts: string[]) =>
    search(member, { accounts }).transactions.map(({ localIncomeFlag }) => localIncomeFlag);
  // Seen from savings, the first transfer comes in and the second goes out, which is the reverse
  // of what each record says for checking.
  expect(flags([savings])).toEqual([true, false]);
  // In the list of the account to which the transfers belong, no flag is needed for another point
  // of view.
  expect(flags([checking])).toEqual([undefined, undefined]);
});

test('payments to a card count in the budget from the month in which the member includes them', () => {
  const spentIn = (month: string) => budgetMonth(member, month).actual;
  const [november, december] = [spentIn('2026-11'), spentIn('2026-12')];
  // Finds the first card with payments in December. The defaults only let the code compile and run
  // if there is none, and the next line then fails.
  const { account = '', actual: paid = 0 } = budgetMonth(member, '2026-12').cards.find(({ actual }) => actual) ?? {};
  expect(paid).toBeGreaterThan(0);
  includeCard(member, account, true);
  // A month passes between including the card and leaving it out again, so there are months
  // before, during and after.
  setClock('2027-01-21T12:00:00');
  includeCard(member, account, false);
  // November was over when the card was included, so it stays the same. December keeps the
  // payments, even though the card is no longer included in January.
  expect([spentIn('2026-11'), spentIn('2026-12')]).toEqual([november, december + paid]);
});

test('each month keeps what was saved for a goal, also after the account that held it was deleted', () => {
  const saved = () => ['2026-11', '2026-12'].map((month) => budgetMonth(member, month).goals.actual);
  const before = saved();
  // If nothing had been saved in one of these months, the comparison below would prove nothing for
  // it.
  expect(Math.min(...before)).toBeGreaterThan(0);
  leaveAccount(member, member.money.goals[0]?.accountId ?? '');
  expect(saved()).toEqual(before);
});

test('an average begins with the first purchase, not with what was saved for a goal before', () => {
  const { money } = member;
  // A full date is longer than "2026-11" and therefore sorts after it, so all of November stays.
  money.transactions = money.transactions.filter(({ transactionDatetime: day }) => day >= '2026-11');
  const [purchase] = money.transactions;
  // A copy of a purchase, marked as a virtual transfer, is now the oldest transaction, a month
  // before the first real one.
  if (purchase)
    money.transactions.push({ ...purchase, virtualTransfer: true, transactionDatetime: '2026-10-03T12:00:00' });
  const november = spending(member, { from: '2026-11-01', to: '2026-11-30' });
  // November is the only full month. If the transfer in October opened the history, the same sum
  // would be divided by more months.
  expect(usualSpending(member)).toBe(november);
  const request = { startDate: null, endDate: null, labels: [], merchant_name: '' };
  // The report asks for six months, but must also average over November alone. Its amount is in
  // whole units, unlike the spending.
  const { totals: sums } = reportData(member, { report: 'average-expenses', period: 'LAST_6_MONTHS', ...request });
  expect(sums.expenses.total.amount).toBe(november / 100);
});

test('somebody who joined late in a month has no low average because of that month', () => {
  const { money } = member;
  const all = money.transactions;
  // Returns the period that the report has really averaged along with the amount. Rounding removes
  // what the conversion to cents may leave behind.
  const average = (period: ReportPeriod) => {
    const request = { startDate: null, endDate: null, labels: [], merchant_name: '' };
    const { averaged, totals: sums } = reportData(member, { report: 'average-expenses', period, ...request });
    return { averaged, cents: Math.round(sums.expenses.total.amount * 100) };
  };
  const november = { from: '2026-11-01', to: '2026-11-30' };

  // With purchases from October 20 on, October is incomplete and December isn't over, so only
  // November is left for the average.
  money.transactions = all.filter(({ transactionDatetime: day }) => day >= '2026-10-20');
  expect(usualSpending(member)).toBe(spending(member, november));
  // The averages by category must rest on the same month as the one for everything, or they
  // wouldn't add up to it.
  const by_category = money.categories.map(({ userCategoryId }) => usualSpending(member, userCategoryId) ?? 0);
  expect(by_category.reduce((sum, cents) => sum + cents)).toBe(spending(member, november));
  expect(average('LAST_3_MONTHS')).toEqual({ averaged: november, cents: spending(member, november) });

  // A yearly bill was entered with its last payment, and nothing else of that month.
  const [last] = money.transactions;
  // This lone payment in July must not be taken for the start of the history, which would add July
  // to September as months almost without spending.
  const bill = { subscriptionFrequency: 'YEARLY', transactionDatetime: '2026-07-03T12:00:00' };
  if (last) money.transactions.push({ ...last, ...bill });
  expect(usualSpending(member)).toBe(spending(member, november));

  // Without a full month, the last one has each monthly payment once.
  money.transactions = all.filter(({ transactionDatetime: day }) => day >= '2026-11-20');
  // These 30 days up to today take the place of a calendar month. The report uses them, while
  // usualSpending says null because it wants a full month.
  const month = { from: '2026-11-22', to: '2026-12-21' };
  expect(usualSpending(member)).toBeNull();
  expect(average('LAST_3_MONTHS')).toEqual({ averaged: month, cents: spending(member, month) });
});

test('paying off a loan at once changes neither a usual month nor the next budget', () => {
  const loan = accountsOf(member).find((account) => nameOf(account) === 'Northway Auto Finance') as Account;
  // Reads the average in both places where it is calculated, the figure and the report, so neither
  // can drift from the other.
  const usual = () => {
    const request = { startDate: null, endDate: null, labels: [], merchant_name: '' };
    const report = reportData(member, { report: 'average-expenses', period: 'LAST_3_MONTHS', ...request });
    return [usualSpending(member), report.totals.expenses.total.amount];
  };
  const before = usual();
  // The payment is in November, a month that the average includes, and names the loan's account as
  // its destination.
  add(member, {
    ...blankTransaction,
    transactionDatetime: '2026-11-20T12:00:00',
    amount: 11_420,
    userDisplayMerchantName: nameOf(loan),
    userSubcategoryId: roles.debt,
    accountId: member.money.transactions[0]?.accountId ?? '',
    accountIdTo: accountId(loan),
  });
  expect(usual()).toEqual(before);
  // The balance has to be 0 before the budget is drafted again, so that the draft sees a loan that
  // is paid off.
  setBalance(member, accountId(loan), 0);
  draftAmounts(member);
  const parts = budgetMonth(member, '2026-12').lines.flatMap((line) => line.parts);
  // The loan may be missing from the budget or be there with nothing budgeted. Either is right.
  expect(parts.find(({ account }) => account === accountId(loan))?.budgeted ?? 0).toBe(0);
});

test('neither a usual month nor a budget contains what was earned or paid only once', () => {
  // Drafts the budget anew each time, because the budgeted amounts would otherwise still be those
  // from before the entry.
  const usual = () => {
    draftAmounts(member);
    const { earned, budgeted } = budgetMonth(member, '2026-12');
    return [usualSpending(member), earned.budgeted, budgeted];
  };
  // Income and expenses go into a category that fits, and the day is one in November unless
  // another is given.
  const enter = (name: string, amount: number, income: boolean, day = '2026-11-20') =>
    add(member, {
      ...blankTransaction,
      transactionDatetime: `${day}T12:00:00`,
      amount,
      income,
      userDisplayMerchantName: name,
      userSubcategoryId: income ? roles.income : roles.uncategorized,
      accountId: member.money.transactions[0]?.accountId ?? '',
    });
  const before = usual();
  enter('Buyer of the cabin', 200_000, true);
  expect(usual()).toEqual(before);
  enter('My daughter', 10_000, false);
  // Two payments within a few days are still one occasion, so a second one in the same month
  // doesn't make them usual.
  enter('My daughter', 10_000, false, '2026-11-22');
  expect(usual()).toEqual(before);
  enter('My daughter', 50, false, '2026-10-20');
  enter('County taxes', 3_000, false);
  // The 50 and the 3,000 count, which makes 305,000 cents over three months. The two payments of
  // 10,000 still don't, although the same person now got something in October, too.
  expect(usualSpending(member)).toBe(Math.round((before[0] ?? 0) + 305_000 / 3));

  // What comes back within a year is usual, whatever it costs.
  const without = usualSpending(member) ?? 0;
  // Alone, the payment in November changes nothing. With one from August, it counts as usual and
  // adds 900,000 cents over three months, or 300,000. The one from August lies before these months
  // and adds nothing itself.
  for (const [day, more] of [
    ['2026-11-16', 0],
    ['2026-08-16', 300_000],
  ] as const) {
    // The entries add up over the two rounds, so the second one is judged together with the first.
    enter('Estimated taxes', 9_000, false, day);
    expect(usualSpending(member)).toBe(without + more);
  }
});

test('the first instalment to a loan that was added by hand is part of a usual month', () => {
  const before = usualSpending(member) ?? 0;
  // The loan and the payee of the instalment have the same name, as when a member enters both by
  // hand.
  const userDisplayMerchantName = 'Saint Ambrose Hospital';
  const settings = { qfLoanType: 'Installment Loan', balance: 3_600, requestId: '' };
  const loan = addAccount(member, { name: userDisplayMerchantName, ...settings });
  add(member, {
    ...blankTransaction,
    transactionDatetime: '2026-11-20T12:00:00',
    amount: 300,
    userDisplayMerchantName,
    userSubcategoryId: roles.debt,
    accountId: member.money.transactions[0]?.accountId ?? '',
    accountIdTo: accountId(loan),
  });
  // The 300 are 30,000 cents, spread over three months. Unlike paying off a loan at once, a first
  // instalment counts, even without an earlier one to compare it with.
  expect(usualSpending(member)).toBe(before + 10_000);
});

// Each case has the words for the title and a function that ends the reports. The functions run
// within the test, when the member of that test exists.
for (const [silent, stop] of [
  ['all banks', () => void (member.billing = seedBilling(member, 'QUILLFIN_BASIC'))],
  [
    'the main bank',
    () => {
      // Only two accounts are cut off, so the others still report. That must not make the months
      // without these two look complete and cheap.
      for (const { accountName, tradeLineUserData } of accountsOf(member))
        if (['Everyday Checking', 'Harbor Rewards Card'].includes(accountName))
          Object.assign(tradeLineUserData.financialAccountUserData ?? {}, { connectLinkExpired: true });
    },
  ],
] as const)
  test(`a usual month stays what it was when we no longer hear from ${silent}`, () => {
    // In January, December is over, so the average is read while all accounts still report.
    goTo(member, '2027-01-02');
    const before = usualSpending(member);
    stop();
    goTo(member, '2027-04-05');
    // Three months later, the months without reports must not lower the average. It still rests on
    // those that were complete.
    expect(usualSpending(member)).toBe(before);
  });

// A card that stays silent can't hold back the average forever. At some point, it counts as no
// longer used.
test('months are full again half a year after the last purchase with a card that we no longer hear from', () => {
  const card = accountsOf(member).find(({ accountName }) => accountName === 'Northstar Cash Card');
  Object.assign(card?.tradeLineUserData.financialAccountUserData ?? {}, { connectLinkExpired: true });
  // Takes the first day of the newest month that counts as full, on two days three months apart.
  const newest = ['2027-04-05', '2027-07-05'].map((day) => {
    goTo(member, day);
    return usualMonths(member)[0]?.from;
  });
  // In April, the newest full month is still November, because the card went silent during
  // December. In July, more than six months have passed, and June counts again.
  expect(newest).toEqual(['2026-11-01', '2027-06-01']);
});

test('an average without a full month ends with the last day that the banks have reported', () => {
  // The reports end on December 21, the day on which the test starts, and the clock moves on
  // without them.
  member.billing = seedBilling(member, 'QUILLFIN_BASIC');
  goTo(member, '2027-02-05');
  const request = { startDate: null, endDate: null, labels: [], merchant_name: '' };
  const { averaged } = reportData(member, { report: 'average-expenses', period: 'LAST_3_MONTHS', ...request });
  // The period ends when the reports do, not on February 5. The silent weeks would otherwise count
  // as days without spending.
  expect(averaged).toEqual({ from: '2026-12-01', to: '2026-12-21' });
});

test('accounts are matched all or none, and no debt counts twice', () => {
  const { debts } = netWorth(member);
  // Takes the ids of the first two loans of these kinds, in the order of the accounts. The empty
  // defaults only satisfy the types.
  const [loan = '', other = ''] = accountsOf(member).flatMap((account) =>
    account.Key === 'student' || account.Key === 'auto' ? account.tradeLineLogicalId : [],
  );
  const free = () => forLinking(member).map(({ id }) => id);
  // A match with null separates the loan in the credit report from the account in the budget,
  // which is then free to be matched.
  match(member, [{ tradeLineLogicalId: loan, budgetingId: null }]);
  const [id = ''] = free();
  expect(id).toBeTruthy();
  // While they are separate, the same loan is there twice, so debts are 11,420.00 too high until
  // the two are matched again.
  expect(netWorth(member).debts).toBe(debts + 1_142_000);

  // One list gives the same account to two loans, one has a loan that doesn't exist, and one an
  // account that doesn't exist.
  const refused: AccountMatch[][] = [
    [
      { tradeLineLogicalId: loan, budgetingId: id },
      { tradeLineLogicalId: other, budgetingId: id },
    ],
    [
      { tradeLineLogicalId: loan, budgetingId: id },
      { tradeLineLogicalId: 'gone', budgetingId: null },
    ],
    [{ tradeLineLogicalId: loan, budgetingId: 'gone' }],
  ];
  for (const matches of refused) expect(() => match(member, matches)).toThrow();
  // The second list begins with a valid pair. The account is still free, so this pair wasn't
  // applied before the other failed.
  expect(free()).toEqual([id]);

  match(member, [{ tradeLineLogicalId: loan, budgetingId: id }]);
  expect(free()).toEqual([]);
  expect(netWorth(member).debts).toBe(debts);
  // Once the account is no longer synced, it must still be known as the same loan, or the debt
  // would count twice again.
  unsync(member, id);
  expect(netWorth(member).debts).toBe(debts);

  // The manual account isn't replaced by the linked one, because the other loan gets it.
  const linked = accountsOf(member).find((account) => account.tradeLineLogicalId === other)?.budgetingId ?? '';
  // Swaps the accounts of the two loans in one call. Done one by one, the first pair would claim
  // an account that the other loan still has.
  match(member, [
    { tradeLineLogicalId: loan, budgetingId: linked },
    { tradeLineLogicalId: other, budgetingId: id },
  ]);
  expect(netWorth(member).debts).toBe(debts);
});

test('merchants are sorted by what was spent there, if the member wishes', () => {
  // Totals can be negative or missing, so the order is checked by size, with 0 for none.
  const sizes = merchants(member, { sort: 'amount-desc' }).map(({ total }) => Math.abs(total ?? 0));
  // The function toSorted returns a copy, so the order as it came is compared with the sorted one.
  expect(sizes).toEqual(sizes.toSorted((a, b) => b - a));
});

test('a loan that is kept by hand is matched with the credit report, but not asked about when a bank is linked', () => {
  const loan = accountsOf(member).find(({ Key }) => Key === 'auto')?.tradeLineLogicalId ?? '';
  // Frees the car loan in the credit report, so that it can be offered for the two accounts that
  // are added next.
  match(member, [{ tradeLineLogicalId: loan, budgetingId: null }]);
  const by_hand = ['Car', 'Old Car'].map((name) => addAccount(member, { requestId: '', name, qfLoanType: 'Car Loan' }));
  const ids = by_hand.map(({ budgetingId }) => budgetingId);
  const offered = forLinking(member).filter(({ id }) => ids.includes(id));
  // Each of the two accounts is offered this one loan. An offer doesn't reserve it for the first.
  expect(offered.map(({ tradelines }) => tradelines.map((line) => line.tradeLineLogicalId))).toEqual([[loan], [loan]]);
  // Our own credit account is in the credit report, too, but can't be a loan from elsewhere.
  expect(accountsOf(member).some((account) => account.isCreditBuilderReportAccount)).toBe(true);
  expect(offered.flatMap(({ moreTradelines }) => moreTradelines).every(canSync)).toBe(true);
  // When accounts have just been linked, the member is asked about those only, and these two are
  // kept by hand.
  expect(forLinking(member, { linked: [] }).filter(({ id }) => ids.includes(id))).toEqual([]);
});

test('a recurring payment stays as the member entered it, whatever its merchant’s rule says', () => {
  const { rules, categories, transactions } = member.money;
  const rule = rules.find(({ userDisplayMerchantName: name }) => name === 'Lantern Streaming');
  const groceries = categories.find(({ userCategoryName: name }) => name === 'Groceries')?.userCategoryId ?? 0;
  // The category is deliberately another than that of the merchant's rule, so a later change by
  // the rule would be seen.
  const made = add(member, {
    ...blankTransaction,
    transactionDatetime: '2026-12-20T23:59:59',
    amount: 9,
    userDisplayMerchantName: 'Lantern Streaming',
    userSubcategoryId: groceries,
    accountId: transactions[0]?.accountId ?? '',
  });
  makeRecurring(member, made, { subscriptionFrequency: 'MONTHLY', subscriptionDay: '20' });
  // Making the payment recurring must not apply the category of the rule to the purchase from
  // which it was made.
  expect(made).toMatchObject({ userSubcategoryId: groceries, subscription: true });
  // The existing rule takes over the schedule: monthly on day 20, counted from the payment of
  // December 20.
  expect(rule && nextPayment(member, rule)).toBe('2027-01-20');
});

test('a transfer that becomes an expense has a priority, also if only a part of it does', () => {
  const restaurants = 2_000_004_000;
  // Looks for outgoing transfers that belong to no goal and have no second transaction at another
  // account.
  const transfers = member.money.transactions.filter(
    ({ userCategoryId, goalId, paired, income: comes_in }) =>
      userCategoryId === roles.transfer && goalId === undefined && !paired && !comes_in,
  );
  const [first, second] = transfers as [TransactionRecord, TransactionRecord];
  expect(change(member, first.id, { userSubcategoryId: restaurants }).priority).toBe('NICE_TO_HAVE');
  const part = { userDisplayMerchantName: 'Corner Cafe', userSubcategoryId: restaurants, amount: 1 };
  // The rest is calculated in cents, so that both parts add up exactly to the amount of the whole.
  const rest = { ...part, userSubcategoryId: roles.transfer, amount: Math.round(second.amount * 100 - 100) / 100 };
  const { children } = split(member, second.id, [part, rest]);
  // Only the part that became an expense gets a priority. The other is still a transfer and has
  // none.
  expect(children.map(({ priority }) => priority)).toEqual(['NICE_TO_HAVE', undefined]);
});

test('a priority that is given to many transactions at once is only for expenses', () => {
  const { transactions } = member.money;
  const pay = transactions.find(({ income: comes_in }) => comes_in) as TransactionRecord;
  const moved = transactions.find(({ userCategoryId }) => userCategoryId === roles.transfer) as TransactionRecord;
  const meal = transactions.find(({ priority }) => priority === 'NICE_TO_HAVE') as TransactionRecord;
  // One id each for income, a transfer and an expense. The first two are counted as failed, and
  // the third is changed all the same.
  const answer = changeMany(member, [pay.id, moved.id, meal.id], { priority: 'MUST_HAVE' });
  expect(answer).toMatchObject({ failedCount: 2 });
  expect([pay, moved, meal].map(({ priority }) => priority)).toEqual([undefined, undefined, 'MUST_HAVE']);
  // The priority is lost again once the expense becomes a transfer.
  expect(change(member, meal.id, { userSubcategoryId: roles.transfer }).priority).toBeUndefined();
});

test('once the parts of a purchase are joined, it has what was added to them, and what has changed at its merchant', () => {
  const whole = member.money.transactions.find(({ attachments }) => attachments) as TransactionRecord;
  const { attachments, qfDisplayMerchantName, userDisplayMerchantName, amount } = whole;
  const receipts = attachments ?? [];
  // The parts are copies of the whole with amounts of 1 and the rest, so they also carry its
  // attachments.
  const parts = [1, Math.round(amount * 100 - 100) / 100].map((amount) => ({ ...whole, id: '', amount }));
  const { children } = split(member, whole.id, parts);
  expect(children.map(({ attachments }) => attachments)).toEqual([receipts, receipts]);
  const added = { url: 'second', name: 'Second page' };
  // Only the second part is changed, so whatever the joined purchase has in addition must come
  // from there.
  Object.assign(children[1] ?? {}, { attachments: [added], labels: ['Gift'], note: 'For Ann' });
  // The whole is hidden while it is split. The new name and the rule below must reach it
  // nevertheless, or joining the parts would bring back an outdated purchase.
  changeMerchant(member, { userDisplayMerchantName }, { name: 'Alder' });
  const ignoring = { userDisplayMerchantName: '', userSubcategoryId: -1, labels: [], ignored: true };
  addRule(member, { qfDisplayMerchantName, ...ignoring });
  const { item } = unsplit(member, whole.id);
  // Both parts have the receipts, but they must appear once, followed by the page that was added
  // to one part.
  expect(item.attachments).toEqual([...receipts, added]);
  expect(item).toMatchObject({ labels: ['Gift'], note: 'For Ann', userDisplayMerchantName: 'Alder', ignored: true });
});

test('a rule for a single purchase is also for its parts, whatever is changed in the rule', () => {
  const whole = member.money.transactions.find(({ attachments }) => attachments) as TransactionRecord;
  const { id, qfDisplayMerchantName } = whole;
  // The rule is limited to this one id. The parts, which are made later, have ids that aren't in
  // its list.
  const chosen = { applyToAllUnmodified: false, applyToAllModified: false, transactionIds: [id] };
  const data = { qfDisplayMerchantName, userDisplayMerchantName: '', userSubcategoryId: -1, labels: [], ignored: true };
  const rule = addRule(member, { ...data, ...chosen });
  const parts = [1, Math.round(whole.amount * 100 - 100) / 100].map((amount) => ({ ...whole, id: '', amount }));
  const { children } = split(member, id, parts);
  // The change comes after the split, so it has to find the parts through their whole.
  changeRule(member, rule, { ...rule, labels: ['Trip'] });
  // Both parts have what the rule did before the split and the label that was added after it.
  expect(children).toEqual(children.map(() => expect.objectContaining({ ignored: true, labels: ['Trip'] })));
});

test('whoever renames a shared purchase leaves it in the category to which it was moved meanwhile', () => {
  const { money } = member;
  const [{ id, userDisplayMerchantName: shown_name, userSubcategoryId }] = money.transactions as [TransactionRecord];
  money.shared = { [id]: { id: 'link', allow_edits: true } };
  // Remembers the category before the move, as it is shown to somebody who has had the shared page
  // open since then.
  const category = String(userSubcategoryId);
  const moved = change(member, id, { userSubcategoryId: 2_000_004_000 });
  // The category that is sent equals the one that was shown, so it isn't a change and must not
  // undo the move. Only the name differs from what was shown.
  editShared('link', { name: 'Lunch', shown_name, category, shown_category: category });
  expect(moved).toMatchObject({ userDisplayMerchantName: 'Lunch', userSubcategoryId: 2_000_004_000 });
});

test('a part can be deleted if its whole is gone', () => {
  const { money } = member;
  const whole = money.transactions.find(({ isSplit }) => isSplit) as TransactionRecord;
  const parts = partsOf(money, whole);
  const fields = { id: 'left', transactionDatetime: '2026-12-20', amount: 15, accountId: whole.accountId };
  // This part refers to a whole that isn't among the transactions.
  money.transactions.unshift(transaction('Stall', { ...fields, userCreated: true, parentId: 'gone' }));
  // This has to run before the part is removed, since it frees parts whose whole is gone.
  freeParts(money);
  remove(member, 'left');
  expect(money.transactions).not.toContainEqual(expect.objectContaining({ id: 'left' }));
  // Parts whose whole still exists must keep their connection to it.
  expect(partsOf(money, whole)).toEqual(parts);
});
