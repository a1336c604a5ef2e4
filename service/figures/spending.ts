import { endOfMonth, shiftDays, shiftMonths, startOfMonth } from '../../contract/days.ts';
import { isStart } from '../../contract/goals.ts';
import { type Period, steps } from '../../contract/periods.ts';
import type { Priority, TransactionRecord } from '../../contract/transactions.ts';
import { centsOf, middle, sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { roles, usualPriorityIn } from '../records/money-categories.ts';
import type { Account, Holder } from '../records/money-records.ts';
import { dayOf, isByHand } from '../records/money-transaction.ts';
import { accountId, accountsOf, everyAccount, isDebt, isWorking, lastSynced, silentSince } from './account.ts';
import { onlyRepaid } from './balances.ts';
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
 * They are once the card is linked. Otherwise, a file or the member must have some of them in that month or in the two
 * before, because a payment can be for any of these.
 */
export function knowsPurchases(holder: Holder): (card: string, day: string) => boolean {
  // What was bought with a card that is closed now is still known.
  const cards = new Map(everyAccount(holder).map((account) => [accountId(account), account]));
  const find = (card: string, day: string): boolean => {
    const account = cards.get(card);
    if (account?.Key !== 'credit-card') return false;
    const [from, to] = [shiftMonths(startOfMonth(day), -2), endOfMonth(day)];
    const link = account.tradeLineUserData.financialAccountUserData;
    const isKnown = (entry: TransactionRecord): boolean =>
      entry.accountId === card && !entry.income && dayOf(entry) >= from && dayOf(entry) <= to;
    return (link?.synced && (link.bank?.since ?? '') <= to) || holder.money.transactions.some(isKnown);
  };
  // Each month is only looked up once, because a file can have thousands of payments to a card.
  const months = new Map<string, boolean>();
  return (card, day) => {
    const key = `${card} ${startOfMonth(day)}`;
    const is_known = months.get(key) ?? find(card, day);
    months.set(key, is_known);
    return is_known;
  };
}

/**
 * Tells whether a transaction only says how a loan has gone on, as its lender reports it. Payments count where the money
 * left, and they also pay for the interest, fees and taxes in this list.
 */
export function isLendersView(holder: Holder): (transaction: TransactionRecord) => boolean {
  const repaid = onlyRepaid(everyAccount(holder));
  return (transaction) => repaid.has(transaction.accountId) && (transaction.income || !isByHand(transaction));
}

/**
 * Whether a transaction counts as income or spending. Transfers between the member's own accounts don't, nor do
 * transactions that the member ignores, nor what lenders report about their loans. If a payment came from another loan, or
 * from one card to another, the member still owes it. A split transaction doesn't count because its parts do.
 */
export function counts(holder: Holder): (transaction: TransactionRecord) => boolean {
  const [linked, isKnown] = [linkedCards(holder), knowsPurchases(holder)];
  const debts = everyAccount(holder).filter(isDebt);
  const loans = new Set(debts.map(accountId).filter((id) => !linked.has(id)));
  const cards = new Set(debts.filter(({ Key }) => Key === 'credit-card').map(accountId));
  const isReported = isLendersView(holder);
  const isMoved = (from: string, to: string): boolean => loans.has(from) || (cards.has(from) && cards.has(to));
  return (transaction) =>
    !transaction.ignored &&
    !transaction.virtualTransfer &&
    !transaction.isSplit &&
    !transaction.isInvestment &&
    transaction.userCategoryId !== roles.transfer &&
    !(transaction.income && transaction.userCategoryId === roles.debt) &&
    !isReported(transaction) &&
    !(
      transaction.accountIdTo &&
      (isKnown(transaction.accountIdTo, dayOf(transaction)) || isMoved(transaction.accountId, transaction.accountIdTo))
    );
}

/** Whether a transaction is in one of the income categories. */
export function isEarned({ money }: Holder): (transaction: Pick<TransactionRecord, 'userCategoryId'>) => boolean {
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

/** Whether a purchase is nice to have. One without a category isn't called that, because it could be the rent. */
export function isNiceToHave(holder: Holder): (transaction: TransactionRecord) => boolean {
  const priorityIn = priorityOf(holder);
  return (transaction) =>
    priorityIn(transaction) === 'NICE_TO_HAVE' && transaction.userCategoryId !== roles.uncategorized;
}

/** Whether a transaction is part of the spending. Refunds are, too. */
function isExpense(holder: Holder): (transaction: TransactionRecord) => boolean {
  const [counted, earned] = [counts(holder), isEarned(holder)];
  return (transaction) => !earned(transaction) && counted(transaction);
}

/** The transactions that make up the spending of a period, including refunds. */
export const expenses = (holder: Holder, period: Period): TransactionRecord[] =>
  inPeriod(holder, period).filter(isExpense(holder));

/** The amount in cents that a transaction adds to spending. It is negative for refunds and other incoming money. */
export const spent = ({ amount, income }: TransactionRecord): number => (income ? -1 : 1) * centsOf(amount);

export const spending = (holder: Holder, period: Period): number => sum(expenses(holder, period), spent);

export const income = (holder: Holder, period: Period): number => sums(holder, inPeriod(holder, period)).income;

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

/** The day of the first transaction that counts, or that `test` accepts. It is today for members without any. */
export const firstDay = (holder: Holder, test = counts(holder)): string =>
  holder.money.transactions.reduce(
    (day, transaction) => (dayOf(transaction) < day && test(transaction) ? dayOf(transaction) : day),
    dayFromNow(0),
  );

/** The day of the last news: the newest transaction or, once the plan has no updates, the last one from a bank or file. */
function lastNews(holder: Holder & Payer): string {
  const newest = holder.money.transactions.find((entry) => !isUpcoming(entry) && !entry.virtualTransfer);
  return lastSynced(holder) ?? (newest ? dayOf(newest) : dayFromNow(0));
}

/** Smaller payments, in dollars, are often made in cash. So they don't tell whether the member has another account. */
const large = 200;

/**
 * An account is in use if something was paid from it in the half year before the last news. What a file says only counts for
 * two months before the last large payment, because many members import one and no others.
 */
export function accountsInUse(holder: Holder & Payer): Account[] {
  const news = lastNews(holder);
  const recent = expenses(holder, { from: shiftMonths(news, -6), to: news });
  const newest = recent.find(({ amount }) => amount >= large);
  const begin = newest ? shiftMonths(dayOf(newest), -2) : '';
  const counted = recent.filter((expense) => !expense.imported || dayOf(expense) > begin);
  const paid = new Set(counted.map((expense) => expense.accountId));
  return accountsOf(holder).filter((account) => paid.has(accountId(account)));
}

/**
 * The last day that we know of an account: the last one that its bank has reported or, because the last days in a file can be
 * quiet, nine days after its last line. Accounts in which the member types everything are known until today.
 */
export function toldUntil(holder: Holder & Payer, account: Account): string {
  const [today, id] = [dayFromNow(0), accountId(account)];
  const link = account.tradeLineUserData.financialAccountUserData;
  if (link && isWorking(holder, link)) return today;
  const newest = holder.money.transactions.find((entry) => entry.accountId === id && dayOf(entry) <= today);
  const filed = newest?.imported ? shiftDays(dayOf(newest), 9) : '';
  const reported = silentSince(holder, account) ?? (filed ? '' : today);
  return filed > reported ? filed : reported;
}

/**
 * A month is full if we know of it from its first day to its last, and something was spent in its first ten days and in its
 * second half. The two days before the first line of a file can have been quiet. Months are given by their first day.
 */
export function isFull(holder: Holder & Payer): (month: string) => boolean {
  const [today, oldest] = [dayFromNow(0), holder.money.transactions.findLast(counts(holder))];
  const first = oldest ? shiftDays(dayOf(oldest), oldest.imported ? -2 : 0) : today;
  const told = accountsInUse(holder).map((account) => toldUntil(holder, account));
  const days = [...new Set(expenses(holder, { from: '', to: today }).map(dayOf))];
  const isSpentIn = (from: string, to: string): boolean => days.some((day) => day >= from && day <= to);
  return (month) => {
    const end = endOfMonth(month);
    const is_known = first <= month && end < today && told.every((day) => day >= end);
    return is_known && isSpentIn(month, shiftDays(month, 9)) && isSpentIn(shiftDays(month, 15), end);
  };
}

/** A usual month is the average of the last three full ones in the year before the last news. The newest comes first here. */
export function usualMonths(holder: Holder & Payer): Period[] {
  const news = lastNews(holder);
  return steps({ from: shiftMonths(news, -12), to: news }, true)
    .filter(isFull(holder))
    .slice(-3)
    .reverse()
    .map((from) => ({ from, to: endOfMonth(from) }));
}

/** Until there is a full month, the one that ends with the newest transaction stands for it. It has each monthly payment once. */
export function recentMonth(holder: Holder, until = dayFromNow(0)): Period {
  const counted = counts(holder);
  const newest = holder.money.transactions.find((entry) => dayOf(entry) <= until && counted(entry));
  const to = newest ? dayOf(newest) : until;
  return { from: shiftDays(shiftMonths(to, -1), 1), to };
}

/**
 * A payment that is higher than three usual months together isn't part of a usual month, unless the same merchant got another one
 * like it in another month.
 */
export function isUsual(holder: Holder & Payer): (expense: TransactionRecord) => boolean {
  const months = usualMonths(holder).map((month) => spending(holder, month));
  // Until three months are known, nobody can tell what is usual.
  const most = months.length === 3 && middle(months) > 0 ? 3 * middle(months) : Infinity;
  const high = expenses(holder, { from: '', to: dayFromNow(0) }).filter(({ amount }) => centsOf(amount) > most);
  const keyOf = (expense: TransactionRecord): string => `${expense.income} ${expense.qfDisplayMerchantName}`;
  return (expense) =>
    centsOf(expense.amount) <= most ||
    high.some((other) => keyOf(other) === keyOf(expense) && dayOf(other).slice(0, 7) !== dayOf(expense).slice(0, 7));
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
