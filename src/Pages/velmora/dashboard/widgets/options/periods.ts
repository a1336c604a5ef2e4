/*
 * Pairs each period key with its label, for the chips and for the menu. The order of the list is
 * the order in which the chips appear.
 */
import type { PeriodKey } from '../../../../../../contract/dashboard.ts';

/** The periods to choose from. */
export const currentTimeOptions: { value: PeriodKey; name: string }[] = [
  { value: 'THIS_MONTH', name: 'This month' },
  { value: 'LAST_7_DAYS', name: '7 days' },
  { value: 'LAST_30_DAYS', name: '30 days' },
  { value: 'LAST_3_MONTHS', name: '3 months' },
  { value: 'LAST_6_MONTHS', name: '6 months' },
  { value: 'LAST_12_MONTHS', name: '12 months' },
  { value: 'THIS_YEAR', name: 'This year' },
  { value: 'ALL_TIME', name: 'All time' },
];

/**
 * A key that isn't in the list is shown as "This month".
 */
export const periodName = (key: PeriodKey): string =>
  currentTimeOptions.find(({ value }) => value === key)?.name ?? 'This month';
