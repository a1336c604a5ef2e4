/*
 * Words the period and the gaps in the data for the performance figure. Both functions depend on
 * their arguments alone and cut dates by position, so a date has to start with the year and month
 * as in 2021-03.
 */
import type { PerformanceValues, PeriodKey } from '../../../../../../contract/dashboard.ts';
import { formatMonth } from '../../../../../shared/util/dates';

/**
 * Partial, because a period may lack a text, as ALL_TIME does.
 */
const periods: Partial<Record<PeriodKey, string>> = {
  LAST_7_DAYS: 'in 7 days',
  LAST_30_DAYS: 'in 30 days',
  LAST_3_MONTHS: 'in 3 months',
  LAST_6_MONTHS: 'in 6 months',
  LAST_12_MONTHS: 'in 1 year',
  THIS_YEAR: 'year-to-date',
};

/** The period after a figure. If the history is shorter than the period, it is the start date. */
export function shortTimeframe(period: PeriodKey, begins: string | null): string {
  if (begins) return `since ${begins.slice(5, 7)}/${begins.slice(0, 4)}`;
  return periods[period] ?? '';
}

export function notesOf(
  { hasManualInvestmentAccounts, priorActivityDate: begins }: PerformanceValues,
  selectedAccount: string,
): string[] {
  // Turns 2021-03-14 into "Mar 2021". Null stays null, which leaves the note out below.
  const month = begins && `${formatMonth(begins).slice(0, 3)} ${begins.slice(0, 4)}`;
  const whose = selectedAccount === 'all' ? "Your accounts don't" : 'Your account does not';
  return [
    ...(hasManualInvestmentAccounts ? ['Only synced accounts are included in investment performance.'] : []),
    ...(month ? [`${whose} have any investment activity prior to ${month}.`] : []),
  ];
}
