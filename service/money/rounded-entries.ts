import { daysBetween, shiftDays } from '../../contract/days.ts';
import { type Period, steps } from '../../contract/periods.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { accountId, accountsOf, everyAccount, isDebt } from '../figures/account.ts';
import { roles } from '../records/money-categories.ts';
import type { Holder, Rule } from '../records/money-records.ts';
import { dayOf, isByHand, mergedInto, mostDays } from '../records/money-transaction.ts';
import { ruleOfMerchant } from './applied-rules.ts';
import { merge } from './merges.ts';
import { isAboutDue, isPayment } from './payments.ts';
import { areAlike, inCashUntil, mostAlike } from './same-purchase.ts';
import { daysApart, late } from './schedule.ts';

// Many people round what they type. Unless it is for a bill, a single amount that is nearly the same proves nothing, so all
// entries of a merchant are compared together. Equal amounts are compared one by one as soon as they arrive: see
// `samePurchases`. Only those that a bank has under another name and in another category are compared here, too.

interface Pair {
  entry: TransactionRecord;
  payment: TransactionRecord;
  is_named_alike: boolean;
  /** Whether they have their name, category or account in common. */
  is_alike: boolean;
}

const merchantOf = ({ qfDisplayMerchantName: name }: TransactionRecord): string => name;

/** An entry's merchant in its account. In the same store, members may pay in cash and by card. */
const nameOf = (entry: TransactionRecord): string => `${entry.accountId}\n${merchantOf(entry)}`;

const merchantsOf = ({ entry, payment }: Pair): string => `${nameOf(entry)}\n${merchantOf(payment)}`;

const categoryOf = ({ accountId, userSubcategoryId }: TransactionRecord): string =>
  `${accountId}\n${userSubcategoryId}`;

const distance = ({ entry, payment }: Pair): number => Math.abs(daysBetween(dayOf(entry), dayOf(payment)));

const dollarsApart = ({ entry, payment }: Pick<Pair, 'entry' | 'payment'>): number =>
  Math.abs(entry.amount - payment.amount);

/**
 * Finds the payments that can be the same money as an entry. Until an account was added or linked, the member may have
 * entered its payments in Cash.
 */
function findPairs(holder: Holder, entries: TransactionRecord[], payments: TransactionRecord[]): Pair[] {
  const accounts = new Map(accountsOf(holder).map((account) => [accountId(account), account]));
  const byDay = Map.groupBy(payments, dayOf);
  return entries.flatMap((entry) => {
    const is_in_cash = accounts.get(entry.accountId)?.Key === 'cash';
    const isRounded = (payment: TransactionRecord): boolean => {
      const apart = dollarsApart({ entry, payment });
      if (!Number.isInteger(entry.amount)) return apart === 0;
      // Some people leave out the cents, others round to $5. Of a paycheck, they leave out more.
      const most = entry.amount >= 20 && entry.amount % 5 === 0 ? 2.5 : 0.99;
      return apart <= Math.max(most, 0.03 * entry.amount);
    };
    const isAlike = ({ accountId: payer, userCategoryId: category, imported }: TransactionRecord): boolean =>
      entry.accountId === payer ||
      // Many files have no categories.
      (category === roles.uncategorized ? imported === true : category === entry.userCategoryId);
    const isSame = ({ payment, is_alike }: Pair): boolean => {
      if (dollarsApart({ entry, payment }) === 0 && (is_alike || payment.imported)) return false;
      const lenders = new Set([entry, payment].flatMap(({ accountIdTo }) => accountIdTo ?? []));
      if (lenders.size > 1) return false;
      if (entry.accountId === payment.accountId) return payment.imported === true;
      const account = accounts.get(payment.accountId);
      const until = account ? inCashUntil(holder.money.known, account) : '';
      return is_in_cash && dayOf(entry) <= until;
    };
    return steps({ from: shiftDays(dayOf(entry), -late), to: shiftDays(dayOf(entry), mostDays) })
      .flatMap((day) => byDay.get(day)?.slice(0, mostAlike) ?? [])
      .filter((payment) => payment.income === entry.income && isRounded(payment))
      .map((payment) => {
        const is_named_alike = areAlike(entry.userDisplayMerchantName, merchantOf(payment));
        return { entry, payment, is_named_alike, is_alike: is_named_alike || isAlike(payment) };
      })
      .filter(isSame);
  });
}

/** Whether the member has entered bills or pay for one merchant, and a bank or a file has some with the same rhythm. */
function haveSameRhythm({ money }: Holder, entered: string, reported: string): boolean {
  const [ours, theirs] = [entered, reported].map((name) => ruleOfMerchant(money, name));
  return ours?.subscription === true && ours.subscriptionFrequency === theirs?.subscriptionFrequency;
}

/** Whether all payments to a merchant were made when this bill was due, each for another date. Those to stores aren't. */
function arePaidWhenDue(bill: Rule, payments: TransactionRecord[]): boolean {
  const days = payments.map(dayOf).sort();
  const apart = daysApart[bill.subscriptionFrequency ?? 'MONTHLY'];
  const areApart = (day: string, place: number): boolean => daysBetween(days[place] ?? day, day) > apart / 2;
  return days.slice(1).every(areApart) && payments.every((payment) => isAboutDue(bill, payment));
}

/** The time of these payments. What belongs to them may have been entered some days before or after it. */
function timeOf(payments: TransactionRecord[] = []): Period {
  const days = payments.map(dayOf).sort();
  const [first = '', last = first] = [days[0], days.at(-1)];
  return { from: shiftDays(first, -late), to: shiftDays(last, late) };
}

const isIn = (payment: TransactionRecord, { from, to }: Period): boolean =>
  dayOf(payment) >= from && dayOf(payment) <= to;

/** Whether these pairs have most of what one side has from the time that the other side knows, too. */
const areMost = (pairs: Pair[], side: TransactionRecord[] = [], time: Period): boolean =>
  pairs.length >= 0.75 * side.filter((payment) => isIn(payment, time)).length;

/** Each entry and each payment counts once, so this leaves out what is in an earlier pair or `taken`. */
function once(pairs: Pair[], taken: ReadonlySet<TransactionRecord>): Pair[] {
  const seen = new Set<TransactionRecord>();
  return pairs.filter(({ entry, payment }) => {
    const is_free = [entry, payment].every((record) => !taken.has(record) && !seen.has(record));
    if (is_free) seen.add(entry).add(payment);
    return is_free;
  });
}

/**
 * Finds what the member has entered under names of their own, such as "Groceries" for several stores. Most payments of a
 * category must have an entry, and most entries with the same name a payment.
 */
function findByCategory(
  pairs: Pair[],
  entries: TransactionRecord[],
  payments: TransactionRecord[],
  entered: Period,
): Pair[] {
  if (!pairs.length) return [];
  const [typed, reported] = [Map.groupBy(entries, nameOf), Map.groupBy(payments, categoryOf)];
  const found = [...Map.groupBy(pairs, ({ payment }) => categoryOf(payment))].flatMap(([category, same]) => {
    const then = same.filter(({ payment }) => isIn(payment, entered));
    return same.length > 1 && areMost(then, reported.get(category), entered) ? same : [];
  });
  if (!found.length) return [];
  const known = timeOf(found.map(({ payment }) => payment));
  return [...Map.groupBy(found, ({ entry }) => nameOf(entry))].flatMap(([name, same]) =>
    areMost(same, typed.get(name), known) ? same : [],
  );
}

/** Whether a payment was merged with an entry. It can also have been merged with what its lender has received. */
const hasEntry = (payment: TransactionRecord): boolean =>
  payment.merged === true && [payment, ...mergedInto(payment)].some(isByHand);

/**
 * All payments that can be compared. Money that has moved between the member's own accounts was paid to nobody, but payments to
 * a lender are bills like others.
 */
function paymentsIn(holder: Holder): TransactionRecord[] {
  const debts = new Set(everyAccount(holder).filter(isDebt).map(accountId));
  const isMoved = ({ accountIdTo, accountIdFrom }: TransactionRecord): boolean =>
    accountIdFrom !== undefined || (accountIdTo !== undefined && !debts.has(accountIdTo));
  return holder.money.transactions.filter(
    (payment) => isPayment(payment) && !isMoved(payment) && !payment.parentId && !payment.separated,
  );
}

/**
 * Finds the entries that are the same money as payments that a bank or a file has. Some things are really paid in cash, maybe
 * even in a store where the member also uses a card. So most entries of a merchant must have a payment to the same other one,
 * and most of its payments an entry.
 */
class EntryComparison {
  readonly found = new Set<Pair>();
  /** What is in the pairs that were found. */
  private readonly _taken = new Set<TransactionRecord>();
  /** When the member has entered payments, without the first day: what a bank dates on that can be from before. */
  private readonly _entered: Period;
  private readonly _holder: Holder;
  /** What a bank or a file has. Some of it was merged with entries before. */
  private readonly _known: TransactionRecord[];
  /** All of that by merchant, and what wasn't merged before. */
  private readonly _paid: Map<string, TransactionRecord[]>;
  private readonly _reported: Map<string, TransactionRecord[]>;
  /** The day of the first payment that a bank or a file has. */
  private readonly _since: string;

  constructor(holder: Holder, entries: TransactionRecord[], known: TransactionRecord[]) {
    const payments = known.filter((payment) => !hasEntry(payment));
    const days = [...entries, ...known.filter(hasEntry)].map(dayOf).sort();
    this._entered = { from: shiftDays(days[0] ?? '', 1), to: days.at(-1) ?? '' };
    this._holder = holder;
    this._known = known;
    this._paid = Map.groupBy(known, merchantOf);
    this._reported = Map.groupBy(payments, merchantOf);
    this._since = known.map(dayOf).sort()[0] ?? '';
    const pairs = findPairs(holder, entries, payments).sort(
      (a, b) =>
        Number(b.is_named_alike) - Number(a.is_named_alike) ||
        distance(a) - distance(b) ||
        dollarsApart(a) - dollarsApart(b),
    );
    const rounded = entries.filter(({ amount }) => Number.isInteger(amount));
    const alike = pairs.filter(({ is_alike }) => is_alike);
    const bills = pairs.filter((pair) => !pair.is_alike && this._isBill(pair));
    this._compareMerchants([...alike, ...bills], entries);
    for (const pair of findByCategory([...this.found, ...once(alike, this._taken)], rounded, payments, this._entered))
      this._take(pair);
    // Whoever has entered nearly everything has entered what is left, too, whatever the bank calls it. Otherwise,
    // amounts can be alike by chance.
    const rest = pairs.filter(({ entry, payment }) => !this._taken.has(entry) && !this._taken.has(payment));
    if (rest.length && this._hasMost(rest)) this._compareNames(rest, entries);
  }

  private _take(pair: Pair): void {
    this.found.add(pair);
    this._taken.add(pair.entry).add(pair.payment);
  }

  private _compareMerchants(pairs: Pair[], entries: TransactionRecord[]): void {
    const typed = Map.groupBy(entries, nameOf);
    for (const same of Map.groupBy(pairs, merchantsOf).values()) {
      const single = once(same, this._taken);
      const [first] = single;
      if (first && this._isSame(first, single, typed.get(nameOf(first.entry))))
        for (const pair of single) this._take(pair);
    }
  }

  /** Takes the entries of which most with the same name have a payment, whoever has received it. */
  private _compareNames(pairs: Pair[], entries: TransactionRecord[]): void {
    const possible = pairs.filter(({ entry, payment }) => {
      const ours = merchantOf(entry);
      return ours === merchantOf(payment) || !this._reported.has(ours);
    });
    if (!possible.length) return;
    const accounts = new Set(possible.map(({ payment }) => payment.accountId));
    const known = timeOf(this._known.filter(({ accountId }) => accounts.has(accountId)));
    const typed = Map.groupBy(entries, nameOf);
    const found = Map.groupBy([...this.found, ...once(possible, this._taken)], ({ entry }) => nameOf(entry));
    for (const [name, same] of found) {
      const are_most = areMost(same, typed.get(name), known);
      for (const pair of same) if (are_most || pair.is_named_alike) this._take(pair);
    }
  }

  /** Whether all `pairs` of two merchants are the same money. `entered` is everything that the member has typed for theirs. */
  private _isSame(first: Pair, pairs: Pair[], entered: TransactionRecord[] | undefined): boolean {
    const [ours, theirs] = [merchantOf(first.entry), merchantOf(first.payment)];
    if (ours !== theirs && this._reported.has(ours)) return false;
    // A file has everything that was paid from its account.
    if (first.entry.accountId === first.payment.accountId) return true;
    const reported = this._reported.get(theirs);
    if (!areMost(pairs, entered, timeOf(reported))) return false;
    const has_entries = pairs.length > 1 && areMost(pairs, reported, timeOf(entered));
    return has_entries || haveSameRhythm(this._holder, ours, theirs) || pairs.every((pair) => this._isBill(pair));
  }

  /**
   * Whether a payment is for a bill that the member has entered, whatever the bank calls it. Where the bank would know of an
   * earlier payment, a single one is a purchase: the bill was really paid in cash.
   */
  private _isBill({ entry, payment }: Pair): boolean {
    const bill = ruleOfMerchant(this._holder.money, merchantOf(entry));
    if (!bill?.subscription || dollarsApart({ entry, payment }) >= 1) return false;
    const payments = this._paid.get(merchantOf(payment)) ?? [];
    const before = shiftDays(dayOf(payment), -daysApart[bill.subscriptionFrequency ?? 'MONTHLY'] - late);
    return (payments.length > 1 || before < this._since) && arePaidWhenDue(bill, payments);
  }

  /** Whether the member has entered most of what was paid at the time of these pairs. */
  private _hasMost(pairs: Pair[]): boolean {
    const time = timeOf(pairs.map(({ entry }) => entry));
    const then = this._known.filter((payment) => isIn(payment, time) && isIn(payment, this._entered));
    const near = new Set(once(pairs, this._taken).map(({ payment }) => payment));
    const entered = then.filter((payment) => hasEntry(payment) || this._taken.has(payment) || near.has(payment));
    return entered.length > (2 / 3) * then.length;
  }

  /** The merchants of typed bills, with the names that the bank or the file has for them. */
  bills(): Map<string, string> {
    const bills = new Map<string, string>();
    for (const { entry, payment } of this.found) {
      const [ours, theirs] = [merchantOf(entry), merchantOf(payment)];
      const is_bill = ruleOfMerchant(this._holder.money, ours)?.subscription === true;
      if (is_bill && !this._reported.has(ours) && !bills.has(ours)) bills.set(ours, theirs);
    }
    return bills;
  }
}

/**
 * Merges what the member has entered with the payments that a bank or a file has for it. Returns the merchants of typed bills,
 * with the names that they have there.
 */
export function mergeRounded(holder: Holder): Map<string, string> {
  const { money } = holder;
  const all = paymentsIn(holder);
  // Those that are also in a file have its amounts.
  const entries = all.filter((payment) => isByHand(payment) && !hasEntry(payment) && !payment.inFile);
  if (!entries.length) return new Map();
  const known = all.filter((payment) => !isByHand(payment));
  const comparison = new EntryComparison(holder, entries, known);
  const bills = comparison.bills();
  for (const { entry, payment } of comparison.found) merge(money, entry, payment);
  const gone = new Set([...comparison.found].map(({ entry }) => entry));
  money.transactions = money.transactions.filter((transaction) => !gone.has(transaction));
  return bills;
}
