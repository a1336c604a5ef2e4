import type { ImportAnswer } from '../../contract/import.ts';
import { centsOf, sum } from '../core/cents.ts';
import { accountId, accountsOf } from '../figures/account.ts';
import { noteOpening } from '../figures/balance-changes.ts';
import { followPayments } from '../figures/unlinked.ts';
import type { Member } from '../state.ts';
import { dayOf } from '../records/money-transaction.ts';
import type { ImportRow } from './import-file.ts';
import { mostDaysToCash, sourceOf } from './same-purchase.ts';

// What the balances in files tell about the days before, between and after their lines.

type AccountOf = (row: ImportRow) => string;

/**
 * The first (0) or last (-1) day of a file, and the balances that may be those at its end. Banks list the lines of a day in
 * either order, so it can be any of them.
 */
function dayAt(place: 0 | -1, rows: ImportRow[]): { day: string; balances: number[]; changed: number } {
  const day =
    rows
      .map(({ transactionDatetime }) => transactionDatetime)
      .sort()
      .at(place) ?? '';
  const lines = rows.filter(({ transactionDatetime }) => transactionDatetime === day);
  return {
    day,
    balances: lines.flatMap(({ balance }) => (balance === undefined ? [] : centsOf(balance))),
    changed: sum(lines, ({ amount }) => centsOf(amount)),
  };
}

/**
 * Whether a file lists its lines by day. Some banks date purchases by the day on which they were made, but list them, and
 * the balance, as they were posted. Then the first and the last day say nothing about the balance before and after the file.
 */
function isByDay(rows: ImportRow[]): boolean {
  const days = rows.map(({ transactionDatetime }) => transactionDatetime);
  return [days, days.toReversed()].some((all) => all.every((day, i) => day >= (all[i - 1] ?? '')));
}

/**
 * Finds the bank accounts whose balance has changed between the last file and this one. Then transactions are missing, for
 * example because each file has 30 days, and the member was late. Investment accounts are left out: their balance also changes
 * with what the broker buys, which isn't read.
 */
export function gapsBefore(member: Member, rows: ImportRow[], accountOf: AccountOf): ImportAnswer['gaps'] {
  const files = Map.groupBy(rows, accountOf);
  return accountsOf(member).flatMap((account) => {
    const id = accountId(account);
    const [last, lines] = [member.money.fileEnds?.get(id), files.get(id)];
    if (account.Key !== 'bank' || !last || !lines || !isByDay(lines)) return [];
    // The last file may have been deleted, or a bank or another file without balances may have followed it.
    const newest = member.money.transactions.find(
      (line) => line.accountId === id && (line.inFile || sourceOf(line) !== 'hand'),
    );
    if (!newest || dayOf(newest) !== last.day) return [];
    const { day, balances, changed } = dayAt(0, lines);
    const follows = !balances.length || balances.some((cents) => last.balances.includes(cents - changed));
    return day <= last.day || follows ? [] : [{ accountId: id, from: last.day, to: day }];
  });
}

/** Remembers the balances with which a file ends. */
export function keepEnds({ money }: Member, rows: ImportRow[], accountOf: AccountOf): void {
  for (const [id, lines] of Map.groupBy(rows, accountOf)) {
    const { day, balances } = dayAt(-1, lines);
    if (!balances.length || !isByDay(lines) || day < (money.fileEnds?.get(id)?.day ?? '')) continue;
    (money.fileEnds ??= new Map()).set(id, { day, balances });
  }
}

const oldestFirst = (rows: ImportRow[]): ImportRow[] =>
  (rows[0]?.transactionDatetime ?? '') > (rows.at(-1)?.transactionDatetime ?? '') ? rows.toReversed() : rows;

/**
 * Notes what was in each account before the first day of its lines, and before the last one, if the balances in the file follow
 * from all of them.
 */
export function noteOpenings(member: Member, rows: ImportRow[], accountOf: AccountOf, file: string): void {
  const accounts = new Map(accountsOf(member).map((account) => [accountId(account), account]));
  for (const [id, lines] of Map.groupBy(oldestFirst(rows), accountOf)) {
    const [account, [first]] = [accounts.get(id), lines];
    const days = lines.map(({ transactionDatetime: day }) => day).sort();
    const before = ({ balance = NaN, amount }: ImportRow): number => centsOf(balance - amount);
    const is_sure = lines.every((line, i) => !i || before(line) === centsOf(lines[i - 1]?.balance ?? NaN));
    if (!account || !first || !days[0] || lines.length < 2 || !is_sure) continue;
    noteOpening(member, account, days[0], before(first), file);
    const last = lines.find(({ transactionDatetime: day }) => day === days.at(-1));
    if (!last || !isByDay(lines)) continue;
    followPayments(member);
    noteOpening(member, account, last.transactionDatetime, before(last), file, mostDaysToCash);
  }
}

/**
 * What happened on a day after the member had copied the account's balance from the bank: the lines that follow this
 * balance in the file.
 */
export function linesAfterBalance({ money }: Member, rows: ImportRow[], accountOf: AccountOf): Set<ImportRow> {
  const days = Map.groupBy(oldestFirst(rows), (row) => `${accountOf(row)} ${row.transactionDatetime}`);
  const later = [...days.values()].flatMap((all) => {
    const [first] = all;
    const typed = first && money.known[accountOf(first)]?.find(({ day }) => day === first.transactionDatetime);
    if (!typed) return [];
    const balances = [(first.balance ?? NaN) - first.amount, ...all.map(({ balance = NaN }) => balance)];
    const place = balances.findIndex((balance) => centsOf(balance) === typed.cents);
    return place < 0 ? [] : all.slice(place);
  });
  return new Set(later);
}
