import type { TradelineRecord } from '../../contract/report.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { dayFromNow } from '../core/clock.ts';
import { roles } from '../seed/money-categories.ts';
import type { Asset, Holder, Point } from '../seed/money-records.ts';

/** Every figure that more than one answer holds is worked out here, in whole cents, by one function. */

const dollars = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD' });

/** An amount in a text that the app shows as it comes. */
export const showMoney = (cents: number): string => dollars.format(cents / 100);

export const centsOf = (amount: number): number => Math.round(amount * 100);
const sum = <T>(list: Iterable<T>, cents: (one: T) => number): number => {
  let total = 0;
  for (const one of list) total += cents(one);
  return total;
};

// Accounts and balances

/** Open loans of the report, and all accounts that are linked or kept by hand. */
export const accountsOf = ({ report: { accounts } }: Holder): TradelineRecord[] =>
  [accounts.other, accounts.tradelines.opened].flatMap((groups) => Object.values(groups).flat());

/** Under which its transactions and its history are found. */
export const accountId = (record: TradelineRecord): string => record.budgetingId ?? record.tradeLineLogicalId;

/** The member's own name for it comes first. */
export const nameOf = ({ tradeLineUserData, accountName }: TradelineRecord): string =>
  tradeLineUserData.accountName ?? accountName;

export const isDebt = ({ Key }: TradelineRecord): boolean => !['bank', 'cash', 'inv'].includes(Key);

/** The balance at the end of a day; before the first known one, that one: linking an account is no gain. */
function at(points: Point[] = [], day: string, today: number): number {
  if (day >= dayFromNow(0)) return today;
  return (points.findLast(([known]) => known <= day) ?? points[0])?.[1] ?? today;
}

/** An investment account is worth what lies in it, its cash included. */
export function balance(holder: Holder, record: TradelineRecord, day = dayFromNow(0)): number {
  const id = accountId(record);
  const held = holder.money.holdings.filter((one) => one.accountId === id);
  const link = record.tradeLineUserData.financialAccountUserData;
  const known = link?.budgetingBalance ?? record.currentBalance;
  const today =
    held.length && !link?.userManualBalance
      ? sum(held, ({ marketValue }) => centsOf(marketValue ?? 0))
      : centsOf(known);
  return at(holder.money.history[id], day, today);
}

/** What the member owns beside accounts, and what it was worth. */
export const valueOf = ({ money }: Holder, { id, cents }: Asset, day = dayFromNow(0)): number =>
  at(money.history[id], day, cents);

export interface Worth {
  assets: number;
  debts: number;
  total: number;
}

export function netWorth(holder: Holder, day = dayFromNow(0)): Worth {
  const records = accountsOf(holder);
  const debts = sum(records.filter(isDebt), (one) => balance(holder, one, day));
  const assets =
    sum(
      records.filter((one) => !isDebt(one)),
      (one) => balance(holder, one, day),
    ) + sum(holder.money.assets, (asset) => valueOf(holder, asset, day));
  return { assets, debts, total: assets - debts };
}

// Transactions

/** Days as "YYYY-MM-DD", both included. */
export interface Period {
  from: string;
  to: string;
}

export const dayOf = ({ transactionDatetime }: TransactionRecord): string => transactionDatetime.slice(0, 10);

export const inPeriod = (holder: Holder, { from, to }: Period): TransactionRecord[] =>
  holder.money.transactions.filter((one) => dayOf(one) >= from && dayOf(one) <= to);

/** The month of a day up to that day. */
export const monthUpTo = (day = dayFromNow(0)): Period => ({ from: `${day.slice(0, 7)}-01`, to: day });

/** Neither moves between the member's own accounts nor what is kept out on purpose. */
export function counts(holder: Holder): (one: TransactionRecord) => boolean {
  // What was bought with a linked card is known, so paying the card isn't spending again.
  const cards = new Set(accountsOf(holder).flatMap((one) => (one.Key === 'credit-card' ? accountId(one) : [])));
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

/** What any transactions come to. Savings are what was put aside for goals, less what was taken from them. */
export function sums(
  holder: Holder,
  transactions: TransactionRecord[],
): Record<'income' | 'expenses' | 'savings', number> {
  const counted = transactions.filter(counts(holder));
  const earned = isEarned(holder);
  const saved = transactions.filter((one) => one.goalId !== undefined && !one.virtualTransfer && !one.ignored);
  return {
    income: -sum(counted.filter(earned), spent),
    expenses: sum(
      counted.filter((one) => !earned(one)),
      spent,
    ),
    savings: sum(saved, (one) => (one.isAddToGoal ? 1 : -1) * centsOf(one.amount)),
  };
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
