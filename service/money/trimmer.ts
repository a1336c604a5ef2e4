/*
 * Compares what a member spent in a month, or in the current one so far, with the month before and
 * with similar households. spendingPeriods works out the date ranges, periodNamed picks one by its
 * label, and entries and habits add up the expenses in it; trimmerData joins these into one
 * answer. trimmerTransactions resolves the same label and applies the same filters, so that its
 * list matches an amount from entries. Amounts are in cents, and days are ISO strings that compare
 * as text.
 */
import type { SpendingEntry, SpendingHabit, SpendingPeriod, TrimmerData } from '../../contract/spending-trimmer.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { dayFromNow } from '../core/clock.ts';
import { dateOf, endOfMonth, shiftMonths, startOfMonth } from '../../contract/days.ts';
import type { Period } from '../../contract/periods.ts';
import { expenses, firstDay, isFull, isNiceToHave, isUsual, spending, spent, totals } from '../figures/spending.ts';
import { sum } from '../core/cents.ts';
import { householdSize } from '../figures/household.ts';
import type { Member } from '../state.ts';
import { refuse } from '../core/errors.ts';
import { roles } from '../records/money-categories.ts';
import { peersOf } from '../seed/peers.ts';

/**
 * Caps the increases and the optional merchants, but not the habits.
 */
const shown = 8;
/**
 * Counts the chosen month itself, so five earlier ones come with it.
 */
const months_shown = 6;
/** The page shows whole dollars, so less than this would be $0. */
const least = 50;
export const largest_household = 8;

/** "November", "December 2025", "November 1 – 23", "January 1". */
function nameOf({ from, to }: Period, today: string): string {
  // A bare date is read as midnight UTC, so it must be formatted in UTC too: a time zone west of
  // it would show the day before.
  const date = new Date(from);
  const say = (options: Intl.DateTimeFormatOptions): string =>
    date.toLocaleDateString('en-US', { timeZone: 'UTC', ...options });
  const month = say({ month: 'long', ...(from.slice(0, 4) !== today.slice(0, 4) && { year: 'numeric' }) });
  const days = [...new Set([from, to])].map((day) => dateOf(day)).join(' – ');
  // For 2026-11-01 to 2026-11-21 this gives "November 1 – 21". The Set merges equal ends, so a
  // single day has no dash.
  return from === startOfMonth(from) && to === endOfMonth(from) ? month : `${say({ month: 'long' })} ${days}`;
}

/** The current month, and the full ones of a year that have another full one to compare with. */
export function spendingPeriods(member: Member, today = dayFromNow(0)): SpendingPeriod[] {
  const [first, full] = [firstDay(member), isFull(member)];
  const periods: SpendingPeriod[] = [];
  for (let ago = 0; ago < 12; ago++) {
    const from = shiftMonths(startOfMonth(today), -ago);
    const before = shiftMonths(from, -1);
    // The current month stays in even when it isn't full, so the list is never empty. An earlier
    // month needs full data for itself and for the one before.
    if (ago && !(full(from) && full(before))) continue;
    const to = endOfMonth(from) < today ? endOfMonth(from) : today;
    // On the last day of a month, today and the end are the same, so the month already counts as
    // full.
    const fullMonth = to === endOfMonth(from);
    // If the earlier month is shorter, the comparison ends with its last day.
    const until = fullMonth ? endOfMonth(before) : shiftMonths(to, -1);
    // In their first month, members see which days are known.
    const since = before < first && first <= until ? first : before;
    const label = new Date(from).toLocaleDateString('en-US', { month: 'long', year: 'numeric', timeZone: 'UTC' });
    // The label is also the key by which periodNamed finds the period again. On the last day of
    // the month it loses "so far", so an older label may no longer match.
    periods.push({
      displayDate: fullMonth ? label : `${label} so far`,
      fullMonth,
      currentStartDate: from,
      currentEndDate: to,
      previousStartDate: before,
      previousEndDate: until,
      currentDateWithOutCurrentYear: nameOf({ from, to }, today),
      previousDateWithOutCurrentYear: nameOf({ from: since, to: until }, today),
    });
  }
  return periods;
}

const current = ({ currentStartDate: from, currentEndDate: to }: SpendingPeriod): Period => ({ from, to });
const previous = ({ previousStartDate: from, previousEndDate: to }: SpendingPeriod): Period => ({ from, to });

/** A period by its name. Without one, or if the period is gone with its transactions, it is the last full month. */
function periodNamed(member: Member, name: string | undefined): SpendingPeriod {
  const periods = spendingPeriods(member);
  const named = periods.find(({ displayDate }) => displayDate === name);
  // Periods run from newest to oldest, so the first full one is the latest.
  return named ?? periods.find(({ fullMonth }) => fullMonth) ?? periods[0] ?? refuse('Choose a period.');
}

type Keys = (transaction: TransactionRecord) => string[];

const byCategory: Keys = ({ userCategoryId }) => [String(userCategoryId)];

/** The entries that a transaction belongs to: its category or, if it isn't a necessity, its merchant. */
function keysOf(member: Member, kind: SpendingEntry['kind']): Keys {
  if (kind === 'category') return byCategory;
  const is_nice = isNiceToHave(member);
  // An empty list means that the transaction counts for no merchant.
  return (transaction) => (is_nice(transaction) ? [transaction.userDisplayMerchantName] : []);
}

/** What members could save on. Nobody can spend less on what was paid only once, so only `usual` transactions count. */
function entries(
  member: Member,
  period: SpendingPeriod,
  kind: SpendingEntry['kind'],
  usual: ReturnType<typeof isUsual>,
): SpendingEntry[] {
  const key = keysOf(member, kind);
  const within = (days: Period): TransactionRecord[] => expenses(member, days).filter(usual);
  const now = within(current(period));
  const before = totals(within(previous(period)), key);
  // Runs from the oldest month to the chosen one: for December 2026 the first date is 2026-07-01
  // and the last 2026-12-01.
  const months = Array.from({ length: months_shown }, (_, back) => {
    const date = shiftMonths(period.currentStartDate, back + 1 - months_shown);
    const to = date === period.currentStartDate ? period.currentEndDate : endOfMonth(date);
    return { date, sums: totals(within({ from: date, to }), key) };
  });
  // Starts from the current totals, so something bought only in the earlier period gets no entry.
  // Something new has no earlier sum, and its whole amount counts as the change.
  return [...totals(now, key)].map(([id, cents]) => {
    const example = now.find((transaction) => key(transaction).includes(id));
    const category = member.money.categories.find(({ userCategoryId }) => userCategoryId === example?.userCategoryId);
    return {
      id,
      kind,
      name: (kind === 'category' ? example?.userCategoryName : example?.userDisplayMerchantName) ?? id,
      icon: category?.icon ?? '',
      merchantLogo: kind === 'merchant' ? (example?.merchantLogo ?? null) : null,
      amount: cents,
      changeAmount: cents - (before.get(id) ?? 0),
      months: months.map(({ date, sums }) => ({ date, amount: sums.get(id) ?? 0 })),
    };
  });
}

/**
 * Compares spending with similar households. Their figures are monthly, so the current month only gets a share of them,
 * except for the home: its rent or mortgage is paid at once.
 */
function habits(member: Member, period: SpendingPeriod): SpendingHabit[] {
  // On December 21 this is 21/31. A peer figure of 600 dollars then becomes 406.45, is rounded to
  // 406 and ends up as 40600 cents. In a full month the share is 1.
  const part = dateOf(period.currentEndDate) / dateOf(endOfMonth(period.currentStartDate));
  // One-time expenses count here, unlike in entries.
  const yours = totals(expenses(member, current(period)), byCategory);
  const peers = peersOf(householdSize(member));
  return member.money.categories
    .filter(({ userCategoryId, isDeleted }) => !isDeleted && peers.has(userCategoryId))
    .map(({ userCategoryId, userCategoryName }) => ({
      id: String(userCategoryId),
      name: userCategoryName,
      you: yours.get(String(userCategoryId)) ?? 0,
      peers: Math.round((peers.get(userCategoryId) ?? 0) * (userCategoryId === roles.home ? 1 : part)) * 100,
    }))
    .sort((a, b) => b.you - b.peers - (a.you - a.peers));
}

export function trimmerData(member: Member, displayDate?: string): TrimmerData {
  const period = periodNamed(member, displayDate);
  const [all, usual] = [expenses(member, current(period)), isUsual(member)];
  const categories = entries(member, period, 'category', usual);
  const first = firstDay(member);
  // Set if the first known day comes after the whole earlier period: with data from December 12
  // and an earlier period that ends on November 21, it is December 12.
  const begins = first > period.previousEndDate ? first : null;
  return {
    hasPrevious: !begins && expenses(member, previous(period)).length > 0,
    begins,
    periods: spendingPeriods(member),
    period,
    current: spending(member, current(period)),
    previous: spending(member, previous(period)),
    increases: categories
      .filter(({ changeAmount }) => changeAmount >= least)
      .sort((a, b) => b.changeAmount - a.changeAmount)
      .slice(0, shown),
    optional: entries(member, period, 'merchant', usual)
      .filter(({ amount }) => amount >= least)
      .slice(0, shown),
    habits: habits(member, period),
    once: sum(
      all.filter((transaction) => !usual(transaction)),
      spent,
    ),
    unsorted: sum(
      all.filter(({ userCategoryId }) => userCategoryId === roles.uncategorized),
      spent,
    ),
    householdSize: householdSize(member),
  };
}

export function trimmerTransactions(
  member: Member,
  { displayDate, kind, id, month }: { displayDate: string; kind: SpendingEntry['kind']; id: string; month: string },
): TransactionRecord[] {
  const { currentEndDate } = periodNamed(member, displayDate);
  // Ends where the monthly amount in entries ends: September runs to the 30th, but on December 21
  // December stops at the 21st. The month must be given as its first day, because the range starts
  // there.
  const to = endOfMonth(month) < currentEndDate ? endOfMonth(month) : currentEndDate;
  const key = keysOf(member, kind);
  return expenses(member, { from: month, to })
    .filter(isUsual(member))
    .filter((transaction) => key(transaction).includes(id));
}
