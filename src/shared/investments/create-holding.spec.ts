/*
 * Checks the arithmetic between total cost, share cost and number of shares, and which fields a
 * holding needs before it can be saved.
 */
import { expect, it, test } from 'vitest';
import { costOf, errorsOf, followCost, type HoldingInput } from './create-holding';

const input: HoldingInput = {
  type: 'stock',
  symbol: 'QTMK',
  securityName: '',
  numberOfShares: null,
  totalCost: null,
  shareCost: null,
  cost_by: 'totalCost',
  stockPrice: null,
  marketValue: null,
  accountId: 'a1',
  dateOfPurchase: '2026-12-01',
};

// The cost that changed determines the other, even though `cost_by` stays "totalCost". A total of
// 100 for 3 shares is rounded to 33.33 each, and 33.33 each makes 99.99, not 100. Without a number
// of shares, both costs are equal.
test.each([
  [{ totalCost: 100 }, null, [100, 100]],
  [{ totalCost: 100 }, 3, [100, 33.33]],
  [{ shareCost: 33.33 }, 3, [99.99, 33.33]],
  [{ totalCost: null }, 3, [null, null]],
  [{ numberOfShares: 5 }, 3, [null, null]],
])('%j with %s shares: total and share cost are %j', (changes, numberOfShares, costs) => {
  const before = { ...input, numberOfShares };
  const next = followCost({ ...before, ...changes }, before);
  expect([next.totalCost, next.shareCost]).toEqual(costs);
});

test.each([
  ['totalCost', 100],
  ['shareCost', 250],
] as const)('a cost typed as %s makes a total of $%d with 5 shares', (cost_by, expected) => {
  // The cost is typed with 2 shares and the number then rises to 5. A typed total stays 100, but
  // 50 per share grows from 100 to 250.
  const before = { ...input, cost_by, numberOfShares: 2 };
  const typed = followCost({ ...before, [cost_by]: cost_by === 'totalCost' ? 100 : 50 }, before);
  expect(costOf(followCost({ ...typed, numberOfShares: 5 }, typed))).toBe(expected);
});

it('needs a security and its shares, or an amount of cash', () => {
  // A missing cost isn't an error.
  expect(Object.keys(errorsOf({ ...input, symbol: '', accountId: '' }))).toEqual([
    'symbol',
    'numberOfShares',
    'accountId',
  ]);
  expect(errorsOf({ ...input, type: 'cash', symbol: '' })).toEqual({ marketValue: 'Please enter amount.' });
  // Zero is a valid amount of cash, unlike null in the case above.
  expect(errorsOf({ ...input, type: 'cash', marketValue: 0 })).toEqual({});
});
