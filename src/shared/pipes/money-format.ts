import { Pipe, type PipeTransform } from '@angular/core';
import { cutTo, numberToCurrency, toNumber } from '../util/numbers';

/**
 * `amount | moneyformat: '$' : 2 : 'N/A'`. The fallback shows if there is no number; "value" shows the input itself.
 */
@Pipe({ name: 'moneyformat' })
export class MoneyFormat implements PipeTransform {
  transform(value: unknown, sign = '', places = 0, fallback = '', round_down = false, always_decimals = false): string {
    const amount = toNumber(value);
    if (Number.isNaN(amount)) return fallback === 'value' ? String(value ?? '') : fallback;
    const digits = Math.abs(places);
    return numberToCurrency(round_down ? cutTo(amount, digits) : amount, digits, sign, ',', '.', always_decimals);
  }
}
