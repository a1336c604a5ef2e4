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
import { dayFromNow, dayIn, hasBegun, now } from '../core/clock.ts';
import { shiftDays } from '../../contract/days.ts';
import { steps } from '../../contract/periods.ts';
import { centsOf, highestAmount, sum } from '../core/cents.ts';
import {
  accountId,
  accountsOf,
  asKnown,
  balance,
  broughtTo,
  changeBalances,
  changesOf,
  daysToCorrect,
  isIncluded,
  isWorking,
  knownDays,
  nameOf,
  noteBalances,
  setBalance,
} from '../figures/account.ts';
import type { Payer } from '../figures/plan.ts';
import { refuse } from '../core/errors.ts';
import type {
  Account,
  HeldShares,
  Holder,
  HoldingDays,
  KnownBalance,
  KnownCash,
  Point,
  Position,
} from '../records/money-records.ts';
import { dayOf, mostDays, transaction } from '../records/money-transaction.ts';
import { cashAfter } from './investment-cash.ts';
import { previousPrice, priceAt, pricedAt, securityOf, valuedBy } from './stocks.ts';

type Investor = Holder & Payer;

/** Holdings and investment activities. A holding's record combines stored data, its activities and market prices. */

const incomes: (ActivityKind | null)[] = ['Sell', 'Dividend', 'Return of capital', 'Deposit'];

export const isCash = ({ securityType }: Pick<Position, 'securityType'>): boolean =>
  securityType.toLowerCase() === 'cash';

type Place = Pick<Position, 'accountId' | 'symbol'>;
const isSame = (a: Place, b: Place): boolean => a.accountId === b.accountId && a.symbol === b.symbol;
export const isOf =
  (place: Place) =>
  ({ accountId: id, ticker }: InvestmentTransaction): boolean =>
    id === place.accountId && ticker === place.symbol;

/** Removes rounding errors from a number of shares. Members can hold fractions of a share. */
const whole = (units: number): number => Math.round(units * 1e6) / 1e6;

interface History {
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

const heldBefore = ({ heldBefore: all = [] }: Holder['money'], place: Place): HeldShares | undefined =>
  all.find((held) => isSame(held, place));

/**
 * Whether an activity changes the shares that were held before. Older ones are already part of them, and so is a purchase
 * of the day on which the member has entered them.
 */
const isAfter = (before: HeldShares | undefined, activity: InvestmentTransaction): boolean =>
  !before ||
  dayOf(activity) > before.day ||
  (dayOf(activity) === before.day && activityKind(activity.investmentTransactionType) !== 'Buy');

/** What has happened to a holding, as far as it changes its shares. */
function followed(money: Holder['money'], place: Place, activities: InvestmentTransaction[]): History {
  const before = heldBefore(money, place);
  return historyOf(
    activities.filter((activity) => isOf(place)(activity) && isAfter(before, activity)),
    before,
  );
}

/** From today on, activities change these holdings, even if some of their earlier ones are missing. */
export function beginHoldings({ money }: Holder, positions: Position[]): void {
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
export function deleteReportedActivities(holder: Investor, id: string): void {
  const { money } = holder;
  const held = money.holdings.filter(({ accountId }) => accountId === id);
  for (const position of held) position.costBasis = holdingOf(money, position, false).costBasis;
  money.activities = money.activities.filter(({ accountId, userCreated }) => accountId !== id || userCreated);
  beginHoldings(holder, held);
}

/** Sets what all shares of a holding have cost. That includes what was bought since it was entered. */
export function setCost({ money }: Holder, position: Position, dollars: number): void {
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

function holdingOf(money: Holder['money'], position: Position, is_followed: boolean): HoldingRecord {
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

export function holdingsOf(holder: Investor): HoldingRecord[] {
  const { money } = holder;
  const unreachable = unreachableAccounts(holder);
  return money.holdings.map((position) => holdingOf(money, position, !unreachable.includes(position.accountId)));
}

/** The synced accounts that their bank doesn't keep up to date now. What they hold has the value of an earlier day. */
const unreachableAccounts = (holder: Investor): string[] =>
  accountsOf(holder)
    .filter(({ tradeLineUserData: { financialAccountUserData: link } }) => link?.synced && !isWorking(holder, link))
    .map(accountId);

// Changes

const investmentAccount = (holder: Investor, id: string): Account =>
  accountsOf(holder).find((account) => account.Key === 'inv' && accountId(account) === id) ??
  refuse('This account no longer exists.');

export const isSynced = ({ tradeLineUserData }: Account): boolean =>
  tradeLineUserData.financialAccountUserData?.synced === true;

/** Returns an investment account whose content the member may change. Synced accounts are refused. */
function manualAccount(holder: Investor, id: string): Account {
  const account = investmentAccount(holder, id);
  if (isSynced(account)) refuse(`${nameOf(account)} is kept up to date by its bank.`);
  return account;
}

export const positionOf = ({ money }: Holder, place: Place): Position =>
  money.holdings.find((holding) => holding.accountId === place.accountId && holding.symbol === place.symbol) ??
  refuse('This holding no longer exists.');

/** Whether the member has typed the balance of an account. It counts until the bank reports again. */
const isTyped = (holder: Investor, { tradeLineUserData: { financialAccountUserData: link } }: Account): boolean =>
  link?.userManualBalance === true && !isWorking(holder, link);

/** Stores the holdings, and updates the balances of their accounts. */
export function keep(holder: Investor, holdings = holder.money.holdings): void {
  const touched = new Set([...holder.money.holdings, ...holdings].map((holding) => holding.accountId));
  holder.money.holdings = holdings;
  for (const account of accountsOf(holder)) {
    const id = accountId(account);
    const linked = account.tradeLineUserData.financialAccountUserData;
    if (!touched.has(id) || !linked || isTyped(holder, account)) continue;
    const held = holdings.filter((holding) => holding.accountId === id);
    const worth = sum(held, ({ marketValue }) => centsOf(marketValue ?? 0));
    if (worth === balance(holder, account)) continue;
    setBalance(holder, id, worth);
    if (!linked.synced) linked.budgetingBalanceDate = now().getTime();
  }
}

/**
 * Stores the holdings after the member has added one. A typed balance stays as long as some may still be missing. Once the
 * holdings add up to it, the account is worth what they are worth. Prices change all day, so the two are rarely quite equal.
 */
function keepAdded(holder: Investor, account: Account, holdings: Position[]): void {
  const link = account.tradeLineUserData.financialAccountUserData;
  const own = holdings.filter((holding) => holding.accountId === accountId(account));
  const typed = balance(holder, account);
  const missing = typed - sum(own, ({ marketValue }) => centsOf(marketValue ?? 0));
  if (link && Math.abs(missing) <= typed / 100) link.userManualBalance = false;
  keep(holder, holdings);
}

/**
 * What a holding is worth on a day since its last value, in cents. Where the member has entered another price or a split,
 * the value keeps its distance from the market's.
 */
function worthOn({ symbol, units, marketValue, marketValueDate }: Position, day = dayFromNow(0)): number {
  const [security, cents] = [securityOf(symbol), centsOf(marketValue ?? 0)];
  if (!security || !cents) return cents;
  const distance = cents / (units * priceAt(security, dayIn(marketValueDate)));
  // Without a price of the member's own, the value only differs from the market's because it was rounded.
  return Math.round(units * priceAt(security, day) * (Math.abs(distance - 1) < 0.0005 ? 1 : distance));
}

/**
 * Gives holdings from an earlier day their value of today. Holdings whose bank can't be reached stay as they are. Once it
 * can, their account also gets the balances of the days in between.
 */
export function followPrices(holder: Investor): void {
  const { holdings } = holder.money;
  const today = dayFromNow(0);
  const unreachable = unreachableAccounts(holder);
  // Banks also say what the cash and the funds without a market price are worth today.
  const old = holdings.filter(
    ({ accountId: id, symbol, marketValue, marketValueDate, marketValueSource: source }) =>
      marketValue &&
      (securityOf(symbol) || source === 'Finicity') &&
      dayIn(marketValueDate) < today &&
      !unreachable.includes(id),
  );
  for (const account of accountsOf(holder)) {
    const held = holdings.filter((position) => position.accountId === accountId(account));
    const known = held.find((position) => old.includes(position) && securityOf(position.symbol))?.marketValueDate;
    if (!known || isTyped(holder, account)) continue;
    const missed = steps({ from: shiftDays(dayIn(known), 1), to: shiftDays(today, -1) });
    const worth = missed.map((day): Point => [day, sum(held, (position) => worthOn(position, day))]);
    if (worth.length) noteBalances(holder, account, worth);
  }
  const followed = (position: Position): Position => ({
    ...position,
    marketValue: worthOn(position) / 100,
    marketValueDate: now().getTime(),
  });
  keep(
    holder,
    holdings.map((position) => (old.includes(position) ? followed(position) : position)),
  );
}

/** Changes the number of shares. `price` is the value of one share in dollars, null if it isn't known. */
function resize(position: Position, units: number, price: number | null): void {
  position.units = units;
  position.marketValue = price === null ? null : valueOf(units, price);
  position.marketValueDate = now().getTime();
}

const valueOf = (units: number, price: number): number => Math.round(price * units * 100) / 100;

/**
 * The price of a share in dollars after a change. A split divides it. Without a market price, the newest trade says what a
 * share is worth, and so does a price that was entered with a split.
 */
function priceAfter(
  position: Position,
  before: History,
  after: History,
  entered?: InvestmentTransaction,
): number | null {
  const security = securityOf(position.symbol);
  const is_split = activityKind(entered?.investmentTransactionType ?? '') === 'Split';
  const is_newest = entered && dayOf(entered) >= dayIn(position.marketValueDate);
  if (!security && entered?.unitPrice && (is_split || is_newest)) return entered.unitPrice;
  const follows_trades = !security && before.price && position.marketValue === valueOf(position.units, before.price);
  if (position.units && position.marketValue !== null && !follows_trades)
    return (position.marketValue / position.units) * (before.split / after.split);
  return security ? priceAt(security) / 100 : after.price;
}

/**
 * Stores the activities and updates the holdings and the cash of manual accounts. The first purchase of a stock adds a
 * holding, and selling the last share removes it. Holdings whose activities don't account for all shares stay as they
 * are. `entered` is the activity that was just added or changed.
 */
function settle(holder: Investor, activities: InvestmentTransaction[], entered?: InvestmentTransaction): void {
  const { money } = holder;
  const manual = new Map(
    accountsOf(holder).flatMap((account) =>
      account.Key === 'inv' && !isSynced(account) ? [[accountId(account), account]] : [],
    ),
  );
  const held = [...money.holdings];
  // Without an activity that was deleted or moved, a holding may be back.
  for (const activity of [...activities, ...money.activities]) {
    const place = { accountId: activity.accountId, symbol: activity.ticker };
    const is_known = held.some(({ accountId: id, symbol }) => id === place.accountId && symbol === place.symbol);
    if (activity.ticker && manual.has(activity.accountId) && !is_known && activity.unitQuantity)
      held.push(begun(place, activity));
  }
  const led = held.filter(
    (holding) =>
      manual.has(holding.accountId) &&
      !isCash(holding) &&
      followed(money, holding, money.activities).units === holding.units,
  );
  const sorted = newestFirst(activities);
  const next = led.map((position) => ({
    position,
    before: followed(money, position, money.activities),
    after: followed(money, position, sorted),
  }));
  for (const { position, after } of next)
    if (after.units < 0) refuse(`There are fewer shares of ${position.symbol} in this account.`);

  money.activities = sorted;
  for (const { position, before, after } of next) {
    if (after.units === before.units && after.cost === before.cost && after.price === before.price) continue;
    const own = entered && isOf(position)(entered) ? entered : undefined;
    // A new trade changes the cost that the member has typed. Once an earlier one is corrected, the activities give it.
    const typed = own && position.costBasis !== null ? historyOf([own], { ...position, price: null }).cost / 100 : null;
    resize(position, after.units, priceAfter(position, before, after, own));
    position.costBasis = typeof heldBefore(money, position)?.costBasis === 'number' ? after.cost / 100 : typed;
  }
  // If a purchase or sale doesn't change the shares of its holding, it doesn't change the cash either.
  const counts = (activity: InvestmentTransaction): boolean =>
    !isTrade(activityKind(activity.investmentTransactionType)) ||
    held.some(
      (position) =>
        isOf(position)(activity) &&
        isAfter(heldBefore(money, position), activity) &&
        followed(money, position, sorted).units === position.units,
    );
  let holdings = held.filter(({ units }) => units > 0);
  if (entered) enter(money, entered);
  for (const [id, known] of Object.entries(money.cash ?? {})) {
    const own = sorted.filter((activity) => activity.accountId === id && counts(activity));
    const account = manual.get(id);
    if (account) holdings = withCash(holdings, id, cashAfter(known, own, paidInto(holder, account).map(asUsed)));
  }
  keep(holder, holdings);
}

/**
 * The same for an activity that was added, changed or deleted: what its account is worth now, it has been worth since the
 * day of the activity. `versions` are the activity before and after.
 */
function settleSince(
  holder: Investor,
  versions: InvestmentTransaction[],
  activities: InvestmentTransaction[],
  entered?: InvestmentTransaction,
): void {
  const [day = ''] = versions.map(dayOf).sort();
  // On the days before a holding was deleted, its account has the balances with it.
  const ended = versions.map(({ accountId, ticker }) => daysOf(holder, { accountId, symbol: ticker }).ended ?? '');
  const since = [day, ...ended].sort().at(-1) ?? day;
  const accounts = accountsOf(holder)
    .filter((account) => versions.some((version) => version.accountId === accountId(account)))
    .map((account) => ({ account, before: balance(holder, account) }));
  const { holdings } = holder.money;
  settle(holder, activities, entered);
  for (const { account, before } of accounts) countSince(holder, account, before, since);
  // If a holding that begins with this purchase is deleted within days, it was a mistake.
  for (const version of activities.filter((activity) => versions.includes(activity))) {
    const place = { accountId: version.accountId, symbol: version.ticker };
    const is_bought = ['Buy', 'Reinvestment'].includes(activityKind(version.investmentTransactionType) ?? '');
    if (is_bought && !holdings.some((holding) => isSame(holding, place)))
      noteDays(holder, place, { ...daysOf(holder, place), added: dayFromNow(0), since });
  }
}

/** What a change has added to the balance of an account, or taken from it, also counts on the days since this one. */
function countSince(holder: Investor, account: Account, before: number, day: string): void {
  const [first = day] = knownDays(holder, account);
  const more = balance(holder, account) - before;
  if (more) changeBalances(holder, account, [[day > first ? day : first, more]]);
}

const daysOf = ({ money }: Holder, place: Place): Omit<HoldingDays, keyof Place> =>
  money.holdingDays?.find((other) => isSame(other, place)) ?? {};

function noteDays({ money }: Holder, { accountId, symbol }: Place, days: Omit<HoldingDays, keyof Place>): void {
  const others = money.holdingDays?.filter((other) => !isSame(other, { accountId, symbol })) ?? [];
  money.holdingDays = [...others, { accountId, symbol, ...days }];
}

function knownCash(money: Holder['money'], account: string): KnownCash {
  const held = money.holdings.find((holding) => holding.accountId === account && isCash(holding));
  money.cash ??= {};
  return (money.cash[account] ??= {
    cents: centsOf(held?.marketValue ?? 0),
    day: held ? dayIn(held.marketValueDate) : '',
    since: [],
  });
}

/** Makes an activity count towards the cash of its account. */
function enter(money: Holder['money'], { id, accountId: account }: InvestmentTransaction): void {
  const { since } = knownCash(money, account);
  if (!since.includes(id)) since.push(id);
}

/**
 * What payments have brought into an investment account, or taken from it. Those that are among its activities, too,
 * count once.
 */
function paidInto(holder: Holder, account: Account): Point[] {
  const { money } = holder;
  const id = accountId(account);
  const known = money.paidInto?.[id];
  if (!known) return [];
  const entered = money.activities.filter((activity) => activity.accountId === id);
  return changesOf(holder, account, { from: known.day, to: dayFromNow(0) }).flatMap((payment): Point[] => {
    const [day, cents] = [dayOf(payment), broughtTo(account, payment)];
    const same = entered.findIndex(
      (activity) =>
        activityKind(activity.investmentTransactionType) === (cents > 0 ? 'Deposit' : 'Withdrawal') &&
        centsOf(activity.amount) === Math.abs(cents) &&
        dayOf(activity) >= shiftDays(day, -mostDays) &&
        dayOf(activity) <= shiftDays(day, mostDays),
    );
    if (same >= 0) entered.splice(same, 1);
    return same >= 0 || isIncluded(known, payment) ? [] : [[day, cents]];
  });
}

/** A purchase can be some days older than the payment for it, and a sale newer than what it has paid. */
const asUsed = ([day, cents]: Point): Point => [shiftDays(day, cents > 0 ? -mostDays : mostDays), cents];

/**
 * What was known of an account before the payments that have changed its balance since. That of an investment account
 * changes every day, whether money has moved or not.
 */
export function beforePayments(holder: Investor, id: string): KnownBalance | undefined {
  const { paidInto, known } = holder.money;
  const is_typed = accountsOf(holder).some((account) => accountId(account) === id && isTyped(holder, account));
  return (is_typed ? undefined : paidInto?.[id]) ?? known[id]?.at(-1);
}

/**
 * Adds what payments have brought into investment accounts to their cash, unless the member only keeps the balance. A typed
 * balance hides that until the account follows its holdings again.
 */
export function followTransfers(holder: Investor): void {
  const { money } = holder;
  const { paidInto: before = {} } = money;
  const kept = accountsOf(holder).filter(
    (account) =>
      account.Key === 'inv' &&
      !isSynced(account) &&
      (!isTyped(holder, account) || money.holdings.some((holding) => holding.accountId === accountId(account))),
  );
  money.paidInto = Object.fromEntries(
    kept.map((account) => [accountId(account), before[accountId(account)] ?? { ...asKnown(money, 0), changes: [] }]),
  );
  const changed = kept.filter((account) => notePaid(holder, account));
  if (changed.length) settle(holder, money.activities);
}

/** Changes the balances since the days of new or corrected payments. Returns whether there are any. */
function notePaid(holder: Investor, account: Account): boolean {
  const { money } = holder;
  const known = money.paidInto?.[accountId(account)];
  const changes = paidInto(holder, account);
  if (!known || String(changes) === String(known.changes)) return false;
  const changed = [...changes, ...known.changes.map(([day, cents]): Point => [day, -cents])];
  // Before that, the money was in the other account, even if this one is new.
  const [first = ''] = changed.map(([day]) => day).sort();
  if (!isTyped(holder, account)) changeBalances(holder, account, [[shiftDays(first, -1), 0], ...changed]);
  known.changes = changes;
  knownCash(money, accountId(account));
  return true;
}

/** The holdings with the account's cash set to this amount. Without cash, there is no cash holding. */
function withCash(holdings: Position[], account: string, cents: number): Position[] {
  const held = holdings.find((holding) => holding.accountId === account && isCash(holding));
  if (cents === centsOf(held?.marketValue ?? 0)) return holdings;
  const cash: Position = {
    ...(held ?? begun({ accountId: account, symbol: 'USD' }, { securityName: 'Cash' })),
    securityType: 'cash',
    units: cents / 100,
    marketValue: cents / 100,
    marketValueDate: now().getTime(),
    marketValueSource: 'Manual',
  };
  return [...holdings.filter((holding) => holding !== held), ...(cents ? [cash] : [])];
}

type Named = Partial<Pick<Position, 'securityName' | 'securityType'>>;

const begun = (place: Place, { securityName, securityType = 'other' }: Named): Position => {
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

const isAmount = (value: number | null | undefined): value is number =>
  typeof value === 'number' && value > 0 && value <= highestAmount;

/** Refuses activities that lack a field that their kind needs. */
function check(activity: ActivityFields): void {
  const kind = activityKind(activity.investmentTransactionType);
  const trades = isTrade(kind);
  // Activities change what is held at once.
  if (!hasBegun(activity.transactionDatetime.slice(0, 10))) refuse('Choose a day up to today.');
  if ((trades || kind === 'Split' || kind === 'Dividend') && !activity.ticker) refuse('Choose a stock or fund.');
  if (trades && !(isAmount(activity.unitQuantity) && isAmount(activity.unitPrice)))
    refuse('Please enter shares and price.');
  if (kind === 'Split' && !(isAmount(activity.sharesBefore) && isAmount(activity.sharesAfter)))
    refuse('Please enter shares.');
  if (!trades && kind !== 'Split' && !isAmount(activity.amount)) refuse('Please enter amount.');
}

/** Adds the fields that follow from the others. */
function completed(activity: InvestmentTransaction): InvestmentTransaction {
  const kind = activityKind(activity.investmentTransactionType);
  const amount = isTrade(kind) ? (activity.unitQuantity ?? 0) * (activity.unitPrice ?? 0) : activity.amount;
  return { ...activity, income: incomes.includes(kind), amount: Math.round(amount * 100) / 100 };
}

/** An activity that the member has entered. */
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

export function addActivity(holder: Investor, data: NewActivity): InvestmentTransaction {
  const given: ActivityFields & Partial<NewActivity> = { ...data };
  delete given.requestId;
  manualAccount(holder, given.accountId);
  check(given);
  const ticker = given.ticker.trim().toUpperCase();
  const known = holder.money.holdings.find(({ symbol }) => symbol === ticker);
  const made = completed({
    ...activity(securityOf(ticker)?.name ?? known?.securityName ?? ticker, { ...given, ticker }),
    securityType: securityOf(ticker)?.type ?? known?.securityType,
  });
  settleSince(holder, [made], [made, ...holder.money.activities], made);
  return made;
}

const activityOf = ({ money }: Holder, id: string): InvestmentTransaction =>
  money.activities.find((activity) => activity.id === id) ?? refuse('This activity no longer exists.');

/** Changes an activity. If it came from a bank, only fields that the bank left empty can be filled in. */
export function changeActivity(holder: Investor, id: string, changes: Partial<ActivityFields>): InvestmentTransaction {
  const earlier = activityOf(holder, id);
  const keys = Object.keys(changes) as (keyof ActivityFields)[];
  if (!earlier.userCreated && keys.some((key) => (earlier[key] ?? null) !== null))
    refuse('This is what your bank says.');
  if (changes.accountId && changes.accountId !== earlier.accountId) manualAccount(holder, changes.accountId);
  const changed = { ...earlier, ...changes } as InvestmentTransaction;
  check(changed);
  const made = completed(changed);
  settleSince(
    holder,
    [earlier, made],
    holder.money.activities.map((activity) => (activity === earlier ? made : activity)),
    // Only an activity that has moved to another account is new to that account's cash.
    made.accountId === earlier.accountId ? undefined : made,
  );
  return made;
}

/** An activity that is already gone counts as deleted. */
export function removeActivity(holder: Investor, id: string): void {
  const earlier = holder.money.activities.find((activity) => activity.id === id);
  if (!earlier) return;
  if (!earlier.userCreated) refuse('Only activities that you added can be deleted.');
  settleSince(
    holder,
    [earlier],
    holder.money.activities.filter((activity) => activity !== earlier),
  );
}

/**
 * Removes a holding with its activities, and with what those have changed in the cash of the account. Earlier days keep it,
 * unless it was only added some days ago: then it was a mistake.
 */
export function removeHolding(holder: Investor, gone: Position): void {
  const { holdings, activities } = holder.money;
  const account = investmentAccount(holder, gone.accountId);
  const before = balance(holder, account);
  const isGone = isOf(gone);
  holder.money.heldBefore = holder.money.heldBefore?.filter((held) => !isSame(held, gone));
  keep(
    holder,
    holdings.filter((holding) => holding !== gone),
  );
  settle(
    holder,
    activities.filter((activity) => !isGone(activity)),
  );
  const { added = '', since, ended } = daysOf(holder, gone);
  const is_mistake = since !== undefined && added > dayFromNow(-daysToCorrect);
  if (is_mistake) countSince(holder, account, before, since);
  noteDays(holder, gone, { ended: is_mistake ? ended : dayFromNow(0) });
}

export function addHolding(holder: Investor, data: NewHolding): void {
  const { money } = holder;
  const symbol = data.symbol.trim().toUpperCase();
  const owner = manualAccount(holder, data.accountId);
  if (!symbol || symbol.length > 12) refuse('Choose a stock or fund.');
  if (!isAmount(data.units)) refuse('Please enter the number of shares.');
  if (money.holdings.some((holding) => holding.accountId === data.accountId && holding.symbol === symbol))
    refuse(`${symbol} is in this account already. Add an activity to it instead.`);

  const security = securityOf(symbol);
  const price = security ? priceAt(security) / 100 : data.price;
  if (data.dateOfPurchase && !hasBegun(data.dateOfPurchase)) refuse('Choose a day up to today.');
  if (data.costBasis !== null && !(data.costBasis >= 0 && data.costBasis <= highestAmount))
    refuse('Please enter the cost.');
  if (price !== null && !(price >= 0 && price <= highestAmount)) refuse('Please enter the price.');
  const { accountId: account, units, costBasis, dateOfPurchase } = data;
  const position: Position = {
    ...begun({ accountId: account, symbol }, data),
    units,
    marketValue: price === null ? null : Math.round(price * units * 100) / 100,
    costBasis,
  };
  const before = balance(holder, owner);
  keepAdded(holder, owner, [...money.holdings, position]);
  if (costBasis && dateOfPurchase && !heldBefore(money, position)) addPurchase(holder, position, dateOfPurchase);
  else beginHoldings(holder, [position]);
  const { ended } = daysOf(holder, position);
  const [since = ''] = [dateOfPurchase ?? dayFromNow(0), ended ?? ''].sort().reverse();
  countSince(holder, owner, before, since);
  noteDays(holder, position, { added: dayFromNow(0), since, ended });
}

/** Adds the purchase of a new holding as an activity, which then provides the cost. It also reduces the account's cash. */
function addPurchase(holder: Investor, position: Position, day: string): void {
  const { accountId, symbol, units, costBasis } = position;
  const amount = costBasis ?? 0;
  position.costBasis = null;
  const bought = activity(position.securityName, {
    investmentTransactionType: 'buy',
    transactionDatetime: `${day}T23:59:59`,
    accountId,
    ticker: symbol,
    amount,
    unitQuantity: units,
    unitPrice: amount / units,
    sharesBefore: null,
    sharesAfter: null,
    description: '',
  });
  const made = { ...bought, securityType: position.securityType };
  settle(holder, [made, ...holder.money.activities], made);
}

/** Sets the cash of an account to what the member has looked up today. It already includes all earlier activities. */
export function setCash(holder: Investor, id: string, amount: number): void {
  const account = manualAccount(holder, id);
  if (!(amount >= 0 && amount <= highestAmount)) refuse('Please enter an amount.');
  const { money } = holder;
  money.cash = { ...money.cash, [id]: { cents: centsOf(amount), day: dayFromNow(0), since: [] } };
  if (money.paidInto) money.paidInto[id] = { ...asKnown(money, 0), changes: [] };
  keepAdded(holder, account, withCash(money.holdings, id, centsOf(amount)));
}
