import { now } from '../clock.ts';
import { centsOf } from '../derive.ts';
import { refuse } from '../errors.ts';
import { on } from '../registry.ts';

on(
  'POST investments/holdings/:accountId/:symbol',
  ({ member, params, data: { costBasis, marketValue } }) => {
    const found = member.money.holdings.find(
      ({ accountId, symbol }) => accountId === params.accountId && symbol === params.symbol,
    );
    if (!found) refuse('This holding no longer exists.');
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
