import { shiftDays } from '../../contract/days.ts';
import { activityKind, isTrade } from '../../contract/holdings.ts';
import { steps } from '../../contract/periods.ts';
import type { InvestmentTransaction } from '../../contract/transactions.ts';
import { centsOf, sum } from '../core/cents.ts';
import { dayFromNow, dayIn, now } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { accountId, accountsOf, isWorking } from '../figures/account.ts';
import { asKnown, changeBalances, isIncluded, noteBalances, setBalance } from '../figures/balance-changes.ts';
import { balance, knownDays } from '../figures/balances.ts';
import { broughtTo, changesOf } from '../figures/loan-payments.ts';
import type {
  Account,
  HoldingDays,
  KnownBalance,
  KnownCash,
  Money,
  Point,
  Position,
} from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { dayOf, mostDays } from '../records/money-transaction.ts';
import {
  begun,
  followed,
  heldBefore,
  type History,
  historyOf,
  isAfter,
  isCash,
  isOf,
  isSame,
  isSynced,
  newestFirst,
  type Place,
  unreachableAccounts,
} from './holdings.ts';
import { cashAfter } from './investment-cash.ts';
import { priceAt, securityOf } from './stocks.ts';

/** Whether the member has typed the balance of an account. It counts until the bank reports again. */
const isTyped = (member: Member, { tradeLineUserData: { financialAccountUserData: link } }: Account): boolean =>
  link?.userManualBalance === true && !isWorking(member, link);

/** Stores the holdings, and updates the balances of their accounts. */
export function keep(member: Member, holdings = member.money.holdings): void {
  const touched = new Set([...member.money.holdings, ...holdings].map((holding) => holding.accountId));
  member.money.holdings = holdings;
  for (const account of accountsOf(member)) {
    const id = accountId(account);
    const linked = account.tradeLineUserData.financialAccountUserData;
    if (!touched.has(id) || !linked || isTyped(member, account)) continue;
    const held = holdings.filter((holding) => holding.accountId === id);
    const worth = sum(held, ({ marketValue }) => centsOf(marketValue ?? 0));
    if (worth === balance(member, account)) continue;
    setBalance(member, id, worth);
    if (!linked.synced) linked.budgetingBalanceDate = now().getTime();
  }
}

/**
 * Stores the holdings after the member has added one. A typed balance stays as long as some may still be missing. Once the
 * holdings add up to it, the account is worth what they are worth. Prices change all day, so the two are rarely quite equal.
 */
export function keepAdded(member: Member, account: Account, holdings: Position[]): void {
  const link = account.tradeLineUserData.financialAccountUserData;
  const own = holdings.filter((holding) => holding.accountId === accountId(account));
  const typed = balance(member, account);
  const missing = typed - sum(own, ({ marketValue }) => centsOf(marketValue ?? 0));
  if (link && Math.abs(missing) <= typed / 100) link.userManualBalance = false;
  keep(member, holdings);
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
export function followPrices(member: Member): void {
  const { holdings } = member.money;
  const today = dayFromNow(0);
  const unreachable = unreachableAccounts(member);
  // Banks also say what the cash and the funds without a market price are worth today.
  const old = holdings.filter(
    ({ accountId: id, symbol, marketValue, marketValueDate, marketValueSource: source }) =>
      marketValue &&
      (securityOf(symbol) || source === 'Finicity') &&
      dayIn(marketValueDate) < today &&
      !unreachable.includes(id),
  );
  for (const account of accountsOf(member)) {
    const held = holdings.filter((position) => position.accountId === accountId(account));
    const known = held.find((position) => old.includes(position) && securityOf(position.symbol))?.marketValueDate;
    if (!known || isTyped(member, account)) continue;
    const missed = steps({ from: shiftDays(dayIn(known), 1), to: shiftDays(today, -1) });
    const worth = missed.map((day): Point => [day, sum(held, (position) => worthOn(position, day))]);
    if (worth.length) noteBalances(member, account, worth);
  }
  const followed = (position: Position): Position => ({
    ...position,
    marketValue: worthOn(position) / 100,
    marketValueDate: now().getTime(),
  });
  keep(
    member,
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
export function settle(member: Member, activities: InvestmentTransaction[], entered?: InvestmentTransaction): void {
  const { money } = member;
  const manual = new Map(
    accountsOf(member).flatMap((account) =>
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
    if (account) holdings = withCash(holdings, id, cashAfter(known, own, paidInto(member, account).map(asUsed)));
  }
  keep(member, holdings);
}

/**
 * The same for an activity that was added, changed or deleted: what its account is worth now, it has been worth since the
 * day of the activity. `versions` are the activity before and after.
 */
export function settleSince(
  member: Member,
  versions: InvestmentTransaction[],
  activities: InvestmentTransaction[],
  entered?: InvestmentTransaction,
): void {
  const [day = ''] = versions.map(dayOf).sort();
  // On the days before a holding was deleted, its account has the balances with it.
  const ended = versions.map(({ accountId, ticker }) => daysOf(member, { accountId, symbol: ticker }).ended ?? '');
  const since = [day, ...ended].sort().at(-1) ?? day;
  const accounts = accountsOf(member)
    .filter((account) => versions.some((version) => version.accountId === accountId(account)))
    .map((account) => ({ account, before: balance(member, account) }));
  const { holdings } = member.money;
  settle(member, activities, entered);
  for (const { account, before } of accounts) countSince(member, account, before, since);
  // If a holding that begins with this purchase is deleted within days, it was a mistake.
  for (const version of activities.filter((activity) => versions.includes(activity))) {
    const place = { accountId: version.accountId, symbol: version.ticker };
    const is_bought = ['Buy', 'Reinvestment'].includes(activityKind(version.investmentTransactionType) ?? '');
    if (is_bought && !holdings.some((holding) => isSame(holding, place)))
      noteDays(member, place, { ...daysOf(member, place), added: dayFromNow(0), since });
  }
}

/** What a change has added to the balance of an account, or taken from it, also counts on the days since this one. */
export function countSince(member: Member, account: Account, before: number, day: string): void {
  const [first = day] = knownDays(member, account);
  const more = balance(member, account) - before;
  if (more) changeBalances(member, account, [[day > first ? day : first, more]]);
}

export const daysOf = ({ money }: Member, place: Place): Omit<HoldingDays, keyof Place> =>
  money.holdingDays?.find((other) => isSame(other, place)) ?? {};

export function noteDays({ money }: Member, { accountId, symbol }: Place, days: Omit<HoldingDays, keyof Place>): void {
  const others = money.holdingDays?.filter((other) => !isSame(other, { accountId, symbol })) ?? [];
  money.holdingDays = [...others, { accountId, symbol, ...days }];
}

function knownCash(money: Money, account: string): KnownCash {
  const held = money.holdings.find((holding) => holding.accountId === account && isCash(holding));
  money.cash ??= {};
  return (money.cash[account] ??= {
    cents: centsOf(held?.marketValue ?? 0),
    day: held ? dayIn(held.marketValueDate) : '',
    since: [],
  });
}

/** Makes an activity count towards the cash of its account. */
function enter(money: Money, { id, accountId: account }: InvestmentTransaction): void {
  const { since } = knownCash(money, account);
  if (!since.includes(id)) since.push(id);
}

/**
 * What payments have brought into an investment account, or taken from it. Those that are among its activities, too,
 * count once.
 */
function paidInto(member: Member, account: Account): Point[] {
  const { money } = member;
  const id = accountId(account);
  const known = money.paidInto?.[id];
  if (!known) return [];
  const entered = money.activities.filter((activity) => activity.accountId === id);
  return changesOf(member, account, { from: known.day, to: dayFromNow(0) }).flatMap((payment): Point[] => {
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
export function beforePayments(member: Member, id: string): KnownBalance | undefined {
  const { paidInto, known } = member.money;
  const is_typed = accountsOf(member).some((account) => accountId(account) === id && isTyped(member, account));
  return (is_typed ? undefined : paidInto?.[id]) ?? known[id]?.at(-1);
}

/**
 * Adds what payments have brought into investment accounts to their cash, unless the member only keeps the balance. A typed
 * balance hides that until the account follows its holdings again.
 */
export function followTransfers(member: Member): void {
  const { money } = member;
  const { paidInto: before = {} } = money;
  const kept = accountsOf(member).filter(
    (account) =>
      account.Key === 'inv' &&
      !isSynced(account) &&
      (!isTyped(member, account) || money.holdings.some((holding) => holding.accountId === accountId(account))),
  );
  money.paidInto = Object.fromEntries(
    kept.map((account) => [accountId(account), before[accountId(account)] ?? { ...asKnown(money, 0), changes: [] }]),
  );
  const changed = kept.filter((account) => notePaid(member, account));
  if (changed.length) settle(member, money.activities);
}

/** Changes the balances since the days of new or corrected payments. Returns whether there are any. */
function notePaid(member: Member, account: Account): boolean {
  const { money } = member;
  const known = money.paidInto?.[accountId(account)];
  const changes = paidInto(member, account);
  if (!known || String(changes) === String(known.changes)) return false;
  const changed = [...changes, ...known.changes.map(([day, cents]): Point => [day, -cents])];
  // Before that, the money was in the other account, even if this one is new.
  const [first = ''] = changed.map(([day]) => day).sort();
  if (!isTyped(member, account)) changeBalances(member, account, [[shiftDays(first, -1), 0], ...changed]);
  known.changes = changes;
  knownCash(money, accountId(account));
  return true;
}

/** The holdings with the account's cash set to this amount. Without cash, there is no cash holding. */
export function withCash(holdings: Position[], account: string, cents: number): Position[] {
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
