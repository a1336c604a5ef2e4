import type { ImportField, ImportSample } from '../../contract/import.ts';

export interface FileRow {
  /** From 1 on, as editors count. */
  line: number;
  cells: string[];
}

/** Quotes may hold commas, line ends and, doubled, themselves. */
export function readRows(text: string): FileRow[] {
  const [first = ''] = text.split('\n');
  const separator = [',', ';', '\t'].toSorted((a, b) => first.split(b).length - first.split(a).length)[0];
  const rows: FileRow[] = [];
  let [cell, quoted, line, begun] = ['', false, 1, 1];
  let cells: string[] = [];
  const end = (): void => {
    cells.push(cell.trim());
    if (cells.some(Boolean)) rows.push({ line: begun, cells });
    [cell, cells] = ['', []];
  };
  for (let i = text.charCodeAt(0) === 0xfeff ? 1 : 0; i < text.length; i++) {
    const sign = text[i];
    if (sign === '\n') line += 1;
    if (quoted && sign === '"' && text[i + 1] === '"') cell += text[(i += 1)];
    else if (sign === '"' && (quoted || !cell.trim())) quoted = !quoted;
    else if (quoted) cell += sign;
    else if (sign === separator) {
      cells.push(cell.trim());
      cell = '';
    } else if (sign === '\n') {
      end();
      begun = line;
    } else if (sign !== '\r') cell += sign;
  }
  end();
  return rows;
}

const orders: Record<string, string> = {
  'MM/DD/YYYY': 'mdy',
  'DD/MM/YYYY': 'dmy',
  'YYYY-MM-DD': 'ymd',
};
export const dateFormats = Object.keys(orders);

/** "YYYY-MM-DD", or null for what is no such date. */
export function readDay(text: string, format: string): string | null {
  const parts = /^(\d{1,4})[/.-](\d{1,2})[/.-](\d{1,4})(?:[T ].*)?$/.exec(text.trim())?.slice(1);
  if (!parts) return null;
  const order = orders[format] ?? 'mdy';
  const part = (letter: string): string => parts[order.indexOf(letter)] ?? '';
  const year = part('y').length === 2 ? `20${part('y')}` : part('y');
  const day = `${year}-${part('m').padStart(2, '0')}-${part('d').padStart(2, '0')}`;
  const date = new Date(day);
  return year.length === 4 && !Number.isNaN(date.getTime()) && date.toISOString().startsWith(day) ? day : null;
}

/** "($1,234.50)" is below 0 too. */
export function readAmount(text: string): number | null {
  const [, open, sign, digits, close] = /^(\()?\s*([-+−]?)\s*\$?\s*([\d,]*\.?\d+)\s*(\))?$/.exec(text.trim()) ?? [];
  const amount = Number(digits?.replaceAll(',', ''));
  if (!digits || Number.isNaN(amount) || Boolean(open) !== Boolean(close)) return null;
  return (open || sign === '-' || sign === '−' ? -1 : 1) * (Math.round(amount * 100) / 100);
}

const names: [ImportField, RegExp][] = [
  ['transactionDate', /date|posted/i],
  ['amount', /amount|value|total/i],
  ['category', /categor/i],
  ['accountName', /account|card/i],
  ['labels', /label|tag/i],
  ['note', /note|memo|comment/i],
  ['userDisplayMerchantName', /merchant|payee|description|name/i],
];

export interface Columns {
  headersDetected: boolean;
  rawFileHeaders: Record<string, string>;
  suggestedFieldsMap: Partial<Record<ImportField, string>>;
  dateFormat: string;
}

const isDay = (text: string): boolean => dateFormats.some((format) => readDay(text, format));

/** What the file says about itself. */
export function describe(rows: FileRow[]): Columns {
  const [first, second] = rows;
  const cells = first?.cells ?? [];
  const headersDetected = !cells.some((cell) => isDay(cell) || readAmount(cell) !== null);
  const rawFileHeaders = Object.fromEntries(
    cells.map((cell, i) => [String(i), headersDetected && cell ? cell : `Column ${i + 1}`]),
  );
  const taken = new Set<string>();
  const suggestedFieldsMap: Columns['suggestedFieldsMap'] = {};
  for (const [field, name] of names) {
    const found = Object.entries(rawFileHeaders).find(([key, header]) => !taken.has(key) && name.test(header));
    if (!found || !headersDetected) continue;
    taken.add(found[0]);
    suggestedFieldsMap[field] = found[0];
  }
  const sample = (headersDetected ? second : first)?.cells ?? [];
  const day_column = suggestedFieldsMap.transactionDate ?? String(sample.findIndex(isDay));
  if (day_column !== '-1') suggestedFieldsMap.transactionDate = day_column;
  const days = rows.slice(headersDetected ? 1 : 0).map((row) => row.cells[Number(day_column)] ?? '');
  const fitting = (format: string): number => days.filter((day) => readDay(day, format)).length;
  // Of those that fit as well, the first.
  const dateFormat = dateFormats.toSorted((a, b) => fitting(b) - fitting(a))[0] ?? 'MM/DD/YYYY';
  return { headersDetected, rawFileHeaders, suggestedFieldsMap, dateFormat };
}

export interface ImportRow extends ImportSample {
  line: number;
  category: string;
  account: string;
  labels: string[];
  note: string;
}

export interface ReadFile {
  rows: ImportRow[];
  errors: { line: number; message: string }[];
}

export function readFile(
  all: FileRow[],
  columns: Partial<Record<ImportField, string>>,
  has_headers: boolean,
  format: string,
): ReadFile {
  const read: ReadFile = { rows: [], errors: [] };
  for (const { line, cells } of all.slice(has_headers ? 1 : 0)) {
    const cell = (field: ImportField): string => cells[Number(columns[field] ?? -1)] ?? '';
    const day = readDay(cell('transactionDate'), format);
    const amount = readAmount(cell('amount'));
    const merchant = cell('userDisplayMerchantName').slice(0, 100);
    const message = !day
      ? `"${cell('transactionDate')}" isn’t a date.`
      : !amount
        ? `"${cell('amount')}" isn’t an amount.`
        : !merchant && 'The merchant is missing.';
    if (message || !day || !amount) {
      read.errors.push({ line, message: message || '' });
      continue;
    }
    read.rows.push({
      line,
      transactionDatetime: day,
      userDisplayMerchantName: merchant,
      amount,
      category: cell('category'),
      account: cell('accountName'),
      labels: cell('labels')
        .split(/[,;|]/)
        .map((label) => label.trim().slice(0, 50))
        .filter(Boolean),
      note: cell('note'),
    });
  }
  // Where nothing is below 0, purchases aren't marked.
  if (read.rows.every(({ amount }) => amount > 0)) for (const row of read.rows) row.amount *= -1;
  return read;
}
