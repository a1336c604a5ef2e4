/*
 * Turns a saved card into the text of the form's fields, reads a typed expiry date back into
 * numbers, and finds the fields that can't be accepted. The check relies on the date reader. Its
 * result has a key only for a field that fails, so an empty object means that the details pass.
 */
import type { SavedCard } from '../../../../contract/checkout.ts';

/** The details of a saved card, in the format of the form's fields. */
export interface CardDetails {
  expDate: string;
  name: string;
  line1: string;
  line2: string;
  city: string;
  state: string;
  postalCode: string;
}

export const detailsOf = ({ expMonth, expYear, name, line1, line2, city, state, postalCode }: SavedCard) =>
  ({
    expDate: `${String(expMonth).padStart(2, '0')}/${expYear}`,
    name,
    line1,
    line2,
    city,
    state,
    postalCode,
  }) as const;

/** Reads an expiry date. "8/28", "0828" and "08/2028" are the same month. */
export function parseExpiry(text: string): { expMonth: number; expYear: number } | null {
  // If two digits for the month leave too few for the year, only one is used: "828" is August
  // 2028. Unreadable text leaves month 0, which the range check below turns into null.
  const [, month = '', year = ''] = /^(\d\d?)(?:\s*\/\s*)?(\d{2}|\d{4})$/.exec(text.trim()) ?? [];
  const expMonth = Number(month);
  return expMonth >= 1 && expMonth <= 12 ? { expMonth, expYear: Number(year) + (year.length === 2 ? 2000 : 0) } : null;
}

export const texts = {
  expDate: 'Enter the month and year on the card',
  line1: 'Enter a valid street address',
  postalCode: 'Enter the 5 digits of the ZIP code',
};

/** The errors, by field. */
export function checkDetails({ expDate, line1, postalCode }: CardDetails, today: string): Partial<typeof texts> {
  // An unreadable date becomes "0-00", which sorts before today's month and so counts as expired.
  const { expMonth = 0, expYear = 0 } = parseExpiry(expDate) ?? {};
  const month = `${expYear}-${String(expMonth).padStart(2, '0')}`;
  return {
    ...((month < today.slice(0, 7) || expYear > 2100) && { expDate: texts.expDate }),
    ...(!line1.trim() && { line1: texts.line1 }),
    ...(!/^\d{5}$/.test(postalCode) && { postalCode: texts.postalCode }),
  };
}
