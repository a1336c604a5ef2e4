import { suggestionKinds, type TransactionFilter, type TransactionSearch } from '../../../../contract/transactions.ts';
import { isDay } from '../../../../contract/days.ts';
import { defaultFilter } from '../../../shared/money/_utils';
import { packed, unpacked } from '../../../shared/util/query-text';
import { importanceItems } from './choices';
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

/** Whether the service would accept this value of a filter. */
function isReadable(key: Key, text: string): boolean {
  if (numbers.includes(key)) return Number.isFinite(Number(text));
  if (key === 'ac') return suggestionKinds.some((kind) => kind === text);
  if (key === 'dateFrom' || key === 'dateTo') return isDay(text);
  return key !== 'importance' || importanceItems.some((item) => item.key === text);
}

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

/** Leaves out what can't be read. */
export function filterOfAddress(
  query: Record<string, unknown>,
  base: TransactionFilter = defaultFilter,
): { filter: Partial<TransactionFilter>; page: number } {
  const filter: Record<string, unknown> = {};
  for (const key of [...keysOf(base), 'ac' as const]) {
    const text = query[key === 'userDisplayMerchantName' ? 'merchant' : key];
    if (typeof text !== 'string') continue;
    const is_list = Array.isArray(base[key]);
    const values = (is_list ? unpacked(text) : [text])
      .filter((part) => isReadable(key, part))
      .map((part) => (numbers.includes(key) && part ? Number(part) : part));
    if (is_list) filter[key] = values;
    else if (values.length) filter[key] = values[0];
  }
  if (filter['dateText'] === 'custom' && !filter['dateFrom'] && !filter['dateTo']) delete filter['dateText'];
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
