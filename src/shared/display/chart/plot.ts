import type { Point } from '../../util/quill';

/** The value of a day. Whether it means dollars, days or percent depends on the chart's `format`. */
export interface ChartPoint {
  /** "YYYY-MM-DD". */
  date: string;
  value: number;
}

export interface Range {
  min: number;
  max: number;
}

export const dayNumber = (date: string): number => Date.parse(date) / 86_400_000;
export const dayOf = (number: number): string => new Date(number * 86_400_000).toISOString().slice(0, 10);

/** The smallest easily readable step that divides the range into at most `parts`. */
function niceStep(span: number, parts: number): number {
  const power = 10 ** Math.floor(Math.log10(span / parts));
  const factor = [1, 2, 2.5, 3, 4, 5, 10].find((step) => step * power * parts >= span * 0.999);
  return (factor ?? 10) * power;
}

/** The closest limits that leave exactly two steps between them. */
function roundEnds(min: number, max: number): [number, number] {
  let step = niceStep(max - min, 2);
  while (Math.ceil(max / step) - Math.floor(min / step) > 2) step = niceStep(step * 2.02, 2);
  return [Math.floor(min / step) * step, Math.ceil(max / step) * step];
}

/**
 * The range of the value axis. It begins at 0, unless the line would then look flat. With `round`, the limits are
 * rounded. Limits in `fixed` are never changed.
 */
export function valueRange(values: readonly number[], fixed: Partial<Range> = {}, round = false): Range {
  let [min, max] = [Math.min(...values), Math.max(...values)];
  if (!values.length) [min, max] = [0, 1];
  if (min > 0 && min < max * 0.6) min = 0;
  if (max < 0 && max > min * 0.6) max = 0;
  // All values are the same. The line then runs through the middle, or along the bottom if they are 0.
  if (min === max) [min, max] = min ? [min - Math.abs(min) / 10, max + Math.abs(max) / 10] : [0, 1];
  if (round) [min, max] = roundEnds(min, max);
  const range = { min: fixed.min ?? min, max: fixed.max ?? max };
  return range.max > range.min ? range : { min: range.min, max: range.min + 1 };
}

/** Values at a fixed distance, from the bottom up. If there isn't room for so many, a few round values. */
export function fixedTicks({ min, max }: Range, step: number, room: number): number[] {
  const count = Math.floor((max - min) / step + 1e-9) + 1;
  return count > room ? valueTicks({ min, max }) : Array.from({ length: count }, (_, i) => min + i * step);
}

/** At most three round values inside the range. */
export function valueTicks({ min, max }: Range): number[] {
  const step = niceStep(max - min, 2);
  const first = Math.ceil(min / step - 1e-9);
  const count = Math.floor(max / step + 1e-9) - first + 1;
  return Array.from({ length: count }, (_, i) => (first + i) * step);
}

/**
 * A smooth line through all points, sampled at even distances. It never goes above or below the neighboring points, so
 * that it shows no values that didn't exist.
 */
export function smoothLine(points: readonly Point[]): Point[] {
  const last = points.length - 1;
  const [start, end] = [points[0], points[last]];
  if (!start || !end || last < 1) return [...points];
  const slopes = points.slice(1).map(([x, y], i) => (y - (points[i]?.[1] ?? y)) / (x - (points[i]?.[0] ?? x) || 1));
  const tangents = points.map((_, i) => {
    const [before, after] = [slopes[i - 1], slopes[i]];
    if (before === undefined || after === undefined) return before ?? after ?? 0;
    return before * after <= 0 ? 0 : (2 * before * after) / (before + after);
  });

  const width = end[0] - start[0];
  const count = Math.ceil(Math.min(width, Math.max(width / 4, 3 * last))) || 1;
  let i = 0;
  return Array.from({ length: count + 1 }, (_, k) => {
    const x = start[0] + (width * k) / count;
    while (i < last - 1 && x > (points[i + 1]?.[0] ?? x)) i += 1;
    const [a, b] = [points[i] ?? start, points[i + 1] ?? end];
    const h = b[0] - a[0] || 1;
    const t = Math.min(1, (x - a[0]) / h);
    const [m, n] = [(tangents[i] ?? 0) * h, (tangents[i + 1] ?? 0) * h];
    const u = 1 - t;
    return [x, (1 + 2 * t) * u * u * a[1] + t * u * u * m + t * t * (3 - 2 * t) * b[1] - t * t * u * n];
  });
}

export const linePath = (points: readonly Point[]): string =>
  points.length ? `M${points.map(([x, y]) => `${x.toFixed(1)} ${y.toFixed(1)}`).join('L')}` : '';

/** A bar from `base` to `y`, with rounded corners at `y`. */
export function barPath(x: number, width: number, base: number, y: number): string {
  const height = base - y;
  const r = Math.min(4, width / 2, Math.abs(height));
  const turn = Math.sign(height) * r;
  const sweep = height > 0 ? 1 : 0;
  return (
    `M${x} ${base}V${y + turn}a${r} ${r} 0 0 ${sweep} ${r} ${-turn}` +
    `H${x + width - r}a${r} ${r} 0 0 ${sweep} ${r} ${turn}V${base}Z`
  );
}
