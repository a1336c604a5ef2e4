import type { Recurrence } from '../../contract/transactions.ts';
import { dayFromNow } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { daysBetween, endOfMonth, isDay, shiftDays, shiftMonths, startOfMonth } from '../../contract/days.ts';

/** This date in the month of `day`, or the last day of the month if it is shorter. */
function inMonth(day: string, date: number): string {
  const last = Number(endOfMonth(day).slice(8));
  return `${day.slice(0, 7)}-${String(Math.min(date, last)).padStart(2, '0')}`;
}

const months: Partial<Record<NonNullable<Recurrence['subscriptionFrequency']>, number>> = { QUARTERLY: 3, YEARLY: 12 };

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
export function nextDue(schedule: Recurrence, last: string | undefined, today = dayFromNow(0)): string | null {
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
  const [[date, same] = []] = [...dates].sort(([, a], [, b]) => b.length - a.length);
  return same && same.length > 1 ? date : undefined;
}

const usually_early = 10;
/** A payment may be made this many days before it is due. If it is made earlier, it is an extra payment. */
const early: Partial<Record<NonNullable<Recurrence['subscriptionFrequency']>, number>> = {
  WEEKLY: 3,
  EVERY_TWO_WEEKS: 5,
  TWICE_A_MONTH: 5,
  // Estimated taxes are due two, three and four months after each other.
  QUARTERLY: 45,
};
/** A payment that is made later than this many days after its due date has begun a new rhythm, as after a pause. */
const mostLate: typeof early = { EVERY_TWO_WEEKS: 6, QUARTERLY: 45, YEARLY: 180 };
/** The next due date isn't this soon after a payment, because some payments are a few days late. */
const late = 3;

const half_month = 15;

/**
 * Whether the last three payments of a monthly bill were all made too early to count, but nearer to their due date than to
 * the one before. Then they are no extra payments: the member pays as soon as the bill arrives.
 */
function isAlwaysEarly(schedule: Recurrence, paid: string[]): boolean {
  if ((schedule.subscriptionFrequency ?? 'MONTHLY') !== 'MONTHLY' || !schedule.subscriptionDay) return false;
  const last = paid.slice(-3);
  const dues = new Set(
    last.flatMap((day) => {
      const due = dueAfter(day, schedule);
      const ahead = due ? daysBetween(day, due) : 0;
      return ahead > usually_early && ahead <= half_month ? due : [];
    }),
  );
  return dues.size === 3;
}

/** The due date for which the first known payment was made; null if it was far from any, or before the schedule began. */
function metBy(schedule: Recurrence, day: string, days_early: number): string | null {
  if (schedule.startDate && schedule.startDate > day) return null;
  const due = nextDue(schedule, day, shiftDays(day, -late - 1));
  return due && due <= shiftDays(day, days_early) ? due : null;
}

/**
 * When the next payment is due after those that were made; `paid` are their days, the oldest first. Due dates up to
 * `settledUntil` need no payment. The result can lie in the past: then the payment is overdue.
 */
export function nextExpected(schedule: Recurrence, paid: string[], settledUntil = ''): string | null {
  const frequency = schedule.subscriptionFrequency ?? 'MONTHLY';
  const is_early = isAlwaysEarly(schedule, paid);
  const days_early = is_early ? half_month : (early[frequency] ?? usually_early);
  const days_late = mostLate[frequency] ?? 0;
  const is_fixed = Boolean(isByWeek(schedule) ? schedule.subscriptionWeekDay : schedule.subscriptionDay);
  let due = paid[0] ? metBy(schedule, paid[0], days_early) : null;
  let last: string | undefined;
  for (const day of paid) {
    if (due && shiftDays(day, days_early) < due) continue;
    last = is_fixed && due && day <= shiftDays(due, days_late) ? due : day;
    const after = shiftDays(day, is_early ? half_month : late);
    due = nextDue(schedule, last, due && due > after ? due : after);
  }
  const is_over = last && !due;
  return is_over || (due && due > settledUntil) ? due : nextDue(schedule, last, settledUntil || undefined);
}

export const isByWeek = ({ subscriptionFrequency: frequency }: Recurrence): boolean =>
  frequency === 'WEEKLY' || frequency === 'EVERY_TWO_WEEKS';

/** The two dates in each month of which one is known. */
const twiceWith = (date: number): number[] =>
  date > half_month ? [date - half_month, date] : [date, date + half_month];

function dueAfter(today: string, schedule: Recurrence, last?: string, first?: string): string | null {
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

  const known = Number((first ?? last)?.slice(8));
  const dates = (
    frequency === 'TWICE_A_MONTH'
      ? subscriptionSemiMonthDays
        ? subscriptionSemiMonthDays.split(',').map(Number)
        : twiceWith(known)
      : [Number(subscriptionDay ?? known)]
  ).filter(Boolean);
  if (!dates.length) return null;
  const step = months[frequency] ?? 1;
  // Some payments are made in the month before or after their due date.
  const nearest =
    step > 1 && last && dueAfter(shiftDays(last, -15), { subscriptionFrequency: 'MONTHLY', subscriptionDay }, last);
  let month = startOfMonth(first ?? (nearest ? shiftMonths(startOfMonth(nearest), step) : today));
  for (;;) {
    const next = dates.map((date) => inMonth(month, date)).find((day) => day > today);
    if (next) return next;
    month = shiftMonths(month, step);
  }
}
