/*
 * Checks how filter values pass from the address into the list, back into the address, and into
 * tags that can be removed again. The cases share one set of filters, with one of each kind except
 * "place", and the default values built from it. Expected results mostly name just the values that
 * differ from those defaults.
 */
import { describe, expect, it } from 'vitest';
import {
  changedFrom,
  type ChoiceFilter,
  defaultValues,
  type Filter,
  type FilterValues,
  pairOf,
  readFilters,
  settled,
  tagsOf,
  ticked,
  withoutTag,
} from './filters';

const choices = ['a', 'b', 'c'].map((value) => ({ value, text: value.toUpperCase() }));
const term: Filter & { kind: 'range' } = {
  id: 'term',
  title: 'Term',
  kind: 'range',
  value: '3,60',
  range: [3, 60],
  step: 3,
  text: ([from, to]) => `${from} to ${to}`,
};
const types: ChoiceFilter = { id: 'at', title: 'Type', kind: 'any', value: 'a,b', choices };
const filters: Filter[] = [
  types,
  { id: 'ftr', title: 'Features', kind: 'all', value: '', choices },
  { id: 'rw', title: 'Rewards', kind: 'one', value: 'a', choices },
  { id: 'da', title: 'Deposit', kind: 'amount', value: '10000', min: 0, max: 999_999 },
  term,
];
const start = defaultValues(filters);
/**
 * A different second argument stands for a list that starts with its own values.
 */
const read = (query: Record<string, string>, from: FilterValues = start) => readFilters(filters, query, from);

describe('an address', () => {
  // The last column holds only what differs from the defaults. "b,a" is first put into the order
  // of the choices, giving "a,b", which equals the default and so disappears. "much" isn't a
  // number, so the starting amount stays.
  it.each<[string, Record<string, string>, Record<string, string>]>([
    ['without filters changes nothing', {}, {}],
    ['lists the choices in their usual order', { at: 'c,a' }, { at: 'a,c' }],
    ['with unknown values changes nothing', { at: 'x', rw: 'x', da: 'much', other: '1' }, {}],
    ['can’t exceed the limits of an amount', { da: '5000000' }, { da: '999999' }],
    ['can contain an amount of 0', { da: '0' }, { da: '0' }],
    ['with the default values changes nothing', { at: 'b,a', da: '10000', term: '3,60' }, {}],
  ])('%s', (_, query, changed) => expect(changedFrom(start, read(query))).toEqual(changed));

  // Removing the tag resets the amount to the filter's own default, 10000, not to the list's
  // 100000. The two differ, so 10000 has to stay in the address; without it, reading would bring
  // back 100000.
  it('of a special list remembers a filter that was removed', () => {
    const special = { ...start, da: '100000' };
    const values = withoutTag(filters, read({}, special), 'da');
    const query = changedFrom(special, values);
    expect(query).toEqual({ da: '10000' });
    expect(read(query, special)).toEqual(start);
  });
});

// Unreadable or missing parts take the default of their side, so "12" becomes 12 to 60. A 0 counts
// as missing too, 900 is cut to 60, and reversed ends are swapped.
it.each([
  ['12,24', [12, 24]],
  [' 6 , 6 ', [6, 6]],
  ['24,12', [12, 24]],
  ['x,24', [3, 24]],
  ['12', [12, 60]],
  ['0,900', [3, 60]],
])('the range "%s" stands for %j', (text, pair) => expect(pairOf(text, term)).toEqual(pair));

it('tags show the changed filters, with one tag per feature', () => {
  const values = read({ at: 'c', ftr: 'a,c', da: '25000', term: '12,24' });
  expect(tagsOf(filters, values)).toEqual([
    { id: 'at', text: 'C' },
    { id: 'ftr/a', text: 'A' },
    { id: 'ftr/c', text: 'C' },
    { id: 'da', text: 'Deposit: $25,000' },
    { id: 'term', text: '12 to 24' },
  ]);
  // Only the "all" filter loses a single choice, going from "a,c" to "c". The "any" filter returns
  // to its whole default.
  expect(withoutTag(filters, values, 'ftr/a')['ftr']).toBe('c');
  expect(withoutTag(filters, values, 'at')['at']).toBe('a,b');
});

// Unticking may leave an empty text for a while; settled fills it in. An empty amount becomes the
// minimum of 0, not the default of 10000.
it('a list without a tick gets its default, and an empty amount the minimum', () => {
  const none = ticked(types, 'a', 'a', false);
  expect(none).toBe('');
  expect(settled(filters, { ...start, at: none })).toEqual(start);
  expect(settled(filters, { ...start, da: '' })['da']).toBe('0');
});
