/*
 * Turns the raw fields of a credit statement into the texts and yes-or-no answers that a page can
 * show. The functions are independent of each other, hold no state, and take just the fields they
 * need, so partial objects will do. Missing data leads to an empty text or a fallback instead of
 * an error. Amounts in fields ending in "Cents" are whole cents, while the other balances are
 * texts that have to be parsed first.
 */
import type { CreditStatement, ScheduledPayment, StatementTransaction } from '../../../../contract/credit-builder.ts';
import { DateToText } from '../../../shared/util/dates';
import { formatShort } from '../../../shared/util/money';
import { toNumber, yearsAndMonths } from '../../../shared/util/numbers';

type PaymentStatus = Pick<
  CreditStatement,
  | 'lastScheduledPaymentDone'
  | 'lastScheduledPaymentEffectiveDateStr'
  | 'nextScheduledPaymentEffectiveDateStr'
  | 'minimumAmountDueCents'
>;

export function GetPaymentStatusText(statement: PaymentStatus | null): string {
  if (!statement) return '';
  const {
    lastScheduledPaymentDone: done,
    lastScheduledPaymentEffectiveDateStr: last,
    nextScheduledPaymentEffectiveDateStr: next,
  } = statement;
  // The order of these checks matters: a completed payment with a date is named even if the next
  // one is already scheduled.
  if (done && last) return `Payment made on ${last}`;
  if (next) return `Payment scheduled for ${next}`;
  // "No payment needed" requires both that nothing was paid and that the minimum is 0. Otherwise
  // there is nothing certain to say, and the text stays empty.
  return done || statement.minimumAmountDueCents ? '' : 'No payment needed';
}

type Line = Pick<ScheduledPayment, 'amountCents' | 'effectiveDateStr' | 'status' | 'done'>;

/** The scheduled payments, then the completed ones. A payment that is in both lists appears once. */
export function paymentLines({
  scheduledPayments = [],
  donePayments = [],
}: {
  scheduledPayments?: Line[];
  donePayments?: Line[];
}): string[] {
  // The `done` argument both selects the payments and chooses the verb, so a line can't contradict
  // its payment. A payment without a date is left out, because the sentence would end in nothing.
  const lines = (payments: Line[], done: boolean): string[] =>
    payments
      .filter((payment) => payment.done === done && payment.effectiveDateStr && payment.status !== 'CANCELLED')
      .map(({ amountCents, effectiveDateStr }) => {
        // Amounts can be negative, but the sentence has no use for the sign: -2500 becomes "$25".
        const amount = formatShort(Math.abs(amountCents));
        return `${amount} payment ${done ? 'made' : 'scheduled'} on ${effectiveDateStr}`;
      });
  // The set compares finished lines, not objects, so a payment that arrives as two separate
  // objects is still merged. It also keeps the order of first appearance.
  return [...lines(scheduledPayments, false), ...new Set(lines([...scheduledPayments, ...donePayments], true))];
}

type Dates = Partial<Pick<CreditStatement, 'statementDate' | 'statementDateStr' | 'periodStartDate' | 'periodEndDate'>>;

export function GetSelectedPeriod({ periodStartDate, periodEndDate, statementDate, statementDateStr }: Dates): string {
  // Without a statement date the end of the period isn't shown, and only its start remains.
  const generated = statementDate || statementDateStr;
  return periodStartDate && periodEndDate && generated
    ? `${periodStartDate} - ${periodEndDate}`
    : (periodStartDate ?? '');
}

/** The month of a statement, such as "Dec 2026". */
export function GetShortStatementMonth({ statementDate, periodEndDate, statementDateStr }: Dates): string {
  // `||` also skips empty texts. A `statementDateStr` that isn't a date gives no month, and is
  // then shown itself, trimmed.
  const month = DateToText(statementDate || periodEndDate || statementDateStr, { shortM: true, noDate: true });
  return month || statementDateStr?.trim() || 'Statement';
}

/** Whether a statement has anything to pay. If it has no balance of its own, the account's current balance decides. */
export function ShouldShowPaymentDates(
  { newBalanceCents, balanceStr }: Partial<Pick<CreditStatement, 'newBalanceCents' | 'balanceStr'>>,
  currentBalanceStr: string,
): boolean {
  // The type is checked, not the truth of the value, because 0 is a valid answer: nothing is owed.
  if (typeof newBalanceCents === 'number') return newBalanceCents > 0;
  const balance = toNumber(balanceStr);
  // If neither text holds a number, the comparison is NaN > 0, which is false.
  return (Number.isNaN(balance) ? toNumber(currentBalanceStr) : balance) > 0;
}

export const IsPaymentTransaction = ({ type }: StatementTransaction): boolean => type === 'PAYMENT';
export const IsFailedPaymentTransaction = ({ type }: StatementTransaction): boolean => type === 'FAILED_PAYMENT';
/** Payments have a plus sign, as money that comes in does everywhere in the app. */
export const FormatTransactionAmount = (row: StatementTransaction): string =>
  (IsPaymentTransaction(row) ? '+' : '') + row.amountStr;

/** A duration such as "1 year, 2 months". */
export const standingTime = (months: number): string => yearsAndMonths(months).join(', ') || 'Less than a month';
