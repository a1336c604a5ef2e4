import { convertUtcTimeNumberToEst, DateToText, readDate } from '../../../shared/util/dates';
import { numberSuffix } from '../../../shared/util/numbers';

/** The days on which the credit account can be paid. A day is a `Date` at midnight in the member's time zone. */

export interface DayChoice {
  labels: string[];
  values: string[];
}

/**
 * The days of the month on which automatic payments can be made. By default, these are the days that every month has.
 */
export function AutopayDayValues(days?: readonly (number | string)[] | null): DayChoice {
  const offered = days?.length ? days : Array.from({ length: 28 }, (_, i) => i + 1);
  const numbers = offered.map((day) => (day === '' ? NaN : Number(day))).filter(Number.isFinite);
  return { labels: numbers.map((day) => `${numberSuffix(day)} of each month`), values: numbers.map(String) };
}

/** Reads the service's current date, which may include a time. */
export const ReadAppClock = (value: unknown): Date | null => (typeof value === 'string' ? readDate(value) : null);

/** The current time. If the service's clock has a date only, the phone's time is added. */
export function ReferenceNow(clock: Date | null, device = new Date()): Date {
  if (!clock) return device;
  if (clock.getHours() || clock.getMinutes() || clock.getSeconds() || clock.getMilliseconds()) return clock;
  const now = new Date(device);
  now.setFullYear(clock.getFullYear(), clock.getMonth(), clock.getDate());
  return now;
}

const midnight = (date: Date): Date => new Date(date.getFullYear(), date.getMonth(), date.getDate());
const nextDay = (date: Date): Date => new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1);

/** A date as a text, such as "2026-12-21". */
export const FormatDateKey = (date: Date): string => date.toLocaleDateString('sv'); // the Swedish format is the ISO format

export function IsScheduledPaymentToday(day: string, now: Date): boolean {
  const date = readDate(day.trim());
  return date !== null && FormatDateKey(date) === FormatDateKey(now);
}

/** Dates in the format of `FormatDateKey`. Invalid dates are kept as they are, and never match a day. */
export function HolidayKeys(dates: unknown): Set<string> {
  const texts = (Array.isArray(dates) ? dates : []).map((date) => String(date ?? '').trim()).filter(Boolean);
  return new Set(
    texts.map((text) => {
      if (/^.{4}-..-../.test(text)) return text.slice(0, 10);
      const date = readDate(text);
      return date ? FormatDateKey(date) : text;
    }),
  );
}

export interface PayRules {
  holidays: ReadonlySet<string>;
  /** The days of the month on which payments can be made. If empty, all days are possible. */
  days: readonly number[];
}

export const IsBusinessDay = (date: Date, holidays: ReadonlySet<string>): boolean =>
  ![0, 6].includes(date.getDay()) && !holidays.has(FormatDateKey(date));

/** Counts the business days after `from`, including `to`. */
export function GetBusinessDaysBeforePayment(
  from: Date | null,
  to: Date | null,
  holidays: ReadonlySet<string>,
): number {
  if (!from || !to) return 0;
  let count = 0;
  for (let day = nextDay(from); day <= midnight(to); day = nextDay(day)) if (IsBusinessDay(day, holidays)) count += 1;
  return count;
}

/** The date itself or, if no payments are possible on it, the next possible date. */
export function NormalizeToPossiblePayDay(date: Date, days: readonly unknown[]): Date {
  const possible = days.filter((day) => typeof day === 'number').sort((a, b) => a - b);
  const [first] = possible;
  if (first === undefined) return date;
  const next = possible.find((day) => day >= date.getDate());
  if (next === undefined) return new Date(date.getFullYear(), date.getMonth() + 1, first);
  const moved = new Date(date);
  moved.setDate(next);
  return moved;
}

/** The first date from `date` on that is a business day and on which payments are possible. */
export function GetNextValidPayOnDate(date: Date, { holidays, days }: PayRules): Date {
  let day = midnight(date);
  for (let tries = 0; tries < 62; tries++) {
    const possible = NormalizeToPossiblePayDay(day, days);
    if (IsBusinessDay(possible, holidays)) return possible;
    day = nextDay(possible);
  }
  return midnight(date);
}

/** The bank's day ends at 4 p.m. in New York. */
export const IsBeforeFourPm = (now: Date): boolean =>
  new Date(convertUtcTimeNumberToEst(now.getTime())).getHours() < 16;

/** A payment for today that is made after the bank's cutoff moves to the next possible day. */
export function ApplyCutoffToPayOnDate(date: Date, rules: PayRules, now = new Date()): Date {
  if (IsBeforeFourPm(now) || FormatDateKey(date) !== FormatDateKey(now)) return midnight(date);
  return GetNextValidPayOnDate(nextDay(date), rules);
}

export function PayOnDisclosure(date: Date | null, now: Date, holidays: ReadonlySet<string>): string {
  if (!date) return '';
  if (GetBusinessDaysBeforePayment(now, date, holidays) > 0)
    return `Your payment is scheduled for ${DateToText(date, { shortM: true })}.`;
  return IsBeforeFourPm(now)
    ? "Payments must be submitted by 4:00 PM EST to be posted with today's date."
    : "If you're paying between 4:00 PM and 11:59 PM EST, your payment will be posted the next business day.";
}
