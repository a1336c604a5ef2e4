/*
 * Checks what happens to investment holdings once their bank stops updating them, by unsyncing the
 * account or because the plan has ended. Each test sets the day first and then goes through the
 * same calls as the app, so the handlers have to be registered by the import of index.ts.
 */
import { expect, test } from '@playwright/test';
import type { HoldingRecord, NewActivity } from '../../contract/holdings.ts';
import { accountsOf } from '../figures/account.ts';
import { dayIn, setClock } from '../core/clock.ts';
import { goTo, start } from '../sample/test-steps.ts';
import { askAs, memberNamed } from './ask-as.ts';
import './index.ts';

test('once an investment account isn’t synced, the member keeps its holdings', () => {
  const member = start('2026-12-25');
  const ask = askAs(member);
  const id = accountsOf(member).find(({ accountName }) => accountName === 'Tidewater Brokerage')?.budgetingId ?? '';
  const remove = () =>
    ask('DELETE investments/holdings/:accountId/:symbol', undefined, { accountId: id, symbol: 'HRBL' });
  // While the account is synced, the bank's holding can't be deleted. The same call succeeds after
  // the account is unsynced.
  expect(remove().message).toContain('Your bank keeps');
  ask('POST budgeting/accounts/:id/unsync', undefined, { id });
  expect(remove().error).toBeUndefined();
  ask('POST investments/holdings/:accountId/cash', { amount: 2_000 }, { accountId: id });
  const kept = member.money.holdings.flatMap(({ accountId, symbol, marketValueSource: source }) =>
    accountId === id ? `${symbol} ${source}` : [],
  );
  // HRBL is gone, the other two holdings now follow a market price, and the cash that was entered
  // by hand appears as a holding named USD.
  expect(kept.sort()).toEqual(['BCNR Polygon', 'QTMK Polygon', 'USD Manual']);
});

test('the activities of an unlinked account can be deleted, and what was paid in before is part of its cash', () => {
  const member = start('2026-12-25');
  const ask = askAs(member);
  const id = accountsOf(member).find(({ accountName }) => accountName === 'Tidewater Brokerage')?.budgetingId ?? '';
  // Reduces each holding to symbol, units, cost and number of transactions, so that whole lists
  // can be compared.
  const held = () =>
    ask('GET investments/holdings')
      .holdings.filter(({ accountId }) => accountId === id)
      .map(({ symbol, units, costBasis, transactions }) => [symbol, units, costBasis, transactions.length]);
  // Enters a deposit of $500 at noon on the given day unless the fields say otherwise.
  const enter = (day: string, fields: Partial<NewActivity>) =>
    ask('POST investments/activities', {
      requestId: '',
      accountId: id,
      investmentTransactionType: 'Deposit',
      transactionDatetime: `${day}T12:00:00`,
      ticker: '',
      amount: 500,
      unitQuantity: null,
      unitPrice: null,
      sharesBefore: null,
      sharesAfter: null,
      description: '',
      ...fields,
    });
  goTo(member, '2027-01-15');
  // Taken before the unsync, as the state that the deletion must preserve.
  const before = held();
  ask('POST budgeting/accounts/:id/unsync', undefined, { id });
  ask('DELETE budgeting/accounts/:id/transactions', undefined, { id });
  enter('2027-01-10', {});
  // The deposit is dated before the day of the deletion, so cash, units and costs stay as they
  // were. Only the transactions are gone.
  expect(held()).toEqual(before.map(([symbol, units, cost]) => [symbol, units, cost, 0]));
  enter('2027-01-15', { investmentTransactionType: 'Sell', ticker: 'HRBL', unitQuantity: 10, unitPrice: 60 });
  // Selling 10 leaves 30, so the 40 units from before the deletion were kept. The sale is the only
  // transaction.
  expect(held()).toContainEqual(['HRBL', 30, 1_623, 1]);
});

test('a price changed on the last trading day, and not for accounts that their bank no longer updates', () => {
  start('2026-12-26'); // a Saturday after a holiday
  // Asks again on each use, so the last check sees the holding after the clock was moved.
  const fund = () => {
    const { holdings } = askAs(memberNamed('declined'))('GET investments/holdings');
    return holdings.find(({ symbol }) => symbol === 'HRBL') as HoldingRecord;
  };
  // Friday the 25th was a holiday, so Thursday the 24th is the last day with a price.
  expect(dayIn(fund().currentPriceDate)).toBe('2026-12-24');
  expect(fund().previousPrice).toBeGreaterThan(0);
  setClock('2027-01-20T12:00:00'); // the plan has ended by then, because it wasn't paid
  expect(fund().previousPrice).toBeNull();
});
