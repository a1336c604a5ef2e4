import type { AccountForLinking, AccountMatch, NewAccount, SyncStatusRecord } from '../../contract/accounts.ts';
import type { AccountKind, TradelineRecord } from '../../contract/report.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { randomUUID } from 'node:crypto';
import { centsOf } from '../core/cents.ts';
import {
  accountId,
  accountsOf,
  balance as balanceOf,
  everyAccount,
  forgetBalances,
  isDebt,
  isInReport,
  joinBalances,
  keepBalances,
  nameOf,
  recordOf,
  setBalance,
  setLimit,
  isPaused,
} from '../figures/account.ts';
import { dayFromNow } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import type { Payer } from '../figures/plan.ts';
import { dayOf } from '../figures/spending.ts';
import { stopPayments } from '../figures/credit-account.ts';
import { keepLastPayments } from '../money/bills.ts';
import { keepSavings } from '../money/goal-transfers.ts';
import { takeIn } from '../money/intake.ts';
import { unmergeAll } from '../money/merges.ts';
import { otherAccount } from '../seed/money-accounts.ts';
import type { Account, AccountLink, Holder, Money } from '../records/money-records.ts';
import { replaceAccount } from './references.ts';
import { type Member } from '../state.ts';

const groups: Record<string, AccountKind> = {
  'bank account': 'bank',
  'cash in hand': 'cash',
  investments: 'inv',
  'credit card': 'credit-card',
  'line of credit': 'loc',
  'home loan': 'home',
  heloc: 'heloc',
  'car loan': 'auto',
  'student loan': 'student',
  'installment loan': 'install',
};
const groupOf = (type: string): AccountKind => groups[type.toLowerCase()] ?? 'unknown';

/** An account that is linked or kept manually, and the details of its link. */
export function findAccount(holder: Holder, id: string): [Account, AccountLink] {
  const record = everyAccount(holder).find(({ budgetingId }) => budgetingId === id);
  const link = record?.tradeLineUserData.financialAccountUserData;
  if (!record || !link) refuse('This account no longer exists.');
  return [record, link];
}

export function list({ report }: Holder, record: Account): void {
  const { other } = report.accounts;
  const group = record.Key as AccountKind;
  other[group] = [...(other[group] ?? []), record];
}

export function unlist({ report }: Holder, id: string): void {
  const { other } = report.accounts;
  for (const group of Object.keys(other) as AccountKind[])
    other[group] = other[group]?.filter(({ budgetingId }) => budgetingId !== id);
}

// What the member enters has the same names as what is stored.
// eslint-disable-next-line no-restricted-properties
export function addAccount(holder: Holder, { name, qfLoanType, balance = 0, creditLimit }: NewAccount): Account {
  if (!name.trim())
    refuse('validation error', { errors: [{ parameterName: 'name', message: 'Please enter a name.' }] });
  const settings = { type: qfLoanType, subtype: qfLoanType, synced: false };
  const record = otherAccount(`b-${randomUUID()}`, groupOf(qfLoanType), name.trim(), settings);
  if (creditLimit) setLimit(record, centsOf(creditLimit));
  // Otherwise, the first holding would replace the balance.
  const link = record.tradeLineUserData.financialAccountUserData;
  if (link && record.Key === 'inv' && balance) link.userManualBalance = true;
  list(holder, record);
  setBalance(holder, accountId(record), centsOf(balance));
  return record;
}

export function setType(holder: Holder, id: string, qfLoanType: string): void {
  const [record, link] = findAccount(holder, id);
  link.qfLoanType = qfLoanType;
  // A loan in the credit report keeps the type that the bureau gives it.
  if (isInReport(record)) return;
  unlist(holder, id);
  list(holder, { ...record, Key: groupOf(qfLoanType), qfLoanType, qfAccountType: qfLoanType });
}

/**
 * Linked debts that aren't matched to a loan in the credit report, each with the loans that it could be. With `only`,
 * the account with this id, whatever it is.
 */
export function forLinking(holder: Holder & Payer, only?: string): AccountForLinking[] {
  const debts = accountsOf(holder).filter(isDebt);
  const loans = debts.filter((account) => isInReport(account) && account.Key !== 'collections');
  const wanted = only
    ? accountsOf(holder).filter(({ budgetingId }) => budgetingId === only)
    : debts.filter((account) => !isInReport(account) && account.tradeLineUserData.financialAccountUserData?.synced);
  const record = (loan: Account): TradelineRecord => recordOf(holder, loan);
  return wanted.map((account) => {
    const link = account.tradeLineUserData.financialAccountUserData;
    const likely = loans.filter((loan) => loan.Key === account.Key && (only || !loan.budgetingId));
    return {
      id: account.budgetingId ?? '',
      name: link?.accountName ?? account.accountName,
      logo: account.displayIcon ?? null,
      qfLoanType: link?.qfLoanType ?? account.qfLoanType,
      tradelines: likely.map(record),
      moreTradelines: loans.filter((loan) => !likely.includes(loan)).map(record),
    };
  });
}

/** Matches accounts to loans in the credit report. If one of the matches isn't possible, nothing is changed. */
export function match(holder: Member, matches: AccountMatch[]): void {
  const records = accountsOf(holder);
  const loans = matches.map(({ tradeLineLogicalId: id }) =>
    records.find((account) => isInReport(account) && account.tradeLineLogicalId === id),
  );
  const accounts = matches.map(({ budgetingId: id }) => (id === null ? null : findAccount(holder, id)));
  const freed = new Set(loans.map((loan) => loan?.budgetingId));
  const wanted = matches.flatMap(({ budgetingId }) => budgetingId ?? []);
  if (loans.includes(undefined)) refuse('This loan is no longer in your report.');
  if (new Set(loans).size < loans.length || new Set(wanted).size < wanted.length)
    refuse('An account can be matched only once.');
  for (const [account] of accounts.flatMap((pair) => (pair ? [pair] : [])))
    if (isInReport(account) && !freed.has(account.budgetingId)) refuse('This account is already matched.');

  for (const loan of loans) if (loan) release(holder, loan);
  loans.forEach((loan, place) => {
    const [, link] = accounts[place] ?? [];
    if (!loan || !link) return;
    unlist(holder, link.budgetingId);
    const before = { ...loan };
    loan.budgetingId = link.budgetingId;
    loan.tradeLineUserData.financialAccountUserData = link;
    joinBalances(holder, before, loan);
    forgetBalances(holder, loan.tradeLineLogicalId);
    replaceAccount(holder, loan.tradeLineLogicalId, link.budgetingId);
  });
}

/** Undoes a match: the loan and the account are separate again. */
function release(holder: Holder, loan: Account): void {
  const link = loan.tradeLineUserData.financialAccountUserData;
  if (!link) return;
  delete loan.budgetingId;
  delete loan.tradeLineUserData.financialAccountUserData;
  const { budgetingId, accountName, qfLoanType: type, qfAccountType: subtype, synced } = link;
  const settings = { type, subtype, synced };
  const record = otherAccount(budgetingId, groupOf(type), accountName, settings);
  record.tradeLineUserData.financialAccountUserData = link;
  list(holder, record);
}

/** Stops syncing an account. From then on, the member keeps it manually. */
export function unsync(holder: Holder, id: string): void {
  const [account, link] = findAccount(holder, id);
  setBalance(holder, id, balanceOf(holder, account));
  Object.assign(link, { synced: false, connectLinkExpired: false, source: 'Manual' });
  const payee = holder.creditBuilder?.account;
  if (payee?.payer === id) stopPayments(payee);
}

/** Deletes the transactions of an account, except those that the member has entered. */
export function deleteTransactions(holder: Holder, id: string): void {
  findAccount(holder, id);
  const { money } = holder;
  keepLastPayments(holder);
  unmergeAll(holder, id);
  const stays = (transaction: TransactionRecord): boolean =>
    transaction.accountId !== id || transaction.userCreated === true || transaction.virtualTransfer === true;
  const gone = money.transactions.filter((transaction) => !stays(transaction));
  keepBalances(holder, gone);
  money.transactions = money.transactions.filter(stays);
  keepSavings(holder, gone);
}

const accountsTake = 4_000;
const transactionsTake = 8_000;

/** The first transactions of a bank that are older than this needn't be reviewed. */
const reviewDays = 7;

const sinceSync = ({ sync }: Money): number => (sync ? Date.now() - sync.begun : Infinity);

/** What an earlier sync hasn't brought yet arrives with this one. */
export function beginSync({ money }: Holder, arriving: TransactionRecord[] = []): void {
  money.sync = { begun: Date.now(), arriving: [...(money.sync?.arriving ?? []), ...arriving], brought: 0 };
}

/** Takes in the transactions of a sync once it has run long enough, and returns them. */
export function endSync(holder: Holder & Payer): TransactionRecord[] {
  const { money } = holder;
  const { sync } = money;
  if (!sync || sinceSync(money) < transactionsTake) return [];
  const arrived = takeIn(holder, 'bank', sync.arriving);
  // Nobody wants to review months at once.
  for (const transaction of arrived)
    if (dayOf(transaction) < dayFromNow(-reviewDays))
      Object.assign(transaction, { userOpened: true, needsConfirmation: false });
  sync.brought += arrived.length;
  sync.arriving = [];
  return arrived;
}

/** The progress of the current sync. */
export function syncStatus(holder: Holder & Payer): SyncStatusRecord {
  const { money } = holder;
  const passed = sinceSync(money);
  const links = accountsOf(holder).flatMap((record) => {
    const link = record.tradeLineUserData.financialAccountUserData;
    return link?.synced && !isPaused(holder, link) ? [{ record, link }] : [];
  });
  return {
    accounts: links.map(({ record, link }) => ({
      id: link.budgetingId,
      name: nameOf(record),
      finicityRefreshStatus: passed < accountsTake ? 'SYNCING' : 'FINISHED',
    })),
    transactionRefreshFlag: passed < transactionsTake,
    transactionRefreshCount: money.sync?.brought ?? 0,
    syncIssue: links.some(({ link }) => link.connectLinkExpired),
  };
}

/**
 * Turns a loan from the credit report into a manual account, so that it can have transactions. Returns the account's
 * id.
 */
export function keepManually(member: Member, id: string): string {
  const loan = accountsOf(member).find((account) => account.tradeLineLogicalId === id && !account.budgetingId);
  if (!loan) return id;
  if (loan.isCreditBuilderReportAccount) refuse('Credit Builder adds the transactions of this account by itself.');
  const { qfLoanType } = loan;
  const made = accountId(
    addAccount(member, { name: nameOf(loan), qfLoanType, balance: balanceOf(member, loan) / 100, requestId: '' }),
  );
  match(member, [{ budgetingId: made, tradeLineLogicalId: id }]);
  return made;
}
