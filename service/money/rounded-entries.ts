import { daysBetween, shiftDays } from '../../contract/days.ts';
import { steps } from '../../contract/periods.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { accountId, accountsOf } from '../figures/account.ts';
import { roles } from '../records/money-categories.ts';
import type { Holder } from '../records/money-records.ts';
import { dayOf, isByHand } from '../records/money-transaction.ts';
import { ruleOfMerchant } from './applied-rules.ts';
import { isWithdrawal } from './merchant-text.ts';
import { merge } from './merges.ts';
import { isPayment } from './payments.ts';
import { areAlike, inCashUntil, mostAlike } from './same-purchase.ts';
import { late } from './schedule.ts';

// Many people round what they type. A single amount that is nearly the same proves nothing, so all entries of a merchant
// are compared together. Equal amounts are compared one by one as soon as they arrive: see `samePurchases`.

interface Pair {
  entry: TransactionRecord;
  payment: TransactionRecord;
  is_named_alike: boolean;
}

const merchantOf = ({ qfDisplayMerchantName: name }: TransactionRecord): string => name;

const merchantsOf = ({ entry, payment }: Pair): string => `${merchantOf(entry)}\n${merchantOf(payment)}`;

const daysApart = ({ entry, payment }: Pair): number => Math.abs(daysBetween(dayOf(entry), dayOf(payment)));

const dollarsApart = ({ entry, payment }: Omit<Pair, 'is_named_alike'>): number =>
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
      // People leave out more of a paycheck than of a small bill.
      return apart > 0 && apart < Math.max(1, 0.03 * entry.amount);
    };
    const isSame = ({ payment, is_named_alike }: Pair): boolean => {
      if (entry.accountId === payment.accountId) return payment.imported === true;
      const account = accounts.get(payment.accountId);
      if (!is_in_cash || !account || dayOf(entry) > inCashUntil(holder.money.known, account)) return false;
      const { userCategoryId: category } = entry;
      const is_alike = category === payment.userCategoryId && category !== roles.uncategorized;
      // Many files have no categories, and what the member calls "Electric bill" has the name of a company there.
      const is_open = payment.imported && payment.userCategoryId === roles.uncategorized && !isWithdrawal(payment);
      return is_alike || is_named_alike || is_open;
    };
    return steps({ from: shiftDays(dayOf(entry), -late), to: shiftDays(dayOf(entry), late) })
      .flatMap((day) => byDay.get(day)?.slice(0, mostAlike) ?? [])
      .filter((payment) => payment.income === entry.income && isRounded(payment))
      .map((payment) => ({
        entry,
        payment,
        is_named_alike: areAlike(entry.userDisplayMerchantName, merchantOf(payment)),
      }))
      .filter(isSame);
  });
}

/** Whether the member has entered bills or pay for one merchant, and a bank or a file has some with the same rhythm. */
function haveSameRhythm({ money }: Holder, entered: string, reported: string): boolean {
  const [ours, theirs] = [entered, reported].map((name) => ruleOfMerchant(money, name));
  return ours?.subscription === true && ours.subscriptionFrequency === theirs?.subscriptionFrequency;
}

/** Whether these pairs have most of what one side has from the time that the other side knows, too. */
function areMost(pairs: Pair[], side: TransactionRecord[] = [], other: TransactionRecord[] = []): boolean {
  const days = other.map(dayOf).sort();
  const [first = '', last = first] = [days[0], days.at(-1)];
  const [from, to] = [shiftDays(first, -late), shiftDays(last, late)];
  return pairs.length >= 0.75 * side.filter((payment) => dayOf(payment) >= from && dayOf(payment) <= to).length;
}

/**
 * Merges what the member has entered with rounded amounts with the payments that a bank or a file has for it. Some things
 * are really paid in cash, maybe even in a store where the member also uses a card. So most entries of a merchant must have a
 * payment to the same other one, and most of its payments an entry. Returns the merchants of typed bills, with the names that
 * the bank or the file has for them.
 */
export function mergeRounded(holder: Holder): Map<string, string> {
  const { money } = holder;
  const all = money.transactions.filter(
    (payment) =>
      isPayment(payment) &&
      !(payment.parentId ?? payment.accountIdTo ?? payment.accountIdFrom ?? payment.merged) &&
      !payment.separated,
  );
  const entries = all.filter((entry) => isByHand(entry) && !entry.inFile && Number.isInteger(entry.amount));
  if (!entries.length) return new Map();
  const payments = all.filter((payment) => !isByHand(payment));
  const [typed, reported] = [Map.groupBy(entries, merchantOf), Map.groupBy(payments, merchantOf)];
  const pairs = findPairs(holder, entries, payments).sort(
    (a, b) =>
      Number(b.is_named_alike) - Number(a.is_named_alike) ||
      daysApart(a) - daysApart(b) ||
      dollarsApart(a) - dollarsApart(b),
  );
  const bills = new Map<string, string>();
  let done = new Set<TransactionRecord>();
  for (const same of Map.groupBy(pairs, merchantsOf).values()) {
    // Each entry and each payment counts once.
    const taken = new Set(done);
    const single = same.filter(({ entry, payment }) => {
      const is_free = !taken.has(entry) && !taken.has(payment);
      if (is_free) taken.add(entry).add(payment);
      return is_free;
    });
    const [first] = single;
    if (!first) continue;
    const [ours, theirs] = [merchantOf(first.entry), merchantOf(first.payment)];
    const [own, others] = [typed.get(ours), reported.get(theirs)];
    const is_bill = haveSameRhythm(holder, ours, theirs);
    const is_same = areMost(single, own, others) && (is_bill || (single.length > 1 && areMost(single, others, own)));
    if (!is_same || (ours !== theirs && reported.has(ours))) continue;
    done = taken;
    for (const { entry, payment } of single) merge(money, entry, payment);
    if (ours !== theirs && ruleOfMerchant(money, ours)?.subscription) bills.set(ours, theirs);
  }
  money.transactions = money.transactions.filter((payment) => !(done.has(payment) && isByHand(payment)));
  return bills;
}
