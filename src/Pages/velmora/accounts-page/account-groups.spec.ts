/*
 * Checks how accounts are sorted into groups, how their balances add up and how the payment status
 * reads. Small builders make partial records and cast them, so they hold little more than the
 * fields that a test needs.
 */
import { expect, it } from 'vitest';
import type { BureauReport, TradelineRecord } from '../../../../contract/report.ts';
import { paymentStatus } from './account-facts';
import { groupAccounts, needsAttention } from './account-groups';

/**
 * `more` is spread last and replaces whole fields: passing `tradeLineUserData` drops the empty
 * default instead of merging with it.
 */
const account = (Key: string, balance: number, more: object = {}) =>
  ({ Key, currentBalance: balance, tradeLineUserData: {}, payStatus: '', ...more }) as TradelineRecord;
const linked = (budgetingBalance: number, connectLinkExpired = false) => ({
  tradeLineUserData: { financialAccountUserData: { budgetingBalance, connectLinkExpired, synced: true } },
});
const report = (accounts: object) =>
  ({ accounts: { tradelines: { opened: {} }, other: {}, ...accounts } }) as BureauReport;

// The linked balance wins over `currentBalance`: the first card counts as 0.1, not 9. That makes
// 10 + 20 = 30 cents, whereas adding 0.1 and 0.2 as dollars would give 0.30000000000000004.
it('adds up balances in whole cents, and groups debts outside the credit report separately', () => {
  const groups = groupAccounts(
    report({
      tradelines: { opened: { 'credit-card': [account('credit-card', 9, linked(0.1)), account('credit-card', 0.2)] } },
      other: { 'credit-card': [account('credit-card', 5, linked(5, true))], bank: [account('bank', 7)] },
    }),
  );
  expect(groups.credit).toMatchObject([{ name: 'Credit Cards', balance: 30, reported: true }]);
  expect(groups.other).toMatchObject([{ name: 'Other Accounts', balance: 500, reported: false }]);
  expect(groups.bank).toMatchObject([{ balance: 700 }]);
  expect(needsAttention(groups)).toEqual(groups.other[0]?.accounts);
});

// An explicit `skipForDebtPayoff: false` makes an authorized user's card count as the member's
// own. So 1 + 2 dollars give 300 cents, and the card without that flag stays apart with 900.
it('keeps somebody else’s card out of the total of cards, unless the member pays it', () => {
  const responsibility = 'Authorized User';
  const paid = account('credit-card', 2, { responsibility, tradeLineUserData: { skipForDebtPayoff: false } });
  const cards = [account('credit-card', 1), account('credit-card', 9, { responsibility }), paid];
  const { credit } = groupAccounts(report({ tradelines: { opened: { 'credit-card': cards } } }));
  expect(credit.map(({ name, balance }) => [name, balance])).toEqual([
    ['Credit Cards', 300],
    ['Authorized-User Accounts', 900],
  ]);
});

it('shows an empty group for cash only', () => {
  const { cash, ...rest } = groupAccounts(report({}));
  expect(cash).toMatchObject([{ name: 'Cash in Hand', balance: 0, accounts: [] }]);
  expect(Object.values(rest).flat()).toEqual([]);
});

// The columns are the status, the collection type, the expected text and whether it is late. A
// collection type replaces the text, but `late` still depends on the status alone.
it.each([
  ['', undefined, 'On-Time', false],
  ['On-Time', undefined, 'On-Time', false],
  ['Late 30 Days', undefined, 'Late 30 Days', true],
  ['Late 90 Days', 'Medical', 'In Collections', true],
  ['Charged Off', undefined, 'Charged Off', false],
])('says of the status "%s" with the collection type %s: %s', (payStatus, collectionCreditType, text, late) => {
  expect(paymentStatus(account('unknown', 0, { payStatus, collectionCreditType }))).toEqual({ text, late });
});
