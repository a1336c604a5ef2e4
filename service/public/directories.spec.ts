import { expect, test } from '@playwright/test';
import type { DirectoryQuery } from '../../contract/institutions.ts';
import { searchInstitutions } from './directories.ts';

for (const [who, query, wanted] of [
  [
    'banks with accounts for students',
    { directory: 'banks', sp: 'student-accounts' },
    ['Harbor Bank', 'Juniper Bank', 'Bayline Savings', 'Copperfield Trust', 'Larkspur Online Bank'],
  ],
  ['agents, but none who is out of business', { directory: 'real-estate', loc: 'Houston, TX' }, []],
] satisfies [string, DirectoryQuery, string[]][])
  test(`a directory lists ${who}`, () => {
    expect(searchInstitutions(query).people.map(({ name }) => name)).toEqual(wanted);
  });
