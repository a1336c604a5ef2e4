/*
 * Checks where a swipe counts, how the card moves, and which cards leave the deck.
 */
import { expect, test } from 'vitest';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { decided, pulled, withoutFirst } from './deck';

// One pixel decides on either side: 149 does nothing, 150 confirms.
test.each([
  [149, null],
  [150, 'confirm'],
  [-150, 'skip'],
  [-149, null],
])('let go at %i: %s', (deltaX, expected) => {
  expect(decided(deltaX)).toBe(expected);
});

test('the card follows the finger up to the point where it is confirmed or skipped', () => {
  // 75 / 20 is 3.75 degrees against the direction of the drag, and 75 of 150 pixels is half.
  expect(pulled(75)).toEqual({ xOffset: 75, rotation: -3.75, share: 0.5 });
  // Limited to -150 first, so the rotation is 150 / 20.
  expect(pulled(-400)).toEqual({ xOffset: -150, rotation: 7.5, share: 1 });
});

test('excluding a merchant also removes its other transactions from the review', () => {
  const deck = ['A', 'B', 'A'].map((merchantName, id) => ({ id: String(id), merchantName }) as TransactionRecord);
  expect(withoutFirst(deck).map(({ id }) => id)).toEqual(['1', '2']);
  expect(withoutFirst(deck, true).map(({ id }) => id)).toEqual(['1']);
});
