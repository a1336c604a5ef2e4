/*
 * Checks what deleting, renaming and retyping categories does to budgets, transactions, rules,
 * cards and buckets, and how search and recurring payments behave. The tests call begin first,
 * then work through the service's calls by name, mostly reading a value, making a change and
 * reading it again with a small local function. A refused call comes back as an object with an
 * error and a message instead of being thrown, so a test can compare it or simply carry on.
 */
import { expect, test } from '@playwright/test';
import type { WidgetSettings } from '../../contract/dashboard.ts';
import { start } from '../sample/test-steps.ts';
import { askAs, memberNamed } from './ask-as.ts';
import './index.ts';

const [groceries, restaurants, coffee] = [2_000_003_000, 2_000_004_000, 2_000_004_001];

function begin() {
  const ask = askAs(start('2026-12-24'));
  // Puts main categories and their subcategories in one flat list. A main category stands before
  // its own subcategories, so it is the one found if they share a name.
  const categories = ask('GET budgeting/categories/auto-complete-list').flatMap((main) => [main, ...main.group]);
  // An unknown name gives 0 instead of an exception, so a misspelt name surfaces later, as a
  // refusal or a failed expectation.
  const idOf = (name: string) =>
    categories.find(({ userCategoryName }) => userCategoryName === name)?.userCategoryId ?? 0;
  // Leaving out mappedCategoryId deletes without a target, which is refused while transactions
  // still need one.
  const remove = (id: number, mappedCategoryId?: number) =>
    ask('POST budgeting/categories/delete/:id', { mappedCategoryId }, { id: String(id) });
  return { ask, idOf, remove };
}

test('the budget of a deleted category moves with its transactions, and the total stays', () => {
  const { ask, remove } = begin();
  const budget = () => {
    const { categories, budget_summary } = ask('POST budget/month', { yearMonth: '2026-12' });
    const amounts = categories.map(({ userCategoryId, amount }) => [userCategoryId, amount]);
    // One object holds the total and the amounts by category id, so a single match can check both.
    return { total: budget_summary.budgeted, ...Object.fromEntries(amounts) } as Record<string, number>;
  };
  const before = budget();
  remove(restaurants, groceries);
  // If groceries had 400 and restaurants 150, groceries must now have 550. A category without an
  // amount counts as 0.
  expect(budget()).toMatchObject({
    total: before['total'],
    [groceries]: (before[groceries] ?? 0) + (before[restaurants] ?? 0),
  });
});

test('the usual priority follows the category, also in a part and once the category is deleted', () => {
  const { ask, remove } = begin();
  const [purchase] = ask('POST budgetingsearch/filter', { parentCategories: [restaurants] }).transactions;
  const { id = '', amount = 0, userDisplayMerchantName = '' } = purchase ?? {};
  const part = { userDisplayMerchantName, userSubcategoryId: restaurants, amount: 1 };
  // Calculated in whole cents, because both parts must add up to the purchase: 45.10 becomes 4510
  // - 100 = 4410, so 44.10.
  const rest = { ...part, userSubcategoryId: groceries, amount: Math.round(amount * 100 - 100) / 100 };
  ask('POST budgeting/transactions/:id/split', { requestId: '', parts: [part, rest] }, { id });
  const priorities = () =>
    ask('GET budgeting/transactions/:id/split', {}, { id }).children.map(({ priority }) => priority);
  // The order is that of the parts in the request: the restaurant part first, then the groceries.
  expect(priorities()).toEqual(['NICE_TO_HAVE', 'MUST_HAVE']);
  remove(restaurants, groceries);
  // The split itself wasn't touched again; only the category of the first part was replaced, and
  // its priority has to follow.
  expect(priorities()).toEqual(['MUST_HAVE', 'MUST_HAVE']);
});

test('what was budgeted for a deleted category isn’t expected as income', () => {
  const { ask, idOf, remove } = begin();
  const expected = () => ask('POST budget/month', { yearMonth: '2026-12' }).budget_summary.budgetedIncome;
  const before = expected();
  // The target is a category for income. Moving the restaurant budget there as it is would raise
  // the expected income.
  remove(restaurants, idOf('Paycheck'));
  expect(expected()).toBe(before);
});

test('“Income” can’t be renamed or deleted, but its subcategories can', () => {
  const { ask, idOf, remove } = begin();
  const [income, jobs] = [idOf('Income'), idOf('Side Jobs')];
  // The main category is the same in both uses. With the id of “Income” as the subcategory too,
  // the call is about “Income” itself.
  const rename = (userSubcategoryId: number) =>
    ask('POST budget/set-name', { userCategoryId: income, userSubcategoryId, name: 'Tutoring' });
  // Array items run from left to right, so the subcategory is renamed first and then deleted.
  expect([rename(jobs), remove(jobs)]).toEqual([{}, {}]);
  const refused = expect.objectContaining({ error: true }) as unknown;
  // A valid target is given, so the refusal can't be due to a missing one.
  expect([rename(income), remove(income, groceries)]).toEqual([refused, refused]);
});

test('if a category gets another type, expected income doesn’t become planned spending', () => {
  const { ask } = begin();
  const month = () => ask('POST budget/month', { yearMonth: '2026-12' });
  const before = month().leftover;
  ask('POST budget/add-category', {
    requestId: '1',
    userCategoryName: 'Flat',
    yearMonth: '2026-12',
    amount: 300,
    income: true,
  });
  const id = String(month().categories.find((row) => row.userCategoryName === 'Flat')?.userCategoryId);
  // Changes the type and returns how far the money left over is from what it was before the
  // category existed.
  const left = (income: boolean, mixed: boolean): number => {
    ask('POST budgeting/categories/update/:id', { icon: 'house', iconColor: 'neutral', income, mixed }, { id });
    return month().leftover - before;
  };
  // The amount starts as 30000 cents of income. The first call changes nothing, the second turns
  // it to -30000, which a mixed category may hold, and the third turns it back, so 300 stay each
  // time. The last call turns it to -30000 again, but a category that is only for spending can't
  // go below 0, so the amount is dropped and the difference is 0.
  expect([left(true, false), left(false, true), left(true, false), left(false, false)]).toEqual([300, 300, 300, 0]);
});

test('cards about a deleted category are about its target from then on', () => {
  const { ask, remove } = begin();
  const dashboardName = 'user_Mine';
  const card = (parentCategoryIds: number[]) => ({
    type: '#SPENDING_LATEST' as const,
    sett: { name: '', width: 'NORMAL', parentCategoryIds } satisfies WidgetSettings,
  });
  const widgets = [card([restaurants]), card([groceries, restaurants])];
  ask('POST widgets/dashboardsettings', { dashboardName, live: false, widgets, customizationOptions: null });
  const chosen = () =>
    ask('GET widgets/dashboardsettings/:name', {}, { name: dashboardName }).widgets.map(
      ({ sett }) => sett.parentCategoryIds,
    );
  remove(coffee, groceries);
  // Neither card names the deleted subcategory, so both stay as they were.
  expect(chosen()).toEqual([[restaurants], [groceries, restaurants]]);
  remove(restaurants, groceries);
  // In the second card, replacing restaurants gives groceries twice; the list must hold it once.
  expect(chosen()).toEqual([[groceries], [groceries]]);
});

test('a card about a category that ends without a target has neither its name nor its goal any longer', () => {
  const { ask, idOf, remove } = begin();
  const dashboardName = 'user_Mine';
  const sett = { name: 'School', customName: true, goalAmount: 50, parentCategoryIds: [idOf('Education')] };
  const widgets = [{ type: '#SPENDING_TIME' as const, sett }];
  ask('POST widgets/dashboardsettings', { dashboardName, live: false, widgets, customizationOptions: null });
  // This works without a target only as long as no unsplit transaction is in the category.
  remove(idOf('Education'));
  const [card] = ask('GET widgets/dashboardsettings/:name', {}, { name: dashboardName }).widgets;
  // Passes if the goal is gone or has another value than 50.
  expect(card?.sett).toEqual(expect.not.objectContaining({ goalAmount: 50 }));
  // The name goes back to the standard one even though the card was saved with customName, since
  // it described a category that is gone.
  expect(card?.sett).toMatchObject({ name: 'Spending over time', parentCategoryIds: [] });
});

test('a bucket can be deleted once its last category is', () => {
  const { ask, idOf, remove } = begin();
  ask('POST budget/set-budgeting-setting', { budgetingMode: 'BY_BUCKET' });
  ask('POST budget/add-bucket', { requestId: '', name: 'Fun', yearMonth: '2026-12', amount: 300 });
  const bucket = () =>
    ask('POST budget/month', {}).categories.find(({ userCategoryName }) => userCategoryName === 'Fun')?.userCategoryId;
  const bucketId = bucket() ?? 0;
  ask('POST budget/assign-category-to-bucket', { bucketId, userCategoryId: idOf('Travel') });
  // This attempt has to fail because a category is still in the bucket. The refusal isn't thrown,
  // so the next line can check that the bucket is still there.
  ask('POST budget/delete-bucket', { bucketId });
  expect(bucket()).toBe(bucketId);
  remove(idOf('Travel'), groceries);
  ask('POST budget/delete-bucket', { bucketId });
  expect(bucket()).toBeUndefined();
});

test('a category can be deleted without a target if only the whole of a split purchase is left in it', () => {
  const { ask, idOf, remove } = begin();
  const doctor = idOf('Doctor');
  const { transactions } = ask('POST budgetingsearch/filter', { categories: [doctor] });
  // The purchases are still whole here, so they need a target.
  expect(remove(doctor)).toMatchObject({ error: true });
  // Both parts go to another category. What stays behind is the whole of the purchase, which is
  // marked as split and no longer counts as use of the category.
  for (const { id, amount, userDisplayMerchantName } of transactions) {
    const part = { userDisplayMerchantName, userSubcategoryId: idOf('Pharmacy') };
    const parts = [
      { ...part, amount: 1 },
      { ...part, amount: Math.round((amount - 1) * 100) / 100 },
    ];
    ask('POST budgeting/transactions/:id/split', { requestId: id, parts }, { id });
  }
  expect(remove(doctor)).toEqual({});
});

test('a deleted rule doesn’t bring back a category that was deleted since', () => {
  const { ask, idOf, remove } = begin();
  const doctor = idOf('Doctor');
  // The defaults keep the destructuring from throwing if nothing is found; the test would then
  // fail at its expectations.
  const [{ id = '', qfDisplayMerchantName = '' } = {}] = ask('POST budgetingsearch/filter', {
    categories: [doctor],
  }).transactions;
  const visit = () => ask('GET budgeting/transactions/:id', {}, { id });
  const rule = ask('POST budgeting/rules', {
    requestId: '',
    qfDisplayMerchantName,
    userDisplayMerchantName: qfDisplayMerchantName,
    userSubcategoryId: idOf('Pharmacy'),
    labels: [],
    ignored: false,
    subscription: false,
    applyToAllUnmodified: true,
    applyToAllModified: true,
    transactionIds: [],
  });
  // Proves that the rule took hold. Without this, the check at the end could pass although the
  // rule had never moved the purchase.
  expect(visit().userSubcategoryId).toBe(idOf('Pharmacy'));
  // The purchase is in another category now, but the one it had before the rule still has to be
  // replaced, because deleting the rule brings it back.
  remove(doctor, groceries);
  ask('DELETE budgeting/rules/:id', {}, { id: String(rule.id) });
  expect(visit()).toMatchObject({ userSubcategoryId: groceries, userCategoryId: groceries });
});

test('somebody new has neither hidden nor deleted a category', () => {
  // Called only for the state it sets up; the question is asked as another member.
  begin();
  const categories = askAs(memberNamed('unfinished'))('GET budgeting/categories/auto-complete-list');
  expect(categories.filter(({ isHidden, isDeleted }) => isHidden || isDeleted)).toEqual([]);
});

test('amounts are found as the app shows them, and as they are typed', () => {
  const { ask } = begin();
  const found = (searchText: string) => ask('POST budgetingsearch/filter', { searchText }).transactions.length;
  // Keeps the next line meaningful: if nothing were found, 0 would equal 0 there.
  expect(found('980.00')).toBeGreaterThan(0);
  // The dollar sign and the thousands comma mustn't matter, nor missing cents.
  expect([found('$980'), found('$1,280')]).toEqual([found('980.00'), found('1280')]);
});

test('a renamed purchase is found by both names', () => {
  const { ask } = begin();
  const found = (searchText: string) => ask('POST budgetingsearch/filter', { searchText }).transactions;
  const [{ id = '' } = {}] = found('lumen cinema');
  ask('POST budgeting/transactions/:id', { userDisplayMerchantName: 'Film night' }, { id });
  // The new name and the earlier one both have to lead to the same purchase.
  expect([found('film night')[0]?.id, found('lumen cinema')[0]?.id]).toEqual([id, id]);
});

test('a payment that isn’t recurring any more ends the schedule of its merchant’s rule, which stays', () => {
  const { ask, idOf } = begin();
  const [{ id = '' } = {}] = ask('POST budgetingsearch/filter', { searchText: 'lantern' }).transactions;
  const travel = idOf('Travel');
  // Changes two things on one payment. Only the end of the subscription may reach the rule; the
  // category belongs to this payment alone.
  ask('POST budgeting/transactions/:id', { subscription: false, userSubcategoryId: travel }, { id });
  const [rule] = ask('GET budgeting/rules').filter(({ qfDisplayMerchantName: name }) => name === 'Lantern Streaming');
  expect(rule).toMatchObject({ subscription: false, userSubcategoryId: idOf('Streaming') });
  const [changed, ...others] = ask('POST budgetingsearch/filter', { searchText: 'lantern' }).transactions;
  expect(changed).toMatchObject({ subscription: false, userSubcategoryId: travel });
  // The remaining payments to the merchant lose their mark as well, not just the edited one.
  expect(others.some(({ subscription }) => subscription)).toBe(false);
});

test('a subscription that is paid for a year from a start date on is due a year later, and costs as much again', () => {
  const { ask, idOf } = begin();
  const [rule] = ask('GET budgeting/rules').filter(({ qfDisplayMerchantName: name }) => name === 'Lantern Streaming');
  const paid = { amount: 150, transactionDatetime: '2026-12-24T23:59:59', accountId: 'b10427-checking', income: false };
  const sorted = { userDisplayMerchantName: 'Lantern Streaming', userSubcategoryId: idOf('Streaming'), labels: [] };
  // Recorded before the schedule changes, because the request below names no amount: the expected
  // 150 is what this payment cost.
  ask('POST budgeting/transactions', { requestId: '', ...paid, ...sorted, note: '' });
  const changed = ask(
    'POST budgeting/rules/:id',
    { subscriptionFrequency: 'YEARLY', startDate: '2026-12-24' },
    { id: String(rule?.id) },
  );
  expect(changed).toMatchObject({ subscriptionNextPaymentDate: '2027-12-25', subscriptionAmount: 150 });
});

test('a renamed category is still compared with what others spend on it', () => {
  const { ask } = begin();
  ask('POST budget/set-name', { userCategoryId: restaurants, name: 'Eating out' });
  const { habits } = ask('POST spending-trimmer/data', {});
  // The habit has to be recognised by the category's id, as its name no longer is the usual one.
  expect(habits.map(({ name }) => name)).toContain('Eating out');
});

test('a schedule without a possible day is refused', () => {
  const { ask } = begin();
  // A weekly schedule needs a day of the week, but this gives a date.
  const data = { subscription: true, subscriptionFrequency: 'WEEKLY', subscriptionWeekDay: '2026-11-16' } as const;
  expect(ask('POST budgeting/rules/:id', data, { id: '2' })).toMatchObject({ message: 'Choose a day of the week.' });
});
