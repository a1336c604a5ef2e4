/*
 * Carries out what a member changes in their investments: activities, holdings and cash. The
 * checks here come first, so input that they refuse leaves the records as they were. Changes to
 * activities then pass the complete new list to `settleSince`, along with the activities affected.
 * Adding or removing a holding takes the account's balance beforehand, updates holdings and
 * activities, and uses that earlier balance to decide from which day the difference counts. The
 * days noted for a holding are read before they are written again.
 */
import {
  type ActivityFields,
  activityKind,
  isTrade,
  type NewActivity,
  type NewHolding,
} from '../../contract/holdings.ts';
import type { InvestmentTransaction } from '../../contract/transactions.ts';
import { centsOf, highestAmount } from '../core/cents.ts';
import { dayFromNow, hasBegun } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { asKnown, daysToCorrect } from '../figures/balance-changes.ts';
import { balance } from '../figures/balances.ts';
import type { Position } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { countSince, daysOf, keep, keepAdded, noteDays, settle, settleSince, withCash } from './holding-changes.ts';
import {
  activity,
  beginHoldings,
  begun,
  heldBefore,
  incomes,
  investmentAccount,
  isOf,
  isSame,
  manualAccount,
} from './holdings.ts';
import { priceAt, securityOf } from './stocks.ts';

/**
 * Zero, null and NaN all fail, so a value that passes can be divided by.
 */
const isAmount = (value: number | null | undefined): value is number =>
  typeof value === 'number' && value > 0 && value <= highestAmount;

/** Refuses activities that lack a field that their kind needs. */
function check(activity: ActivityFields): void {
  const kind = activityKind(activity.investmentTransactionType);
  const trades = isTrade(kind);
  // Activities change what is held at once.
  if (!hasBegun(activity.transactionDatetime.slice(0, 10))) refuse('Choose a day up to today.');
  if ((trades || kind === 'Split' || kind === 'Dividend') && !activity.ticker) refuse('Choose a stock or fund.');
  // The amount isn't asked for in a trade, because `completed` works it out from these two.
  if (trades && !(isAmount(activity.unitQuantity) && isAmount(activity.unitPrice)))
    refuse('Please enter shares and price.');
  if (kind === 'Split' && !(isAmount(activity.sharesBefore) && isAmount(activity.sharesAfter)))
    refuse('Please enter shares.');
  if (!trades && kind !== 'Split' && !isAmount(activity.amount)) refuse('Please enter amount.');
}

/** Adds the fields that follow from the others. */
function completed(activity: InvestmentTransaction): InvestmentTransaction {
  const kind = activityKind(activity.investmentTransactionType);
  // A trade's amount replaces any that was given, so it follows when shares or price are changed:
  // 2.5 shares at 10.25 make 25.625, rounded to 25.63.
  const amount = isTrade(kind) ? (activity.unitQuantity ?? 0) * (activity.unitPrice ?? 0) : activity.amount;
  return { ...activity, income: incomes.includes(kind), amount: Math.round(amount * 100) / 100 };
}

export function addActivity(member: Member, data: NewActivity): InvestmentTransaction {
  const given: ActivityFields & Partial<NewActivity> = { ...data };
  // Removed from the copy, so that it doesn't end up in the activity and the caller's data stays
  // as it is.
  delete given.requestId;
  manualAccount(member, given.accountId);
  check(given);
  const ticker = given.ticker.trim().toUpperCase();
  // A holding in any account will do: it only provides the name and type of a ticker that
  // `securityOf` doesn't know.
  const known = member.money.holdings.find(({ symbol }) => symbol === ticker);
  const made = completed({
    ...activity(securityOf(ticker)?.name ?? known?.securityName ?? ticker, { ...given, ticker }),
    securityType: securityOf(ticker)?.type ?? known?.securityType,
  });
  settleSince(member, [made], [made, ...member.money.activities], made);
  return made;
}

const activityOf = ({ money }: Member, id: string): InvestmentTransaction =>
  money.activities.find((activity) => activity.id === id) ?? refuse('This activity no longer exists.');

/** Changes an activity. If it came from a bank, only fields that the bank left empty can be filled in. */
export function changeActivity(member: Member, id: string, changes: Partial<ActivityFields>): InvestmentTransaction {
  const earlier = activityOf(member, id);
  const keys = Object.keys(changes) as (keyof ActivityFields)[];
  // One filled field among the changes refuses them all, even if its value would stay the same.
  // Zero and an empty text count as filled; null and undefined don't.
  if (!earlier.userCreated && keys.some((key) => (earlier[key] ?? null) !== null))
    refuse('This is what your bank says.');
  if (changes.accountId && changes.accountId !== earlier.accountId) manualAccount(member, changes.accountId);
  // Checked as a whole once merged, since a new kind may need fields that the changes don't
  // contain.
  const changed = { ...earlier, ...changes } as InvestmentTransaction;
  check(changed);
  const made = completed(changed);
  // Both versions are passed, as the change can affect the day, stock or account it leaves as well
  // as the one it goes to.
  settleSince(
    member,
    [earlier, made],
    member.money.activities.map((activity) => (activity === earlier ? made : activity)),
    // Only an activity that has moved to another account is new to that account's cash.
    made.accountId === earlier.accountId ? undefined : made,
  );
  return made;
}

/** An activity that is already gone counts as deleted. */
export function removeActivity(member: Member, id: string): void {
  const earlier = member.money.activities.find((activity) => activity.id === id);
  if (!earlier) return;
  if (!earlier.userCreated) refuse('Only activities that you added can be deleted.');
  settleSince(
    member,
    [earlier],
    member.money.activities.filter((activity) => activity !== earlier),
  );
}

/**
 * Removes a holding with its activities, and with what those have changed in the cash of the account. Earlier days keep it,
 * unless it was only added some days ago: then it was a mistake.
 */
export function removeHolding(member: Member, gone: Position): void {
  const { holdings, activities } = member.money;
  const account = investmentAccount(member, gone.accountId);
  // Has to be read before `keep` and `settle`, or the value of the holding would already be
  // missing from it.
  const before = balance(member, account);
  const isGone = isOf(gone);
  member.money.heldBefore = member.money.heldBefore?.filter((held) => !isSame(held, gone));
  keep(
    member,
    holdings.filter((holding) => holding !== gone),
  );
  settle(
    member,
    activities.filter((activity) => !isGone(activity)),
  );
  const { added = '', since, ended } = daysOf(member, gone);
  // Days are compared as text. Without a noted day, `added` is empty and sorts before any date, so
  // such a holding isn't taken for a mistake.
  const is_mistake = since !== undefined && added > dayFromNow(-daysToCorrect);
  if (is_mistake) countSince(member, account, before, since);
  // After a mistake, the end of an earlier holding of the same stock is kept, if there was one;
  // otherwise this one ends today.
  noteDays(member, gone, { ended: is_mistake ? ended : dayFromNow(0) });
}

export function addHolding(member: Member, data: NewHolding): void {
  const { money } = member;
  const symbol = data.symbol.trim().toUpperCase();
  const owner = manualAccount(member, data.accountId);
  if (!symbol || symbol.length > 12) refuse('Choose a stock or fund.');
  if (!isAmount(data.units)) refuse('Please enter the number of shares.');
  // Each account has one holding per symbol, which is why the symbol is trimmed and put in
  // capitals first.
  if (money.holdings.some((holding) => holding.accountId === data.accountId && holding.symbol === symbol))
    refuse(`${symbol} is in this account already. Add an activity to it instead.`);

  const security = securityOf(symbol);
  // A known security's own price, converted from cents, takes precedence over the one given.
  // Without either, the market value stays null.
  const price = security ? priceAt(security) / 100 : data.price;
  if (data.dateOfPurchase && !hasBegun(data.dateOfPurchase)) refuse('Choose a day up to today.');
  // Written as a negation so that NaN is refused too. Unlike the number of shares, a cost of zero
  // is allowed.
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
  // Taken before the holding is added, so that `countSince` below can tell what it has changed.
  const before = balance(member, owner);
  keepAdded(member, owner, [...money.holdings, position]);
  // A cost of zero or a missing day leaves no purchase to record, so the holding then begins
  // without one.
  if (costBasis && dateOfPurchase && !heldBefore(money, position)) addPurchase(member, position, dateOfPurchase);
  else beginHoldings(member, [position]);
  const { ended } = daysOf(member, position);
  // The later of two days: a purchase on 2026-03-01 counts from 2026-05-10 if an earlier holding
  // of this stock ended then. With no such end, the empty text sorts last.
  const [since = ''] = [dateOfPurchase ?? dayFromNow(0), ended ?? ''].sort().reverse();
  countSince(member, owner, before, since);
  noteDays(member, position, { added: dayFromNow(0), since, ended });
}

/** Adds the purchase of a new holding as an activity, which then provides the cost. It also reduces the account's cash. */
function addPurchase(member: Member, position: Position, day: string): void {
  const { accountId, symbol, units, costBasis } = position;
  const amount = costBasis ?? 0;
  // The cost has been copied to `amount` above and moves to the activity, so it isn't stated in
  // two places.
  position.costBasis = null;
  // The price per share follows from the cost: 100 for 4 shares is 25 each. `addHolding` has made
  // sure that the units are above zero.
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
  // Plain `settle` is enough here, because `addHolding` calls `countSince` afterwards for the
  // holding and its purchase together.
  settle(member, [made, ...member.money.activities], made);
}

/** Sets the cash of an account to what the member has looked up today. It already includes all earlier activities. */
export function setCash(member: Member, id: string, amount: number): void {
  const account = manualAccount(member, id);
  if (!(amount >= 0 && amount <= highestAmount)) refuse('Please enter an amount.');
  const { money } = member;
  // Replaces the entry of this account only. The same cents go into the holdings below, so both
  // agree.
  money.cash = { ...money.cash, [id]: { cents: centsOf(amount), day: dayFromNow(0), since: [] } };
  if (money.paidInto) money.paidInto[id] = { ...asKnown(money, 0), changes: [] };
  keepAdded(member, account, withCash(money.holdings, id, centsOf(amount)));
}
