/*
 * Checks the pure functions behind the article widgets, without rendering any component.
 */
import { expect, it } from 'vitest';
import { csvOf } from '../../shared/util/csv';
import { citedName } from './edu-citation';
import { barsOf } from './edu-horizontal-chart';
import { sortRows } from './sortable-table';

// An empty cell counts as infinitely large, so it leads in descending order. "3 Rivers" begins
// with a number, but the other names don't, so that whole column is sorted as text.
it.each([
  [['10%', '4%', '-2%'], 'asc', ['-2%', '4%', '10%']],
  [['$629', '$1,050', '$2,749.50', ''], 'desc', ['', '$2,749.50', '$1,050', '$629']],
  [['Ohio', '3 Rivers', 'Maine'], 'asc', ['3 Rivers', 'Maine', 'Ohio']],
] as const)('sorts %j, %s', (texts, order, expected) =>
  expect(sortRows(texts, (text) => text, order)).toEqual(expected),
);

it('draws bars by magnitude, and marks the one with the largest value', () => {
  const items = [
    { label: 'A', value: -50, rawValue: '-$50' },
    { label: 'B', value: 25, rawValue: '$25' },
  ];
  expect(barsOf(items).map(({ width, largest }) => [width, largest])).toEqual([
    [100, false],
    [50, false],
  ]);
  // A given maximum replaces the largest magnitude and doesn't cap the bars: 50 / 20 is 250
  // percent.
  expect(barsOf(items, 20).map(({ width }) => width)).toEqual([250, 125]);
  expect(barsOf(items, undefined, 'Owed')[1]?.tooltip).toBe('<b>B</b><br>Owed:<b>$25</b>');
  // With nothing but zeros, the width must be 0 and not the NaN of 0 / 0.
  expect(barsOf([{ label: 'C', value: 0, rawValue: '$0' }])[0]?.width).toBe(0);
});

// Texts that start like a formula get an apostrophe, but "-4%" is a plain negative number and
// stays as it is.
it('writes a file in which no text works as a formula', () =>
  expect(
    csvOf([
      ['Rate', 'a "b"'],
      ['=1+1', '-4%'],
      ['-x', '+1'],
    ]),
  ).toBe('"Rate","a ""b"""\r\n"\'=1+1","-4%"\r\n"\'-x","\'+1"'));

// The last word moves to the front and the others shrink to initials. A single word is left alone.
it.each([
  ['Nora Fennimore', 'Fennimore, N.'],
  ['Ana Maria Lorne', 'Lorne, A. M.'],
  ['Quillfin', 'Quillfin'],
])('cites %s as %s', (name, expected) => expect(citedName(name)).toBe(expected));
