import { type Point, quillStroke } from '../../util/quill';
import {
  barPath,
  type ChartPoint,
  dayNumber,
  dayOf,
  linePath,
  smoothLine,
  valueRange,
  fixedTicks,
  valueTicks,
} from './plot';
import { ShortNumberPipe } from '../../pipes/short-number';
import { today } from '../../util/dates';
import { type ChartSettings, dayFormat, palette } from './settings';

interface Shape {
  path: string;
  color: string;
}

interface Label {
  text: string;
  x: number;
  y: number;
  anchor: 'start' | 'middle' | 'end';
  strong?: boolean;
}

interface GoalLabel extends Label {
  /** The height of the goal's line. */
  line: number;
}

/** Everything that the chart shows, in pixels. */
export interface Drawing {
  left: number;
  right: number;
  top: number;
  bottom: number;
  /** The position of each value, in the order of the points. */
  places: Point[];
  lines: Shape[];
  stroke: string;
  bars: Shape[];
  dots: Point[];
  ticks: Label[];
  days: Label[];
  goal: GoalLabel | null;
  /** The earlier period, moved to the days of the current one. */
  earlier: ChartPoint[];
}

/** `letter` is the average width of a letter in the labels, which grow with the member's text size. */
export function drawChart(settings: ChartSettings, width: number, height: number, letter = 7): Drawing {
  const { points, others, reference, format, colors } = settings;
  const is_bar = settings.type === 'bar';
  const earlier = moved(settings);
  const all = [points, earlier, ...others.map((other) => other.points)].flat();

  const values = [...all.map(({ value }) => value), ...(reference ? [reference.value] : []), ...(is_bar ? [0] : [])];
  const range = valueRange(values, settings.ends, settings.round || settings.axis);
  const room = Math.floor((height - 24 - 2 * letter) / (3 * letter));
  const values_marked = settings.step ? fixedTicks(range, settings.step, room) : valueTicks(range);
  const all_marks = settings.axis ? values_marked.map((value) => ({ value, text: format(value) })) : [];
  // Different values can have the same text, such as $0 for half a dollar. Keep only the first.
  const marks = shortened(all_marks.filter(({ text }, i) => all_marks.findIndex((mark) => mark.text === text) === i));

  const left = marks.length ? Math.max(...marks.map(({ text }) => text.length)) * letter + 8 : 4;
  const box = {
    left,
    right: Math.max(left + 1, width - 6),
    top: reference ? 8 + 2 * letter : 8,
    bottom: height - 16 - 2 * letter,
  };

  const dates = [...all.map(({ date }) => date), settings.until ?? ''].filter(Boolean).sort();
  const [first, last] = [dates[0] ?? today(), dates.at(-1) ?? today()];
  const days = dayNumber(last) - dayNumber(first) || 1;
  const slot = (box.right - left) / (points.length || 1);

  const yOf = (value: number): number =>
    box.bottom - ((box.bottom - box.top) * (value - range.min)) / (range.max - range.min);
  const at = ({ date, value }: ChartPoint, i: number): Point => {
    const part = settings.even ? i / (points.length - 1 || 1) : (dayNumber(date) - dayNumber(first)) / days;
    return [left + (box.right - left) * part, yOf(value)];
  };
  const places = points.map((point, i): Point => (is_bar ? [left + slot * (i + 0.5), yOf(point.value)] : at(point, i)));
  const line = (of: readonly ChartPoint[]): string => linePath(smoothLine(of.map(at)));
  const goalLabel = is_bar ? besideBars : besideLine;

  return {
    ...box,
    places,
    earlier,
    lines: is_bar
      ? []
      : [
          { path: line(earlier), color: colors.earlier },
          ...others.map((other, i) => ({ path: line(other.points), color: other.color ?? palette(i + 1) })),
        ],
    stroke: is_bar ? '' : quillStroke(smoothLine(places), (t) => 1.5 + 5.5 * t),
    bars: is_bar ? bars(settings, left, slot, yOf(Math.max(0, range.min)), yOf) : [],
    dots: !is_bar && (settings.show_points || points.length === 1) ? places : [],
    ticks: marks.map(({ value, text }) => ({ text, x: left - 8, y: yOf(value), anchor: 'end' })),
    days: dayLabels(settings, places, box, letter, first, last),
    goal:
      reference && goalLabel(`${reference.name} ${format(reference.value)}`, yOf(reference.value), places, box, letter),
  };
}

/** Whole dollars that are still exact in their short form: "$2,500,000" is "$2.5M". */
const dollars = /(?<=\$)\d{1,3}(,\d00(,000)*)?$/;

/** Dollars are short, so that they leave more room for the chart, unless that would make one of them wrong. */
function shortened<T extends { text: string }>(marks: T[]): T[] {
  if (!marks.every(({ text }) => dollars.test(text))) return marks;
  const short = (amount: string): string => String(new ShortNumberPipe().transform(amount.replaceAll(',', '')));
  return marks.map((mark) => ({ ...mark, text: mark.text.replace(dollars, short) }));
}

/**
 * Moves the earlier period, so that it starts with the current one. What goes beyond the end of the current one is left
 * out.
 */
function moved({ points: [first], earlier, until = '9999' }: ChartSettings): ChartPoint[] {
  const [begin] = earlier?.points ?? [];
  if (!earlier || !begin) return [];
  const by = first ? dayNumber(first.date) - dayNumber(begin.date) : 0;
  return earlier.points
    .map(({ date, value }) => ({ date: dayOf(dayNumber(date) + by), value }))
    .filter(({ date }) => date <= until);
}

const widest_bar = 28;

function bars(
  { points, others, colors }: ChartSettings,
  left: number,
  slot: number,
  base: number,
  yOf: (value: number) => number,
): Shape[] {
  const rows = [points, ...others.map((other) => other.points)];
  const width = Math.min(widest_bar, (slot * 0.64) / rows.length);
  const colorOf = (row: number, is_newest: boolean): string => {
    if (row) return others[row - 1]?.color ?? palette(row);
    return is_newest || others.length ? colors.current : 'var(--qf-track)';
  };
  return rows.flatMap((row, r) =>
    row.map(({ value }, i) => ({
      path: barPath(left + slot * (i + 0.5) + width * (r - rows.length / 2) + r, width, base, yOf(value)),
      color: colorOf(r, i === row.length - 1),
    })),
  );
}

type Box = Pick<Drawing, 'left' | 'right' | 'top' | 'bottom'>;

/**
 * Labels for the newest day and, if there is room, for the first day and the end of the period. Bars each have a label.
 */
function dayLabels(
  { points, type, labelled, day = dayFormat(points) }: ChartSettings,
  places: Point[],
  box: Box,
  letter: number,
  first: string,
  last: string,
): Label[] {
  const { left, right } = box;
  const y = box.bottom + 6 + 2 * letter;
  const all = points.map(({ date }, i): Label => {
    const is_today = date === today() && type === 'line';
    return { text: is_today ? 'Today' : day(date), x: places[i]?.[0] ?? 0, y, anchor: 'middle', strong: is_today };
  });
  const newest = all.at(-1);
  if (!newest) return [];
  if (type === 'bar') {
    const each = Math.ceil((all.length * (newest.text.length * letter + 8)) / (right - left));
    return inRow(
      all.filter((_, i) => (all.length - 1 - i) % each === 0),
      box,
      letter,
    );
  }

  if (labelled)
    return inRow(
      labelled.flatMap((place) => all[place] ?? []),
      box,
      letter,
    );

  const { x } = newest;
  const half = (newest.text.length * letter) / 2;
  if (x + half > right) Object.assign(newest, { x: right, anchor: 'end' });
  else if (x - half < left) Object.assign(newest, { x: left, anchor: 'start' });
  const end = last.slice(0, 7) === first.slice(0, 7) ? String(Number(last.slice(8))) : day(last);
  return [
    ...(x - left > half + 8 + day(first).length * letter
      ? [{ text: day(first), x: left, y, anchor: 'start' } as const]
      : []),
    newest,
    ...(last > (points.at(-1)?.date ?? '') && right - x > half + 8 + end.length * letter
      ? [{ text: end, x: right, y, anchor: 'end' } as const]
      : []),
  ];
}

/**
 * Keeps the labels inside the chart. The newest and the first always stay; the others only if they touch no neighbor.
 */
function inRow(labels: Label[], { left, right }: Box, letter: number): Label[] {
  const placed = labels.map((label) => {
    const half = (label.text.length * letter) / 2;
    return { ...label, half, x: Math.max(left + half, Math.min(right - half, label.x)) };
  });
  const shown: typeof placed = [];
  for (const label of [...placed.slice(-1), ...placed.slice(0, -1)])
    if (shown.every((neighbor) => Math.abs(neighbor.x - label.x) >= neighbor.half + label.half + 8)) shown.push(label);
  return shown;
}

/** The label is on the goal's line, at the end where the values are further away from it. */
function besideLine(text: string, line: number, places: Point[], { left, right }: Box): GoalLabel {
  const away = (place?: Point): number => Math.abs((place?.[1] ?? line) - line);
  return away(places.at(-1)) > away(places[0]) + 24
    ? { text, line, y: line - 7, x: right, anchor: 'end' }
    : { text, line, y: line - 7, x: left, anchor: 'start' };
}

/** The label is on the goal's line, at the end where no bar reaches it. If there is none, it is above all bars. */
function besideBars(text: string, line: number, places: Point[], { left, right, top }: Box, letter: number): GoalLabel {
  const width = text.length * letter + widest_bar / 2;
  const high = places.filter(([, y]) => y < line - 4);
  if (high.every(([x]) => x > left + width)) return { text, line, y: line - 7, x: left, anchor: 'start' };
  const is_free = high.every(([x]) => x < right - width);
  return { text, line, y: (is_free ? line : top) - 7, x: right, anchor: 'end' };
}
