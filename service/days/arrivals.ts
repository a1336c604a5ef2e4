import { daysBetween, shiftDays } from '../../contract/days.ts';
import { steps } from '../../contract/periods.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { centsOf, sum } from '../core/cents.ts';
import { dayFromNow, now } from '../core/clock.ts';
import type { Member } from '../state.ts';
import { accountId, accountsOf, isDebt, isWorking } from '../figures/account.ts';
import { changeBalances, isIncluded, noteBalances, setBalance } from '../figures/balance-changes.ts';
import { balance } from '../figures/balances.ts';
import { broughtTo, changesOf } from '../figures/loan-payments.ts';
import { dayOf } from '../figures/spending.ts';
import { payoutsOf } from '../figures/unlinked.ts';
import { mergeLate, replaceEntries } from '../accounts/linking.ts';
import { beforePayments } from '../accounts/holding-changes.ts';
import { takeIn } from '../money/intake.ts';
import { usualDays } from '../money/same-purchase.ts';
import { roles } from '../records/money-categories.ts';
import type { Account, AccountLink, BankRecord, Point } from '../records/money-records.ts';
import { isByHand, mostDays } from '../records/money-transaction.ts';
import { isReportedBy, type Movement, movementsOn, reportedOn } from './reported.ts';

/** Only the newest transactions can be pending. */
const mostPending = 50;

interface Linked {
  account: Account;
  link: AccountLink;
  /** What the bank knows, even while its link is broken. */
  bank: BankRecord;
}

/** An account that is new here was linked today. Those of the sample had their first transactions long ago. */
const linkedSince = ({ money }: Member, id: string): string => {
  const first = money.transactions.findLast(
    ({ accountId, accountIdTo, userCreated }) => !userCreated && (accountId === id || accountIdTo === id),
  );
  return first ? dayOf(first) : dayFromNow(0);
};

/** The accounts that are linked to a bank, or were. */
function linkedAccounts(member: Member): Map<string, Linked> {
  return new Map(
    accountsOf(member).flatMap((account) => {
      const link = account.tradeLineUserData.financialAccountUserData;
      if (!link || !(link.bank || link.synced)) return [];
      const id = accountId(account);
      link.bank ??= { since: linkedSince(member, id), until: member.playedUntil, cents: balance(member, account) };
      return [[id, { account, link, bank: link.bank }]];
    }),
  );
}

/** Changes the balances of both accounts of a transaction, as their banks know them. */
function move(accounts: Map<string, Linked>, { record, repaid }: Movement, due: string[]): void {
  const [own, other] = [accounts.get(record.accountId), accounts.get(record.accountIdTo ?? '')];
  const cents = centsOf(record.amount);
  if (own) own.bank.cents += isDebt(own.account) === record.income ? -cents : cents;
  // What the other bank has told since then contains the payment.
  if (!other || dayOf(record) <= other.bank.until) return;
  const received = isDebt(other.account) ? -repaid : repaid;
  other.bank.cents += received;
  if (received && !due.includes(accountId(other.account))) (other.bank.ahead ??= []).push([dayOf(record), received]);
}

/**
 * The payments to an account that only its own bank reports on a day, because the link of the account that has paid is
 * broken or gone.
 */
function receivedOn(member: Member, day: string, id: string, accounts: Map<string, Linked>): Movement[] {
  return movementsOn(member, id, day, 'to').filter(({ record: { accountId: payer } }) => {
    const known = accounts.get(payer);
    // An account that was deleted and is linked again only knows what it has paid since then.
    const was_there = known && day >= known.bank.since;
    return was_there ? !isWorking(member, known.link) && known.bank.until < day : payer in (member.money.left ?? {});
  });
}

function receive({ bank, account }: Linked, { record, repaid }: Movement): void {
  bank.cents += isDebt(account) ? -repaid : repaid;
  (bank.received ??= {})[record.id] = centsOf(record.amount);
}

const total = (changes: Point[]): number => sum(changes, ([, cents]) => cents);

/** What the member has entered or imported about money between two accounts, if only one of them has a bank that day. */
function entriesFor({ money }: Member, accounts: Map<string, Linked>): TransactionRecord[] {
  function hasBank(id: string, day: string): boolean {
    const { link, bank } = accounts.get(id) ?? {};
    return bank !== undefined && day >= bank.since && (link?.synced === true || day < bank.until);
  }
  return money.transactions.filter((transaction) => {
    const { userCreated, accountId: payer, accountIdTo, accountIdFrom } = transaction;
    const [day, other] = [dayOf(transaction), accountIdTo ?? accountIdFrom];
    if (!userCreated) return false;
    if (!hasBank(payer, day)) return true;
    // The bank knows what is in its own files.
    return isByHand(transaction) && other !== undefined && !hasBank(other, day);
  });
}

/**
 * Leaves out the payments that a bank has received from an account whose own bank we no longer hear, and that the member has
 * entered, too: whoever deletes a linked account or stops syncing it may go on with it by hand.
 */
function withoutReceived({ account, bank }: Linked, entries: TransactionRecord[]): TransactionRecord[] {
  const known = Object.entries(bank.received ?? {}).map(([id, cents]) => ({ id, day: reportedOn(id), cents }));
  type Received = (typeof known)[number];
  const without = (all: TransactionRecord[], isSame: (received: Received, entry: TransactionRecord) => boolean) =>
    all.filter((entry) => {
      const isNear = ({ day }: Received): boolean => Math.abs(daysBetween(day, dayOf(entry))) <= mostDays;
      const place = known.findIndex((received) => isNear(received) && isSame(received, entry));
      if (place >= 0) known.splice(place, 1);
      return place < 0;
    });
  // Many people round what they enter.
  const others = without(entries, ({ cents }, { amount }) => Math.abs(cents - centsOf(amount)) <= cents / 10);
  if (account.Key !== 'credit-card') return others;
  // Cards are paid once a month, in any amount.
  return without(others, ({ id }, { accountId: payer }) => isReportedBy(id, payer));
}

/**
 * Tells the bank of an account what the member has moved between it and accounts without a bank, if it has changed their
 * balances, too. What happened earlier is known to the bank. Entries can be late, corrected or deleted, so it is the
 * difference to what the bank was told that counts. More than what is owed can't be paid. Returns how the balance has
 * changed, by day.
 */
function receiveEntered(member: Member, entries: TransactionRecord[], linked: Linked): Point[] {
  const { account, bank } = linked;
  const id = accountId(account);
  const changes = withoutReceived(linked, changesOf(member, account, { from: bank.since, to: dayFromNow(0) }, entries));
  const moved = Map.groupBy(
    changes,
    ({ accountId: own, accountIdTo, accountIdFrom }) => (own === id ? (accountIdTo ?? accountIdFrom) : own) ?? '',
  );
  const told = bank.told ?? {};
  const news: Point[] = [];
  for (const other of new Set([...Object.keys(told), ...moved.keys()])) {
    const known = beforePayments(member, other);
    const since = known ? `${known.day} ${known.cents} ${known.included.length}` : '';
    const payer = accountsOf(member).find((account) => accountId(account) === other);
    const payouts = payer ? payoutsOf(member, payer) : [];
    // If the bank has the same payment in another amount, the entry hasn't changed the other account.
    const counted = payer && new Set(changesOf(member, payer, { from: bank.since, to: dayFromNow(0) }));
    // The money of a new loan is part of its own balance, but this account still has to get it.
    const isNews = (change: TransactionRecord): boolean =>
      known !== undefined && counted?.has(change) !== false && (payouts.includes(change) || !isIncluded(known, change));
    const changes = (moved.get(other) ?? [])
      .filter(isNews)
      .map((change): Point => [dayOf(change), broughtTo(account, change)]);
    const last = told[other];
    // Once the other account has a new balance, that contains what the bank was told.
    const before = last?.since === since ? last.changes : last || !bank.told ? changes : [];
    const more = total(changes) - total(before) - Math.max(0, bank.cents);
    if (isDebt(account) && more > 0) changes.push([[...before, ...changes].at(-1)?.[0] ?? '', -more]);
    told[other] = { since, changes };
    if (String(changes) === String(before)) continue;
    const sign = isDebt(account) ? -1 : 1;
    news.push(...changes.map(([day, cents]): Point => [day, sign * cents]));
    news.push(...before.map(([day, cents]): Point => [day, -sign * cents]));
    bank.cents += sign * (total(changes) - total(before));
  }
  bank.told = told;
  return news;
}

/**
 * Members go on moving money with an account that is no longer synced, and the banks of the others are told. Once the account
 * is linked again, its own bank has to know of it, too: otherwise the money would be in both accounts.
 */
function catchUp(member: Member, accounts: Map<string, Linked>): void {
  for (const [id, { account, link, bank }] of accounts) {
    if (!isWorking(member, link)) continue;
    for (const { bank: other } of accounts.values()) {
      const moved = other.told?.[id]?.changes.filter(([day]) => day >= bank.since) ?? [];
      const changes = moved.map(([day, cents]): Point => [day, isDebt(account) ? cents : -cents]);
      bank.cents += total(changes);
      (bank.ahead ??= []).push(...changes);
      delete other.told?.[id];
    }
  }
}

/**
 * Takes in what the banks have reported since they could last be reached, and returns it. A new day and a repaired link
 * are the same case.
 */
export function arrivals(member: Member): TransactionRecord[] {
  const today = dayFromNow(0);
  const accounts = linkedAccounts(member);
  catchUp(member, accounts);
  const due = [...accounts].filter(([, { link, bank }]) => isWorking(member, link) && bank.until < today);
  const ids = due.map(([id]) => id);
  const first = due.reduce((day, [, { bank }]) => (bank.until < day ? bank.until : day), today);
  // The balances of the days on which the banks couldn't be reached.
  const missed = new Map(due.map(([id]): [string, Point[]] => [id, []]));
  const arrived = steps({ from: shiftDays(first, 1), to: today }).flatMap((day) => {
    const reporting = due.filter(([, { bank }]) => bank.until < day);
    const movements = reporting.flatMap(([id]) => movementsOn(member, id, day));
    const received = reporting.flatMap(([id, linked]) =>
      receivedOn(member, day, id, accounts).map((movement) => ({ linked, movement })),
    );
    for (const movement of movements) move(accounts, movement, ids);
    for (const { linked, movement } of received) receive(linked, movement);
    if (day < today)
      for (const [id, { bank }] of reporting) {
        const later = (bank.ahead ?? []).filter(([other]) => other > day);
        missed.get(id)?.push([day, bank.cents - total(later)]);
      }
    const records = movements.map(({ record }) => record);
    const wanted = records.filter(({ accountId: id }) => !accounts.get(id)?.link.balanceOnly);
    return takeIn(member, 'bank', wanted.reverse());
  });
  for (const [id, { bank }] of due) {
    mergeLate(member, id, { from: shiftDays(bank.until, -usualDays), to: shiftDays(today, -usualDays - 1) });
    // Members keep an account by hand while its link doesn't work.
    if (bank.until < shiftDays(today, -1))
      replaceEntries(
        member.money.transactions.filter(({ accountId }) => accountId === id),
        shiftDays(bank.until, 1),
      );
  }
  for (const [, { link, bank }] of due) {
    bank.until = today;
    delete bank.ahead;
    link.budgetingBalanceDate = now().getTime();
  }
  const entries = entriesFor(member, accounts);
  for (const [id, linked] of accounts) {
    const { account, link, bank } = linked;
    // An investment account is worth what lies in it.
    if (account.Key === 'inv' || !isWorking(member, link)) continue;
    const news = receiveEntered(member, entries, linked);
    const days = missed.get(id) ?? [];
    if (days.length) noteBalances(member, account, days);
    if (news.length) changeBalances(member, account, news);
    if (days.length || bank.cents !== balance(member, account)) setBalance(member, id, bank.cents, { by_bank: true });
  }
  for (const transaction of arrived)
    if (
      transaction.accountIdTo &&
      transaction.userCategoryId === roles.transfer &&
      accounts.has(transaction.accountIdTo)
    )
      transaction.paired = true;
  for (const transaction of member.money.transactions.slice(0, mostPending))
    if (transaction.status === 'pending' && dayOf(transaction) < today) transaction.status = 'posted';
  return arrived;
}
