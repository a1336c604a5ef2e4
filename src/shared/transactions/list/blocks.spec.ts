/*
 * Checks that blocksOf leaves days in their earlier blocks when the list changes at its top.
 */
import { expect, test } from 'vitest';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { blocksOf } from './blocks';

/** Ten days with three transactions each, the newest first. */
const list = Array.from({ length: 30 }, (_, i) => {
  // Rows 0 to 2 fall on day 30, rows 27 to 29 on day 21.
  const day = String(30 - Math.floor(i / 3)).padStart(2, '0');
  return { id: `t${i}`, transactionDatetime: `2026-11-${day}T12:00:00` } as TransactionRecord;
});

test('keeps each day in its block when other days come and go', () => {
  const before = blocksOf(list);
  const homes = (blocks: typeof before) => blocks.flatMap(({ key, days }) => days.map(({ day }) => `${day} ${key}`));
  const today = { id: 'new', transactionDatetime: '2026-12-01T12:00:00' } as TransactionRecord;
  // With fewer blocks, days would have little chance to move.
  expect(before.length).toBeGreaterThan(2);
  expect(homes(blocksOf([today, ...list], true, before)).slice(1)).toEqual(homes(before));
  expect(homes(blocksOf(list.slice(3), true, before))).toEqual(homes(before).slice(1));
});
