import { Pipe, type PipeTransform } from '@angular/core';
import { roundTo } from '../util/numbers';

const magnitudes = [
  ['Q', 1e15],
  ['T', 1e12],
  ['B', 1e9],
  ['M', 1e6],
  ['K', 1e3],
] as const;

/** A number for places with little room: "1.2K", "-3.4M". Nothing if the value isn't a number. */
@Pipe({ name: 'shortnumber' })
export class ShortNumberPipe implements PipeTransform {
  transform(value: unknown): string | 0 | undefined {
    const number = value === null || value === '' ? NaN : Number(value);
    if (!number) return number === 0 ? 0 : undefined;
    const size = Math.abs(number);
    const short = magnitudes
      .map(([letter, unit]) => ({ letter, units: Math.round((size / unit) * 10) / 10 }))
      .find(({ units }) => units >= 1);
    return (number < 0 ? '-' : '') + (short ? `${short.units}${short.letter}` : roundTo(size, 2));
  }
}
