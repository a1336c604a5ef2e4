/*
 * Builds one month's budget from the holder's saved amounts and the month's expenses. Both feed
 * the same map of lines, keyed by category and account, and the totals are summed from those lines
 * at the end. Income is taken out first and reported apart.
 */
import { dayFromNow } from './clock.ts';
import { accountId, accountsOf, expenses, income, spent } from './derive.ts';
import { roles } from './seed/money-categories.ts';
import type { BudgetAmount, Holder } from './seed/money-records.ts';

/** A category, or the payments to one account. Cents. */
export interface BudgetLine {
  category: number;
  account?: string;
  name: string;
  budgeted: number;
  actual: number;
}

export interface BudgetMonth {
  /** "YYYY-MM". */
  month: string;
  income: { budgeted: number; actual: number };
  lines: BudgetLine[];
  budgeted: number;
  actual: number;
  leftToSpend: number;
  /** Over the days that are left, today included. */
  leftToSpendPerDay: number;
}

const keyOf = (category: number, account?: string): string => `${category} ${account ?? ''}`;

/** The amounts that hold in a month. */
function amounts(all: BudgetAmount[], month: string): Map<string, BudgetAmount> {
  // Months compare as text because they are "YYYY-MM". Sorted ascending, a later entry replaces an
  // earlier one in the map: with amounts from "2026-01" and "2026-03", February still gets
  // January's.
  const known = all.filter((one) => one.month <= month).sort((a, b) => a.month.localeCompare(b.month));
  return new Map(known.map((one) => [keyOf(one.category, one.account), one]));
}

export function budgetMonth(holder: Holder, month: string): BudgetMonth {
  const today = dayFromNow(0);
  // Day 0 of the following month is the last of this one: "2026-02" gives Date.UTC(2026, 2, 0),
  // which is February 28.
  const last = new Date(Date.UTC(Number(month.slice(0, 4)), Number(month.slice(5)), 0)).getUTCDate();
  const end = `${month}-${last}`;
  const period = { from: `${month}-01`, to: today < end ? today : end };
  const set = amounts(holder.money.budget, month);
  const earned = set.get(keyOf(roles.income))?.cents ?? 0;
  // Otherwise income would become a line below and count as budgeted spending.
  set.delete(keyOf(roles.income));

  const names = new Map([
    ...holder.money.categories.map((one) => [keyOf(one.userCategoryId), one.userCategoryName] as const),
    ...accountsOf(holder).map((one) => [keyOf(roles.debt, accountId(one)), one.accountName] as const),
  ]);
  const lines = new Map<string, BudgetLine>();
  // Returns the stored object itself, so callers change the line in place. Spending without a
  // budget gets a line with 0 budgeted.
  const line = (category: number, account?: string): BudgetLine => {
    const key = keyOf(category, account);
    const made = lines.get(key) ?? {
      category,
      ...(account && { account }),
      name: names.get(key) ?? '',
      budgeted: 0,
      actual: 0,
    };
    lines.set(key, made);
    return made;
  };
  for (const { category, account, cents } of set.values()) line(category, account).budgeted = cents;
  for (const one of expenses(holder, period))
    line(one.userCategoryId, one.userCategoryId === roles.debt ? one.accountIdTo : undefined).actual += spent(one);

  const total = (field: 'budgeted' | 'actual') => [...lines.values()].reduce((sum, one) => sum + one[field], 0);
  const leftToSpend = total('budgeted') - total('actual');
  // On the 10th of a month with 30 days, 21 are left. Any other month is divided by its full
  // length.
  const days = today.startsWith(month) ? last - Number(today.slice(8)) + 1 : last;
  return {
    month,
    income: { budgeted: earned, actual: income(holder, period) },
    lines: [...lines.values()],
    budgeted: total('budgeted'),
    actual: total('actual'),
    leftToSpend,
    leftToSpendPerDay: Math.max(0, Math.floor(leftToSpend / days)),
  };
}
