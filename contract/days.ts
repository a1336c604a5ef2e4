/** Calendar days as "YYYY-MM-DD", which sort like the days themselves. */

const dayMs = 86_400_000;
const iso = (time: number): string => new Date(time).toISOString().slice(0, 10);

/** `Date.parse` alone accepts "2026-02-31" as a day in March. */
export function isDay(text: string | null): text is string {
  const time = /^\d{4}-\d\d-\d\d$/.test(text ?? '') ? Date.parse(text ?? '') : NaN;
  return !Number.isNaN(time) && iso(time) === text;
}

export const shiftDays = (day: string, days: number): string => iso(Date.parse(day) + days * dayMs);

/** The last day of the month that is this many months after that of a day. */
const lastOfMonth = (day: string, months: number): string =>
  iso(Date.UTC(Number(day.slice(0, 4)), Number(day.slice(5, 7)) + months, 0));

/** The same day of another month, or its last day if the month is too short. */
export function shiftMonths(day: string, months: number): string {
  const last = lastOfMonth(day, months);
  const date = day.slice(8);
  return date < last.slice(8) ? last.slice(0, 8) + date : last;
}

/** 24 for December 24. */
export const dateOf = (day: string): number => Number(day.slice(8));

/** 0 for Sunday, 6 for Saturday. */
export const weekdayOf = (day: string): number => new Date(day).getUTCDay();

export const startOfMonth = (day: string): string => `${day.slice(0, 7)}-01`;
export const endOfMonth = (day: string): string => lastOfMonth(day, 0);

export const daysBetween = (from: string, to: string): number =>
  Math.round((Date.parse(to) - Date.parse(from)) / dayMs);

/** Counts calendar months: from January 31 to February 1 is one month. */
export function monthsBetween(from: string, to: string): number {
  const months = (day: string): number => Number(day.slice(0, 4)) * 12 + Number(day.slice(5, 7));
  return months(to) - months(from);
}

/** Counts full months: from January 31 to February 1 is none. */
export const monthsPassed = (from: string, to: string): number =>
  monthsBetween(from, to) - (to.slice(8) < from.slice(8) ? 1 : 0);
