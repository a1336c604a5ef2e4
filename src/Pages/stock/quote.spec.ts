/*
 * Checks how quote.ts reads times, ends the chart at the current price, thins out the axis labels
 * and widens the yearly range.
 */
import { expect, it, test } from 'vitest';
import type { StockRecord } from '../../../contract/stocks.ts';
import { chartPoints, pointText, summaryOf, tickText, ticksOf, TimeConverter } from './quote';

const noon = Date.UTC(2026, 11, 21, 12, 5) / 1000;

// toBe compares with Object.is, so NaN matches NaN here. A missing time means midnight, but a
// missing day, as in "2026-12", makes the whole result NaN.
test.each([
  ['2026-12-21 12:05:00 ET', noon],
  ['2026-12-21T12:05:00Z', noon],
  [' 2026-12-21 12:05 ', noon],
  ['2026-12-21', Date.UTC(2026, 11, 21) / 1000],
  ['2026-12', NaN],
  ['soon', NaN],
  ['', NaN],
  [null, NaN],
])('the time of "%s" is %s', (text, seconds) => {
  expect(TimeConverter(text)).toBe(seconds);
});

// A price of 0 counts as unknown, so the last known value, 12, stays.
it('ends at the current price, and leaves out points without a time', () => {
  const points = [
    { time: '2026-12-18', value: 10 },
    { time: 'never', value: 11 },
    { time: '2026-12-21', value: 12 },
  ];
  expect(chartPoints(points, 12.5).map(({ value }) => value)).toEqual([10, 12.5]);
  expect(chartPoints(points, 0).map(({ value }) => value)).toEqual([10, 12]);
});

test.each([
  ['1D', '2026-12-21T10:00:00.000Z', '10 AM'],
  ['1D', '2026-12-21T10:05:00.000Z', ''],
  ['5D', '2026-12-21T09:30:00.000Z', 'Dec 21'],
  ['1Y', '2026-01-02T00:00:00.000Z', '2026'],
  ['YTD', '2026-01-02T00:00:00.000Z', 'Jan'],
  ['5Y', '2026-01-05T00:00:00.000Z', '2026'],
  ['5Y', '2026-02-02T00:00:00.000Z', ''],
] as const)('%s: below %s stands "%s"', (range, date, text) => {
  expect(tickText(range, date)).toBe(text);
});

it('labels at most five points', () => {
  // Two points a month, on the 1st and the 15th. January gets no label because its first point has
  // no predecessor, so 11 months begin. Math.ceil(11 / 5) = 3 keeps every third one, counted back
  // from December.
  const months = Array.from({ length: 24 }, (_, i) => ({
    date: new Date(Date.UTC(2026, Math.floor(i / 2), 1 + 14 * (i % 2))).toISOString(),
    value: 1,
  }));
  expect(ticksOf('YTD', months).map((i) => tickText('YTD', months[i]?.date ?? ''))).toEqual([
    'Mar',
    'Jun',
    'Sep',
    'Dec',
  ]);
  expect(pointText('1D', { date: '2026-12-21T15:55:00.000Z', value: 1 })).toBe('Dec 21, 3:55 PM');
});

// A price of 0 must not become the new low, although it is below 57.62.
test.each([
  [73.54, ['$73.54', '$57.62']],
  [74, ['$74.00', '$57.62']],
  [50, ['$73.54', '$50.00']],
  [0, ['$73.54', '$57.62']],
])('at %s the last year reaches %j', (price, ends) => {
  const stock = {
    price,
    week52High: 73.54,
    week52Low: 57.62,
    summary: [
      { label: '52-week high', value: '$73.54' },
      { label: '52-week low', value: '$57.62' },
    ],
  } as StockRecord;
  expect(summaryOf(stock).map(({ value }) => value)).toEqual(ends);
});
