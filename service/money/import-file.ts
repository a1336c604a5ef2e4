import type { Direction, ImportField, ImportSample } from '../../contract/import.ts';
import { longestLabel } from '../../contract/labels.ts';
import { centsOf, highestAmount, showMoney } from '../core/cents.ts';
import { plainName } from '../core/names.ts';
import { sides, trades } from './file-columns.ts';
import { beginning, type FileRow, most } from './file-table.ts';
import { directionOf, isDay, mark, readAmount, readDay } from './file-values.ts';
import { ways } from './merchant-text.ts';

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
