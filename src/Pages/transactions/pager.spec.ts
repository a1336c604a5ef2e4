/*
 * Checks the page buttons by joining their titles into one line, with the disabled button in
 * parentheses. The cases include both ends, short lists, no pages and a current page beyond the
 * last.
 */
import { expect, test } from 'vitest';
import { GeneratePaginations } from './pager';

test.each([
  [1, 12, '(1) 2 3 4 5 Next'],
  [3, 12, 'Prev (3) 4 5 6 7 Next'],
  [10, 12, 'Prev 8 9 (10) 11 12 Next'],
  [12, 12, 'Prev 8 9 10 11 (12)'],
  [2, 3, 'Prev (2) 3 Next'],
  [1, 1, '(1)'],
  [1, 0, ''],
  [9, 3, 'Prev'],
  [20, 12, 'Prev 8 9 10 11 12'],
])('page %i of %i: %s', (page, pages, expected) => {
  const shown = GeneratePaginations(page, pages).map(({ title, disabled }) => (disabled ? `(${title})` : title));
  expect(shown.join(' ')).toBe(expected);
});
