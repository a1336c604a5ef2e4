import { type Period, steps } from '../../contract/periods.ts';
import type { Frequency, Recurrence } from '../../contract/transactions.ts';
import { middle } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { mostDays } from '../records/money-transaction.ts';
import { dateOf, daysBetween, endOfMonth, isDay, monthsBetween, shiftDays, weekdayOf } from '../../contract/days.ts';

// On which days something is due, and which of them are still open. Only days count here: `payments.ts` says what paid for a
// bill, and `due.ts` what we would know of.

/** On average, so many days lie between two due dates. */
export const daysApart: Record<Frequency, number> = {
  WEEKLY: 7,
  EVERY_TWO_WEEKS: 14,
  TWICE_A_MONTH: 15,
  MONTHLY: 30,
  QUARTERLY: 91,
  TWICE_A_YEAR: 182,
  YEARLY: 365,
};

/** What isn't due every week or month is due in each second week, each third month and so on. */
const steppedBy: Partial<Record<Frequency, number>> = {
  EVERY_TWO_WEEKS: 2,
  QUARTERLY: 3,
  TWICE_A_YEAR: 6,
  YEARLY: 12,
};

export interface Schedule extends Recurrence {
  /** The day before the one on which the bill was marked as paid, or its schedule was set. */
  settledUntil?: string;
  /** For a card: how many days before the due date its statement closes. */
  daysToPay?: number;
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
  // Later due dates can have a year with five digits, and texts with these aren't in order.
  if (startDate && startDate > '9990') refuse('Choose an earlier start date.');
}

const isByWeek = ({ subscriptionFrequency: frequency }: Recurrence): boolean =>
  frequency === 'WEEKLY' || frequency === 'EVERY_TWO_WEEKS';

/** What is at most so many days early or late is on time. */
export const nearDays = ({ subscriptionFrequency: frequency }: Recurrence): number =>
  frequency === 'WEEKLY' ? 3 : mostDays;

/** A bill is paid at most half a period and 15 days before it is due. */
export const aheadDays = ({ subscriptionFrequency: frequency = 'MONTHLY' }: Recurrence): number =>
  Math.min(15, Math.floor(daysApart[frequency] / 2));

/** This date in the month of `day`, or the last day of the month if it is shorter. */
function inMonth(day: string, date: number): string {
  const last = dateOf(endOfMonth(day));
  return `${day.slice(0, 7)}-${String(Math.min(date, last)).padStart(2, '0')}`;
}

/** The second Wednesday in the month of `day`, for example. */
function wednesdayIn(day: string, place: number): string {
  const end = inMonth(day, 7 * place);
  return shiftDays(end, -((weekdayOf(end) + 4) % 7));
}

/**
 * What came on the second Wednesday three times, for example, comes so again. Social Security does, a day early before a
 * holiday, and members can't choose it.
 */
function usualWednesday(paid: readonly string[]): number | undefined {
  const isOn = (place: number) => (day: string) => [0, -1].includes(daysBetween(wednesdayIn(day, place), day));
  return paid.length < 3 ? undefined : [2, 3, 4].find((place) => paid.slice(-3).every(isOn(place)));
}

/** The date in the middle of the last three payments. */
const usualDate = (paid: readonly string[]): number => middle(paid.slice(-3).map(dateOf));

/** Without chosen dates, pay that comes twice a month is due on the usual date of every other payment. */
function twiceAMonth(paid: readonly string[]): number[] {
  const [one, other] = [0, 1].map((odd) => usualDate(paid.filter((_, place) => (paid.length - place) % 2 === odd)));
  const known = one || other || 0;
  return one && other ? [one, other].sort((a, b) => a - b) : known > 15 ? [known - 15, known] : [known, known + 15];
}

/**
 * A bill is due on the chosen date or, without one, on the date in the middle of its last three payments. As long as there is
 * neither, nobody knows.
 */
function datesIn({ from, to }: Period, schedule: Schedule, paid: readonly string[]): string[] {
  const { subscriptionFrequency, subscriptionDay, subscriptionSemiMonthDays, subscriptionWeekDay } = schedule;
  const is_twice = subscriptionFrequency === 'TWICE_A_MONTH';
  const chosen = isByWeek(schedule) ? subscriptionWeekDay : is_twice ? subscriptionSemiMonthDays : subscriptionDay;
  if (!chosen && !paid.length) return [];
  if (isByWeek(schedule)) {
    const weekday = Number(chosen || middle(paid.slice(-3).map(weekdayOf)));
    return steps({ from, to }).filter((day) => weekdayOf(day) === weekday);
  }
  const dates = chosen ? chosen.split(',').map(Number) : is_twice ? twiceAMonth(paid) : [usualDate(paid)];
  const wednesday = chosen || is_twice ? undefined : usualWednesday(paid);
  return steps({ from, to }, true)
    .flatMap((month) => (wednesday ? wednesdayIn(month, wednesday) : dates.map((date) => inMonth(month, date))))
    .filter((day) => day >= from && day <= to);
}

/**
 * What isn't due every week or month is counted from its start date or, without one, from the newest payment. A start date is
 * also a chosen date, unless the member has chosen another.
 */
function dueDates(period: Period, schedule: Schedule, paid: readonly string[]): string[] {
  const { subscriptionFrequency: frequency = 'MONTHLY', startDate, settledUntil } = schedule;
  const [step, newest] = [steppedBy[frequency], paid.at(-1)];
  const known = startDate ? [startDate] : paid;
  const dates = datesIn(period, schedule, known);
  if (!step) return dates;
  // The newest payment can have been made some days after its date.
  const before = isByWeek(schedule) ? 3 : 15;
  const from = startDate || (newest ? shiftDays(newest, -before) : shiftDays(settledUntil || dayFromNow(-1), 1));
  const [first = from] = datesIn({ from, to: shiftDays(from, 31) }, schedule, known);
  return dates.filter((day) =>
    isByWeek(schedule) ? daysBetween(first, day) % (7 * step) === 0 : monthsBetween(first, day) % step === 0,
  );
}

/**
 * The due dates after a day that no payment has closed, the oldest first: those that are over, and the next one. `paid` has the
 * days of the payments, the oldest first.
 *
 * - A payment is for the last due date that has come, or comes within five days (three, for a weekly bill). If that
 *   one is paid, it is for the next one, as long as that is at most half a period and 15 days away. Everything else is extra.
 * - A payment also closes all dates before its own.
 * - The first payment that we know of is for the last date that is at most so far ahead.
 * - A card can be paid as soon as its statement has closed.
 * - "Mark as paid" closes all dates before the day on which it was pressed. A payment in the next five days was for them.
 */
export function openDates(schedule: Schedule, paid: readonly string[], after = ''): string[] {
  const { subscriptionFrequency: frequency = 'MONTHLY', startDate = '', endDate, settledUntil = '' } = schedule;
  const ahead = schedule.daysToPay ?? aheadDays(schedule);
  const [today, newest = ''] = [dayFromNow(0), paid.at(-1)];
  const known = paid[0] ? shiftDays(paid[0], -31) : shiftDays(settledUntil || dayFromNow(-1), 1);
  const from = known > startDate ? known : startDate;
  const latest = [from, today, after, newest].sort().at(-1) ?? today;
  const dates = dueDates({ from, to: shiftDays(latest, daysApart[frequency] + 31) }, schedule, paid);
  const lastUntil = (day: string): string => dates.findLast((date) => date <= day) ?? '';

  const marked = lastUntil(settledUntil);
  /** The newest date that is closed. */
  let closed = '';
  /** Until this day, payments are for the dates that were marked as paid. */
  let forMarked = '';
  for (const day of paid) {
    if (day > settledUntil && marked > closed) [closed, forMarked] = [marked, shiftDays(settledUntil, 1 + mostDays)];
    const own = lastUntil(shiftDays(day, closed ? nearDays(schedule) : ahead));
    const next = dates.find((date) => date > closed);
    if (own > closed) closed = own;
    else if (next && next <= shiftDays(day, ahead) && day > forMarked) closed = next;
  }
  const open = dates.filter((date) => date > closed && date > marked && date > after && !(endDate && date > endDate));
  const next = open.findIndex((date) => date >= today);
  return next < 0 ? open : open.slice(0, next + 1);
}
