import { Pipe, type PipeTransform } from '@angular/core';
import { DateToText } from '../util/dates';

const places = /[[<](cur_)?(yyyy|mmm{1,3})[\]>]/gi;

/**
 * Fills dates into editors' texts. "[MMMMM] [YYYY]" is this month, or the next one in the last days of a month, so that
 * a review never looks old. "[CUR_MMMMM]" is always this month.
 */
@Pipe({ name: 'replaceDateVariables' })
export class ReplaceDateVariablesPipe implements PipeTransform {
  transform(text: string | null | undefined): string {
    const today = new Date();
    const days_ahead = today.getDate() >= 26 ? 14 : 0;
    const shifted = new Date(today.getFullYear(), today.getMonth(), today.getDate() + days_ahead);
    const fill = (_: string, current: string | undefined, form: string): string => {
      const date = current ? today : shifted;
      const part = form.toLowerCase();
      if (part === 'yyyy') return String(date.getFullYear());
      const month = { noDate: true, noYear: true };
      return part === 'mmmmm' ? DateToText(date, month) : `${DateToText(date, { ...month, shortM: true })}.`;
    };
    return (text ?? '')
      .replace(places, fill)
      .replace(/\\u([\da-f]{4})/gi, (_, code: string) => String.fromCharCode(parseInt(code, 16)))
      .replaceAll('\\/', '/');
  }
}
