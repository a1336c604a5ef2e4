import { expect, it, test } from 'vitest';
import { costOf, errorsOf, type HoldingInput, setInput } from './create-holding';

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

test.each([
  [{ totalCost: 100 }, null, [100, 100]],
  [{ totalCost: 100 }, 3, [100, 33.33]],
  [{ shareCost: 33.33 }, 3, [99.99, 33.33]],
  [{ totalCost: null }, 3, [null, null]],
  [{ numberOfShares: 5 }, 3, [null, null]],
])('%j with %s shares: total and share cost are %j', (changes, numberOfShares, costs) => {
  const next = setInput({ ...input, numberOfShares }, changes);
  expect([next.totalCost, next.shareCost]).toEqual(costs);
});

test.each([
  ['totalCost', 100],
  ['shareCost', 250],
] as const)('a cost typed as %s makes a total of $%d with 5 shares', (cost_by, expected) => {
  const typed = setInput(
    { ...input, cost_by, numberOfShares: 2 },
    cost_by === 'totalCost' ? { totalCost: 100 } : { shareCost: 50 },
  );
  expect(costOf(setInput(typed, { numberOfShares: 5 }))).toBe(expected);
});

it('needs a security and its shares, or an amount of cash', () => {
  expect(Object.keys(errorsOf({ ...input, symbol: '', accountId: '' }, false))).toEqual([
    'symbol',
    'numberOfShares',
    'accountId',
  ]);
  expect(errorsOf({ ...input, numberOfShares: 2 }, true).symbol).toContain('already');
  expect(errorsOf({ ...input, type: 'cash', symbol: '' }, false)).toEqual({ marketValue: 'Please enter amount.' });
  expect(errorsOf({ ...input, type: 'cash', marketValue: 0 }, false)).toEqual({});
});
