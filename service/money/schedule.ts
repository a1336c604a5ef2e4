import type { Frequency, Recurrence } from '../../contract/transactions.ts';
import { type Period, steps } from '../../contract/periods.ts';
import { dayFromNow } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { isBusinessDay } from '../core/holidays.ts';
import {
  dateOf,
  daysBetween,
  endOfMonth,
  isDay,
  shiftDays,
  shiftMonths,
  startOfMonth,
  weekdayOf,
} from '../../contract/days.ts';

const monthOf = (day: string): number => Number(day.slice(5, 7));

/** This date in the month of `day`, or the last day of the month if it is shorter. */
function inMonth(day: string, date: number): string {
  const last = dateOf(endOfMonth(day));
  return `${day.slice(0, 7)}-${String(Math.min(date, last)).padStart(2, '0')}`;
}

/** The second Wednesday in the month of `day`, for example, or the day before if that is a holiday. */
function wednesdayIn(day: string, place: number): string {
  const end = `${day.slice(0, 7)}-${String(7 * place).padStart(2, '0')}`;
  const wednesday = shiftDays(end, -((weekdayOf(end) + 4) % 7));
  return isBusinessDay(wednesday) ? wednesday : shiftDays(wednesday, -1);
}

/** On which Wednesday of the month all of this came. Social Security always comes on the second, third or fourth one. */
export function usualWednesday(days: readonly string[]): number | undefined {
  // Most days are neither a Tuesday nor a Wednesday, and holidays take longer to work out.
  if (!days.every((day) => [2, 3].includes(weekdayOf(day)))) return undefined;
  return [2, 3, 4].find((place) => days.every((day) => day === wednesdayIn(day, place)));
}

/** How many months apart due dates are; it is left out if there are some in every month. */
const monthsApart: Partial<Record<Frequency, number>> = { QUARTERLY: 3, TWICE_A_YEAR: 6, YEARLY: 12 };

export interface Schedule extends Recurrence {
  is_tax?: boolean;
  /** Nobody has to make up for pay that didn't come. */
  is_pay?: boolean;
  /** Something comes on this Wednesday of each month, whatever its date is: see `usualWednesday`. */
  wednesday?: number;
  /** Lenders keep waiting for each payment. What they get long before can be an extra one. */
  for_lender?: boolean;
  /** How many days before the due date a card's statement closes. What is paid earlier isn't for it. */
  daysToPay?: number;
  /** The last day of the months for which the lender has reported that nothing is past due. */
  reportedUntil?: string;
  /** Until this day, a bank or a file has told us of all payments. Members who enter them may leave some out. */
  toldUntil?: string;
  /** The only months in which something is due, if they aren't evenly spaced. */
  months?: number[];
}

/** What was paid on a day, as a part of what is due: 1 for all of it, or more. */
export interface Paid {
  day: string;
  part: number;
}

/** A due date, the part of it that was paid already, and the day on which the due date before it was met, if it was. */
export interface Due {
  day: string;
  part: number;
  metBefore: string;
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
  const dates = Map.groupBy(days, (day) => String(dateOf(day)));
  // What is paid in two halves is due with the second one.
  const [[date, same] = []] = [...dates].sort(([a, x], [b, y]) => y.length - x.length || Number(b) - Number(a));
  return same && same.length > 1 ? date : undefined;
}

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

/** After so many days without an overdue payment, the member has most likely cancelled. Lenders keep waiting. */
export const patience = 60;

/** Some payments are this many days late, or reported late. */
export const late = 3;

/** Hardly anybody pays a card or loan more than so many days before it is due. What a lender gets earlier can be extra. */
export const earlyForLender = 10;

/**
 * Whether a payment on this day can be for a date of each month. At weekends and on bank holidays, pay comes on the last
 * business day before the date, and bills are paid on the next one.
 */
export function isPaidFor(subscriptionDay: string, day: string, is_pay: boolean): boolean {
  const [from, to] = is_pay ? [day, shiftDays(day, late)] : [shiftDays(day, -late), day];
  const due = nextDue({ subscriptionFrequency: 'MONTHLY', subscriptionDay }, undefined, shiftDays(from, -1));
  if (!due || due > to) return false;
  const skipped = is_pay ? { from: shiftDays(day, 1), to: due } : { from: due, to: shiftDays(day, -1) };
  return !steps(skipped).some(isBusinessDay);
}

/** The dates for which one of these payments can be: a bill is paid up to some days after its date, pay comes before it. */
export const datesNear = (days: readonly string[], is_pay: boolean): string[] => {
  const near = days.flatMap((day) =>
    steps(is_pay ? { from: day, to: shiftDays(day, late) } : { from: shiftDays(day, -late), to: day }),
  );
  return [...new Set(near.map((day) => String(dateOf(day))))];
};

/**
 * The date of each month for which all of these payments can be; undefined if there is none. Several dates can be possible.
 * Pay comes more often at the end of the month than just before it.
 */
export function commonDate(days: readonly string[], is_pay: boolean): string | undefined {
  const possible = datesNear(days, is_pay).sort((a, b) => Number(a) - Number(b));
  const usual = usualDate(days);
  const dates = [...(is_pay ? ['31'] : []), ...(usual ? [usual] : []), ...possible];
  return dates.find((date) => days.every((day) => isPaidFor(date, day, is_pay)));
}

export const halfMonth = 15;

/** The date of a schedule in the month that is nearest to a payment. Some are made in the month before or after. */
const nearestTo = (day: string, { subscriptionDay }: Recurrence): string | null =>
  dueAfter(shiftDays(day, -halfMonth), { subscriptionFrequency: 'MONTHLY', subscriptionDay }, day);

/**
 * The start date of a bill that is due a few times a year and begins with this payment: its due date if that is in the month
 * before or after, or else the day of the payment. Some pay weeks early, but hardly anybody pays such a bill a week late.
 */
export function beginOn(day: string, { subscriptionFrequency: frequency, subscriptionDay }: Recurrence): string {
  if (!frequency || !monthsApart[frequency]) return day;
  const due = dueAfter(shiftDays(day, -6), { subscriptionFrequency: 'MONTHLY', subscriptionDay }, day);
  const is_near = due && due <= shiftDays(day, halfMonth);
  return is_near && startOfMonth(due) !== startOfMonth(day) ? due : day;
}

/** Estimated taxes are due in the middle of these months. */
const taxMonths = [1, 4, 6, 9];

/** Whether quarterly payments are estimated taxes: these aren't three months apart. */
function areTaxes({ subscriptionFrequency, is_tax }: Schedule, paid: Paid[]): boolean {
  const is_uneven = new Set(paid.map(({ day }) => monthOf(day) % 3)).size > 1;
  return (
    subscriptionFrequency === 'QUARTERLY' &&
    (is_tax || is_uneven) &&
    paid.every(({ day }) => Math.abs(dateOf(day) - 15) <= 5 && taxMonths.includes(monthOf(day)))
  );
}

/** Whether whole periods lie between two payments, even if some were a little early or late. */
function areInStep(first: string, second: string, apart: number): boolean {
  const more = daysBetween(first, second) % apart;
  return Math.min(more, apart - more) <= late;
}

/**
 * The oldest due date that is still open or, with `after`, the first one after that day. It can be over: then the payment is
 * overdue. `paid` has the payments that were made, the oldest first. Due dates up to `settledUntil` need none.
 *
 * Each payment is for the oldest due date that is open, so it never counts for two of them. But whoever pays a bill on time
 * has most likely paid the earlier ones, too, in a way that we don't see. The first payment that we know of, and the first
 * one after a long pause, is for the nearest due date.
 */
export function firstUnmet(given: Schedule, paid: Paid[], settledUntil = '', after = ''): Due | null {
  const is_fixed = isFixed(given);
  const startDate = given.startDate || (is_fixed && !paid.length && settledUntil ? shiftDays(settledUntil, 1) : '');
  const schedule = { ...given, startDate, months: areTaxes(given, paid) ? taxMonths : undefined };
  const apart = daysApart[given.subscriptionFrequency ?? 'MONTHLY'];
  const nearest = Math.min(45, Math.floor(apart / 2));
  const { for_lender, daysToPay, reportedUntil = '', toldUntil = '' } = given;
  // Nothing but the payments tells which weeks are meant by "every two weeks". So one in another week begins the rhythm anew.
  const follows_weeks = given.subscriptionFrequency === 'EVERY_TWO_WEEKS' && !for_lender;
  const longest = Math.max(given.is_pay || follows_weeks ? 0 : patience, apart / 2);

  /**
   * The last due date that a payment on this day can be for. What a lender gets long before can be an extra payment. But if
   * the due date has passed without another one, it was for that date.
   */
  const latestFor = (due: string, day: string): string => {
    const is_over = due < dayFromNow(0);
    if (for_lender) return shiftDays(day, is_over ? (daysToPay ?? apart) : earlyForLender);
    return shiftDays(day, is_over ? Math.max(nearest, 7) : nearest);
  };

  /** The due date that was met last or, if the dates follow from the payments, the day of the last one. */
  let last: string | undefined;
  let due = startDate ? nextDue(schedule, last, '') : undefined;
  /** The part of it that was paid already. */
  let part = 0;
  let metBefore = '';
  const skip = (until: string): void => {
    if (due === null || (due && due > until)) return;
    [due, part] = [nextDue(schedule, last, until || undefined), 0];
  };
  /** Whether payments come on another date than `due` lately, and the next one can still come on that date. */
  const hasOtherDate = (due: string): boolean => {
    const [before, newest] = paid.slice(-2);
    if (!before || !newest || !areInStep(before.day, newest.day, apart)) return false;
    return !areInStep(newest.day, due, apart) && newest.day >= dayFromNow(-apart - late);
  };
  /**
   * Whether the open payment is missing, though the newest report has nothing past due: lenders only report what is a month
   * late. We only know that if a bank tells us of the payments, and the last one, `before`, was made long before the due date.
   * If the next one, on `day`, comes as usual, we may just not have seen the one in between. And if all of them come on
   * another date, the due date may have changed.
   */
  const isMissing = (before?: Paid, day?: string): boolean => {
    if (!due || due > toldUntil || due < startOfMonth(reportedUntil)) return false;
    if (before && (day ? areInStep(before.day, day, apart) : hasOtherDate(due))) return false;
    return (before?.day ?? '') <= shiftDays(due, -nearest);
  };
  /** Skips what was settled before a day. Lenders only report what is a month late, so the rest of a part stays due. */
  const settle = (before?: Paid, day?: string): void => {
    if (!day || settledUntil < day) skip(settledUntil);
    if (!part && (!day || reportedUntil < day) && !isMissing(before, day)) skip(reportedUntil);
  };

  for (const [place, { day, part: added }] of paid.entries()) {
    const before = paid[place - 1];
    const is_marked = due && due <= settledUntil && settledUntil < day;
    if (due) settle(before, day);
    if (due === null) break;
    // Members also mark a bill as paid when they have just paid it. That isn't an early payment for the next due date.
    if (is_marked && day <= shiftDays(settledUntil, 1 + late) && due && due > shiftDays(day, late)) continue;
    const is_other_week = follows_weeks && due && Math.abs(daysBetween(due, day)) === 7;
    if (!due || due < shiftDays(day, -longest) || is_other_week) {
      due = nextDue(schedule, day, shiftDays(day, added < 1 ? late : nearest));
      // A card's payment is for the statement that has closed before it, even if the due date before that is nearer.
      if (daysToPay && added >= 1 && due && due <= latestFor(due, day)) due = nextDue(schedule, day, due);
      // The rest of a part that was paid when it was due had most likely been paid before.
      [last, part] = [day, added < 1 && due && due <= shiftDays(day, nearest) ? added : 0];
      continue;
    }
    const own = for_lender || added < 1 ? null : nextDue(schedule, last, shiftDays(day, -late - 1));
    if (own && own > due && own <= shiftDays(day, late)) [due, part] = [own, 0];
    // What was paid long before can be an extra payment. Small payments add up, whenever they are made, but not for a card's
    // statement that hasn't closed yet.
    if (added >= 1 ? due > latestFor(due, day) : daysToPay && due >= shiftDays(day, daysToPay)) continue;
    part += added;
    if (part < 1) continue;
    // What is more than one payment also settles others that are overdue. Whoever makes up for a missed one pays the next one
    // with it if that is due soon.
    const was_missed = due < shiftDays(day, -late);
    // A whole payment to a loan after a part of the missed one leaves that part for the next due date.
    const kept = for_lender && !daysToPay && was_missed && added >= 1 ? part - added : 0;
    // What is paid before the start date is for that date, so the next payment isn't due then, but one period later.
    const is_dated = is_fixed || day < startDate;
    metBefore = day;
    do {
      last = is_dated ? due : day;
      due = nextDue(schedule, last, is_dated ? due : shiftDays(day, late));
      part -= 1;
    } while (due && due <= (was_missed ? latestFor(due, day) : day) && part >= 1);
    part = Math.min(Math.max(0, part), kept);
  }
  settle(paid.at(-1));
  skip(after);
  return due ? { day: due, part, metBefore } : null;
}

/** When the next payment is due. */
export const nextExpected = (...given: Parameters<typeof firstUnmet>): string | null =>
  firstUnmet(...given)?.day ?? null;

/** Whether something can be due in a period, going by its date or weekday alone. */
export function mayBeDue({ subscriptionFrequency: frequency, ...schedule }: Recurrence, { from, to }: Period): boolean {
  const by_month = frequency && monthsApart[frequency] ? 'MONTHLY' : frequency;
  const subscriptionFrequency = frequency === 'EVERY_TWO_WEEKS' ? 'WEEKLY' : by_month;
  const due = nextDue(
    { ...schedule, subscriptionFrequency, startDate: '', endDate: '' },
    undefined,
    shiftDays(from, -1),
  );
  return due !== null && due <= to;
}

export const isByWeek = ({ subscriptionFrequency: frequency }: Recurrence): boolean =>
  frequency === 'WEEKLY' || frequency === 'EVERY_TWO_WEEKS';

/** Whether the member has chosen the dates or the weekday. Otherwise, they follow from the payments. */
export function isFixed(schedule: Recurrence): boolean {
  const { subscriptionDay, subscriptionSemiMonthDays, subscriptionWeekDay } = schedule;
  if (isByWeek(schedule)) return Boolean(subscriptionWeekDay);
  return Boolean(schedule.subscriptionFrequency === 'TWICE_A_MONTH' ? subscriptionSemiMonthDays : subscriptionDay);
}

/** The two dates in each month of which one is known. */
const twiceWith = (date: number): number[] =>
  date > halfMonth ? [Math.min(date - halfMonth, halfMonth), date] : [date, date + halfMonth];

function dueAfter(today: string, schedule: Schedule, last?: string, first?: string): string | null {
  const {
    subscriptionFrequency: frequency,
    subscriptionDay,
    subscriptionWeekDay,
    subscriptionSemiMonthDays,
    wednesday,
  } = schedule;
  if (!frequency) return null;
  if (wednesday) {
    const next = wednesdayIn(today, wednesday);
    return next > today ? next : wednesdayIn(shiftMonths(today, 1), wednesday);
  }

  if (isByWeek(schedule)) {
    const known = first ?? last;
    if (!subscriptionWeekDay && !known) return null;
    const weekday = subscriptionWeekDay ? Number(subscriptionWeekDay) : weekdayOf(known ?? today);
    // The first payment isn't due before the start date. Later ones are counted from the last, which may have been a
    // few days early or late.
    const from = first ? shiftDays(first, 3) : (last ?? today);
    let day = shiftDays(from, ((weekday - weekdayOf(from) + 10) % 7) - 3);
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
