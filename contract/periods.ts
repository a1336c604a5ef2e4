import type { ComparisonKey } from './dashboard.ts';
import { endOfMonth, shiftDays, shiftMonths, startOfMonth } from './days.ts';

/** Days as "YYYY-MM-DD", both included. */
export interface Period {
  from: string;
  to: string;
}

export type PeriodName =
  | 'THIS_MONTH'
  | 'LAST_MONTH'
  | 'LAST_7_DAYS'
  | 'LAST_30_DAYS'
  | 'LAST_3_MONTHS'
  | 'LAST_6_MONTHS'
  | 'LAST_12_MONTHS'
  | 'THIS_YEAR'
  | 'YEAR_TO_DATE'
  | 'LAST_YEAR';

/** Periods that aren't over end today. The last 3 months are the current one and the two before it. */
export function periodOf(name: PeriodName, today: string): Period {
  const monthsAgo = (months: number): string => shiftMonths(startOfMonth(today), -months);
  const thisYear = `${today.slice(0, 4)}-01-01`;
  const periods: Record<PeriodName, Period> = {
    THIS_MONTH: { from: monthsAgo(0), to: today },
    LAST_MONTH: { from: monthsAgo(1), to: endOfMonth(monthsAgo(1)) },
    LAST_7_DAYS: { from: shiftDays(today, -6), to: today },
    LAST_30_DAYS: { from: shiftDays(today, -29), to: today },
    LAST_3_MONTHS: { from: monthsAgo(2), to: today },
    LAST_6_MONTHS: { from: monthsAgo(5), to: today },
    LAST_12_MONTHS: { from: monthsAgo(11), to: today },
    THIS_YEAR: { from: thisYear, to: today },
    YEAR_TO_DATE: { from: thisYear, to: today },
    LAST_YEAR: { from: shiftMonths(thisYear, -12), to: shiftDays(thisYear, -1) },
  };
  return periods[name];
}

type Comparable = Exclude<PeriodName, 'LAST_MONTH'>;

/** The months between a period and the previous one. `daysApart` has the periods that are counted in days. */
const monthsApart: Partial<Record<Comparable, number>> = {
  THIS_MONTH: 1,
  LAST_3_MONTHS: 3,
  LAST_6_MONTHS: 6,
  LAST_12_MONTHS: 12,
  THIS_YEAR: 12,
  YEAR_TO_DATE: 12,
  LAST_YEAR: 12,
};
const daysApart: Partial<Record<Comparable, number>> = { LAST_7_DAYS: 7, LAST_30_DAYS: 30 };

/** The period to compare with, up to the same point as the current one. */
export function periodBefore(name: Comparable, { from, to }: Period, comparison: ComparisonKey): Period {
  const months = comparison === 'SAME_PERIOD_LAST_YEAR' ? 12 : monthsApart[name];
  if (months) return { from: shiftMonths(from, -months), to: shiftMonths(to, -months) };
  const days = daysApart[name] ?? 0;
  return { from: shiftDays(from, -days), to: shiftDays(to, -days) };
}

/** The last complete months, the newest first. */
export const fullMonths = (count: number, today: string): Period[] =>
  Array.from({ length: count }, (_, ago) => {
    const from = shiftMonths(startOfMonth(today), -1 - ago);
    return { from, to: endOfMonth(from) };
  });

/** Every day of a period, or the first of every month in it. */
export function steps({ from, to }: Period, by_month = false): string[] {
  const next = (day: string): string => (by_month ? shiftMonths(day, 1) : shiftDays(day, 1));
  const days: string[] = [];
  for (let day = by_month ? startOfMonth(from) : from; day <= to; day = next(day)) days.push(day);
  return days;
}
