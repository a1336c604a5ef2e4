import type { ImportField } from '../../contract/import.ts';
import { sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { beginning, cellsOf, type FileRow, headersIn } from './file-table.ts';
import { dateFormats, isAmount, isAmountOrDash, isDay, readDay, saysDirection } from './file-values.ts';

/** Payment services have a column for whom the money came from, and another one for whom it went to. */
export const sides = { from: /^(?:from|sender)$/i, to: /^(?:to|recipient)$/i };

/**
 * The usual names of each field's column, which can't be empty. With a test, the column must also contain such values, and
 * nothing else.
 */
const names: [ImportField, RegExp, test?: (cell: string) => boolean][] = [
  // The balance changes once a purchase is posted, some days after it was made.
  ['transactionDate', /\b(?:post|clear)/i, isDay],
  ['transactionDate', /date/i],
  [
    'transactionType',
    /(?<!account )type|^transaction$|^\+ ?\/ ?[-−]$|debit.*credit|credit.*debit|\bdr?\b.*\bcr?\b/i,
    saysDirection,
  ],
  ['transactionType', /./, (cell) => /^(?:debit|credit)$/i.test(cell)],
  [
    'amount',
    /\bin ?\/ ?out\b|(?:debit|withdraw).*(?:credit|deposit)|(?:credit|deposit).*(?:debit|withdraw)/i,
    isAmount,
  ],
  ['moneyOut', /debit|withdraw|money out|paid out|outflow|purchases|^(?:out|expenses?)$/i, isAmountOrDash],
  ['moneyIn', /credit|deposit|money in|paid in|inflow|^(?:in|income)$/i, isAmountOrDash],
  // What is left after fees changes the balance.
  ['amount', /^net(?: amount)?$/i, isAmount],
  ['amount', /amount|value|total|gross/i, isAmount],
  ['amount', /amount|\bamt\b/i],
  ['category', /^category$/i],
  ['category', /categor/i],
  // One person can have several cards.
  ['accountName', /(?:account|card)(?! ?(?:type|member|holder))/i],
  // Payment services take some payments from a bank, whose file has them, too.
  ['accountName', /^funding source$/i],
  ['labels', /label|\btag/i],
  ['note', /note|memo|comment/i],
  ['userDisplayMerchantName', /^(?:merchant(?: name)?|name)$|payee/i],
  ['userDisplayMerchantName', /merchant|desc|(?<!user)name/i],
  ['userDisplayMerchantName', /details|narrati|particulars|^(?:what|item|text)$/i],
  ['userDisplayMerchantName', sides.to],
  ['userDisplayMerchantName', /^transaction$/i],
];

/**
 * How brokers call a purchase or sale of shares or options, and the columns that say so. What waits for the next one is
 * kept in a fund of the same account.
 */
export const trades = {
  header: /^(?:action|(?:transaction ?)?type|trans code)$/i,
  cell: /^(?:(?:you )?(?:buy|bought|sell|sold|reinvest(?:ment)?)\b|[bs]t[oc]$|sweep (?:in|out)$|(?:purchase into|redemption from) core account\b)/i,
};

export interface Columns {
  headersDetected: boolean;
  rawFileHeaders: Record<string, string>;
  suggestedFieldsMap: Partial<Record<ImportField, string>>;
  dateFormat: string;
}

/** Guesses what the columns contain, from their headers or else from their values. */
export function describe(rows: FileRow[]): Columns {
  const headersDetected = headersIn(rows) === 0;
  const lines = rows.slice(headersDetected ? 1 : 0);
  const first = lines.slice(0, beginning).map(cellsOf);
  const headers = headersDetected && rows[0] ? cellsOf(rows[0]) : [];
  const width = headers.length || Math.max(0, ...first.map((cells) => cells.length));
  const columns = Array.from({ length: width }, (_, place) => place);
  const nameOf = (place: number): string => {
    const value = first.find((cells) => cells[place])?.[place] ?? '';
    const example = value.length > 30 ? `${value.slice(0, 30)}…` : value;
    return headers[place] || `Column ${place + 1}${example && ` (${example})`}`;
  };
  const rawFileHeaders = Object.fromEntries(columns.map((place) => [String(place), nameOf(place)]));

  const suggestedFieldsMap: Columns['suggestedFieldsMap'] = {};
  const free = new Set(columns);
  const suggest = (field: ImportField, isIt: (place: number) => boolean): void => {
    const place = suggestedFieldsMap[field] ? undefined : [...free].find(isIt);
    if (place === undefined) return;
    free.delete(place);
    suggestedFieldsMap[field] = String(place);
  };
  const contains = (place: number, test: (cell: string) => boolean = Boolean): boolean => {
    const filled = lines.flatMap(({ cells }) => cells[place] || []);
    return filled.length > 0 && filled.every(test);
  };
  for (const [field, name, test] of names)
    suggest(field, (place) => name.test(headers[place] ?? '') && contains(place, test));

  const usually = (test: (cell: string) => boolean) => (place: number) =>
    first.filter((cells) => test(cells[place] ?? '')).length * 2 > first.length;
  suggest('transactionDate', usually(isDay));
  if (!headersDetected) {
    // What went out can have a column of its own, beside that of what came in. Each line has one of them.
    const dated = first.filter((cells) => isDay(cells[Number(suggestedFieldsMap.transactionDate ?? -1)] ?? ''));
    const hasOut = (place: number): boolean => {
      const pairs = dated.map((cells) => [cells[place] ?? '', cells[place + 1] ?? '']);
      const is_either = pairs.every((pair) => pair.includes('') && pair.some(isAmount));
      return is_either && new Set(pairs.map((pair) => pair.indexOf(''))).size === 2;
    };
    suggest('moneyOut', hasOut);
    const out = suggestedFieldsMap.moneyOut;
    if (out) suggest('moneyIn', (place) => place === Number(out) + 1);
    else suggest('amount', usually(isAmount));
    const letters = (place: number): number => sum(first, (cells) => cells[place]?.length ?? 0);
    const [longest] = [...free].sort((a, b) => letters(b) - letters(a));
    suggest('userDisplayMerchantName', (place) => place === longest);
    suggest('transactionType', usually(saysDirection));
  }
  const days = lines.map(({ cells }) => cells[Number(suggestedFieldsMap.transactionDate ?? -1)] ?? '');
  const today = dayFromNow(0);
  /** A file is about the past. Where dates are written with points, the day comes first. */
  const isLikely = (text: string, day: string, format: string): boolean =>
    day <= today && !(format === 'MM/DD/YYYY' && text.includes('.'));
  const fitting = dateFormats.map((format) =>
    sum(days, (text) => {
      const day = readDay(text, format);
      return day ? (isLikely(text, day, format) ? 2 : 1) : 0;
    }),
  );
  // If several formats fit equally well, the first one is suggested.
  const dateFormat = dateFormats[fitting.indexOf(Math.max(...fitting))] ?? 'MM/DD/YYYY';
  return { headersDetected, rawFileHeaders, suggestedFieldsMap, dateFormat };
}
