/*
 * Lets members turn on the reporting of their bills, add bills by hand and look at one with its
 * payments. The stored bills are in `creditBuilder.bills`, and their `periods` tell when they were
 * reported, the newest first. `EnableReporting` records the consent that `AddBill` requires and
 * opens a period, and `DisableReporting` withdraws the consent and ends the open periods. The
 * groups that members see are worked out from the stored bills at each request.
 */
import { dayFromNow, showDay } from '../core/clock.ts';
import { dayOf } from '../figures/spending.ts';
import { refuse } from '../core/errors.ts';
import { on } from '../calls/registry.ts';
import {
  candidates,
  checkingAccounts,
  eligibleBills,
  findBill,
  hasMortgage,
  idOf,
  isCurrent,
  isSettled,
  merchantOf,
  otherBills,
  paymentsTo,
  reportedOf,
  reportingGroups,
} from '../credit/reported-bills.ts';
import type { StoredBill } from '../seed/credit-builder.ts';
import type { Member } from '../state.ts';
import { hasFeature } from '../figures/plan.ts';

on('GET creditaccount/reporting', 'viewer', ({ member }) => ({
  ...reportingGroups(member),
  synced_checking_accounts: checkingAccounts(member),
  other_bills: otherBills(member),
  consented: member.creditBuilder.consented,
}));

/** Refuses members on the free plan. */
function checkPlan(member: Member): void {
  if (!hasFeature(member, 'credit-builder')) refuse('Credit Builder comes with Quillfin Premium.');
}

/** Saves a bill. It replaces an earlier one with the same id, for example one that is no longer reported. */
function keep({ creditBuilder }: Member, bill: StoredBill): void {
  // The saved bill moves to the end of the list, also when it replaces one further up.
  creditBuilder.bills = [...creditBuilder.bills.filter(({ id }) => id !== bill.id), bill];
}

on('POST creditaccount/EnableReporting', 'owner', ({ member, data: { account = 'all' } }) => {
  checkPlan(member);
  const bills = eligibleBills(member).filter(({ id }) => account === 'all' || id === account);
  // Only a bill that was asked for by id has to be there. With `all`, an empty list is fine: the
  // member still consents and 0 is returned.
  if (account !== 'all' && !bills.length) refuse('This bill can’t be reported anymore.');
  member.creditBuilder.consented = true;
  // Adds a period without an end in front and keeps the earlier ones, so that payments from those
  // still count.
  for (const bill of bills) keep(member, { ...bill, periods: [{ since: dayFromNow(0) }, ...bill.periods] });
  return { enabled: bills.length };
});

on('POST creditaccount/DisableReporting', 'owner', ({ member: { creditBuilder } }) => {
  creditBuilder.consented = false;
  // `until` comes before the spread, so a period that already has an end keeps it, and only an
  // open one ends today.
  creditBuilder.bills = creditBuilder.bills
    // Bills that weren't reported yet are removed.
    .filter(({ periods }) => periods.length)
    .map((bill) => ({
      ...bill,
      state: 'previous',
      periods: bill.periods.map((period) => ({ until: dayFromNow(0), ...period })),
    }));
});

on('GET creditaccount/bill-candidates', 'viewer', ({ member }) => ({
  results: candidates(member),
  has_mortgage: hasMortgage(member),
  consented: member.creditBuilder.consented,
}));

on('POST creditaccount/AddBill', 'owner', ({ member, data: { accountType, candidate, document } }) => {
  checkPlan(member);
  if (!member.creditBuilder.consented) refuse('Please enable Credit Builder first.');
  const merchant = merchantOf(member, candidate);
  if (!merchant) refuse('Choose a payment.');
  if (accountType === 'RENT' && hasMortgage(member))
    refuse('Rent can’t be reported while you have an active mortgage.');
  const id = idOf(merchant);
  const before = member.creditBuilder.bills.find((bill) => bill.id === id);
  // A bill that isn't settled may be sent in again and then replaces the earlier request.
  if (before && isSettled(before)) refuse('This bill has already been added.');
  // Bills other than rent need no proof. A rent has to be among the candidates that qualify as
  // one, or the member has to attach a document.
  const looks_right =
    accountType !== 'RENT' || candidates(member).some((candidate) => candidate.id === id && candidate.eligibleForRent);
  if (!looks_right && !document) refuse('Please attach your lease.');
  // Takes over what was reported before, because `keep` drops the earlier bill with this id.
  const { periods = [], reported } = before ?? {};
  keep(member, { id, merchant, kind: accountType, state: 'pending', asked: dayFromNow(0), periods, reported });
  return { id };
});

on('GET creditaccount/bills/:id', 'viewer', ({ member, params }) => {
  const { stored, bill } = findBill(member, params.id) ?? refuse('This bill doesn’t exist.');
  const payments = paymentsTo(member, stored.merchant);
  // A bill without periods hasn't been reported yet. It shows all payments to the merchant, the
  // others only those that were reported.
  const reported = stored.periods.length > 0;
  const shown = reported ? reportedOf(stored, payments) : payments;
  return {
    bill,
    reported,
    ended: !isCurrent(member, stored),
    transactions: shown.map((transaction) => ({
      id: transaction.id,
      name: transaction.userDisplayMerchantName,
      date: showDay(dayOf(transaction)),
      amount: transaction.amount,
    })),
  };
});
