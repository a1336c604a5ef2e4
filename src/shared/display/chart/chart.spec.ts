/*
 * Checks the chart's calculations as plain functions, with no component rendered. The first tests
 * cover axis ranges, ticks and curve sampling; the later ones pass a shared settings object
 * through the whole layout or the spoken summary, overriding what a case needs. Layouts are 310 by
 * 200 pixels with letters 7 wide, so without axis labels the plot runs from x 4 to 304 and ends at
 * y 170.
 */
import { expect, it } from 'vitest';
import type { Point } from '../../util/quill';
import { drawChart } from './drawing';
import { fixedTicks, smoothLine, valueRange, valueTicks } from './plot';
import { type ChartSettings, chartWords } from './settings';

it.each([
  ['spending begins at 0', [120, 1842], { min: 0, max: 2000 }, [0, 1000, 2000]],
  ['a balance fills the height', [84_200, 90_900], { min: 84_000, max: 92_000 }, [84_000, 88_000, 92_000]],
  ['debts end at 0', [-900, -100], { min: -1000, max: 0 }, [-1000, -500, 0]],
  ['above and below', [-250, 400], { min: -400, max: 400 }, [-400, 0, 400]],
  ['always the same', [50, 50], { min: 45, max: 55 }, [45, 50, 55]],
  ['nothing spent', [0, 0], { min: 0, max: 1 }, [0, 0.5, 1]],
  ['no values', [], { min: 0, max: 1 }, [0, 0.5, 1]],
])('value axis: %s', (_, values, range, ticks) => {
  // Rounding is on, so the limits lie two steps apart: 84,200 to 90,900 needs steps of 4,000,
  // which gives 84,000 to 92,000.
  expect(valueRange(values, {}, true)).toEqual(range);
  expect(valueTicks(range)).toEqual(ticks);
});

it('a smooth line never goes beyond the real values, and reaches both ends', () => {
  // The x values 0, 12, 48, 108, 192 and 300 are unevenly spaced. A width of 300 gives 76 samples,
  // 4 pixels apart.
  const points: Point[] = [0, 90, 90, 10, 12, 80].map((y, i) => [i * i * 12, y]);
  const line = smoothLine(points);
  expect(line[0]).toEqual([0, 0]);
  expect(line.at(-1)?.[0]).toBeCloseTo(300);
  expect(line.at(-1)?.[1]).toBeCloseTo(80);
  // Both ends of this stretch are 90 and have a tangent of 0, so the curve must stay flat instead
  // of bulging.
  const between = line.filter(([x]) => x >= 12 && x <= 48).map(([, y]) => y);
  expect(between.every((y) => Math.abs(y - 90) < 1e-9)).toBe(true);
  // From sample 20 (x = 80) on, the line falls to 10 at x = 108 and must not dip below it.
  expect(Math.min(...line.slice(20).map(([, y]) => y))).toBeGreaterThanOrEqual(10);
});

const settings: ChartSettings = {
  name: 'Spending',
  points: [
    { date: '2026-12-01', value: 0 },
    { date: '2026-12-16', value: 900 },
  ],
  format: (value) => `$${value}`,
  type: 'line',
  earlier: {
    name: 'Last month',
    points: [1, 16, 30].map((day) => ({ date: `2026-11-${String(day).padStart(2, '0')}`, value: day * 40 })),
  },
  others: [],
  reference: { name: 'Goal', value: 1200 },
  until: '2026-12-31',
  ends: {},
  axis: false,
  round: false,
  show_points: false,
  colors: { current: '', earlier: '', reference: '' },
};

it('moves the earlier period to the days of the current one', () => {
  const drawing = drawChart(settings, 310, 200);
  // November 1 to December 1 is 30 days, and each earlier date moves by that much.
  expect(drawing.earlier.map(({ date }) => date)).toEqual(['2026-12-01', '2026-12-16', '2026-12-30']);
  expect(drawing.places[0]?.[0]).toBe(drawing.left);
  expect(drawing.places[1]?.[0]).toBeCloseTo((drawing.left + drawing.right) / 2);
  expect(drawing.days.at(-1)).toMatchObject({ text: '31', x: drawing.right });
  // The goal of 1200 is the highest value and the range isn't rounded, so its line lies on the top
  // edge.
  expect(drawing.goal).toMatchObject({ text: 'Goal $1200', line: drawing.top });
});

it.each([
  [10, [0, 24, 48, 72, 96, 120, 144, 168, 192, 216]],
  [4, [0, 200]],
])('labels every step, or round values, if there is room for %i', (room, ticks) => {
  // Steps of 24 up to 220 make 10 labels. With room for 4, round steps of 200 replace them.
  expect(fixedTicks({ min: 0, max: 220 }, 24, room)).toEqual(ticks);
});

it.each([
  ['once if there are no values', [0], ['$0', '$1']],
  ['in short', [0, 1e7], ['$0', '$5M', '$10M']],
  ['in full, as long as that is more precise', [11_000, 11_500], ['$11,000', '$11,250', '$11,500']],
])('labels a value axis %s', (_, values, texts) => {
  const points = values.map((value, i) => ({ date: `2026-12-0${i + 1}`, value }));
  const format = (value: number) => `$${value.toLocaleString('en-US', { maximumFractionDigits: 0 })}`;
  const { ticks } = drawChart({ ...settings, points, format, earlier: null, reference: null, axis: true }, 310, 200);
  // Marks with equal texts collapse into the first. $11,250 has no exact short form, so its
  // neighbors stay long too.
  expect(ticks.map(({ text }) => text)).toEqual(texts);
});

it('draws negative bars below the zero line', () => {
  const points = [-100, 300].map((value, i) => ({ date: `2026-1${i + 1}-01`, value }));
  const { bars, top, bottom } = drawChart(
    { ...settings, type: 'bar', points, earlier: null, reference: null },
    310,
    200,
  );
  // The range is -100 to 300, so zero lies 300/400 of the way down. Each path starts at its bar's
  // base.
  const zero = top + (bottom - top) * 0.75;
  expect(bars.map(({ path }) => Number(/^M[\d.]+ ([\d.]+)/.exec(path)?.[1]))).toEqual([zero, zero]);
});

it.each([
  ['left', [500, 500, 500, 500, 1500, 1500], { anchor: 'start' }],
  ['right', [1500, 1500, 500, 500, 500, 500], { anchor: 'end' }],
  ['above all bars', [1500, 500, 500, 500, 1500, 500], { y: 15 }],
])('the label of a goal touches no bar: %s', (_, values, place) => {
  const points = values.map((value, i) => ({ date: `2026-0${i + 1}-01`, value }));
  // Bars are centered every 50 pixels from 29. The label needs 84 pixels, so bars above the goal
  // must be centered beyond 88 or before 220 to leave an end free.
  const { goal } = drawChart({ ...settings, type: 'bar', points, earlier: null }, 310, 200);
  expect(goal).toMatchObject(place);
});

it('describes itself for screen readers', () => {
  expect(chartWords(settings)).toMatch(
    /^Spending: from \$0 \(Dec 1.*\) to \$900 \(Dec 16.*\)\. Last month: \$1200\. Goal: \$1200$/,
  );
  // Without points, the earlier period and the goal are left out too.
  expect(chartWords({ ...settings, points: [] })).toBe('Spending: no values yet');
});
