import type { TransactionFilter, TransactionSearch } from '../../../../contract/transactions.ts';
import { defaultFilter } from '../../../shared/money/_utils';
import { periodOf } from './periods';

type Key = keyof TransactionFilter;
type Value = TransactionFilter[Key];
export type Query = Record<string, string | number>;

/** Lists are the same in any order, and a number is the same as its text. */
export function isSame(a: Value, b: Value): boolean {
  const text = (value: Value): string => (Array.isArray(value) ? value.map(String).sort().join() : String(value ?? ''));
  return text(a) === text(b);
}

const keysOf = (filter: Partial<TransactionFilter>): Key[] => Object.keys(filter) as Key[];

/** Whether a filter asks for something else than another one. What the other lacks, it has from `base`. */
export const differs = (
  filter: Partial<TransactionFilter>,
  other: Partial<TransactionFilter>,
  base: TransactionFilter = defaultFilter,
): boolean => keysOf(filter).some((key) => !isSame(filter[key], other[key] ?? base[key]));

const numbers: Key[] = ['categories', 'parentCategories', 'minAmount', 'maxAmount'];

// The comma between two entries isn't one within a label.
const packed = (list: readonly (string | number)[]): string =>
  list.map((one) => String(one).replaceAll('%', '%25').replaceAll(',', '%2C')).join();
const unpacked = (text: string): string[] =>
  text
    .split(',')
    .filter(Boolean)
    .map((one) => one.replaceAll('%2C', ',').replaceAll('%25', '%'));

/** A list that is filtered can be linked to. Only what isn't the usual value stands in the address. */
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

/** What the service is asked for: it knows days, not names of periods. */
export function searchOf(
  { dateText, dateFrom, dateTo, ...filter }: TransactionFilter,
  today: string,
): TransactionSearch {
  const [from, to] = dateText === 'custom' ? [dateFrom, dateTo] : periodOf(dateText, today);
  return { ...filter, dateFrom: from, dateTo: to };
}
