import { amountDue } from '../../contract/account-pages.ts';
import { shiftDays } from '../../contract/days.ts';
import type { Recurrence } from '../../contract/transactions.ts';
import { sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import {
  accountId,
  askedOf,
  everyAccount,
  filedUntil,
  isDeferred,
  isInReport,
  isPaidByOthers,
  pastDue,
  paymentOf,
} from '../figures/account.ts';
import { daysToPay, isRepaid } from '../figures/balances.ts';
import { isForOwnHome } from '../figures/loan-payments.ts';
import { dayOf } from '../figures/spending.ts';
import { firstCategories } from '../records/money-categories.ts';
import type { Account, Payment, Rule } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { isByHand, mostDays } from '../records/money-transaction.ts';
import { daysApart, nearDays, openDates } from './schedule.ts';
import { eachTime, isNear, isPayment, lenderOf, lendersOf, type Payee, paymentsOf, usualAmount } from './payments.ts';
import { atMostOwed, statementOf } from './lenders.ts';

// What is due next, and how much of it. All of it follows from the payments that were made.

/** After so many days without a payment, the member has most likely cancelled. Lenders keep waiting. */
export const patience = 60;

/**
 * Until which day we know of payments like this one. Banks and files only tell us of those until their last day. What
 * members enter by hand is complete, unless a bank or a file has reported its day.
 */
export function knownUntil(member: Member, payment: Payment): string {
  const { accountId: id = '', userCreated } = payment;
  const account = everyAccount(member).find((account) => accountId(account) === id);
  const link = account?.tradeLineUserData.financialAccountUserData;
  const bank = link?.bank ?? member.money.left?.[id];
  const filed = filedUntil(member, id);
  if (bank && (!userCreated || (link?.synced && dayOf(payment) <= bank.until)))
    return filed > bank.until ? filed : bank.until;
  if (filed >= dayOf(payment)) return filed;
  return isByHand(payment) ? dayFromNow(0) : dayOf(payment);
}

/** Five days after its date, a bill without a payment is overdue. */
export const isOverdue = (due: string | null): boolean => due !== null && due < dayFromNow(-mostDays);

/**
 * The last due date of which we would know the payment: all accounts that made the last three have had news for five days since.
 * If the member enters all payments to a card or loan, only the credit report can say that one is missing.
 */
function knownDue(member: Member, lender: Account | undefined, payments: Payment[]): string {
  if (lender && isInReport(lender) && payments.every(isByHand) && !pastDue(member, lender)) return '';
  const today = dayFromNow(0);
  const days = payments.slice(0, 3).map((payment) => knownUntil(member, payment));
  return days.map((until) => (until < today ? shiftDays(until, -mostDays) : today)).sort()[0] ?? today;
}

/** What a bill is, whether or not it has a rule. */
export type AnyBill = Payee & Recurrence & Pick<Rule, 'settledUntil'>;

/**
 * The first open date of a bill, or the first one after the day `after`. One that is over only counts if we would know of its
 * payment. A card whose statement was $0 is never overdue.
 */
export function firstOpen(member: Member, bill: AnyBill, payments: Payment[], after = ''): string | null {
  const lender = lenderOf(member, bill);
  const [today, known] = [dayFromNow(0), knownDue(member, lender, payments)];
  const schedule = { ...bill, daysToPay: lender?.Key === 'credit-card' ? daysToPay : undefined };
  const isMissing = (due: string): boolean => due <= known && !(lender && statementOf(member, lender, due) === 0);
  const open = openDates(schedule, payments.map(dayOf).reverse(), after);
  return open.find((due) => due >= today || isMissing(due)) ?? null;
}

/** A rent has ended once another rent or a mortgage, at least half as high, was paid instead. */
function hasMovedHome(member: Member, [newest]: Payment[]): boolean {
  const rent = firstCategories.get('Rent');
  if (!newest || newest.userSubcategoryId !== rent) return false;
  const isForBought = isForOwnHome(member);
  const homes = member.money.transactions.filter(
    (payment) =>
      (payment.userSubcategoryId === rent || isForBought(payment)) &&
      !payment.income &&
      isPayment(payment) &&
      dayOf(payment) <= dayFromNow(0),
  );
  // Whoever pays for two homes has paid for the other one before, too.
  const before = homes.filter((payment) => dayOf(payment) <= dayOf(newest));
  const known = new Set(before.map(({ qfDisplayMerchantName }) => qfDisplayMerchantName));
  return homes.some(({ qfDisplayMerchantName: name, amount }) => !known.has(name) && 2 * amount >= newest.amount);
}

/** Whether the schedule has ended. */
export const isOver = ({ endDate }: Recurrence): boolean => Boolean(endDate && endDate < dayFromNow(0));

/** Whether a lender wants something from the member. What others pay is the member's bill, too, while they go on paying it. */
export const isAsking = (member: Member, lender: Account, due: string | null): boolean =>
  !isRepaid(member, lender) && !isDeferred(lender) && !(isPaidByOthers(lender) && isOverdue(due));

/**
 * Whether no more payments are expected: for 60 days, a due date had none, or the bill has ended. A card or loan is never
 * inactive while something is owed, unless its lender asks for nothing or others pay it.
 */
export function isInactive(member: Member, rule: Rule, payments = paymentsOf(member, rule)): boolean {
  const [lender, due] = [lenderOf(member, rule), firstOpen(member, rule, payments)];
  const has_ended = lender ? !isAsking(member, lender, due) : isOverdue(due) && hasMovedHome(member, payments);
  if ((has_ended || rule.subscriptionInactive) && !rule.subscriptionForceActive) return true;
  return due ? !lender && due < dayFromNow(-patience) : isOver(rule);
}

/** The next payment that is due. If its day is over, it is late. With `after`, it is the first one that is due after that day. */
export const nextPayment = (
  member: Member,
  rule: Rule,
  payments = paymentsOf(member, rule),
  after?: string,
): string | null =>
  rule.subscription && !isInactive(member, rule, payments) ? firstOpen(member, rule, payments, after) : null;

/**
 * A bill costs the usual amount, until something near it was paid a period later. Loans have a monthly payment of their own.
 */
export function amountOf(member: Member, bill: AnyBill, payments = paymentsOf(member, bill)): number | undefined {
  const usual = usualAmount(bill, payments);
  const paid = payments.find((payment) => payment.amount === usual);
  const next = paid && shiftDays(dayOf(paid), daysApart[bill.subscriptionFrequency ?? 'MONTHLY'] - nearDays(bill));
  const last = payments.find((payment) => next && dayOf(payment) >= next && isNear(payment.amount, usual));
  const amount = last?.amount ?? usual;
  const lender = lenderOf(member, bill);
  if (!lender) return amount;
  const loans = lendersOf(member, bill, payments);
  if (loans.length > 1) return sum(loans, (loan) => 100 * atMostOwed(member, loan, askedOf(loan) / 100)) / 100;
  const asked = eachTime(lender, paymentOf(lender), bill) || amount;
  return asked && atMostOwed(member, lender, asked);
}

/** How many dollars of the next payment are to be paid. No card asks for more than its statement. */
export function leftToPay(member: Member, rule: Rule, due: string | null, payments = paymentsOf(member, rule)): number {
  const lender = lenderOf(member, rule);
  return amountDue({
    subscriptionAmount: amountOf(member, rule, payments),
    subscriptionStatementBalance: lender && due ? statementOf(member, lender, due) : null,
  });
}
