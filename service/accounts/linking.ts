import type { AccountForLinking, AccountMatch, NewAccount, SyncStatusRecord } from '../../contract/accounts.ts';
import { shiftDays } from '../../contract/days.ts';
import type { Period } from '../../contract/periods.ts';
import type { AccountKind, TradelineRecord } from '../../contract/report.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { randomUUID } from 'node:crypto';
import { canSync, isRevolving } from '../../contract/account.ts';
import { centsOf } from '../core/cents.ts';
import { recordOf } from '../figures/account-record.ts';
import {
  accountId,
  accountsOf,
  debtId,
  everyAccount,
  isDebt,
  isInReport,
  nameOf,
  setLimit,
  silentSince,
  isPaused,
} from '../figures/account.ts';
import {
  beginBalances,
  forgetBalances,
  joinBalances,
  knownBalances,
  lastKnown,
  separateBalances,
  setBalance,
} from '../figures/balance-changes.ts';
import { balance as balanceOf } from '../figures/balances.ts';
import { wasPaid } from '../figures/loan-payments.ts';
import { keepBalances } from '../figures/unlinked.ts';
import { dayFromNow } from '../core/clock.ts';
import { keepReported } from '../credit/reported-bills.ts';
import { refuse } from '../core/errors.ts';
import { dayOf } from '../figures/spending.ts';
import { stopPayments } from '../figures/credit-account.ts';
import { keepLastPayments } from '../money/bills.ts';
import { draftAmounts } from '../money/budget-draft.ts';
import { findBills } from '../money/found-bills.ts';
import { keepSavings } from '../money/goal-transfers.ts';
import { mergeSame, takeIn } from '../money/intake.ts';
import { countAgain, unmergeAll } from '../money/merges.ts';
import { usualDays } from '../money/same-purchase.ts';
import { otherAccount } from '../seed/money-accounts.ts';
import type { Account, AccountLink, Money } from '../records/money-records.ts';
import { involves, mostDays, recordsIn } from '../records/money-transaction.ts';
import { replaceAccount } from './references.ts';
import { beginHoldings, deleteReportedActivities, isSynced } from './holdings.ts';
import { valuedBy } from './stocks.ts';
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
export const groupOf = (type: string): AccountKind => groups[type.toLowerCase()] ?? 'unknown';

/** An account that is linked or kept manually, and the details of its link. */
export function findAccount(member: Member, id: string): [Account, AccountLink] {
  const record = everyAccount(member).find(({ budgetingId }) => budgetingId === id);
  const link = record?.tradeLineUserData.financialAccountUserData;
  if (!record || !link) refuse('This account no longer exists.');
  return [record, link];
}

export function list({ report }: Member, record: Account): void {
  const { other } = report.accounts;
  const group = record.Key as AccountKind;
  other[group] = [...(other[group] ?? []), record];
}

export function unlist({ report }: Member, id: string): void {
  const { other } = report.accounts;
  for (const group of Object.keys(other) as AccountKind[])
    other[group] = other[group]?.filter(({ budgetingId }) => budgetingId !== id);
}

// What the member enters has the same names as what is stored.
// eslint-disable-next-line no-restricted-properties
export function addAccount(member: Member, { name, qfLoanType, balance = 0, creditLimit }: NewAccount): Account {
  if (!name.trim())
    refuse('validation error', { errors: [{ parameterName: 'name', message: 'Please enter a name.' }] });
  const settings = { type: qfLoanType, subtype: qfLoanType, synced: false };
  const record = otherAccount(`b-${randomUUID()}`, groupOf(qfLoanType), name.trim(), settings);
  if (creditLimit) setLimit(record, centsOf(creditLimit));
  // Otherwise, the first holding would replace the balance.
  const link = record.tradeLineUserData.financialAccountUserData;
  if (link && record.Key === 'inv' && balance) link.userManualBalance = true;
  list(member, record);
  setBalance(member, accountId(record), centsOf(balance));
  return record;
}

export function setType(member: Member, id: string, qfLoanType: string): void {
  const [record, link] = findAccount(member, id);
  link.qfLoanType = qfLoanType;
  // A loan in the credit report keeps the type that the bureau gives it.
  if (isInReport(record)) return;
  unlist(member, id);
  list(member, { ...record, Key: groupOf(qfLoanType), qfLoanType, qfAccountType: qfLoanType });
}

/**
 * Debts that aren't matched yet, each with the loans in the credit report that it could be. A linked one could also be an
 * account that the member keeps manually. With `linked`, the accounts of a bank that was just linked, only linked debts are
 * listed, and these accounts, whatever they are. With `only`, it is just the account with this id.
 */
export function forLinking(
  member: Member,
  { only, linked }: { only?: string; linked?: string[] } = {},
): AccountForLinking[] {
  const accounts = accountsOf(member);
  const possible = accounts.filter(canSync);
  const loans = possible.filter(isInReport);
  const wanted = accounts.filter((account) =>
    only
      ? account.budgetingId === only
      : !isInReport(account) &&
        (linked ? isSynced(account) && (isDebt(account) || linked.includes(accountId(account))) : isDebt(account)),
  );
  const record = (other: Account): TradelineRecord => recordOf(member, other);
  return wanted.map((account) => {
    const link = account.tradeLineUserData.financialAccountUserData;
    const likely = possible.filter(
      (other) =>
        other.Key === account.Key &&
        (isSynced(account) || isInReport(other)) &&
        (!isSynced(other) || (only && isInReport(other))),
    );
    return {
      id: account.budgetingId ?? '',
      name: link?.accountName ?? account.accountName,
      logo: account.displayIcon ?? null,
      synced: isSynced(account),
      qfLoanType: link?.qfLoanType ?? account.qfLoanType,
      tradelines: likely.map(record),
      moreTradelines: isDebt(account) ? loans.filter((loan) => !likely.includes(loan)).map(record) : [],
    };
  });
}

/**
 * Matches accounts to loans in the credit report, and linked accounts to manual ones, which they replace. If one of the
 * matches isn't possible, nothing is changed.
 */
export function match(member: Member, matches: AccountMatch[]): void {
  const accounts = matches.map(({ budgetingId: id }) => (id === null ? null : findAccount(member, id)));
  const wanted = matches.flatMap(({ budgetingId }) => budgetingId ?? []);
  const isReplaced = (account: Account, place: number): boolean =>
    accounts[place]?.[1].synced === true && !isSynced(account) && !wanted.includes(account.budgetingId ?? '');
  const known = matches.map(({ tradeLineLogicalId: id }, place) =>
    accountsOf(member).find((account) =>
      isInReport(account)
        ? account.tradeLineLogicalId === id
        : account.budgetingId === id && isReplaced(account, place),
    ),
  );
  const freed = new Set(known.map((account) => account?.budgetingId));
  if (known.includes(undefined)) refuse('This account no longer exists.');
  if (new Set(known).size < known.length || new Set(wanted).size < wanted.length)
    refuse('An account can be matched only once.');
  for (const [account] of accounts.flatMap((pair) => (pair ? [pair] : [])))
    if (isInReport(account) && !freed.has(account.budgetingId)) refuse('This account is already matched.');

  const balances = accounts.map((pair, place) => {
    if (!pair) return null;
    const [account, link] = pair;
    const typed = link.synced ? undefined : (link.matched?.typed ?? knownBalances(member, account));
    const loan = known[place];
    const [reported = ''] = member.money.reported[loan?.tradeLineLogicalId ?? '']?.at(-1) ?? [];
    const has_file = member.money.transactions.some((line) => line.imported && line.accountId === accountId(account));
    const cents = balanceOf(member, account);
    const has_payment = wasPaid(member, account);
    if (!loan || !typed || has_file || reported <= typed[0].day) return { cents, has_payment, typed, has_file };
    // The lender has reported the loan since the member typed its balance, but what was entered after that counts as well.
    link.budgetingBalanceDate = Date.parse(`${reported}T12:00`);
    const entered = cents - balanceOf(member, account, shiftDays(reported, -1));
    const owed = Math.max(0, balanceOf(member, loan) + entered);
    return { cents: owed, has_payment: has_payment || wasPaid(member, loan), typed, has_file };
  });
  known.forEach((account, place) => account && !isReplaced(account, place) && release(member, account));
  known.forEach((account, place) => {
    const [, link] = accounts[place] ?? [];
    if (!account || !link) return;
    unlist(member, link.budgetingId);
    const before = { ...account };
    const gone = accountId(before);
    const { bank, annualReturn } = account.tradeLineUserData.financialAccountUserData ?? {};
    // What was paid from the old account stays known to its bank, and to the lenders that have received it.
    if (bank) (member.money.left ??= {})[gone] = bank;
    account.budgetingId = link.budgetingId;
    account.tradeLineUserData.financialAccountUserData = link;
    // Only the member knows this.
    link.annualReturn ??= annualReturn;
    const since = joinBalances(member, before, account);
    const { cents = 0, has_payment, typed, has_file } = balances[place] ?? {};
    // The member may have chosen the wrong account. Once they correct that, the loan goes on as before.
    const may_return = gone === account.tradeLineLogicalId && !isRevolving(account);
    if (!may_return || canBe(cents, balanceOf(member, before))) forgetBalances(member, gone);
    const places = replaceAccount(member, gone, link.budgetingId);
    if (isInReport(account)) link.matched = { day: dayFromNow(0), since, places, typed };
    // What was paid before is already part of the balance, whatever the report says about the regular payments.
    if (!link.synced) setBalance(member, link.budgetingId, cents, { has_payment });
    // The next file also has what happened before today.
    if (typed && has_file) member.money.known[link.budgetingId] = structuredClone(typed);
    // Goals name a loan of the credit report by its id there.
    const ids = [debtId(before), link.budgetingId];
    for (const goal of member.money.goals)
      goal.tradelineLogicalIds = goal.tradelineLogicalIds?.map((id) => (ids.includes(id) ? debtId(account) : id));
    const { transactions, deletedLines = [] } = member.money;
    forgetInvestments(member, gone);
    const entered = transactions.filter((transaction) => transaction.accountId === gone);
    for (const record of [...transactions, ...deletedLines].flatMap(recordsIn))
      if (record.accountId === gone) record.accountId = link.budgetingId;
    // What was entered and what has arrived can turn out to be the same now that the account is.
    const reported = transactions.filter(isReported);
    const merged = mergeSame(
      member,
      reported.filter((transaction) => involves(transaction, [link.budgetingId])),
    );
    replaceAll(
      member,
      entered.filter((entry) => !merged.has(entry)),
      reported.filter((transaction) => transaction.accountId === link.budgetingId),
    );
  });
  // Until now, what a linked account and the one kept by hand both have has counted twice.
  if (member.money.plan.isDraft && accounts.some((pair) => pair?.[1].synced)) draftAmounts(member);
}

/** Deletes what is known about the investments in an account that is deleted, or that its bank keeps from now on. */
export function forgetInvestments({ money }: Member, id: string): void {
  money.holdings = money.holdings.filter(({ accountId }) => accountId !== id);
  money.heldBefore = money.heldBefore?.filter(({ accountId }) => accountId !== id);
  money.holdingDays = money.holdingDays?.filter(({ accountId }) => accountId !== id);
  money.activities = money.activities.filter(({ accountId }) => accountId !== id);
  delete money.cash?.[id];
}

const isReported = ({ userCreated, virtualTransfer }: TransactionRecord): boolean => !userCreated && !virtualTransfer;

/**
 * A bank knows everything that has happened in an account since the first day that it has reported. What the member has
 * entered or imported for these days, and the bank doesn't have, is the same money under another name, such as the pay of a
 * month as one amount. So it no longer counts.
 */
export function replaceEntries(entered: TransactionRecord[], since: string): void {
  for (const entry of entered)
    if (entry.userCreated && entry.goalId === undefined && !entry.ignored && dayOf(entry) >= since)
      entry.replaced = false;
}

/** For accounts whose bank reports them for the first time. */
function replaceAll(member: Member, entered: TransactionRecord[], reported: TransactionRecord[]): void {
  const [first] = reported.map(dayOf).sort();
  if (first) replaceEntries(entered, first);
  ignoreReplaced(member);
  findBills(member, reported);
}

/** The newest of these entries still count for some days, because the bank may report them late. */
export function ignoreReplaced(member: Member): void {
  const waiting = member.money.transactions.filter(({ replaced }) => replaced === false);
  for (const [id, entries] of Map.groupBy(waiting, ({ accountId }) => accountId)) {
    const account = accountsOf(member).find((account) => accountId(account) === id);
    const bank = account?.tradeLineUserData.financialAccountUserData?.bank;
    const known = bank ? shiftDays(bank.until, -usualDays) : '';
    for (const entry of entries) if (dayOf(entry) < known) Object.assign(entry, { ignored: true, replaced: true });
  }
}

/**
 * Finds purchases that were entered a day late, for the days that the bank of an account has now surely reported. Until
 * then, it could have had another one. Those from before the account was linked may be in Cash.
 */
export function mergeLate(member: Member, id: string, { from, to }: Period): void {
  const { transactions } = member.money;
  if (!transactions.some((entry) => entry.userCreated && dayOf(entry) >= from && dayOf(entry) <= to)) return;
  const [first, last] = [shiftDays(from, -2 * mostDays), shiftDays(to, 2 * mostDays)];
  mergeSame(
    member,
    transactions.filter(
      (transaction) =>
        transaction.accountId === id &&
        isReported(transaction) &&
        dayOf(transaction) >= first &&
        dayOf(transaction) <= last,
    ),
  );
}

/** Whether an account can be a loan with this balance, which may be from the last credit report. */
const canBe = (cents: number, reported: number): boolean => cents <= reported * 1.1 && cents >= reported / 2;

/**
 * Undoes a match: the loan and the account are separate again, and what referred to the loan before refers to it again.
 * If the account belonged to another loan, the reports since then have that one's balance.
 */
function release(member: Member, loan: Account): void {
  const link = loan.tradeLineUserData.financialAccountUserData;
  if (!link) return;
  const { known, reported } = member.money;
  const { tradeLineLogicalId: id } = loan;
  const { matched } = link;
  if (matched && known[id]) reported[id] = (reported[id] ?? []).filter(([day]) => day <= matched.day);
  delete loan.budgetingId;
  delete loan.tradeLineUserData.financialAccountUserData;
  const { budgetingId, accountName, qfLoanType: type, qfAccountType: subtype, synced } = link;
  const settings = { type, subtype, synced };
  const record = otherAccount(budgetingId, groupOf(type), accountName, settings);
  if (matched?.since) separateBalances(member, record, loan, matched.since);
  if (matched) replaceAccount(member, budgetingId, id, new Set(matched.places));
  if (matched?.typed) known[budgetingId] = matched.typed;
  delete link.matched;
  record.tradeLineUserData.financialAccountUserData = link;
  list(member, record);
}

/** Stops syncing an account. From then on, the member keeps it manually. */
export function unsync(member: Member, id: string): void {
  const [account, link] = findAccount(member, id);
  const last = silentSince(member, account);
  // What has happened since the last day of a broken link isn't part of the balance. A file can still have it.
  if (last && last < dayFromNow(0)) beginBalances(member, account, lastKnown(member, account)[0]);
  else setBalance(member, id, balanceOf(member, account));
  keepReported(member, id);
  Object.assign(link, { synced: false, connectLinkExpired: false, source: 'Manual' });
  delete link.finicityDetails;
  delete link.balanceOnly;
  const held = member.money.holdings.filter(({ accountId }) => accountId === id);
  for (const holding of held) holding.marketValueSource = valuedBy(holding.symbol);
  beginHoldings(member, held);
  // What was known before the bank kept the account is out of date.
  delete member.money.cash?.[id];
  const payee = member.creditBuilder?.account;
  if (payee?.payer === id) stopPayments(payee);
}

/** Deletes the transactions of an account, except those that the member has entered. */
export function deleteTransactions(member: Member, id: string): void {
  findAccount(member, id);
  const { money } = member;
  keepLastPayments(member, id);
  keepReported(member, id);
  const stays = (transaction: TransactionRecord): boolean =>
    transaction.accountId !== id || transaction.userCreated === true || transaction.virtualTransfer === true;
  const gone = money.transactions.filter((transaction) => !stays(transaction));
  unmergeAll(member, gone);
  keepBalances(member, gone);
  money.transactions = money.transactions.filter(stays);
  // Nothing else stands for these days any more.
  for (const entry of money.transactions) if (entry.accountId === id) countAgain(entry);
  keepSavings(member, gone);
  deleteReportedActivities(member, id);
}

const accountsTake = 4_000;
const transactionsTake = 8_000;

/** The first transactions of a bank that are older than this needn't be reviewed. */
const reviewDays = 7;

const sinceSync = ({ sync }: Money): number => (sync ? Date.now() - sync.begun : Infinity);

/** What an earlier sync hasn't brought yet arrives with this one. */
export function beginSync({ money }: Member, arriving: TransactionRecord[] = []): void {
  money.sync = { begun: Date.now(), arriving: [...(money.sync?.arriving ?? []), ...arriving], brought: 0 };
}

/** Takes in the transactions of a sync once it has run long enough, and returns them. */
export function endSync(member: Member): TransactionRecord[] {
  const { money } = member;
  const { sync } = money;
  if (!sync || sinceSync(money) < transactionsTake) return [];
  const known = new Set(money.transactions.filter(isReported).map(({ accountId }) => accountId));
  const arrived = takeIn(member, 'bank', sync.arriving);
  for (const [id, all] of Map.groupBy(arrived.filter(isReported), ({ accountId }) => accountId))
    replaceAll(
      member,
      money.transactions.filter(({ accountId }) => accountId === id),
      all,
    );
  // Nobody wants to review months at once.
  for (const transaction of arrived)
    if (dayOf(transaction) < dayFromNow(-reviewDays))
      Object.assign(transaction, { userOpened: true, needsConfirmation: false });
  sync.brought += arrived.length;
  sync.arriving = [];
  // The first transactions of a linked account show what a month costs. What the member has chosen stays.
  if (money.plan.isDraft && arrived.some(({ accountId }) => !known.has(accountId))) draftAmounts(member);
  return arrived;
}

/** The progress of the current sync. */
export function syncStatus(member: Member): SyncStatusRecord {
  const { money } = member;
  const passed = sinceSync(money);
  const links = accountsOf(member).flatMap((record) => {
    const link = record.tradeLineUserData.financialAccountUserData;
    return link?.synced && !isPaused(member, link) ? [{ record, link }] : [];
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
 * id. A form may still have the loan's first one.
 */
export function keepManually(member: Member, id: string): string {
  const loan = accountsOf(member).find((account) => account.tradeLineLogicalId === id);
  if (!loan) return id;
  if (loan.budgetingId) return loan.budgetingId;
  if (loan.isCreditBuilderReportAccount) refuse('Credit Builder adds the transactions of this account by itself.');
  const { qfLoanType } = loan;
  const known = member.money.known[id];
  const made = accountId(
    addAccount(member, { name: nameOf(loan), qfLoanType, balance: balanceOf(member, loan) / 100, requestId: '' }),
  );
  match(member, [{ budgetingId: made, tradeLineLogicalId: id }]);
  if (known) member.money.known[made] = known;
  return made;
}
