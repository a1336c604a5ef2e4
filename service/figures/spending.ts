import { fullMonths, type Period } from '../../contract/periods.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { centsOf, sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { roles } from '../seed/money-categories.ts';
import type { Holder } from '../seed/money-records.ts';
import { accountsOf } from './account.ts';

export const dayOf = ({ transactionDatetime }: TransactionRecord): string => transactionDatetime.slice(0, 10);

/** Planned for a day after today. It counts once its day has come. */
export const isUpcoming = (one: TransactionRecord): boolean => dayOf(one) > dayFromNow(0);

export const inPeriod = (holder: Holder, { from, to }: Period): TransactionRecord[] =>
  holder.money.transactions.filter((one) => dayOf(one) >= from && dayOf(one) <= to);

/** The month of a day up to that day. */
export const monthUpTo = (day = dayFromNow(0)): Period => ({ from: `${day.slice(0, 7)}-01`, to: day });

/** The ids of the cards whose purchases are known, so that paying them isn't spending again. */
export const linkedCards = (holder: Holder): Set<string> =>
  new Set(accountsOf(holder).flatMap(({ Key, budgetingId }) => (Key === 'credit-card' && budgetingId) || []));

/** Neither moves between the member's own accounts nor what is kept out on purpose. */
export function counts(holder: Holder): (one: TransactionRecord) => boolean {
  const cards = linkedCards(holder);
  return (one) =>
    !one.ignored &&
    !one.virtualTransfer &&
    !one.isSplit &&
    !one.isInvestment &&
    one.userCategoryId !== roles.transfer &&
    !(one.accountIdTo && cards.has(one.accountIdTo));
}

/** Whether it is in a category of income. */
export function isEarned({ money }: Holder): (one: TransactionRecord) => boolean {
  const ids = new Set(money.categories.flatMap((one) => (one.income ? one.userCategoryId : [])));
  return ({ userCategoryId }) => ids.has(userCategoryId);
}

/** What was spent in a period; what came back is in it as an amount below 0. */
export function expenses(holder: Holder, period: Period): TransactionRecord[] {
  const [counted, earned] = [counts(holder), isEarned(holder)];
  return inPeriod(holder, period).filter((one) => !earned(one) && counted(one));
}

/** Signed, as spending sees it: a refund counts against it. */
export const spent = ({ amount, income }: TransactionRecord): number => (income ? -1 : 1) * centsOf(amount);

export const spending = (holder: Holder, period: Period): number => sum(expenses(holder, period), spent);

export const income = (holder: Holder, period: Period): number => sums(holder, inPeriod(holder, period)).income;

/** The name of what was on the account when a goal began. */
export const startingBalance = 'Starting Balance';

/** Whether it was put aside for a goal, or taken from it. What was there before doesn't count, nor what the member ignores. */
export const isSaved = (one: TransactionRecord): boolean =>
  one.goalId !== undefined && !one.ignored && one.userDisplayMerchantName !== startingBalance;

/** What any transactions come to. Savings are what was put aside for goals, less what was taken from them. */
export function sums(
  holder: Holder,
  transactions: TransactionRecord[],
): Record<'income' | 'expenses' | 'savings', number> {
  const counted = transactions.filter(counts(holder));
  const earned = isEarned(holder);
  const saved = transactions.filter(isSaved);
  return {
    income: -sum(counted.filter(earned), spent),
    expenses: sum(
      counted.filter((one) => !earned(one)),
      spent,
    ),
    savings: sum(saved, (one) => (one.isAddToGoal ? 1 : -1) * centsOf(one.amount)),
  };
}

/**
 * The day of the first transaction that counts. Nothing is known of the days before it, so they aren't part of an
 * average or a comparison. It is today for members without transactions.
 */
export const firstDay = (holder: Holder, test = counts(holder)): string =>
  holder.money.transactions.reduce((day, one) => (dayOf(one) < day && test(one) ? dayOf(one) : day), dayFromNow(0));

/** The months that the usual one is made of: the last three that are over, as far as anything is known of them. */
export function usualMonths(holder: Holder): Period[] {
  const first = firstDay(holder);
  return fullMonths(3, dayFromNow(0)).filter(({ to }) => to >= first);
}

/** What a usual month costs; null for members who have no full month yet. */
export function usualSpending(holder: Holder): number | null {
  const months = usualMonths(holder);
  return months.length ? Math.round(sum(months, (month) => spending(holder, month)) / months.length) : null;
}

/** The sums by whatever `keys` finds in a transaction, the largest first. One with two labels counts for both. */
export function totals(
  transactions: TransactionRecord[],
  keys: (one: TransactionRecord) => string[],
): Map<string, number> {
  const found = new Map<string, number>();
  for (const one of transactions) for (const key of keys(one)) found.set(key, (found.get(key) ?? 0) + spent(one));
  return new Map([...found].sort(([, a], [, b]) => b - a));
}
