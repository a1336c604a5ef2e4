import type { AccountForLinking, AccountMatch, NewAccount, SyncStatusRecord } from '../../contract/accounts.ts';
import type { AccountKind, TradelineRecord } from '../../contract/report.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { randomUUID } from 'node:crypto';
import { centsOf } from '../core/cents.ts';
import {
  accountId,
  accountsOf,
  balance as balanceOf,
  forgetBalances,
  isDebt,
  joinBalances,
  nameOf,
  recordOf,
  setBalance,
  setLimit,
} from '../figures/account.ts';
import { refuse } from '../core/errors.ts';
import { stopPayments } from '../credit/credit-account.ts';
import { keepSavings } from '../money/goal-transfers.ts';
import { takeIn } from '../money/intake.ts';
import { otherAccount } from '../seed/money-accounts.ts';
import type { Account, AccountLink, Holder, Money } from '../seed/money-records.ts';
import { replaceAccount } from './references.ts';
import { type Member } from '../core/state.ts';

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

/** A linked account, or one that is kept by hand: its record, and what is known of the link. */
export function findAccount(holder: Holder, id: string): [Account, AccountLink] {
  const record = accountsOf(holder).find(({ budgetingId }) => budgetingId === id);
  const link = record?.tradeLineUserData.financialAccountUserData;
  if (!record || !link) refuse('This account no longer exists.');
  return [record, link];
}

const isLoan = ({ tradeLineLogicalId }: Account): boolean => tradeLineLogicalId !== '';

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
  list(holder, record);
  setBalance(holder, accountId(record), centsOf(balance));
  return record;
}

export function setType(holder: Holder, id: string, qfLoanType: string): void {
  const [record, link] = findAccount(holder, id);
  link.qfLoanType = qfLoanType;
  // What the bureau calls a loan stays as it is.
  if (isLoan(record)) return;
  unlist(holder, id);
  list(holder, { ...record, Key: groupOf(qfLoanType), qfLoanType, qfAccountType: qfLoanType });
}

/** Linked debts that stand for themselves though the report may have them, and the loans that each may be. */
export function forLinking(holder: Holder, only?: string): AccountForLinking[] {
  const debts = accountsOf(holder).filter(isDebt);
  const loans = debts.filter((one) => isLoan(one) && one.Key !== 'collections');
  const wanted = only
    ? accountsOf(holder).filter(({ budgetingId }) => budgetingId === only)
    : debts.filter((one) => !isLoan(one) && one.tradeLineUserData.financialAccountUserData?.synced);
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

/** All or none: what can't be done is found before anything is changed. */
export function match(holder: Member, matches: AccountMatch[]): void {
  const records = accountsOf(holder);
  const loans = matches.map(({ tradeLineLogicalId: id }) =>
    records.find((one) => isLoan(one) && one.tradeLineLogicalId === id),
  );
  const accounts = matches.map(({ budgetingId: id }) => (id === null ? null : findAccount(holder, id)));
  const freed = new Set(loans.map((loan) => loan?.budgetingId));
  const wanted = matches.flatMap(({ budgetingId }) => budgetingId ?? []);
  if (loans.includes(undefined)) refuse('This loan is no longer in your report.');
  if (new Set(loans).size < loans.length || new Set(wanted).size < wanted.length)
    refuse('An account can be matched only once.');
  for (const found of accounts)
    if (found && isLoan(found[0]) && !freed.has(found[0].budgetingId)) refuse('This account is already matched.');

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

/** The account that was matched to a loan stands for itself again. */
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

/** The member goes on with the account by hand. */
export function unsync(holder: Holder, id: string): void {
  const [, link] = findAccount(holder, id);
  Object.assign(link, { synced: false, connectLinkExpired: false, source: 'Manual' });
  const payee = holder.creditBuilder?.account;
  if (payee?.payer === id) stopPayments(payee);
}

/** Those that the member wrote down stay. */
export function deleteTransactions(holder: Holder, id: string): void {
  findAccount(holder, id);
  const { money } = holder;
  const stays = (one: TransactionRecord): boolean =>
    one.accountId !== id || one.userCreated === true || one.virtualTransfer === true;
  const gone = money.transactions.filter((one) => !stays(one));
  money.transactions = money.transactions.filter(stays);
  keepSavings(holder, gone);
}

const accountsTake = 4_000;
const transactionsTake = 8_000;

const sinceSync = ({ sync }: Money): number => (sync ? Date.now() - sync.begun : Infinity);

/** A refresh comes to its end by itself, and then the new transactions are there. Returns them. */
export function endSync(holder: Holder): TransactionRecord[] {
  const { money } = holder;
  const { sync } = money;
  if (!sync || sinceSync(money) < transactionsTake) return [];
  const arrived = takeIn(holder, 'bank', sync.arriving);
  sync.brought += arrived.length;
  sync.arriving = [];
  return arrived;
}

/** How far a refresh is. */
export function syncStatus(holder: Holder): SyncStatusRecord {
  const { money } = holder;
  const passed = sinceSync(money);
  const links = accountsOf(holder).flatMap((record) => {
    const link = record.tradeLineUserData.financialAccountUserData;
    return link?.synced ? [{ record, link }] : [];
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

/** The member begins to enter the transactions of a loan. This makes it a manual account, whose id is returned. */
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
