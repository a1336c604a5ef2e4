import { formatMoney, formatTotal } from '../util/money';

/** A figure of a product with its name. */
export interface Fact {
  label: string;
  value: string;
  tip?: string;
}

/** Fees show their cents where they have some. */
export const price = (dollars: number): string =>
  Number.isInteger(dollars) ? formatTotal(dollars * 100) : formatMoney(Math.round(dollars * 100));

export const fee = (dollars: number | null): string => (dollars ? price(dollars) : 'None');
export const percent = (value: number): string => `${value.toFixed(2)}%`;

/** "1 year and 1 month". */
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
