/*
 * Turns a member's transactions into report tables with one line per group, one column per month
 * and a total, and lists the transactions behind a cell. Both exported entry points first narrow
 * the requested period, then filter and group the transactions in the same way, so the ids in a
 * table can be used to look up its details. Nothing is kept between the two calls: the second
 * rebuilds the groups from the same request. Reports of average expenses take their total from a
 * narrower set of days than the monthly columns.
 */
import type {
  ReportCell,
  ReportData,
  ReportLine,
  ReportMonth,
  ReportPlace,
  ReportRequest,
  ReportSum,
} from '../../contract/reports.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { endOfMonth, isDay, startOfMonth } from '../../contract/days.ts';
import { comparable } from '../../contract/names.ts';
import { type Period, periodOf, steps } from '../../contract/periods.ts';
import {
  counts,
  dayOf,
  firstDay,
  inPeriod,
  isEarned,
  isFull,
  isSaved,
  isUsual,
  recentMonth,
  spent,
} from '../figures/spending.ts';
import { refuse } from '../core/errors.ts';
import type { Member } from '../state.ts';

/**
 * `subs` divides the same transactions again, so adding a group's own amount to those of its parts
 * would count them twice.
 */
interface Group {
  id: string;
  name: string;
  transactions: TransactionRecord[];
  subs: Group[];
}

/**
 * Returning several pairs puts one transaction in several groups. Pairs with the same id share a
 * group, which keeps the name it got first.
 */
type Naming = (transaction: TransactionRecord) => [id: string, name: string][];

/** Both ends included, up to today, and not before anything was known. */
export function reportPeriod(member: Member, { report, period, startDate, endDate }: ReportRequest): Period {
  const today = dayFromNow(0);
  const chosen = (): Period => {
    if (!isDay(startDate) || !isDay(endDate) || startDate > endDate) refuse('Choose a start and an end date.');
    return { from: startDate, to: endDate < today ? endDate : today };
  };
  const asked: Period | undefined = period === 'CUSTOM_PERIOD' ? chosen() : periodOf(period, today);
  // The next line takes `asked` apart, so it relies on `refuse` not returning.
  if (!asked) refuse('Choose a period.');
  const { from, to } = asked;
  const first = firstDay(member, counts(member));
  // A budget also contains what is put aside for goals.
  const saved = report === 'budget' ? firstDay(member, isSaved) : today;
  // Starts at the beginning of a month, so that the first column isn't cut short by the data: if
  // the first known day is 2024-03-15, the report can begin on 2024-03-01.
  const known = startOfMonth(saved < first ? saved : first);
  return { from: from > known ? from : known, to };
}

/**
 * The newest month comes first. A date without a time is read as midnight UTC, so without
 * `timeZone` a server west of UTC would label 2024-03-01 as February.
 */
export const monthsOf = (period: Period): ReportMonth[] =>
  steps(period, true)
    .reverse()
    .map((date) => ({
      date,
      label: new Date(date).toLocaleDateString('en-US', { month: 'short', year: 'numeric', timeZone: 'UTC' }),
    }));

/** The transactions that the report is about. */
function counted(member: Member, period: Period, { labels, merchant_name }: ReportRequest): TransactionRecord[] {
  const words = comparable(merchant_name.trim());
  return inPeriod(member, period)
    .filter(counts(member))
    .filter((transaction) => !labels.length || transaction.labels.some((label) => labels.includes(label)))
    .filter((transaction) => comparable(transaction.userDisplayMerchantName).includes(words));
}

const byCategory: Naming = (transaction) => [[String(transaction.userCategoryId), transaction.userCategoryName]];
const bySubcategory: Naming = (transaction) => [
  [String(transaction.userSubcategoryId), transaction.userSubcategoryName],
];
const byMerchant: Naming = (transaction) => [
  [transaction.userDisplayMerchantName, transaction.userDisplayMerchantName],
];
const byLabel =
  (wanted: string[]): Naming =>
  ({ labels }) => {
    // When labels were asked for, the other labels of a matching transaction don't get lines of
    // their own.
    const shown = labels.filter((label) => !wanted.length || wanted.includes(label));
    // The prefix keeps a label that is itself called "none" apart from the group for transactions
    // without one.
    return shown.length ? shown.map((label) => [`label ${label}`, label]) : [['none', 'No label']];
  };

/**
 * Groups transactions by the ids that `naming` returns, the largest group first. `inner` divides the groups further.
 */
function groupsOf(list: TransactionRecord[], naming: Naming, inner?: Naming): Group[] {
  const byId = new Map<string, Group>();
  for (const transaction of list)
    for (const [id, name] of naming(transaction)) {
      const group = byId.get(id) ?? { id, name, transactions: [], subs: [] };
      group.transactions.push(transaction);
      byId.set(id, group);
    }
  // Compares sizes without their sign, because income adds up to negative amounts of `spent` and
  // would otherwise be sorted smallest first.
  const groups = [...byId.values()].sort(
    (a, b) => Math.abs(sum(b.transactions, spent)) - Math.abs(sum(a.transactions, spent)),
  );
  if (inner)
    for (const group of groups) {
      // The call passes no `inner`, so groups are never more than two levels deep.
      const subs = groupsOf(group.transactions, inner);
      // If the only part is the group itself, it isn't listed again.
      group.subs = subs.length === 1 && subs[0]?.name === group.name ? [] : subs;
    }
  return groups;
}

function groups(member: Member, period: Period, request: ReportRequest): Record<'income' | 'expenses', Group[]> {
  const all = counted(member, period, request);
  const earned = isEarned(member);
  // Filtered before the report is chosen, so the reports by label, by merchant and of averages
  // leave out what was earned.
  const expenses = all.filter((transaction) => !earned(transaction));
  switch (request.report) {
    case 'spending-label':
      return { income: [], expenses: groupsOf(expenses, byLabel(request.labels), byCategory) };
    case 'spending-merchant':
      return { income: [], expenses: groupsOf(expenses, byMerchant, bySubcategory) };
    case 'average-expenses':
      return { income: [], expenses: groupsOf(expenses, byCategory, bySubcategory) };
    default:
      return {
        income: groupsOf(all.filter(earned), byCategory, bySubcategory),
        expenses: groupsOf(expenses, byCategory, bySubcategory),
      };
  }
}

const inMonth = (list: TransactionRecord[], month: string): TransactionRecord[] =>
  list.filter((transaction) => dayOf(transaction).startsWith(month.slice(0, 7)));

/** `full` has the first days of the full months. There can be others between them, for example if a file is missing. */
type Average = Period & { months: number; full?: string[] };

/**
 * The days that an average is based on, and how many months they are: the full months of the period or, if it has none,
 * what is known of its last one. That counts as a whole month, because a few days say little about the others.
 */
function averaged(member: Member, { from, to }: Period): Average {
  const known = isFull(member);
  // For a period from January 10 to April 20, only February and March can be full: January begins
  // before it and April ends after it. A month must also pass `known`.
  const full = steps({ from, to }, true).filter((first) => first >= from && endOfMonth(first) <= to && known(first));
  const [oldest, newest] = [full[0], full.at(-1)];
  if (oldest && newest) return { from: oldest, to: endOfMonth(newest), months: full.length, full };
  const last = recentMonth(member, to);
  if (last.to < from) return { from, to, months: 1 };
  // Days written as year, month, day sort as text, so the first item after reversing is the latest
  // of the three. The average thus starts no earlier than the period, the recent month or the
  // first known day.
  const [start = from] = [from, last.from, firstDay(member, counts(member))].sort().reverse();
  return { from: start, to: last.to, months: 1 };
}

const within = (list: TransactionRecord[], { from, to, full }: Average): TransactionRecord[] =>
  list.filter((transaction) => {
    const day = dayOf(transaction);
    // Checks the month itself instead of the range, because a month between the oldest and the
    // newest full one may not be full and isn't counted in `months`.
    return full ? full.includes(startOfMonth(day)) : day >= from && day <= to;
  });

export function reportData(member: Member, request: ReportRequest): ReportData {
  const period = reportPeriod(member, request);
  const months = monthsOf(period);
  const average = request.report === 'average-expenses' ? averaged(member, period) : null;
  const usual = isUsual(member);

  // `sign` is -1 for income, so that what was earned shows as a positive amount.
  const sums = (list: TransactionRecord[], sign: 1 | -1): ReportSum => {
    // Divides before rounding to cents: 10001 cents over 3 months is 3333.67, which becomes 3334
    // and is shown as 33.34.
    const cell = (part: TransactionRecord[], share = 1): ReportCell => ({
      // `|| 0` turns -0 into 0.
      amount: Math.round((sign * sum(part, spent)) / share) / 100 || 0,
      hasTransactions: part.length > 0,
    });
    // In a report of averages the monthly cells contain all transactions, but the total only the
    // usual ones of the averaged days. It therefore needn't be the mean of the cells.
    return {
      cells: months.map(({ date }) => cell(inMonth(list, date))),
      total: average ? cell(within(list, average).filter(usual), average.months) : cell(list),
    };
  };
  const lines = (groups: Group[], sign: 1 | -1): ReportLine[] =>
    groups.map(({ id, name, transactions, subs }) => ({
      id,
      name,
      ...sums(transactions, sign),
      subs: lines(subs, sign),
    }));
  // Groups share the same transaction objects, so the set removes repeats. A purchase of 20 with
  // two labels adds 20 to both lines but only 20 to the totals.
  const inAll = (groups: Group[]): TransactionRecord[] => [...new Set(groups.flatMap((group) => group.transactions))];

  const { income, expenses } = groups(member, period, request);
  const spending = inAll(expenses);
  const unusual = average ? within(spending, average).filter((transaction) => !usual(transaction)) : [];
  // What the average leaves out as unusual, in whole currency units. It is sent only if above
  // zero, so refunds that outweigh the purchases aren't mentioned.
  const once = sum(unusual, spent) / 100;
  return {
    months,
    ...(average && { averaged: { from: average.from, to: average.to, ...(once > 0 && { once }) } }),
    income: lines(income, -1),
    expenses: lines(expenses, 1),
    totals: { income: sums(inAll(income), -1), expenses: sums(spending, 1) },
  };
}

export function reportTransactions(member: Member, request: ReportRequest, place: ReportPlace): TransactionRecord[] {
  const period = reportPeriod(member, request);
  const { income, expenses } = groups(member, period, request);
  const line = [...income, ...expenses].find(({ id }) => id === place.id);
  const group = place.sub_id === undefined ? line : line?.subs.find(({ id }) => id === place.sub_id);
  // An id that is no longer in the report gives an empty list, not an error.
  const all = group?.transactions ?? [];
  // These choices must match the cells of `reportData`: a month lists everything in it, while the
  // total of an average lists only the usual transactions it was based on.
  if (place.month) return inMonth(all, place.month);
  return request.report === 'average-expenses' ? within(all, averaged(member, period)).filter(isUsual(member)) : all;
}
