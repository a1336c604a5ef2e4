/*
 * Compares the gain of a five-month period, computed in one call, with the sum of the gains from a
 * separate call for each month.
 */
import { expect, test } from '@playwright/test';
import { endOfMonth } from '../../contract/days.ts';
import { steps } from '../../contract/periods.ts';
import { memberNamed } from '../handlers/ask-as.ts';
import { start } from '../sample/test-steps.ts';
import { performance } from './performance.ts';

test('what investments gain in a long period is what they gain in its months', () => {
  start('2026-12-25');
  const gain = (from: string, to: string): number =>
    performance(memberNamed('member'), { from, to }, { name: '', width: 'LARGE' }).total;
  const [from, to] = ['2026-07-01', '2026-11-30'];
  const months = steps({ from, to }, true).map((month) => gain(month, endOfMonth(month)));
  // The totals are rounded to cents, so a difference below 0.05 is accepted.
  expect(gain(from, to)).toBeCloseTo(
    months.reduce((sum, value) => sum + value),
    1,
  );
});
