import { isRevolving } from '../../contract/account.ts';
import { endOfMonth, shiftDays } from '../../contract/days.ts';
import { fullMonths } from '../../contract/periods.ts';
import type { Recurrence } from '../../contract/transactions.ts';
import { centsOf, middle, sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import {
  accountId,
  askedOf,
  filedUntil,
  hasInterest,
  interestOn,
  isInReport,
  pastDue,
  paymentOf,
} from '../figures/account.ts';
import { balance, daysToPay, reportedBalance } from '../figures/balances.ts';
import { dayOf } from '../figures/spending.ts';
import type { Account, Holder, Payment, Rule } from '../records/money-records.ts';
import { isByHand } from '../records/money-transaction.ts';
import { daysApart, type Due, late, type Paid } from './schedule.ts';
import { type Payee, lenderOf, paymentsToLender } from './payments.ts';

// What cards and loans ask for, and what their lenders have received of it.

/** The rule of the recurring payment to a card or loan. */
export function ruleFor(holder: Holder, id: string): Rule | undefined {
  const isFor = (rule: Rule): boolean => {
    const lender = rule.subscription && lenderOf(holder, rule);
    return lender ? accountId(lender) === id : false;
  };
  return holder.money.rules.find(isFor);
}

/** Whether a bank or a file has told us of all purchases with a card until this day. */
function isTold(holder: Holder, card: Account, day: string): boolean {
  const { bank } = card.tradeLineUserData.financialAccountUserData ?? {};
  return [bank?.until ?? '', filedUntil(holder, accountId(card))].some((until) => until >= day);
}

/**
 * Whether we know all purchases with a card until this day. Whoever enters purchases enters all of them. If the card isn't in
 * the credit report, its balance is what the member says, unless they have a recurring payment for it.
 */
function hasAllPurchases(holder: Holder, card: Account, day: string): boolean {
  const id = accountId(card);
  return (
    isTold(holder, card, day) ||
    holder.money.transactions.some((line) => line.accountId === id && isByHand(line)) ||
    !(isInReport(card) || ruleFor(holder, id))
  );
}

/**
 * The balance of the statement of a card that is due on this day. If no bank or file has told us of the day on which it
 * closed, purchases can be missing from our balance, but not from the one that the lender has reported since. Until then, it
 * is null if all that we know of was paid: most cards have newer purchases, but few of those that owed nothing in the last
 * report.
 */
function statementBalance(holder: Holder, card: Account, due: string): number | null {
  const closed = shiftDays(due, -daysToPay);
  const reports = holder.money.reported[card.tradeLineLogicalId] ?? [];
  const is_reported = reports.some(([day]) => day > closed && day <= due);
  if (is_reported && !isTold(holder, card, closed)) return reportedBalance(holder, card, due);
  const cents = balance(holder, card, closed);
  const is_open = closed <= dayFromNow(0) && due >= dayFromNow(0);
  const is_unused = reports.at(-1)?.[1] === 0;
  return cents > 0 || !is_open || is_unused || hasAllPurchases(holder, card, closed) ? cents : null;
}

/** What a bill says about the statement that is due on this day, in dollars. Only cards have statements. */
export function statementOf(holder: Holder, lender: Account, due: string): number | null {
  const cents = lender.Key === 'credit-card' ? statementBalance(holder, lender, due) : null;
  return cents === null ? null : cents / 100;
}

/** How many cents were paid to a card for the statement that is due on this day, since it closed or since a later day. */
export const paidOfStatement = (holder: Holder, card: Account, due: string, since = ''): number =>
  sum(
    paymentsToLender(holder, card).filter(
      (payment) =>
        dayOf(payment) > shiftDays(due, -daysToPay) && dayOf(payment) > since && dayOf(payment) <= shiftDays(due, late),
    ),
    ({ amount }) => centsOf(amount),
  );

/**
 * Whether nothing has to be paid to a card on this day, because all of its statement has been paid since it closed, or
 * because refunds have settled it. Only the bank knows the minimum, and on which day exactly the statement closed. So once
 * the day is over, any payment was enough, unless the credit report says otherwise. If we don't know all purchases, what has
 * met the due date before doesn't count, even if it came late: the statement has others.
 */
function isStatementPaid(holder: Holder, account: Account, { day: due, metBefore }: Due): boolean {
  const closed = shiftDays(due, -daysToPay);
  if (account.Key !== 'credit-card' || closed > dayFromNow(0)) return false;
  const is_known = hasAllPurchases(holder, account, closed);
  const paid = paidOfStatement(holder, account, due, is_known ? '' : metBefore);
  const is_enough = paid > 0 && due < dayFromNow(0) && account.amountPastDue === 0;
  if (is_enough || (is_known && balance(holder, account) <= 0)) return true;
  const statement = statementBalance(holder, account, due);
  return statement !== null && statement <= paid;
}

/** The last day of the months for which the credit report says that nothing is past due. */
export const reportedUntil = ({ amountPastDue, payStatusStartDate }: Account): string =>
  payStatusStartDate && !amountPastDue ? endOfMonth(payStatusStartDate) : '';

/**
 * Whether a lender got a payment that we don't know of, because the account that it came from isn't linked: what is
 * owed has fallen by more than was paid as far as we know.
 */
function hasReceived(holder: Holder, account: Account, due: string): boolean {
  const { financialAccountUserData: link } = account.tradeLineUserData;
  if (account.amountPastDue > 0 || due >= dayFromNow(0)) return false;
  if (!link?.synced || !link.bank || isRevolving(account)) return false;
  const before = shiftDays(due, -10);
  const known = paymentsToLender(holder, account).filter((payment) => dayOf(payment) > before);
  return balance(holder, account, before) - balance(holder, account) > sum(known, ({ amount }) => centsOf(amount));
}

/** Whether nothing is to be paid to a lender for this due date. */
export const expectsNothing = (holder: Holder, account: Account, due: Due): boolean =>
  isStatementPaid(holder, account, due) || hasReceived(holder, account, due.day);

/** Less than half of a loan's regular payment is paid on top of it. Half of an odd amount can be rounded down. */
export const isRegular = (cents: number, regular: number): boolean => 2 * cents >= regular - 1;

/** How often a loan is paid in a month. Many members pay half of the monthly payment whenever they get their pay. */
export function timesAMonth(
  lender: Account,
  { subscriptionFrequency: frequency = 'MONTHLY' }: Recurrence = {},
): number {
  return isRevolving(lender) ? 1 : Math.max(1, Math.floor(daysApart.MONTHLY / daysApart[frequency]));
}

/** What a monthly payment to a lender comes to on each due date, in cents. */
export const eachTime = (lender: Account, monthly: number, schedule?: Recurrence): number =>
  Math.round(monthly / timesAMonth(lender, schedule));

/**
 * What is paid to a lender on each due date, in cents. If nobody knows the monthly payment to a loan, it is what the member
 * has made recurring. Cards have no usual payment, so it is 0.
 */
export const regularTo = (lender: Account, payee: Payee): number =>
  eachTime(lender, paymentOf(lender), payee) || (isRevolving(lender) ? 0 : centsOf(payee.subscriptionAmount ?? 0));

/** The payments that aren't just extra ones. */
export function regularPayments(holder: Holder, rule: Payee, payments: Payment[]): Payment[] {
  const lender = lenderOf(holder, rule);
  const usual = lender ? regularTo(lender, rule) : 0;
  const regular = payments.filter(({ amount }) => isRegular(centsOf(amount), usual));
  return regular.length ? regular : payments;
}

/**
 * How many cents settle a due date of a loan: what the lender asks for, even if the member means to pay more. The monthly
 * payment that we know can be out of date, so a little less is enough, and so is what the member usually pays in a month,
 * unless something is past due.
 */
export function enoughFor(lender: Account, payee: Payee, payments: Payment[]): number {
  const times = timesAMonth(lender, payee);
  const asked = askedOf(lender) / times || regularTo(lender, payee);
  const first = payments.at(-1);
  const months = fullMonths(3, dayFromNow(0)).filter(({ to }) => first && dayOf(first) <= to);
  const totals = months.map(({ from, to }) =>
    sum(payments, (payment) => (dayOf(payment) >= from && dayOf(payment) <= to ? centsOf(payment.amount) / times : 0)),
  );
  const [, usual = 0] = totals.sort((a, b) => a - b);
  const is_accepted = lender.amountPastDue === 0 && isRegular(usual, asked);
  return 0.9 * (is_accepted ? Math.min(usual, asked) : asked);
}

/**
 * What was paid to a lender for the due dates, the oldest first. What has settled a past due payment isn't for the next due
 * date, too. But if the missing payment `is_seen`, its own due date is still open, and all payments count for the due dates.
 */
export function partsToLender(
  holder: Holder,
  lender: Account,
  enough: number,
  payments: Payment[],
  is_seen: boolean,
): Paid[] {
  const { pastDue: late_then = 0, day: since = '' } = holder.money.firstLate?.[lender.tradeLineLogicalId] ?? {};
  // Debt collectors call everything that is owed past due, so what they get is for the payments that they have agreed to.
  let settled = is_seen || lender.Key === 'collections' ? 0 : late_then - pastDue(holder, lender);
  // What a bank has paid to a card is also for its next statement.
  const counts = (payment: Payment): boolean => dayOf(payment) >= since && (isByHand(payment) || !isRevolving(lender));
  const made = payments.toReversed().map((payment) => ({ payment, cents: centsOf(payment.amount) }));
  // Some pay a little more each month until they have made up for it. So what is beyond a whole payment comes first.
  for (const least of [askedOf(lender), 0])
    for (const paid of made.filter(({ payment }) => counts(payment))) {
      const caught_up = Math.min(settled, Math.max(0, paid.cents - least));
      settled -= caught_up;
      paid.cents -= caught_up;
    }
  return made.flatMap(({ payment, cents }) =>
    cents ? { day: dayOf(payment), part: enough ? cents / enough : 1 } : [],
  );
}

/** Leaves out whatever is neither a whole payment to a loan nor half of one: it can have been paid on top. */
export const withoutExtra = (paid: Paid[], enough: number, regular: number): Paid[] =>
  paid.filter(({ part }) => part >= 1 || Math.abs(2 * Math.round(part * enough) - regular) <= 1);

/**
 * How high a regular payment to a lender is, if `paid` cents of it were already paid. The last payment to a loan is only
 * what is left of it, with its interest.
 */
export function atMostOwed(holder: Holder, lender: Account, amount: number, paid = 0): number {
  const owed = isRevolving(lender) ? 0 : balance(holder, lender);
  const interest = hasInterest(lender) ? interestOn(lender, owed) : 0;
  return owed > 0 ? Math.min(amount, (owed + interest + paid) / 100) : amount;
}

/**
 * How high a payment to a lender is if no report says so: the amount in the middle of the last three that were enough for a
 * due date. So what is paid on top once isn't expected again.
 */
export function usualAmount(lender: Account, rule: Rule, payments: Payment[]): number | undefined {
  const enough = enoughFor(lender, rule, payments);
  const amounts = payments.map(({ amount }) => centsOf(amount)).filter((cents) => cents >= enough);
  return middle(amounts.slice(0, 3)) / 100 || rule.subscriptionAmount;
}
