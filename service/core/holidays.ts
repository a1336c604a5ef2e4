import { shiftDays, weekdayOf } from '../../contract/days.ts';

/** Weekdays count from 0 for Sunday. The fifth one means the last in its month. */
const moving: [month: number, weekday: number, which: number][] = [
  [1, 1, 3],
  [2, 1, 3],
  [5, 1, 5],
  [9, 1, 1],
  [10, 1, 2],
  [11, 4, 4],
];
const fixed = ['01-01', '06-19', '07-04', '11-11', '12-25'];

function find(year: number, [month, day_of_week, which]: (typeof moving)[number]): string {
  const text = `${year}-${String(month).padStart(2, '0')}`;
  const first = shiftDays(`${text}-01`, (day_of_week - weekdayOf(`${text}-01`) + 7) % 7);
  const day = shiftDays(first, 7 * (which - 1));
  return day.startsWith(text) ? day : shiftDays(day, -7);
}

/** If a holiday is on a Sunday, banks are also closed on the Monday after it. Those on a Saturday have no other day. */
const observed = (day: string): string => (weekdayOf(day) === 0 ? shiftDays(day, 1) : day);

const ofYear = (year: number): string[] => [
  ...fixed.map((day) => observed(`${year}-${day}`)),
  ...moving.map((rule) => find(year, rule)),
];

/** The days on which banks are closed, for about a year from a given day. */
export const holidays = (from: string): string[] => {
  const year = Number(from.slice(0, 4));
  return [...ofYear(year), ...ofYear(year + 1)].filter((day) => day >= from).sort();
};

export const isBusinessDay = (day: string): boolean =>
  ![0, 6].includes(weekdayOf(day)) && !ofYear(Number(day.slice(0, 4))).includes(day);
