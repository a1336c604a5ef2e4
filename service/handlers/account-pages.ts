/*
 * Handles what a member does with one account: saving entered details, returning past values,
 * deleting it, asking the bank for an update, and reading or changing its bill. The handlers
 * register through on and change the member's records in place, so refusals come before the first
 * write. Deletion depends most on order: it first reads what the account was, then undoes what
 * ties its transactions to others, drops them, and finally joins, ends or forgets its balances.
 * Balances are kept in cents and converted at the edge of a call.
 */
import { isRevolving } from '../../contract/account.ts';
import type { QuillmarkRecord } from '../../contract/quillmark.ts';
import { billOf, changeBill, endBill, keepLastPayments, payBill } from '../money/bills.ts';
import { dropMistaken, findBills } from '../money/found-bills.ts';
import { dayFromNow, now } from '../core/clock.ts';
import { shiftMonths } from '../../contract/days.ts';
import { steps } from '../../contract/periods.ts';
import { centsOf } from '../core/cents.ts';
import { accountId, accountsOf, everyAccount, isDebt, isPaused } from '../figures/account.ts';
import {
  endBalances,
  enterBalance,
  forgetBalances,
  isJustAdded,
  joinBalances,
  setBalance,
} from '../figures/balance-changes.ts';
import { balance, knownDays, valuedDays, valueOf } from '../figures/balances.ts';
import { wasPaid } from '../figures/loan-payments.ts';
import { isThereTwice } from '../figures/replaced-accounts.ts';
import { keepBalances } from '../figures/unlinked.ts';
import { refuse } from '../core/errors.ts';
import { correctDebts } from '../accounts/debts.ts';
import { beginSync, findAccount, forgetInvestments, unlist } from '../accounts/linking.ts';
import { keep } from '../accounts/holding-changes.ts';
import { replaceAccount } from '../accounts/references.ts';
import { keepSavings, leaveAccount } from '../money/goal-transfers.ts';
import { leaveDebt } from '../money/goals.ts';
import { unmergeAll } from '../money/merges.ts';
import { leaveMoved, saysBank } from '../money/moved-money.ts';
import { leaveOtherSide } from '../money/transaction-groups.ts';
import { on } from '../calls/registry.ts';
import { keepReported } from '../credit/reported-bills.ts';
import { cashId } from '../seed/money.ts';
import type { Member } from '../state.ts';

on('POST budgeting/accounts/:id/user-data', 'editor', ({ member, params: { id }, data }) => {
  const [record, link] = findAccount(member, id);
  // eslint-disable-next-line no-restricted-properties -- what the member has entered
  const { accountName, budgetingBalance, userManualBalance = link.userManualBalance } = data;
  // Holdings matter only for the check on a typed balance: their sum is the value unless
  // userManualBalance is on, either from this call or from an earlier one.
  const has_holdings = member.money.holdings.some(({ accountId }) => accountId === id);
  if (accountName !== undefined && !accountName.trim()) refuse('Please enter a name.');
  // A loan that was closed because of a wrong balance goes on with the right one.
  if (budgetingBalance !== undefined && record.dateClosed && isRevolving(record))
    refuse('This account is closed, so nothing is owed on it.');
  // A paused link gets no updates from the bank, so a typed balance is accepted there even though
  // the account is synced.
  if (budgetingBalance !== undefined && link.synced && !isPaused(member, link))
    refuse('Your bank updates the balance of this account.');
  if (budgetingBalance !== undefined && has_holdings && !userManualBalance)
    refuse('The value of this account is the sum of its holdings.');
  if (accountName) record.tradeLineUserData.accountName = accountName.trim();
  if (userManualBalance !== undefined) link.userManualBalance = userManualBalance;
  if (budgetingBalance !== undefined) {
    enterBalance(member, record, centsOf(budgetingBalance));
    // Turning the manual balance off without sending a balance takes the other branch. Leaving
    // userManualBalance out does neither, because that branch looks at data and not at the default
    // taken from link.
    link.budgetingBalanceDate = now().getTime();
  } else if (data.userManualBalance === false) keep(member);
  if (data.annualReturn !== undefined) link.annualReturn = data.annualReturn;
  // Null clears the contribution by saving 0, while undefined leaves the saved one as it is.
  if (data.monthlyContribution !== undefined) putAside(member, id, data.monthlyContribution ?? 0);
});

/** Saves the monthly contribution to an account. It is part of the answers that the Quillmark is based on. */
function putAside({ quillmark }: Member, id: string, monthlyContribution: number): void {
  const info: Partial<NonNullable<QuillmarkRecord['investmentInfo']>> = quillmark.investmentInfo ?? {};
  // The old entry of this account is taken out before the new one is appended, so saving twice
  // leaves one entry per id and the other accounts keep theirs.
  const others = (info.investmentSources ?? []).filter((source) => source.id !== id);
  const source = { id, name: '', type: 'INVESTMENT' as const, balance: 0, monthlyContribution };
  quillmark.investmentInfo = { ...info, investmentSources: [...others, source] } as QuillmarkRecord['investmentInfo'];
}

on('GET budgeting/balances/:id', 'viewer', ({ member, params: { id } }) => {
  const asset = member.money.assets.find((asset) => asset.id === id);
  const record = everyAccount(member).find((account) => accountId(account) === id);
  // An id that is neither an asset nor an account gets past the lines below with today as its
  // first day, and is refused once a value is asked for.
  const worth = (day: string): number =>
    asset
      ? valueOf(member, asset, day)
      : record
        ? balance(member, record, day)
        : refuse('This account no longer exists.');
  const today = dayFromNow(0);
  const [first = today] = asset ? valuedDays(member, asset) : record ? knownDays(member, record) : [];
  const year = shiftMonths(today, -12);
  // The series begins on the later of the first known day and the day a year ago, so no values are
  // made up for days before the account was known.
  const days = steps({ from: first > year ? first : year, to: today });
  // Counting back from the end keeps the latest day in the result. With 10 days, the indexes 2 and
  // 9 stay, so the first day can drop out but the last can't.
  return days.filter((_, i) => (days.length - 1 - i) % 7 === 0).map((date) => ({ date, value: worth(date) / 100 }));
});

on('DELETE budgeting/accounts/:id', 'editor', ({ member, params: { id } }) => {
  // An account that is already gone counts as deleted.
  if (!everyAccount(member).some(({ budgetingId }) => budgetingId === id)) return;
  const [record, { bank }] = findAccount(member, id);
  if (id === cashId(member.privateId)) refuse('Your cash account can’t be deleted.');
  const { money } = member;
  // The balance, the payment check and the two flags below are read now, because the later steps
  // remove the transactions and balances they are about.
  const owed = balance(member, record);
  const has_payment = wasPaid(member, record);
  if (bank) (money.left ??= {})[id] = bank;
  const was_mistake = isJustAdded(member, id);
  const was_double = isThereTwice(member, record);
  if (!was_mistake) keepLastPayments(member, id);
  // A debt without a credit report entry loses its bill here if nothing is owed or no bill exists.
  // One that still owes 500 and has a bill skips this step.
  if (isDebt(record) && !record.tradeLineLogicalId && (owed <= 0 || !billOf(member, id))) endBill(member, id);
  keepReported(member, id);
  leaveAccount(member, id);
  if (!record.tradeLineLogicalId) leaveDebt(member, record);
  unmergeAll(
    member,
    money.transactions.filter(({ accountId }) => accountId === id),
  );
  // The list is filtered again after unmergeAll, so gone holds the transactions as that call
  // leaves them. The steps below need it after money.transactions no longer has them.
  const gone = money.transactions.filter(({ accountId }) => accountId === id);
  for (const transaction of gone) leaveOtherSide(member, transaction);
  keepBalances(member, gone, ({ paired }) => paired === true);
  money.transactions = money.transactions.filter(({ accountId }) => accountId !== id);
  if (was_mistake) dropMistaken(member, gone);
  // What a payment service has bought is gone, so the payments to it count instead.
  for (const line of gone) if (was_mistake || saysBank(line)) leaveMoved(member, line);
  forgetInvestments(member, id);
  unlist(member, id);
  // joinBalances needs the account as it was with its budgetingId, hence a copy before the delete.
  // The copy is shallow: tradeLineUserData is shared, so removing financialAccountUserData shows
  // in both.
  const account = { ...record };
  delete record.budgetingId;
  delete record.tradeLineUserData.financialAccountUserData;
  // With a credit report entry the record lives on without its budgetingId. Its balances are
  // joined under the id accountId now returns, and the balance read at the start is set again
  // before those of the old id are forgotten.
  if (record.tradeLineLogicalId) {
    forgetBalances(member, record.tradeLineLogicalId);
    joinBalances(member, account, record);
    setBalance(member, accountId(record), owed, { has_payment });
    forgetBalances(member, id);
  } else if (was_double) forgetBalances(member, id);
  else endBalances(member, id, isDebt(record) ? 'debts' : 'assets');
  // If the account was matched to a loan, the loan stays in the credit report and replaces the account everywhere.
  replaceAccount(member, id, record.tradeLineLogicalId || undefined);
  // The other side of a pair still counts for its goal.
  keepSavings(
    member,
    gone.filter(({ paired }) => !paired),
  );
  // As long as a bank's payments were there twice, they didn't look like bills.
  const merchants = new Set(gone.map(({ qfDisplayMerchantName }) => qfDisplayMerchantName));
  // This has to wait until the transactions are gone from the list. Only merchants that the
  // deleted account had are looked at again, and payments entered by hand are left out.
  findBills(
    member,
    money.transactions.filter((payment) => !payment.userCreated && merchants.has(payment.qfDisplayMerchantName)),
  );
});

on('POST budgeting/accounts/:id/refresh', 'editor', ({ member, params }) => {
  const [, link] = findAccount(member, params.id);
  // The pause is checked first, so a paused account gets this message even if its sign-in has
  // expired too.
  if (isPaused(member, link)) refuse('Updates resume with Premium.');
  if (!link.synced || link.connectLinkExpired) refuse('Your bank wants you to sign in again.');
  link.budgetingBalanceDate = now().getTime();
  beginSync(member);
});

/**
 * Gives a list of one bill, or an empty list where billOf returns null.
 */
const bills = (member: Member, id: string) => [billOf(member, id)].filter((bill) => bill !== null);

on('GET budgeting/rules/subscription-rules/:id', 'viewer', ({ member, params }) => bills(member, params.id));

on(
  'POST budgeting/rules/subscription-rules/:id',
  'editor',
  ({ member, params: { id }, data: { subscriptionForcePaid, ...change } }) => {
    if (!accountsOf(member).some((account) => accountId(account) === id)) refuse('This account no longer exists.');
    // The payment is recorded before the other changes, and subscriptionForcePaid is split off
    // above so that it never reaches changeBill.
    if (subscriptionForcePaid) payBill(member, id);
    correctDebts(member, () => changeBill(member, id, change));
    return bills(member, id);
  },
);
