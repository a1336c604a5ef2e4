/*
 * Checks how a budget gets its amounts: by a draft from past transactions and stated facts, or by
 * an amount that is set directly, and how both hold up as months pass. A typical test puts a
 * sample member on a fixed day, brings in accounts and transactions, drafts or sets amounts, and
 * reads a month back. Data goes in either through requests, as the app would send them, or
 * straight through functions such as `takeIn` and `setAmount`. Amounts are set in dollars, but
 * `budgetMonth` returns cents, while the answers to requests are in dollars. The clock is
 * simulated and moves with `goTo`, so the order of moving, entering and reading is part of what is
 * tested.
 */
import { expect, test } from '@playwright/test';
import { reasons } from '../../contract/account.ts';
import { necessary } from '../../contract/categories.ts';
import { shiftDays, shiftMonths, weekdayOf } from '../../contract/days.ts';
import type { NewTransaction } from '../../contract/transactions.ts';
import { addAccount } from '../accounts/linking.ts';
import { centsOf, sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { settle } from '../days/live.ts';
import { reported } from '../days/reported.ts';
import { accountId, accountsOf } from '../figures/account.ts';
import { setExpenses } from '../figures/household.ts';
import { askAs, memberNamed } from '../handlers/ask-as.ts';
import { firstCategories, goalsRow, roles } from '../records/money-categories.ts';
import { transaction } from '../records/money-transaction.ts';
import { blankTransaction, goTo, linkAndSync, start, startUnlinked } from '../sample/test-steps.ts';
import { cashId } from '../seed/money.ts';
import type { Member } from '../state.ts';
import { clearAmounts, setAmount } from './budget-amounts.ts';
import { draftAmounts } from './budget-draft.ts';
import { budgetMonth } from './budget-month.ts';
import { budgetReport } from './budget-report.ts';
import { monthData } from './budget-rows.ts';
import { importFile } from './import.ts';
import { takeIn } from './intake.ts';
import { categoryFields } from './transactions.ts';
import '../handlers/index.ts';

/**
 * The target for income as a whole: it names no subcategory. It serves both as an argument of
 * `setAmount` and as part of a request.
 */
const income = { userCategoryId: roles.income };

test('a first budget has no payment that somebody else makes', () => {
  const member = start('2026-12-25');
  const loan = accountsOf(member).find(({ Key }) => Key === 'install');
  // Without transactions or earlier amounts, a line for the loan can only come from what is known
  // about the account itself.
  Object.assign(member.money, { transactions: [], budget: [] });
  const budgeted = (skipForDebtPayoff: boolean): boolean => {
    // The reason is set in both runs and only the flag differs, so the flag alone decides whether
    // the loan is drafted.
    Object.assign(loan?.tradeLineUserData ?? {}, { skipForDebtPayoff, reasonWhySkipped: reasons[1] });
    draftAmounts(member);
    return member.money.budget.some(({ account, cents }) => account === loan?.tradeLineLogicalId && cents > 0);
  };
  // The order matters: the second draft has to remove the amount that the first one has made for
  // the same loan.
  expect([budgeted(false), budgeted(true)]).toEqual([true, false]);
});

test('a first budget has a mortgage once that is kept by hand and paid as a debt', () => {
  // Only the day is needed from this call. The member under test is another one, looked up by name
  // afterwards.
  start('2026-12-25');
  const member = memberNamed('light');
  // The stated expenses are the total that the draft has to keep, whatever is entered below.
  setExpenses(member, 5_200);
  const loan = addAccount(member, { name: 'My Home', qfLoanType: 'Home Loan', balance: 310_000, requestId: '' });
  const payment = {
    id: 'home',
    transactionDatetime: '2026-12-25T12:00:00',
    amount: 2_050,
    accountIdTo: accountId(loan),
  };
  // The payment goes from the cash account to the loan and is sorted under debts, not under the
  // rent or home.
  const fields = { ...payment, accountId: cashId(member.privateId), ...categoryFields(member.money, roles.debt) };
  takeIn(member, 'member', [transaction('My Home', { ...fields, userCreated: true })]);
  draftAmounts(member);
  // The total stays at the stated 5,200 dollars, here in cents. If the mortgage were added as a
  // debt on top of the housing costs, it would be 5,200 + 2,050 = 7,250.
  expect(budgetMonth(member, '2026-12', 'BY_CATEGORY').budgeted).toBe(520_000);
});

test('a new debt can get an amount before anything is paid on it, and past months stay without it', () => {
  start('2027-01-12');
  const member = memberNamed('light');
  const account = accountId(
    addAccount(member, { name: 'My Loan', qfLoanType: 'Personal Loan', balance: 900, requestId: '' }),
  );
  // Gives the accounts that have a part in the debt category of a month. The list is empty both if
  // the category has no line and if its line has no parts.
  const debts = (month: string): (string | undefined)[] =>
    budgetMonth(member, month, 'BY_CATEGORY')
      .lines.filter(({ category }) => category.userCategoryId === roles.debt)
      .flatMap(({ parts }) => parts.map((part) => part.account));
  // Nothing was drafted, set or paid here, so the part in January comes from the account alone.
  // December was over before the account was added.
  expect([debts('2026-12'), debts('2027-01')]).toEqual([[], [account]]);
});

// A loan has no `cardInUse`. For a card it must be false, because a card that is still used can
// get new debts after its balance was paid.
for (const [what, qfLoanType, cardInUse] of [
  ['loan', 'Personal Loan', undefined],
  ['card without further use', 'Credit Card', false],
] as const)
  test(`the amount of a ${what} that is kept by hand ends with the month in which it was repaid`, () => {
    start('2027-01-12');
    const member = memberNamed('light');
    const debt = addAccount(member, { name: 'My Debt', qfLoanType, balance: 900, requestId: '' });
    // Set before the amount and the payments, so that the card counts as out of use from the
    // start.
    debt.tradeLineUserData.cardInUse = cardInUse;
    const account = accountId(debt);
    const target = { userCategoryId: roles.debt, userSubcategoryId: roles.debt, accountId: account };
    setAmount(member, '2027-01', target, 450);
    const budgeted = (month: string): number => {
      // Settling comes before each read, so that the budget reflects the day that the clock was
      // moved to.
      settle(member);
      return budgetMonth(member, month, 'BY_CATEGORY').budgeted / 100;
    };
    const pay = (day: string): void => {
      // The clock moves first, so that the payment is entered on the day it is dated and not ahead
      // of time.
      goTo(member, day);
      const payment = { id: day, transactionDatetime: `${day}T12:00:00`, amount: 450, accountIdTo: account };
      const fields = { ...payment, accountId: cashId(member.privateId), ...categoryFields(member.money, roles.debt) };
      takeIn(member, 'member', [transaction('My Lender', { ...fields, userCreated: true })]);
    };
    // Two payments of 450 clear the balance of 900, the second one in February. That makes
    // February the last month with an amount.
    pay('2027-01-15');
    pay('2027-02-15');
    expect(budgeted('2027-02')).toBe(450);
    goTo(member, '2027-03-03');
    // February is read again from March: its 450 must survive, though the debt is gone by then.
    expect([budgeted('2027-02'), budgeted('2027-03')]).toEqual([450, 0]);
    // The end isn't a lock. An amount that the member sets after the debt was repaid counts again.
    setAmount(member, '2027-03', target, 100);
    expect(budgeted('2027-03')).toBe(100);
  });

test('the amount of a goal ends with the month in which it was reached', () => {
  const member = start('2027-01-12', ['empty']);
  const ask = askAs(member);
  const savings = addAccount(member, { name: 'Savings', qfLoanType: 'Bank Account', balance: 900, requestId: '' });
  const goal = { name: 'Trip', goalReason: 'vacation', goalType: 'TARGET_GOAL', goalDate: null } as const;
  const { id: goalId } = ask('POST budget/save-savings-goal', {
    ...goal,
    requestId: '',
    goalAmount: 600,
    accountId: accountId(savings),
  });
  // The goal needs 600 and gets 300 a month, so it is reached with the second transfer, in
  // February.
  setAmount(member, '2027-01', { userCategoryId: goalsRow, goalId }, 300);
  // The date is also the id of the request, which keeps the three transfers apart.
  const move = (date: string, type: 'add' | 'spend', amount: number): void => {
    goTo(member, date);
    ask('POST budget/create-virtual-transfer', { requestId: date, goalId, type, amount, date });
  };
  const budgeted = (month: string): number => {
    settle(member);
    return budgetMonth(member, month, 'BY_CATEGORY').goals.budgeted / 100;
  };
  move('2027-01-15', 'add', 300);
  move('2027-02-15', 'add', 300);
  expect(budgeted('2027-02')).toBe(300);
  // Spending the 600 leaves the goal without money. It must still count as reached and not ask for
  // 300 again in March.
  move('2027-03-03', 'spend', 600);
  expect([budgeted('2027-02'), budgeted('2027-03')]).toEqual([300, 0]);
});

test('in a category for both, a subcategory that expects income is not overspent before it arrives', () => {
  const member = start('2026-12-24');
  const category = member.money.categories.find(({ userCategoryId }) => userCategoryId === roles.home);
  // The group of a category also has an entry with the category's own id. That one is skipped, as
  // the test needs a real subcategory.
  const part = category?.group.find(({ userCategoryId }) => userCategoryId !== roles.home)?.userCategoryId ?? 0;
  // The flag is what lets one category hold both income and expenses. The sample data is changed
  // for this test only.
  Object.assign(category ?? {}, { mixed: true });
  const month = dayFromNow(0).slice(0, 7);
  member.money.plan.modes = [{ month, mode: 'BY_SUBCATEGORY' }];
  // In such a category, a negative amount means expected income: -100 stands for 100 dollars that
  // should arrive.
  setAmount(member, month, { userCategoryId: roles.home, userSubcategoryId: part }, -100);
  const row = monthData(member, month, 'BY_SUBCATEGORY').categories.find((row) => row.userCategoryId === roles.home);
  const line = row?.group.find(({ userSubcategoryId }) => userSubcategoryId === part);
  // The amount can be edited in the budget, but nothing is shown as remaining. Before the money
  // arrives, 0 compared with -100 would look like overspending.
  expect(line).toMatchObject({ amount: -100, editable: true, eligibleForShowRemain: false });

  const { expenses } = budgetReport(member, {
    report: 'budget',
    period: 'THIS_MONTH',
    startDate: null,
    endDate: null,
    labels: [],
    merchant_name: '',
    budgeting_mode: 'BY_SUBCATEGORY',
  });
  // The report and the month are built separately. `idAttr` is what identifies the same category
  // in both.
  const cells = expenses.find(({ id }) => id === row?.idAttr)?.subs.flatMap((sub) => sub.cells) ?? [];
  expect(cells.some(({ budget }) => budget === -100)).toBe(true);
  // Its dialog couldn't show the sign.
  expect(cells.some(({ budgetEdit }) => budgetEdit)).toBe(false);
});

test('a subcategory has an amount from the month on that is budgeted by them, until it is deleted', () => {
  const member = start('2027-01-09');
  const ask = askAs(member);
  ask('POST budget/set-budgeting-setting', { budgetingMode: 'BY_SUBCATEGORY' });
  // Asks anew on each call, because the answer for a month changes when the mode changes or a
  // subcategory is deleted.
  const power = (yearMonth: string) =>
    ask('POST budget/month', { yearMonth })
      .categories.flatMap(({ group }) => group)
      .find(({ userSubcategoryName }) => userSubcategoryName === 'Electricity');
  expect(power('2027-01')).toMatchObject({ amount: 119, eligibleForShowRemain: true });
  // December was over before the mode was changed: it shows what was spent, but has no amount to
  // compare that with or to edit.
  expect(power('2026-12')).toMatchObject({ actual: 118.42, eligibleForShowRemain: false, editable: false });
  // An amount for the whole category would replace those of its subcategories.
  const { categories } = ask('POST budget/month', { yearMonth: '2027-01', budgetingMode: 'BY_CATEGORY' });
  expect(categories.filter(({ editable }) => editable)).toEqual([]);

  // The id has to be read before the deletion, since the lookup by name finds nothing afterwards.
  const id = String(power('2027-01')?.userSubcategoryId);
  ask('POST budgeting/categories/delete/:id', { mappedCategoryId: roles.home }, { id });
  expect(power('2027-01')).toBeUndefined();
});

test('in the report of the budget, the parts of each category add up to it', () => {
  const { expenses } = budgetReport(start('2026-12-26'), {
    report: 'budget',
    period: 'LAST_MONTH',
    startDate: null,
    endDate: null,
    labels: [],
    merchant_name: '',
  });
  // Categories without subcategories are left out. Their parts would add up to 0 and not to their
  // total.
  const spent = expenses.filter(({ subs }) => subs.length).map(({ name, total }) => [name, total.amount]);
  // The parts are added in cents and divided once at the end. Sums of fractional dollars could
  // differ from the total in the last digits, and the comparison is exact.
  const parts = expenses
    .filter(({ subs }) => subs.length)
    .map(({ name, subs }) => [name, sum(subs, ({ total }) => centsOf(total.amount)) / 100]);
  expect(parts).toEqual(spent);
});

/** Somebody who enters everything by hand, and pays back $300 a month to an uncle. */
function begin() {
  // The tests that use this rely on its figures: 1,200 for the home and 300 for the debt in both
  // October and November, and only 300 for the debt in December.
  const member = start('2026-12-20', ['empty']);
  const ask = askAs(member);
  const loan = { name: 'Uncle', qfLoanType: 'Personal Loan', balance: 900 };
  const { id } = ask('POST budgeting/accounts', { requestId: '', ...loan });
  // The day serves as the name of the merchant, so entries of different days don't look like
  // payments to the same one.
  const pay = (day: string, amount: number, userSubcategoryId: number, more = {}) =>
    ask('POST budgeting/transactions', {
      ...blankTransaction,
      transactionDatetime: `${day}T23:59:59`,
      amount,
      userDisplayMerchantName: day,
      userSubcategoryId,
      accountId: cashId(member.privateId),
      ...more,
    });
  for (const month of ['2026-10', '2026-11']) {
    pay(`${month}-01`, 1_200, roles.home);
    pay(`${month}-25`, 300, roles.debt, { accountIdTo: id });
    // Interest of a few cents is income too, but must not be taken for the member's pay when the
    // budget is drafted.
    pay(`${month}-30`, 0.42, roles.income, { income: true });
  }
  // The draft comes before the payment of December, so it rests on the two full months: 1,200 +
  // 300 = 1,500.
  ask('POST budget/regenerate-budget', {});
  pay('2026-12-15', 300, roles.debt, { accountIdTo: id });
  // `sums` asks again on each call. A result that is kept in a variable is therefore a snapshot to
  // compare with later.
  return { member, ask, id, sums: (yearMonth: string) => ask('POST budget/month', { yearMonth }).budget_summary };
}

test('a month before the first budget is neither over it nor in its report', () => {
  const { ask } = begin();
  const eligible = (yearMonth: string) =>
    ask('POST budget/month', { yearMonth }).categories.some((row) => row.eligibleForShowRemain);
  // Money was spent in November as well, but there was no budget yet that it could be compared
  // with.
  expect([eligible('2026-11'), eligible('2026-12')]).toEqual([false, true]);
  ask('POST budget/set-budgeting-setting', { budgetingMode: 'BY_SIMPLE' });
  // A month without a budget has no type of its own to keep, so it follows the new setting.
  expect(ask('POST budget/month', { yearMonth: '2026-11' }).originalBudgetingMode).toBe('BY_SIMPLE');
  const period = { period: 'LAST_3_MONTHS', startDate: null, endDate: null } as const;
  const { totals } = ask('POST reports/data', { report: 'budget', ...period, labels: [], merchant_name: '' });
  // Only December counts, with its budget of 1,500 and its payment of 300. With October and
  // November, the amount would be 1,500 + 1,500 + 300 = 3,300.
  expect(totals.expenses.total).toMatchObject({ budget: 1_500, amount: 300 });
});

test('a debt that is deleted stays in the budget of the months that are over', () => {
  const { member, ask, id, sums } = begin();
  // The deletion has to happen in a later month, so that December is over and January is the first
  // month without the debt.
  goTo(member, '2027-01-03');
  ask('DELETE budgeting/accounts/:id', undefined, { id });
  // January loses exactly the 300 of the debt: 1,500 - 300 = 1,200.
  expect(['2026-12', '2027-01'].map((month) => sums(month).budgeted)).toEqual([1_500, 1_200]);
  const { categories } = ask('POST budget/month', { yearMonth: '2026-12' });
  // The payment stays visible too, not just the amount, although its account no longer exists.
  expect(categories.find((row) => row.isDebtCategory)?.group).toMatchObject([{ amount: 300, actual: 300 }]);
});

test('a month that is over keeps its buckets, also after a month with another type of budget', () => {
  const { member, ask, sums } = begin();
  const budgetAs = (budgetingMode: 'BY_BUCKET' | 'BY_CATEGORY') =>
    ask('POST budget/set-budgeting-setting', { budgetingMode });
  budgetAs('BY_BUCKET');
  ask('POST budget/add-bucket', { requestId: '', name: 'Fun', yearMonth: '2026-12', amount: 90 });
  // Taken while December is still the current month and the bucket exists. All later steps must
  // leave it as it is.
  const before = sums('2026-12');
  // The id is needed for the deletion in February and is read while the bucket is sure to be
  // listed.
  const fun = ask('POST budget/month', {}).categories.find(({ userCategoryName }) => userCategoryName === 'Fun');
  goTo(member, '2027-01-03');
  budgetAs('BY_CATEGORY');
  goTo(member, '2027-02-03');
  budgetAs('BY_BUCKET');
  // Deleting the bucket in February must not reach back to December, which had 90 for it.
  ask('POST budget/delete-bucket', { bucketId: fun?.userCategoryId ?? 0 });
  expect(sums('2026-12')).toEqual(before);
});

test('the history of a new bucket is that of its categories', () => {
  const { member, ask } = begin();
  ask('POST budget/set-budgeting-setting', { budgetingMode: 'BY_BUCKET' });
  goTo(member, '2027-01-03');
  ask('POST budget/add-bucket', { requestId: '', name: 'Flat', yearMonth: '2027-01', amount: 90 });
  const flat = ask('POST budget/month', {}).categories.find(({ userCategoryName }) => userCategoryName === 'Flat');
  const { userCategoryId = 0 } = flat ?? {};
  ask('POST budget/assign-category-to-bucket', { bucketId: userCategoryId, userCategoryId: roles.home });
  const { history } = ask('POST budget/line-history', { yearMonth: '2027-01', userCategoryId });
  // The oldest month comes first: October and November have the rent of 1,200, December and
  // January have none. The bucket itself is from January, so the earlier values can only come from
  // the category assigned to it.
  expect(history.map(({ value }) => value)).toEqual([1_200, 1_200, 0, 0]);
});

test('a simple budget follows when amounts are calculated in another type', () => {
  const { ask, sums } = begin();
  const budgetAs = (budgetingMode: 'BY_SIMPLE' | 'BY_CATEGORY') =>
    ask('POST budget/set-budgeting-setting', { budgetingMode });
  budgetAs('BY_SIMPLE');
  // Differs on purpose from the 1,500 of the draft, so that the last check shows which of the two
  // is in force.
  ask('POST budget/set-amount', { yearMonth: '2026-12', amount: 1_400 });
  budgetAs('BY_CATEGORY');
  ask('POST budget/regenerate-budget', {});
  budgetAs('BY_SIMPLE');
  // The newer calculation wins: the simple budget has 1,500 and not the 1,400 that was set in it
  // before.
  expect(sums('2026-12').budgeted).toBe(1_500);
});

test('a simple budget contains all income, and keeps the total when it changes to another type', () => {
  const ask = askAs(start('2026-12-26'));
  const month = () => ask('POST budget/month', { yearMonth: '2026-12' }).budget_summary.budgetedIncome;
  const before = month();
  const flat = { userCategoryName: 'Flat', yearMonth: '2026-12', amount: 300, income: true };
  ask('POST budget/add-category', { requestId: '1', ...flat });
  ask('POST budget/set-budgeting-setting', { budgetingMode: 'BY_SIMPLE' });
  // The new category expects income, so its 300 raises the total that the simple budget takes
  // over.
  expect(month()).toBe(before + 300);
  ask('POST budget/set-amount', { ...income, yearMonth: '2026-12', amount: 5_000 });
  expect(month()).toBe(5_000);
  ask('POST budget/set-budgeting-setting', { budgetingMode: 'BY_CATEGORY' });
  // The way back must not lose the amount either: the categories together have to give the 5,000
  // that was set for the total.
  expect(month()).toBe(5_000);
});

test('a draft keeps the rent and the debts that the member has stated, though the file of a card is imported later', () => {
  const member = startUnlinked();
  goTo(member, '2027-01-20');
  const ask = askAs(member);
  // Rows without an amount are dropped, so a category that merely appears because of the imported
  // purchases makes no difference.
  const amounts = () =>
    ask('POST budget/month', {}).categories.flatMap(({ amount, idAttr }) => (amount ? `${idAttr}: ${amount}` : []));
  ask('POST budget/regenerate-budget', {});
  const stated = amounts();
  // By this day, the three months of the file are over, and a new draft could use them as full
  // months.
  goTo(member, '2027-02-06');
  const { id } = ask('POST budgeting/accounts', {
    requestId: '',
    name: 'Card',
    qfLoanType: 'Credit Card',
    balance: 90,
  });
  // Each of the three months has purchases of 40 + 60 = 100, which would show up in a draft made
  // from the file.
  const lines = ['2026-11', '2026-12', '2027-01'].flatMap((month) => [`${month}-03,Shop,-40`, `${month}-28,Shop,-60`]);
  importFile(member, ['Date,Name,Amount', ...lines].join('\n'), { preview: false, account_map: { '': id } });
  expect(amounts()).toEqual(stated);
});

test('once purchases with a card are known, its payments leave the budget, but not the months before', () => {
  const member = start('2026-12-20', ['empty']);
  const ask = askAs(member);
  const card = 't10427-1';
  const cash = cashId(member.privateId);
  const pay = (day: string, userSubcategoryId: number, accountId: string, accountIdTo?: string) => {
    ask('POST budgeting/transactions', {
      ...blankTransaction,
      transactionDatetime: `${day}T12:00:00`,
      amount: 85,
      userDisplayMerchantName: day,
      userSubcategoryId,
      accountId,
      ...(accountIdTo && { accountIdTo }),
    });
  };
  ask('POST budget/regenerate-budget', {});
  // The payment comes after the draft and is no purchase: it only moves 85 from cash to the card.
  pay('2026-12-20', roles.debt, cash, card);
  const sums = (yearMonth: string) => ask('POST budget/month', { yearMonth }).budget_summary;
  const before = sums('2026-12');
  goTo(member, '2027-01-20');
  pay('2027-01-20', roles.home, card);
  expect(sums('2026-12')).toEqual(before);
  // The purchase now counts by itself, under its own category. An amount for the card's payments
  // would budget the same money twice, so the 85 for it is gone.
  expect(sums('2027-01')).toMatchObject({ budgeted: before.budgeted - 85, actual: 85 });

  // A purchase that was entered in the wrong account leaves nothing behind.
  const [purchase] = member.money.transactions;
  // The newest transaction is first in the list, so this is the purchase and not the payment of
  // December.
  ask('DELETE budgeting/transactions/:id', undefined, { id: purchase?.id ?? '' });
  expect(sums('2027-01')).toMatchObject({ budgeted: before.budgeted, actual: 0 });
});

/**
 * The day is a full date in a single entry, but only its last two digits when passed to `each`.
 * There, `from` is the first month: 3 gives 6 - 3 = 3 entries, for March, April and May.
 */
type Entry = [day: string, amount: number, category: number, more?: Partial<NewTransaction>];

/** From a month of 2027 on, until May. */
const each = (from: number, ...entry: Entry): Entry[] =>
  Array.from({ length: 6 - from }, (_, i) => [`2027-0${String(from + i)}-${entry[0]}`, entry[1], entry[2], entry[3]]);

const rent = firstCategories.get('Rent') ?? 0;
const earned = { income: true };
const student = { accountIdTo: 't10427-6' };

// The expected amounts are those of the rows that have one, with income first. Regular payments
// keep their usual amount: one rent in May gives 1,400, not a third of it, and 184 on a loan isn't
// raised by a single 500. A year's rent or a bonus is left out. A roommate's share is deducted:
// 1,400 - 700 = 700. Everyday spending is averaged instead: 500, 800 and 500 give 600.
for (const [who, entries, amounts] of [
  ['has paid the same rent each month', each(3, '05', 1_400, rent), [3_000, 1_400, 500]],
  ['has just moved out', each(5, '05', 1_400, rent), [3_000, 1_400, 500]],
  [
    'gets half of the rent from a roommate',
    [...each(3, '05', 1_400, rent), ...each(3, '06', 700, roles.home, earned)],
    [3_000, 700, 500],
  ],
  ['pays the rent of a year', [['2027-04-05', 12_000, rent]], [3_000, 500]],
  ['gets a bonus once', [['2027-05-20', 2_000, roles.income, earned]], [3_000, 500]],
  [
    'pays more on a loan once',
    [...each(3, '05', 184, roles.debt, student), ['2027-04-20', 500, roles.debt, student]],
    [3_000, 184, 500],
  ],
  ['has spent more in one of three months', [['2027-04-20', 300, roles.uncategorized]], [3_000, 600]],
] satisfies [string, Entry[], number[]][])
  test(`a draft has the usual month of somebody who ${who}`, () => {
    // June has just begun, so March, April and May are the last three full months.
    const member = start('2027-06-02', ['empty']);
    const ask = askAs(member);
    // The base of each case: 3,000 of pay, and 400 + 100 = 500 of everyday spending a month.
    const usual = [
      ...each(3, '01', 3_000, roles.income, earned),
      ...each(3, '03', 400, roles.uncategorized),
      ...each(3, '28', 100, roles.uncategorized),
    ];
    for (const [day, amount, userSubcategoryId, more] of [...usual, ...entries])
      ask('POST budgeting/transactions', {
        ...blankTransaction,
        transactionDatetime: `${day}T12:00:00`,
        amount,
        userDisplayMerchantName: `For ${String(userSubcategoryId)}`,
        userSubcategoryId,
        accountId: cashId(member.privateId),
        ...more,
      });
    ask('POST budget/regenerate-budget', {});
    const { categories } = ask('POST budget/month', {});
    // Rows with an amount of 0 or none add nothing to the list, so a case also fails if an
    // unexpected category gets an amount.
    expect(categories.flatMap(({ amount }) => amount || [])).toEqual(amounts);
  });

test('a draft has each pay and rent once, though they come before weekends or on the last Friday', () => {
  // The last Friday that isn't after the day. Sunday is 0 and Friday 5: for a Saturday, (6 + 2) %
  // 7 = 1 day back, for a Sunday 2, and for a Friday 0.
  const fridayUpTo = (day: string): string => shiftDays(day, -((weekdayOf(day) + 2) % 7));
  const isWeekend = (day: string): boolean => [0, 6].includes(weekdayOf(day));
  // Twelve months are tried, because the place of the weekends differs in each. Days in this
  // format sort as text, so they can be compared directly.
  for (let month = '2027-01-01'; month < '2028-01-01'; month = shiftMonths(month, 1)) {
    const member = start(`${month.slice(0, 7)}-05`, ['empty']);
    const enter = (day: string, amount: number, category: number, income = false): void => {
      const facts = { transactionDatetime: `${day}T12:00:00`, amount, income, accountId: cashId(member.privateId) };
      const fields = { ...facts, ...categoryFields(member.money, category), userCreated: true };
      // The id has both category and day, since rent and groceries can fall on the same day.
      takeIn(member, 'member', [
        transaction(`For ${String(category)}`, { id: `${String(category)} ${day}`, ...fields }),
      ]);
    };
    // The current month is included, as its rent and pay may already have come in the month
    // before.
    for (const first of [-4, -3, -2, -1, 0].map((months) => shiftMonths(month, months))) {
      // This puts two rents in some months and none in others. May 1, 2027 is a Saturday, so its
      // rent is paid on April 30, after that of April 1, and May has none.
      enter(isWeekend(first) ? fridayUpTo(first) : first, 1_400, rent);
      enter(first, 200, necessary.groceries);
      // Nine days before the first is in the month before, so a calendar month has groceries of
      // 200 + 200 = 400.
      enter(shiftDays(first, -9), 200, necessary.groceries);
      // The pay for a month comes on the last Friday of the month before.
      enter(fridayUpTo(shiftDays(first, -1)), 3_000, roles.income, true);
    }
    draftAmounts(member);
    const { earned, budgeted } = budgetMonth(member, month.slice(0, 7), 'BY_CATEGORY');
    // Expected are 3,000 of pay and 1,400 + 400 = 1,800 of expenses, in cents. The month is part
    // of the comparison only so that a failure tells which one it was.
    expect([month, earned.budgeted, budgeted]).toEqual([month, 300_000, 180_000]);
  }
});

test('a draft has the stated income of somebody who only enters what they spend, and some interest', () => {
  const { sums } = begin();
  // The entries have no income but 0.42 a month, so the result is what the member has stated, not
  // what was entered.
  expect(sums('2026-12').budgetedIncome).toBe(3_638);
});

test('a draft has no amount for a hidden category, except for the rent', () => {
  const member = start('2026-12-24');
  // Sets the flag on each category, so exactly these two are hidden, whatever the sample data had.
  for (const category of member.money.categories)
    category.isHidden = ['Home', 'Groceries'].includes(category.userCategoryName);
  draftAmounts(member);
  const { lines } = budgetMonth(member, '2026-12', 'BY_CATEGORY');
  const hidden = lines.filter(({ category }) => category.isHidden);
  // The first is the line of the home, which keeps 980 for the rent. Groceries have a line too,
  // but with 0.
  expect(hidden.map(({ budgeted }) => budgeted / 100)).toEqual([980, 0]);
});

test('a draft has the last 30 days of somebody who has stated nothing and has no full month', () => {
  start('2027-01-20', ['empty']);
  const member = memberNamed('light');
  const enter = (day: string, amount: number, category: number, income = false): void => {
    const facts = {
      id: day,
      transactionDatetime: `${day}T12:00:00`,
      amount,
      income,
      accountId: cashId(member.privateId),
    };
    takeIn(member, 'member', [
      transaction(day, { ...facts, userCreated: true, ...categoryFields(member.money, category) }),
    ]);
  };
  // All three entries are from January, which isn't over on the 20th, but they lie within the last
  // 30 days.
  enter('2027-01-02', 900, rent);
  enter('2027-01-15', 80, necessary.groceries);
  enter('2027-01-19', 2_100, roles.income, true);
  draftAmounts(member);
  const { earned, budgeted } = budgetMonth(member, '2027-01', 'BY_CATEGORY');
  // They count in full, in cents: 2,100 of income, and 900 + 80 = 980 of expenses.
  expect([earned.budgeted, budgeted]).toEqual([210_000, 98_000]);
});

// The last value tells whether the budget is still an untouched draft when the transactions
// arrive. Clearing it counts as a decision of the member, just like setting an amount.
for (const [what, change, is_made_again] of [
  ['is made again', () => undefined, true],
  ['stays if the member has changed an amount', (member) => setAmount(member, '2027-01', income, 4_000), false],
  ['stays if the member has cleared it', clearAmounts, false],
] satisfies [string, (member: Member) => void, boolean][])
  test(`when a linked account brings its first transactions, a draft ${what}`, () => {
    const member = startUnlinked();
    goTo(member, '2027-01-20');
    const ask = askAs(member);
    const amounts = () => ask('POST budget/month', {}).categories.map(({ amount }) => amount);
    ask('POST budget/regenerate-budget', {});
    change(member);
    const before = amounts();
    linkAndSync(member);
    // Must be read before the budget is drafted again below, which replaces the amounts in any
    // case.
    const after = amounts();
    ask('POST budget/regenerate-budget', {});
    expect(after).toEqual(is_made_again ? amounts() : before);
    // Makes sure that the two outcomes differ. Otherwise, the check above would pass even if
    // linking had no effect or always led to a new draft.
    expect(after).not.toEqual(is_made_again ? before : amounts());
    // What is spent later doesn't change it.
    goTo(member, '2027-03-02');
    // The first row, the income, is left out of the comparison.
    const [, ...others] = amounts();
    goTo(member, '2027-04-02');
    expect(amounts().slice(1)).toEqual(others);
  });

test('a draft has each purchase once after a linked account was matched with the one that has its files', () => {
  const member = startUnlinked();
  goTo(member, '2027-01-05');
  const ask = askAs(member);
  const checking = { name: 'Checking', qfLoanType: 'Bank Account', balance: 900 };
  const { id } = ask('POST budgeting/accounts', { requestId: '', ...checking });
  // Writes the bank's own transactions as a file, with expenses as negative amounts. The import
  // thus brings the same purchases that linking the account brings later.
  const lines = reported(member, 'b-lakeside-0', '2026-10-01', '2027-01-04').map(
    ({ transactionDatetime, merchantName, amount, income }) =>
      `${transactionDatetime.slice(0, 10)},${merchantName},${(income ? 1 : -1) * amount}`,
  );
  importFile(member, ['Date,Name,Amount', ...lines].join('\n'), { preview: false, account_map: { '': id } });
  ask('POST budget/regenerate-budget', {});
  const budgeted = () => ask('POST budget/month', {}).budget_summary.budgeted;
  const before = budgeted();
  linkAndSync(member);
  // Until this request, the linked account and the one kept by hand are two accounts with the same
  // purchases.
  ask('POST budgeting/accounts/matches', { matches: [{ budgetingId: 'b-lakeside-0', tradeLineLogicalId: id }] });
  // A small difference is allowed, up to a tenth. If the purchases counted twice, the budget would
  // grow by far more.
  expect(Math.abs(budgeted() - before)).toBeLessThan(before / 10);
});
