import { plainName } from '../core/names.ts';
import { centsOf, highestAmount, showMoney, sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import type { Direction, ImportField, ImportSample } from '../../contract/import.ts';
import { longestLabel } from '../../contract/labels.ts';

export interface FileRow {
  /** The line number, starting with 1 as in a text editor. */
  line: number;
  cells: string[];
}

/** This many lines show what a file is like. */
const beginning = 50;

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

/** After the date, there can be a time or, from brokers, "as of" another day, but not the other end of a period. */
const numbers = /^(\d{1,4})[/.-](\d{1,2})[/.-](\d{1,4})(?:(?:T|,? )[^/]*| as of \S+)?$/;
const months = ['jan', 'feb', 'mar', 'apr', 'may', 'jun', 'jul', 'aug', 'sep', 'oct', 'nov', 'dec'];

/** How each format is written, and the order of its parts. */
const formats: Record<string, [form: RegExp, order: string]> = {
  'MM/DD/YYYY': [numbers, 'mdy'],
  'DD/MM/YYYY': [numbers, 'dmy'],
  'YYYY-MM-DD': [numbers, 'ymd'],
  'MMM DD, YYYY': [/^([a-z]{3})[a-z]*\.?\s+(\d{1,2}),?\s+(\d{4})(?:,?\s|$)/i, 'mdy'],
  'DD MMM YYYY': [/^(\d{1,2})[\s-]+([a-z]{3})[a-z]*\.?,?[\s-]+(\d{4}|\d{2})(?:,?\s|$)/i, 'dmy'],
  YYYYMMDD: [/^(\d{4})(\d\d)(\d\d)$/, 'ymd'],
};
export const dateFormats = Object.keys(formats);

const weekday = /^(?:mon|tue|wed|thu|fri|sat|sun)[a-z]*\.?,?\s+/i;

/** "YYYY-MM-DD", or null if the text isn't a date in this format. */
function readDay(text: string, format: string): string | null {
  const [form, order] = formats[format] ?? [numbers, 'mdy'];
  const parts = form.exec(text.trim().replace(weekday, ''))?.slice(1);
  if (!parts) return null;
  const part = (letter: string): string => parts[order.indexOf(letter)] ?? '';
  const year = part('y').length === 2 ? `20${part('y')}` : part('y');
  const month = /\d/.test(part('m')) ? part('m') : String(months.indexOf(part('m').toLowerCase()) + 1);
  const day = `${year}-${month.padStart(2, '0')}-${part('d').padStart(2, '0')}`;
  const date = new Date(day);
  return year.length === 4 && !Number.isNaN(date.getTime()) && date.toISOString().startsWith(day) ? day : null;
}

/**
 * A comma or a point before three digits separates thousands, and one before the last two is the decimal mark. So is a
 * point before four or more.
 */
const number =
  /^(?:\d*[.,]\d\d?|\d*\.\d{4,}|\d+|[1-9]\d{0,2}(?:(?:,\d{3})+(?:\.\d\d?|\.\d{4,})?|(?:\.\d{3})+(?:,\d\d?)?))$/;

/** Between thousands, some banks write a space or an apostrophe. */
const gap = /(?<=\d)[\s'’](?=\d{3}(?!\d))/g;

/** Stands behind an amount that came in ("CR") or was spent ("DR"). Cards often mark only what came in. */
const mark = /(?<=\d)\s*([cd])r\.?$/i;

const currency = /^usd?\s*(?=\W|\d)|\s*usd$/i;

/**
 * Reads an amount; null if the text isn't one. These are negative: "-$8.40", "$-8.40", "8.40-", "($8.40)", "$(8.40)" and
 * "8.40 CR".
 */
export function readAmount(text: string): number | null {
  const [, before = '', inside = '', digits = '', after = ''] =
    /^([-+−(]?)\s*(?:\$\s*)?(?:([-+−(])\s*)?([\d.,]+)\s*([-−)]?)$/.exec(
      text.trim().replace(mark, '').replace(currency, '').replace(gap, '').replace('–', '-'),
    ) ?? [];
  const came_in = mark.exec(text.trim())?.[1]?.toLowerCase() === 'c';
  const sign = (before + inside + after + (came_in ? '-' : '')).replace('−', '-');
  if (!number.test(digits) || !['', '+', '-', '()'].includes(sign)) return null;
  const amount = centsOf(Number(digits.replace(/[.,](?=\d{3}(?!\d))/g, '').replace(',', '.'))) / 100;
  return sign === '-' || sign === '()' ? -amount : amount;
}

const types = {
  income: /^(?:\+$|(credit|cr?|deposit|income|refund|received)\b)/i,
  spending: /^(?:[-−]$|(debit|dr?|withdrawal|expense|purchase|sale|payment|fee|atm|check)\b)/i,
};

/** 1 for money that came in, -1 for money that was spent; null if the text says neither. */
const directionOf = (text: string): 1 | -1 | null =>
  types.income.test(text) ? 1 : types.spending.test(text) ? -1 : null;
const saysDirection = (text: string): boolean => directionOf(text) !== null;

const isAmount = (text: string): boolean => readAmount(text) !== null;
/** Of what went out and what came in, some banks write a dash for the one that is missing. */
const isAmountOrDash = (text: string): boolean => /^(?:\$\s*)?[-–]$/.test(text) || isAmount(text);
const isDay = (text: string): boolean => dateFormats.some((format) => readDay(text, format));

/** No bank's file has more columns or longer cells in its headers. Reading all that a file can have would take minutes. */
const most = { columns: 100, letters: 200 };

const cellsOf = ({ cells }: FileRow): string[] =>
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
function headersIn(rows: FileRow[]): number {
  const first = Math.max(0, rows.findIndex(isTransaction));
  const filled = (row?: FileRow): number => row?.cells.filter(Boolean).length ?? 0;
  const needed = filled(rows[first]);
  const fitting = rows
    .slice(0, first || 1)
    .map((row) => (cellsOf(row).some((cell) => isDay(cell) || isAmount(cell)) ? 0 : Math.min(needed, filled(row))));
  const best = Math.max(0, ...fitting);
  return best * 2 > needed ? fitting.lastIndexOf(best) : -1;
}

/** Payment services have a column for whom the money came from, and another one for whom it went to. */
const sides = { from: /^(?:from|sender)$/i, to: /^(?:to|recipient)$/i };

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
const trades = {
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

/** How some banks write a purchase or a transfer. The rest of the text is about how it was paid. */
const written = [
  /^debit card purchase at (.+?) on \d{6} from card#/i,
  /^(?:point of sale|pos|external|debit card) (?:withdrawal|deposit|purchase)(?: -| \S+ \d\d:\d\d[ap] #\d+)? (.+?)(?: - card ending in \d+)?$/i,
  /^(?:web authorized pmt|electronic (?:deposit|withdrawal)|(?:recurring )?debit purchase(?: -visa)?) (.+)$/i,
  /^(?:purchase(?: return)?|recurring payment) authorized on \S+ (.+?)(?: card \d+)?$/i,
  /^(?:checkcard|(?:mobile )?purchase) \d{4} (.+)$/i,
  /^(.+?) \d\d\/\d\d (?:mobile )?purchase\b/i,
  /^\w+ des:inst xfer id:(.+?) indn:/i,
  /^(.+?) des:/i,
  /^orig co name:(.+?) orig id:/i,
  /^([^~]+)~/,
  /^(.+? (?:payment|pmt) (?:to|from) .+?) (?:for "|conf#|(?=\S*\d)\w{9,}$)/i,
  /^.+? transfer conf# \w+; (.+)$/i,
  /^\w+ (?:debit|credit) pay id:.+? name:(.+)$/i,
  /^dbt crd \d{4} \S+ \d+ (.+?)(?: c#\d+)?$/i,
  /^bill pay check \d+: (.+)$/i,
  /^(.+? \*ride) (?:mon|tue|wed|thu|fri|sat|sun) \d/i,
];
/** With these words alone, a text only says how something was paid. */
const ways = new Set(
  'ach atm card credit debit deposit electronic external of online payment point pos purchase sale transfer withdrawal'.split(
    ' ',
  ),
);
const date = /^(?:\d\d?\/\d\d?(?:\/\d{2,4})?|\d\d-\d\d)$/;
/** Some online shops add a code to each order: "US*2K4RT5GZ1". What follows in "TAP*CORNERS24" is a name. */
const order = /\*(?![a-z]+\d\d$)(?=[a-z]*\d)[a-z\d]{9}$/i;
/** Codes mix letters and digits more often than names do. */
const turns = /[a-z](?=\d)|\d(?=[a-z])/gi;

/** Whether a word is a number, a date or a code, such as "12/05", "#RP0Y1ABCD", "M4822", "ABC1D2" and "6semjabc123". */
function isReference(word: string): boolean {
  if (date.test(word) || /^(?:#\w{6,}|[a-z]\d{4})$/i.test(word) || word.replace(/\D/g, '').length > 4) return true;
  if (/^\d+[a-z]{4,}\d+$/i.test(word)) return true;
  return /^\w{6,}$/.test(word) && (word.match(turns) ?? []).length > 2;
}

/** Codes that look like names. What some banks write before or after them gives them away. */
const codes = [
  // "Conf# a1b2c3d4e" and "REF # WFCT0ABCDEFG"
  /(?<=\b(?:conf\w*|ref )# )\S+/gi,
  // "WEB PMTS B7XKLM" and "WEB PMTS 270122 HNLGFK"
  /(?<=\bweb pmts (?:\d{6} )?)\w{6}\b/gi,
  // "PAYROLL 270122 B7XKLM", but not the shop in "PURCHASE 270122 FOREVER21"
  /(?<=\b2\d[01]\d[0-3]\d )(?<!\bpurchase \d{6} )(?=\S*\d)\w{6,}(?!\S)/gi,
  // "B7XKLM WEB ID: 9000592652", but not the shop in "INST XFER STUDIO54 WEB ID: …"
  /(?<=\S )(?<!inst xfer )(?=\S*\d)\w{6,}(?= (?:ccd|ppd|tel|web) id:)/gi,
];
const addition = /^(?:#?\d{4,}|on|ref|\S*[#:])$/i;

/** The merchant in a bank's text, without dates and numbers that each purchase has anew. */
export function merchantIn(text: string): string {
  const inner = written.map((form) => form.exec(text)?.[1]).find(Boolean) ?? text;
  const rest = codes.reduce((words, code) => words.replace(code, ''), inner);
  const words = rest.split(' ').map((word) => word.replace(order, ''));
  // Each check goes to somebody else. Credit unions call them drafts.
  if (/^check$/i.test(words[0] ?? '') || /\b(?:check|draft) #?\d+$/i.test(inner)) return text;
  const lasting = words.filter((word, i) => {
    const is_date = /^on$/i.test(word) && date.test(words[i + 1] ?? '');
    return word && !isReference(word) && !is_date;
  });
  const last = lasting.findLastIndex((word) => !addition.test(word));
  return last < 0 ? text : lasting.slice(0, last + 1).join(' ');
}

export interface ImportRow extends ImportSample {
  line: number;
  category: string;
  account: string;
  labels: string[];
  note: string;
  /** Another date in the line, if there is one. Purchases of several days can be posted on the same one. */
  otherDate: string;
  /** What was in the account after this line, if the file says it. */
  balance?: number;
}

export interface ReadFile {
  rows: ImportRow[];
  errors: { line: number; message: string }[];
  /** The amounts are in a single column, so only the member knows what the positive ones are. */
  asks_direction: boolean;
  /** What they probably are, if the file shows that. */
  likely_direction?: Direction;
}

interface FileSettings {
  columns: Partial<Record<ImportField, string>>;
  has_headers: boolean;
  format: string;
  /** What the member says about the positive amounts. */
  positive_amounts?: Direction;
  /** What they were in the last file with these columns. */
  direction_before?: Direction;
}

/** The amount in a row, negative if it was spent, or a message that says why it can't be read. */
function amountOf(cell: (field: ImportField) => string, by_type: boolean): { amount: number } | { message: string } {
  const [out, into] = [readAmount(cell('moneyOut')), readAmount(cell('moneyIn'))];
  if (out || into) return { amount: Math.abs(into ?? 0) - Math.abs(out ?? 0) };
  const amount = readAmount(cell('amount'));
  const text = cell('amount') || cell('moneyOut') || cell('moneyIn');
  if (!text) return { message: 'The amount is missing.' };
  if (!amount) return { message: readAmount(text) === 0 ? 'The amount is zero.' : `"${text}" isn’t an amount.` };
  const type = cell('transactionType');
  if (!by_type || !type) return { amount };
  const direction = directionOf(type);
  return direction ? { amount: direction * amount } : { message: `"${type}" is neither debit nor credit.` };
}

/** The column that rises from line to line by exactly these amounts: the balance of a bank account. -1 if there is none. */
function balanceColumn(lines: FileRow[], amounts: number[], dayOf: (line: FileRow) => string): number {
  const first = lines.slice(0, beginning).map((line, i) => ({ line, amount: amounts[i] ?? 0 }));
  const [top, bottom] = [first[0], first.at(-1)];
  if (top && bottom && dayOf(top.line) > dayOf(bottom.line)) first.reverse();
  const width = Math.min(most.columns, Math.max(0, ...first.map(({ line }) => line.cells.length)));
  return Array.from({ length: width }, (_, column) => column).findIndex((column) => {
    const balances = first.map(({ line }) => readAmount(line.cells[column] ?? ''));
    const fits = first.flatMap(({ amount }, i) => {
      const [before, after] = [balances[i - 1] ?? null, balances[i] ?? null];
      return amount && before !== null && after !== null ? centsOf(after - before) === centsOf(amount) : [];
    });
    return fits.filter(Boolean).length * 2 > fits.length;
  });
}

/**
 * Texts about money that comes into an account. Cards thank for payments. If a text names both accounts of a transfer, it
 * can be about either side.
 */
const incoming =
  /^deposit|direct dep|payroll|interest (?:paid|payment|earned)|thank you|\b(?:transfer|xfer) from\b(?!.* to )/i;

/** What the positive amounts in a single column are. It is missing if nothing in the file shows that. */
function directionIn(
  lines: FileRow[],
  amounts: number[],
  { columns, format, direction_before }: FileSettings,
): Direction | undefined {
  const cell = ({ cells }: FileRow, field: ImportField): string => cells[Number(columns[field] ?? -1)] ?? '';
  if (lines.some((line) => mark.test(cell(line, 'amount')))) return 'spending';
  if (lines.some((line) => cell(line, 'amount').startsWith('+'))) return 'income';
  // A balance that falls says nothing, because it can be what is owed on a loan.
  if (balanceColumn(lines, amounts, (line) => readDay(cell(line, 'transactionDate'), format) ?? '') >= 0)
    return 'income';
  const types = lines.map((line, i) => {
    const type = cell(line, 'transactionType');
    // Cards receive payments, and other accounts make them.
    return /^payment/i.test(type) ? 0 : Math.sign((directionOf(type) ?? 0) * (amounts[i] ?? 0));
  });
  if (types.includes(1) !== types.includes(-1)) return types.includes(1) ? 'income' : 'spending';
  const texts = lines.map((line, i) =>
    incoming.test(cell(line, 'userDisplayMerchantName').slice(0, 100)) ? Math.sign(amounts[i] ?? 0) : 0,
  );
  if (texts.includes(1) !== texts.includes(-1)) return texts.includes(1) ? 'income' : 'spending';
  // Payment services add a line without a name for the money that they take from a bank.
  const named = amounts.filter((_, i) => lines[i] && cell(lines[i], 'userDisplayMerchantName'));
  const [negative, positive] = [named.filter((amount) => amount < 0), named.filter((amount) => amount > 0)];
  // Most transactions are purchases, but some files only have a refund or two.
  if (direction_before && named.length < 5) return direction_before;
  // Hardly any account only receives money. This can be a card whose file has the same columns.
  if (!negative.length && direction_before === 'income') return undefined;
  if (!negative.length || positive.length === negative.length) return direction_before;
  return positive.length > negative.length ? 'spending' : 'income';
}

/**
 * Returns a function that finds out who was paid in a line, or who has paid. Not all of them are in the column for
 * merchants.
 */
function merchantsIn(
  lines: FileRow[],
  headers: string[],
  columns: FileSettings['columns'],
): (cells: string[]) => string {
  const find = (name: RegExp): number => headers.findIndex((header) => name.test(header));
  const textIn = (cells: string[], column: number): string =>
    plainName(cells[column] ?? '').replace(/^no description$/i, '');
  const merchants = Number(columns.userDisplayMerchantName ?? -1);
  const [from, to] = [find(sides.from), find(sides.to)];
  const people = from >= 0 && to >= 0 && [from, to].includes(merchants) ? [from, to] : [];
  const named = lines.flatMap(({ cells }) => people.map((column) => textIn(cells, column)).filter(Boolean));
  const times = [...Map.groupBy(named, (name) => name).values()].sort((a, b) => b.length - a.length);
  const member = times[0]?.[0];
  const partnerIn = (cells: string[]): string | undefined =>
    people.map((column) => textIn(cells, column)).find((name) => name && name !== member);

  // A column for merchants can be empty for checks and transfers, which are only described.
  const described = /merchant/i.test(headers[merchants] ?? '') ? find(/description/i) : -1;
  const notes = Number(columns.note ?? -1);
  // "Debit" names nobody.
  const kinds = headers.findIndex(
    (header, column) =>
      /^(?:(?:transaction )?type|action)$/i.test(header) && String(column) !== columns.transactionType,
  );
  const [memos, checks] = [find(/^memo$/i), find(/^(?:no\.?$|check\b.*(?:number|no|#))/i)];
  return (cells) => {
    const main = people.length ? partnerIn(cells) : textIn(cells, merchants);
    const other = textIn(cells, described) || textIn(cells, notes) || textIn(cells, kinds);
    const text = main || other.replace(/ \((?:cash|margin)\)$/i, '');
    const is_way = text.split(' ').every((word) => ways.has(word.toLowerCase()));
    const more = is_way ? memos : /^(?:check|(?:share )?draft)$/i.test(text) ? checks : -1;
    // Some banks arrange parts of the text in columns.
    return `${text} ${textIn(cells, more)}`.trim().replace(/\s+/g, ' ').slice(0, 100);
  };
}

/**
 * Some banks list what is still pending above the other transactions of an account, and without a balance. A daily balance
 * says nothing: it is in one line for each day. Nor does a single balance, which can be from before all transactions.
 */
function pendingIn(lines: FileRow[], headers: string[], dayOf: (line: FileRow) => string | null): FileRow[] {
  const balance = headers.findIndex((header) => /balance/i.test(header) && !/daily/i.test(header));
  const dayAt = (line?: FileRow): string => (line && dayOf(line)) ?? '';
  const first = lines.findIndex(({ cells }) => cells[balance]);
  const posted = lines.slice(first);
  const is_sure = posted.length > 1 && posted.every(({ cells }) => cells[balance]);
  return is_sure && dayAt(lines[0]) >= dayAt(lines.at(-1)) ? lines.slice(0, first) : [];
}

/** Lines that are about the others. */
const about = {
  balance: /^(?:(?:opening|starting|beginning|closing|ending|previous) balance|balance (?:\w+ )?forward)\b/i,
  total: /^(?:(?:sub|grand )?totals?|total (?:debits?|credits?|withdrawals?|deposits?|purchases|payments|fees)):?$/i,
};

export function readFile(all: FileRow[], settings: FileSettings): ReadFile {
  const { columns, has_headers, format, positive_amounts } = settings;
  const lines = all.slice(has_headers ? 1 : 0);
  const dayOf = ({ cells }: FileRow): string | null =>
    readDay(cells[Number(columns.transactionDate ?? -1)] ?? '', format);
  const headers = has_headers ? (all[0]?.cells ?? []) : [];
  const isTrade = ({ cells }: FileRow): boolean =>
    headers.some((header, column) => trades.header.test(header) && trades.cell.test(cells[column] ?? ''));
  // Totals have no date.
  const dated = lines.filter(dayOf);
  const amounts = dated.map(({ cells }) => readAmount(cells[Number(columns.amount ?? -1)] ?? '') ?? 0);
  const is_signed = amounts.some((amount) => amount < 0);
  // Signs say more than types. If all types are "Payment", they say nothing, because a card receives its payments.
  const types = dated.map(({ cells }) => cells[Number(columns.transactionType ?? -1)] ?? '');
  const by_type = !is_signed && types.some((type) => type && !/^payment/i.test(type));
  const asks_direction = !columns.moneyOut && !columns.moneyIn && !by_type;
  // Brokers write what comes in without a sign.
  const likely = (): Direction | undefined => (dated.some(isTrade) ? 'income' : directionIn(dated, amounts, settings));
  const likely_direction = asks_direction ? likely() : undefined;
  const direction = positive_amounts ?? likely_direction ?? (is_signed ? 'income' : 'spending');
  const sign = asks_direction && direction === 'spending' ? -1 : 1;
  const read: ReadFile = { rows: [], errors: [], asks_direction, ...(likely_direction && { likely_direction }) };
  const merchantOf = merchantsIn(lines, headers, columns);
  // A card can have another column for what a purchase cost abroad.
  const is_dollars = /\busd\b/i.test(headers[Number(columns.amount ?? -1)] ?? '');
  const currencies = is_dollars ? -1 : headers.findIndex((header) => /^currency$/i.test(header));
  const other_date = headers.findIndex(
    (header, column) => /date/i.test(header) && String(column) !== columns.transactionDate,
  );
  const accounts = Map.groupBy(dated, ({ cells }) => cells[Number(columns.accountName ?? -1)]);
  const pending = new Set([...accounts.values()].flatMap((lines) => pendingIn(lines, headers, dayOf)));
  // Labels and notes can say anything.
  const mapped = new Set(Object.values(columns));
  const used: FileRow[] = [];
  for (const row of lines) {
    const { line, cells } = row;
    const cell = (field: ImportField): string => plainName(cells[Number(columns[field] ?? -1)] ?? '');
    const day = dayOf(row);
    const parsed = amountOf(cell, by_type);
    const merchant = merchantOf(cells);
    const unit = cells[currencies] ?? '';
    const says = (status: RegExp): boolean =>
      cells.some((text, column) => !mapped.has(String(column)) && status.test(text));
    // Its amount can still change, for example by a tip. Some files only leave out the day on which it was posted.
    const otherDate = cells[other_date] ?? '';
    const is_pending = says(/^pending$/i) || pending.has(row) || (!cell('transactionDate') && isDay(otherDate));
    if (is_pending) read.errors.push({ line, message: 'This is still pending. Import it once it’s posted.' });
    else if (
      says(
        /^(?:(?:payment|transaction|transfer) )?(?:declined|denied|failed|rejected|reverted|void(?:ed)?|cancell?ed)$/i,
      )
    )
      read.errors.push({ line, message: 'This payment wasn’t made.' });
    else if (!cell('transactionDate')) read.errors.push({ line, message: 'The date is missing.' });
    else if (!day) read.errors.push({ line, message: `"${cell('transactionDate')}" isn’t a date.` });
    else if (about.balance.test(merchant)) read.errors.push({ line, message: 'This is a balance, not a payment.' });
    else if (about.total.test(merchant)) read.errors.push({ line, message: 'This is a total, not a payment.' });
    // Its money stays in the account.
    else if (isTrade(row)) read.errors.push({ line, message: 'This is a trade, not a payment.' });
    else if (/^(?!usd)[a-z]{3}$/i.test(unit))
      read.errors.push({ line, message: `This amount is in ${unit}, not in dollars.` });
    else if ('message' in parsed) read.errors.push({ line, message: parsed.message });
    else if (Math.abs(parsed.amount) > highestAmount)
      read.errors.push({ line, message: `Amounts can’t be above ${showMoney(highestAmount * 100)}.` });
    else if (!merchant) read.errors.push({ line, message: 'The merchant is missing.' });
    else {
      used.push(row);
      read.rows.push({
        line,
        transactionDatetime: day,
        dateInFile: cell('transactionDate'),
        userDisplayMerchantName: merchant,
        amount: sign * parsed.amount,
        category: cell('category'),
        // What was paid from the balance didn't come from another account.
        account: cell('accountName').replace(/^(?:\w+ )?balance$/i, ''),
        labels: cell('labels')
          .split(/[,;|]/)
          .map((label) => label.trim().slice(0, longestLabel))
          .filter(Boolean),
        note: cell('note'),
        otherDate,
      });
    }
  }
  const signed = read.rows.map(({ amount }) => amount);
  const balances = balanceColumn(used, signed, (row) => dayOf(row) ?? '');
  for (const [i, row] of read.rows.entries()) row.balance = readAmount(used[i]?.cells[balances] ?? '') ?? undefined;
  return read;
}
