import { plainName } from '../core/names.ts';
import { highestAmount, showMoney } from '../core/cents.ts';
import type { Direction, ImportField, ImportSample } from '../../contract/import.ts';
import { longestLabel } from '../../contract/labels.ts';

export interface FileRow {
  /** The line number, starting with 1 as in a text editor. */
  line: number;
  cells: string[];
}

/** Reads the rows of a CSV file. Quoted cells can contain separators, line breaks and doubled quotes. */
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

const numbers = /^(\d{1,4})[/.-](\d{1,2})[/.-](\d{1,4})(?:[T ].*)?$/;
const months = ['jan', 'feb', 'mar', 'apr', 'may', 'jun', 'jul', 'aug', 'sep', 'oct', 'nov', 'dec'];

/** How each format is written, and the order of its parts. */
const formats: Record<string, [form: RegExp, order: string]> = {
  'MM/DD/YYYY': [numbers, 'mdy'],
  'DD/MM/YYYY': [numbers, 'dmy'],
  'YYYY-MM-DD': [numbers, 'ymd'],
  'MMM DD, YYYY': [/^([a-z]{3})[a-z]*\.?\s+(\d{1,2}),?\s+(\d{4})\b/i, 'mdy'],
  'DD MMM YYYY': [/^(\d{1,2})[\s-]+([a-z]{3})[a-z]*\.?,?[\s-]+(\d{4}|\d{2})\b/i, 'dmy'],
  YYYYMMDD: [/^(\d{4})(\d\d)(\d\d)$/, 'ymd'],
};
export const dateFormats = Object.keys(formats);

/** "YYYY-MM-DD", or null if the text isn't a date in this format. */
export function readDay(text: string, format: string): string | null {
  const [form, order] = formats[format] ?? [numbers, 'mdy'];
  const parts = form.exec(text.trim())?.slice(1);
  if (!parts) return null;
  const part = (letter: string): string => parts[order.indexOf(letter)] ?? '';
  const year = part('y').length === 2 ? `20${part('y')}` : part('y');
  const month = /\d/.test(part('m')) ? part('m') : String(months.indexOf(part('m').toLowerCase()) + 1);
  const day = `${year}-${month.padStart(2, '0')}-${part('d').padStart(2, '0')}`;
  const date = new Date(day);
  return year.length === 4 && !Number.isNaN(date.getTime()) && date.toISOString().startsWith(day) ? day : null;
}

/** A comma or a point before three digits separates thousands, and one before the last two is the decimal mark. */
const number = /^(?:\d*[.,]\d\d?|\d+|[1-9]\d{0,2}(?:(?:,\d{3})+(?:\.\d\d?)?|(?:\.\d{3})+(?:,\d\d?)?))$/;

/** Reads an amount; null if the text isn't one. These are negative: "-$8.40", "$-8.40", "8.40-" and "($8.40)". */
export function readAmount(text: string): number | null {
  const [, before = '', inside = '', digits = '', after = ''] =
    /^([-+−(]?)\s*(?:\$\s*)?(?:([-+−])\s*)?([\d.,]+)\s*([-−)]?)$/.exec(text.trim()) ?? [];
  const sign = (before + inside + after).replace('−', '-');
  if (!number.test(digits) || !['', '+', '-', '()'].includes(sign)) return null;
  const amount = Number(digits.replace(/[.,](?=\d{3})/g, '').replace(',', '.'));
  return sign === '-' || sign === '()' ? -amount : amount;
}

const types = {
  income: /^(credit|cr|deposit|income|refund|received)\b/i,
  spending: /^(debit|dr|withdrawal|expense|purchase|sale|payment|fee|atm|check)\b/i,
};

/** 1 for money that came in, -1 for money that was spent; null if the text says neither. */
const directionOf = (text: string): 1 | -1 | null =>
  types.income.test(text) ? 1 : types.spending.test(text) ? -1 : null;

const isAmount = (text: string): boolean => readAmount(text) !== null;
const isDay = (text: string): boolean => dateFormats.some((format) => readDay(text, format));

/** The usual names of each field's column. With a test, the column must also contain such values, and nothing else. */
const names: [ImportField, RegExp, test?: (cell: string) => boolean][] = [
  ['transactionDate', /date|posted/i],
  ['transactionType', /type|debit.*credit|\bdr\b.*\bcr\b/i, (cell) => directionOf(cell) !== null],
  ['moneyOut', /debit|withdraw|money out|paid out/i, isAmount],
  ['moneyIn', /credit|deposit|money in|paid in/i, isAmount],
  ['amount', /amount|value|total/i, isAmount],
  ['amount', /amount/i],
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

/** No bank's file has more columns or longer headers. Reading all that a file can have would take minutes. */
const most = { columns: 100, letters: 200 };

/** Guesses what the columns contain, from their headers and values. */
export function describe(rows: FileRow[]): Columns {
  const cells = (rows[0]?.cells ?? []).slice(0, most.columns).map((cell) => cell.slice(0, most.letters));
  const headersDetected = !cells.some((cell) => isDay(cell) || isAmount(cell));
  const lines = rows.slice(headersDetected ? 1 : 0);
  const rawFileHeaders = Object.fromEntries(
    cells.map((cell, i) => [String(i), headersDetected && cell ? cell : `Column ${i + 1}`]),
  );
  const contains = (column: string, test: (cell: string) => boolean): boolean => {
    const filled = lines.flatMap((line) => line.cells[Number(column)] || []);
    return filled.length > 0 && filled.every(test);
  };
  const taken = new Set<string>();
  const suggestedFieldsMap: Columns['suggestedFieldsMap'] = {};
  for (const [field, name, test] of headersDetected ? names : []) {
    if (suggestedFieldsMap[field]) continue;
    const [column] =
      Object.entries(rawFileHeaders).find(
        ([key, header]) => !taken.has(key) && name.test(header) && (!test || contains(key, test)),
      ) ?? [];
    if (!column) continue;
    taken.add(column);
    suggestedFieldsMap[field] = column;
  }
  const day_column = suggestedFieldsMap.transactionDate ?? String(lines[0]?.cells.findIndex(isDay) ?? -1);
  if (day_column !== '-1') suggestedFieldsMap.transactionDate = day_column;
  const days = lines.map((row) => row.cells[Number(day_column)] ?? '');
  const fitting = dateFormats.map((format) => days.filter((day) => readDay(day, format)).length);
  // If several formats fit equally well, the first one is suggested.
  const dateFormat = dateFormats[fitting.indexOf(Math.max(...fitting))] ?? 'MM/DD/YYYY';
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
  /** The amounts are in a single column, so only the member knows what the positive ones are. */
  asks_direction: boolean;
  /** What they probably are. Only a file with negative amounts shows that. */
  likely_direction?: Direction;
}

interface FileSettings {
  columns: Partial<Record<ImportField, string>>;
  has_headers: boolean;
  format: string;
  /** What the member says about the positive amounts. */
  positive_amounts?: Direction;
}

/** The amount in a row, negative if it was spent, or a message that says why it can't be read. */
function amountOf(cell: (field: ImportField) => string, is_signed: boolean): { amount: number } | { message: string } {
  const [out, into] = [readAmount(cell('moneyOut')), readAmount(cell('moneyIn'))];
  if (out || into) return { amount: Math.abs(into ?? 0) - Math.abs(out ?? 0) };
  const amount = readAmount(cell('amount'));
  if (!amount) return { message: `"${cell('amount') || cell('moneyOut') || cell('moneyIn')}" isn’t an amount.` };
  const type = cell('transactionType');
  // Signs say more than a type: a "Payment" can come in or go out.
  if (is_signed || !type) return { amount };
  const direction = directionOf(type);
  return direction ? { amount: direction * amount } : { message: `"${type}" is neither debit nor credit.` };
}

export function readFile(all: FileRow[], { columns, has_headers, format, positive_amounts }: FileSettings): ReadFile {
  const lines = all.slice(has_headers ? 1 : 0);
  const amounts = lines.map(({ cells }) => readAmount(cells[Number(columns.amount ?? -1)] ?? '') ?? 0);
  const [negative, positive] = [amounts.filter((amount) => amount < 0), amounts.filter((amount) => amount > 0)];
  const is_signed = negative.length > 0;
  const asks_direction = !columns.moneyOut && !columns.moneyIn && (is_signed || !columns.transactionType);
  // Most transactions are purchases.
  const likely_direction = positive.length > negative.length ? 'spending' : 'income';
  const direction = positive_amounts ?? (is_signed ? likely_direction : 'spending');
  const sign = asks_direction && direction === 'spending' ? -1 : 1;
  const read: ReadFile = { rows: [], errors: [], asks_direction, ...(is_signed && { likely_direction }) };
  for (const { line, cells } of lines) {
    const cell = (field: ImportField): string => plainName(cells[Number(columns[field] ?? -1)] ?? '');
    const day = readDay(cell('transactionDate'), format);
    const parsed = amountOf(cell, is_signed);
    const merchant = cell('userDisplayMerchantName').slice(0, 100);
    if (!day) read.errors.push({ line, message: `"${cell('transactionDate')}" isn’t a date.` });
    else if ('message' in parsed) read.errors.push({ line, message: parsed.message });
    else if (Math.abs(parsed.amount) > highestAmount)
      read.errors.push({ line, message: `Amounts can’t be above ${showMoney(highestAmount * 100)}.` });
    else if (!merchant) read.errors.push({ line, message: 'The merchant is missing.' });
    else
      read.rows.push({
        line,
        transactionDatetime: day,
        userDisplayMerchantName: merchant,
        amount: sign * parsed.amount,
        category: cell('category'),
        account: cell('accountName'),
        labels: cell('labels')
          .split(/[,;|]/)
          .map((label) => label.trim().slice(0, longestLabel))
          .filter(Boolean),
        note: cell('note'),
      });
  }
  return read;
}
