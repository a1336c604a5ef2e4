import { randomUUID } from 'node:crypto';
import {
  type ActivityFields,
  activityKind,
  type ActivityKind,
  type HoldingRecord,
  isTrade,
  type NewActivity,
  type NewHolding,
} from '../../contract/holdings.ts';
import type { InvestmentTransaction } from '../../contract/transactions.ts';
import { now } from '../core/clock.ts';
import { isDay } from '../../contract/days.ts';
import { centsOf } from '../core/cents.ts';
import { accountId, accountsOf, balance, nameOf, setBalance } from '../figures/account.ts';
import { refuse } from '../core/errors.ts';
import type { Account, Holder, Position } from '../seed/money-records.ts';
import { transaction } from '../seed/money-transaction.ts';
import { previousPrice, securityOf } from './stocks.ts';

/** What is kept of a holding, what its activities say and what the market says become one record here. */

const most = 999_999_999;
const incomes: (ActivityKind | null)[] = ['Sell', 'Dividend', 'Return of capital', 'Deposit'];

export const isCash = ({ securityType }: Pick<Position, 'securityType'>): boolean =>
  securityType.toLowerCase() === 'cash';

type Place = Pick<Position, 'accountId' | 'symbol'>;
export const isOf =
  (place: Place) =>
  ({ accountId: id, ticker }: InvestmentTransaction): boolean =>
    id === place.accountId && ticker === place.symbol;

/** A share can be held in parts, but not in parts that only the machine knows. */
const whole = (units: number): number => Math.round(units * 1e6) / 1e6;

/** What the activities of one holding add up to; amounts in cents. What is sold takes its share of the cost with it. */
export function historyOf(activities: InvestmentTransaction[]): { units: number; cost: number; dividends: number } {
  let [units, cost, dividends] = [0, 0, 0];
  for (const one of activities.toSorted((a, b) => a.transactionDatetime.localeCompare(b.transactionDatetime))) {
    const kind = activityKind(one.investmentTransactionType);
    const [amount, shares] = [centsOf(one.amount), one.unitQuantity ?? 0];
    if (kind === 'Dividend' || kind === 'Reinvestment') dividends += amount;
    if (kind === 'Return of capital') cost -= amount;
    if (kind === 'Split' && one.sharesBefore && one.sharesAfter) units *= one.sharesAfter / one.sharesBefore;
    if (kind === 'Buy' || kind === 'Reinvestment') [units, cost] = [units + shares, cost + amount];
    if (kind === 'Sell') [units, cost] = [units - shares, units ? cost * (1 - shares / units) : 0];
  }
  return { units: whole(units), cost: Math.round(cost), dividends };
}

function holdingOf(position: Position, activities: InvestmentTransaction[]): HoldingRecord {
  const transactions = activities.filter(isOf(position));
  const history = historyOf(transactions);
  const security = securityOf(position.symbol);
  // A history that tells all shares tells their cost, too.
  const told = isCash(position) ? centsOf(position.units) : history.units === position.units ? history.cost : null;
  const cost = position.costBasis === null ? told : centsOf(position.costBasis);
  const gain = position.marketValue === null || cost === null ? null : centsOf(position.marketValue) - cost;
  const [price, previous] = security ? [security.price, previousPrice(security)] : [null, null];
  return {
    ...position,
    historyUnits: history.units,
    costBasis: cost === null ? null : cost / 100,
    costBasisPerShare: cost === null ? null : cost / 100 / position.units,
    costBasisMissing: cost === null,
    currentPrice: price && price / 100,
    currentPriceDate: now().getTime(),
    previousPrice: previous && previous / 100,
    dividends: history.dividends / 100,
    gainLossAmount: gain && gain / 100,
    effectiveGainLossAmount: gain === null ? null : (gain + history.dividends) / 100,
    pricePercentage: price && previous ? Math.round((price / previous - 1) * 10_000) / 100 : null,
    hasDetails: !isCash(position),
    transactions,
  };
}

export const holdingsOf = ({ money }: Holder): HoldingRecord[] =>
  money.holdings.map((position) => holdingOf(position, money.activities));

// Changes

const investmentAccount = (holder: Holder, id: string): Account =>
  accountsOf(holder).find((one) => one.Key === 'inv' && accountId(one) === id) ??
  refuse('This account no longer exists.');

export const isSynced = ({ tradeLineUserData }: Account): boolean =>
  tradeLineUserData.financialAccountUserData?.synced === true;

/** Only there is it for the member to say what lies in it. */
function accountByHand(holder: Holder, id: string): Account {
  const account = investmentAccount(holder, id);
  if (isSynced(account)) refuse(`${nameOf(account)} is kept up to date by its bank.`);
  return account;
}

export const positionOf = ({ money }: Holder, place: Place): Position =>
  money.holdings.find((one) => one.accountId === place.accountId && one.symbol === place.symbol) ??
  refuse('This holding no longer exists.');

/** An account is worth what lies in it, and says so wherever it is listed. */
export function keep(holder: Holder, holdings = holder.money.holdings): void {
  const touched = new Set([...holder.money.holdings, ...holdings].map((one) => one.accountId));
  holder.money.holdings = holdings;
  for (const account of accountsOf(holder)) {
    const id = accountId(account);
    const linked = account.tradeLineUserData.financialAccountUserData;
    if (!touched.has(id) || !linked || linked.userManualBalance) continue;
    const held = holdings.filter((one) => one.accountId === id);
    const worth = held.reduce((sum, { marketValue }) => sum + centsOf(marketValue ?? 0), 0);
    if (worth !== balance(holder, account)) setBalance(holder, id, worth);
  }
}

export const drop = (holder: Holder, gone: Position): void =>
  keep(
    holder,
    holder.money.holdings.filter((one) => one !== gone),
  );

/** Another number of shares at the same price. */
function resize(position: Position, units: number, price: number | null): void {
  const each = position.units && position.marketValue !== null ? position.marketValue / position.units : price;
  const known = position.marketValueSource === 'Manual' ? each : (securityOf(position.symbol)?.price ?? 0) / 100;
  position.units = units;
  position.marketValue = known === null ? null : Math.round(known * units * 100) / 100;
  position.marketValueDate = now().getTime();
  position.costBasis = null;
}

/**
 * In an account that is kept by hand the shares follow the activities, as long as these have told all of them. What is
 * bought there for the first time is a new holding, and what is sold to the last share is none any more.
 */
function settle(holder: Holder, activities: InvestmentTransaction[]): void {
  const { money } = holder;
  const byHand = new Set(
    accountsOf(holder)
      .filter((one) => one.Key === 'inv' && !isSynced(one))
      .map(accountId),
  );
  const held = [...money.holdings];
  for (const one of activities) {
    const place = { accountId: one.accountId, symbol: one.ticker };
    const is_known = held.some(({ accountId: id, symbol }) => id === place.accountId && symbol === place.symbol);
    if (one.ticker && byHand.has(one.accountId) && !is_known && one.unitQuantity) held.push(begun(place, one));
  }
  const led = held.filter(
    (one) =>
      byHand.has(one.accountId) && !isCash(one) && historyOf(money.activities.filter(isOf(one))).units === one.units,
  );
  const next = led.map((position) => ({ position, history: activities.filter(isOf(position)) }));
  for (const { position, history } of next)
    if (historyOf(history).units < 0) refuse(`There are fewer shares of ${position.symbol} in this account.`);

  money.activities = newestFirst(activities);
  for (const { position, history } of next) {
    const { units } = historyOf(history);
    if (units !== position.units) resize(position, units, history[0]?.unitPrice ?? null);
  }
  keep(
    holder,
    held.filter(({ units }) => units > 0),
  );
}

type Named = Partial<Pick<Position, 'securityName' | 'securityType'>>;

const begun = (place: Place, { securityName = place.symbol, securityType = 'other' }: Named): Position => {
  const security = securityOf(place.symbol);
  return {
    ...place,
    securityId: `s-${place.symbol}`,
    securityName: security?.name ?? securityName,
    securityType: security?.type ?? securityType,
    units: 0,
    costBasis: null,
    marketValue: null,
    marketValueDate: now().getTime(),
    marketValueSource: security ? 'Polygon' : 'Manual',
  };
};

const isAmount = (value: number | null | undefined): value is number =>
  typeof value === 'number' && value > 0 && value <= most;

/** What every activity must have, by its kind. */
function check(one: ActivityFields): void {
  const kind = activityKind(one.investmentTransactionType);
  const trades = isTrade(kind);
  if (!isDay(one.transactionDatetime.slice(0, 10))) refuse('Choose a date.');
  if ((trades || kind === 'Split' || kind === 'Dividend') && !one.ticker) refuse('Choose a stock or fund.');
  if (trades && !(isAmount(one.unitQuantity) && isAmount(one.unitPrice))) refuse('Please enter shares and price.');
  if (kind === 'Split' && !(isAmount(one.sharesBefore) && isAmount(one.sharesAfter))) refuse('Please enter shares.');
  if (!trades && kind !== 'Split' && !isAmount(one.amount)) refuse('Please enter amount.');
}

/** What follows from the fields. */
function completed(one: InvestmentTransaction): InvestmentTransaction {
  const kind = activityKind(one.investmentTransactionType);
  const amount = isTrade(kind) ? (one.unitQuantity ?? 0) * (one.unitPrice ?? 0) : one.amount;
  return { ...one, income: incomes.includes(kind), amount: Math.round(amount * 100) / 100 };
}

/** One that the member writes down. */
const activity = (securityName: string, given: ActivityFields): InvestmentTransaction => ({
  ...transaction(securityName, { ...given, id: `i-by-hand-${randomUUID()}`, userCreated: true }),
  ...given,
  isInvestment: true,
  type: given.investmentTransactionType.toLowerCase(),
  currencySymbol: '',
  securityName,
});

const newestFirst = (activities: InvestmentTransaction[]): InvestmentTransaction[] =>
  activities.toSorted((a, b) => b.transactionDatetime.localeCompare(a.transactionDatetime));

export function addActivity(holder: Holder, data: NewActivity): InvestmentTransaction {
  const given: ActivityFields & Partial<NewActivity> = { ...data };
  delete given.requestId;
  accountByHand(holder, given.accountId);
  check(given);
  const ticker = given.ticker.trim().toUpperCase();
  const known = holder.money.holdings.find(({ symbol }) => symbol === ticker);
  const made = completed({
    ...activity(securityOf(ticker)?.name ?? known?.securityName ?? ticker, { ...given, ticker }),
    securityType: securityOf(ticker)?.type ?? known?.securityType,
  });
  settle(holder, [made, ...holder.money.activities]);
  return made;
}

const activityOf = ({ money }: Holder, id: string): InvestmentTransaction =>
  money.activities.find((one) => one.id === id) ?? refuse('This activity no longer exists.');

/** Of what the bank has told only the gaps can be filled. */
export function changeActivity(holder: Holder, id: string, changes: Partial<ActivityFields>): InvestmentTransaction {
  const found = activityOf(holder, id);
  const keys = Object.keys(changes) as (keyof ActivityFields)[];
  if (!found.userCreated && keys.some((key) => (found[key] ?? null) !== null)) refuse('This is what your bank says.');
  if (changes.accountId && changes.accountId !== found.accountId) accountByHand(holder, changes.accountId);
  const changed = { ...found, ...changes } as InvestmentTransaction;
  check(changed);
  const made = completed(changed);
  settle(
    holder,
    holder.money.activities.map((one) => (one === found ? made : one)),
  );
  return made;
}

export function removeActivity(holder: Holder, id: string): void {
  const found = activityOf(holder, id);
  if (!found.userCreated) refuse('Only activities that you added can be deleted.');
  settle(
    holder,
    holder.money.activities.filter((one) => one !== found),
  );
}

export function addHolding(holder: Holder, data: NewHolding): void {
  const { money } = holder;
  const symbol = data.symbol.trim().toUpperCase();
  accountByHand(holder, data.accountId);
  if (!symbol || symbol.length > 12) refuse('Choose a stock or fund.');
  if (!isAmount(data.units)) refuse('Please enter the number of shares.');
  if (money.holdings.some((one) => one.accountId === data.accountId && one.symbol === symbol))
    refuse(`${symbol} is in this account already. Add an activity to it instead.`);

  const security = securityOf(symbol);
  const price = security ? security.price / 100 : data.price;
  if (data.dateOfPurchase && !isDay(data.dateOfPurchase)) refuse('Choose a date.');
  if (data.costBasis !== null && !(data.costBasis >= 0 && data.costBasis <= most)) refuse('Please enter the cost.');
  if (price !== null && !(price >= 0 && price <= most)) refuse('Please enter the price.');
  const { accountId: account, units, costBasis, dateOfPurchase } = data;
  const position: Position = {
    ...begun({ accountId: account, symbol }, data),
    units,
    marketValue: price === null ? null : Math.round(price * units * 100) / 100,
    costBasis,
  };
  keep(holder, [...money.holdings, position]);
  if (!costBasis || !dateOfPurchase) return;
  // From now on its activities tell what it cost.
  position.costBasis = null;
  const bought = activity(position.securityName, {
    investmentTransactionType: 'buy',
    transactionDatetime: `${dateOfPurchase}T23:59:59`,
    accountId: account,
    ticker: symbol,
    amount: costBasis,
    unitQuantity: units,
    unitPrice: costBasis / units,
    sharesBefore: null,
    sharesAfter: null,
    description: '',
  });
  money.activities = newestFirst([...money.activities, { ...bought, securityType: position.securityType }]);
}

/** An account has one cash holding, or none while there is nothing. */
export function setCash(holder: Holder, id: string, amount: number): void {
  accountByHand(holder, id);
  if (!(amount >= 0 && amount <= most)) refuse('Please enter an amount.');
  const { money } = holder;
  const held = money.holdings.find((one) => one.accountId === id && isCash(one));
  const marketValue = Math.round(amount * 100) / 100;
  const cash: Position = {
    ...(held ?? begun({ accountId: id, symbol: 'USD' }, { securityName: 'Cash' })),
    securityType: 'cash',
    units: marketValue,
    marketValue,
    marketValueDate: now().getTime(),
    marketValueSource: 'Manual',
  };
  keep(holder, [...money.holdings.filter((one) => one !== held), ...(marketValue ? [cash] : [])]);
}
