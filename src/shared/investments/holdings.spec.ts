/*
 * Checks how lots are combined into rows, sorted and totalled, and when the market counts as
 * closed. The holdings tests build their records from one default lot and override just the fields
 * that matter, so the expected numbers follow from those defaults. Inputs are in dollars, while
 * expected amounts are in cents.
 */
import { expect, it } from 'vitest';
import type { HoldingRecord } from '../../../contract/holdings.ts';
import { aggregateHoldings, sortHoldings, summarize } from './holdings';
import { isMarketClosed } from './market-hours';

/**
 * One default lot gains $210 (1010 - 800) and moves by $1 per share, from 100 to 101. Overrides
 * don't recalculate other fields: with units set to 5, the market value is still 1010.
 */
const lot = (symbol: string, accountId: string, fields: Partial<HoldingRecord> = {}): HoldingRecord => ({
  accountId,
  symbol,
  securityId: symbol,
  securityName: symbol,
  securityType: 'stock',
  units: 10,
  historyUnits: 10,
  costBasis: 800,
  costBasisPerShare: 80,
  costBasisMissing: false,
  marketValue: 1010,
  marketValueDate: 0,
  marketValueSource: 'Finicity',
  currentPrice: 101,
  currentPriceDate: 0,
  previousPrice: 100,
  dividends: 0,
  gainLossAmount: null,
  effectiveGainLossAmount: null,
  pricePercentage: null,
  hasDetails: true,
  transactions: [],
  ...fields,
});
const rows = (...records: HoldingRecord[]) => aggregateHoldings(records, (id) => `Account ${id}`);

it('combines a security from several accounts into one row', () => {
  const [row, ...others] = rows(lot('A', '1', { units: 5, dividends: 12.5 }), lot('A', '2'));
  expect(others).toEqual([]);
  // The gain is 202,000 - 160,000 + 1,250 in dividends = 43,250. The day's change is $1 for 15
  // shares, or 1,500 cents.
  expect(row).toMatchObject({
    units: 15,
    marketValue: 202_000,
    effectiveGainLossAmount: 43_250,
    pricePercentage: 1,
    day_change: 1500,
    is_live: true,
  });
  expect(row?.accountsList.map(({ name, shares }) => [name, shares])).toEqual([
    ['Account 2', 10],
    ['Account 1', 5],
  ]);
});

it('has no gain while the cost of a lot is unknown, and is left out of the totals', () => {
  const records = [
    lot('A', '1'),
    lot('A', '2', { costBasisMissing: true }),
    lot('B', '1', { marketValueSource: 'Manual', currentPrice: null }),
    lot('USD', '1', { securityType: 'Cash', marketValue: 40.5 }),
  ];
  const [a, b] = rows(...records);
  expect(a).toMatchObject({ effectiveGainLossAmount: null, marketValue: 202_000 });
  // The second lot still has a costBasis of 800; the costBasisMissing flag alone makes it unknown.
  expect(a?.accountsList.map((account) => account.needs_cost_fix)).toEqual([false, true]);
  expect(b).toMatchObject({ is_live: false, day_change: null, pricePercentage: null });
  // A alone has a day's change: 2,000 on a previous 200,000 is 1%. B alone has a known gain:
  // 21,000 on a cost of 80,000 is 26.25%. The total value still includes all four records.
  expect(summarize(records, rows(...records))).toEqual({
    total_value: 307_050,
    cash: 4050,
    priced_at: 0,
    day_change: 2000,
    day_change_percent: 1,
    total_gain: 21_000,
    total_gain_percent: 26.25,
  });
});

it('is not live while the bank of one account no longer updates it', () => {
  // The first lot still supplies a market price, so has_page stays true although the row isn't
  // live.
  const [row] = rows(lot('A', '1'), lot('A', '2', { previousPrice: null }));
  expect(row).toMatchObject({ is_live: false, has_page: true, day_change: null });
});

it('puts unknown values last in both directions', () => {
  const all = rows(lot('A', '1', { costBasis: null }), lot('B', '1'), lot('C', '1', { costBasis: 900 }));
  const order = (type: 'up' | 'down') => sortHoldings(all, 'gain-loss', type).map(({ symbol }) => symbol);
  // "up" puts the largest gain first: B has $210 and C has $110. A has no cost, so its gain is
  // null.
  expect(order('up')).toEqual(['B', 'C', 'A']);
  expect(order('down')).toEqual(['C', 'B', 'A']);
});

// The times are in UTC: 14:30 in December and 13:30 in July are both 9:30 in New York. The last
// two rows are a holiday on a Friday and a Saturday.
it.each([
  ['2026-12-23T14:29:00Z', true],
  ['2026-12-23T14:30:00Z', false],
  ['2026-12-23T21:01:59Z', false],
  ['2026-12-23T21:02:00Z', true],
  ['2026-07-01T13:30:00Z', false], // daylight saving time
  ['2026-12-25T16:00:00Z', true],
  ['2026-12-26T16:00:00Z', true],
])('at %s the market is closed: %s', (time, closed) => {
  expect(isMarketClosed(new Date(time))).toBe(closed);
});
