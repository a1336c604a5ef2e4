import type { Frequency, Recurrence } from '../../contract/transactions.ts';
import type { Period } from '../../contract/periods.ts';
import { dayFromNow } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { daysBetween, endOfMonth, isDay, shiftDays, shiftMonths, startOfMonth } from '../../contract/days.ts';

const monthOf = (day: string): number => Number(day.slice(5, 7));

/** This date in the month of `day`, or the last day of the month if it is shorter. */
function inMonth(day: string, date: number): string {
  const last = Number(endOfMonth(day).slice(8));
  return `${day.slice(0, 7)}-${String(Math.min(date, last)).padStart(2, '0')}`;
}

/** How many months apart due dates are; it is left out if there are some in every month. */
const monthsApart: Partial<Record<Frequency, number>> = { QUARTERLY: 3, TWICE_A_YEAR: 6, YEARLY: 12 };

export interface Schedule extends Recurrence {
  is_tax?: boolean;
  /** How many days before its due date something may be paid. What is paid earlier is an extra payment. */
  days_early?: number;
  /** The only months in which something is due, if they aren't evenly spaced. */
  months?: number[];
}

/** What was paid on a day, as a part of what is due: 1 for all of it, or more. */
export interface Paid {
  day: string;
  part: number;
}

/** A due date, and the part of it that was paid already. */
export interface Due {
  day: string;
  part: number;
}

/** Whether a text is empty, or a list of numbers in this range. */
const isWithin = (text = '', from: number, to: number): boolean =>
  !text || text.split(',').every((part) => Number(part) >= from && Number(part) <= to);

export function checkDates({ startDate, endDate, ...dates }: Recurrence): void {
  const { subscriptionDay, subscriptionSemiMonthDays, subscriptionWeekDay } = dates;
  if (![subscriptionDay, subscriptionSemiMonthDays].every((text) => isWithin(text, 1, 31))) refuse('Choose a date.');
  if (!isWithin(subscriptionWeekDay, 0, 6)) refuse('Choose a day of the week.');
  if ([startDate, endDate].some((day) => day && !isDay(day))) refuse('Choose a date.');
  if (startDate && endDate && endDate < startDate) refuse('The end date is before the start date.');
}

/**
 * The next due date after `today`; null if it can't be worked out, or if the schedule has ended. `last` is the due
 * date that was met last or, if it isn't known, the day of the last payment.
 */
export function nextDue(schedule: Schedule, last: string | undefined, today = dayFromNow(0)): string | null {
  const { startDate, endDate } = schedule;
  // If there was no payment since the start date, due dates are counted from the start date.
  const first = startDate && startDate > (last ?? '') ? startDate : undefined;
  const due = dueAfter(first && first > today ? shiftDays(first, -1) : today, schedule, last, first);
  return due && endDate && due > endDate ? null : due;
}

/**
 * The date on which something was paid most often; undefined if all dates differ. What is paid on the last day of each
 * month is due on the 31st.
 */
export function usualDate(days: readonly string[]): string | undefined {
  if (days.length > 1 && days.every((day) => day === endOfMonth(day))) return '31';
  const dates = Map.groupBy(days, (day) => String(Number(day.slice(8))));
  // What is paid in two halves is due with the second one.
  const [[date, same] = []] = [...dates].sort(([a, x], [b, y]) => y.length - x.length || Number(b) - Number(a));
  return same && same.length > 1 ? date : undefined;
}

export const halfMonth = 15;

/** A payment may be made this many days before it is due, or else half a month. Earlier ones are extra payments. */
const early: Partial<Record<Frequency, number>> = {
  WEEKLY: 3,
  EVERY_TWO_WEEKS: 5,
  TWICE_A_MONTH: 5,
  QUARTERLY: 45,
  TWICE_A_YEAR: 45,
  YEARLY: 45,
};
/** A payment that is made later than this many days after its due date has begun a new rhythm, as after a pause. */
const mostLate: typeof early = { EVERY_TWO_WEEKS: 6, QUARTERLY: 45, TWICE_A_YEAR: 90, YEARLY: 180 };
/** The next due date isn't this soon after a payment, because some payments are a few days late, or reported late. */
export const late = 3;

/**
 * Whether the last three payments of a monthly bill were all made too early to count, but nearer to their due date than to
 * the one before. Then they are no extra payments: the member pays as soon as the bill arrives.
 */
function isAlwaysEarly(schedule: Schedule, paid: string[]): boolean {
  const { days_early = halfMonth } = schedule;
  if ((schedule.subscriptionFrequency ?? 'MONTHLY') !== 'MONTHLY' || !schedule.subscriptionDay) return false;
  const last = paid.slice(-3);
  const dues = new Set(
    last.flatMap((day) => {
      const due = dueAfter(day, schedule);
      const ahead = due ? daysBetween(day, due) : 0;
      return ahead > days_early && ahead <= halfMonth ? due : [];
    }),
  );
  return dues.size === 3;
}

/** The date of a schedule in the month that is nearest to a payment. Some are made in the month before or after. */
const nearestTo = (day: string, { subscriptionDay }: Recurrence): string | null =>
  dueAfter(shiftDays(day, -halfMonth), { subscriptionFrequency: 'MONTHLY', subscriptionDay }, day);

/** Estimated taxes are due in the middle of these months. */
const taxMonths = [1, 4, 6, 9];

/** The months in which a quarterly payment is due; undefined if they are three months apart. */
function unevenMonths(schedule: Schedule, days: string[]): number[] | undefined {
  if (schedule.subscriptionFrequency !== 'QUARTERLY') return undefined;
  const paid = days.map((day) => monthOf(nearestTo(day, schedule) ?? day));
  /** How many of them would fit the same even rhythm. */
  const even = (all: number[]): number =>
    Math.max(...[0, 1, 2].map((rest) => all.filter((month) => month % 3 === rest).length));
  const is_tax =
    days.every((day) => Math.abs(Number(day.slice(8)) - 15) <= 5) && paid.every((month) => taxMonths.includes(month));
  if (is_tax && paid.length && (schedule.is_tax || even(paid) < paid.length)) return taxMonths;
  const year = paid.slice(-4);
  return paid.length > 4 && paid.at(-5) === paid.at(-1) && even(year) < 3 ? year : undefined;
}

/** The due date for which the first known payment was made; null if it was far from any, or before the schedule began. */
function metBy(schedule: Recurrence, day: string, days_early: number): string | null {
  if (schedule.startDate && schedule.startDate > day) return null;
  const due = nextDue(schedule, day, shiftDays(day, -late - 1));
  return due && due <= shiftDays(day, days_early) ? due : null;
}

/**
 * The first due date that isn't met by the payments that were made, the oldest first. Due dates up to `settledUntil`
 * need no payment. The result can lie in the past: then the payment is overdue.
 */
export function firstUnmet(given: Schedule, paid: Paid[], settledUntil = ''): Due | null {
  const frequency = given.subscriptionFrequency ?? 'MONTHLY';
  const whole = paid.flatMap(({ day, part }) => (part < 1 ? [] : day));
  const schedule = { ...given, months: unevenMonths(given, whole) };
  const is_early = isAlwaysEarly(schedule, whole);
  const days_early = is_early ? halfMonth : (early[frequency] ?? given.days_early ?? halfMonth);
  const days_late = mostLate[frequency] ?? 0;
  const is_fixed = isFixed(schedule);
  let due = paid[0] ? metBy(schedule, paid[0].day, days_early) : null;
  let last: string | undefined;
  /**
   * How much was paid for `due` so far, how much of it so late that it can be for the next one, and how much since the
   * last due date was met.
   */
  let [so_far, late_part, newly] = [0, 0, 0];
  for (const { day, part } of paid) {
    // Small payments add up, whenever they are made.
    if (part >= 1 && due && shiftDays(day, days_early) < due) continue;
    so_far += part;
    newly += part;
    if (part < 1 && due && day > shiftDays(due, late)) late_part += part;
    if (so_far < 1) continue;
    // If the late payments alone were enough, nothing is left of them.
    [so_far, late_part, newly] = [late_part < 1 ? late_part : 0, 0, 0];
    last = is_fixed && due && day <= shiftDays(due, days_late) ? due : day;
    const after = shiftDays(day, is_early ? halfMonth : late);
    due = nextDue(schedule, last, due && due > after ? due : after);
  }
  if (due && due > settledUntil) return { day: due, part: newly };
  const is_over = last && !due;
  const day = is_over ? null : nextDue(schedule, last, settledUntil || undefined);
  return day ? { day, part: 0 } : null;
}

/** When the next payment is due. */
export const nextExpected = (...given: Parameters<typeof firstUnmet>): string | null =>
  firstUnmet(...given)?.day ?? null;

/** Whether something can be due in a period, going by its date or weekday alone. */
export function mayBeDue({ subscriptionFrequency: frequency, ...schedule }: Recurrence, { from, to }: Period): boolean {
  const subscriptionFrequency = frequency && monthsApart[frequency] ? 'MONTHLY' : frequency;
  const due = nextDue(
    { ...schedule, subscriptionFrequency, startDate: '', endDate: '' },
    undefined,
    shiftDays(from, -1),
  );
  return due !== null && due <= to;
}

export const isByWeek = ({ subscriptionFrequency: frequency }: Recurrence): boolean =>
  frequency === 'WEEKLY' || frequency === 'EVERY_TWO_WEEKS';

/**
 * Whether the member has chosen a date or weekday. Otherwise, it follows from the payments. What is due twice a month may
 * have a single date left from when it was monthly, which says nothing about the two.
 */
export const isFixed = (schedule: Recurrence): boolean =>
  schedule.subscriptionFrequency !== 'TWICE_A_MONTH' &&
  Boolean(isByWeek(schedule) ? schedule.subscriptionWeekDay : schedule.subscriptionDay);

/** The two dates in each month of which one is known. */
const twiceWith = (date: number): number[] =>
  date > halfMonth ? [Math.min(date - halfMonth, halfMonth), date] : [date, date + halfMonth];

function dueAfter(today: string, schedule: Schedule, last?: string, first?: string): string | null {
  const {
    subscriptionFrequency: frequency,
    subscriptionDay,
    subscriptionWeekDay,
    subscriptionSemiMonthDays,
  } = schedule;
  if (!frequency) return null;

  if (isByWeek(schedule)) {
    const known = first ?? last;
    if (!subscriptionWeekDay && !known) return null;
    const weekday = subscriptionWeekDay ? Number(subscriptionWeekDay) : new Date(known ?? today).getUTCDay();
    // The first payment isn't due before the start date. Later ones are counted from the last, which may have been a
    // few days early or late.
    const from = first ? shiftDays(first, 3) : (last ?? today);
    let day = shiftDays(from, ((weekday - new Date(from).getUTCDay() + 10) % 7) - 3);
    while (day <= today) day = shiftDays(day, frequency === 'WEEKLY' ? 7 : 14);
    return day;
  }

  const counted = first ?? last;
  const known = Number(counted?.slice(8));
  const dates = (
    frequency === 'TWICE_A_MONTH'
      ? subscriptionSemiMonthDays
        ? subscriptionSemiMonthDays.split(',').map(Number)
        : twiceWith(counted && counted === endOfMonth(counted) ? 31 : known)
      : [Number(subscriptionDay ?? known)]
  ).filter(Boolean);
  if (!dates.length) return null;
  const { months } = schedule;
  const step = months ? 1 : (monthsApart[frequency] ?? 1);
  const nearest = monthsApart[frequency] && last && nearestTo(last, schedule);
  let month = startOfMonth(first ?? (nearest ? shiftMonths(startOfMonth(nearest), step) : today));
  for (;;) {
    const next = dates.map((date) => inMonth(month, date)).find((day) => day > today);
    if (next && months?.includes(monthOf(next)) !== false) return next;
    month = shiftMonths(month, step);
  }
}
