import { expect, test } from 'vitest';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { decided, pulled, withoutFirst } from './deck';

test.each([
  [149, null],
  [150, 'confirm'],
  [-150, 'skip'],
  [-149, null],
])('let go at %i: %s', (deltaX, expected) => {
  expect(decided(deltaX)).toBe(expected);
});

test('the card goes along as far as it decides', () => {
  expect(pulled(75)).toEqual({ xOffset: 75, rotation: -3.75, share: 0.5 });
  expect(pulled(-400)).toEqual({ xOffset: -150, rotation: 7.5, share: 1 });
});

test('a merchant that needs no review takes its other transactions along', () => {
  const deck = ['A', 'B', 'A'].map((merchantName, id) => ({ id: String(id), merchantName }) as TransactionRecord);
  expect(withoutFirst(deck).map(({ id }) => id)).toEqual(['1', '2']);
  expect(withoutFirst(deck, true).map(({ id }) => id)).toEqual(['1']);
});
