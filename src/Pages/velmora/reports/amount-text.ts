import { cents, formatShort } from '../../../shared/util/money';

export interface AmountText {
  text: string;
  classes: string;
}

interface Meaning {
  /** A positive amount is good news. It gets a plus sign and is green. */
  gain?: boolean;
  /** A negative amount is bad news. It is red. */
  loss?: boolean;
}

/** An amount in dollars, with the classes for its color. */
export function getAmountText(amount: number | null | undefined, { gain, loss }: Meaning = {}): AmountText {
  if (amount === null || amount === undefined) return { text: '—', classes: 'center' };
  const text = formatShort(cents(amount));
  if (amount > 0 && gain) return { text: `+${text}`, classes: 'color-light-green-3' };
  return { text, classes: amount < 0 && loss ? 'color-red' : '' };
}
