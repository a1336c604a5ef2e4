/*
 * Checks the edges of isOverBalance: an amount equal to the balance is allowed, and a missing
 * amount or unreadable balance doesn't count as too much.
 */
import { expect, it } from 'vitest';
import { isOverBalance } from './amount';

it.each([
  [120.51, '$120.50', true],
  [120.5, '$120.50', false],
  [null, '$120.50', false],
  [999, 'unknown', false],
])('%s of a balance of %s is too much: %s', (entry, balance, over) => {
  expect(isOverBalance(entry, balance)).toBe(over);
});
