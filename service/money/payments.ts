import { daysBetween, shiftDays } from '../../contract/days.ts';
import { normalized } from '../../contract/names.ts';
import type { Recurrence, TransactionRecord } from '../../contract/transactions.ts';
import { centsOf } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { accountId } from '../figures/account.ts';
import { arePaidTogether, debtsPaid, withoutReplaced } from '../figures/loan-payments.ts';
import { dayOf } from '../figures/spending.ts';
import type { Account, Holder, Money, Payment, Rule } from '../records/money-records.ts';
import { daysApart, isByWeek, isFixed, late, mayBeDue } from './schedule.ts';
import { isPlanned } from '../records/money-transaction.ts';

// Which payments were made to a merchant or lender, as far as they are for a bill.

/** Whether money has moved. The parts of a split transaction stand for it. */
export const isPayment = (transaction: TransactionRecord): boolean =>
  !transaction.isSplit && !transaction.virtualTransfer && !isPlanned(transaction);

export function ofMerchant({ transactions }: Money, name: string): TransactionRecord[] {
  const wanted = normalized(name);
  return transactions.filter(
    (transaction) => isPayment(transaction) && normalized(transaction.qfDisplayMerchantName) === wanted,
  );
}

/**
 * The payments in the direction of the one that was made recurring, which had this `price`, or else of most of them. The
 * others are refunds, claims or loans, which pay for nothing. If there are as many of them, the first payment decides.
 */
function withoutRefunds(payments: TransactionRecord[], price?: number): TransactionRecord[] {
  const received = payments.filter(({ income }) => income);
  const paid = payments.filter(({ income }) => !income);
  const first =
    payments.findLast(({ amount }) => amount === price) ??
    (received.length === paid.length ? payments.at(-1) : undefined);
  return (first?.income ?? received.length > paid.length) ? received : paid;
}

type Named = Pick<Rule, 'qfDisplayMerchantName' | 'subscriptionAmount'> &
  Partial<Pick<Rule, 'userDisplayMerchantName'>>;

/** The payments to a merchant, and to others with the same name for the member, unless these have a bill of their own. */
export function paidTo(
  { money }: Holder,
  { qfDisplayMerchantName: ours, userDisplayMerchantName: shown, subscriptionAmount: price }: Named,
): TransactionRecord[] {
  const name = normalized(ours);
  const alike = money.rules.filter((rule) => rule.subscription && rule.userDisplayMerchantName === shown);
  const billed = new Set(alike.map((rule) => normalized(rule.qfDisplayMerchantName)));
  return withoutRefunds(
    money.transactions.filter((transaction) => {
      const merchant = normalized(transaction.qfDisplayMerchantName);
      const is_called_so = transaction.userDisplayMerchantName === shown && !billed.has(merchant);
      return isPayment(transaction) && (merchant === name || is_called_so);
    }),
    price,
  );
}

/** Whether a rule is for pay, and not for a bill. Until the first payment, what was entered in advance says so. */
export const isPay = (holder: Holder, rule: Named, [newest = paidTo(holder, rule)[0]]: Payment[]): boolean =>
  newest?.income === true;

/** A bill is paid at once, even if the member has split the payment. */
export function withoutParts(payments: TransactionRecord[]): TransactionRecord[] {
  const wholes = Map.groupBy(payments, ({ id, parentId }) => parentId ?? id);
  return [...wholes.values()].map((parts) =>
    parts.reduce((whole, { amount }) => ({ ...whole, amount: (centsOf(whole.amount) + centsOf(amount)) / 100 })),
  );
}

function madeSoFar(payments: TransactionRecord[]): TransactionRecord[] {
  const today = dayFromNow(0);
  return withoutParts(payments.filter((payment) => dayOf(payment) <= today));
}

export type Payee = Pick<
  Rule,
  'accountIdTo' | 'qfDisplayMerchantName' | 'subscriptionAmount' | 'subscriptionFrequency'
>;

/**
 * The card or loan that the payments of a rule go to. If the member has only bought something from a merchant, a card with
 * the same name is that of a store. Our own credit account says itself what is due.
 */
export function lenderOf(holder: Holder, rule: Payee): Account | undefined {
  const { accountIdTo, qfDisplayMerchantName, subscriptionAmount: amount } = rule;
  const debts = debtsPaid(holder);
  const [lender] = debts({ accountIdTo, qfDisplayMerchantName, amount });
  if (accountIdTo || !lender) return lender;
  const payments = lender.Key === 'credit-card' ? ofMerchant(holder.money, qfDisplayMerchantName) : [];
  const is_store = payments.length > 0 && !payments.some((payment) => debts(payment).includes(lender));
  return is_store || lender.isCreditBuilderReportAccount ? undefined : lender;
}

/** All loans that the payments of a rule are for. The last ones tell whether they are for several at once. */
export function lendersOf(holder: Holder, rule: Payee, payments: Payment[]): Account[] {
  const lender = lenderOf(holder, rule);
  if (!lender) return [];
  const { accountIdTo, qfDisplayMerchantName, subscriptionAmount } = rule;
  const debts = debtsPaid(holder);
  // Any of them can be an extra one for a single loan.
  const amounts = payments.length ? payments.slice(0, 3).map(({ amount }) => amount) : [subscriptionAmount];
  const together = amounts
    .map((amount) => ({ loans: debts({ accountIdTo, qfDisplayMerchantName, amount }), amount }))
    .find(({ loans, amount }) => arePaidTogether(loans, { amount }));
  return together?.loans ?? [lender];
}

/**
 * The payments to a card or loan that were made so far, the newest first. One that the member has moved to another
 * category no longer names the account, but its merchant still has the name of the lender, or a rule for it.
 */
export function paymentsToLender(holder: Holder, lender: Account): TransactionRecord[] {
  const { rules, transactions } = holder.money;
  const [debts, id] = [debtsPaid(holder), accountId(lender)];
  const merchants = new Set(
    rules.flatMap(({ accountIdTo, qfDisplayMerchantName: name }) => (accountIdTo === id ? normalized(name) : [])),
  );
  const asNamed = (payment: TransactionRecord): TransactionRecord =>
    !payment.accountIdTo && merchants.has(normalized(payment.qfDisplayMerchantName))
      ? { ...payment, qfDisplayMerchantName: lender.accountName }
      : payment;
  const payments = transactions.filter(
    (transaction) => isPayment(transaction) && debts(asNamed(transaction)).includes(lender),
  );
  return madeSoFar(withoutReplaced(payments));
}

/** How many days before its due date a bill is paid at most. */
const mostEarly = ({ subscriptionFrequency: frequency }: Recurrence): number =>
  Math.floor(Math.min(15, daysApart[frequency ?? 'MONTHLY'] / 2));

/**
 * A bill that is paid in parts, for example by each tenant, counts once. Together, the parts have the price of the bill: the
 * last amount that was paid twice in a row. A fee in between doesn't change it.
 */
function joinInstallments(
  { subscriptionFrequency: frequency }: Rule,
  payments: TransactionRecord[],
): TransactionRecord[] {
  const most = Math.min(25, 0.8 * daysApart[frequency ?? 'MONTHLY']);
  const whole: TransactionRecord[] = [];
  const left = [...payments];
  let price = 0;
  for (let first = left.pop(); first; first = left.pop()) {
    const [before, earlier] = whole;
    if (before && before.amount === earlier?.amount) price = centsOf(before.amount);
    let [last, cents, count] = [first, centsOf(first.amount), 0];
    while (cents < price) {
      const next = left.at(-1 - count);
      if (!next || daysBetween(dayOf(first), dayOf(next)) > most) break;
      [last, cents, count] = [next, cents + centsOf(next.amount), count + 1];
    }
    const is_whole = count > 0 && cents === price;
    if (is_whole) left.splice(-count);
    whole.unshift(is_whole ? { ...last, amount: cents / 100 } : first);
  }
  return whole;
}

/** Whether a payment was made when something is due, or a little later. */
export const isPunctual = (schedule: Recurrence, payment: Payment): boolean =>
  mayBeDue(schedule, { from: shiftDays(dayOf(payment), -late), to: dayOf(payment) });

/**
 * Whether the newest payment is for something else, such as a fee: the bill had the same price twice, and this is less than
 * half of it or much more, paid when nothing is due. Several months at once have a multiple of the price, and what is late
 * can include more. If the bill costs something else each time, only what is much less, and soon after the last one, is a fee.
 */
function isExtra(rule: Rule, [newest, before, earlier]: TransactionRecord[]): boolean {
  if (!newest || !before || !earlier || isByWeek(rule) || !isFixed(rule) || isAboutDue(rule, newest)) return false;
  const [cents, price] = [centsOf(newest.amount), centsOf(Math.min(before.amount, earlier.amount))];
  const is_early = daysBetween(dayOf(before), dayOf(newest)) < 0.9 * daysApart[rule.subscriptionFrequency ?? 'MONTHLY'];
  if (before.amount !== earlier.amount) return is_early && 4 * cents < price;
  return 2 * cents < price - 1 || (is_early && cents > 1.5 * price && cents % price > 0);
}

/** Whether a payment was made when something is due, or a few days earlier or later. */
export const isAboutDue = (schedule: Recurrence, payment: Payment): boolean =>
  mayBeDue(schedule, { from: shiftDays(dayOf(payment), -late), to: shiftDays(dayOf(payment), late) });

/**
 * Leaves out what the member has bought from a merchant besides a subscription. There are more payments then than due
 * dates. Those for the subscription have its price. If that changes, the first one with the new price comes when it is due.
 */
function withoutPurchases(rule: Rule, payments: TransactionRecord[]): TransactionRecord[] {
  if (isExtra(rule, payments)) return withoutPurchases(rule, payments.slice(1));
  const apart = daysApart[rule.subscriptionFrequency ?? 'MONTHLY'];
  const [newest] = payments;
  const first = newest && shiftDays(dayOf(newest), -3 * apart - late);
  const lately = payments.filter((payment) => first && dayOf(payment) >= first);
  /** Whether there are no more payments than due dates, even if some were a little early or late. */
  const areRegular = (some: TransactionRecord[]): boolean => {
    const oldest = some.at(-1);
    return !newest || !oldest || some.length <= 1.5 + daysBetween(dayOf(oldest), dayOf(newest)) / apart;
  };
  if (areRegular(lately) && areRegular(payments)) return payments;

  const punctual = payments.filter((payment) => isAboutDue(rule, payment));
  const repeated = [...Map.groupBy(punctual, ({ amount }) => amount)]
    .sort(([, a], [, b]) => b.length - a.length)
    .flatMap(([amount, same]) => (same.length > 1 ? amount : []));
  const { subscriptionAmount: chosen = 0 } = rule;
  const price = apart > 90 || repeated.includes(chosen) ? chosen : repeated[0];
  // Bills such as power cost something else each time. Only their dates tell them from a second contract with the same company.
  const on_time = lately.filter((payment) => isAboutDue(rule, payment)).length;
  if (!price && Math.min(on_time, lately.length - on_time) < 3) return payments;
  const isAlike = (amount: number): boolean => !price || (amount < 1.5 * price && price < 1.5 * amount);
  const alike = payments.filter(({ amount }) => isAlike(amount));
  const isApart = (payment: TransactionRecord, place: number): boolean => {
    const before = alike[place + 1];
    return !before || daysBetween(dayOf(before), dayOf(payment)) >= 0.9 * apart;
  };
  // If a merchant gets about as much only once a year, it is for the yearly bill, even if it is paid weeks early.
  if (apart > 90 && alike.every(isApart)) return alike;
  const prices = new Set([price, ...repeated.filter(isAlike)]);
  const regular = price ? payments.filter(({ amount }) => prices.has(amount)) : punctual;
  const days = [...new Set(regular.map(dayOf))];
  const isNewPrice = (payment: TransactionRecord): boolean =>
    isAlike(payment.amount) && !days.some((day) => Math.abs(daysBetween(day, dayOf(payment))) < 0.9 * apart);
  const wanted = new Set([...regular, ...(price ? punctual : payments).filter(isNewPrice)]);
  return payments.filter((payment) => wanted.has(payment));
}

/**
 * What was paid on the start date tells the price and the date of a bill, unless the member has chosen them. So whatever else
 * they buy from the merchant isn't a payment. Most quarterly bills, such as water or taxes, cost something else each time.
 */
function asBegun(rule: Rule, payments: TransactionRecord[]): Rule {
  const { startDate, subscriptionAmount: price, subscriptionDay } = rule;
  const first = payments.find((payment) => dayOf(payment) === startDate);
  if (!first || rule.subscriptionFrequency === 'QUARTERLY') return rule;
  return {
    ...rule,
    subscriptionAmount: price ?? first.amount,
    subscriptionDay: subscriptionDay || dayOf(first).slice(8),
  };
}

/**
 * Leaves out what was paid before the start date. The first payment can be a few days early. If nothing was paid or planned
 * for the start date, it can be as early as any other one.
 */
function sinceStart(rule: Rule, payments: TransactionRecord[]): TransactionRecord[] {
  const { startDate: start, subscriptionAmount: price } = rule;
  if (!start) return payments;
  const [first, last] = [shiftDays(start, -late), shiftDays(start, late)];
  const has_first = payments.some((payment) => dayOf(payment) >= first && dayOf(payment) <= last);
  const earliest = has_first ? first : shiftDays(start, -mostEarly(rule));
  return payments.filter((payment) => {
    const has_price = price === undefined || payment.amount === price;
    return dayOf(payment) >= (has_price ? earliest : first);
  });
}

/** The transactions that paid a bill. For a loan, those are all payments to its account. */
export function transactionsFor(holder: Holder, given: Rule): TransactionRecord[] {
  const lender = lenderOf(holder, given);
  if (lender) return paymentsToLender(holder, lender);
  const paid = paidTo(holder, given);
  const rule = asBegun(given, paid);
  const made = madeSoFar(sinceStart(rule, paid));
  // Once the bank has the payments, what was entered under another name isn't another one.
  const payments = made.every(({ userCreated }) => userCreated) ? made : made.filter(({ replaced }) => !replaced);
  return withoutPurchases(rule, joinInstallments(rule, payments));
}

/** The last payment still counts if it was deleted with its account. */
export const withLast = (made: Payment[], { lastPayment: last }: Pick<Rule, 'lastPayment'>): Payment[] =>
  last && !made.some((payment) => dayOf(payment) === dayOf(last))
    ? [...made, last].sort((a, b) => dayOf(b).localeCompare(dayOf(a)))
    : made;

/** The payments that were made so far, the newest first. */
export const paymentsOf = (holder: Holder, rule: Rule): Payment[] => withLast(transactionsFor(holder, rule), rule);
