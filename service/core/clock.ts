import { isDay, shiftMonths } from '../../contract/days.ts';

/** Tests need days that don't move; a person who starts the service sees the real ones. */
let shift = 0;

/** "Today" for everything that is about the member's money. Sessions, codes and tokens keep real time. */
export const now = (): Date => new Date(Date.now() + shift);
export const setClock = (time: string): void => shiftClock(Date.parse(time) - Date.now());

/** By how many milliseconds the sample's clock is ahead of the real one. */
export const clockShift = (): number => shift;
export const shiftClock = (milliseconds: number): void => void (shift = milliseconds);

/** A day of the member's calendar, as "YYYY-MM-DD". */
export function dayFromNow(days: number): string {
  const day = now();
  day.setDate(day.getDate() + days);
  return day.toLocaleDateString('sv'); // Swedish dates are ISO dates
}

/** The first day of a month: 0 is the current one, -1 the last. */
export function monthFromNow(months: number): string {
  const day = now();
  day.setMonth(day.getMonth() + months, 1);
  return day.toLocaleDateString('sv');
}

/** The same day some months before `day`, or the last of a shorter month. */
export const monthsBefore = (months: number, day = dayFromNow(0)): string => shiftMonths(day, -months);

/** "Dec 21, 2026", as the service writes dates into texts. */
export const showDay = (day: string): string =>
  new Date(day).toLocaleDateString('en-US', { month: 'short', day: 'numeric', year: 'numeric', timeZone: 'UTC' });

/** The day of a time in milliseconds, or of a date as the bureau writes it: "Oct 1, 2021" is "2021-10-01". */
export const dayIn = (date: number | string): string =>
  typeof date === 'string' && isDay(date) ? date : new Date(date).toLocaleDateString('sv');
