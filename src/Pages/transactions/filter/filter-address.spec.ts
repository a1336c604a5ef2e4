/*
 * Tests how a filter becomes an address and is read back, how filters are compared, and which
 * dates a search asks for. The filters build on `defaultFilter`, so an expected address holds only
 * the changes, besides `dateText` and `page`, which are written even at their defaults.
 */
import { expect, test } from 'vitest';
import { defaultFilter } from '../../../shared/money/_utils';
import { addressOfFilter, differs, filterOfAddress, searchOf } from './filter-address';

test.each([
  [{}, { dateText: 'all-time' }],
  // The dates of an earlier choice are ignored.
  [{ dateText: 'this-month', dateFrom: '2026-01-01', dateTo: '2026-01-31' }, { dateText: 'this-month' }],
  [
    { dateText: 'custom', dateFrom: '2026-01-01' },
    { dateText: 'custom', dateFrom: '2026-01-01' },
  ],
  [
    { userDisplayMerchantName: 'A & B', labels: ['Trip, 50%', 'Home'], categories: [7], minAmount: 12.5 },
    { dateText: 'all-time', merchant: 'A & B', labels: 'Trip%2C 50%25,Home', categories: '7', minAmount: 12.5 },
  ],
] as const)('%j travels in the address, and comes back', (changes, query) => {
  // The copies keep the test from sharing lists with `defaultFilter`. The cast is needed because
  // `as const` makes the lists of the table readonly.
  const filter = { ...structuredClone(defaultFilter), ...structuredClone(changes) } as typeof defaultFilter;
  const address = addressOfFilter(filter, 3);
  expect(address).toEqual({ ...query, page: 3 });

  // Reading skips whatever isn't a string, so numbers such as 12.5 have to become texts first, as
  // they are in a real address.
  const texts = Object.fromEntries(Object.entries(address).map(([key, value]) => [key, String(value)]));
  const read = filterOfAddress(texts);
  expect(read.page).toBe(3);
  // Reading returns only the fields found in the address, so the defaults fill in the rest before
  // the addresses are compared.
  expect(addressOfFilter({ ...defaultFilter, ...read.filter }, 3)).toEqual(address);
});

test('an address with an invalid page opens the first page', () => {
  // The empty text becomes 0 and "two" becomes NaN, so both fail the check for a positive whole
  // number, as do -1 and 1.5.
  for (const page of ['', 'two', '-1', '1.5']) expect(filterOfAddress({ page }).page).toBe(1);
});

test('what can’t be read in an address is left out', () => {
  const query = {
    ac: 'nonsense',
    minAmount: 'abc',
    maxAmount: '20',
    categories: '7,x',
    importance: 'LOW,MUST_HAVE',
    labels: ['a', 'b'],
    dateText: 'custom',
    dateFrom: '2026-02-31',
  };
  // Lists lose only their unreadable parts. `labels` goes because it isn't a text, and "custom"
  // because no readable date is left for it.
  expect(filterOfAddress(query).filter).toEqual({ maxAmount: 20, categories: [7], importance: ['MUST_HAVE'] });
});

test('the order of a list and numbers as texts don’t change a filter', () => {
  const filter = { ...defaultFilter, labels: ['b', 'a'], categories: [1] };
  expect(differs(filter, { labels: ['a', 'b'], categories: ['1'] as never })).toBe(false);
  expect(differs(filter, { labels: ['a'], categories: [1] })).toBe(true);
});

test.each([
  ['this-month', '2026-12-01', '2026-12-31'],
  ['last-month', '2026-11-01', '2026-11-30'],
  ['last-3-months', '2026-10-01', '2026-12-31'],
  ['last-year', '2025-01-01', '2025-12-31'],
  ['all-time', '', ''],
  ['custom', '2026-03-04', '2026-03-05'],
])('%s asks from "%s" to "%s"', (dateText, dateFrom, dateTo) => {
  const filter = { ...defaultFilter, dateText, dateFrom: '2026-03-04', dateTo: '2026-03-05' };
  // The current month counts as one of the "last-3-months", and both it and "this-month" end after
  // today.
  expect(searchOf(filter, '2026-12-23')).toMatchObject({ dateFrom, dateTo });
});
