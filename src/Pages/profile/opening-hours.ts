import type { OpeningHours } from '../../../contract/profiles.ts';

/** Where the viewer's clock stands: minutes ahead of UTC, and whether that is its summer time. */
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

/** "02:00 PM", in minutes. */
function minutesOf(time: string): number {
  const [, hours = '0', minutes = '0', half = ''] = /^(\d{1,2}):(\d{2})\s*([AP]M)?$/i.exec(time.trim()) ?? [];
  const hour = Number(hours);
  const shift = half.toUpperCase() === 'PM' && hour < 12 ? 12 : half.toUpperCase() === 'AM' && hour === 12 ? -12 : 0;
  return (hour + shift) * 60 + Number(minutes);
}

/** "9am", "5:30pm", on the viewer's clock. The stored times are those of winter: shops move with the summer time too. */
function localTime(time: string, { offset, daylight }: Zone): string {
  const minutes = (((minutesOf(time) + offset - (daylight ? 60 : 0)) % day) + day) % day;
  const hour = Math.floor(minutes / 60);
  const rest = minutes % 60;
  return `${hour % 12 || 12}${rest ? `:${String(rest).padStart(2, '0')}` : ''}${hour >= 12 ? 'pm' : 'am'}`;
}

/** What is said of a row: "9am – 5pm", or that it is closed. */
export const hoursText = ({ start_time_utc: start, end_time_utc: end }: OpeningHours, zone = zoneNow()): string =>
  start && end ? `${localTime(start, zone)} – ${localTime(end, zone)}` : 'Closed';
