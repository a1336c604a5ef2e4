import { base64Of } from './base64';

/** A text that begins like a formula would be run as one. Numbers can begin with a minus. */
const cellOf = (text: string): string => {
  const safe = /^([=+@\t\r]|-(?!\$?[\d.,]+%?$))/.test(text) ? `'${text}` : text;
  return `"${safe.replaceAll('"', '""')}"`;
};

/** For a spreadsheet. */
export const csvOf = (rows: readonly (readonly string[])[]): string =>
  rows.map((row) => row.map(cellOf).join(',')).join('\r\n');

/** As files are handed to the phone. The mark at its beginning says how accents are written. */
export const csvFile = (rows: readonly (readonly string[])[]): string => base64Of(`\uFEFF${csvOf(rows)}`);
