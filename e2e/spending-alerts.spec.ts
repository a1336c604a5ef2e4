import { expect, test as plain } from '@playwright/test';
import type { TransactionRecord } from '../contract/transactions.ts';
import { setClock } from '../service/core/clock.ts';
import { reset } from '../service/sample/reset.ts';
import { type Member, state } from '../service/state.ts';
import { raiseAlerts } from '../service/credit/spending-alerts.ts';
import { accountId, accountsOf } from '../service/figures/account.ts';
import { setBalance } from '../service/figures/balance-changes.ts';
import { transaction } from '../service/records/money-transaction.ts';
import { signIn, test } from './sample.ts';

const checking = 'b10427-checking';

function begin(): Member {
  setClock('2026-12-21T15:00:00Z');
  reset();
  const [member] = state.members;
  if (!member) throw new Error('No member');
  return member;
}

/** What a bank's news raise, by title. */
function titlesAfter(member: Member, merchant: string, more: Partial<TransactionRecord> = {}): string[] {
  const before = new Set(member.events);
  const id = `news-${member.money.transactions.length}`;
  const fields = { id, transactionDatetime: '2026-12-21T12:00:00', amount: 12, accountId: checking, ...more };
  const one = transaction(merchant, fields);
  member.money.transactions.unshift(one);
  raiseAlerts(member, [one]);
  return member.events.filter((event) => !before.has(event)).map(({ title }) => title);
}

for (const [what, merchant, more, titles] of [
  ['a known merchant', 'Greenleaf Market', {}, []],
  ['a merchant for the first time', 'Corner Bakery', {}, ['New merchant']],
  ['much money at an unknown merchant', 'Quick Gadgets', { amount: 1_900 }, ['Suspicious transaction']],
  ['much more than before', 'Greenleaf Market', { amount: 900 }, ['Large purchase']],
  ['a fee', 'Harbor Bank', { userSubcategoryId: 2_000_013_001 }, ['Bank fee']],
  ['income', 'Fieldstone Studio', { income: true }, ['Income']],
  ['the past of an account', 'Corner Bakery', { transactionDatetime: '2026-11-02T12:00:00' }, []],
] as const)
  plain(`an alert is raised by the most serious of the rules: ${what}`, () =>
    expect(titlesAfter(begin(), merchant, more)).toEqual(titles),
  );

plain('the first transactions of a bank show which merchants the member has paid before', () => {
  const member = begin();
  const arrived = ['2026-12-21', '2026-11-21'].map((day) =>
    transaction('Corner Bakery', { id: day, transactionDatetime: `${day}T12:00:00`, amount: 12, accountId: checking }),
  );
  member.money.transactions.unshift(...arrived);
  raiseAlerts(member, arrived);
  expect(member.events.filter(({ description }) => description.includes('Corner Bakery'))).toEqual([]);
});

plain('a rule that is off or paused raises nothing, and a low balance is reported once until it has recovered', () => {
  const member = begin();
  const { chkgRule } = member.alertRules.NEW_MERCHANT_ALERT;
  if (chkgRule) chkgRule.dateSnoozeUntil = '2026-12-22T00:00:00.000';
  expect(titlesAfter(member, 'Corner Bakery')).toEqual([]);
  setBalance(member, checking, 40_000);
  expect(titlesAfter(member, 'Greenleaf Market')).toEqual(['Account balance']);
  expect(titlesAfter(member, 'Greenleaf Market')).toEqual([]);
  setBalance(member, checking, 90_000);
  expect(titlesAfter(member, 'Greenleaf Market')).toEqual([]);
  setBalance(member, checking, 40_000);
  expect(titlesAfter(member, 'Greenleaf Market')).toEqual(['Account balance']);
  const { chkgRule: balance } = member.alertRules.ACCOUNT_BALANCE_ALERT;
  if (balance) balance.comparisonValue = 350;
  setBalance(member, checking, 30_000);
  expect(titlesAfter(member, 'Greenleaf Market')).toEqual(['Account balance']);
});

plain('what is left on a card is only reported if its limit is known', () => {
  const member = begin();
  const card = accountsOf(member).find((account) => accountId(account) === 'b10427-1');
  if (!card) throw new Error('No card');
  card.creditLimit = '';
  expect(titlesAfter(member, 'Trattoria Lucia', { accountId: 'b10427-1' })).toEqual([]);
  card.creditLimit = '$1,200.00';
  expect(titlesAfter(member, 'Trattoria Lucia', { accountId: 'b10427-1' })).toContain('Little left to spend');
});

plain('another price is a change of a subscription only if the payment is a recurring one', () => {
  const member = begin();
  const { ccRule } = member.alertRules.SUBSCRIPTION_ALERT;
  if (ccRule) ccRule.isActive = true;
  const more = { amount: 17.99, accountId: 'b10427-1' };
  expect(titlesAfter(member, 'Trattoria Lucia', more)).toEqual([]);
  expect(titlesAfter(member, 'Lantern Streaming', more)).toEqual(['Subscription change']);
  expect(member.events[0]?.description).toContain('You paid $17.99 to Lantern Streaming');
  expect(member.events[0]?.description).toContain('Before, it was $15.49.');
});

plain('members are told by notification and by text, if they have chosen that', () => {
  const member = begin();
  titlesAfter(member, 'Fieldstone Studio', { income: true });
  expect(state.outbox).toEqual([]);
  const { chkgRule, svgRule } = member.alertRules.NEW_TRANSACTION_ALERT;
  for (const rule of [chkgRule, svgRule]) if (rule) Object.assign(rule, { isActive: true, enabledPush: true });
  member.notifications.enhancedSecurity = true;
  titlesAfter(member, 'Fieldstone Studio', { income: true });
  const text = '$12.00 from Fieldstone Studio came into Everyday Checking.';
  expect(state.outbox).toMatchObject([
    { kind: 'push', text },
    { kind: 'text', to: '2125550142', text },
  ]);
  const interest = { income: true, accountId: 'b10427-savings' };
  expect(titlesAfter(member, 'Interest', interest)).toEqual(['New transaction']);
});

plain('notifications that are limited to a loan come with its payments', () => {
  const member = begin();
  const rules = member.alertRules.NEW_TRANSACTION_ALERT;
  if (rules.chkgRule) Object.assign(rules.chkgRule, { isActive: true, enabledPush: true });
  rules.accountIds = ['b10427-5'];
  expect(titlesAfter(member, 'Greenleaf Market')).toEqual([]);
  expect(titlesAfter(member, 'Northway Auto Finance', { accountIdTo: 'b10427-5' })).toEqual(['New transaction']);
  expect(state.outbox).toMatchObject([{ kind: 'push', text: expect.stringContaining('to Northway Auto Finance') }]);
});

plain('an account that was linked after the thresholds of the others were set follows the rule for its kind', () => {
  const member = begin();
  const { ACCOUNT_BALANCE_ALERT: rules } = member.alertRules;
  rules.accountRules = [{ accountId: 'another', isActive: true, comparisonValue: 0, enabledPush: false }];
  setBalance(member, checking, 40_000);
  expect(titlesAfter(member, 'Greenleaf Market')).toEqual(['Account balance']);
});

test('what a bank reports brings alerts into the timeline and into identity protection', async ({ page, sample }) => {
  await sample.clock({ now: '2026-12-24T12:00:00Z' });
  await sample.reset({});
  await page.goto('/');
  await signIn(page);
  await sample.clock({ now: '2027-01-06T12:00:00Z' });
  await page.goto('/timeline?alerts=spending');
  await expect(page.getByRole('main')).toContainText('$2,425.00 from Fieldstone Studio came into Everyday Checking.');
  await page.goto('/identity-protection');
  await expect(page.getByRole('button', { name: 'Unconfirmed alerts 1' })).toBeVisible();
});
