/*
 * Checks how trades, typed cash, holdings and transfers change what an investment account contains
 * and what the member is worth. Before each test, a member is set up on 2026-12-24 and the net
 * worth is stored. Small helpers then enter activities or payments for the account in `account`,
 * and the tests compare its units by symbol and the gain since the stored worth. Most money that
 * only changes its form must give a gain of 0. Helpers read the shared variables when they are
 * called, so a test that reassigns `account` or `before` redirects the helpers that follow.
 */
import { expect, test } from '@playwright/test';
import type { ActivityFields } from '../../contract/holdings.ts';
import { holdingsOf, positionOf, setCost } from './holdings.ts';
import { addActivity, addHolding, changeActivity, removeActivity, removeHolding, setCash } from './portfolio.ts';
import { addAccount, findAccount } from './linking.ts';
import { upToDate } from '../calls/up-to-date.ts';
import { setClock } from '../core/clock.ts';
import { blankTransaction, goTo, start } from '../sample/test-steps.ts';
import type { Member } from '../state.ts';
import { accountId, accountsOf } from '../figures/account.ts';
import { balance } from '../figures/balances.ts';
import { netWorth } from '../figures/worth.ts';
import { askAs } from '../handlers/ask-as.ts';
import '../handlers/index.ts';
import { add as pay } from '../money/intake.ts';
import { roles } from '../records/money-categories.ts';
import { cashId } from '../seed/money.ts';

/**
 * These three are set again before each test. `account` is the id that the helpers use, and
 * `before` is in cents.
 */
let member: Member;
let account = '';
let before = 0;

test.beforeEach(() => {
  member = start('2026-12-24');
  account = accountsOf(member).find(({ accountName }) => accountName === 'Old 401(k)')?.budgetingId ?? '';
  before = netWorth(member).total;
});

/**
 * `more` is spread last, so it can replace any default, including the ticker. The time is the same
 * for each activity of a day, so it can't tell which of them came first.
 */
const add = (investmentTransactionType: string, more: Partial<ActivityFields>, day = '2026-12-24') =>
  addActivity(member, {
    requestId: '',
    accountId: account,
    ticker: 'GLBD',
    investmentTransactionType,
    transactionDatetime: `${day}T23:59:59`,
    amount: 0,
    unitQuantity: null,
    unitPrice: null,
    sharesBefore: null,
    sharesAfter: null,
    description: '',
    ...more,
  });
/**
 * At the default price, 120 GLBD bring 1128 dollars. That is also their value in the net worth, so
 * selling them gives a gain of 0.
 */
const trade = (type: string, unitQuantity: number, unitPrice = 9.4, ticker = 'GLBD') =>
  add(type, { unitQuantity, unitPrice, ticker });
/**
 * The money leaves the member's Cash and arrives in `account`. As both are part of the net worth,
 * the gain must stay 0.
 */
const payIn = (amount: number) =>
  pay(member, {
    ...blankTransaction,
    transactionDatetime: '2026-12-24T12:00:00',
    amount,
    userDisplayMerchantName: 'Old 401(k)',
    userSubcategoryId: roles.transfer,
    accountId: cashId(member.privateId),
    accountIdTo: account,
  });
/**
 * Cash is listed as the symbol USD, with dollars as its units. Once it is used up, the key is
 * missing instead of 0, which matters for toEqual.
 */
const held = () =>
  Object.fromEntries(
    holdingsOf(member).flatMap((holding) => (holding.accountId === account ? [[holding.symbol, holding.units]] : [])),
  );
/**
 * The net worth is in cents and the result in dollars, the unit in which trades are entered.
 */
const gained = (): number => (netWorth(member).total - before) / 100;

/**
 * Points `account` to the new account but leaves `before` alone, so the whole value of the new
 * account shows up as a gain. With a balance other than 0, addAccount marks the balance as typed
 * by the member, and holdings don't replace it.
 */
const open = (balance: number): void => {
  account = accountId(addAccount(member, { requestId: '', name: 'Roth', qfLoanType: 'Investments', balance }));
  addHolding(member, {
    requestId: '',
    accountId: account,
    symbol: 'HRBL',
    securityName: '',
    securityType: 'stock',
    units: 10,
    costBasis: null,
    dateOfPurchase: null,
    price: null,
  });
};

test('what the member says is in a new account does not change the balance that they entered', () => {
  open(50_000);
  add('Deposit', { ticker: '', amount: 100 });
  expect([held(), gained()]).toEqual([{ HRBL: 10, USD: 100 }, 50_000]);
});

test('an account is worth what it holds once that makes up the balance that the member has typed', () => {
  open(1_000);
  expect(gained()).toBe(1_000);
  // Of the 998.50 dollars expected next, 375 are cash, which leaves 623.50 for the 10 shares, or
  // 62.35 each. The typed 1,000 no longer counts.
  setCash(member, account, 375);
  expect(gained()).toBe(998.5);
});

test('selling, buying and splitting leave the net worth as it is', () => {
  const sale = trade('Sell', 120);
  expect([held(), gained()]).toEqual([{ QTMK: 60, USD: 1128 }, 0]);
  trade('Buy', 20, 56.4, 'OWNB');
  expect([held(), gained()]).toEqual([{ QTMK: 60, OWNB: 20 }, 0]);
  // The price is halved as the shares double: 40 × 28.20 is 1128, as 20 × 56.40 was.
  const split = add('Split', { ticker: 'OWNB', sharesBefore: 20, sharesAfter: 40, unitPrice: 28.2 });
  expect([held(), gained()]).toEqual([{ QTMK: 60, OWNB: 40 }, 0]);
  removeActivity(member, split.id);
  expect([held(), gained()]).toEqual([{ QTMK: 60, OWNB: 20 }, 0]);
  // Without the sale, the money for the purchase came from outside.
  removeActivity(member, sale.id);
  // With the sale gone, the purchase of 1128 finds no cash. Cash stops at 0 instead of going
  // below, so the worth rises by the 1128 of the returned GLBD.
  expect([held(), gained()]).toEqual([{ QTMK: 60, GLBD: 120, OWNB: 20 }, 1128]);
});

test('without a market price, a share is worth what the newest trade says', () => {
  setCash(member, account, 1000);
  // The cash that was just typed adds to the worth, so the starting point is taken again after it.
  before = netWorth(member).total;
  trade('Buy', 10, 50, 'OWNB');
  // Activities after the current day are refused, so the clock must move before anything is
  // entered for the 28th.
  setClock('2026-12-28T12:00:00');
  // This is dated before the day of the known cash, so it costs nothing now. It adds 2 shares at
  // 50, the price of the newer trade from the 24th, hence the gain of 100.
  add('Buy', { ticker: 'OWNB', unitQuantity: 2, unitPrice: 40 }, '2026-12-23');
  expect(gained()).toBe(100);
  add('Buy', { ticker: 'OWNB', unitQuantity: 3, unitPrice: 100 }, '2026-12-28');
  // Cash is 1000 − 500 − 300 = 200, and 15 shares at 100 are 1500. Together that is 1700, or 700
  // more than at the start.
  expect(gained()).toBe(700);
  const sale = add('Sell', { ticker: 'OWNB', unitQuantity: 15, unitPrice: 100 }, '2026-12-28');
  removeActivity(member, sale.id);
  expect(gained()).toBe(700);
  // A price that was typed by mistake goes with its trade.
  const mistake = add('Buy', { ticker: 'OWNB', unitQuantity: 1, unitPrice: 1000 }, '2026-12-28');
  removeActivity(member, mistake.id);
  expect(gained()).toBe(700);
});

// In each order, 80 dollars come in and 40 are spent. If the purchase is entered first, cash must
// still end at 40 and not at 80, which is why cashAfter puts what comes in on a day before what
// goes out.
for (const order of [
  'payment, deposit, purchase',
  'deposit, purchase, payment',
  'purchase, payment',
  'purchase, deposit, payment',
])
  test(`money that is moved into an account counts once: ${order}`, () => {
    const steps: Record<string, () => unknown> = {
      payment: () => payIn(80),
      deposit: () => add('Deposit', { ticker: '', amount: 80 }),
      purchase: () => trade('Buy', 4, 10, 'OWNB'),
    };
    for (const step of order.split(', ')) {
      // Runs between the steps too, because updating after one entry mustn't make the next one
      // count the same money again.
      upToDate(member);
      steps[step]?.();
    }
    upToDate(member);
    expect([held(), gained()]).toEqual([{ QTMK: 60, GLBD: 120, OWNB: 4, USD: 40 }, 0]);
  });

test('what the first purchase in a new account leaves of the money that was moved there is its cash', () => {
  // The earlier day is compared as well, so that a new account can't change the past.
  const worth = () => ['2026-12-01', '2026-12-24'].map((day) => netWorth(member, day).total);
  const earlier = worth();
  // With a balance of 0, addAccount doesn't mark it as typed, so the account is worth what it
  // holds.
  account = accountId(addAccount(member, { requestId: '', name: 'Roth', qfLoanType: 'Investments', balance: 0 }));
  upToDate(member);
  payIn(80);
  upToDate(member);
  trade('Buy', 4, 10, 'OWNB');
  upToDate(member);
  expect([held(), worth()]).toEqual([{ OWNB: 4, USD: 40 }, earlier]);
});

test('shares whose purchases aren’t known are bought, split and sold like others', () => {
  const security = { requestId: '', accountId: account, securityName: '', securityType: 'other', price: 50 };
  addHolding(member, { symbol: 'OWNB', units: 10, costBasis: null, dateOfPurchase: null, ...security });
  const place = { accountId: account, symbol: 'OWNB' };
  setClock('2026-12-28T12:00:00');
  add('Buy', { ticker: 'OWNB', unitQuantity: 5, unitPrice: 50 }, '2026-12-27');
  setCost(member, positionOf(member, place), 600);
  // Only the ratio matters: 1 to 2 turns 15 shares into 30 and leaves their cost at 600.
  add('Split', { ticker: 'OWNB', sharesBefore: 1, sharesAfter: 2 }, '2026-12-27');
  // This purchase was one of those that weren't known.
  add('Buy', { ticker: 'OWNB', unitQuantity: 10, unitPrice: 35 }, '2020-12-28');
  // The purchase from 2020 adds neither units nor cost. The value is 30 × 25 = 750, as the split
  // has halved the price of 50.
  expect(positionOf(member, place)).toMatchObject({ units: 30, costBasis: 600, marketValue: 750 });
  add('Sell', { ticker: 'OWNB', unitQuantity: 10, unitPrice: 25 }, '2026-12-28');
  // Selling 10 of 30 shares takes a third of the cost with it: 600 − 200 = 400.
  expect(positionOf(member, place)).toMatchObject({ units: 20, costBasis: 400, marketValue: 500 });
  add('Sell', { ticker: 'OWNB', unitQuantity: 20, unitPrice: 25 }, '2026-12-28');
  // After everything is sold, the count starts from 0, so the shares with unknown purchases
  // mustn't come back.
  add('Buy', { ticker: 'OWNB', unitQuantity: 4, unitPrice: 25 }, '2026-12-28');
  expect(held()).toMatchObject({ OWNB: 4 });
});

test('trades that were entered by mistake and deleted leave such shares as they were', () => {
  const security = { requestId: '', accountId: account, securityName: '', securityType: 'other', price: 50 };
  addHolding(member, { symbol: 'OWNB', units: 10, costBasis: null, dateOfPurchase: null, ...security });
  setClock('2026-12-28T12:00:00');
  // The first trade would raise the price to 1,000 if it left a trace, and the second sells all 10
  // shares, so deleting it must restore a position that was empty.
  for (const [type, unitQuantity, unitPrice] of [
    ['Buy', 1, 1_000],
    ['Sell', 10, 50],
  ] as const) {
    removeActivity(member, add(type, { ticker: 'OWNB', unitQuantity, unitPrice }, '2026-12-28').id);
    expect(positionOf(member, { accountId: account, symbol: 'OWNB' })).toMatchObject({ units: 10, marketValue: 500 });
  }
});

test('a wrong price changes neither value nor cost once it is corrected', () => {
  const security = { requestId: '', accountId: account, securityName: '', securityType: 'other', price: 50 };
  addHolding(member, { symbol: 'OWNB', units: 10, costBasis: null, dateOfPurchase: null, ...security });
  const place = { accountId: account, symbol: 'OWNB' };
  setCost(member, positionOf(member, place), 400);
  setClock('2026-12-28T12:00:00');
  const { id } = add('Buy', { ticker: 'OWNB', unitQuantity: 5, unitPrice: 600 }, '2026-12-28');
  changeActivity(member, id, { unitPrice: 60 });
  // The cost is 400 + 5 × 60 = 700, and the value is 15 × 60 = 900, since the corrected price is
  // also that of the newest trade.
  expect(positionOf(member, place)).toMatchObject({ units: 15, costBasis: 700, marketValue: 900 });
});

test('later trades change the cost that the member has typed, instead of what the purchase has cost', () => {
  const security = { requestId: '', accountId: account, securityName: '', securityType: 'other', price: 50 };
  addHolding(member, { symbol: 'OWNB', units: 10, costBasis: 4_000, dateOfPurchase: '2026-12-01', ...security });
  const place = { accountId: account, symbol: 'OWNB' };
  setCost(member, positionOf(member, place), 400);
  trade('Sell', 5, 50, 'OWNB');
  trade('Buy', 5, 60, 'OWNB');
  // Selling half leaves 200 of the typed 400, and the purchase adds 300. Starting from 4,000 would
  // give 2,300.
  expect(positionOf(member, place)).toMatchObject({ units: 10, costBasis: 500 });
});

test('a split leaves the value of a stock with a market price as it is, whatever price is entered', () => {
  // 240 shares at 47 would be worth far more than before. Only a stock without a market price
  // takes its value from trades.
  add('Split', { sharesBefore: 1, sharesAfter: 2, unitPrice: 47 });
  expect([held(), gained()]).toEqual([{ QTMK: 60, GLBD: 240 }, 0]);
});

test('what is entered late counts since its own day, and never once it is deleted', () => {
  goTo(member, '2027-01-10');
  const worth = () => ['2027-01-04', '2027-01-05', '2027-01-10'].map((day) => netWorth(member, day).total);
  const [earlier = 0, then = 0, now = 0] = worth();
  const { id } = add('Dividend', { amount: 12 }, '2027-01-05');
  // These amounts are in cents, so 12 dollars are 1_200. The day before the dividend must stay the
  // same.
  expect(worth()).toEqual([earlier, then + 1_200, now + 1_200]);
  removeActivity(member, id);
  expect(worth()).toEqual([earlier, then, now]);
});

test('a holding counts since its purchase, and only once if it is deleted and added again', () => {
  goTo(member, '2027-01-10');
  const worth = () => ['2027-01-04', '2027-01-05', '2027-01-10'].map((day) => netWorth(member, day).total);
  const [earlier = 0, then = 0, now = 0] = worth();
  const enter = (units: number) =>
    addHolding(member, {
      requestId: '',
      accountId: account,
      symbol: 'OWNB',
      securityName: '',
      securityType: 'other',
      units,
      costBasis: 400,
      dateOfPurchase: '2027-01-05',
      price: 50,
    });
  // Looks up the position at each call, because it is entered anew between removals.
  const remove = () => removeHolding(member, positionOf(member, { accountId: account, symbol: 'OWNB' }));
  enter(100);
  remove();
  expect(worth()).toEqual([earlier, then, now]);
  // This time the shares come from an activity. Deleting the holding must also undo what that
  // purchase did to the worth.
  add('Buy', { ticker: 'OWNB', unitQuantity: 100, unitPrice: 50 }, '2027-01-05');
  remove();
  expect(worth()).toEqual([earlier, then, now]);
  enter(10);
  expect(worth()).toEqual([earlier, then + 50_000, now + 50_000]);
  // Deleting and adding again a month later must still leave 10 × 50 dollars since the day of
  // purchase, neither twice nor only from the new day.
  goTo(member, '2027-02-10');
  remove();
  enter(10);
  expect(worth()).toEqual([earlier, then + 50_000, now + 50_000]);
});

for (const what of ['stock', 'account'])
  test(`a purchase with the wrong ${what} leaves no trace once it is corrected and its holding deleted`, () => {
    const other = addAccount(member, { requestId: '', name: 'Roth', qfLoanType: 'Investments', balance: 0 });
    goTo(member, '2027-01-10');
    const worth = () => ['2027-01-04', '2027-01-05', '2027-01-10'].map((day) => netWorth(member, day).total);
    // Taken after the second account is added, so only the purchase and its correction can make a
    // difference.
    const earlier = worth();
    const { id } = add('Buy', { ticker: 'OWNA', unitQuantity: 100, unitPrice: 50 }, '2027-01-05');
    // The result tells where the purchase belongs after the change, so the holding is deleted
    // there and not under the old stock or account.
    const { accountId: owner, ticker } = changeActivity(
      member,
      id,
      what === 'stock' ? { ticker: 'OWNB' } : { accountId: accountId(other) },
    );
    removeHolding(member, positionOf(member, { accountId: owner, symbol: ticker }));
    expect(worth()).toEqual(earlier);
  });

test('money that is moved into an account while its balance is typed is there once its holdings count again', () => {
  // Goes through the request handler, which is why the handlers are imported for their side
  // effects.
  const set = (data: { budgetingBalance?: number; userManualBalance: boolean }) =>
    askAs(member)('POST budgeting/accounts/:id/user-data', data, { id: account });
  set({ budgetingBalance: 9_000, userManualBalance: true });
  upToDate(member);
  payIn(80);
  upToDate(member);
  // In cents: the typed 9,000 dollars plus the 80 that were moved in.
  expect(balance(member, findAccount(member, account)[0])).toBe(908_000);
  set({ userManualBalance: false });
  upToDate(member);
  expect([held(), gained()]).toEqual([{ QTMK: 60, GLBD: 120, USD: 80 }, 0]);
});

test('within a day, activities count in the order in which they were entered', () => {
  trade('Sell', 20);
  add('Split', { sharesBefore: 100, sharesAfter: 200, unitPrice: 4.7 });
  // The sale leaves 100 of 120 shares, and the split makes them 200. The other way round, 220
  // would be left.
  expect([held(), gained()]).toEqual([{ QTMK: 60, GLBD: 200, USD: 188 }, 0]);
});

test('a purchase with the wrong year isn’t part of an account before it has happened', () => {
  expect(() => add('Buy', { ticker: 'OWNB', unitQuantity: 1, unitPrice: 50 }, '2027-12-24')).toThrow('up to today');
  // The refused purchase must not have stored anything before it threw.
  expect(gained()).toBe(0);
});

test('cash that is known changes only with what comes after it', () => {
  setCash(member, account, 500);
  add('Fee', { ticker: '', amount: 40 }, '2026-12-20');
  expect(held()).toMatchObject({ USD: 500 });
  const fee = add('Fee', { ticker: '', amount: 40 });
  add('Deposit', { ticker: '', amount: 100 });
  add('Dividend', { amount: 5 });
  // 500 − 40 + 100 + 5 = 565. The fee from the 20th is already part of the 500.
  expect(held()).toMatchObject({ USD: 565 });
  changeActivity(member, fee.id, { amount: 10 });
  // Cash is worked out again from the known amount, so a fee of 10 instead of 40 gives 30 back.
  expect(held()).toMatchObject({ USD: 595 });
  add('Withdrawal', { ticker: '', amount: 1000 });
  // Taking out 1000 of 595 leaves 0, not a debt, and the entry for cash disappears.
  expect(held()).not.toHaveProperty('USD');
});

test('a holding that was bought with the cash of its account takes its place, and gives it back once it is deleted', () => {
  setCash(member, account, 1000);
  const security = {
    requestId: '',
    accountId: account,
    securityName: '',
    securityType: 'other',
    units: 10,
    price: 50,
    costBasis: 500,
  };
  addHolding(member, { symbol: 'NEWB', dateOfPurchase: '2026-12-24', ...security });
  addHolding(member, { symbol: 'OLDB', dateOfPurchase: '2020-01-02', ...security });
  // Only NEWB is paid from the cash, 1000 − 500. OLDB was bought before the day on which the cash
  // was known, so its cost is already accounted for.
  expect(held()).toMatchObject({ USD: 500, NEWB: 10, OLDB: 10 });
  const bought = positionOf(member, { accountId: account, symbol: 'NEWB' });
  expect(bought.securityName).toBe('NEWB');
  removeHolding(member, bought);
  expect(held()).toMatchObject({ USD: 1000, OLDB: 10 });
});
