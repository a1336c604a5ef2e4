/*
 * Lists the accounts that budget transactions can name, and changes how they are linked and
 * synced. `budgetAccounts` builds the list from the member's accounts together with their
 * transactions and investment activities, and the auto-complete call narrows that list to ids and
 * names. The other calls pass their input to the linking module, which does the work on the stored
 * accounts.
 */
import type { BudgetAccountRecord, Suggestions } from '../../contract/accounts.ts';
import { accountId, everyAccount, nameOf } from '../figures/account.ts';
import {
  addAccount,
  deleteTransactions,
  findAccount,
  forLinking,
  match,
  setType,
  syncStatus,
  unsync,
} from '../accounts/linking.ts';
import { on } from '../calls/registry.ts';
import type { Account } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { isByHand, isPlanned, recordsIn } from '../records/money-transaction.ts';

/** An account that payments can name, but that has no transactions of its own. */
function named(record: Account): BudgetAccountRecord {
  // A closed account is marked as closed even if it is a credit builder account, because
  // `dateClosed` is tested first.
  const open = record.isCreditBuilderReportAccount ? 'own' : 'reported';
  return {
    id: accountId(record),
    name: nameOf(record),
    qfLoanType: record.qfLoanType,
    isSynced: false,
    isLinked: false,
    isManual: false,
    connectLinkExpired: false,
    hasTransaction: false,
    lastUsed: null,
    only: record.dateClosed ? 'closed' : open,
  };
}

function budgetAccounts(member: Member): BudgetAccountRecord[] {
  // Both ends of a transfer count as use, so an account that only ever received transfers still
  // has transactions.
  const used = new Set(
    member.money.transactions.flatMap(({ accountId, accountIdTo, accountIdFrom }) => [
      accountId,
      accountIdTo,
      accountIdFrom,
    ]),
  );
  const invested = new Set(member.money.activities.map((activity) => activity.accountId));
  // Once a bank has reported what was entered, the two are one transaction, in the account that has paid.
  const entries = member.money.transactions.flatMap((transaction) =>
    recordsIn(transaction)
      .filter((record) => isByHand(record) && !isPlanned(transaction))
      .map(({ enteredAt, transactionDatetime }) => [transaction.accountId, enteredAt ?? transactionDatetime] as const),
  );
  // Entries are sorted from oldest to newest, and a Map keeps the last value of a repeated key. An
  // account with entries on 2024-01-05 and 2024-03-02 therefore gets 2024-03-02.
  const lastUsed = new Map(entries.toSorted(([, a = ''], [, b = '']) => a.localeCompare(b)));
  return everyAccount(member).map((record): BudgetAccountRecord => {
    const link = record.tradeLineUserData.financialAccountUserData;
    // An account without a link has no budgeting data to show, and a closed one is listed the same
    // way even if it has a link.
    if (!link || record.dateClosed) return named(record);
    // The source alone decides this, so exactly one of `isLinked` and `isManual` is true below.
    const linked = link.source === 'Finicity';
    return {
      id: link.budgetingId,
      name: nameOf(record),
      qfLoanType: link.qfLoanType,
      isSynced: link.synced,
      isLinked: linked,
      isManual: !linked,
      connectLinkExpired: link.connectLinkExpired,
      hasTransaction: used.has(link.budgetingId),
      hasInvestmentTransaction: invested.has(link.budgetingId),
      lastUsed: lastUsed.get(link.budgetingId) ?? null,
    };
  });
}

on('GET budgeting/accounts/ac', 'viewer', ({ member }) => budgetAccounts(member));

on('GET budgeting/accounts/auto-complete', 'viewer', ({ member }): Suggestions => {
  // The two names together form the key, so a pair appears once however many transactions share
  // it. Merchants with the same display name but different original names stay separate.
  const merchants = new Map(
    member.money.transactions.map(({ userDisplayMerchantName, qfDisplayMerchantName }) => [
      `${userDisplayMerchantName}\n${qfDisplayMerchantName}`,
      { userDisplayMerchantName, qfDisplayMerchantName },
    ]),
  );
  // Accounts with an `only` mark, which come from `named`, are not suggested.
  return {
    accounts: budgetAccounts(member).flatMap(({ id, name, only }) => (only ? [] : { id, name })),
    merchants: [...merchants.values()],
  };
});

on('POST budgeting/accounts', 'editor', ({ member, data }) => {
  const { budgetingId = '', qfLoanType, accountName } = addAccount(member, data);
  return { id: budgetingId, qfLoanType, name: accountName };
});

on('GET budgeting/accounts/sync-status', 'viewer', ({ member }) => syncStatus(member));

on('GET budgeting/accounts/tradelines-for-linking', 'viewer', ({ member, data }) =>
  forLinking(member, { only: data.budgetingId }),
);

// `void` drops the result, so the call answers without data.
on('POST budgeting/accounts/matches', 'editor', ({ member, data }) => void match(member, data.matches));

on('POST budgeting/accounts/account-user-data', 'editor', ({ member, data }) => {
  setType(member, data.id, data.qfLoanType);
});

on('POST budgeting/accounts/:id/unsync', 'editor', ({ member, params }) => void unsync(member, params.id));

on('POST budgeting/accounts/:id/transaction-sync', 'editor', ({ member, params, data }) => {
  // `findAccount` gives a pair, of which only the link is needed. It is changed in place below.
  const [, link] = findAccount(member, params.id);
  // The stored flag is the opposite of the sent one: turning transactions off leaves the balance
  // only.
  link.balanceOnly = !data.sync;
  // Earlier transactions stay unless their deletion is asked for as well.
  if (data.delete) deleteTransactions(member, params.id);
});

// Removes the transactions but leaves `balanceOnly` as it is, unlike the call above.
on('DELETE budgeting/accounts/:id/transactions', 'editor', ({ member, params }) => {
  deleteTransactions(member, params.id);
});
