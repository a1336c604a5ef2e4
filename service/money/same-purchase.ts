import { daysBetween, shiftMonths, startOfMonth } from '../../contract/days.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { centsOf } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { accountId, accountsOf, isPastDue } from '../figures/account.ts';
import { debtsPaid } from '../figures/loan-payments.ts';
import { roles } from '../records/money-categories.ts';
import type { Account, Money } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { dayOf, isPlanned, mergedInto, mostDays, sameName } from '../records/money-transaction.ts';
import { isCheck, isWithdrawal } from './merchant-text.ts';
import { otherSide } from './transaction-groups.ts';

/** After this many days, a bank has usually reported all that was paid on a day. */
export const usualDays = 3;

/** Members enter a check when they write it. After this many days, nearly all have been cashed. */
export const mostDaysToCash = 30;

/** How many purchases of the same amount and day are compared. Without a limit, a file of equal lines takes minutes. */
export const mostAlike = 50;

/** Where a transaction comes from: "bank", "hand", or the file. The ids of a file's lines differ only at their end. */
export const sourceOf = ({ userCreated, imported, id }: TransactionRecord): string =>
  imported ? id.slice(0, id.lastIndexOf('-')) : userCreated ? 'hand' : 'bank';

/**
 * A name as " greenleaf market ", so that names contain each other only as whole words. For "Quay's", some banks write
 * "QUAY S".
 */
export function wordsOf(name: string): string {
  const plain = name.normalize('NFKD').replace(/['’\p{M}]/gu, '');
  const words = plain.replace(/[^\p{L}\p{N}]+/gu, ' ').trim();
  return ` ${(words || name).toLowerCase().replace(/(?<=\p{L}{2}) s(?= |$)/gu, 's')} `;
}

export const namesOf = ({
  merchantName,
  qfDisplayMerchantName,
  userDisplayMerchantName,
}: TransactionRecord): string[] =>
  [...new Set([merchantName, qfDisplayMerchantName, userDisplayMerchantName])].map(wordsOf);

/**
 * The day on which an account was added or linked. Until then, the member may have entered its purchases in Cash. A card in the
 * credit report is only added with its first entry or file.
 */
function inCashUntil(known: Money['known'], account: Account): string {
  const { bank, matched } = account.tradeLineUserData.financialAccountUserData ?? {};
  const typed = account.budgetingId ? (matched?.typed ?? known[accountId(account)]) : undefined;
  return bank?.since ?? typed?.at(-1)?.day ?? dayFromNow(0);
}

/** A purchase as one account sees it. A transfer has two sides. */
interface Side {
  transaction: TransactionRecord;
  account: string;
  /** The other account of a transfer. */
  partner?: string;
  /** Below 0 if the money was spent. */
  cents: number;
  day: number;
  /** There are none if only the other account of a transfer has reported it. */
  names: string[];
  source: string;
  /** All sources that have reported the purchase. */
  sources: Set<string>;
}

const numberOf = (day: string): number => daysBetween('2000-01-01', day);

function sidesOf(transaction: TransactionRecord): Side[] {
  const source = sourceOf(transaction);
  const merged = mergedInto(transaction);
  const side = (seen: TransactionRecord, names: string[]): Side => ({
    transaction,
    account: seen.accountId,
    partner: seen.accountIdTo ?? seen.accountIdFrom,
    cents: (seen.income ? 1 : -1) * centsOf(seen.amount),
    day: numberOf(dayOf(seen)),
    names,
    source,
    sources: new Set([source, ...merged.filter(({ income }) => income === seen.income).map(sourceOf)]),
  });
  const is_transfer = transaction.accountIdTo || transaction.accountIdFrom;
  return [side(transaction, namesOf(transaction)), ...(is_transfer ? [side(otherSide(transaction), [])] : [])];
}

/** Whether this account may call a transfer anything, because it hasn't reported it yet. */
const isUnnamed = ({ names, source, partner }: Side): boolean =>
  !names.length || (source === 'hand' && partner !== undefined);

/** The parts of a split purchase, planned payments and reserved savings are only in files that were downloaded here. */
const isOnlyOurs = (transaction: TransactionRecord): boolean =>
  Boolean(transaction.parentId ?? transaction.virtualTransfer) || isPlanned(transaction);

/** What two sides have in common besides their amount. What says most comes first. */
const likeness = { name: 0, category: 1, none: 2 };

function likenessOf(a: Side, b: Side): number {
  if (a.names.some((name) => b.names.some((other) => name.includes(other) || other.includes(name))))
    return likeness.name;
  const [first, second] = [a, b].map(({ transaction }) => transaction.userCategoryId);
  const isPurchase = (id = 0): boolean =>
    id > 0 && ![roles.income, roles.transfer, roles.debt, roles.uncategorized].includes(id);
  const is_transfer = (isUnnamed(a) || isUnnamed(b)) && !isPurchase(first) && !isPurchase(second);
  const is_equal = Boolean(first) && first !== roles.uncategorized && first === second;
  return is_equal || is_transfer ? likeness.category : likeness.none;
}

/** Decides whether two sides with the same amount belong to the same purchase. */
class Comparison {
  private readonly _transactions: readonly TransactionRecord[];
  private readonly _accounts: ReadonlyMap<string, Account>;
  private readonly _known: Money['known'];
  /** The day on which the member's first bank account was added or linked. */
  private readonly _firstBank: number;
  private readonly _debtsPaid: ReturnType<typeof debtsPaid>;
  private readonly _places: ReadonlyMap<string, Side[]>;
  /** The banks are reporting right now, so they know every day up to today. */
  private readonly _banks_report: boolean;
  private _periods?: Map<string, { from: number; to: number }>;
  /** By file and account: see `_isFileOf`. */
  private readonly _files = new Map<string, boolean>();

  constructor(member: Member, transactions: readonly TransactionRecord[], sides: Side[], banks_report: boolean) {
    this._transactions = transactions;
    this._accounts = new Map(accountsOf(member).map((account) => [accountId(account), account]));
    this._known = member.money.known;
    const banks = accountsOf(member).filter(({ Key }) => Key === 'bank');
    this._firstBank = Math.min(...banks.map((bank) => numberOf(inCashUntil(this._known, bank))));
    this._debtsPaid = debtsPaid(member);
    this._places = Map.groupBy(sides, ({ cents, day }) => `${cents} ${day}`);
    this._banks_report = banks_report;
  }

  /** The sides with the same amount on the day that is `later` days after this one. */
  near({ cents, day }: Side, later: number): Side[] {
    return this._places.get(`${cents} ${day + later}`)?.slice(0, mostAlike) ?? [];
  }

  /** `alike` says what the two have in common. */
  isSame(arriving: Side, there: Side, alike: number): boolean {
    const [entered, other] = there.source === 'hand' ? [there, arriving] : [arriving, there];
    const is_alike = alike !== likeness.none;
    if (entered.partner && other.partner && entered.partner !== other.partner) return false;
    if (isOnlyOurs(there.transaction)) return alike === likeness.name && arriving.day === there.day;
    const is_elsewhere = entered.account !== other.account;
    // Banks only have the number of a check.
    const mayBeSame = (): boolean =>
      is_alike || isCheck(other.transaction) || this._hadOnlyCash(entered, other) || this._isFileOf(entered, other);
    if (is_elsewhere && !(this._isInCash(entered, other) && mayBeSame())) return false;
    // Only checks are cashed so late.
    const is_late = arriving.day - there.day > mostDays;
    if (is_late && (there.source !== 'hand' || there.transaction.inFile)) return false;
    if (this._makesUp(entered, other)) return false;
    // A source that knows both days would have two purchases if there were any. But the newest ones were still pending when
    // an earlier file was downloaded.
    const pending = there.transaction.imported && arriving.day > there.day ? usualDays + 1 : 0;
    // The first purchases in a file can have been entered some days before it begins.
    const is_before = there.source === 'hand' && there.day < arriving.day && this._knows(arriving, arriving.day);
    if (is_before || this._knows(arriving, there.day) || this._knows(there, arriving.day + pending)) return true;
    // An entry without a category can be any purchase.
    const is_open = entered.source === 'hand' && entered.transaction.userCategoryId === roles.uncategorized;
    if (!is_alike && !is_open) return false;
    if (entered.day === other.day || isUnnamed(entered) || isUnnamed(other)) return true;
    // Banks date purchases later than members do. So what is entered for a later day can be the next one.
    return entered.source === 'hand' && entered.day < other.day && !this._mayBeNearer(entered, other, alike);
  }

  /** Whether an entry may be a purchase on a nearer day, which was entered a day late. */
  private _mayBeNearer(entered: Side, { source, account, day }: Side, alike: number): boolean {
    const apart = day - entered.day;
    return Array.from({ length: 2 * apart }, (_, later) => later - apart)
      .flatMap((later) => this.near(entered, later))
      .filter((other) => other.source === source && other.account === account && !other.sources.has('hand'))
      .some((other) => likenessOf(entered, other) <= alike);
  }

  private _isInCash(a: Side, b: Side): boolean {
    const isCash = ({ account, transaction }: Side): boolean =>
      this._accounts.get(account)?.Key === 'cash' && transaction.accountId === account;
    const [cash, own] = isCash(a) ? [a, b] : [b, a];
    const account = this._accounts.get(own.account);
    // What was entered shortly before can still have been pending on that day.
    const first = Math.min(cash.day, own.day);
    return isCash(cash) && account !== undefined && first <= numberOf(inCashUntil(this._known, account));
  }

  /**
   * Until members have a bank account here, they enter everything in Cash. What they call "Rent" can be "CHECK 1044" in a
   * file, so the amount is enough. The import names these lines, and the member can add them all the same. Nobody is asked
   * about what a bank reports, so there, the amount has to be one that is hardly ever equal by chance.
   */
  private _hadOnlyCash({ source, day, cents }: Side, { transaction }: Side): boolean {
    const is_rare = Math.abs(cents) >= 2_000 && cents % 100 !== 0;
    const is_enough = transaction.imported === true || is_rare;
    return source === 'hand' && is_enough && !isWithdrawal(transaction) && day <= this._firstBank;
  }

  /**
   * Whether one side is in the file of the account of the other one, which uses other names: the bank has most of its lines,
   * too.
   */
  private _isFileOf(a: Side, b: Side): boolean {
    const [line, own] = a.transaction.imported ? [a, b] : [b, a];
    if (!line.transaction.imported || own.source !== 'bank') return false;
    const key = `${line.source} ${own.account}`;
    const is_same = this._files.get(key) ?? this._hasMostOf(own, line.source);
    this._files.set(key, is_same);
    return is_same;
  }

  /** Whether the bank has reported most lines of a file, at least three, in the account of this side. */
  private _hasMostOf(own: Side, file: string): boolean {
    const records = this._transactions.flatMap((top) => [top, ...mergedInto(top)]);
    const keyOf = (record: TransactionRecord, earlier = 0): string =>
      `${record.income} ${centsOf(record.amount)} ${numberOf(dayOf(record)) - earlier}`;
    const sent = records.filter((record) => sourceOf(record) === 'bank' && record.accountId === own.account);
    const reported = new Set(sent.map((record) => keyOf(record)));
    const lines = records.filter((record) => sourceOf(record) === file && this._knows(own, numberOf(dayOf(record))));
    const shared = lines.filter((line) => [0, 1, 2, 3].some((earlier) => reported.has(keyOf(line, earlier))));
    return shared.length >= 3 && shared.length > lines.length / 2;
  }

  /** Whether the source of a side has reported everything that was paid on this day. What is entered is never complete. */
  private _knows({ source, transaction }: Side, day: number): boolean {
    this._periods ??= this._findPeriods();
    const period = this._periods.get(periodName(source, transaction));
    return period !== undefined && day >= period.from && day <= period.to;
  }

  private _findPeriods(): Map<string, { from: number; to: number }> {
    const periods = new Map<string, { from: number; to: number }>();
    for (const record of this._transactions.flatMap((top) => [top, ...mergedInto(top)])) {
      const [source, day] = [sourceOf(record), numberOf(dayOf(record))];
      if (source === 'hand') continue;
      const name = periodName(source, record);
      const { from, to } = periods.get(name) ?? { from: day, to: day };
      periods.set(name, { from: Math.min(from, day), to: Math.max(to, day) });
    }
    for (const [id, account] of this._accounts) {
      const period = periods.get(periodName('bank', { accountId: id }));
      const until = account.tradeLineUserData.financialAccountUserData?.bank?.until;
      // The newest purchases can still arrive.
      if (period && until) period.to = numberOf(this._banks_report ? dayFromNow(0) : until) - usualDays - 1;
    }
    return periods;
  }

  /**
   * Whether an entry has made up for a missed payment to a loan, and the other side is the regular one, which follows
   * within days and has the same amount. It is what the member enters first in a month in which the loan is past due.
   */
  private _makesUp({ source, transaction }: Side, { transaction: regular }: Side): boolean {
    const day = dayOf(transaction);
    const loan = source === 'hand' && this._debtsPaid(transaction).find((debt) => isPastDue(debt, day));
    if (!loan) return false;
    const alike = this._transactions.filter(({ amount }) => amount === transaction.amount);
    const isEarlier = (other: TransactionRecord): boolean =>
      other !== transaction && other.userCreated === true && dayOf(other) >= startOfMonth(day) && dayOf(other) <= day;
    if (alike.some((other) => isEarlier(other) && this._debtsPaid(other).includes(loan))) return false;
    const before = [1, 2].map((months) => shiftMonths(dayOf(regular), -months));
    const { qfDisplayMerchantName: name } = regular;
    return alike.some((other) => before.includes(dayOf(other)) && sameName(other.qfDisplayMerchantName, name));
  }
}

const periodName = (source: string, { accountId }: Pick<TransactionRecord, 'accountId'>): string =>
  source === 'bank' ? `bank ${accountId}` : source;

/**
 * Finds out which of the transactions that arrive together are purchases that are there already, because a bank, each file
 * and the member list the same ones. These are equal amounts in one account, at most five days apart. Those that have most
 * in common are taken first, then the nearest. Of other accounts, only Cash is compared, until the member says that two
 * accounts are the same (`match`). Returns pairs of one that arrives and one that is there.
 *
 * All that arrive have the same source, which lists a purchase once. So what is there is in one pair at most, and so is what
 * arrives, except that one transaction from a bank can stand for an entry and for a line of each file, and that a file with
 * both accounts of a transfer lists it for each of them.
 */
export function samePurchases(
  member: Member,
  incoming: TransactionRecord[],
  there: TransactionRecord[],
): [incoming: TransactionRecord, existing: TransactionRecord][] {
  const [first] = incoming;
  if (!first) return [];
  const [is_bank, is_file] = [sourceOf(first) === 'bank', first.imported];
  const amounts = new Set(incoming.map(({ amount }) => centsOf(amount)));
  const accounts = new Set(incoming.map(({ accountId }) => accountId));
  /** Neither a bank nor another file knows what the member has corrected in a line. */
  const asReported = (transaction: TransactionRecord): TransactionRecord => {
    const { importedAs, accountId } = transaction;
    if (!importedAs || transaction.parentId || !(is_bank || is_file)) return transaction;
    // If the file was imported into the wrong account, the next one goes into the right one.
    return {
      ...transaction,
      ...importedAs,
      accountId: accounts.has(importedAs.accountId) ? importedAs.accountId : accountId,
    };
  };
  const today = dayFromNow(0);
  // Once its day has come, a planned payment only says that the real one is missing.
  const mayArrive = (transaction: TransactionRecord): boolean =>
    isPlanned(transaction) ? is_file && dayOf(transaction) > today : is_file || !isOnlyOurs(transaction);
  const known = there.filter(mayArrive).flatMap((transaction) => {
    const reported = asReported(transaction);
    return amounts.has(centsOf(reported.amount)) ? sidesOf(reported).map((side) => ({ ...side, transaction })) : [];
  });
  const coming = incoming.flatMap(sidesOf).sort((a, b) => a.day - b.day);
  const comparison = new Comparison(member, [...incoming, ...there], [...known, ...coming], is_bank);
  const pairs: [TransactionRecord, TransactionRecord][] = [];
  const gone = new Set<TransactionRecord | Side>();
  const listed = (side: Side): TransactionRecord | Side => (is_file ? side : side.transaction);
  const find = (side: Side, later: number, alike: number): void => {
    for (const other of comparison.near(side, later)) {
      if (gone.has(side.transaction)) return;
      if (gone.has(listed(other)) || [...other.sources].some((source) => side.sources.has(source))) continue;
      if (likenessOf(side, other) !== alike || !comparison.isSame(side, other, alike)) continue;
      pairs.push([side.transaction, other.transaction]);
      gone.add(listed(other));
      if (!is_bank) gone.add(side.transaction);
      for (const source of other.sources) side.sources.add(source);
    }
  };
  // Members see what is there, so what they enter all the same is something else, unless its name or category says so.
  const levels = Object.values(likeness).filter((alike) => is_bank || is_file || alike !== likeness.none);
  for (const alike of levels)
    for (let apart = 0; apart <= mostDays; apart++)
      for (const side of coming) for (const later of new Set([-apart, apart])) find(side, later, alike);
  const checks = is_bank || is_file ? coming.filter(({ transaction }) => isCheck(transaction)) : [];
  for (const alike of levels)
    for (let earlier = mostDays + 1; earlier <= mostDaysToCash; earlier++)
      for (const check of checks) find(check, -earlier, alike);
  return pairs;
}
