import { randomUUID } from 'node:crypto';
import {
  type ActivityFields,
  type ActivityKind,
  activityKind,
  type HoldingRecord,
  isTrade,
} from '../../contract/holdings.ts';
import type { InvestmentTransaction } from '../../contract/transactions.ts';
import { centsOf, highestAmount } from '../core/cents.ts';
import { dayFromNow, now } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { accountId, accountsOf, isWorking, nameOf } from '../figures/account.ts';
import type { Account, HeldShares, Money, Position } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { dayOf, transaction } from '../records/money-transaction.ts';
import { previousPrice, priceAt, pricedAt, securityOf, valuedBy } from './stocks.ts';

// Holdings and investment activities. A holding's record combines stored data, its activities and market prices.

export const incomes: (ActivityKind | null)[] = ['Sell', 'Dividend', 'Return of capital', 'Deposit'];

export const isCash = ({ securityType }: Pick<Position, 'securityType'>): boolean =>
  securityType.toLowerCase() === 'cash';

export type Place = Pick<Position, 'accountId' | 'symbol'>;
export const isSame = (a: Place, b: Place): boolean => a.accountId === b.accountId && a.symbol === b.symbol;
export const isOf =
  (place: Place) =>
  ({ accountId: id, ticker }: InvestmentTransaction): boolean =>
    id === place.accountId && ticker === place.symbol;

/** Removes rounding errors from a number of shares. Members can hold fractions of a share. */
const whole = (units: number): number => Math.round(units * 1e6) / 1e6;

export interface History {
  units: number;
  cost: number;
  dividends: number;
  /** How many shares one original share has become through splits. */
  split: number;
  /** What a share cost in the newest trade, or was worth before the first one, in dollars. null if nobody has said so. */
  price: number | null;
}

/**
 * Adds up the activities of one holding; amounts are in cents. A sale reduces the cost in proportion to the shares
 * sold. `activities` must begin with the newest, and within a day with the one that was entered last. `before` is what
 * was held before them.
 */
export function historyOf(
  activities: InvestmentTransaction[],
  before?: Pick<HeldShares, 'units' | 'costBasis' | 'price'>,
): History {
  let [units, cost, dividends, split] = [before?.units ?? 0, centsOf(before?.costBasis ?? 0), 0, 1];
  let price = before?.price ?? null;
  for (const activity of activities.toReversed().sort((a, b) => dayOf(a).localeCompare(dayOf(b)))) {
    const kind = activityKind(activity.investmentTransactionType);
    const [amount, shares] = [centsOf(activity.amount), activity.unitQuantity ?? 0];
    if (kind === 'Dividend' || kind === 'Reinvestment') dividends += amount;
    if (kind === 'Return of capital') cost -= amount;
    if (kind === 'Split' && activity.sharesBefore && activity.sharesAfter) {
      units *= activity.sharesAfter / activity.sharesBefore;
      split *= activity.sharesAfter / activity.sharesBefore;
      price &&= activity.unitPrice ?? (price * activity.sharesBefore) / activity.sharesAfter;
    }
    if (isTrade(kind)) price = activity.unitPrice ?? price;
    if (kind === 'Buy' || kind === 'Reinvestment') [units, cost] = [units + shares, cost + amount];
    if (kind === 'Sell') [units, cost] = [units - shares, units ? cost * (1 - shares / units) : 0];
  }
  return { units: whole(units), cost: Math.round(cost), dividends, split, price };
}

export const heldBefore = ({ heldBefore: all = [] }: Money, place: Place): HeldShares | undefined =>
  all.find((held) => isSame(held, place));

/**
 * Whether an activity changes the shares that were held before. Older ones are already part of them, and so is a purchase
 * of the day on which the member has entered them.
 */
export const isAfter = (before: HeldShares | undefined, activity: InvestmentTransaction): boolean =>
  !before ||
  dayOf(activity) > before.day ||
  (dayOf(activity) === before.day && activityKind(activity.investmentTransactionType) !== 'Buy');

/** What has happened to a holding, as far as it changes its shares. */
export function followed(money: Money, place: Place, activities: InvestmentTransaction[]): History {
  const before = heldBefore(money, place);
  return historyOf(
    activities.filter((activity) => isOf(place)(activity) && isAfter(before, activity)),
    before,
  );
}

/** From today on, activities change these holdings, even if some of their earlier ones are missing. */
export function beginHoldings({ money }: Member, positions: Position[]): void {
  const day = dayFromNow(0);
  money.heldBefore = (money.heldBefore ?? []).filter((held) => !positions.some((position) => isSame(position, held)));
  for (const position of positions) {
    const { accountId, symbol, units, costBasis, marketValue } = position;
    const price = marketValue === null ? null : marketValue / units;
    if (!isCash(position) && historyOf(money.activities.filter(isOf(position))).units !== units)
      money.heldBefore.push({ accountId, symbol, units, costBasis, day, price });
  }
}

/** Deletes the activities that a bank has reported. What is held stays, with its cost. */
export function deleteReportedActivities(member: Member, id: string): void {
  const { money } = member;
  const held = money.holdings.filter(({ accountId }) => accountId === id);
  for (const position of held) position.costBasis = holdingOf(money, position, false).costBasis;
  money.activities = money.activities.filter(({ accountId, userCreated }) => accountId !== id || userCreated);
  beginHoldings(member, held);
}

/** Sets what all shares of a holding have cost. That includes what was bought since it was entered. */
export function setCost({ money }: Member, position: Position, dollars: number): void {
  position.costBasis = dollars;
  const before = heldBefore(money, position);
  if (!before) return;
  const costWith = (costBasis: number): number => {
    before.costBasis = costBasis;
    return followed(money, position, money.activities).cost / 100;
  };
  const [later, left] = [costWith(0), costWith(highestAmount) - costWith(0)];
  before.costBasis = left ? ((dollars - later) / left) * highestAmount : 0;
}

function holdingOf(money: Money, position: Position, is_followed: boolean): HoldingRecord {
  const transactions = money.activities.filter(isOf(position));
  const history = historyOf(transactions);
  const security = securityOf(position.symbol);
  // The activities only give the full cost if they account for all shares.
  const knownCost = isCash(position) ? centsOf(position.units) : history.units === position.units ? history.cost : null;
  const cost = position.costBasis === null ? knownCost : centsOf(position.costBasis);
  const gain = position.marketValue === null || cost === null ? null : centsOf(position.marketValue) - cost;
  const price = security ? priceAt(security) : null;
  const previous = security && is_followed ? previousPrice(security) : null;
  return {
    ...position,
    // Nothing is missing if the member has said what the shares from before had cost.
    historyUnits:
      typeof heldBefore(money, position)?.costBasis === 'number' ? position.units : Math.max(0, history.units),
    costBasis: cost === null ? null : cost / 100,
    costBasisPerShare: cost === null ? null : cost / 100 / position.units,
    costBasisMissing: cost === null,
    currentPrice: price && price / 100,
    currentPriceDate: pricedAt(),
    previousPrice: previous && previous / 100,
    dividends: history.dividends / 100,
    gainLossAmount: gain && gain / 100,
    effectiveGainLossAmount: gain === null ? null : (gain + history.dividends) / 100,
    pricePercentage: price && previous ? Math.round((price / previous - 1) * 10_000) / 100 : null,
    hasDetails: !isCash(position),
    transactions,
  };
}

export function holdingsOf(member: Member): HoldingRecord[] {
  const { money } = member;
  const unreachable = unreachableAccounts(member);
  return money.holdings.map((position) => holdingOf(money, position, !unreachable.includes(position.accountId)));
}

/** The synced accounts that their bank doesn't keep up to date now. What they hold has the value of an earlier day. */
export const unreachableAccounts = (member: Member): string[] =>
  accountsOf(member)
    .filter(({ tradeLineUserData: { financialAccountUserData: link } }) => link?.synced && !isWorking(member, link))
    .map(accountId);

export const investmentAccount = (member: Member, id: string): Account =>
  accountsOf(member).find((account) => account.Key === 'inv' && accountId(account) === id) ??
  refuse('This account no longer exists.');

export const isSynced = ({ tradeLineUserData }: Account): boolean =>
  tradeLineUserData.financialAccountUserData?.synced === true;

/** Returns an investment account whose content the member may change. Synced accounts are refused. */
export function manualAccount(member: Member, id: string): Account {
  const account = investmentAccount(member, id);
  if (isSynced(account)) refuse(`${nameOf(account)} is kept up to date by its bank.`);
  return account;
}

export const positionOf = ({ money }: Member, place: Place): Position =>
  money.holdings.find((holding) => holding.accountId === place.accountId && holding.symbol === place.symbol) ??
  refuse('This holding no longer exists.');

type Named = Partial<Pick<Position, 'securityName' | 'securityType'>>;

export const begun = (place: Place, { securityName, securityType = 'other' }: Named): Position => {
  const security = securityOf(place.symbol);
  return {
    ...place,
    securityId: `s-${place.symbol}`,
    // The list of suggestions doesn't know every symbol that members type.
    securityName: security?.name ?? (securityName || place.symbol),
    securityType: security?.type ?? securityType,
    units: 0,
    costBasis: null,
    marketValue: null,
    marketValueDate: now().getTime(),
    marketValueSource: valuedBy(place.symbol),
  };
};

/** An activity that the member has entered. */
export const activity = (securityName: string, given: ActivityFields): InvestmentTransaction => ({
  ...transaction(securityName, { ...given, id: `i-by-hand-${randomUUID()}`, userCreated: true }),
  ...given,
  isInvestment: true,
  type: given.investmentTransactionType.toLowerCase(),
  currencySymbol: '',
  securityName,
});

export const newestFirst = (activities: InvestmentTransaction[]): InvestmentTransaction[] =>
  activities.toSorted((a, b) => dayOf(b).localeCompare(dayOf(a)));
