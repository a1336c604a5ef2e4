import type { TransactionFilter, TransactionSearch } from '../../../../contract/transactions.ts';
import { defaultFilter } from '../../../shared/money/_utils';
import { periodOf } from './periods';

type Key = keyof TransactionFilter;
type Value = TransactionFilter[Key];
export type Query = Record<string, string | number>;

/** Compares values. The order of a list doesn't matter, and a number equals its text. */
export function isSame(a: Value, b: Value): boolean {
  const text = (value: Value): string => (Array.isArray(value) ? value.map(String).sort().join() : String(value ?? ''));
  return text(a) === text(b);
}

const keysOf = (filter: Partial<TransactionFilter>): Key[] => Object.keys(filter) as Key[];

/** Whether a filter differs from another. Fields that are missing in the other one are taken from `base`. */
export const differs = (
  filter: Partial<TransactionFilter>,
  other: Partial<TransactionFilter>,
  base: TransactionFilter = defaultFilter,
): boolean => keysOf(filter).some((key) => !isSame(filter[key], other[key] ?? base[key]));

const numbers: Key[] = ['categories', 'parentCategories', 'minAmount', 'maxAmount'];

// A comma separates the entries, so commas within an entry are encoded.
const packed = (list: readonly (string | number)[]): string =>
  list.map((entry) => String(entry).replaceAll('%', '%25').replaceAll(',', '%2C')).join();
const unpacked = (text: string): string[] =>
  text
    .split(',')
    .filter(Boolean)
    .map((entry) => entry.replaceAll('%2C', ',').replaceAll('%25', '%'));

/** The query for a filter, so that links can open a filtered list. Default values are left out. */
export function addressOfFilter(filter: TransactionFilter, page: number, base = defaultFilter): Query {
  const query: Query = {};
  for (const key of keysOf(filter)) {
    const value = filter[key];
    const is_left_out = value === undefined || (isSame(value, base[key]) && key !== 'dateText');
    const is_unused = (key === 'dateFrom' || key === 'dateTo') && filter.dateText !== 'custom';
    if (is_left_out || is_unused) continue;
    query[key === 'userDisplayMerchantName' ? 'merchant' : key] = Array.isArray(value) ? packed(value) : value;
  }
  return { ...query, page };
}

export function filterOfAddress(
  query: Record<string, string>,
  base: TransactionFilter = defaultFilter,
): { filter: Partial<TransactionFilter>; page: number } {
  const filter: Record<string, unknown> = {};
  for (const key of [...keysOf(base), 'ac' as const]) {
    const text = query[key === 'userDisplayMerchantName' ? 'merchant' : key];
    if (text === undefined) continue;
    const read = (part: string): string | number => (numbers.includes(key) && part ? Number(part) : part);
    filter[key] = Array.isArray(base[key]) ? unpacked(text).map(read) : read(text);
  }
  const page = Number(query['page'] ?? 1);
  return { filter, page: Number.isInteger(page) && page > 0 ? page : 1 };
}

/** The request for the service, which needs dates instead of names of periods. */
export function searchOf(
  { dateText, dateFrom, dateTo, ...filter }: TransactionFilter,
  today: string,
): TransactionSearch {
  const [from, to] = dateText === 'custom' ? [dateFrom, dateTo] : periodOf(dateText, today);
  return { ...filter, dateFrom: from, dateTo: to };
}
