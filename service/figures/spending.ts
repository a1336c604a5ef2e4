import { isRevolving } from '../../contract/account.ts';
import { shiftDays, shiftMonths, startOfMonth } from '../../contract/days.ts';
import { fullMonths, type Period } from '../../contract/periods.ts';
import type { Priority, TransactionRecord } from '../../contract/transactions.ts';
import { centsOf, sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { firstCategories, roles, usualPriorityIn } from '../records/money-categories.ts';
import type { Holder } from '../records/money-records.ts';
import { dayOf } from '../records/money-transaction.ts';
import {
  accountId,
  accountsOf,
  everyAccount,
  isDebt,
  isPaymentTo,
  isRepaid,
  lastSynced,
  paymentOf,
} from './account.ts';
import type { Payer } from './plan.ts';

export { dayOf };

/** Whether a transaction is planned for a later day. It doesn't count before that day. */
export const isUpcoming = (transaction: TransactionRecord): boolean => dayOf(transaction) > dayFromNow(0);

export const inPeriod = (holder: Holder, { from, to }: Period): TransactionRecord[] =>
  holder.money.transactions.filter((transaction) => dayOf(transaction) >= from && dayOf(transaction) <= to);

/** From the first of the month up to and including `day`. */
export const monthUpTo = (day = dayFromNow(0)): Period => ({ from: `${day.slice(0, 7)}-01`, to: day });

/** The linked credit cards, by id. */
export const linkedCards = (holder: Holder): Set<string> =>
  new Set(accountsOf(holder).flatMap(({ Key, budgetingId }) => (Key === 'credit-card' && budgetingId) || []));

/**
 * Tells whether the purchases with a card are known in the month of a day, so that paying the card isn't spending again.
 * A bank tells them since the card was linked, and a file or the member may have entered earlier ones. If the member
 * keeps the card by hand, they are only known while some are entered: a payment can be for those of the last two months.
 */
export function knowsPurchases(holder: Holder): (card: string, day: string) => boolean {
  const { history, transactions } = holder.money;
  const cards = new Map(
    accountsOf(holder).flatMap(({ Key, budgetingId: id, tradeLineUserData: { financialAccountUserData: link } }) => {
      if (Key !== 'credit-card' || !id) return [];
      // The balances of a card in the credit report begin earlier.
      const since = link?.matched ? (link.matched.since ?? link.matched.day) : (history[id]?.[0]?.[0] ?? '');
      return [[id, link?.synced ? since : null]];
    }),
  );
  const used = new Map<string, string[]>();
  const monthsOf = (card: string): string[] => {
    const months =
      used.get(card) ??
      transactions.flatMap((entry) => (entry.accountId === card && !entry.income ? startOfMonth(dayOf(entry)) : []));
    used.set(card, months);
    return months;
  };
  return (card, day) => {
    const since = cards.get(card);
    if (since === undefined) return false;
    const month = startOfMonth(day);
    if (since === null) return monthsOf(card).some((used) => used <= month && used >= shiftMonths(month, -2));
    return month >= startOfMonth(since) || month >= (monthsOf(card).at(-1) ?? '9999');
  };
}

/**
 * Whether a transaction counts as income or spending. Transfers between the member's own accounts don't, nor do
 * transactions that the member ignores, nor what a lender has received: such a payment counts where the money left. If it
 * came from another loan, or from one card to another, the member still owes it. A split transaction doesn't count because
 * its parts do.
 */
export function counts(holder: Holder): (transaction: TransactionRecord) => boolean {
  const [linked, isKnown] = [linkedCards(holder), knowsPurchases(holder)];
  const debts = everyAccount(holder).filter(isDebt);
  const loans = new Set(debts.map(accountId).filter((id) => !linked.has(id)));
  const cards = new Set(debts.filter(({ Key }) => Key === 'credit-card').map(accountId));
  const isMoved = (from: string, to: string): boolean => loans.has(from) || (cards.has(from) && cards.has(to));
  return (transaction) =>
    !transaction.ignored &&
    !transaction.virtualTransfer &&
    !transaction.isSplit &&
    !transaction.isInvestment &&
    transaction.userCategoryId !== roles.transfer &&
    !(transaction.income && transaction.userCategoryId === roles.debt) &&
    !(
      transaction.accountIdTo &&
      (isKnown(transaction.accountIdTo, dayOf(transaction)) || isMoved(transaction.accountId, transaction.accountIdTo))
    );
}

/** Whether a transaction is in one of the income categories. */
export function isEarned({ money }: Holder): (transaction: TransactionRecord) => boolean {
  const ids = new Set(money.categories.flatMap((category) => (category.income ? category.userCategoryId : [])));
  return ({ userCategoryId }) => ids.has(userCategoryId);
}

/**
 * The priority of a transaction. Money back has that of the last purchase from the merchant, so that both are in the same
 * total. Income, transfers and what lenders pay back have none.
 */
export function priorityOf(holder: Holder): (transaction: TransactionRecord) => Priority | undefined {
  const earned = isEarned(holder);
  const keyOf = ({ userDisplayMerchantName: name, userCategoryId }: TransactionRecord) => `${userCategoryId} ${name}`;
  const find = () =>
    new Map(
      holder.money.transactions.toReversed().flatMap((each) => (each.income ? [] : [[keyOf(each), each.priority]])),
    );
  let bought: ReturnType<typeof find> | undefined;
  return (transaction) => {
    const { priority, income, userCategoryId, userSubcategoryId } = transaction;
    const is_refund = income && !earned(transaction) && ![roles.transfer, roles.debt].includes(userCategoryId);
    if (priority || !is_refund) return priority;
    return (bought ??= find()).get(keyOf(transaction)) ?? usualPriorityIn(userCategoryId, userSubcategoryId);
  };
}

/** The transactions that make up the spending of a period, including refunds. */
export function expenses(holder: Holder, period: Period): TransactionRecord[] {
  const [counted, earned] = [counts(holder), isEarned(holder)];
  return inPeriod(holder, period).filter((transaction) => !earned(transaction) && counted(transaction));
}

/** The amount in cents that a transaction adds to spending. It is negative for refunds and other incoming money. */
export const spent = ({ amount, income }: TransactionRecord): number => (income ? -1 : 1) * centsOf(amount);

export const spending = (holder: Holder, period: Period): number => sum(expenses(holder, period), spent);

export const income = (holder: Holder, period: Period): number => sums(holder, inPeriod(holder, period)).income;

export const startingBalance = 'Starting Balance';

/** Whether a transaction holds what was already saved when a goal began. The member may have given it another name. */
export const isStart = ({ virtualTransfer, qfDisplayMerchantName }: TransactionRecord): boolean =>
  virtualTransfer === true && qfDisplayMerchantName === startingBalance;

/**
 * Whether a transaction put money aside for a goal or took it back. The starting balance of a goal doesn't count, nor
 * do transactions that the member ignores.
 */
export const isSaved = (transaction: TransactionRecord): boolean =>
  transaction.goalId !== undefined && !transaction.ignored && !isStart(transaction);

/** Adds up any transactions. Savings are the money that was put aside for goals, minus what was taken back. */
export function sums(
  holder: Holder,
  transactions: TransactionRecord[],
): Record<'income' | 'expenses' | 'savings', number> {
  const counted = transactions.filter(counts(holder));
  const earned = isEarned(holder);
  const saved = transactions.filter(isSaved);
  return {
    income: sum(counted.filter(earned), (transaction) => -spent(transaction)),
    expenses: sum(
      counted.filter((transaction) => !earned(transaction)),
      spent,
    ),
    savings: sum(saved, (transaction) => (transaction.isAddToGoal ? 1 : -1) * centsOf(transaction.amount)),
  };
}

/**
 * The day of the first transaction that counts. Nothing is known about the days before it, so they aren't part of an
 * average or a comparison. It is today for members without transactions.
 */
export const firstDay = (holder: Holder, test = counts(holder)): string =>
  holder.money.transactions.reduce(
    (day, transaction) => (dayOf(transaction) < day && test(transaction) ? dayOf(transaction) : day),
    dayFromNow(0),
  );

/** When a bank is linked, it reports the transactions of this many months. */
export const monthsTold = 3;

/**
 * From which day on these accounts are known, or all, as far as they are linked. If the first transaction of an account is
 * among the oldest that its bank tells, there were others before, even if a file has those of another account.
 */
export function firstTold(holder: Holder, accounts: string[] = []): string {
  const first = new Map(holder.money.transactions.map((transaction) => [transaction.accountId, dayOf(transaction)]));
  return accountsOf(holder).reduce((latest, account) => {
    const linked = account.tradeLineUserData.financialAccountUserData?.bank?.since;
    const day = first.get(accountId(account));
    const is_wanted = !accounts.length || accounts.includes(accountId(account));
    return is_wanted && linked && day && day < shiftMonths(linked, 1 - monthsTold) && day > latest ? day : latest;
  }, '');
}

/**
 * The first day of the first month that is fully known. Somebody who has joined on the 20th would seem to spend little
 * in that month. If the first transaction is in the first week, nothing is likely to be missing.
 */
export function firstFullMonth(holder: Holder, test = counts(holder)): string {
  const [first, told] = [firstDay(holder, test), firstTold(holder)];
  const day = told > first ? told : first;
  return Number(day.slice(8)) <= 7 ? startOfMonth(day) : shiftMonths(startOfMonth(day), 1);
}

/** The first day that isn't fully known yet: today or, if the banks no longer report, the day after their last one. */
export function firstOpenDay(holder: Holder & Payer): string {
  const last = lastSynced(holder);
  return last ? shiftDays(last, 1) : dayFromNow(0);
}

/**
 * Tells whether a month, given by its first day, has any transactions. What was spent in one without them isn't known:
 * the member keeps their accounts by hand, and was away.
 */
export function isKept(holder: Holder): (month: string) => boolean {
  const kept = new Set(holder.money.transactions.filter(counts(holder)).map((entry) => startOfMonth(dayOf(entry))));
  return (month) => kept.has(month);
}

/** The months of the past year that are fully known, the newest first. */
function knownMonths(holder: Holder & Payer): Period[] {
  const [first, kept] = [firstFullMonth(holder), isKept(holder)];
  return fullMonths(12, firstOpenDay(holder)).filter(({ from }) => from >= first && kept(from));
}

/**
 * The months that "a usual month" is the average of: the last three that are fully known, unless there are fewer. Pages
 * that show a longer history have the average of exactly those months that they show.
 */
export const usualMonths = (holder: Holder & Payer): Period[] => knownMonths(holder).slice(0, 3);

/**
 * The transactions above the amount `least`, unless one that is half as high was made in another month. What comes back
 * only after a year isn't part of a usual month either.
 */
function madeOnce(transactions: TransactionRecord[], least: number): TransactionRecord[] {
  const isRepeated = (transaction: TransactionRecord): boolean => {
    const [day, half] = [dayOf(transaction), transaction.amount / 2];
    const [from, to] = [shiftMonths(day, -11), shiftMonths(day, 11)];
    return transactions.some(
      (other) =>
        other.amount >= half &&
        dayOf(other) > from &&
        dayOf(other) < to &&
        startOfMonth(dayOf(other)) !== startOfMonth(day),
    );
  };
  return transactions.filter((transaction) => centsOf(transaction.amount) > least && !isRepeated(transaction));
}

/**
 * Tells whether a transaction is part of a usual month. Some are made only once: the payment that pays off a loan, a large
 * gift, or the price of something that was sold. They are more than two monthly payments of the loan, than all that is
 * spent in two months, or than all that comes in during one. Nothing that was paid to the same merchant in another month
 * of the year comes close, and no other income.
 */
export function isUsual(holder: Holder & Payer): (transaction: TransactionRecord) => boolean {
  const earned = isEarned(holder);
  const counted = holder.money.transactions.filter(counts(holder)).filter((transaction) => !isUpcoming(transaction));
  const [incomes, others] = [counted.filter(earned), counted.filter((transaction) => !earned(transaction))];
  const months = knownMonths(holder).map(({ from }) => from);
  /** The month in the middle, so that a few unusual ones change nothing. Too few months don't tell what is usual. */
  const middle = (transactions: TransactionRecord[]): number => {
    const byMonth = Map.groupBy(transactions, (transaction) => startOfMonth(dayOf(transaction)));
    const sums = months.map((month) => Math.abs(sum(byMonth.get(month) ?? [], spent))).sort((a, b) => a - b);
    return sums.length < monthsTold ? Infinity : (sums[Math.floor(sums.length / 2)] ?? 0);
  };

  const loans = everyAccount(holder).filter((account) => isDebt(account) && !isRevolving(account));
  const paid = [
    ...Map.groupBy(
      others.filter(({ income }) => !income),
      ({ accountIdTo = '', qfDisplayMerchantName: name }) => `${accountIdTo} ${name}`,
    ).values(),
  ];
  const to_lenders = new Set<TransactionRecord[]>();
  const repaid = loans.flatMap((loan) => {
    const payments = paid.filter(([first]) => first && isPaymentTo(loan, first));
    for (const list of payments) to_lenders.add(list);
    const large = madeOnce(payments.flat(), 2 * paymentOf(loan));
    // If nobody knows the monthly payment, the first one tells it, unless it leaves nothing to pay.
    const is_known = paymentOf(loan) > 0 || payments.flat().length > large.length || isRepaid(holder, loan);
    return is_known ? large : [];
  });
  const [month, pay] = [middle(others), middle(incomes)];
  // The first rent can be more than two months cost before, but whoever pays it each month earns more.
  const isRent = ({ userCategoryId, userSubcategoryId, amount }: TransactionRecord): boolean =>
    userCategoryId === roles.home && userSubcategoryId !== firstCategories.get('Repairs') && centsOf(amount) <= pay;
  const yearly = holder.money.rules.filter(({ subscriptionFrequency }) => subscriptionFrequency === 'YEARLY');
  const names = new Set(yearly.map(({ qfDisplayMerchantName: name }) => name));
  /** Whether this is the first payment of a bill that the member has made recurring, and that comes back this year. */
  const isBill = ([first, ...others]: TransactionRecord[]): boolean =>
    !others.length && first?.subscription === true && !names.has(first.qfDisplayMerchantName);
  const bought = paid
    .filter((payments) => !to_lenders.has(payments) && !isBill(payments))
    .flatMap((payments) => madeOnce(payments, 2 * month))
    .filter((payment) => !isRent(payment));
  const sold = madeOnce(incomes, Math.max(month, pay));

  const once = new Set([...repaid, ...bought, ...sold].map(({ id }) => id));
  const sellers = new Set(bought.map(({ qfDisplayMerchantName: name }) => name));
  return (transaction) =>
    !once.has(transaction.id) &&
    // Money back for such a purchase isn't usual either.
    !(transaction.income && !earned(transaction) && sellers.has(transaction.qfDisplayMerchantName));
}

/** The average spending of a month, in one category or in all; null for members who have no full month yet. */
export function usualSpending(holder: Holder & Payer, category?: number): number | null {
  const months = usualMonths(holder);
  const counted = months
    .flatMap((month) => expenses(holder, month))
    .filter(isUsual(holder))
    .filter(({ userCategoryId }) => category === undefined || userCategoryId === category);
  return months.length ? Math.round(sum(counted, spent) / months.length) : null;
}

/**
 * Spending by key, the largest first. `keys` returns the keys of a transaction, for example its category or its labels;
 * a transaction with two labels counts for both.
 */
export function totals(
  transactions: TransactionRecord[],
  keys: (transaction: TransactionRecord) => string[],
): Map<string, number> {
  const byKey = new Map<string, number>();
  for (const transaction of transactions)
    for (const key of keys(transaction)) byKey.set(key, (byKey.get(key) ?? 0) + spent(transaction));
  return new Map([...byKey].sort(([, a], [, b]) => b - a));
}
