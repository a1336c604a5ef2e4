import type { ComparisonKey, PeriodKey } from '../../contract/dashboard.ts';
import { dayFromNow, monthsBefore } from '../core/clock.ts';
import type { Period } from './derive.ts';

const dayMs = 86_400_000;
const iso = (time: number): string => new Date(time).toISOString().slice(0, 10);

/** One that the calendar has: `Date.parse` takes "2026-02-31" for a day in March. */
export function isDay(text: string | null): text is string {
  const time = /^\d{4}-\d\d-\d\d$/.test(text ?? '') ? Date.parse(text ?? '') : NaN;
  return !Number.isNaN(time) && iso(time) === text;
}

/** So many days or months after a day; a month that is too short ends it. */
export const shiftDays = (day: string, days: number): string => iso(Date.parse(day) + days * dayMs);
export const shiftMonths = (day: string, months: number): string => monthsBefore(-months, day);

/** Both ends included, up to today. */
export function periodOf(key: PeriodKey, first_known: string, today = dayFromNow(0)): Period {
  const from: Record<PeriodKey, string> = {
    THIS_MONTH: `${today.slice(0, 7)}-01`,
    LAST_7_DAYS: shiftDays(today, -6),
    LAST_30_DAYS: shiftDays(today, -29),
    LAST_3_MONTHS: shiftDays(shiftMonths(today, -3), 1),
    LAST_6_MONTHS: shiftDays(shiftMonths(today, -6), 1),
    LAST_12_MONTHS: shiftDays(shiftMonths(today, -12), 1),
    THIS_YEAR: `${today.slice(0, 4)}-01-01`,
    ALL_TIME: first_known,
  };
  return { from: from[key], to: today };
}

/** The period to compare with: as far into it as today is into the current one. */
export function periodBefore(key: PeriodKey, { from, to }: Period, comparison: ComparisonKey): Period {
  if (comparison === 'SAME_PERIOD_LAST_YEAR') return { from: shiftMonths(from, -12), to: shiftMonths(to, -12) };
  if (key === 'THIS_MONTH') return { from: shiftMonths(from, -1), to: shiftMonths(to, -1) };
  const days = (Date.parse(to) - Date.parse(from)) / dayMs + 1;
  return { from: shiftDays(from, -days), to: shiftDays(to, -days) };
}

/** Every day of a period, or the first of every month in it. */
export function steps({ from, to }: Period, by_month = false): string[] {
  const next = (day: string): string => (by_month ? shiftMonths(day, 1) : shiftDays(day, 1));
  const found: string[] = [];
  for (let day = by_month ? `${from.slice(0, 7)}-01` : from; day <= to; day = next(day)) found.push(day);
  return found;
}
