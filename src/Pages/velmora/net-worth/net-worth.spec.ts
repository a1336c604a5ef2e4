/*
 * Checks the calculations behind the chart, the period selected at first and the note on closed
 * accounts, with small fixed inputs.
 */
import { expect, it } from 'vitest';
import type { NetWorthPeriod } from '../../../../contract/net-worth.ts';
import { chartEnds, getDynamicChartLabelsAndIndexes } from './chart-axis';
import { closedNote, defaultPeriod, inPeriod } from './history';

// For -300 and -100, the room above is a tenth of 100, so the axis ends at -90 and the step is
// (-90 + 300) / 5 = 42.
it.each([
  [[100, 200], { min: 0, max: 220, step: 24 }],
  [[-500, 300], { min: -500, max: 330, step: 166 }],
  [[-300, -100], { min: -300, max: -90, step: 42 }],
  [[5000], { min: 0 }],
  [[-40], { min: -40 }],
])('value axis of %j', (values, ends) => {
  expect(chartEnds(values)).toEqual(ends);
});

// For 14 points, the step is floor(12 / 4) = 3. The last index is added separately, so the final
// gap, from 9 to 13, is wider.
it.each([
  [10, 2, [0, 2, 4, 9]],
  [4, 2, [0, 1, 2, 3]],
  [3, 1, [0, 1, 2]],
  [14, 3, [0, 3, 6, 9, 13]],
])('labels of %i points with %i between the ends', (count, middle, places) => {
  expect(getDynamicChartLabelsAndIndexes(count, middle)).toEqual(places);
});

const every: NetWorthPeriod[] = ['1M', '3M', '6M', '1Y', 'All'];
const history = (...days: string[]) => Object.fromEntries(days.map((day) => [day, 1]));
const months = (count: number) => Array.from({ length: count }, (_, i) => `2026-${String(i + 1).padStart(2, '0')}-05`);

// If 'total', 'sum' and 'x' weren't filtered out, they would count as three more months, and the
// result would be '6M'.
it.each<[string, string[], NetWorthPeriod[], NetWorthPeriod]>([
  ['two months', months(2), every, '1M'],
  ['many days of one month', ['2026-12-01', '2026-12-02', '2026-12-03', '2026-12-04'], every, '1M'],
  ['three months, and what is no date', [...months(3), 'total', 'sum', 'x'], every, '3M'],
  ['six months', months(6), every, '6M'],
  ['a period that is not offered', months(2), ['All'], 'All'],
])('begins with a period that fits %s', (_, days, offered, expected) => {
  expect(defaultPeriod(history(...days), offered, 'All')).toBe(expected);
});

// Weeks are counted back from the last day: the 9th and the 2nd are 7 and 14 days before the 16th.
// The 1st is 15 days before it and stays because the period begins there.
it('shows a week as one point, and the first day of the period', () => {
  const days = history('2026-11-30', '2026-12-01', '2026-12-02', '2026-12-09', '2026-12-10', '2026-12-16');
  expect(Object.keys(inPeriod(days, '2026-12-01', false))).toEqual([
    '2026-12-01',
    '2026-12-02',
    '2026-12-09',
    '2026-12-16',
  ]);
  expect(Object.keys(inPeriod(days, '2026-12-01', true))).toHaveLength(5);
});

it('shows when a loan was closed', () => {
  expect(closedNote(7)).toBe('This account is currently closed but was open 7 months ago.');
});
