import { daysBetween, shiftMonths, startOfMonth } from '../../contract/days.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { centsOf } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { accountId, accountsOf, isPastDue, isPaymentTo, openLoans } from '../figures/account.ts';
import { roles } from '../records/money-categories.ts';
import type { Account, AccountLink, Holder } from '../records/money-records.ts';
import { dayOf, isPlanned, mergedInto } from '../records/money-transaction.ts';
import { otherSide } from './transaction-groups.ts';

/** Banks date some purchases a few days later. */
export const mostDays = 3;

/** How many purchases of the same amount and day are compared. Without a limit, a file of equal lines takes minutes. */
export const mostAlike = 50;

/** With fewer equal amounts and days, a file and a bank can agree by chance. */
const leastShared = 3;

/** Where a transaction comes from: "bank", "hand", or the file. The ids of a file's lines differ only at their end. */
export const sourceOf = ({ userCreated, imported, id }: TransactionRecord): string =>
  imported ? id.slice(0, id.lastIndexOf('-')) : userCreated ? 'hand' : 'bank';

/** A purchase as one account sees it. A transfer has two sides. */
interface Side {
  transaction: TransactionRecord;
  account: string;
  /** The other account of a transfer. */
  partner?: string;
  /** Below 0 if the money was spent. */
  cents: number;
  day: number;
  /** There are none on the other side of a transfer, because that account may call it anything. */
  names: string[];
  source: string;
  /** All sources that had reported the purchase before, this one included. */
  sources: ReadonlySet<string>;
  /** The same, with those that turn out to report it now. */
  found: Set<string>;
}

const numberOf = (day: string): number => daysBetween('2000-01-01', day);

/** A name as " greenleaf market ", so that names contain each other only as whole words. */
export function wordsOf(name: string): string {
  const plain = name.normalize('NFKD').replace(/['’\p{M}]/gu, '');
  const words = plain.replace(/[^\p{L}\p{N}]+/gu, ' ').trim();
  return ` ${(words || name).toLowerCase()} `;
}

export const namesOf = ({
  merchantName,
  qfDisplayMerchantName,
  userDisplayMerchantName,
}: TransactionRecord): string[] =>
  [...new Set([merchantName, qfDisplayMerchantName, userDisplayMerchantName])].map(wordsOf);

const areAlike = (names: string[], others: string[]): boolean =>
  names.some((name) => others.some((other) => name.includes(other) || other.includes(name)));

const haveSameCategory = ({ transaction: { userCategoryId: id } }: Side, { transaction: other }: Side): boolean =>
  id !== roles.uncategorized && id === other.userCategoryId;

/** Whether a shop has given money back. What a transfer brings into an account is something else. */
const isRefund = ({ transaction: { income, userCategoryId: id } }: Side): boolean =>
  income && id > 0 && ![roles.income, roles.transfer, roles.debt, roles.uncategorized].includes(id);
const isReceived = ({ transaction: { income }, cents }: Side): boolean => !income && cents > 0;

/** Whether only the other account has reported a transfer so far. */
const isUnreported = ({ names, transaction }: Side): boolean => !names.length && !transaction.merged;

function sidesOf(transaction: TransactionRecord): Side[] {
  const source = sourceOf(transaction);
  const merged = mergedInto(transaction);
  const side = (seen: TransactionRecord, names: string[]): Side => {
    const sources = new Set([source, ...merged.filter(({ income }) => income === seen.income).map(sourceOf)]);
    return {
      transaction,
      account: seen.accountId,
      partner: seen.accountIdTo ?? seen.accountIdFrom,
      cents: (seen.income ? 1 : -1) * centsOf(seen.amount),
      day: numberOf(dayOf(seen)),
      names,
      source,
      sources,
      found: new Set(sources),
    };
  };
  const is_transfer = transaction.accountIdTo || transaction.accountIdFrom;
  return [side(transaction, namesOf(transaction)), ...(is_transfer ? [side(otherSide(transaction), [])] : [])];
}

/** Decides whether two sides belong to the same purchase. That can depend on what else each source has reported. */
class Comparison {
  private readonly _transactions: readonly TransactionRecord[];
  private readonly _links: ReadonlyMap<string, AccountLink | undefined>;
  private readonly _kinds: ReadonlyMap<string, string>;
  private readonly _places: ReadonlyMap<string, Side[]>;
  private readonly _loans: readonly Account[];
  /** The banks are reporting right now, so they know every day up to today. */
  private readonly _banks_report: boolean;
  private _periods?: Map<string, { from: number; to: number }>;
  private _merchants?: string[];
  /** By two accounts: see `_daysLater`. */
  private readonly _imports = new Map<string, number>();

  constructor(holder: Holder, transactions: readonly TransactionRecord[], sides: Side[], banks_report: boolean) {
    this._transactions = transactions;
    this._banks_report = banks_report;
    this._loans = openLoans(holder);
    this._places = Map.groupBy(sides, ({ cents, day }) => `${cents} ${day}`);
    this._kinds = new Map(accountsOf(holder).map((account) => [accountId(account), account.Key]));
    this._links = new Map(
      accountsOf(holder).map((account) => [accountId(account), account.tradeLineUserData.financialAccountUserData]),
    );
  }

  /** The sides with the same amount on the day that is `later` days after this one. */
  near({ cents, day }: Side, later: number): Side[] {
    return this._places.get(`${cents} ${day + later}`)?.slice(0, mostAlike) ?? [];
  }

  /** For sides with the same amount, at most three days apart. */
  isSame(a: Side, b: Side): boolean {
    return (this.isOneAccount(a, b) ? this._haveSameName(a, b) : areAlike(a.names, b.names)) && this.fits(a, b);
  }

  /** Whether two sides are the same purchase, apart from their names. */
  fits(a: Side, b: Side): boolean {
    if (!this._haveSameAccount(a, b) || this._catchesUp(a, b)) return false;
    if ((isRefund(a) && isReceived(b)) || (isReceived(a) && isRefund(b))) return false;
    if (a.day === b.day) return true;
    if (a.source !== 'hand' && b.source !== 'hand') return isUnreported(a) || isUnreported(b) || this.isKnown(a, b);
    const [entered, other] = a.source === 'hand' ? [a, b] : [b, a];
    // Some purchases are entered a day late. But as long as the other source can still report one of the same day, it's
    // that one.
    if (entered.day > other.day) return this.isSettled(entered, other);
    // What a bank has sent is compared again a few days later, but not the lines of a file.
    return other.source !== 'bank' || !this._hasOther(entered, other);
  }

  /** Whether the source of a side has another purchase that the entry is at least as likely to be. */
  private _hasOther(entered: Side, side: Side): boolean {
    const apart = side.day - entered.day;
    const is_named = this._haveSameName(entered, side);
    for (let later = -apart; later < apart; later++)
      for (const other of this.near(entered, later))
        if (
          other.source === side.source &&
          other.account === side.account &&
          !other.found.has('hand') &&
          (!is_named || this._haveSameName(entered, other))
        )
          return true;
    return false;
  }

  /** Whether the source of a side has surely reported everything that was paid until the day of an entry. */
  isSettled(entered: Side, side: Side): boolean {
    return (this._periodOf(side)?.to ?? -Infinity) > entered.day + mostDays;
  }

  /** Whether one of two sides would have a second purchase if there were any, because its source knows both days. */
  isKnown(arriving: Side, there: Side): boolean {
    const knows = (side: Side): boolean => {
      const { from, to } = this._periodOf(side) ?? { from: Infinity, to: -Infinity };
      return from <= Math.min(arriving.day, there.day) && to >= Math.max(arriving.day, there.day);
    };
    // An earlier file may lack its newest purchases, because they were still pending. But if it has one from a later day,
    // it's most likely the same: some files have the day of a purchase, and others the one on which it was posted.
    const is_listed = there.source === 'bank' || arriving.day < there.day || this.isSettled(arriving, there);
    return knows(arriving) || (is_listed && knows(there));
  }

  /** Whether a name that the member has typed is that of a merchant. */
  isMerchant({ names }: Side): boolean {
    this._merchants ??= [
      ...new Set(
        this._transactions.flatMap((transaction) =>
          sourceOf(transaction) === 'hand' || transaction.virtualTransfer
            ? []
            : [transaction.merchantName, transaction.qfDisplayMerchantName],
        ),
      ),
    ].map(wordsOf);
    return areAlike(names, this._merchants);
  }

  /**
   * Whether one side is the regular payment to a loan that was past due. What the member enters first in such a month is
   * most likely the payment that they had missed, which has the same amount.
   */
  private _catchesUp(a: Side, b: Side): boolean {
    const [entered, regular] = a.source === 'hand' ? [a, b] : [b, a];
    if (entered.source !== 'hand') return false;
    const { transaction } = entered;
    const day = dayOf(transaction);
    const loan = this._loans.find((loan) => isPaymentTo(loan, transaction) && isPastDue(loan, day));
    const isEarlier = (other: TransactionRecord): boolean =>
      other !== transaction &&
      other.userCreated === true &&
      other.amount === transaction.amount &&
      dayOf(other) >= startOfMonth(day) &&
      dayOf(other) <= day;
    if (!loan || this._transactions.some((other) => isEarlier(other) && isPaymentTo(loan, other))) return false;
    // Earlier payments may not name the loan, so they only have the side of the account that paid.
    const paid = { ...regular, cents: -Math.abs(regular.cents) };
    return [1, 2].some((months) => {
      const earlier = numberOf(shiftMonths(dayOf(regular.transaction), -months));
      return this.near(paid, earlier - paid.day).some((other) => this._haveSameName(paid, other));
    });
  }

  private _haveSameName(a: Side, b: Side): boolean {
    return !a.names.length || !b.names.length || areAlike(a.names, b.names);
  }

  /**
   * Whether both sides were seen in one account, or went to one. Otherwise, an equal amount can be chance, so something
   * else has to tell that they are the same: their names or, if the member has entered one of them, their category.
   */
  isOneAccount(a: Side, b: Side): boolean {
    if (a.account === b.account || (a.partner !== undefined && a.partner === b.partner)) return true;
    return this._isFileOf(a, b) || this._isFileOf(b, a);
  }

  /**
   * Whether a line comes from the file of a linked account, but was imported into another one, such as Cash. Then the bank
   * has many of the lines there, with the same amount and day. Some files have the day on which a purchase was posted.
   */
  private _isFileOf({ transaction, account: into, day }: Side, sent: Side): boolean {
    if (!transaction.imported || sent.source !== 'bank') return false;
    const accounts = `${into} ${sent.account}`;
    if (!this._imports.has(accounts)) this._imports.set(accounts, this._daysLater(into, sent));
    const most = this._imports.get(accounts) ?? -1;
    return day - sent.day <= most && day >= sent.day;
  }

  /** How many days later than the bank the files in an account can have its purchases. -1 if they are others. */
  private _daysLater(into: string, sent: Side): number {
    const { from, to } = this._periodOf(sent) ?? { from: Infinity, to: -Infinity };
    const all = this._transactions
      .flatMap((top) => [top, ...mergedInto(top)])
      .filter((record) => numberOf(dayOf(record)) >= from && numberOf(dayOf(record)) <= to);
    const keyOf = (record: TransactionRecord, earlier = 0): string =>
      `${record.income ? '+' : '-'}${centsOf(record.amount)} ${numberOf(dayOf(record)) - earlier}`;
    const reported = new Set(
      all
        .filter((record) => sourceOf(record) === 'bank' && record.accountId === sent.account)
        .map((record) => keyOf(record)),
    );
    const lines = all.filter(({ imported, accountId }) => imported && accountId === into);
    const isShared = (most: number, least: number): boolean => {
      const days = Array.from({ length: most + 1 }, (_, later) => later);
      const shared = lines.filter((line) => days.some((later) => reported.has(keyOf(line, later)))).length;
      return shared >= leastShared && shared > lines.length * least;
    };
    return isShared(mostDays, 1 / 2) ? mostDays : isShared(0, 1 / 4) ? 0 : -1;
  }

  private _haveSameAccount(a: Side, b: Side): boolean {
    if (a.partner && b.partner && a.partner !== b.partner) return false;
    return a.account === b.account || this._mayHold(a.account, b) || this._mayHold(b.account, a);
  }

  /** Until an account was linked, the member may have entered its purchases in Cash, or in another one of its kind. */
  private _mayHold(account: string, { account: own, day }: Side): boolean {
    const since = this._links.get(own)?.bank?.since;
    const is_likely = ['cash', this._kinds.get(own)].includes(this._kinds.get(account));
    return is_likely && since !== undefined && day <= numberOf(since) && this._links.get(account)?.synced === false;
  }

  /** The days that a file covers, or that a bank has reported of an account. */
  private _periodOf({ source, transaction }: Side): { from: number; to: number } | undefined {
    const nameOf = (from: string, { accountId }: TransactionRecord): string =>
      from === 'bank' ? `bank ${accountId}` : from;
    if (!this._periods) {
      this._periods = new Map();
      for (const top of this._transactions)
        for (const record of [top, ...mergedInto(top)]) {
          const name = nameOf(sourceOf(record), record);
          const day = numberOf(dayOf(record));
          const { from, to } = this._periods.get(name) ?? { from: day, to: day };
          this._periods.set(name, { from: Math.min(from, day), to: Math.max(to, day) });
        }
    }
    const period = this._periods.get(nameOf(source, transaction));
    if (!period || source !== 'bank') return period;
    const until = this._banks_report ? dayFromNow(0) : this._links.get(transaction.accountId)?.bank?.until;
    return { from: period.from, to: until ? Math.max(period.to, numberOf(until)) : period.to };
  }
}

/** What was found to be the same. */
class Pairs {
  readonly all: [incoming: TransactionRecord, existing: TransactionRecord][] = [];
  private readonly _banks_report: boolean;
  /** These were found to be the same as another one, which stays. */
  private readonly _gone = new Set<TransactionRecord>();

  constructor(banks_report: boolean) {
    this._banks_report = banks_report;
  }

  /** No source reports the same purchase twice. */
  mayAdd(side: Side, other: Side): boolean {
    const has_gone = this._gone.has(side.transaction) || this._gone.has(other.transaction);
    return !has_gone && ![...side.found].some((source) => other.found.has(source));
  }

  add(side: Side, other: Side): void {
    const [stays, goes] = this._banks_report ? [side, other] : [other, side];
    this._gone.add(goes.transaction);
    for (const source of goes.found) stays.found.add(source);
    this.all.push([side.transaction, other.transaction]);
  }
}

/** On each day, the same name is surer than none: a card can receive a refund and a payment of the same amount. */
function pairNearest(coming: Side[], comparison: Comparison, pairs: Pairs): void {
  for (let apart = 0; apart <= mostDays; apart++)
    for (const is_named of [true, false])
      for (const side of coming)
        for (const later of new Set([-apart, apart]))
          for (const other of comparison.near(side, later))
            if (
              (!is_named || areAlike(side.names, other.names)) &&
              pairs.mayAdd(side, other) &&
              comparison.isSame(side, other)
            )
              pairs.add(side, other);
}

/** The lines of a file can be the parts of a split purchase, but only if all of them are there. */
function pairParts(file: string, existing: readonly TransactionRecord[], comparison: Comparison, pairs: Pairs): void {
  const found = new Set(pairs.all.map(([, { id }]) => id));
  const parts = existing.filter(({ parentId }) => parentId && !found.has(parentId));
  for (const all of Map.groupBy(parts, ({ parentId }) => parentId).values()) {
    const lines = new Map<Side, Side>();
    for (const part of all.flatMap((transaction) => sidesOf(transaction).slice(0, 1))) {
      const isLine = (line: Side): boolean =>
        line.source === file && !lines.has(line) && pairs.mayAdd(line, part) && comparison.isSame(line, part);
      const line = comparison.near(part, 0).find(isLine);
      if (!line) break;
      lines.set(line, part);
    }
    if (lines.size === all.length) for (const [line, part] of lines) pairs.add(line, part);
  }
}

/**
 * What the member wrote needn't name the merchant: "Lunch with Sam". Then nothing else may fit. The same goes for
 * transfers in files, because the app names them after the other account.
 */
function pairUnnamed(coming: Side[], comparison: Comparison, pairs: Pairs): void {
  const days = Array.from({ length: 2 * mostDays + 1 }, (_, apart) => apart - mostDays);
  const fitting = coming.flatMap((side) =>
    days
      .flatMap((later) => comparison.near(side, later))
      .filter(
        (other) => other.source === 'hand' && (comparison.isOneAccount(side, other) || haveSameCategory(side, other)),
      )
      .filter((other) => pairs.mayAdd(side, other) && comparison.fits(side, other))
      .map((other) => [side, other] as const),
  );
  const is_file = coming[0]?.transaction.imported === true;
  const entered = [...new Set(fitting.map(([, other]) => other))];
  const unnamed = new Set(entered.filter((other) => (is_file && other.partner) || !comparison.isMerchant(other)));
  const possible = fitting.filter(([, other]) => unnamed.has(other));
  const times = new Map<Side, number>();
  for (const side of possible.flat()) times.set(side, (times.get(side) ?? 0) + 1);
  for (const [side, other] of possible) if (times.get(side) === 1 && times.get(other) === 1) pairs.add(side, other);
  // If nothing else can arrive, it's one of those that fit. The lines of a file are compared only once.
  const isLast = (side: Side, other: Side): boolean =>
    (is_file && comparison.isOneAccount(side, other)) || comparison.isSettled(other, side);
  const unlike = ([side, other]: readonly [Side, Side]): number =>
    Math.abs(side.day - other.day) + (haveSameCategory(side, other) ? 0 : 2 * mostDays);
  for (const [side, other] of possible.toSorted((a, b) => unlike(a) - unlike(b)))
    if (isLast(side, other) && pairs.mayAdd(side, other)) pairs.add(side, other);
}

/**
 * Finds transfers that the member enters after the bank or a file has reported them. Their names are those of the other
 * accounts, so anything fits that isn't surely a purchase.
 */
function pairTransfers(entered: Side[], comparison: Comparison, pairs: Pairs): void {
  const [sure, possible] = [
    [roles.transfer, roles.debt],
    [roles.uncategorized, roles.income],
  ];
  for (const categories of [sure, possible])
    for (let apart = 0; apart <= mostDays; apart++)
      for (const side of entered.filter(({ partner }) => partner))
        for (const later of new Set([-apart, apart]))
          for (const other of comparison.near(side, later))
            if (
              other.source !== 'hand' &&
              categories.includes(other.transaction.userCategoryId) &&
              comparison.isOneAccount(side, other) &&
              pairs.mayAdd(side, other) &&
              comparison.fits(side, other)
            )
              pairs.add(side, other);
}

const unnamed = (side: Side): Side => ({ ...side, names: [] });

/**
 * Two sources can have names for the same merchant that aren't alike, such as "AMZN MKTP" and "Amazon". If they know the
 * same days, what is left of one is what is left of the other. Savings that are reserved for a goal never left the bank.
 */
function pairLeftOver(coming: Side[], comparison: Comparison, pairs: Pairs): void {
  const isPaid = ({ source, transaction }: Side): boolean => source !== 'hand' && !transaction.virtualTransfer;
  for (let apart = 0; apart <= mostDays; apart++) {
    const fitting = coming.flatMap((side) =>
      [...new Set([-apart, apart])]
        .flatMap((later) => comparison.near(side, later))
        .filter((other) => isPaid(other) && comparison.isOneAccount(side, other) && pairs.mayAdd(side, other))
        .filter((other) => comparison.isKnown(side, other) && comparison.fits(unnamed(side), unnamed(other)))
        .map((other) => [side, other] as const),
    );
    // One purchase can be in several files.
    for (const one of Map.groupBy(fitting, ([, { source }]) => source).values()) {
      const times = new Map<Side, number>();
      for (const side of one.flat()) times.set(side, (times.get(side) ?? 0) + 1);
      for (const [side, other] of one)
        if (times.get(side) === times.get(other) && pairs.mayAdd(side, other)) pairs.add(side, other);
    }
  }
}

/**
 * Finds out which of the transactions that arrive together are purchases that are there already, the nearest days first.
 * All that arrive have the same source. Returns pairs of one that arrives and one that is there.
 *
 * A purchase can stand for one transaction from the bank, one entry by hand and one line of each file. So what the bank
 * sends can be in several pairs, and everything else in one at most.
 */
export function samePurchases(holder: Holder, incoming: TransactionRecord[], there: TransactionRecord[]): Pairs['all'] {
  const [first] = incoming;
  if (!first) return [];
  const source = sourceOf(first);
  const [is_bank, is_file] = [source === 'bank', first.imported];
  // Neither a bank nor another file knows what the member has corrected.
  const corrected = new Map(
    there
      .filter(({ importedAs, imported, parentId }) => source !== 'hand' && importedAs && imported && !parentId)
      .map((transaction) => [transaction.id, transaction]),
  );
  const accounts = new Set(incoming.map(({ accountId }) => accountId));
  const existing = there.map((transaction) => {
    const { importedAs, accountId } = transaction;
    if (!importedAs || !corrected.has(transaction.id)) return transaction;
    // If the file was imported into the wrong account, the next one goes into the right one.
    const account = accounts.has(importedAs.accountId) ? importedAs.accountId : accountId;
    return { ...transaction, ...importedAs, accountId: account };
  });
  const [amounts, today] = [new Set(incoming.map(({ amount }) => centsOf(amount))), dayFromNow(0)];
  // Planned payments and reserved savings only arrive in a file that was downloaded here.
  const mayArrive = (transaction: TransactionRecord): boolean =>
    isPlanned(transaction) ? is_file && dayOf(transaction) > today : is_file || !transaction.virtualTransfer;
  const alike = existing.filter((transaction) => amounts.has(centsOf(transaction.amount)) && mayArrive(transaction));
  const coming = incoming.flatMap(sidesOf).sort((a, b) => a.day - b.day);
  const known = alike.filter(({ parentId }) => !parentId).flatMap(sidesOf);
  const comparison = new Comparison(holder, [...incoming, ...existing], [...known, ...coming], is_bank);
  const pairs = new Pairs(is_bank);
  pairNearest(coming, comparison, pairs);
  if (is_file) pairParts(source, existing, comparison, pairs);
  if (is_bank || is_file) {
    pairUnnamed(coming, comparison, pairs);
    pairLeftOver(coming, comparison, pairs);
  } else pairTransfers(coming, comparison, pairs);
  return pairs.all.map(([arriving, found]) => [arriving, corrected.get(found.id) ?? found]);
}
