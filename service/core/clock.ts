import { isDay, shiftDays, shiftMonths, startOfMonth } from '../../contract/days.ts';

/** Milliseconds between the real time and the service's. Only tests and the buttons on /__sample change it. */
let shift = 0;
/** The missed day that is being played, if any. */
let played: string | null = null;
/** By how many minutes the current member's clocks are behind UTC. Without it, the service's own time zone applies. */
let behind: number | undefined;

/** Noon on a day, where the current member is. */
const noonOf = (day: string): number =>
  behind === undefined ? Date.parse(`${day}T12:00`) : Date.parse(`${day}T12:00Z`) + behind * 60_000;

/**
 * The service's time, which "today" is based on. Sessions, codes and tokens expire by the real time instead. While a day
 * is played, it is noon, or the present if that is earlier: a time near midnight would be on another day once the clocks
 * have changed, or the member has travelled.
 */
export function now(): Date {
  const present = Date.now() + shift;
  return new Date(played ? Math.min(noonOf(played), present) : present);
}
export const setClock = (time: string): void => shiftClock(Date.parse(time) - Date.now());

/** By how many milliseconds the sample's clock is ahead of the real one. */
export const clockShift = (): number => shift;
export const shiftClock = (milliseconds: number): void => void (shift = milliseconds);

let began = Date.now();

/**
 * When the sample began, in its own time. Listed prices and the first headlines are from that day; those of all other
 * days follow from them.
 */
export const beganAt = (): number => began;
export const beginAt = (time: number): void => void (began = time);

/** Runs `work` as if it were the beginning of that day, so that what is written for today also works for missed days. */
export function onDay(day: string, work: () => void): void {
  const before = played;
  played = day;
  try {
    work();
  } finally {
    played = before;
  }
}

/** Runs `work` in a member's time zone, so that "today" is their day. On a shared account, it is that of the owner. */
export function inZoneOf<T>(member: { minutesBehind?: number } | undefined, work: () => T): T {
  const before = behind;
  behind = member?.minutesBehind;
  try {
    return work();
  } finally {
    behind = before;
  }
}

/** The local day of a time. The formatters of the platform do the same, but take far longer. */
const localDay = (time: Date): string =>
  [time.getFullYear(), time.getMonth() + 1, time.getDate()].map((part) => String(part).padStart(2, '0')).join('-');

/** The day of a time where the current member is. */
const memberDay = (time: Date): string =>
  behind === undefined ? localDay(time) : new Date(time.getTime() - behind * 60_000).toISOString().slice(0, 10);

/** The day on which the sample began. It is the same for everybody. */
export const beganOn = (): string => localDay(new Date(began));

/** The day that many days after today, as "YYYY-MM-DD". */
export function dayFromNow(days: number): string {
  const today = played ?? memberDay(now());
  return days ? shiftDays(today, days) : today;
}

/** Whether this text is a day up to today. */
export const hasBegun = (day: string): boolean => isDay(day) && day <= dayFromNow(0);

/** The first day of a month: 0 is the current one, -1 the last. */
export const monthFromNow = (months: number): string => shiftMonths(startOfMonth(dayFromNow(0)), months);

/** The same day of the month, some months before `day`; the last day if that month is shorter. */
export const monthsBefore = (months: number, day = dayFromNow(0)): string => shiftMonths(day, -months);

const format = new Intl.DateTimeFormat('en-US', { month: 'short', day: 'numeric', year: 'numeric', timeZone: 'UTC' });

/** "Dec 21, 2026", as the service writes dates into texts. */
export const showDay = (day: string): string => format.format(new Date(day));

/** The day of a time in milliseconds, or of a date as the bureau writes it: "Oct 1, 2021" is "2021-10-01". */
export function dayIn(date: number | string): string {
  if (typeof date === 'number') return memberDay(new Date(date));
  return isDay(date) ? date : localDay(new Date(date));
}
