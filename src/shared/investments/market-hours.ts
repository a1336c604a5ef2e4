import { weekdayOf } from '../../../contract/days.ts';

/** Weekdays on which the stock exchange in New York is closed. */
const HOLIDAYS = new Set(
  [
    '2026-01-01 2026-01-19 2026-02-16 2026-04-03 2026-05-25 2026-06-19 2026-07-03 2026-09-07 2026-11-26 2026-12-25',
    '2027-01-01 2027-01-18 2027-02-15 2027-03-26 2027-05-31 2027-06-18 2027-07-05 2027-09-06 2027-11-25 2027-12-24',
    '2028-01-17 2028-02-21 2028-04-14 2028-05-29 2028-06-19 2028-07-04 2028-09-04 2028-11-23 2028-12-25',
  ].flatMap((year) => year.split(' ')),
);

/** In minutes since midnight. The last prices arrive up to two minutes after the market closes. */
const [opens, closes] = [9 * 60 + 30, 16 * 60 + 2];

export function isMarketClosed(now = new Date()): boolean {
  // The Swedish format is "2026-12-21 15:04:05", which is easy to split.
  const [day = '', time = ''] = now.toLocaleString('sv-SE', { timeZone: 'America/New_York' }).split(' ');
  const [hour = 0, minute = 0] = time.split(':').map(Number);
  const minutes = hour * 60 + minute;
  return HOLIDAYS.has(day) || [0, 6].includes(weekdayOf(day)) || minutes < opens || minutes >= closes;
}
