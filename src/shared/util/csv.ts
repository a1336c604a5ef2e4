import { base64Of } from './base64';

/** A spreadsheet would run a text that begins like a formula, so it gets a "'". Numbers may begin with a minus. */
const cellOf = (text: string): string => {
  const safe = /^([=+@\t\r]|-(?!\$?[\d.,]+%?$))/.test(text) ? `'${text}` : text;
  return `"${safe.replaceAll('"', '""')}"`;
};

/** The text of a CSV file. */
export const csvOf = (rows: readonly (readonly string[])[]): string =>
  rows.map((row) => row.map(cellOf).join(',')).join('\r\n');

/**
 * The file in the form that the phone takes. The mark at its beginning says that it is UTF-8, so that accents are read
 * correctly.
 */
export const csvFile = (rows: readonly (readonly string[])[]): string => base64Of(`\uFEFF${csvOf(rows)}`);
