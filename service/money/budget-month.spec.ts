/*
 * Puts a sample member through the budget operations, then reads the outcome back with
 * `budgetMonth`. Each test gets its own member from `start`, which comes first and sets the day to
 * 2026-12-21, so December is the current month, November is over and 2027 lies ahead. The
 * operations change that member in place, and `budgetMonth` computes its result anew on each call.
 * That is why the small reading helpers can be called before and after a change. Amounts go in as
 * dollars and come out as cents.
 */
import { expect, test } from '@playwright/test';
import { necessary } from '../../contract/categories.ts';
import { setExpenses, setIncome } from '../figures/household.ts';
import type { Rule } from '../records/money-records.ts';
import { transaction } from '../records/money-transaction.ts';
import { start } from '../sample/test-steps.ts';
import { clearAmounts, moveAmounts, setAmount } from './budget-amounts.ts';
import { addBucket, assign, beginBuckets, bucketOf } from './budget-buckets.ts';
import { draftAmounts, spreadAmounts } from './budget-draft.ts';
import { budgetMonth } from './budget-month.ts';
import { takeIn } from './intake.ts';
import { changeRule, deleteRule } from './rules.ts';

test('an amount for a subcategory adds to its category, and an amount for the category replaces them', () => {
  const member = start('2026-12-21');
  const home = { userCategoryId: 2_000_002_000 };
  const budgeted = (of: string) => budgetMonth(member, of).lines[0]?.budgeted;
  setAmount(member, '2026-12', { ...home, userSubcategoryId: 2_000_002_001 }, 80);
  expect(budgeted('2026-12')).toBe(150_000);
  setAmount(member, '2027-01', home, 900.5);
  // An amount applies from its month until a newer one. December is November's 142,000 plus 8,000
  // for the subcategory. February has no entry here and takes January's 90,050, without the
  // earlier 150,000 on top.
  expect([budgeted('2026-11'), budgeted('2026-12'), budgeted('2027-02')]).toEqual([142_000, 150_000, 90_050]);
  // Refused in turn: a month that is over, a negative amount, an amount that isn't a number, and
  // text that isn't a month.
  for (const [at, amount] of [
    ['2026-11', 1],
    ['2026-12', -1],
    ['2026-12', NaN],
    ['soon', 1],
  ] as const)
    expect(() => setAmount(member, at, home, amount)).toThrow();
});

test('new amounts are the average of the last three months, and past months stay as they are', () => {
  const member = start('2026-12-21');
  const before = ['2026-09', '2026-10', '2026-11'].map((past_month) => budgetMonth(member, past_month));
  draftAmounts(member);
  const { lines, budgeted } = budgetMonth(member, '2026-12');
  const average = before.reduce((sum, budget) => sum + budget.actual, 0) / 3;
  // The margin is one dollar (100 cents) for each line, so rounding line by line can't fail the
  // test.
  expect(Math.abs(budgeted - average)).toBeLessThan(lines.length * 100);
  expect(budgetMonth(member, '2026-11')).toEqual(before[2]);
});

test('without a past month, the draft is made of what the member entered and of the payments in the report', () => {
  const member = start('2026-12-21', ['empty']);
  setIncome(member, 62_000);
  setExpenses(member, 2_400);
  draftAmounts(member);
  const { earned, budgeted, lines } = budgetMonth(member, '2026-12');
  // Income is entered per year and expenses per month: 387,500 cents a month is 46,500 dollars a
  // year, three quarters of 62,000.
  expect([earned.budgeted, budgeted]).toEqual([387_500, 240_000]);
  const amounts = Object.fromEntries(lines.map((line) => [line.category.userCategoryName, line.budgeted]));
  // The mortgage is $980. Electricity and the like come on top of it.
  expect(amounts['Home']).toBe(110_300);
  expect(amounts['Groceries']).toBeGreaterThan(amounts['Entertainment'] ?? 0);

  // The mortgage stays, and everything else goes to the categories that are still shown.
  for (const category of member.money.categories)
    category.isHidden = ['Home', 'Travel'].includes(category.userCategoryName);
  // The second draft has to replace the first. If they added up, the total below would be 480,000.
  draftAmounts(member);
  const hidden = budgetMonth(member, '2026-12');
  expect(hidden.budgeted).toBe(240_000);
  // Home drops from 110,300 to the mortgage alone, so its other 12,300 moves to visible
  // categories. Travel keeps nothing.
  expect(hidden.lines.filter((line) => line.category.isHidden).map((line) => line.budgeted)).toEqual([98_000, 0]);
});

test('pay that the member has stated and already received is in the draft once', () => {
  const member = start('2026-12-21', ['empty']);
  setIncome(member, 58_200);
  const pay = { id: 'pay', transactionDatetime: '2026-12-08T12:00:00', amount: 4_850, income: true, accountId: '' };
  const paycheck = 2_000_001_001;
  takeIn(member, 'file', [transaction('Acme Payroll', { ...pay, userSubcategoryId: paycheck })]);
  draftAmounts(member);
  // The result is less than the single payment of 485,000 cents, so that payment was not added to
  // the stated income.
  expect(budgetMonth(member, '2026-12').earned.budgeted).toBe(363_800);
});

test('the category that takes over transactions also gets their budget, in all months', () => {
  const member = start('2026-12-21');
  const [groceries, entertainment] = [2_000_003_000, 2_000_006_000];
  const budgeted = (category: number) =>
    ['2026-11', '2026-12', '2027-02'].map(
      (of) => budgetMonth(member, of).lines.find((line) => line.category.userCategoryId === category)?.budgeted ?? 0,
    );
  // Gives a later month its own amount, so the move has to deal with more than the amount that
  // applies now.
  setAmount(member, '2027-02', { userCategoryId: entertainment }, 200);
  const [before, more] = [budgeted(groceries), budgeted(entertainment)];
  moveAmounts(member, [entertainment], groceries);
  expect(budgeted(groceries)).toEqual(before.map((cents, i) => cents + (more[i] ?? 0)));
  // November is among these months: unlike a draft, this move also reaches months that are over.
  expect(budgeted(entertainment)).toEqual([0, 0, 0]);
});

test('a category that another device has deleted gets no amount', () => {
  const member = start('2026-12-21');
  const entertainment = { userCategoryId: 2_000_006_000 };
  const [gone] = member.money.categories.filter(({ userCategoryId: id }) => id === entertainment.userCategoryId);
  // `filter` returns the member's own record, not a copy, so this marks the category as deleted
  // for the calls below.
  Object.assign(gone ?? {}, { isDeleted: true });
  expect(() => setAmount(member, '2026-12', entertainment, 200)).toThrow('no longer exists');
  // Zero is still accepted for a deleted category. The test passes if this call doesn't throw.
  setAmount(member, '2026-12', entertainment, 0);
});

test('buckets follow their categories, also after amounts were calculated', () => {
  const member = start('2026-12-21');
  beginBuckets(member);
  draftAmounts(member);
  const budgeted = () => budgetMonth(member, '2026-12', 'BY_BUCKET').budgeted;
  const before = budgeted();
  assign(member, 2_000_006_000, addBucket(member, 'Fun').id);
  // A bucket without its own amount shows the sum of its categories. If the draft stored amounts
  // for buckets, the old bucket would keep Entertainment's share while the new one added it again.
  expect(budgeted()).toBe(before);
});

test('a merchant that was moved to another bucket stays there, whatever a rule calls it', () => {
  const member = start('2026-12-21');
  beginBuckets(member);
  const [must, nice] = member.money.plan.buckets.map(({ id }) => id);
  const spent = () => budgetMonth(member, '2026-12', 'BY_BUCKET').lines[0]?.actual;
  const merchant = 'Harbor Coffee';
  member.money.plan.moves = [{ month: '2026-12', merchant, from: nice ?? 0, to: must ?? 0 }];
  const before = spent();
  const rule = member.money.rules.find((known) => known.qfDisplayMerchantName === merchant) as Rule;
  // The move is stored under the old merchant name. If it no longer matched after the renaming,
  // this spending would go back to the bucket of its category.
  changeRule(member, rule, { ...rule, userDisplayMerchantName: 'Coffee', applyToAllUnmodified: true });
  expect(spent()).toBe(before);
  deleteRule(member, rule);
  expect(spent()).toBe(before);
});

test('a first budget knows what everybody must have', () => {
  const member = start('2026-12-21', ['empty']);
  beginBuckets(member);
  expect(bucketOf(member, necessary.home, '2026-12')?.name).toBe('Must have');
});

test('a new goal keeps its monthly amount when amounts are calculated, and loses it in a reset', () => {
  const member = start('2026-12-21');
  const { goals } = member.money;
  const monthly = { goalType: 'INDEFINITE_GOAL', goalAmount: 80, startDate: '2026-12-20' } as const;
  // `monthly` and `id` come after the copied goal so that they override its values. `planned`
  // reads the last part, hence the push to the end.
  goals.push({ ...(goals.find(({ accountId }) => accountId) as (typeof goals)[0]), ...monthly, id: 99 });
  const planned = () => budgetMonth(member, '2026-12').goals.parts.at(-1)?.budgeted;
  draftAmounts(member);
  expect(planned()).toBe(8_000);
  clearAmounts(member);
  // Removing the stored amount would not be enough, because `goalsLine` would then fall back to
  // the goal's 8,000. A stored 0 does count, since `??` only passes over null and undefined.
  expect(planned()).toBe(0);
});

test('changing to a budget by subcategory keeps the totals', () => {
  const member = start('2026-12-21');
  const before = budgetMonth(member, '2026-12');
  spreadAmounts(member);
  const { lines, income } = budgetMonth(member, '2026-12');
  expect([...income, ...lines].map((line) => line.budgeted)).toEqual(
    [...before.income, ...before.lines].map((line) => line.budgeted),
  );
  // Equal totals would also result if nothing had been spread, so this checks that a subcategory
  // holds its own amount.
  expect(lines[0]?.parts.find(({ name }) => name === 'Mortgage')?.budgeted).toBe(98_000);
});
