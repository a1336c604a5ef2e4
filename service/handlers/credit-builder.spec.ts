/*
 * Follows a sample member's credit account through closing, reopening and paying, with the clock
 * moved by `goTo` in between. The tests look at what the rest of the app shows afterwards: the
 * debt graph, the bank transactions and the message of a refused request.
 */
import { expect, test } from '@playwright/test';
import { goTo, start } from '../sample/test-steps.ts';
import { seedBilling } from '../seed/billing.ts';
import { askAs } from './ask-as.ts';
import './index.ts';

test('what was owed on a credit account stays in the past when it is closed, and when the next one is opened', () => {
  const member = start('2026-12-24');
  const ask = askAs(member);
  goTo(member, '2027-02-20');
  // Read just before the account closes, as the history that both later steps have to leave alone.
  const debts = ask('get-debt-graph');
  ask('POST creditaccount/CloseAccount');
  expect(ask('get-debt-graph')).toEqual(debts);

  // The order matters: each of these requests is refused until the ones before it are done.
  ask('POST creditaccount/ConfirmInfo');
  ask('POST creditaccount/StoreUserAgreement');
  const [checking] = ask('GET creditaccount/opening').accounts;
  ask('POST creditaccount/ChooseAccount', { financialAccountId: checking?.id ?? '' });
  ask('POST creditaccount/StorePaymentInfo', { autopayOptIn: true });
  expect(ask('GET creditaccount/main-page').creditAccountMainPageData).not.toBeNull();
  expect(ask('get-debt-graph')).toEqual(debts);
});

test('the bank also reports payments to a credit account that was closed while updates were paused', () => {
  const member = start('2026-12-24');
  const ask = askAs(member);
  // On the Basic plan while two months pass, so that the account is closed before the updates
  // resume.
  member.billing = seedBilling(member, 'QUILLFIN_BASIC');
  goTo(member, '2027-02-20');
  ask('POST creditaccount/CloseAccount');
  member.billing = seedBilling(member, 'QUILLFIN_PREMIUM');
  goTo(member, '2027-02-21');
  ask('GET creditaccount/main-page');
  // Picks the payments to the credit account by the name that the bank gives them.
  const paid = member.money.transactions.filter(({ merchantName }) => merchantName.startsWith('QUILLFIN CREDIT'));
  expect(paid.map(({ amount }) => amount)).toEqual([16.99, 25]);
});

test('a payment can’t be enabled again if autopay pays everything before its day', () => {
  const member = start('2026-12-24');
  const ask = askAs(member);
  goTo(member, '2027-01-11');
  ask('POST creditaccount/SchedulePayment', { amountCents: 1_699, payOnDate: '2027-02-10', requestId: 'later' });
  ask('POST creditaccount/CancelScheduledPayment', { schedPaymentPublicId: 'later' });
  goTo(member, '2027-01-20');
  // A refusal comes back as an answer with a `message`. This text is from `schedule`, so the
  // payment had already passed the check against the balance.
  const enabled = ask('POST creditaccount/EnableScheduledPayment', { schedPaymentPublicId: 'later' });
  expect(enabled.message).toMatch('Autopay pays');
});
