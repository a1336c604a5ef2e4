/*
 * Tests the functions that compute the selection with three rows, of which only the last is
 * pending.
 */
import { expect, test } from 'vitest';
import { none, tickAll, tickOne } from './selection';

const rows = ['1', '2', '3'].map((id) => ({ id, status: id === '3' ? 'pending' : 'posted' }) as const);

test('"select all" leaves out pending transactions', () => {
  expect(tickAll(rows, true)).toEqual({ ids: new Set(['1', '2']), all: true });
  expect(tickAll(rows, false)).toEqual(none);
});

test('one by one the pending row still counts as missing', () => {
  const both = ['1', '2'].reduce((ticked, id) => tickOne(rows, ticked, id, true), none);
  expect(both).toEqual({ ids: new Set(['1', '2']), all: false });
  // Without the pending row, the two ticked ids cover all rows, so `all` becomes true although
  // nothing new was ticked.
  expect(tickOne(rows.slice(0, 2), both, '2', true).all).toBe(true);
  expect(tickOne(rows, tickAll(rows, true), '1', false)).toEqual({ ids: new Set(['2']), all: false });
});
