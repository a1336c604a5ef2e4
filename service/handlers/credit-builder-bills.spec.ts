/*
 * Runs the bill handlers against a sample member at a fixed date and checks in which group of `GET
 * creditaccount/reporting` each bill ends up. A test calls `start` to set up the member, sends its
 * requests through `askAs`, and moves the clock with `goTo`. Several tests edit the member's
 * transactions directly between two requests, so the later answer shows how the groups react to
 * other payments. The bare import of `index.ts` is there for its side effects.
 */
import { expect, test } from '@playwright/test';
import type { BillAccount } from '../../contract/credit-builder.ts';
import { change } from '../money/transactions.ts';
import { idOf } from '../credit/reported-bills.ts';
import { firstCategories, roles } from '../records/money-categories.ts';
import { goTo, start } from '../sample/test-steps.ts';
import { askAs, memberNamed } from './ask-as.ts';
import './index.ts';

test('bills that are reported again keep their earlier payments, but not those from the time in between', () => {
  const member = start('2026-12-24', ['renter']);
  const ask = askAs(member);
  const rent = ask('GET creditaccount/bill-candidates').results.find(
    ({ description }) => description === 'Riverside Apartments',
  );
  ask('POST creditaccount/AddBill', { requestId: '', accountType: 'RENT', candidate: rent?.id ?? '' });
  // Maps the id of a reported bill to its number of on-time payments. Comparing the whole object
  // with `toEqual` therefore also checks which bills are enabled, and an empty object means that
  // none is.
  const counts = () => {
    const { enabledAccounts } = ask('GET creditaccount/reporting');
    return Object.fromEntries(enabledAccounts.map((bill) => [bill.id, bill.totalOnTimePayments]));
  };

  goTo(member, '2027-03-20');
  expect(counts()).toEqual({ 'lakeline-power': 10, 'albany-water': 8, 'riverside-apartments': 3 });
  // Ends the reporting period on March 20. It starts again on May 20, so the payments in between
  // belong to no period.
  ask('POST creditaccount/DisableReporting');
  goTo(member, '2027-05-20');
  expect(counts()).toEqual({});
  // Rent is offered again as soon as no rent is being reported.
  expect(ask('GET creditaccount/reporting').other_bills).toContain('rent');
  // Without an `account` in the data, all eligible bills are enabled again, the rent included.
  ask('POST creditaccount/EnableReporting', {});
  goTo(member, '2027-06-20');
  // Three months have passed since the first count, but each bill gains only one payment, such as
  // 3 to 4 for the rent, because two of those months were paused.
  expect(counts()).toMatchObject({ 'lakeline-power': 11, 'albany-water': 9, 'riverside-apartments': 4 });
});

test('the credit report lists the months in which bills were paid, also once they are no longer reported', () => {
  const member = start('2026-12-24');
  const ask = askAs(member);
  // Pairs the first month of a bill with the length of its payment history, the two values that
  // the expectation below is built from.
  const months = () => ask('get-report').bills.map((bill) => [bill.payStatusStartDate, bill.payStatusHistory.length]);
  const [power, water] = ask('GET creditaccount/reporting').enabledAccounts;
  // Taken while the bills are still enabled. The on-time count of each bill has to equal the
  // number of months in its history.
  const before = [
    ['2026-12-01', power?.totalOnTimePayments],
    ['2026-12-01', water?.totalOnTimePayments],
  ];
  expect(months()).toEqual(before);
  ask('POST creditaccount/DisableReporting');
  // Two more months of payments may not lengthen the history, because reporting has ended.
  goTo(member, '2027-02-20');
  expect(months()).toEqual(before);
});

test('members who no longer pay their old rent can add the new one', () => {
  const member = start('2026-12-24', ['renter']);
  const ask = askAs(member);
  const candidate = 'riverside-apartments';
  ask('POST creditaccount/AddBill', { requestId: '', accountType: 'RENT', candidate });
  goTo(member, '2027-03-20');
  // While a rent is being reported, the member isn't offered to add another.
  expect(ask('GET creditaccount/reporting').other_bills).not.toContain('rent');
  // The member has moved at the end of January.
  member.money.transactions = member.money.transactions.filter(
    ({ qfDisplayMerchantName, transactionDatetime }) =>
      qfDisplayMerchantName !== 'Riverside Apartments' || transactionDatetime < '2027-02',
  );
  // The groups follow from the transactions at the time of the call. With the payments since
  // February gone, the rent has moved to the previous bills without a request to disable it.
  const { other_bills, previouslyReportedAccounts } = ask('GET creditaccount/reporting');
  expect(other_bills).toContain('rent');
  expect(previouslyReportedAccounts.map(({ id }) => id)).toEqual([candidate]);
  // Nothing can be reported of it anymore.
  ask('POST creditaccount/DisableReporting');
  // A disabled bill could normally be enabled again, but this one has no recent payments left.
  const { eligible_accounts } = ask('GET creditaccount/reporting');
  expect(eligible_accounts.map(({ id }) => id)).not.toContain(candidate);
});

test('a fee that was paid to the landlord doesn’t rule out the rent', () => {
  const member = start('2026-12-24', ['renter']);
  // `findLast` returns the stored payment itself, so assigning to it changes the member's data.
  // Only this one payment becomes 45, the other rent payments keep their amount.
  const fee = member.money.transactions.findLast((payment) => payment.qfDisplayMerchantName === 'Riverside Apartments');
  Object.assign(fee ?? {}, { amount: 45 });
  const { results } = askAs(member)('GET creditaccount/bill-candidates');
  expect(results.filter((bill) => bill.eligibleForRent).map(({ id }) => id)).toContain('riverside-apartments');
});

test('a low rent is reported with a lease, but groceries aren’t', () => {
  const member = start('2026-12-24', ['renter']);
  const ask = askAs(member);
  // Lowers all rent payments, unlike the single fee in the test above, so that no payment of a
  // usual size is left.
  for (const payment of member.money.transactions)
    if (payment.qfDisplayMerchantName === 'Riverside Apartments') payment.amount = 250;
  // The attached document gets both requests past the check in `AddBill`. Which of them is
  // reported is decided later.
  for (const candidate of ['riverside-apartments', 'greenleaf-market'])
    ask('POST creditaccount/AddBill', { requestId: candidate, accountType: 'RENT', candidate, document: 'lease.pdf' });
  // `AddBill` saves bills as pending with today as the day of the request, so the outcome only
  // shows after the clock has moved on.
  goTo(member, '2026-12-26');
  const { enabledAccounts, on_hold_accounts } = ask('GET creditaccount/reporting');
  expect(enabledAccounts.at(-1)?.id).toBe('riverside-apartments');
  expect(on_hold_accounts.map(({ id }) => id)).toEqual(['greenleaf-market']);
});

// A row holds the words for the title, the id of the bill, the category its payments get, the type
// the member chooses and the expected group. `as const` keeps the group a literal type, so that it
// can index the answer.
for (const [what, candidate, category, accountType, group] of [
  ['a gas bill', 'albany-water', 'Gas', 'GAS', 'enabledAccounts'],
  ['gas for the car', 'greenleaf-market', 'Gas', 'GAS', 'on_hold_accounts'],
  ['a bill without a category', 'albany-water', 'Uncategorized', 'WATER', 'enabledAccounts'],
  ['rent that the bank calls a transfer', 'riverside-apartments', 'Transfers', 'RENT', 'enabledAccounts'],
] as const)
  test(`${what} is ${group === 'on_hold_accounts' ? 'not ' : ''}reported once the member has added it`, () => {
    // Only sets up the sample data. The test uses another member than the one that `start`
    // returns.
    start('2026-12-24', ['paid', 'renter']);
    const member = memberNamed('sharer');
    const ask = askAs(member);
    const userSubcategoryId = firstCategories.get(category) ?? 0;
    for (const payment of member.money.transactions)
      if (idOf(payment.qfDisplayMerchantName) === candidate) {
        // Sets the category on the payment itself and also as the member's own choice, so that
        // both agree.
        payment.qfDisplaySubcategoryId = userSubcategoryId;
        change(member, payment.id, { userSubcategoryId });
      }
    // `AddBill` refuses members who haven't consented, so this request has to come first.
    ask('POST creditaccount/EnableReporting', {});
    ask('POST creditaccount/AddBill', { requestId: '', accountType, candidate });
    goTo(member, '2026-12-26');
    expect(ask('GET creditaccount/reporting')[group].map(({ id }) => id)).toContain(candidate);
  });

test('bills are also found in a category of the member’s own, and can be added from there', () => {
  start('2026-12-24', ['paid']);
  const member = memberNamed('sharer');
  const ask = askAs(member);
  // Asks anew at each call, so the same helper serves before and after the categories change.
  const found = () => ask('GET creditaccount/reporting').eligible_accounts.map(({ id }) => id);
  const before = found();
  ask('POST budget/add-category', { requestId: '', userCategoryName: 'Utilities', yearMonth: '2026-12', amount: 0 });
  // Relies on the new category being added at the end of the list.
  const { userCategoryId: own = 0 } = member.money.categories.at(-1) ?? {};
  // `before` was read earlier on purpose: the list of bills to move may not change while their
  // payments are being moved.
  for (const payment of member.money.transactions)
    if (before.includes(idOf(payment.qfDisplayMerchantName))) change(member, payment.id, { userSubcategoryId: own });
  expect(found()).toEqual(before);

  // Without our category, nothing says what kind of bill it is.
  const id = String(firstCategories.get('Water'));
  // The data names the category that takes over, and the last argument fills `:id` in the path
  // with the category to delete.
  ask('POST budgeting/categories/delete/:id', { mappedCategoryId: own }, { id });
  expect(found()).toEqual(before.filter((bill) => bill !== 'albany-water'));
  ask('POST creditaccount/EnableReporting', {});
  // The member names the type here, which makes up for the category that is gone.
  ask('POST creditaccount/AddBill', { requestId: '', accountType: 'WATER', candidate: 'albany-water' });
  goTo(member, '2026-12-26');
  expect(ask('GET creditaccount/reporting').enabledAccounts.map(({ id }) => id)).toContain('albany-water');
});

test('a bill is still reported after the member has renamed its merchant', () => {
  const ask = askAs(start('2026-12-24'));
  const before = ask('GET creditaccount/reporting').enabledAccounts;
  // Takes the name under which the first reported bill is shown now, because the update finds the
  // merchant by it.
  const [userDisplayMerchantName] = before[0]?.qfDisplayMerchantNames ?? [];
  ask('POST budgetingsearch/merchant-details/update', { userDisplayMerchantName, name: 'Electric bill' });
  // Compares the whole bills, so neither the id nor the shown names may follow the new name.
  expect(ask('GET creditaccount/reporting').enabledAccounts).toEqual(before);
});

for (const [what, call] of [
  ['stops syncing', 'POST budgeting/accounts/:id/unsync'],
  ['is deleted', 'DELETE budgeting/accounts/:id'],
] as const)
  test(`payments that were reported still count when the account that made them ${what}`, () => {
    const ask = askAs(start('2026-12-24'));
    // Leaves out the other fields, because only the id and the count have to survive the move to
    // the previous bills.
    const counts = (bills: BillAccount[]) => bills.map(({ id, totalOnTimePayments }) => [id, totalOnTimePayments]);
    const { enabledAccounts: before } = ask('GET creditaccount/reporting');
    ask(call, {}, { id: before[0]?.financialAccountId ?? '' });
    expect(counts(ask('GET creditaccount/reporting').previouslyReportedAccounts)).toEqual(counts(before));
  });

test('payments in the credit report stay reported, also if the member calls them transfers later', () => {
  const member = start('2026-12-24');
  const ask = askAs(member);
  goTo(member, '2027-01-02');
  const { id, totalOnTimePayments } = ask('GET creditaccount/reporting').enabledAccounts[0] ?? {};
  // Changes all payments to the merchant, so none is left that still counts as a bill payment.
  for (const payment of member.money.transactions)
    if (payment.qfDisplayMerchantName === 'Lakeline Power')
      change(member, payment.id, { userSubcategoryId: roles.transfer });
  // The bill is no longer enabled, but it keeps the id and the count that it had before the
  // change.
  const [before] = ask('GET creditaccount/reporting').previouslyReportedAccounts;
  expect(before).toMatchObject({ id, totalOnTimePayments });
});
