import { isRevolving } from '../../contract/account.ts';
import { shiftDays } from '../../contract/days.ts';
import { normalized } from '../../contract/names.ts';
import type { Recurrence, TransactionRecord } from '../../contract/transactions.ts';
import { centsOf, middle } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { accountId, askedOf } from '../figures/account.ts';
import { arePaidTogether, debtsPaid, withoutReplaced } from '../figures/loan-payments.ts';
import { dayOf } from '../figures/spending.ts';
import type { Account, Money, Payment, Rule } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { aheadDays, daysApart, nearDays } from './schedule.ts';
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
 * What goes in the other direction is a refund, a claim or a loan, and pays for nothing. The direction is that of the amount
 * that was made recurring, or else of most payments.
 */
function withoutRefunds(payments: TransactionRecord[], price?: number): TransactionRecord[] {
  const received = payments.filter(({ income }) => income);
  const first = payments.findLast(({ amount }) => amount === price);
  return (first?.income ?? 2 * received.length > payments.length) ? received : payments.filter(({ income }) => !income);
}

/** What says which payments are for a bill. */
export type Payee = Pick<
  Rule,
  'accountIdTo' | 'qfDisplayMerchantName' | 'subscriptionAmount' | 'subscriptionFrequency'
> &
  Partial<Pick<Rule, 'userDisplayMerchantName'>>;

/** The payments to a merchant, and to others with the same name for the member, unless these have a bill of their own. */
export function paidTo(
  { money }: Member,
  { qfDisplayMerchantName: ours, userDisplayMerchantName: shown, subscriptionAmount: price }: Payee,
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
export const isPay = (member: Member, rule: Payee, [newest = paidTo(member, rule)[0]]: Payment[]): boolean =>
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

/**
 * The card or loan that the payments of a rule go to. If the member has only bought something from a merchant, a card with
 * the same name is that of a store. Our own credit account says itself what is due.
 */
export function lenderOf(member: Member, rule: Payee): Account | undefined {
  const { accountIdTo, qfDisplayMerchantName, subscriptionAmount: amount } = rule;
  const debts = debtsPaid(member);
  const [lender] = debts({ accountIdTo, qfDisplayMerchantName, amount });
  if (accountIdTo || !lender) return lender;
  const payments = lender.Key === 'credit-card' ? ofMerchant(member.money, qfDisplayMerchantName) : [];
  const is_store = payments.length > 0 && !payments.some((payment) => debts(payment).includes(lender));
  return is_store || lender.isCreditBuilderReportAccount ? undefined : lender;
}

/** All loans that the payments of a rule are for. The last ones tell whether they are for several at once. */
export function lendersOf(member: Member, rule: Payee, payments: Payment[]): Account[] {
  const lender = lenderOf(member, rule);
  if (!lender) return [];
  const { accountIdTo, qfDisplayMerchantName, subscriptionAmount } = rule;
  const debts = debtsPaid(member);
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
export function paymentsToLender(member: Member, lender: Account): TransactionRecord[] {
  const { rules, transactions } = member.money;
  const [debts, id] = [debtsPaid(member), accountId(lender)];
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

/**
 * What was paid most often for a bill in its last three periods. The price when it was marked counts as one more payment while
 * it was paid in the last two, or something near it if the merchant also gets other payments. A bill that varies costs as much
 * as last time, unless that is double or half of the amount in the middle.
 */
export function usualAmount(bill: Payee, payments: readonly Payment[]): number | undefined {
  const { subscriptionFrequency: frequency = 'MONTHLY', subscriptionAmount: marked } = bill;
  const [newest] = payments;
  if (!newest) return marked;
  const since = (periods: number): string => shiftDays(dayOf(newest), nearDays(bill) - periods * daysApart[frequency]);
  const lately = payments.filter((payment) => dayOf(payment) >= since(3)).map(({ amount }) => amount);
  const isMarked = ({ amount }: Payment): boolean => (lately.length > 3 ? isNear(amount, marked) : amount === marked);
  const is_current = payments.some((payment) => isMarked(payment) && dayOf(payment) >= since(2));
  const alike = [...Map.groupBy(is_current ? [...lately, marked] : lately, (amount) => amount).values()];
  const [most = []] = alike.sort((a, b) => b.length - a.length);
  if (most.length > 1) return most[0];
  // If nobody has named a price, it can be a new one.
  if (marked === undefined) return newest.amount;
  const usual = middle(lately);
  return lately.find((amount) => amount < 2 * usual && 2 * amount > usual);
}

/** How often a loan is paid in a month. Many members pay half of the monthly payment whenever they get their pay. */
export const timesAMonth = (
  lender: Account,
  { subscriptionFrequency: frequency = 'MONTHLY' }: Recurrence = {},
): number => (isRevolving(lender) ? 1 : Math.max(1, Math.floor(daysApart.MONTHLY / daysApart[frequency])));

/** What a monthly payment of so many cents comes to on each due date, in dollars. */
export const eachTime = (lender: Account, monthly: number, schedule?: Recurrence): number =>
  Math.round(monthly / timesAMonth(lender, schedule)) / 100;

/** What costs a third less than usual, or half as much again, is another purchase. */
export const isNear = (amount: number, usual = amount): boolean => 3 * amount > 2 * usual && 2 * amount < 3 * usual;

/** The transactions that paid a bill. If the usual amount is late, another purchase from its merchant did. */
export function transactionsFor(member: Member, bill: Payee & Recurrence): TransactionRecord[] {
  const lender = lenderOf(member, bill);
  const begin = bill.startDate && shiftDays(bill.startDate, -aheadDays(bill));
  const payments = lender
    ? paymentsToLender(member, lender)
    : madeSoFar(paidTo(member, bill)).filter((payment) => !begin || dayOf(payment) >= begin);
  const asked = lender && eachTime(lender, askedOf(lender), bill);
  const usual = usualAmount({ ...bill, subscriptionAmount: asked || bill.subscriptionAmount }, payments);
  // Lenders also take more. What a card gets differs each time, so only its minimum counts.
  const least = (lender?.Key === 'credit-card' ? asked : usual) ?? 0;
  const isUsual = ({ amount }: Payment): boolean => (lender ? 3 * amount > 2 * least : isNear(amount, usual));
  const regular = payments.filter(isUsual).map(dayOf);
  const [apart, near] = [daysApart[bill.subscriptionFrequency ?? 'MONTHLY'], nearDays(bill)];
  const wasPaid = (from: string, to: string): boolean => regular.some((day) => day > from && day <= to);
  const isInstead = (payment: Payment): boolean => {
    const day = dayOf(payment);
    return !wasPaid(dayFromNow(-apart), day) && !wasPaid(shiftDays(day, near - apart), shiftDays(day, near));
  };
  return payments.filter((payment) => isUsual(payment) || isInstead(payment));
}

/** The payments that were made so far, the newest first. The last one still counts if it was deleted with its account. */
export function paymentsOf(member: Member, bill: Payee & Recurrence & Pick<Rule, 'lastPayment'>): Payment[] {
  const [made, last] = [transactionsFor(member, bill), bill.lastPayment];
  if (!last || made.some((payment) => dayOf(payment) === dayOf(last))) return made;
  return [...made, last].sort((a, b) => dayOf(b).localeCompare(dayOf(a)));
}
