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
import { dayFromNow, dayIn, now } from '../core/clock.ts';
import { isDay } from '../../contract/days.ts';
import { centsOf } from '../core/cents.ts';
import { accountId, accountsOf, balance, nameOf, setBalance } from '../figures/account.ts';
import { refuse } from '../core/errors.ts';
import type { Account, Holder, Position } from '../seed/money-records.ts';
import { transaction } from '../seed/money-transaction.ts';
import { cashAfter } from './investment-cash.ts';
import { previousPrice, securityOf } from './stocks.ts';

/** What is kept of a holding, what its activities say and what the market says become one record here. */

const most = 999_999_999;
const incomes: (ActivityKind | null)[] = ['Sell', 'Dividend', 'Return of capital', 'Deposit'];

export const isCash = ({ securityType }: Pick<Position, 'securityType'>): boolean =>
  securityType.toLowerCase() === 'cash';

const dayOf = ({ transactionDatetime }: InvestmentTransaction): string => transactionDatetime.slice(0, 10);

type Place = Pick<Position, 'accountId' | 'symbol'>;
export const isOf =
  (place: Place) =>
  ({ accountId: id, ticker }: InvestmentTransaction): boolean =>
    id === place.accountId && ticker === place.symbol;

/** A share can be held in parts, but not in parts that only the machine knows. */
const whole = (units: number): number => Math.round(units * 1e6) / 1e6;

interface History {
  units: number;
  cost: number;
  dividends: number;
  /** How many shares one share of the beginning has become. */
  split: number;
}

/**
 * What the activities of one holding add up to; amounts in cents. What is sold takes its share of the cost with it. The newest
 * activity comes first, and within a day the one that was entered last.
 */
export function historyOf(activities: InvestmentTransaction[]): History {
  let [units, cost, dividends, split] = [0, 0, 0, 1];
  for (const one of activities.toReversed().sort((a, b) => dayOf(a).localeCompare(dayOf(b)))) {
    const kind = activityKind(one.investmentTransactionType);
    const [amount, shares] = [centsOf(one.amount), one.unitQuantity ?? 0];
    if (kind === 'Dividend' || kind === 'Reinvestment') dividends += amount;
    if (kind === 'Return of capital') cost -= amount;
    if (kind === 'Split' && one.sharesBefore && one.sharesAfter) {
      units *= one.sharesAfter / one.sharesBefore;
      split *= one.sharesAfter / one.sharesBefore;
    }
    if (kind === 'Buy' || kind === 'Reinvestment') [units, cost] = [units + shares, cost + amount];
    if (kind === 'Sell') [units, cost] = [units - shares, units ? cost * (1 - shares / units) : 0];
  }
  return { units: whole(units), cost: Math.round(cost), dividends, split };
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

/** Another number of shares. Each is worth what it was, or what `price` says. */
function resize(position: Position, units: number, price: number | null): void {
  position.units = units;
  position.marketValue = price === null ? null : Math.round(price * units * 100) / 100;
  position.marketValueDate = now().getTime();
  position.costBasis = null;
}

/** The value of a share after a change: a split divides it, and a price that was entered with the split applies at once. */
function priceAfter(
  position: Position,
  before: History,
  after: History,
  entered?: InvestmentTransaction,
): number | null {
  const is_split = activityKind(entered?.investmentTransactionType ?? '') === 'Split';
  if (entered?.unitPrice && is_split) return entered.unitPrice;
  if (position.units && position.marketValue !== null)
    return (position.marketValue / position.units) * (before.split / after.split);
  const security = securityOf(position.symbol);
  return security ? security.price / 100 : (entered?.unitPrice ?? null);
}

/**
 * In an account that is kept by hand the shares follow the activities, as long as these have told all of them. What is
 * bought there for the first time is a new holding, and what is sold to the last share is none any more. The cash follows the
 * same activities, and `entered` is the one that has come or changed now.
 */
function settle(holder: Holder, activities: InvestmentTransaction[], entered?: InvestmentTransaction): void {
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
  const sorted = newestFirst(activities);
  const next = led.map((position) => ({
    position,
    before: historyOf(money.activities.filter(isOf(position))),
    after: historyOf(sorted.filter(isOf(position))),
  }));
  for (const { position, after } of next)
    if (after.units < 0) refuse(`There are fewer shares of ${position.symbol} in this account.`);

  money.activities = sorted;
  for (const { position, before, after } of next) {
    if (after.units === position.units) continue;
    const own = entered && isOf(position)(entered) ? entered : undefined;
    resize(position, after.units, priceAfter(position, before, after, own));
  }
  // Where the shares don't follow a purchase or sale, the cash doesn't either.
  const counts = (one: InvestmentTransaction): boolean =>
    !isTrade(activityKind(one.investmentTransactionType)) ||
    held.some((position) => isOf(position)(one) && historyOf(sorted.filter(isOf(position))).units === position.units);
  let holdings = held.filter(({ units }) => units > 0);
  if (entered) enter(money, entered);
  for (const [account, known] of Object.entries(money.cash ?? {})) {
    const own = sorted.filter((one) => one.accountId === account && counts(one));
    if (byHand.has(account)) holdings = withCash(holdings, account, cashAfter(known, own));
  }
  keep(holder, holdings);
}

/** From now on, an activity counts for the cash of its account. */
function enter(money: Holder['money'], { id, accountId: account }: InvestmentTransaction): void {
  const held = money.holdings.find((one) => one.accountId === account && isCash(one));
  money.cash ??= {};
  const known = (money.cash[account] ??= {
    cents: centsOf(held?.marketValue ?? 0),
    day: held ? dayIn(held.marketValueDate) : '',
    since: [],
  });
  if (!known.since.includes(id)) known.since.push(id);
}

/** An account has one cash holding, or none while there is nothing. */
function withCash(holdings: Position[], account: string, cents: number): Position[] {
  const held = holdings.find((one) => one.accountId === account && isCash(one));
  if (cents === centsOf(held?.marketValue ?? 0)) return holdings;
  const cash: Position = {
    ...(held ?? begun({ accountId: account, symbol: 'USD' }, { securityName: 'Cash' })),
    securityType: 'cash',
    units: cents / 100,
    marketValue: cents / 100,
    marketValueDate: now().getTime(),
    marketValueSource: 'Manual',
  };
  return [...holdings.filter((one) => one !== held), ...(cents ? [cash] : [])];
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
  activities.toSorted((a, b) => dayOf(b).localeCompare(dayOf(a)));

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
  settle(holder, [made, ...holder.money.activities], made);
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
    // In another account it is new. Where it was, what is known of the cash already tells whether it counts.
    made.accountId === found.accountId ? undefined : made,
  );
  return made;
}

/** An activity that is already gone counts as deleted. */
export function removeActivity(holder: Holder, id: string): void {
  const found = holder.money.activities.find((one) => one.id === id);
  if (!found) return;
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
  // From now on its activities tell what it cost, and the cash paid for it if there was some.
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
  const made = { ...bought, securityType: position.securityType };
  settle(holder, [made, ...money.activities], made);
}

/** The member has looked it up: activities from before that day are part of it. */
export function setCash(holder: Holder, id: string, amount: number): void {
  accountByHand(holder, id);
  if (!(amount >= 0 && amount <= most)) refuse('Please enter an amount.');
  const { money } = holder;
  money.cash = { ...money.cash, [id]: { cents: centsOf(amount), day: dayFromNow(0), since: [] } };
  keep(holder, withCash(money.holdings, id, centsOf(amount)));
}
