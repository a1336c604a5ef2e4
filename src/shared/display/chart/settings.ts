import { formatDay, formatMonth, today } from '../../util/dates';
import { type ChartPoint, dayNumber, type Range } from './plot';

/** The color of a line in a chart with several. The first one has the place 0. */
export const palette = (place: number): string => `var(--qf-chart-${(place % 6) + 1})`;

export interface ChartLine {
  name: string;
  points: readonly ChartPoint[];
  /** The default is the next color of the palette. */
  color?: string;
}

export interface ChartColors {
  current: string;
  earlier: string;
  reference: string;
}

export interface ChartSettings {
  name: string;
  /** Sorted by time. */
  points: readonly ChartPoint[];
  format: (value: number) => string;
  type: 'line' | 'bar';
  earlier: ChartLine | null;
  others: readonly ChartLine[];
  reference: { name: string; value: number } | null;
  until?: string;
  ends: Partial<Range>;
  axis: boolean;
  /** The distance between the labels of the value axis, if it isn't to be a round one. */
  step?: number;
  round: boolean;
  show_points: boolean;
  /** The indexes of the points whose days are written below. By default, these are the first and the newest point. */
  labelled?: readonly number[];
  even?: boolean;
  day?: (date: string) => string;
  colors: ChartColors;
}

/** The date format that fits the distance between the points: a month, a year, or less. */
export function dayFormat([first, second]: readonly ChartPoint[]): (date: string) => string {
  const apart = first && second ? dayNumber(second.date) - dayNumber(first.date) : 0;
  if (apart >= 365) return (date) => date.slice(0, 4);
  return apart >= 28 ? (date) => formatMonth(date).slice(0, 3) : (date) => formatDay(date, today());
}

/** Describes the chart for screen readers. */
export function chartWords({
  name,
  points,
  format,
  earlier,
  reference,
  day = dayFormat(points),
}: ChartSettings): string {
  const say = ({ date, value }: ChartPoint): string => `${format(value)} (${day(date)})`;
  const [first, last, before] = [points[0], points.at(-1), earlier?.points.at(-1)];
  if (!first || !last) return `${name}: no values yet`;
  return [
    `${name}: ${first === last ? say(last) : `from ${say(first)} to ${say(last)}`}`,
    ...(earlier && before ? [`${earlier.name}: ${format(before.value)}`] : []),
    ...(reference ? [`${reference.name}: ${format(reference.value)}`] : []),
  ].join('. ');
}
