import { cents, formatMoney, formatTotal } from '../util/money';

/** A fact about a product, with its label. */
export interface Fact {
  label: string;
  value: string;
  tip?: string;
}

/** Shows cents only for fees that have some. */
export const price = (dollars: number): string =>
  (Number.isInteger(dollars) ? formatTotal : formatMoney)(cents(dollars));

export const fee = (dollars: number | null): string => (dollars ? price(dollars) : 'None');
export const percent = (value: number): string => `${value.toFixed(2)}%`;

/** Such as "1 year and 1 month". */
export function termText(months: number): string {
  const parts = [
    [Math.floor(months / 12), 'year'],
    [months % 12, 'month'],
  ] as const;
  return parts
    .filter(([count]) => count > 0)
    .map(([count, unit]) => `${count} ${unit}${count > 1 ? 's' : ''}`)
    .join(' and ');
}
