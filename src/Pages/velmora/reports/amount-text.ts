/*
 * Turns a dollar amount into display text and CSS classes. The sign is settled first, and the
 * color and the plus sign follow from it. Without options, 12 gets a plus sign and green, while
 * -12 loses its minus sign and has no color.
 */
import { cents, formatShort } from '../../../shared/util/money';

export interface AmountText {
  text: string;
  classes: string;
}

interface Options {
  makeNegativeRed?: boolean;
  boldText?: boolean;
  reverseAmount?: boolean;
  negativeWithMinusSign?: boolean;
  makePositiveGreen?: boolean;
  positiveWithPlusSign?: boolean;
}

/** An amount in dollars, with the classes for its color. */
export function getAmountText(amount: number | null | undefined, options: Options = {}): AmountText {
  const { makePositiveGreen = true, positiveWithPlusSign = true } = options;
  if (amount === null || amount === undefined) return { text: '—', classes: 'center' };
  // NaN and infinite amounts are shown as 0.
  const known = Number.isFinite(amount) ? amount : 0;
  // Zero isn't negated, since that would give -0.
  const value = options.reverseAmount && known ? -known : known;
  const text = formatShort(cents(value < 0 && !options.negativeWithMinusSign ? -value : value));
  const color =
    value < 0 && options.makeNegativeRed ? 'color-red' : value > 0 && makePositiveGreen ? 'color-light-green-3' : '';
  return {
    text: value > 0 && positiveWithPlusSign ? `+${text}` : text,
    classes: color + (options.boldText ? ' bold-font-weight' : ''),
  };
}
