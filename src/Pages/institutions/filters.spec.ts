/*
 * Checks that filters survive the way into an address and back, that invalid values fall back to
 * the defaults, and how online banking and toggled choices are derived.
 */
import { expect, it } from 'vitest';
import { type Filters, filtersOf, fragmentOf, onlineBySpeciality, toggled } from './filters';

const plain: Filters = { sp: [], it: [], onl: 'n', name: '', srt: 'Featured', page: 1 };
const online: Filters = { ...plain, sp: ['home-loans'], onl: 'y', srt: 'User Rating' };

// With cleared defaults, sp is written as n because home-loans would otherwise return, while the
// empty it has no defaults and is left out.
it.each<[string, Filters, Partial<Filters>, string]>([
  ['nothing', plain, {}, ''],
  ['several specialities', plain, { sp: ['home-loans', 'car-loans'] }, 'sp=home-loans%2Ccar-loans'],
  ['a name with special characters', plain, { name: 'Slate & Gable = #1' }, 'name=Slate+%26+Gable+%3D+%231'],
  ['another page in another order', plain, { srt: 'User Rating', page: 2 }, 'srt=User+Rating&p=2'],
  ['filters that the address already implies', online, {}, ''],
  ['cleared defaults', online, { sp: [], onl: 'n' }, 'sp=n&onl=n'],
  ['another order than the default', online, { srt: 'Featured' }, 'srt=Featured'],
])('%s can be written to an address and read back', (_, defaults, changes, fragment) => {
  const filters = { ...defaults, ...changes };
  expect(fragmentOf(filters, defaults)).toBe(fragment);
  expect(filtersOf(fragment, defaults)).toEqual(filters);
});

it('an invalid address gets the default filters', () => {
  // The page -3 is raised to 1, and x is never read.
  expect(filtersOf('srt=Price&p=-3&onl=maybe&x=1', plain)).toEqual(plain);
});

// The first entry with an onl value decides: {} is skipped, and n before y gives n.
it.each([
  ['', [], 'n'],
  ['online-banks', [], 'y'],
  ['students', [{}, { onl: 'y' as const }], 'y'],
  ['students', [{ onl: 'n' as const }, { onl: 'y' as const }], 'n'],
])('the speciality "%s" with %j means online banking: %s', (sp, filters, expected) =>
  expect(onlineBySpeciality(sp, filters)).toBe(expected),
);

it('choices are in the order of their list', () => {
  const entries = [{ text: 'A', param: 'a' }, { text: 'B' }, { text: 'C', param: 'c' }];
  // B has no param, so its text identifies it, and it lands before c although it was added later.
  expect(toggled(entries, ['c'], 'B')).toEqual(['B', 'c']);
  expect(toggled(entries, ['B', 'c'], 'B')).toEqual(['c']);
});
