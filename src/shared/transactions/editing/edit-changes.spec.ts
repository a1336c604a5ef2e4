import { expect, test } from 'vitest';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { changesOf, errorsOf } from './edit-changes';

const record = {
  userDisplayMerchantName: 'A',
  amount: 5,
  labels: ['Trip'],
  note: '',
  ignored: false,
} as TransactionRecord;

test('only what was changed is saved', () => {
  expect(changesOf(record, structuredClone(record))).toEqual({});
  const edited = { ...record, labels: [], ignored: true, userOpened: true };
  expect(changesOf(record, edited)).toEqual({ labels: [], ignored: true });
});

test.each([
  ['A', 5, []],
  [' ', 5, ['name']],
  ['x'.repeat(100), 5, []],
  ['x'.repeat(101), 0, ['name', 'amount']],
])('%s for %d: %j is wrong', (userDisplayMerchantName, amount, wrong) => {
  expect(Object.keys(errorsOf({ userDisplayMerchantName, amount }))).toEqual(wrong);
});
