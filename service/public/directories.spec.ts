/*
 * Runs directory searches against the seeded institutions and compares the names, and for one
 * search the latitudes, with fixed expectations.
 */
import { expect, test } from '@playwright/test';
import type { DirectoryQuery } from '../../contract/institutions.ts';
import { searchInstitutions } from './directories.ts';

// The rounded latitude shows which address was used: a head office elsewhere would give another
// number.
test('the map shows the branches near the searched place, not the head offices', () => {
  const { people } = searchInstitutions({ directory: 'banks', loc: 'Boston, MA' });
  expect(people.map(({ name, lat = 0 }) => [name, Math.round(lat * 10) / 10])).toEqual([
    ['Summit Bank', 42.4],
    ['Fenwick Bank', 42.4],
  ]);
});

// Each row becomes a test of its own, and its first text completes the test's title.
for (const [who, query, wanted] of [
  [
    'banks with accounts for students',
    { directory: 'banks', sp: 'student-accounts' },
    ['Harbor Bank', 'Juniper Bank', 'Bayline Savings', 'Copperfield Trust', 'Larkspur Online Bank'],
  ],
  [
    'the banks of a place whose state is spelled out',
    { directory: 'banks', loc: 'Wilmington, Delaware' },
    ['Juniper Bank'],
  ],
  [
    'an insurer whose name is typed without its “&”',
    { directory: 'insurances', name: 'pennant vale' },
    ['Pennant & Vale'],
  ],
  ['agents, but none who is out of business', { directory: 'real-estate', loc: 'Houston, TX' }, []],
] satisfies [string, DirectoryQuery, string[]][])
  test(`a directory lists ${who}`, () => {
    // The comparison includes the order of the names, and it sees only the first page of results.
    expect(searchInstitutions(query).people.map(({ name }) => name)).toEqual(wanted);
  });
