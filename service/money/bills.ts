import type { BillRecord } from '../../contract/account-pages.ts';
import { dateOf, shiftDays, shiftMonths } from '../../contract/days.ts';
import { centsOf, sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { getOrInsert } from '../core/maps.ts';
import {
  accountId,
  accountsOf,
  isDebt,
  isDeferred,
  isInReport,
  pastDue,
  paymentOf,
  reportedPayment,
  setPayment,
} from '../figures/account.ts';
import { isRepaid } from '../figures/balances.ts';
import { dayOf } from '../figures/spending.ts';
import type { Account, Bill, Holder, Payment } from '../records/money-records.ts';
import { isByHand } from '../records/money-transaction.ts';
import { paymentsOf, paymentsToLender, withLast } from './payments.ts';
import { atMostOwed, eachTime, regularPayments, ruleFor, statementOf, timesAMonth, usualAmount } from './lenders.ts';
import { type Dates, firstOpen, isLeft, isMissingSeen, isOverdue, nextOpen, type OpenPayment } from './due.ts';
import { datesNear, earlyForLender, isPaidFor, usualDate } from './schedule.ts';

/**
 * What the member has set for a bill, except for its amount. It is stored in the rule for its payments, or separately
 * if there is no such rule.
 */
const enteredFor = (holder: Holder, id: string): Bill => ruleFor(holder, id) ?? getOrInsert(holder.money.bills, id, {});

const payee = (account: Account) => ({ accountIdTo: accountId(account), qfDisplayMerchantName: account.accountName });

/** When a card or loan was paid in the last three months, the newest day first. What is paid on top doesn't matter. */
function lastDays(holder: Holder, account: Account, payments: Payment[]): string[] {
  const regular = regularPayments(holder, payee(account), payments);
  const [newest] = regular;
  const before = newest && shiftMonths(dayOf(newest), -3);
  return [...new Set(regular.map(dayOf).filter((day) => before && day > before))];
}

/** Whether something was paid about once a month in three months, so that the dates can be compared. */
const areMonthly = (days: string[]): boolean => days.length === 3 || days.length === 4;

/** By how many days two dates differ. The last ones of a month are near the first ones of the next. */
function datesApart(date: number, other: number): number {
  const days = Math.abs(date - other);
  return Math.min(days, 31 - days);
}

/**
 * The date on which most payments of the last three months were due. After a weekend or bank holiday, some came later. If all
 * dates differ, it is the one that is nearest to the others. So a single late payment doesn't change it.
 */
function lastUsualDate(holder: Holder, account: Account, payments: Payment[]): string | undefined {
  const days = lastDays(holder, account, payments);
  const farOff = (day: string): number => sum(days, (other) => datesApart(dateOf(day), dateOf(other)));
  const [middle] = areMonthly(days) ? days.toSorted((a, b) => farOff(a) - farOff(b)) : [];
  const usual = usualDate(days) ?? (middle && String(dateOf(middle)));
  const dates = new Set([...(usual ? [usual] : []), ...datesNear(days, false)]);
  const [best] = [...dates]
    .map((date) => ({ date, paid: days.filter((day) => isPaidFor(date, day, false)).length }))
    .sort((a, b) => b.paid - a.paid);
  return best && best.paid > 1 ? best.date : usual;
}

/** The date on which a card or loan without a rule is due, if its payments tell. */
const dueDateOf = (holder: Holder, account: Account, payments: Payment[]): string | undefined =>
  lastUsualDate(holder, account, payments) ?? enteredFor(holder, accountId(account)).usualDate;

/**
 * How many days after the date of `dueDateOf` a payment may still be on time. If the last ones came on different dates, they
 * may have been made some days before they were due.
 */
function daysOfGrace(holder: Holder, account: Account, payments: Payment[]): number {
  const date = dueDateOf(holder, account, payments);
  if (!date) return earlyForLender;
  const days = lastDays(holder, account, payments);
  const apart = areMonthly(days) ? days.map((day) => datesApart(Number(date), dateOf(day))) : [];
  return Math.min(earlyForLender, 2 * Math.max(0, ...apart));
}

/** When a card or loan without a rule is due. */
const datesOf = (holder: Holder, account: Account, payments: Payment[]): Dates => ({
  subscriptionFrequency: 'MONTHLY',
  subscriptionDay: dueDateOf(holder, account, payments),
  ...payee(account),
  settledUntil: enteredFor(holder, accountId(account)).settledUntil,
});

/** Whether what is paid to a lender now settles a due date that was missed: see `isMissingSeen`. */
export function isMissedOneOpen(holder: Holder, account: Account): boolean {
  const rule = ruleFor(holder, accountId(account));
  const payments = withLast(paymentsToLender(holder, account), enteredFor(holder, accountId(account)));
  return isMissingSeen(holder, account, rule ?? datesOf(holder, account, payments), payments);
}

/**
 * The first due date after a day that isn't paid yet. Without a rule, payments are due on their usual date, or else
 * every month after the last one; if there was none either, this is null.
 */
function nextTo(holder: Holder, account: Account, payments: Payment[], after: string): OpenPayment | null {
  const id = accountId(account);
  const rule = ruleFor(holder, id);
  const by_rule = rule && nextOpen(holder, rule, payments, after);
  if (by_rule) return by_rule;
  // Members who enter payments without making them recurring may leave some out. If one wasn't made, the credit report
  // says so.
  const is_reported = payments.every(isByHand) && isInReport(account) && !pastDue(holder, account);
  const yesterday = dayFromNow(-1);
  return firstOpen(
    holder,
    datesOf(holder, account, payments),
    payments,
    is_reported && after < yesterday ? yesterday : after,
  );
}

/**
 * The next payment to a card or loan; null if nobody knows when it is due, or if the loan is repaid. With `after`, it
 * is the first one that is due after that day, even if an earlier one is overdue.
 */
export function billOf(holder: Holder, id: string, after = ''): BillRecord | null {
  const account = accountsOf(holder).find((account) => accountId(account) === id);
  if (!account || !isDebt(account) || isRepaid(holder, account)) return null;
  // Our own credit account says itself what is due.
  if (account.isCreditBuilderReportAccount) return null;
  const kept = enteredFor(holder, id);
  const payments = paymentsToLender(holder, account);
  const known = withLast(payments, kept);
  const rule = ruleFor(holder, id);
  if (!rule?.subscriptionForceActive && (isDeferred(account) || isLeft(holder, account, known))) return null;
  // Of a debt that isn't in the credit report, we only know a monthly payment if the member has made it recurring.
  const estimate =
    eachTime(account, reportedPayment(account), rule) / 100 || (rule && usualAmount(account, rule, known)) || 0;
  const amount = eachTime(account, paymentOf(account), rule) / 100 || estimate;
  const next = amount ? nextTo(holder, account, known, after) : null;
  if (!next) return null;
  const { day: due, paid } = next;
  const latest = rule ? due : shiftDays(due, daysOfGrace(holder, account, known));
  return {
    subscriptionAmount: atMostOwed(holder, account, amount, paid),
    subscriptionEstimateAmount: atMostOwed(holder, account, estimate, paid),
    ...(timesAMonth(account, rule) > 1 && { subscriptionInParts: true }),
    subscriptionPaid: paid / 100,
    subscriptionNextPaymentDate: due,
    subscriptionStatementBalance: statementOf(holder, account, due),
    subscriptionPaymentOverdue: isOverdue(latest, known),
    subscriptionPayments: payments
      .slice(0, 12)
      .map(({ transactionDatetime, amount }) => ({ transactionDatetime, amount })),
    subscriptionSendReminder: kept.subscriptionSendReminder ?? false,
    subscriptionAlertDaysPrior: kept.subscriptionAlertDaysPrior ?? 3,
    subscriptionAlertEmail: kept.subscriptionAlertEmail ?? false,
    subscriptionAlertPush: kept.subscriptionAlertPush ?? false,
  };
}

export function changeBill(
  holder: Holder,
  id: string,
  { subscriptionAmount: amount, ...change }: Bill & { subscriptionAmount?: number },
): void {
  const account = accountsOf(holder).find((account) => accountId(account) === id);
  if (account && amount !== undefined) setPayment(account, centsOf(amount) * timesAMonth(account, ruleFor(holder, id)));
  Object.assign(enteredFor(holder, id), change);
}

/**
 * Notes the last payment of each bill that was paid from an account. This is needed before the account's transactions are
 * deleted, because the amount of a bill and its next due date follow from its payments.
 */
export function keepLastPayments(holder: Holder, account: string): void {
  const note = (bill: Bill, [newest]: Payment[]): void => {
    if (newest?.accountId !== account) return;
    const { transactionDatetime, amount, income, accountId, userCreated, imported, userSubcategoryId } = newest;
    bill.lastPayment = { transactionDatetime, amount, income, accountId, userCreated, imported, userSubcategoryId };
  };
  for (const rule of holder.money.rules) note(rule, paymentsOf(holder, rule));
  for (const debt of accountsOf(holder).filter(isDebt)) {
    const id = accountId(debt);
    if (ruleFor(holder, id)) continue;
    const bill = enteredFor(holder, id);
    const payments = withLast(paymentsToLender(holder, debt), bill);
    if (payments[0]?.accountId === account) bill.usualDate = lastUsualDate(holder, debt, payments) ?? bill.usualDate;
    note(bill, payments);
  }
}

/** To be called before a card or loan is deleted that is repaid or left to others. Later, nobody would know of that. */
export function endBill(holder: Holder, id: string): void {
  const rule = ruleFor(holder, id);
  const [newest] = rule ? paymentsOf(holder, rule) : [];
  if (!rule || !newest) return;
  Object.assign(rule, { subscriptionInactive: true, subscriptionInactiveDate: dayOf(newest) });
  delete rule.subscriptionForceActive;
}

/** Marks the bill as paid, with all that was due before today. If it was marked already, the next payment stays due. */
export function payBill(holder: Holder, id: string): void {
  if (billOf(holder, id)?.subscriptionPaymentOverdue) enteredFor(holder, id).settledUntil = dayFromNow(-1);
}
