/*
 * Pins the exact wording of the texts around the performance figure.
 */
import { expect, it, test } from 'vitest';
import type { PerformanceValues } from '../../../../../../contract/dashboard.ts';
import { notesOf, shortTimeframe } from './performance-texts';

// ALL_TIME has no text of its own and stays empty. The last row shows that a date wins over a
// period that does have one.
test.each([
  ['LAST_12_MONTHS', null, 'in 1 year'],
  ['ALL_TIME', null, ''],
  ['LAST_7_DAYS', '2021-03-14', 'since 03/2021'],
] as const)('%s with activity since %s reads "%s"', (period, begins, text) => {
  expect(shortTimeframe(period, begins)).toBe(text);
});

it('says what is missing, for one account or for all', () => {
  // The cast allows a partial object with just the two fields that notesOf reads.
  const values = { hasManualInvestmentAccounts: true, priorActivityDate: '2021-03-14' } as PerformanceValues;
  expect(notesOf(values, 'all')).toEqual([
    'Only synced accounts are included in investment performance.',
    "Your accounts don't have any investment activity prior to Mar 2021.",
  ]);
  expect(notesOf({ ...values, hasManualInvestmentAccounts: false }, 'b1')).toEqual([
    'Your account does not have any investment activity prior to Mar 2021.',
  ]);
});
