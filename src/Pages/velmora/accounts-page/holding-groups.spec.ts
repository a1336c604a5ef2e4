/*
 * Checks holdingGroups through its result: the order and totals of the groups, the split into
 * automatic and manual parts, and the text and class of a gain.
 */
import { expect, it } from 'vitest';
import type { HoldingRecord } from '../../../../contract/holdings.ts';
import { holdingGroups } from './holding-groups';

/**
 * Defaults describe a synced fund of account "a" with a gain of 10.1 on a cost of 100. Each test
 * overrides only what it is about.
 */
const holding = (symbol: string, more: Partial<HoldingRecord>): HoldingRecord =>
  ({
    accountId: 'a',
    symbol,
    securityName: symbol,
    securityType: 'mutual_fund',
    units: 2.5,
    marketValue: 110.1,
    marketValueDate: Date.parse('2025-03-05T12:00:00'),
    marketValueSource: 'Finicity',
    costBasis: 100,
    effectiveGainLossAmount: 10.1,
    ...more,
  }) as HoldingRecord;

// The fund total is 11010 + 20 cents = $110.30, because the null value of "Own" adds nothing.
// "Elsewhere" belongs to account "b" and is dropped.
it('lists cash last, and manual holdings after synced ones', () => {
  const groups = holdingGroups(
    [
      holding('USD', { securityType: 'Cash', units: 1 }),
      holding('Own', { marketValueSource: 'Manual', marketValue: null }),
      holding('Old', {}),
      holding('New', { marketValueDate: Date.parse('2025-04-01T12:00:00'), marketValue: 0.2 }),
      holding('Elsewhere', { accountId: 'b' }),
    ],
    'a',
  );
  expect(groups).toMatchObject([
    {
      securityType: 'mutual fund',
      total: '$110.30',
      parts: [
        { auto: true, as_of: 'as of Apr 1, 2025', rows: [{ symbol: 'Old', units: '2.5 shares' }, { symbol: 'New' }] },
        { auto: false, as_of: '', rows: [{ symbol: 'Own', value: '', gain: null }] },
      ],
    },
    { securityType: 'cash', parts: [{ rows: [{ units: '1 share' }] }] },
  ]);
});

// A cost basis of 0 leaves out the percentage, as there is nothing to divide by.
it.each([
  [{}, '+$10.10 (+10.1%)', 'qf-good'],
  [{ effectiveGainLossAmount: -25 }, '-$25.00 (-25%)', 'qf-bad'],
  [{ effectiveGainLossAmount: 5, costBasis: 0 }, '+$5.00', 'qf-good'],
  [{ effectiveGainLossAmount: null }, 'N/A', 'qf-muted'],
])('says of %j: %s', (more, text, look) => {
  expect(holdingGroups([holding('X', more)], 'a')[0]?.parts[0]?.rows[0]?.gain).toEqual({ text, look });
});
