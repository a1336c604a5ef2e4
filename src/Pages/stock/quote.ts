import type { ChartRange, StockPoint, StockRecord } from '../../../contract/stocks.ts';
import type { ChartPoint } from '../../shared/display/chart/plot';
import { formatDay, formatMonth } from '../../shared/util/dates';
import { cents, formatMoney } from '../../shared/util/money';

export const ranges: ChartRange[] = ['1D', '5D', '1M', '3M', '6M', 'YTD', '1Y', '5Y', '10Y', 'ALL'];

/**
 * Seconds since 1970, with the exchange's local time treated as UTC, so that everyone sees the exchange's own hours.
 * Returns NaN if the text isn't a time.
 */
export function TimeConverter(text: unknown): number {
  if (typeof text !== 'string') return NaN;
  const plain = text.trim().replace(' ET', '');
  const [day = '', time = ''] = plain.split(plain.includes('T') ? 'T' : ' ');
  const [year = NaN, month = NaN, date = NaN] = day.split('-').map(Number);
  const [hours, minutes, seconds] = time
    .replace('Z', '')
    .split(':')
    .map((part) => Number(part) || 0);
  return Date.UTC(year, month - 1, date, hours, minutes ?? 0, seconds ?? 0) / 1000;
}

/** The points of the chart. The last one is the current price, so that it matches the price above the chart. */
export function chartPoints(points: readonly StockPoint[] = [], price = 0): ChartPoint[] {
  const known = points.flatMap(({ time, value }): ChartPoint[] => {
    const at = TimeConverter(time);
    return Number.isNaN(at) || Number.isNaN(value) ? [] : [{ date: new Date(at * 1000).toISOString(), value }];
  });
  const last = known.at(-1);
  return last && price ? [...known.slice(0, -1), { ...last, value: price }] : known;
}

const hourText = (date: string): string => {
  const hour = Number(date.slice(11, 13));
  return `${hour % 12 || 12} ${hour < 12 ? 'AM' : 'PM'}`;
};

/** The label below a point on the time axis. */
export function tickText(range: ChartRange, date: string): string {
  const begins_year = date.slice(5, 7) === '01';
  const month = formatMonth(date).slice(0, 3);
  if (range === '1D') return date.slice(14, 16) === '00' ? hourText(date) : '';
  if (range === '5D' || range === '1M' || range === '3M') return formatDay(date, date);
  if (range === 'YTD') return month;
  if (range === '6M' || range === '1Y') return begins_year ? date.slice(0, 4) : month;
  return begins_year ? date.slice(0, 4) : '';
}

const most_ticks = 5;

/** The indexes of the points that get a label: the first of each hour, day, month or year. */
export function ticksOf(range: ChartRange, points: readonly ChartPoint[]): number[] {
  const length = { '1D': 13, '5D': 10, '1M': 10, '3M': 10, '6M': 7, YTD: 7, '1Y': 7, '5Y': 4, '10Y': 4, ALL: 4 }[range];
  const begins = points.flatMap(({ date }, i) => {
    const before = points[i - 1]?.date;
    const is_new = before ? before.slice(0, length) !== date.slice(0, length) : length === 10;
    return is_new && tickText(range, date) ? [i] : [];
  });
  const each = Math.ceil(begins.length / most_ticks);
  return begins.filter((_, i) => (begins.length - 1 - i) % each === 0);
}

/** The time of a point: "Dec 21, 3:55 PM", or "Dec 21, 2026". */
export function pointText(range: ChartRange, { date }: ChartPoint): string {
  if (range !== '1D' && range !== '5D') return formatDay(date, '');
  const [hour, half] = hourText(date).split(' ');
  return `${formatDay(date, date)}, ${hour}:${date.slice(14, 16)} ${half}`;
}

/** The key figures. If the current price is outside the 52-week range, it becomes the new high or low. */
export function summaryOf({ summary, price, week52High, week52Low }: StockRecord): StockRecord['summary'] {
  const beyond: Record<string, boolean> = {
    '52-week high': price > week52High,
    '52-week low': price > 0 && price < week52Low,
  };
  return summary.map((row) => (beyond[row.label] ? { ...row, value: formatMoney(cents(price)) } : row));
}
