/*
 * Checks the grouping by merchant and the sign of totals, using small records that hold only the
 * fields involved.
 */
import { expect, it } from 'vitest';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { byMerchant, totalOf } from './merchant-groups';

const bought = (id: string, name: string, amount: number, more: Partial<TransactionRecord> = {}) =>
  ({ id, userDisplayMerchantName: name, amount, income: false, userSubcategoryId: 1, ...more }) as TransactionRecord;

it('groups transactions by merchant with their total, at the position of the newest', () => {
  // Market comes to -10.1 - 20.2 + 5 = -25.3. Its categories are 1, 2 and 1, so two distinct ones
  // are counted.
  const all = [
    bought('a', 'Market', 10.1),
    bought('b', 'Bakery', 4),
    bought('c', 'Market', 20.2, { userSubcategoryId: 2 }),
    bought('d', 'Market', 5, { income: true }),
  ];
  const groups = byMerchant(all);
  expect(groups.map(({ key, transactions }) => [key, transactions.map(({ id }) => id)])).toEqual([
    ['Market', ['a', 'c', 'd']],
    ['Bakery', ['b']],
  ]);
  expect(groups[0]?.merchant).toMatchObject({ transactionCount: 3, total: -25.3, otherUserCategoriesCount: 2 });
  // A lone transaction gets no merchant entry.
  expect(groups[1]?.merchant).toBeUndefined();
  expect(totalOf(all.slice(3))).toBe(5);
});
