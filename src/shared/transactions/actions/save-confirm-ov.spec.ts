/*
 * Checks how many rows "show more" leads to, for short and long lists.
 */
import { expect, test } from 'vitest';
import { nextRows } from './save-confirm-ov';

test('"show more" shows a short list completely, and ten more of a long one', () => {
  expect(nextRows(5, 7)).toBe(7);
  expect([5, 15, 25].map((shown) => nextRows(shown, 35))).toEqual([15, 25, 35]);
  expect(nextRows(5, 36)).toBe(15);
});
