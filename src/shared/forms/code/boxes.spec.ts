/*
 * Checks with small tables how text is divided among boxes and where the cursor goes next.
 */
import { expect, it } from 'vitest';
import { boxAfter, spread } from './boxes';

// In the third case, three digits fill all three boxes, so they start at the first one although
// `at` is 2.
it.each([
  ['one digit', ['', '', ''], [1, 1, 1], 0, '4', ['4', '', '']],
  ['extra digits go into the next box', ['1', '', ''], [1, 1, 1], 0, '12', ['1', '2', '']],
  ['a whole code, pasted into the last box', ['', '', '7'], [1, 1, 1], 2, '123', ['1', '2', '3']],
  ['a deleted digit leaves a gap', ['1', '2', '3'], [1, 1, 1], 1, '', ['1', '', '3']],
  ['month, day and year', ['', '', ''], [2, 2, 4], 0, '04121988', ['04', '12', '1988']],
  ['too much', ['', ''], [1, 1], 0, '123', ['1', '2']],
])('%s', (_, parts, sizes, at, typed, expected) => expect(spread(parts, sizes, at, typed)).toEqual(expected));

// Three characters in sizes 2, 2, 4 leave one over for box 1, which isn't full yet.
it.each([
  ['one digit', [1, 1, 1], 0, 1, 1],
  ['half a box', [2, 2, 4], 0, 1, 0],
  ['more than fits', [2, 2, 4], 0, 3, 1],
  ['the last one', [1, 1], 1, 1, 1],
  ['all at once', [1, 1, 1], 0, 3, 2],
])('after %s, typing continues in the right box', (_, sizes, at, typed, expected) =>
  expect(boxAfter(sizes, at, typed)).toBe(expected),
);
