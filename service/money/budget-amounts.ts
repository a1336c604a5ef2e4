import type { BudgetTarget } from '../../contract/budget.ts';
import type { CategoryRecord } from '../../contract/categories.ts';
import { shiftDays } from '../../contract/days.ts';
import { highestAmount, sum } from '../core/cents.ts';
import { refuse } from '../core/errors.ts';
import { accountId, accountsOf } from '../figures/account.ts';
import { isRepaid } from '../figures/balances.ts';
import { goalsRow, roles } from '../records/money-categories.ts';
import type { BudgetAmount, Goal } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { isBucket } from './budget-buckets.ts';
import { amountsIn, everything, keyOf, monthlyOf, thisMonth } from './budget-month.ts';
import { isSavings, wasReached } from './goals.ts';

/** Stores an amount. It replaces an earlier one for the same part of the budget and the same month. */
export function put({ money }: Member, amount: BudgetAmount): void {
  const same = (other: BudgetAmount) => other.month === amount.month && keyOf(other) === keyOf(amount);
  money.budget = [...money.budget.filter((amount) => !same(amount)), amount];
}

export const idsIn = (category?: Pick<CategoryRecord, 'group'>): number[] =>
  (category?.group ?? []).map(({ userCategoryId }) => userCategoryId);

/**
 * Returns the later months in which any of these parts has an amount of its own. They keep all amounts of these parts,
 * whatever changes before them.
 */
export function keepLater(member: Member, month: string, parts: number[]): string[] {
  const { budget } = member.money;
  const own = budget.filter((amount) => amount.month > month && parts.includes(amount.category));
  const months = [...new Set(own.map((amount) => amount.month))];
  for (const later of months) {
    const held = amountsIn(budget, later);
    for (const category of parts) put(member, { category, cents: 0, ...held.get(keyOf({ category })), month: later });
  }
  return months;
}

/** Sets an amount that the member has chosen. From then on, the budget is no longer a draft. */
export function setAmount(member: Member, month: string, target: BudgetTarget, amount: number): void {
  if (!/^\d{4}-(0[1-9]|1[0-2])$/.test(month) || month < thisMonth()) refuse('A month that is over stays as it was.');
  const { userCategoryId: id = everything, userSubcategoryId: part, accountId: account, goalId } = target;
  const category = member.money.categories.find(({ userCategoryId }) => userCategoryId === id);
  // In categories with both income and expenses, a negative amount means that more income is expected.
  const lowest = category?.mixed ? -highestAmount : 0;
  if (!(amount >= lowest && amount <= highestAmount)) refuse('Enter an amount of 0 or more.');
  const cents = Math.round(amount * 100);
  member.money.plan.isDraft = false;
  if (id === goalsRow) {
    if (!member.money.goals.some((goal) => goal.id === goalId)) refuse('This goal no longer exists.');
    return put(member, { month, category: id, account: String(goalId), cents });
  }
  if (isBucket(id) && !member.money.plan.buckets.some((bucket) => bucket.id === id))
    refuse('This bucket no longer exists.');
  const chosen = part === undefined ? category : category?.group.find(({ userCategoryId }) => userCategoryId === part);
  const is_category = part !== undefined || (id !== everything && !isBucket(id));
  // A deleted category can only lose its amount.
  if (is_category && (!chosen || (chosen.isDeleted && amount))) refuse('This category no longer exists.');

  if (id === roles.debt) return put(member, { month, category: id, ...(account && { account }), cents });
  // An amount for the whole category replaces those of its subcategories.
  if (part === undefined) {
    const parts = idsIn(category);
    keepLater(member, month, parts);
    for (const part of parts)
      if (amountsIn(member.money.budget, month).get(keyOf({ category: part }))?.cents)
        put(member, { month, category: part, cents: 0 });
  }
  put(member, { month, category: part ?? id, cents });
}

/**
 * A goal's new monthly amount counts from this month on, unless the member has set another one in the budget. `before`
 * is the goal as it was.
 */
export function followGoal(member: Member, before: Goal, goal: Goal): void {
  const place = { category: goalsRow, account: String(goal.id) };
  const [start, month] = [goal.startDate.slice(0, 7), thisMonth()];
  const centsIn = (month: string): number | undefined => amountsIn(member.money.budget, month).get(keyOf(place))?.cents;
  if (!member.money.budget.length || monthlyOf(before) === monthlyOf(goal)) return;
  if (centsIn(start) === undefined) put(member, { ...place, month: start, cents: monthlyOf(before) });
  if (centsIn(month) === monthlyOf(before)) put(member, { ...place, month, cents: monthlyOf(goal) });
}

/** In a simple budget, members set one amount for all income. It belongs to the main income category. */
export function setIncomeAmount(member: Member, month: string, amount: number): void {
  setAmount(member, month, { userCategoryId: roles.income }, amount);
  for (const { userCategoryId, income } of member.money.categories)
    if (income && userCategoryId !== roles.income) setAmount(member, month, { userCategoryId }, 0);
}

/** Removes the amounts of deleted categories, repaid loans and reached goals from this month on. */
export function dropAmounts(member: Member, gone: Part[]): void {
  const month = thisMonth();
  const { money } = member;
  const keys = gone.map(keyOf);
  money.budget = money.budget.filter((amount) => amount.month <= month || !keys.includes(keyOf(amount)));
  const held = amountsIn(money.budget, month);
  for (const part of gone) if (held.get(keyOf(part))?.cents) put(member, { ...part, month, cents: 0 });
}

/** The amount of a loan or goal ends with the month in which it was repaid or reached, unless the member sets a new one. */
export function dropReached(member: Member): void {
  const month = thisMonth();
  const before = shiftDays(`${month}-01`, -1);
  const set = amountsIn(member.money.budget, month);
  const isEarlier = (part: Part): boolean => {
    const amount = set.get(keyOf(part));
    return Boolean(amount?.cents && amount.month < month);
  };
  const repaid = accountsOf(member).flatMap((loan) => {
    const part = { category: roles.debt, account: accountId(loan) };
    return isEarlier(part) && isRepaid(member, loan, before) ? part : [];
  });
  const reached = member.money.goals.flatMap((goal) => {
    const part = { category: goalsRow, account: String(goal.id) };
    return isEarlier(part) && wasReached(member, goal, before) ? part : [];
  });
  if (repaid.length || reached.length) dropAmounts(member, [...repaid, ...reached]);
}

type Part = Pick<BudgetAmount, 'category' | 'account'>;

/** Adds the amounts of some parts of the budget to those of another one, in the months that `test` accepts. */
function addTo(member: Member, part: Part, others: Part[], test: (month: string) => boolean): void {
  const { budget } = member.money;
  const keys = [part, ...others].map(keyOf);
  // An amount applies until the next one, so each month in which something changes gets its own.
  const changed = budget.filter((amount) => keys.includes(keyOf(amount)));
  const months = new Set([...changed.map(({ month }) => month), thisMonth()]);
  const amounts = [...months].map((month) => {
    const held = amountsIn(budget, month);
    const amountOf = (part: Part): BudgetAmount => ({ ...part, cents: 0, ...held.get(keyOf(part)), month });
    const [to, from] = [amountOf(part), others.map(amountOf)];
    // Below 0 is income that was expected.
    const moved = test(month) ? from.filter(({ cents }) => cents > 0) : [];
    const cents = sum(moved, (amount) => amount.cents);
    const rest = from.map((amount) => (moved.includes(amount) ? { ...amount, cents: 0 } : amount));
    return { cents, all: [{ ...to, cents: to.cents + cents }, ...rest] };
  });
  if (amounts.some(({ cents }) => cents)) for (const amount of amounts.flatMap(({ all }) => all)) put(member, amount);
}

/**
 * A category gets the amounts of those that were deleted and whose transactions it takes over. What the member wanted to
 * spend doesn't become income that they expect, nor the other way round.
 */
export function moveAmounts(member: Member, gone: number[], category: number): void {
  const earning = member.money.categories.filter(({ income }) => income).flatMap(idsIn);
  const isIncome = (id: number): boolean => earning.includes(id);
  const alike = gone.filter((id) => isIncome(id) === isIncome(category)).map((category) => ({ category }));
  addTo(member, { category }, alike, () => true);
}

/** After a debt was deleted, nobody knows whom its payments were for. The amounts of earlier months follow them. */
export function leavePayments(member: Member, account: string): void {
  addTo(member, { category: roles.debt }, [{ category: roles.debt, account }], (month) => month < thisMonth());
}

/** Clears the amounts from this month on. */
export function clearAmounts({ money }: Member): void {
  const month = thisMonth();
  money.plan.isDraft = false;
  const goals = money.goals
    .filter(isSavings)
    .map(({ id }) => ({ month, category: goalsRow, account: String(id), cents: 0 }));
  const held = amountsIn([...goals, ...money.budget], month);
  money.budget = [
    ...money.budget.filter((amount) => amount.month < month),
    ...[...held.values()].map(({ category, account }) => ({ month, category, ...(account && { account }), cents: 0 })),
  ];
}
