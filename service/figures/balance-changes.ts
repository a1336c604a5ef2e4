import { accountId, isDebt } from '../../contract/account.ts';
import { shiftDays } from '../../contract/days.ts';
import { steps } from '../../contract/periods.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { sum } from '../core/cents.ts';
import { dayFromNow, now } from '../core/clock.ts';
import type { Account, Holder, KnownBalance, KnownBalances, Money, Point } from '../records/money-records.ts';
import { dayOf, mergedInto, mostDays } from '../records/money-transaction.ts';
import { accountsOf, everyAccount, isInReport, isWorking, silentSince } from './account.ts';
import { at, balance, pointsOf, storedPoints } from './balances.ts';
import { changesOf, wasPaid } from './loan-payments.ts';
import type { Payer } from './plan.ts';

const changed = (points: readonly Point[], cents: number): Point[] => {
  const today = dayFromNow(0);
  return [...points.filter(([day]) => day < today), [today, cents]];
};

/** Stores all balances of an account as what was told about it. Transactions no longer change them. */
export function keepPoints({ money }: Holder, id: string, points: Point[]): void {
  money.history[id] = points;
  money.followed &&= without(money.followed, id);
}

/**
 * Every balance or value that a bank reports, or that begins anew for another reason, goes through here, because this keeps
 * the amounts of earlier days. The payments until now are already part of it, so the next credit report doesn't take off
 * this month's once more.
 */
export function setBalance(
  holder: Holder,
  id: string,
  cents: number,
  {
    has_payment = everyAccount(holder).some((account) => accountId(account) === id && wasPaid(holder, account)),
    by_bank = false,
  } = {},
): void {
  const { money } = holder;
  keepPoints(holder, id, changed(storedPoints(holder, id), cents));
  money.known[id] = [{ ...asKnown(money, cents), ...(has_payment && { has_payment }), ...(by_bank && { by_bank }) }];
  // An account that was deleted is back if its bank is linked again.
  money.ended = without(money.ended, id);
}

/**
 * A balance that the member has looked up. Until then, it is still the last known one that counts, with its transactions.
 */
export function enterBalance(holder: Holder, account: Account, cents: number): void {
  const { money } = holder;
  const earlier = knownBalances(holder, account).filter(({ day }) => day < dayFromNow(0));
  const points = changed(pointsOf(holder, account), cents);
  const entered = { ...asKnown(money, cents), has_payment: true };
  money.known[accountId(account)] = [entered, ...earlier];
  // It stays with the account if the match is undone.
  const { matched } = account.tradeLineUserData.financialAccountUserData ?? {};
  if (matched?.typed) matched.typed = [{ ...entered }, ...matched.typed.filter(({ day }) => day < entered.day)];
  money.followed = { ...money.followed, [accountId(account)]: points };
}

/** What is deleted or corrected within these days after it was entered was a mistake. */
export const daysToCorrect = 7;

/** Whether the first known balance or value is only some days old. */
const isRecent = ({ known }: Money, id: string): boolean => (known[id]?.at(-1)?.day ?? '') > dayFromNow(-daysToCorrect);

/**
 * Stores the value of an asset. A home or car isn't worth something else within days, so that corrects the last value,
 * whichever day it counts from.
 */
export function setValue(holder: Holder, id: string, cents: number): void {
  const { history } = holder.money;
  const [last, ...earlier] = (history[id] ?? []).toReversed();
  if (last && isRecent(holder.money, id)) history[id] = [...earlier.toReversed(), [last[0], cents]];
  else setBalance(holder, id, cents);
}

/** Notes what was in an account since the first of these days. The amounts of earlier days stay. */
export function noteBalances(holder: Holder, account: Account, days: readonly Point[]): void {
  const [[first] = []] = days;
  if (!first) return;
  const earlier = pointsOf(holder, account).filter(([day]) => day < first);
  const before = balance(holder, account);
  keepPoints(holder, accountId(account), [...earlier, ...days]);
  dateBalance(holder, account, before);
}

/** Stores the balances that follow from what is known of an account and from its transactions. */
export function keepFollowed(holder: Holder, account: Account, points: readonly Point[]): void {
  const before = balance(holder, account);
  holder.money.followed = { ...holder.money.followed, [accountId(account)]: [...new Map(points)] };
  dateBalance(holder, account, before);
}

/** The balance of an account is from today if it has changed. */
function dateBalance(holder: Holder, account: Account, before: number): void {
  const link = account.tradeLineUserData.financialAccountUserData;
  if (link && balance(holder, account) !== before) link.budgetingBalanceDate = now().getTime();
}

/** Changes the balances of earlier days by money that is entered, corrected or deleted late. Today's isn't changed. */
export function changeBalances(holder: Holder, account: Account, added: readonly Point[]): void {
  const today = dayFromNow(0);
  const from = added.map(([day]) => day).sort()[0] ?? today;
  const until = (day: string): number => sum(added, ([other, cents]) => (other <= day && day < today ? cents : 0));
  const days = steps({ from, to: today });
  noteBalances(
    holder,
    account,
    days.map((day): Point => [day, balance(holder, account, day) + until(day)]),
  );
}

/** A balance of today, with all that has happened so far. */
export function asKnown({ transactions }: Money, cents: number): KnownBalance {
  const day = dayFromNow(0);
  const today = transactions.filter((transaction) => dayOf(transaction) === day);
  // Those that were merged can be separated again.
  const all = today.flatMap((transaction) => [transaction, ...mergedInto(transaction)]);
  return { cents, day, included: all.map(({ id, parentId }) => parentId ?? id) };
}

/**
 * The balances that were entered, or reported by a bank or its files, the newest first. If a file was imported into the
 * wrong account, its balance goes with its lines.
 */
export function knownBalances(holder: Holder, account: Account): KnownBalances {
  const { money } = holder;
  const id = accountId(account);
  const [newest, ...earlier] = (money.known[id] ??= [asKnown(money, balance(holder, account))]);
  const isThere = ({ file }: KnownBalance): boolean =>
    !file || money.transactions.some((line) => line.accountId === id && line.id.startsWith(file));
  const [last = newest, ...others] = [newest, ...earlier].filter(isThere);
  return [last, ...others];
}

/**
 * The same for an account whose bank can't be reached: the balance that it told last still was the right one on the last
 * day that it has reported, and contains what was paid by then.
 */
export function lastKnown(member: Holder & Payer, account: Account): KnownBalances {
  const all = knownBalances(member, account);
  const last = silentSince(member, account);
  return all.map((known) =>
    known.by_bank && last && last >= known.day
      ? { ...known, day: last, has_payment: wasPaid(member, account, last) }
      : known,
  ) as KnownBalances;
}

/**
 * Notes what was in a bank account before the `first` of some days in a file, if the account would have had another balance. Then
 * something is missing: members who are a few days late, or were away for months, only get the newest part from their bank, and
 * some delete payments that were made all the same. What was entered in the `recent` days may not be in the file yet.
 */
export function noteOpening(
  holder: Holder & Payer,
  account: Account,
  first: string,
  cents: number,
  file: string,
  recent = mostDays,
): void {
  const link = account.tradeLineUserData.financialAccountUserData;
  if (account.Key !== 'bank' || !link || isWorking(holder, link)) return;
  const [last] = lastKnown(holder, account);
  if (first <= last.day || balance(holder, account, shiftDays(first, -1)) === cents) return;
  // What the files have is part of this balance, unless another one overlaps: then this one can begin in the middle of a day.
  const isFiled = (line: TransactionRecord): boolean => line.imported === true && line.accountId === accountId(account);
  const overlaps = holder.money.transactions.some(
    (line) => isFiled(line) && !line.id.startsWith(file) && dayOf(line) >= first,
  );
  // What was entered or sent shortly before can be in the file some days later, so it isn't part of it.
  const lately = changesOf(holder, account, { from: shiftDays(first, -recent), to: shiftDays(first, -1) });
  if (lately.some((line) => overlaps || !isFiled(line))) return;
  holder.money.known[accountId(account)] = [
    { cents, day: first, included: [], file },
    ...knownBalances(holder, account),
  ];
}

/** The known balance from which that of a day follows. */
export const knownOn = (all: KnownBalances, day: string): KnownBalance =>
  all.find((known) => known.day <= day) ?? all.at(-1) ?? all[0];

/** From this balance on, transactions change what an account has had. What was worked out for earlier days stays. */
export function beginBalances(holder: Holder, account: Account, known: KnownBalance): void {
  keepPoints(holder, accountId(account), pointsOf(holder, account));
  holder.money.known[accountId(account)] = [known];
}

/** Whether a transaction was already part of a known balance. */
export const isIncluded = ({ day, included, by_bank }: KnownBalance, transaction: TransactionRecord): boolean =>
  dayOf(transaction) < day ||
  included.includes(transaction.parentId ?? transaction.id) ||
  (by_bank === true && !transaction.userCreated && dayOf(transaction) === day);

/**
 * Accounts whose balance the member copies from the bank. Nobody does that for their cash, and the balance of a card in the
 * credit report can come from there.
 */
export const copiedAccounts = (holder: Holder): Account[] =>
  accountsOf(holder).filter((account) => account.Key === 'bank' || (isDebt(account) && !isInReport(account)));

/**
 * The lines of a bank's file are already part of a balance that the member has copied from the bank on the same day. Pay and
 * bills are there in the morning, so for a bank account it doesn't matter when the file is imported. But lenders add a
 * day's purchases and payments at its end, so what only a later file has of that day isn't part of what was owed.
 */
export function includeLines(holder: Holder, lines: TransactionRecord[]): void {
  const today = dayFromNow(0);
  const kinds = new Map(copiedAccounts(holder).map((account) => [accountId(account), account.Key]));
  for (const line of lines) {
    const [kind, day] = [kinds.get(line.accountId), dayOf(line)];
    if (kind && (kind === 'bank' || day === today))
      holder.money.known[line.accountId]?.find((known) => known.day === day)?.included.push(line.id);
  }
}

/** Records the balance that a lender reports to the credit bureau today. */
export function reportBalance({ money }: Holder, { tradeLineLogicalId: id }: Account, cents: number): void {
  money.reported[id] = changed(money.reported[id] ?? [], cents);
}

/**
 * Gives `to` the earlier balances of `from`. This is needed when an account is matched to a loan in the report, and
 * when the account is deleted and only the loan remains. Returns the day on which the balances of `to` itself begin.
 */
export function joinBalances(holder: Holder, from: Account, to: Account): string {
  const known = storedPoints(holder, accountId(to));
  const first = known[0]?.[0] ?? dayFromNow(1);
  keepPoints(holder, accountId(to), [...pointsOf(holder, from).filter(([day]) => day < first), ...known]);
  return first;
}

/** Undoes `joinBalances`: what `to` had before this day belongs to `from` again. */
export function separateBalances(holder: Holder, to: Account, from: Account, day: string): void {
  const { earlier = [], later = [] } = Object.groupBy(storedPoints(holder, accountId(to)), ([other]) =>
    other < day ? 'earlier' : 'later',
  );
  keepPoints(holder, accountId(from), earlier);
  keepPoints(holder, accountId(to), later);
}

export const without = <T>(byId: Record<string, T>, gone: string): Record<string, T> =>
  Object.fromEntries(Object.entries(byId).filter(([id]) => id !== gone));

/** Removes all balances of an account, because another one has taken them over or they were a mistake. */
export function forgetBalances({ money }: Holder, id: string): void {
  money.history = without(money.history, id);
  money.followed &&= without(money.followed, id);
  money.known = without(money.known, id);
  money.paidInto &&= without(money.paidInto, id);
}

/** Whether an account or asset was only added some days ago. If it is deleted, it was a mistake, and leaves no trace. */
export function isJustAdded({ money }: Holder, id: string): boolean {
  const told = money.history[id] ?? [];
  // What replaces something else counts from an earlier day on.
  const is_new = told.length === 2 && told[0]?.[1] === 0 && isRecent(money, id);
  return is_new || !told.some(([day]) => day <= dayFromNow(-daysToCorrect));
}

/**
 * Ends the balances of an account or asset that is deleted: from today on it is worth nothing, and earlier days keep
 * what they had.
 */
export function endBalances(holder: Holder, id: string, as: 'assets' | 'debts'): void {
  const { money } = holder;
  const [points, was_mistake] = [storedPoints(holder, id), isJustAdded(holder, id)];
  forgetBalances(holder, id);
  if (was_mistake) return;
  money.history[id] = changed(points, 0);
  money.ended[id] = as;
  money.endedWith = { ...money.endedWith, [id]: at(points, dayFromNow(0)) };
}
