/*
 * Turns the flat list of holdings into what the account page shows. holdingGroups picks one
 * account's holdings, groups them by security type and splits each group with partOf into
 * automatic and manual holdings. rowOf and gainOf then format the single rows. Sums are made in
 * cents, and parts without rows are left out.
 */
import type { HoldingRecord } from '../../../../contract/holdings.ts';
import { shares } from '../../../shared/investments/shares';
import { DateToText } from '../../../shared/util/dates';
import { cents, formatMoney } from '../../../shared/util/money';

const AUTO_MARKET_VALUE_SOURCES: HoldingRecord['marketValueSource'][] = ['Finicity', 'Polygon'];
const is_auto = ({ marketValueSource }: HoldingRecord): boolean =>
  AUTO_MARKET_VALUE_SOURCES.includes(marketValueSource);

interface HoldingRow {
  symbol: string;
  name: string;
  units: string;
  /** Empty if it isn't known. */
  value: string;
  gain: { text: string; look: string } | null;
}

/** Holdings whose values are updated automatically, or those that the member has to update. */
interface HoldingPart {
  auto: boolean;
  /** The date of the values, such as "as of Dec 21", if it is known. */
  as_of: string;
  rows: HoldingRow[];
}

export interface HoldingGroup {
  securityType: string;
  total: string;
  parts: HoldingPart[];
}

function gainOf({ marketValue, costBasis, costBasisMissing, effectiveGainLossAmount: gain }: HoldingRecord) {
  // Without a value or a cost basis the row has no gain at all (null), while a gain that is itself
  // null shows as "N/A".
  if (marketValue === null || costBasisMissing) return null;
  if (gain === null) return { text: 'N/A', look: 'qf-muted' };
  const sign = gain > 0 ? '+' : '';
  // One decimal is kept: 10.1 / 100 * 1000 = 101, divided by 10 is 10.1. A result of 0, also from
  // a missing or zero cost basis, drops the brackets.
  const share = costBasis ? Math.round((gain / costBasis) * 1000) / 10 : 0;
  const text = `${sign}${formatMoney(cents(gain))}${share ? ` (${sign}${share}%)` : ''}`;
  return { text, look: gain > 0 ? 'qf-good' : gain < 0 ? 'qf-bad' : 'qf-muted' };
}

const rowOf = (holding: HoldingRecord): HoldingRow => ({
  symbol: holding.symbol,
  name: holding.securityName,
  units: shares(holding.units, 3),
  value: holding.marketValue === null ? '' : formatMoney(cents(holding.marketValue)),
  gain: gainOf(holding),
});

function partOf(auto: boolean, holdings: HoldingRecord[]): HoldingPart {
  // The leading 0 covers an empty list, for which Math.max would give -Infinity. Missing dates
  // count as 0 too, and a newest date of 0 leaves as_of empty.
  const newest = Math.max(0, ...holdings.map(({ marketValueDate }) => marketValueDate || 0));
  const as_of = auto && newest ? `as of ${DateToText(newest, { shortM: true, noCurrentYear: true })}` : '';
  return { auto, as_of, rows: holdings.map(rowOf) };
}

/** An account's holdings, grouped by kind of security. Cash comes last. */
export function holdingGroups(holdings: HoldingRecord[], account_id?: string): HoldingGroup[] {
  const own = holdings.filter(({ accountId }) => accountId === account_id);
  const types = [...new Set(own.map(({ securityType }) => securityType))];
  // The sort is stable, so types other than cash keep the order in which they first appear.
  return types
    .sort((a, b) => Number(a.toLowerCase() === 'cash') - Number(b.toLowerCase() === 'cash'))
    .map((type) => {
      const group = own.filter(({ securityType }) => securityType === type);
      // The label is made readable here, so "mutual_fund" becomes "mutual fund".
      return {
        securityType: type
          .replaceAll('_', ' ')
          .replace(/(?<=[a-z])(?=[A-Z])/g, ' ')
          .toLowerCase(),
        total: formatMoney(group.reduce((sum, { marketValue }) => sum + cents(marketValue ?? 0), 0)),
        parts: [true, false]
          .map((auto) =>
            partOf(
              auto,
              group.filter((holding) => is_auto(holding) === auto),
            ),
          )
          .filter(({ rows }) => rows.length),
      };
    });
}
