/*
 * Checks which alerts a member gets when transactions arrive, and which messages go out with them.
 * A test prepares a sample member, changes rules, balances or limits in place, then hands over
 * transactions and compares the events that were added. Later steps within a test build on what
 * earlier ones left in the member, so their order matters. The outbox belongs to the shared state
 * rather than to the member, so expectations on its whole content need it to be empty when the
 * test begins.
 */
import { expect, test } from '@playwright/test';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { setClock } from '../core/clock.ts';
import { accountId, accountsOf } from '../figures/account.ts';
import { setBalance } from '../figures/balance-changes.ts';
import { takeIn } from '../money/intake.ts';
import { transaction } from '../records/money-transaction.ts';
import { start } from '../sample/test-steps.ts';
import { type Member, state } from '../state.ts';
import { raiseAlerts } from './spending-alerts.ts';

const checking = 'b10427-checking';

/** What a bank's news raise, by title. */
function titlesAfter(member: Member, merchant: string, more: Partial<TransactionRecord> = {}): string[] {
  // Events are compared as objects, not by title, so a second alert with the same title still
  // counts as new.
  const before = new Set(member.events);
  // The list grows by one with each call, so repeated calls for one member get different ids, such
  // as news-50 and then news-51.
  const id = `news-${member.money.transactions.length}`;
  const fields = { id, transactionDatetime: '2026-12-21T12:00:00', amount: 12, accountId: checking, ...more };
  const one = transaction(merchant, fields);
  // The transaction is already in the member's list when the rules run, as well as being passed to
  // them.
  member.money.transactions.unshift(one);
  raiseAlerts(member, [one]);
  return member.events.filter((event) => !before.has(event)).map(({ title }) => title);
}

// A list with a single title also proves that the lesser rules stay silent: $1,900 at an unknown
// merchant must not raise "New merchant" as well. The last row differs from the second only in its
// date, seven weeks before the start.
for (const [what, merchant, more, titles] of [
  ['a known merchant', 'Greenleaf Market', {}, []],
  ['a merchant for the first time', 'Corner Bakery', {}, ['New merchant']],
  ['much money at an unknown merchant', 'Quick Gadgets', { amount: 1_900 }, ['Suspicious transaction']],
  ['much more than before', 'Greenleaf Market', { amount: 900 }, ['Large purchase']],
  ['a fee', 'Harbor Bank', { userSubcategoryId: 2_000_013_001 }, ['Bank fee']],
  ['income', 'Fieldstone Studio', { income: true }, ['Income']],
  ['the past of an account', 'Corner Bakery', { transactionDatetime: '2026-11-02T12:00:00' }, []],
] as const)
  test(`an alert is raised by the most serious of the rules: ${what}`, () =>
    expect(titlesAfter(start('2026-12-21'), merchant, more)).toEqual(titles));

test('the first transactions of a bank show which merchants the member has paid before', () => {
  const member = start('2026-12-21');
  const arrived = ['2026-12-21', '2026-11-21'].map((day) =>
    transaction('Corner Bakery', { id: day, transactionDatetime: `${day}T12:00:00`, amount: 12, accountId: checking }),
  );
  // Both payments are in the list before the rules run once for the pair. Two calls of titlesAfter
  // would hand them over one by one, and the first would look like a new merchant.
  member.money.transactions.unshift(...arrived);
  raiseAlerts(member, arrived);
  expect(member.events.filter(({ description }) => description.includes('Corner Bakery'))).toEqual([]);
});

test('a rule that is off or paused raises nothing, and a low balance is reported once until it has recovered', () => {
  const member = start('2026-12-21');
  const { chkgRule } = member.alertRules.NEW_MERCHANT_ALERT;
  // The pause ends at the midnight after the start day, so it still covers the payment below.
  if (chkgRule) chkgRule.dateSnoozeUntil = '2026-12-22T00:00:00.000';
  expect(titlesAfter(member, 'Corner Bakery')).toEqual([]);
  // Balances are set in cents. $400 is expected to be below the threshold and $900 above it.
  setBalance(member, checking, 40_000);
  expect(titlesAfter(member, 'Greenleaf Market')).toEqual(['Account balance']);
  expect(titlesAfter(member, 'Greenleaf Market')).toEqual([]);
  setBalance(member, checking, 90_000);
  expect(titlesAfter(member, 'Greenleaf Market')).toEqual([]);
  setBalance(member, checking, 40_000);
  expect(titlesAfter(member, 'Greenleaf Market')).toEqual(['Account balance']);
  const { chkgRule: balance } = member.alertRules.ACCOUNT_BALANCE_ALERT;
  // With a threshold of $350, the $400 that was already reported counts as recovered, so the fall
  // to $300 is reported again, though no transaction came in between.
  if (balance) balance.comparisonValue = 350;
  setBalance(member, checking, 30_000);
  expect(titlesAfter(member, 'Greenleaf Market')).toEqual(['Account balance']);
});

test('what is left on a card is only reported if its limit is known', () => {
  const member = start('2026-12-21');
  const card = accountsOf(member).find((account) => accountId(account) === 'b10427-1');
  if (!card) throw new Error('No card');
  card.creditLimit = '';
  expect(titlesAfter(member, 'Trattoria Lucia', { accountId: 'b10427-1' })).toEqual([]);
  // The limit is text with a dollar sign and a thousands separator, and has to be read as a
  // number.
  card.creditLimit = '$1,200.00';
  expect(titlesAfter(member, 'Trattoria Lucia', { accountId: 'b10427-1' })).toContain('Little left to spend');
});

test('another price is a change of a subscription only if the payment is a recurring one', () => {
  const member = start('2026-12-21');
  const { ccRule } = member.alertRules.SUBSCRIPTION_ALERT;
  if (ccRule) ccRule.isActive = true;
  // Both payments share amount, card and date, so the merchant alone decides. The recurring one
  // rises from $15.49 to $17.99.
  const more = { amount: 17.99, accountId: 'b10427-1' };
  expect(titlesAfter(member, 'Trattoria Lucia', more)).toEqual([]);
  expect(titlesAfter(member, 'Lantern Streaming', more)).toEqual(['Subscription change']);
  expect(member.events[0]?.description).toContain('You paid $17.99 to Lantern Streaming');
  expect(member.events[0]?.description).toContain('Before, it was $15.49.');
});

test('members are told by notification and by text, if they have chosen that', () => {
  const member = start('2026-12-21');
  titlesAfter(member, 'Fieldstone Studio', { income: true });
  // Income raises an event here too, but an event alone sends no message.
  expect(state.outbox).toEqual([]);
  const { chkgRule, svgRule } = member.alertRules.NEW_TRANSACTION_ALERT;
  for (const rule of [chkgRule, svgRule]) if (rule) Object.assign(rule, { isActive: true, enabledPush: true });
  member.notifications.enhancedSecurity = true;
  titlesAfter(member, 'Fieldstone Studio', { income: true });
  const text = '$12.00 from Fieldstone Studio came into Everyday Checking.';
  // The array must match in length and order, while its entries may have further fields.
  expect(state.outbox).toMatchObject([
    { kind: 'push', text },
    { kind: 'text', to: '2125550142', text },
  ]);
  const interest = { income: true, accountId: 'b10427-savings' };
  expect(titlesAfter(member, 'Interest', interest)).toEqual(['New transaction']);
});

test('notifications that are limited to a loan come with its payments', () => {
  const member = start('2026-12-21');
  const rules = member.alertRules.NEW_TRANSACTION_ALERT;
  if (rules.chkgRule) Object.assign(rules.chkgRule, { isActive: true, enabledPush: true });
  // Both payments below leave the same checking account. The second also names the loan as its
  // destination, which is what lets it through.
  rules.accountIds = ['b10427-5'];
  expect(titlesAfter(member, 'Greenleaf Market')).toEqual([]);
  expect(titlesAfter(member, 'Northway Auto Finance', { accountIdTo: 'b10427-5' })).toEqual(['New transaction']);
  expect(state.outbox).toMatchObject([{ kind: 'push', text: expect.stringContaining('to Northway Auto Finance') }]);
});

test('an account that was linked after the thresholds of the others were set follows the rule for its kind', () => {
  const member = start('2026-12-21');
  const { ACCOUNT_BALANCE_ALERT: rules } = member.alertRules;
  // The one entry is for a different account and has a threshold of 0. If it were applied to
  // checking, $400 would raise nothing.
  rules.accountRules = [{ accountId: 'another', isActive: true, comparisonValue: 0, enabledPush: false }];
  setBalance(member, checking, 40_000);
  expect(titlesAfter(member, 'Greenleaf Market')).toEqual(['Account balance']);
});

test('only the first of several equal checks is suspicious, though each has another number', () => {
  const member = start('2026-12-24');
  for (const [number, day] of [
    ['1042', '2027-01-04'],
    ['1043', '2027-02-03'],
  ] as const) {
    // The clock moves along with the checks, so each is three hours old when it arrives.
    setClock(`${day}T12:00:00`);
    const details = { id: number, transactionDatetime: `${day}T09:00:00`, amount: 1450, accountId: 'b10427-1' };
    const check = transaction(`Check ${number}`, { ...details, merchantName: `CHECK ${number}` });
    // The first check has to be taken in before the second arrives, 30 days later, or there would
    // be nothing to recognize it by.
    raiseAlerts(member, takeIn(member, 'bank', [check]));
  }
  const alerts = member.events.filter(({ description }) => description.includes('to Check'));
  expect(alerts.map(({ title }) => title)).toEqual(['Suspicious transaction']);
});
