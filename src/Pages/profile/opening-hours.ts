import type { OpeningHours } from '../../../contract/profiles.ts';

/** The viewer's time zone: minutes ahead of UTC, and whether daylight saving time is on. */
export interface Zone {
  offset: number;
  daylight: boolean;
}

export function zoneNow(now = new Date()): Zone {
  const offsetIn = (month: number): number => -new Date(now.getFullYear(), month, 1).getTimezoneOffset();
  const offset = -now.getTimezoneOffset();
  return { offset, daylight: offset > offsetIn(0) || offset > offsetIn(5) };
}

const day = 24 * 60;

/** Turns a time such as "02:00 PM" into minutes since midnight. */
function minutesOf(time: string): number {
  const [, hours = '0', minutes = '0', half = ''] = /^(\d{1,2}):(\d{2})\s*([AP]M)?$/i.exec(time.trim()) ?? [];
  const hour = Number(hours);
  const shift = half.toUpperCase() === 'PM' && hour < 12 ? 12 : half.toUpperCase() === 'AM' && hour === 12 ? -12 : 0;
  return (hour + shift) * 60 + Number(minutes);
}

/**
 * The viewer's local time, such as "9am" or "5:30pm". Times are stored in UTC as they are in winter. Shops follow
 * daylight saving time as well, so that hour is taken off again.
 */
function localTime(time: string, { offset, daylight }: Zone): string {
  const minutes = (((minutesOf(time) + offset - (daylight ? 60 : 0)) % day) + day) % day;
  const hour = Math.floor(minutes / 60);
  const rest = minutes % 60;
  return `${hour % 12 || 12}${rest ? `:${String(rest).padStart(2, '0')}` : ''}${hour >= 12 ? 'pm' : 'am'}`;
}

/** The opening hours of a day: "9am – 5pm", or "Closed". */
export const hoursText = ({ start_time_utc: start, end_time_utc: end }: OpeningHours, zone = zoneNow()): string =>
  start && end ? `${localTime(start, zone)} – ${localTime(end, zone)}` : 'Closed';
