import { cents, formatShort } from '../util/money';
import { yearsAndMonths } from '../util/numbers';

/** A fact about a product, with its label. */
export interface Fact {
  label: string;
  value: string;
  tip?: string;
  /** The label and the value beside other products, if the label alone fits this one only. */
  compared?: [label: string, value: string];
}

export const fee = (dollars: number | null): string => (dollars ? formatShort(cents(dollars)) : 'None');
export const percent = (value: number): string => `${value.toFixed(2)}%`;

/** Such as "1 year and 1 month". */
export const termText = (months: number): string => yearsAndMonths(months).join(' and ');
