import { endOfMonth } from '../../../../contract/days.ts';
import { type PeriodName, periodOf as daysOf } from '../../../../contract/periods.ts';

/** The periods that the filter offers. */
export const dateDropDownOptions = [
  { slug: 'all-time', title: 'All Time' },
  { slug: 'this-month', title: 'This Month' },
  { slug: 'last-month', title: 'Last Month' },
  { slug: 'last-3-months', title: 'Last 3 Months' },
  { slug: 'this-year', title: 'This Year' },
  { slug: 'last-year', title: 'Last Year' },
  { slug: 'custom', title: 'Custom' },
] as const;

const names: Partial<Record<string, PeriodName>> = {
  'this-month': 'THIS_MONTH',
  'last-month': 'LAST_MONTH',
  'last-3-months': 'LAST_3_MONTHS',
  'this-year': 'THIS_YEAR',
  'last-year': 'LAST_YEAR',
};

/**
 * Its first and last day; empty where it has no end. The list also shows what is planned: until the end of the month,
 * or of the year.
 */
export function periodOf(name: string, today: string): [from: string, to: string] {
  const period = names[name];
  if (!period) return ['', ''];
  const { from, to } = daysOf(period, today);
  if (to !== today) return [from, to];
  return [from, period === 'THIS_YEAR' ? `${today.slice(0, 4)}-12-31` : endOfMonth(today)];
}
