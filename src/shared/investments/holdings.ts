import type { HoldingRecord } from '../../../contract/holdings.ts';
import type { PortfolioSort } from '../core/stored';
import { dayOf, formatDay, today } from '../util/dates';
import { cents } from '../util/money';

/** An account that contains a security. */
export interface HoldingAccountEntry {
  id: string;
  name: string;
  shares: number;
  /** For cash, its amount in dollars, which is shown instead of the shares. */
  amount?: number;
  needs_cost_fix: boolean;
  needs_value_fix: boolean;
}

/** A security with the total of all accounts. Amounts are in cents, but prices in dollars; null means unknown. */
export interface HoldingRow {
  symbol: string;
  securityName: string;
  units: number;
  currentPrice: number | null;
  /** The time of the price, in milliseconds. */
  priced_at: number;
  /** The price's change on that day. */
  pricePercentage: number | null;
  day_change: number | null;
  marketValue: number | null;
  marketValueDate: number;
  costBasis: number | null;
  /** The gain or loss, including dividends. */
  effectiveGainLossAmount: number | null;
  /** The market updates its value. */
  is_live: boolean;
  /** There is a page with its market price. */
  has_page: boolean;
  accountsList: HoldingAccountEntry[];
}

export type SortColumn = PortfolioSort['column'];
export type SortType = PortfolioSort['type'];

/** If one amount is unknown, the sum is unknown too. */
const sum = (amounts: (number | null)[]): number | null =>
  amounts.reduce((all, amount) => (all === null || amount === null ? null : all + cents(amount)), 0 as number | null);

export const isCash = ({ securityType }: HoldingRecord): boolean => securityType.toLowerCase() === 'cash';
const lacksCost = ({ costBasis, costBasisMissing }: HoldingRecord): boolean => costBasis === null || costBasisMissing;

function rowOf(lots: [HoldingRecord, ...HoldingRecord[]], nameOf: (account: string) => string): HoldingRow {
  // If the market updates one of the lots, its price is the most recent.
  const priced = lots.find(({ marketValueSource, currentPrice }) => marketValueSource !== 'Manual' && currentPrice);
  const { symbol, securityName, currentPrice, previousPrice } = priced ?? lots[0];
  const is_live = !!priced && lots.every((lot) => lot.previousPrice);
  const units = lots.reduce((all, lot) => all + lot.units, 0);
  const marketValue = sum(lots.map((lot) => lot.marketValue));
  const costBasis = sum(lots.map((lot) => (lacksCost(lot) ? null : lot.costBasis)));
  const moved = is_live && currentPrice && previousPrice ? currentPrice - previousPrice : null;
  return {
    symbol,
    securityName,
    units,
    currentPrice,
    priced_at: priced?.currentPriceDate ?? 0,
    pricePercentage: moved !== null && previousPrice ? Math.round((moved / previousPrice) * 10_000) / 100 : null,
    day_change: moved === null ? null : cents(moved * units),
    marketValue,
    marketValueDate: Math.min(...lots.map((lot) => lot.marketValueDate)),
    costBasis,
    effectiveGainLossAmount:
      marketValue === null || costBasis === null
        ? null
        : marketValue - costBasis + (sum(lots.map(({ dividends }) => dividends)) ?? 0),
    is_live,
    has_page: !!priced,
    accountsList: lots
      .map((lot) => ({
        id: lot.accountId,
        name: nameOf(lot.accountId),
        shares: lot.units,
        needs_cost_fix: lacksCost(lot),
        needs_value_fix: lot.marketValue === null,
      }))
      .sort((a, b) => b.shares - a.shares),
  };
}

/** One row for each security. Cash has no row. */
export function aggregateHoldings(
  records: readonly HoldingRecord[],
  nameOf: (account: string) => string,
): HoldingRow[] {
  const lots = new Map<string, [HoldingRecord, ...HoldingRecord[]]>();
  for (const record of records.filter((record) => !isCash(record))) {
    const others = lots.get(record.symbol);
    if (others) others.push(record);
    else lots.set(record.symbol, [record]);
  }
  return [...lots.values()].map((lots_of_security) => rowOf(lots_of_security, nameOf));
}

const keys: Record<SortColumn, (row: HoldingRow) => number | null> = {
  price: ({ currentPrice }) => currentPrice,
  'day-change': ({ pricePercentage }) => pricePercentage,
  value: ({ marketValue }) => marketValue,
  'gain-loss': ({ effectiveGainLossAmount }) => effectiveGainLossAmount,
};

/** Rows with unknown values are always last. */
export function sortHoldings(rows: readonly HoldingRow[], column: SortColumn, type: SortType): HoldingRow[] {
  const [key, sign] = [keys[column], type === 'up' ? -1 : 1];
  return rows.toSorted((a, b) => {
    const [x, y] = [key(a), key(b)];
    if (x === null || y === null) return Number(x === null) - Number(y === null);
    return sign * (x - y);
  });
}

/** Amounts are in cents; null means unknown. */
export interface PortfolioSummary {
  total_value: number;
  cash: number;
  /** The time of the newest price, in milliseconds. */
  priced_at: number;
  day_change: number | null;
  day_change_percent: number;
  total_gain: number | null;
  total_gain_percent: number;
}

/** The day of a price change, for the end of a sentence: "today" or, if there was no trading since, "on Dec 24". */
export function changeDay(priced_at: number): string {
  const day = dayOf(new Date(priced_at));
  return day === today() ? 'today' : `on ${formatDay(day, today())}`;
}

const percent = (part: number, whole: number): number => (whole ? Math.round((part / whole) * 10_000) / 100 : 0);
const total = (amounts: (number | null)[]): number => amounts.reduce<number>((all, amount) => all + (amount ?? 0), 0);

/** Holdings with an unknown gain are left out of the gain and of the value that it is compared with. */
export function summarize(records: readonly HoldingRecord[], rows: readonly HoldingRow[]): PortfolioSummary {
  const moved = rows.filter(({ day_change }) => day_change !== null);
  const known = rows.filter(({ effectiveGainLossAmount }) => effectiveGainLossAmount !== null);
  const day_change = total(moved.map((row) => row.day_change));
  const total_gain = total(known.map((row) => row.effectiveGainLossAmount));
  const before = total(moved.map((row) => cents((row.currentPrice ?? 0) * row.units))) - day_change;
  const value = (some: readonly HoldingRecord[]): number =>
    some.reduce((all, { marketValue }) => all + cents(marketValue ?? 0), 0);
  return {
    total_value: value(records),
    cash: value(records.filter(isCash)),
    priced_at: Math.max(0, ...moved.map((row) => row.priced_at)),
    day_change: moved.length ? day_change : null,
    day_change_percent: percent(day_change, before),
    total_gain: known.length ? total_gain : null,
    total_gain_percent: percent(total_gain, total(known.map(({ costBasis }) => costBasis))),
  };
}
