import type { HoldingRecord } from '../../contract/holdings.ts';
import { now } from '../clock.ts';
import { centsOf } from '../derive.ts';
import { refuse } from '../errors.ts';
import { on } from '../registry.ts';
import type { Holder, Money } from '../seed/money-records.ts';

type Place = Pick<HoldingRecord, 'accountId' | 'symbol'>;

const find = ({ money }: Holder, place: Place): Money['holdings'][number] =>
  money.holdings.find(({ accountId, symbol }) => accountId === place.accountId && symbol === place.symbol) ??
  refuse('This holding no longer exists.');

on(
  'POST investments/holdings/:accountId/:symbol',
  ({ member, params, data: { costBasis, marketValue } }) => {
    const found = find(member, params);
    if ([costBasis, marketValue].some((one) => one !== undefined && !(one >= 0))) refuse('Please enter an amount.');
    if (marketValue !== undefined) {
      if (found.marketValueSource !== 'Manual') refuse('The market says what this holding is worth.');
      Object.assign(found, { marketValue, marketValueDate: now().getTime() });
    }
    if (costBasis !== undefined)
      Object.assign(found, { costBasis, costBasisPerShare: costBasis / found.units, costBasisMissing: false });
    if (found.marketValue !== null && found.costBasis !== null) {
      const gain = (centsOf(found.marketValue) - centsOf(found.costBasis)) / 100;
      Object.assign(found, { gainLossAmount: gain, effectiveGainLossAmount: gain + found.dividends });
    }
    return {};
  },
  { edits: true },
);

on(
  'DELETE investments/holdings/:accountId/:symbol',
  ({ member, params }) => {
    const found = find(member, params);
    if (found.marketValueSource !== 'Manual') refuse('Your bank keeps this holding up to date.');
    const { money } = member;
    money.holdings = money.holdings.filter((one) => one !== found);
    money.activities = money.activities.filter(
      ({ accountId, ticker }) => accountId !== params.accountId || ticker !== params.symbol,
    );
    return {};
  },
  { edits: true },
);
