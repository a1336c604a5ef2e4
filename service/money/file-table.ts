import { isAmount, isDay } from './file-values.ts';

export interface FileRow {
  /** The line number, starting with 1 as in a text editor. */
  line: number;
  cells: string[];
}

/** This many lines show what a file is like. */
export const beginning = 50;

const separators = [',', ';', '|', '\t'];

/**
 * Whether the quote at `start` begins a quoted cell. If a name contains a single quote, the next one is in a later line,
 * and doesn't end a cell.
 */
function isOpening(text: string, start: number, separator: string): boolean {
  let end = text.indexOf('"', start + 1);
  while (end >= 0 && text[end + 1] === '"') end = text.indexOf('"', end + 2);
  if (end < 0) return false;
  let next = end + 1;
  while (text[next] === ' ') next += 1;
  return [separator, '\n', undefined].includes(text[next]) || !text.slice(start, end).includes('\n');
}

/** Some banks write ="0042", because spreadsheets would change a number. */
const withoutFormula = (cell: string): string => cell.trim().replace(/^="?([^"]*)"?$/, '$1');

/** Quoted cells can contain separators, line breaks and doubled quotes. */
function separate(text: string, separator: string, count = Infinity): FileRow[] {
  const rows: FileRow[] = [];
  let [cell, quoted, line, begun] = ['', false, 1, 1];
  let cells: string[] = [];
  const end = (): void => {
    cells.push(withoutFormula(cell));
    if (cells.some(Boolean)) rows.push({ line: begun, cells });
    [cell, cells] = ['', []];
  };
  for (let i = text.charCodeAt(0) === 0xfeff ? 1 : 0; i < text.length && rows.length < count; i++) {
    const sign = text[i];
    if (sign === '\n') line += 1;
    if (quoted && sign === '"' && text[i + 1] === '"') cell += text[(i += 1)];
    else if (sign === '"' && (quoted || (/^\s*=?$/.test(cell) && isOpening(text, i, separator)))) quoted = !quoted;
    else if (quoted) cell += sign;
    else if (sign === separator) {
      cells.push(withoutFormula(cell));
      cell = '';
    } else if (sign === '\n') {
      end();
      begun = line;
    } else cell += sign;
  }
  end();
  return rows;
}

/** Whether a line can be about a transaction. Remarks fill a single cell. */
const isInTable = ({ cells }: FileRow): boolean => cells.filter(Boolean).length > 1;

/**
 * Reads the rows of a CSV file. What a bank writes above the headers, such as the balance, is left out, and so are its
 * remarks.
 */
export function readRows(file: string): FileRow[] {
  const text = file.replace(/\r\n?/g, '\n');
  const transactions = separators.map((sign) => separate(text, sign, beginning).filter(isTransaction).length);
  const separator = separators[transactions.indexOf(Math.max(...transactions))] ?? ',';
  const rows = separate(text, separator);
  const headers = headersIn(rows);
  return (joinAccounts(rows, headers) ?? rows.slice(Math.max(0, headers))).filter(isInTable);
}

/**
 * Some files contain several accounts, each below its name and the same headers. They get a column with these names.
 * Returns null for other files.
 */
function joinAccounts(rows: FileRow[], first: number): FileRow[] | null {
  const textOf = ({ cells }: FileRow): string => cells.filter(Boolean).join(' ');
  const headers = rows.slice(first, first + 1);
  const [text] = headers.map(textOf);
  const starts = rows.flatMap((row, place) => (textOf(row) === text ? place : []));
  if (starts.length < 2) return null;
  const named = (name: string, some: FileRow[]): FileRow[] =>
    some.map(({ line, cells }) => ({ line, cells: [name, ...cells] }));
  let end = 0;
  const lines = starts.flatMap((start, i) => {
    const above = rows.slice(end, start).map(textOf);
    const last = rows.slice(start + 1, starts[i + 1]).findLastIndex(isTransaction);
    end = start + 2 + last;
    const name = above.find((text) => /account/i.test(text)) ?? above.at(-1) ?? `Account ${i + 1}`;
    return named(name, rows.slice(start + 1, end));
  });
  return [...named('Account', headers), ...lines];
}

/** No bank's file has more columns or longer cells in its headers. Reading all that a file can have would take minutes. */
export const most = { columns: 100, letters: 200 };

export const cellsOf = ({ cells }: FileRow): string[] =>
  cells.slice(0, most.columns).map((cell) => cell.slice(0, most.letters));

/** Whether a line has a date and, in another cell, an amount. */
function isTransaction(row: FileRow): boolean {
  const cells = cellsOf(row);
  const day = cells.findIndex(isDay);
  return day >= 0 && cells.some((cell, column) => column !== day && isAmount(cell));
}

/**
 * The place of the headers, or -1 if there are none. They are in a line above the first transaction, without dates and
 * amounts, that fills as many cells as it, or at least most of them. Of several such lines, it is the nearest.
 */
export function headersIn(rows: FileRow[]): number {
  const first = Math.max(0, rows.findIndex(isTransaction));
  const filled = (row?: FileRow): number => row?.cells.filter(Boolean).length ?? 0;
  const needed = filled(rows[first]);
  const fitting = rows
    .slice(0, first || 1)
    .map((row) => (cellsOf(row).some((cell) => isDay(cell) || isAmount(cell)) ? 0 : Math.min(needed, filled(row))));
  const best = Math.max(0, ...fitting);
  return best * 2 > needed ? fitting.lastIndexOf(best) : -1;
}
