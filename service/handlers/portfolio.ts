/*
 * Lets members see and edit their investment holdings, cash and activities. Most calls go straight
 * to the portfolio module. Changing or deleting a single holding is decided here, because it
 * depends on where its value comes from: only a manual value can be overwritten, and a holding
 * that the bank maintains can't be deleted.
 */
import { now } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { keep } from '../accounts/holding-changes.ts';
import { holdingsOf, isCash, positionOf, setCost } from '../accounts/holdings.ts';
import {
  addActivity,
  addHolding,
  changeActivity,
  removeActivity,
  removeHolding,
  setCash,
} from '../accounts/portfolio.ts';
import { on } from '../calls/registry.ts';

on('GET investments/holdings', 'viewer', ({ member }) => ({ holdings: holdingsOf(member) }));

on('POST investments/holdings', 'editor', ({ member, data }) => void addHolding(member, data));

on('POST investments/holdings/:accountId/cash', 'editor', ({ member, params, data }) => {
  setCash(member, params.accountId, data.amount);
});

on('POST investments/holdings/:accountId/:symbol', 'editor', ({ member, params, data: { costBasis, marketValue } }) => {
  const holding = positionOf(member, params);
  // Both amounts are checked before anything changes. The negated comparison refuses NaN as well
  // as negative numbers, while 0 is allowed.
  if ([costBasis, marketValue].some((amount) => amount !== undefined && !(amount >= 0)))
    refuse('Please enter an amount.');
  if (marketValue !== undefined) {
    // This comes before the cost is set, so a request with both fields that is refused here
    // changes neither.
    if (holding.marketValueSource !== 'Manual') refuse('The value of this holding follows its market price.');
    Object.assign(holding, { marketValue, marketValueDate: now().getTime() });
    keep(member);
  }
  // Unlike the value, the cost can also be set for holdings that follow a market price.
  if (costBasis !== undefined) setCost(member, holding, costBasis);
});

on('DELETE investments/holdings/:accountId/:symbol', 'editor', ({ member, params }) => {
  const { money } = member;
  const holding = money.holdings.find(
    (holding) => holding.accountId === params.accountId && holding.symbol === params.symbol,
  );
  // A holding that is already gone counts as deleted.
  if (!holding) return;
  if (holding.marketValueSource === 'Finicity') refuse('Your bank keeps this holding up to date.');
  // Cash is set to 0 through setCash, the same way as when a member enters an amount.
  if (isCash(holding)) setCash(member, params.accountId, 0);
  else removeHolding(member, holding);
});

on('POST investments/activities', 'editor', ({ member, data }) => addActivity(member, data));
on('POST investments/activities/:id', 'editor', ({ member, params, data }) => changeActivity(member, params.id, data));
on('DELETE investments/activities/:id', 'editor', ({ member, params }) => void removeActivity(member, params.id));
