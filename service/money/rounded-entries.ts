import { daysBetween, shiftDays } from '../../contract/days.ts';
import { type Period, steps } from '../../contract/periods.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { accountId, accountsOf, everyAccount, isDebt } from '../figures/account.ts';
import { roles } from '../records/money-categories.ts';
import type { Holder } from '../records/money-records.ts';
import { dayOf, isByHand, mergedInto, mostDays } from '../records/money-transaction.ts';
import { ruleOfMerchant } from './applied-rules.ts';
import { merge } from './merges.ts';
import { isPayment } from './payments.ts';
import { areAlike, inCashUntil, mostAlike } from './same-purchase.ts';
import { late } from './schedule.ts';

// Many people round what they type. A single amount that is nearly the same proves nothing, so all entries of a merchant
// are compared together. Equal amounts are compared one by one as soon as they arrive: see `samePurchases`. Only those that a
// bank has under another name and in another category are compared here, too.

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

const daysApart = ({ entry, payment }: Pair): number => Math.abs(daysBetween(dayOf(entry), dayOf(payment)));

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

/** The time of these payments. What belongs to them may have been entered some days before or after it. */
function timeOf(payments: TransactionRecord[] = []): Period {
  const days = payments.map(dayOf).sort();
  const [first = '', last = first] = [days[0], days.at(-1)];
  return { from: shiftDays(first, -late), to: shiftDays(last, late) };
}

/** Whether these pairs have most of what one side has from the time that the other side knows, too. */
const areMost = (pairs: Pair[], side: TransactionRecord[] = [], { from, to }: Period): boolean =>
  pairs.length >= 0.75 * side.filter((payment) => dayOf(payment) >= from && dayOf(payment) <= to).length;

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
function findByCategory(pairs: Pair[], entries: TransactionRecord[], payments: TransactionRecord[]): Pair[] {
  if (!pairs.length) return [];
  const [typed, reported] = [Map.groupBy(entries, nameOf), Map.groupBy(payments, categoryOf)];
  const entered = timeOf(entries);
  const found = [...Map.groupBy(pairs, ({ payment }) => categoryOf(payment))].flatMap(([category, same]) =>
    same.length > 1 && areMost(same, reported.get(category), entered) ? same : [],
  );
  if (!found.length) return [];
  const known = timeOf(found.map(({ payment }) => payment));
  return [...Map.groupBy(found, ({ entry }) => nameOf(entry))].flatMap(([name, same]) =>
    areMost(same, typed.get(name), known) ? same : [],
  );
}

/**
 * Merges what the member has entered with rounded amounts with the payments that a bank or a file has for it. Some things
 * are really paid in cash, maybe even in a store where the member also uses a card. So most entries of a merchant must have a
 * payment to the same other one, and most of its payments an entry. Whoever has entered nearly everything has entered what is
 * left, too. Returns the merchants of typed bills, with the names that the bank or the file has for them.
 */
export function mergeRounded(holder: Holder): Map<string, string> {
  const { money } = holder;
  // A payment can also be merged with what its lender has received.
  const hasEntry = (payment: TransactionRecord): boolean =>
    payment.merged === true && [payment, ...mergedInto(payment)].some(isByHand);
  const debts = new Set(everyAccount(holder).filter(isDebt).map(accountId));
  // Money that has moved between the member's own accounts was paid to nobody. Payments to a lender are bills like others.
  const isMoved = ({ accountIdTo, accountIdFrom }: TransactionRecord): boolean =>
    accountIdFrom !== undefined || (accountIdTo !== undefined && !debts.has(accountIdTo));
  const known = money.transactions.filter(
    (payment) => isPayment(payment) && !isMoved(payment) && !payment.parentId && !payment.separated,
  );
  const all = known.filter((payment) => !hasEntry(payment));
  // Those that are also in a file have its amounts.
  const entries = all.filter((payment) => isByHand(payment) && !payment.inFile);
  if (!entries.length) return new Map();
  const rounded = entries.filter(({ amount }) => Number.isInteger(amount));
  const payments = all.filter((payment) => !isByHand(payment));
  const reported = Map.groupBy(payments, merchantOf);
  const pairs = findPairs(holder, entries, payments).sort(
    (a, b) =>
      Number(b.is_named_alike) - Number(a.is_named_alike) ||
      daysApart(a) - daysApart(b) ||
      dollarsApart(a) - dollarsApart(b),
  );
  const found = new Set<Pair>();
  const taken = new Set<TransactionRecord>();
  const take = (pair: Pair): void => {
    found.add(pair);
    taken.add(pair.entry).add(pair.payment);
  };
  function compareMerchants(some: Pair[], from: TransactionRecord[], has_most = false): void {
    const typed = Map.groupBy(from, nameOf);
    for (const same of Map.groupBy(some, merchantsOf).values()) {
      const single = once(same, taken);
      const [first] = single;
      if (!first) continue;
      const [ours, theirs] = [merchantOf(first.entry), merchantOf(first.payment)];
      const [own, others] = [typed.get(nameOf(first.entry)), reported.get(theirs)];
      const has_entries = (): boolean => single.length > 1 && areMost(single, others, timeOf(own));
      const is_same =
        // A file has everything that was paid from its account.
        first.entry.accountId === first.payment.accountId ||
        (has_most && first.is_named_alike) ||
        (areMost(single, own, timeOf(others)) && (has_most || haveSameRhythm(holder, ours, theirs) || has_entries()));
      if (is_same && (ours === theirs || !reported.has(ours))) single.forEach(take);
    }
  }
  const alike = pairs.filter(({ is_alike }) => is_alike);
  compareMerchants(alike, rounded);
  findByCategory([...found, ...once(alike, taken)], rounded, payments).forEach(take);
  const rest = pairs.filter(({ entry, payment }) => !taken.has(entry) && !taken.has(payment));
  /** Whether the member has entered most of what was paid at the time of these pairs. */
  function hasMost(): boolean {
    const days = rest.map(({ entry }) => dayOf(entry)).sort();
    // What was paid after the newest entry may be from a time in which the bank was linked already.
    const [from, to] = [shiftDays(days[0] ?? '', -late), days.at(-1) ?? ''];
    const then = known.filter((payment) => !isByHand(payment) && dayOf(payment) >= from && dayOf(payment) <= to);
    const near = new Set(once(rest, taken).map(({ payment }) => payment));
    const entered = then.filter((payment) => hasEntry(payment) || taken.has(payment) || near.has(payment));
    return entered.length > (2 / 3) * then.length;
  }
  // If so, what is left is the same money, whatever category the bank has for it. Otherwise, amounts can be alike by chance.
  if (rest.length && hasMost()) compareMerchants(rest, entries, true);
  const bills = new Map<string, string>();
  for (const { entry, payment } of found) {
    const [ours, theirs] = [merchantOf(entry), merchantOf(payment)];
    const is_bill = ruleOfMerchant(money, ours)?.subscription === true;
    if (is_bill && !reported.has(ours) && !bills.has(ours)) bills.set(ours, theirs);
  }
  for (const { entry, payment } of found) merge(money, entry, payment);
  const gone = new Set([...found].map(({ entry }) => entry));
  money.transactions = money.transactions.filter((transaction) => !gone.has(transaction));
  return bills;
}
