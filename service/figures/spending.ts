import {
  dateOf,
  daysBetween,
  endOfMonth,
  monthsBetween,
  shiftDays,
  shiftMonths,
  startOfMonth,
} from '../../contract/days.ts';
import { fullMonths, type Period } from '../../contract/periods.ts';
import type { Priority, TransactionRecord } from '../../contract/transactions.ts';
import { centsOf, middle, sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { getOrInsert } from '../core/maps.ts';
import { roles, usualPriorityIn } from '../records/money-categories.ts';
import type { Holder } from '../records/money-records.ts';
import { dayOf, isByHand } from '../records/money-transaction.ts';
import {
  accountId,
  accountsOf,
  everyAccount,
  filedUntil,
  isDebt,
  isPaused,
  lastSynced,
  silentSince,
} from './account.ts';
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
 * Tells whether a transaction shows that its month is known. The last payment of a yearly bill doesn't: members enter it to see
 * when the next one is due, and nothing else from that time. After a break, they do the same with all bills that are overdue.
 */
function showsMonth({ money: { breaks = [] } }: Holder): (transaction: TransactionRecord) => boolean {
  const isMadeUpFor = (transaction: TransactionRecord): boolean =>
    transaction.subscription &&
    isByHand(transaction) &&
    breaks.some(({ from, to }) => dayOf(transaction) > from && dayOf(transaction) < to);
  return (transaction) =>
    !['QUARTERLY', 'TWICE_A_YEAR', 'YEARLY'].includes(transaction.subscriptionFrequency ?? '') &&
    !isMadeUpFor(transaction);
}

/**
 * Whether a line of a file is something that was paid from a bank account, as the rent and most bills are. Savings have
 * interest and transfers, which say nothing about a month.
 */
function isPaidByBank(holder: Holder): (transaction: TransactionRecord) => boolean {
  const debts = new Set(accountsOf(holder).filter(isDebt).map(accountId));
  const isPaid = isExpense(holder);
  return (line) => line.imported === true && !debts.has(line.accountId) && isPaid(line);
}

/**
 * The first day of the bank account that the member pays from, if other files begin more than two weeks earlier: many banks only
 * offer the last month, and card companies the last year. Before that day, the rent, most bills and the pay are missing.
 */
function firstBanked(holder: Holder): string {
  const lines = holder.money.transactions.filter(({ imported }) => imported);
  const paid = lines.findLast(isPaidByBank(holder));
  const [first, oldest] = [lines.findLast((line) => line.accountId === paid?.accountId), lines.at(-1)];
  return first && oldest && daysBetween(dayOf(oldest), dayOf(first)) > 14 ? dayOf(first) : '';
}

/**
 * Tells whether a transaction counts, and shows that its month is known. Members who begin to enter their transactions in the
 * middle of a month also enter the rent that they have paid on the 1st, but not everything else from before.
 */
export function isFromKnownMonth(holder: Holder): (transaction: TransactionRecord) => boolean {
  const [counted, banked, shows] = [counts(holder), firstBanked(holder), showsMonth(holder)];
  const { begunOn = '' } = holder.money;
  const isFromBefore = (transaction: TransactionRecord): boolean => {
    const day = dayOf(transaction);
    if (!isByHand(transaction)) return transaction.imported && day < banked;
    // A file that has the rent, too, also has the purchases from before.
    if (transaction.inFile) return false;
    return day.slice(0, 7) === begunOn.slice(0, 7) && daysBetween(day, begunOn) > 7;
  };
  return (transaction) => shows(transaction) && !isFromBefore(transaction) && counted(transaction);
}

/**
 * The day of the first transaction that counts. Little is known about the days before it, so they aren't part of an
 * average or a comparison. It is today for members without transactions.
 */
export const firstDay = (holder: Holder, test = isFromKnownMonth(holder)): string =>
  holder.money.transactions.reduce(
    (day, transaction) => (dayOf(transaction) < day && test(transaction) ? dayOf(transaction) : day),
    dayFromNow(0),
  );

/** When a bank is linked, it reports the transactions of this many months. */
export const monthsTold = 3;

/**
 * From which day on the banks have told everything about these accounts, or about all. If the first transaction of an
 * account is among the oldest that its bank tells, there were others before, even if a file has those of another account.
 */
export function firstTold(holder: Holder, accounts: string[] = []): string {
  const first = new Map(holder.money.transactions.map((transaction) => [transaction.accountId, dayOf(transaction)]));
  return accountsOf(holder).reduce((latest, account) => {
    const linked = account.tradeLineUserData.financialAccountUserData?.bank?.since;
    const day = first.get(accountId(account));
    const is_wanted = !accounts.length || accounts.includes(accountId(account));
    if (!is_wanted || !linked || !day) return latest;
    const told = shiftMonths(linked, -monthsTold);
    return day >= told && day < shiftMonths(told, 1) && told > latest ? told : latest;
  }, '');
}

/**
 * Whether the month in which a file or the member began lacks its rent, because that was paid before: on the days before that
 * date, the next month has a payment that is more than twice as high as any in the first one, `from` its first known day on.
 */
function lacksRent(holder: Holder, first: string, from = first): boolean {
  const highest = (period: Period): number => Math.max(0, ...expenses(holder, period).map(spent));
  const known = highest({ from, to: endOfMonth(first) });
  const next = shiftMonths(first, 1);
  return known > 0 && highest({ from: startOfMonth(next), to: shiftDays(next, -1) }) > 2 * known;
}

/**
 * The first day of the first month that is fully known. Somebody who has joined on the 20th would seem to spend little
 * in that month. If the first transaction is in the first week, nothing is likely to be missing, unless the next month shows
 * that the rent is, or a bank has only told what came after the first of the month: most people pay their rent on that day.
 */
export function firstFullMonth(holder: Holder, test = isFromKnownMonth(holder), accounts?: string[]): string {
  const [first, told] = [firstDay(holder, test), firstTold(holder, accounts)];
  const is_whole = dateOf(first) <= 7 && !lacksRent(holder, first);
  const month = is_whole ? startOfMonth(first) : shiftMonths(startOfMonth(first), 1);
  return told > month ? shiftMonths(startOfMonth(shiftDays(told, -1)), 1) : month;
}

/** Members who only enter their bills can go on after so many days without missing any. */
const longestPause = 35;

/**
 * Tells whether the beginning of a month is missing, and the rent with it. Members who keep their accounts by hand can be
 * away for weeks or months and go on in the middle of one, and the next file of their bank may not reach back to the last one.
 */
function lacksBeginning(holder: Holder): (month: string) => boolean {
  const { transactions } = holder.money;
  const isKnown = isFromKnownMonth(holder);
  return (month) => {
    const place = transactions.findIndex((entry) => dayOf(entry) < month);
    if (place < 0) return false;
    const [first, last] = [transactions.slice(0, place).findLast(isKnown), transactions.slice(place).find(isKnown)];
    if (!first?.userCreated || !last) return false;
    const [day, apart] = [dayOf(first), daysBetween(dayOf(last), dayOf(first))];
    if (isByHand(first) && apart > longestPause && dateOf(day) > 7) return true;
    // The rent can be among the bills that they have made up for.
    return apart > 14 && lacksRent(holder, day, month);
  };
}

/** Whether only the member knows of a purchase. They also enter what no file will have, such as what was paid in cash. */
const isOnlyEntered = ({ userCreated, imported, income, merged, inFile }: TransactionRecord): boolean =>
  userCreated && !(imported || income || merged || inFile);

/**
 * The first day that isn't fully known yet: today or, once the plan has no updates, the day after `lastSynced`. If the newest
 * transaction until then is from a file, what has happened since it was imported will be in the next one. A month that ends
 * within a week of that transaction is full all the same.
 *
 * Whoever has only entered purchases since then still waits for the next file, unless they have entered their pay, too, or
 * have gone on like that for two months.
 */
export function firstOpenDay(holder: Holder & Payer): string {
  const { transactions, filedOn = '' } = holder.money;
  const [last, today] = [lastSynced(holder), dayFromNow(0)];
  const lately = shiftMonths(today, -2);
  const newest = transactions.find((entry) =>
    last
      ? entry.imported && dayOf(entry) === last
      : !entry.virtualTransfer && dayOf(entry) <= today && !(isOnlyEntered(entry) && dayOf(entry) > lately),
  );
  if (!newest?.imported) return last ? shiftDays(last, 1) : today;
  const week = shiftDays(dayOf(newest), 7);
  // If there are newer ones from a file, that is about another account, and may be what was imported last.
  const newestFiled = transactions.find((entry) => entry.imported && dayOf(entry) <= today) ?? newest;
  const open = dayOf(newestFiled) === dayOf(newest) && filedOn > week ? filedOn : week;
  return open < today ? open : today;
}

/**
 * Tells whether the file of a month is missing, though there are older and newer ones. Purchases that the member has entered
 * don't make up for it, but whoever enters everything also enters their pay. The files before and after it can have its first
 * and last days, so only lines from the days between show that its own file is there.
 *
 * Nor do the files of cards and savings make up for that of the bank account that the member pays from, if they have
 * imported any of it.
 */
function lacksFile(holder: Holder): (month: string) => boolean {
  const { transactions } = holder.money;
  const isFiled = ({ imported, income }: TransactionRecord): boolean => imported && !income;
  const [newest, oldest] = [transactions.find(isFiled), transactions.findLast(isFiled)];
  if (!newest || !oldest) return () => false;
  const payers = new Set(transactions.filter(isPaidByBank(holder)).map(({ accountId }) => accountId));
  const isBetween = (day: string): boolean => day.slice(8) > '07' && day.slice(8) < '25';
  const [known, others] = [new Set<string>(), new Set<string>()];
  for (const entry of transactions) {
    const is_filed = entry.imported || entry.inFile;
    if (entry.virtualTransfer || isOnlyEntered(entry) || (is_filed && !isBetween(dayOf(entry)))) continue;
    const is_other = is_filed && payers.size > 0 && !payers.has(entry.accountId);
    (is_other ? others : known).add(startOfMonth(dayOf(entry)));
  }
  const isInside = (month: string): boolean => dayOf(oldest) < month && endOfMonth(month) < dayOf(newest);
  return (month) => !known.has(month) && (others.has(month) || isInside(month));
}

/**
 * Tells whether a month, given by its first day, has any expenses, or whatever `test` looks for. What was spent in one
 * without them isn't known: the member keeps their accounts by hand, and was away or only entered their pay.
 */
export function isKept(holder: Holder, test = isExpense(holder)): (month: string) => boolean {
  const shows = showsMonth(holder);
  const entries = holder.money.transactions.filter((entry) => shows(entry) && test(entry));
  const [kept, lacks] = [new Set(entries.map((entry) => startOfMonth(dayOf(entry)))), lacksFile(holder)];
  return (month) => kept.has(month) && !lacks(month);
}

/**
 * Tells whether the member stopped entering transactions before the last week of a month, or their file ends there, and they
 * didn't go on soon. `open` is the first day that isn't fully known yet.
 */
function isCutShort(holder: Holder, open: string): (month: string) => boolean {
  const { transactions } = holder.money;
  const isKnown = isFromKnownMonth(holder);
  return (month) => {
    const end = endOfMonth(month);
    const place = transactions.findIndex((entry) => dayOf(entry) <= end && isKnown(entry));
    const last = transactions[place];
    if (!last?.userCreated || dayOf(last) > shiftDays(end, -7)) return false;
    const next = transactions.slice(0, place).findLast(isKnown);
    return daysBetween(dayOf(last), next && dayOf(next) < open ? dayOf(next) : open) > longestPause;
  };
}

/** Tells whether everything is known about a month, given by its first day. Only such months are part of an average. */
export function isFull(
  holder: Holder & Payer,
  test = isExpense(holder),
  accounts?: string[],
): (month: string) => boolean {
  const first = firstFullMonth(holder, undefined, accounts);
  const [open, kept] = [firstOpenDay(holder), isKept(holder, test)];
  const missing = [lacksBeginning(holder), isCutShort(holder, open), lacksBank(holder)];
  return (month) =>
    month >= first && endOfMonth(month) < open && kept(month) && !missing.some((isMissing) => isMissing(month));
}

/**
 * Tells whether most of a month is missing because the link to a bank is broken. Without a card that is hardly used, it is full
 * all the same, because some links are never repaired.
 */
function lacksBank(holder: Holder & Payer): (month: string) => boolean {
  const last = completeUntil(holder);
  if (!last) return () => false;
  const spentIn = (month: string): number => spending(holder, { from: month, to: endOfMonth(month) });
  // A single month can have a vacation or a new roof.
  const usual = middle([1, 2, 3].map((before) => spentIn(shiftMonths(startOfMonth(last), -before))));
  return (month) => endOfMonth(month) > last && spentIn(month) < usual / 2;
}

/**
 * If the link to a bank or card is broken, the last day whose purchases are all known: from there, or from a file that the
 * member has imported since. Accounts without purchases don't count: little is missing from them, such as interest.
 */
export function completeUntil(holder: Holder & Payer): string | undefined {
  const silent = accountsOf(holder).flatMap((account) => {
    const link = account.tradeLineUserData.financialAccountUserData;
    const last = silentSince(holder, account);
    return link && last && !isPaused(holder, link) ? [{ id: accountId(account), last }] : [];
  });
  if (!silent.length) return undefined;
  const used = new Set(holder.money.transactions.filter(isExpense(holder)).map(({ accountId }) => accountId));
  const days = silent
    .filter(({ id }) => used.has(id))
    .map(({ id, last }) => [last, filedUntil(holder, id)].sort().at(-1));
  return days.sort()[0];
}

/**
 * Tells whether a month was fully known with the accounts that the member had in the app at the time. A bank that is
 * linked later doesn't change that, but a broken link does, even if averages contain the month all the same.
 */
export function wasFull(holder: Holder & Payer): (month: string) => boolean {
  // Members can enter what they spent before they linked their first bank.
  const oldest = holder.money.transactions.findLast(({ userCreated, imported }) => !userCreated || imported);
  const full = isFull(holder, undefined, oldest && [oldest.accountId]);
  const last = completeUntil(holder);
  return (month) => full(month) && !(last && last < endOfMonth(month));
}

/**
 * The full months in the last year or, on an earlier `day`, in the year before it, the newest first. A bank that was linked
 * later doesn't change which months were full on that day.
 */
function knownMonths(holder: Holder & Payer, test = isExpense(holder), day?: string): Period[] {
  const earlier = day ? holder.money.transactions.filter((transaction) => dayOf(transaction) < day) : [];
  const known = isFull(holder, test, [...new Set(earlier.map(({ accountId }) => accountId))]);
  return fullMonths(12, day ?? firstOpenDay(holder)).filter(({ from }) => known(from));
}

/**
 * The months that "a usual month" is the average of: the last three that are fully known, today or on an earlier `day`,
 * unless there are fewer. Pages that show a longer history have the average of exactly those months that they show.
 */
export const usualMonths = (holder: Holder & Payer, day?: string): Period[] =>
  knownMonths(holder, undefined, day).slice(0, 3);

/** The same for pay. It is also known in months for which the member entered nothing else. */
export const payMonths = (holder: Holder & Payer, day?: string): Period[] =>
  knownMonths(holder, counts(holder), day).slice(0, 3);

/**
 * What stands for a usual month until there is a full one: the month that ends with the newest transaction of the days that are
 * fully known, for example from November 4 to December 3. It has each monthly payment once, wherever it begins.
 */
export function recentMonth(holder: Holder & Payer, until = dayFromNow(0)): Period {
  const [counted, open] = [counts(holder), firstOpenDay(holder)];
  const known = open < until ? shiftDays(open, -1) : until;
  const newest = holder.money.transactions.find((entry) => dayOf(entry) <= known && counted(entry));
  const to = newest ? dayOf(newest) : known;
  return { from: shiftDays(shiftMonths(to, -1), 1), to };
}

/**
 * Tells whether an expense is part of a usual month. A single payment that is higher than three usual months together isn't,
 * such as a large gift or a loan that is paid off at once. It is usual if the same merchant got at least half as much in
 * another month within a year.
 */
export function isUsual(holder: Holder & Payer): (expense: TransactionRecord) => boolean {
  const all = expenses(holder, { from: '', to: dayFromNow(0) });
  const byMonth = Map.groupBy(all, (expense) => startOfMonth(dayOf(expense)));
  const months = knownMonths(holder).map(({ from }) => sum(byMonth.get(from) ?? [], spent));
  // The first months can have few entries. Until three are known, nobody can tell what is usual.
  const large = months.length >= 3 && middle(months) > 0 ? 3 * middle(months) : Infinity;
  const merchantOf = ({ income, qfDisplayMerchantName: name }: TransactionRecord): string => `${income} ${name}`;
  /** The highest amount of each month, by merchant. */
  const highest = new Map<string, Map<string, number>>();
  for (const expense of all) {
    const [amounts, month] = [getOrInsert(highest, merchantOf(expense), new Map()), startOfMonth(dayOf(expense))];
    amounts.set(month, Math.max(expense.amount, amounts.get(month) ?? 0));
  }
  const isRepeated = (expense: TransactionRecord): boolean =>
    [...(highest.get(merchantOf(expense)) ?? [])].some(([month, amount]) => {
      const apart = Math.abs(monthsBetween(dayOf(expense), month));
      return amount >= expense.amount / 2 && apart > 0 && apart < 12;
    });
  return (expense) => centsOf(expense.amount) <= large || isRepeated(expense);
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
