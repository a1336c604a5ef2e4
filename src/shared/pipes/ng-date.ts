import { Pipe, type PipeTransform } from '@angular/core';
import { DateToText, hasTime, NormalizeTimestamp } from '../util/dates';

/** "DEC 05 • 3:40 PM", without the time if it is unknown, and with the year if it isn't this year. */
@Pipe({ name: 'ngdate' })
export class NgDatePipe implements PipeTransform {
  transform(value: unknown): string | null {
    const time = NormalizeTimestamp(value);
    if (time === null) return null;
    const day = DateToText(time, { shortM: true, twoDigitsDate: true, noCurrentYear: true });
    return (typeof value === 'string' && !hasTime(value) ? day : `${day} • ${_Clock(new Date(time))}`).toUpperCase();
  }
}

const _Clock = (date: Date): string =>
  `${date.getHours() % 12 || 12}:${String(date.getMinutes()).padStart(2, '0')} ${date.getHours() < 12 ? 'AM' : 'PM'}`;
