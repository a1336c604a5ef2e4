import { encipher } from '../../contract/cipher.ts';
import type {
  CreditAccountMainPageData,
  CreditAccountState,
  CreditStatement,
  ScheduledPayment,
  StatementTransaction,
} from '../../contract/credit-builder.ts';
import { dayFromNow, showDay } from '../core/clock.ts';
import { daysBetween, shiftDays, shiftMonths, startOfMonth } from '../../contract/days.ts';
import { showMoney } from '../core/cents.ts';
import { refuse } from '../core/errors.ts';
import type { StoredCreditAccount as Account, StoredPayment as Payment } from '../records/money-records.ts';

const minimum = 2_500;
const daysToPay = 25;
/** When an amount is this many days overdue, the account is charged off. */
const chargedOffAfter = 180;

const total = (entries: { cents: number }[]): number => entries.reduce((sum, { cents }) => sum + cents, 0);

// What is owed

const isPaid = ({ day, cancelled, failed }: Payment): boolean => !cancelled && !failed && day < dayFromNow(0);
const isAhead = ({ day }: Payment): boolean => day >= dayFromNow(0);

/** The payments that were made on a day that is over. */
export const paymentsOn = ({ payments }: Account, day: string): Payment[] =>
  payments.filter((payment) => payment.day === day && isPaid(payment));

const bought = ({ purchases }: Account, until: string): number => total(purchases.filter(({ day }) => day <= until));

/** The balance during a day. Payments are made at the end of their day, so they count from the next day on. */
export const owedDuring = (account: Account, day: string): number =>
  bought(account, day) - total(account.payments.filter((payment) => payment.day < day && isPaid(payment)));

export const owed = (account: Account): number => owedDuring(account, dayFromNow(0));

export const available = (account: Account): number => account.limit - owed(account);

/**
 * The most that the member can still pay. Payments that are already scheduled are subtracted. Autopay only is on its
 * day: until then, it adapts to the others.
 */
export const payable = (account: Account): number =>
  owed(account) -
  total(
    account.payments.filter(
      (payment) => isAhead(payment) && !payment.cancelled && (!payment.auto || payment.day === dayFromNow(0)),
    ),
  );

/** A part of a minimum payment, and the last day on which it can be paid in time. */
interface Due {
  cents: number;
  day: string;
}

interface Closing {
  from: string;
  day: string;
  balance: number;
  /** What is missing from earlier statements, the oldest first, and what this one adds. */
  dues: Due[];
  minimum: number;
  due: string;
  /** The payments after this closing and up to the next one. */
  payments: Payment[];
}

/** The monthly statement closings from the opening of the account until a day, the newest first. */
function closings(account: Account, until = dayFromNow(0)): Closing[] {
  const { openedOn, closedOn, payments } = account;
  const last = closedOn && closedOn < until ? closedOn : until;
  const newestFirst: Closing[] = [];
  for (let from = openedOn, months = 1; ; months++) {
    const day = shiftMonths(openedOn, months);
    if (day > last) return newestFirst;
    const next = shiftMonths(openedOn, months + 1);
    const due = shiftDays(day, daysToPay);
    // Payments of today are already being made, so they belong to a statement of today.
    const balance = bought(account, day) - paidSince(account, '', day);
    const [before] = newestFirst;
    const missing = before ? unpaid(account, before, day) : [];
    const added = Math.min(balance - total(missing), minimum);
    const dues = added > 0 ? [...missing, { cents: added, day: due }] : missing;
    newestFirst.unshift({
      from,
      day,
      balance,
      dues,
      minimum: total(dues),
      due,
      payments: payments.filter((payment) => payment.day > day && (payment.day <= next || next > last)),
    });
    from = shiftDays(day, 1);
  }
}

const nextClosing = (account: Account): string => shiftMonths(account.openedOn, closings(account).length + 1);

/** The payments after a day and up to the day `until`. Those that are still scheduled count as well. */
const paidSince = ({ payments }: Account, after: string, until: string): number =>
  total(payments.filter(({ day, cancelled, failed }) => day > after && day <= until && !cancelled && !failed));

/** What is missing of a statement's minimum payment on the day `until`. Payments go to the oldest amount first. */
function unpaid(account: Account, closing: Closing, until: string): Due[] {
  let paid = paidSince(account, closing.day, until);
  return closing.dues.flatMap(({ cents, day }) => {
    const covered = Math.min(cents, paid);
    paid -= covered;
    return covered < cents ? { cents: cents - covered, day } : [];
  });
}

/** What is still to be paid or scheduled until the next due date; null if that is nothing. */
export function toPay(account: Account): Due | null {
  const [newest] = closings(account);
  const cents = newest ? total(unpaid(account, newest, newest.due)) : 0;
  return newest && cents && newest.due >= dayFromNow(0) ? { cents, day: newest.due } : null;
}

/** What the newest statement still asks for today, with all that is overdue. */
export function dueNow(account: Account): number {
  const [newest] = closings(account);
  return newest ? total(unpaid(account, newest, dayFromNow(0))) : 0;
}

/** What is overdue on a day, and since when; null if nothing is. */
export function overdue(account: Account, today = dayFromNow(0)): { cents: number; since: string } | null {
  const [newest] = closings(account, today);
  const late = newest ? unpaid(account, newest, today).filter(({ day }) => day < today) : [];
  return late[0] ? { cents: total(late), since: late[0].day } : null;
}

/** The account as the credit report of a day has it. Payments are made at the end of their day, which is too late. */
export const asReported = (account: Account, day = dayFromNow(0)): Account => ({
  ...account,
  payments: account.payments.filter((payment) => payment.day < day),
});

/**
 * For how many full months of 30 days a payment was missing in the credit report of a day. We report the account as
 * late from one on.
 */
export function monthsLate(account: Account, day = dayFromNow(0)): number {
  const { since = day } = overdue(asReported(account, day), day) ?? {};
  return Math.floor(daysBetween(since, day) / 30);
}

/** Whether everything that a statement asks for was paid in time, or can still be. */
function inTime(account: Account, closing: Closing): boolean {
  const today = dayFromNow(0);
  return unpaid(account, closing, closing.due < today ? closing.due : today).every(({ day }) => day >= today);
}

export function stateOf(account: Account): CreditAccountState {
  if (account.closedOn) return 'CLOSED';
  const { since = '9' } = overdue(account) ?? {};
  return since < dayFromNow(-chargedOffAfter) ? 'CHARGED_OFF' : 'OPEN';
}

/** The number of monthly credit reports in which the account was on time. */
function monthsOnTime(account: Account): number {
  const last = account.closedOn ?? dayFromNow(0);
  let count = 0;
  for (let day = shiftMonths(startOfMonth(account.openedOn), 1); day <= last; day = shiftMonths(day, 1))
    if (!monthsLate(account, day)) count += 1;
  return count;
}

// Future payments

/** The next date after today that is on this day of the month. */
function nextOn(day: number): string {
  const today = dayFromNow(0);
  const this_month = `${today.slice(0, 7)}-${String(day).padStart(2, '0')}`;
  return this_month > today ? this_month : shiftMonths(this_month, 1);
}

/**
 * The day of the next autopay payment: the one that the member has chosen, or the due date if that comes first. What is
 * overdue is paid tomorrow, because the chosen day can be after the next credit report. A payment that the member has
 * cancelled isn't made up for before the chosen day.
 */
function autopayDay(account: Account, newest: Closing | undefined): string {
  const chosen = nextOn(account.autopay.day);
  const hasCancelled = (since: string): boolean =>
    account.payments.some(({ auto, cancelled, day }) => auto && cancelled && day > since);
  const late = overdue(account);
  if (late && !hasCancelled(shiftDays(late.since, -daysToPay))) return dayFromNow(1);
  if (!newest || newest.due <= dayFromNow(0) || newest.due > chosen) return chosen;
  const is_unpaid = unpaid(account, newest, newest.due).some(({ day }) => day === newest.due);
  return is_unpaid && !hasCancelled(newest.day) ? newest.due : chosen;
}

/** Cancels all future payments, because the checking account that they come from is gone or no longer synced. */
export function stopPayments(account: Account): void {
  account.payer = '';
  account.payments = account.payments.flatMap((payment) => {
    if (!isAhead(payment)) return payment;
    return payment.auto ? [] : { ...payment, cancelled: true as const };
  });
}

/** Lowers one-time payments by `cents` in total, the last ones first. */
function lower(account: Account, cents: number): void {
  let left = cents;
  for (const payment of upcoming(account).reverse())
    if (!payment.auto && !payment.cancelled) {
      const less = Math.min(left, payment.cents);
      payment.cents -= less;
      left -= less;
    }
  account.payments = account.payments.filter((payment) => payment.cents > 0);
}

/** Schedules the next autopay payment. Call this after every change of the balance; it corrects the amount. */
export function planAutopay(account: Account): void {
  const { autopay, payments } = account;
  const before = payments.find((payment) => payment.auto && isAhead(payment));
  // Today's payment is already being made and can't change.
  if (before?.day === dayFromNow(0)) return;
  account.payments = payments.filter((payment) => payment !== before);
  if (!autopay.on || !account.payer || account.closedOn) return;
  const [newest] = closings(account);
  const day = autopayDay(account, newest);
  const left = payable(account);
  const due = newest ? total(unpaid(account, newest, day)) : 0;
  const amounts = {
    AMOUNT_DUE: due,
    STATEMENT_BALANCE: newest ? newest.balance - paidSince(account, newest.day, day) : 0,
    CURRENT_BALANCE: left,
  };
  // What is due is paid in time, even if the member has scheduled a payment for later. That one pays the rest.
  const cents = Math.max(due, Math.min(left, amounts[autopay.amountType]));
  const cancelled = before?.cancelled && before.day === day ? { cancelled: true as const } : {};
  if (cents > 0) account.payments.push({ id: `auto-${day}`, day, cents, auto: true, ...cancelled });
  if (cents > left && !cancelled.cancelled) lower(account, cents - left);
}

export function findPayment(account: Account | null, id: string): [Account, Payment] {
  const payment = account?.payments.find((payment) => payment.id === id && isAhead(payment));
  if (!account || !payment) refuse('This payment is no longer scheduled.');
  if (payment.day === dayFromNow(0)) refuse('This payment is being made today and can’t be changed anymore.');
  return [account, payment];
}

export const upcoming = ({ payments }: Account): Payment[] =>
  payments.filter(isAhead).sort((a, b) => a.day.localeCompare(b.day));

// Records

export const paymentRecord = (key: string, payment: Payment): ScheduledPayment => ({
  schedPaymentPublicId: encipher(key, payment.id),
  amountStr: showMoney(payment.cents),
  amountCents: payment.cents,
  effectiveDateStr: showDay(payment.day),
  status: payment.cancelled ? 'CANCELLED' : 'SCHEDULED',
  done: isPaid(payment),
});

export function mainPageData(account: Account): CreditAccountMainPageData {
  const [newest] = closings(account);
  const due = dueNow(account);
  const late = overdue(account);
  return {
    accountPublicId: account.publicId,
    accountStatus: stateOf(account),
    hasPayer: account.payer !== '',
    numMonthsInGoodStanding: monthsOnTime(account),
    creditLimitStr: showMoney(account.limit),
    currentBalanceStr: showMoney(owed(account)),
    currentMinAmountDueStr: showMoney(due),
    paymentDueDateStr: newest && due ? showDay(newest.due) : '',
    ...(late && {
      pastDueStr: showMoney(late.cents),
      pastDueSinceStr: showDay(late.since),
      reportedLate: monthsLate(account, startOfMonth(dayFromNow(0))) > 0,
    }),
    nextStatementDateStr: account.closedOn ? '' : showDay(nextClosing(account)),
  };
}

/** All statements, the newest first. */
export const statementsOf = (account: Account, key: string): CreditStatement[] =>
  closings(account).map((closing) => {
    const payments = closing.payments.filter(({ failed }) => !failed).sort((a, b) => a.day.localeCompare(b.day));
    const done = payments.filter(isPaid);
    const ahead = payments.filter((payment) => isAhead(payment));
    const last = done.at(-1);
    const next = ahead.find(({ cancelled }) => !cancelled);
    return {
      statementDate: closing.day,
      statementDateStr: showDay(closing.day),
      periodStartDate: showDay(closing.from),
      periodEndDate: showDay(closing.day),
      creditLimitStr: showMoney(account.limit),
      balanceStr: showMoney(closing.balance),
      newBalanceCents: closing.balance,
      minimumAmountDueStr: showMoney(closing.minimum),
      minimumAmountDueCents: closing.minimum,
      paymentDueDateStr: closing.minimum ? showDay(closing.due) : '',
      lastScheduledPaymentDone: !!last,
      lastScheduledPaymentEffectiveDateStr: last ? showDay(last.day) : '',
      nextScheduledPaymentEffectiveDateStr: next ? showDay(next.day) : '',
      inGoodStanding: inTime(account, closing),
      scheduledPayments: ahead.map((payment) => paymentRecord(key, payment)),
      donePayments: done.map((payment) => paymentRecord(key, payment)),
    };
  });

/** Purchases, payments and scheduled payments, the newest first. */
export function activityOf(account: Account, key: string): StatementTransaction[] {
  const days = closings(account).map(({ day }) => day);
  const statementDate = (day: string): string => days.findLast((closing) => closing >= day) ?? '';
  const kindOf = (payment: Payment): [StatementTransaction['type'], string] => {
    if (payment.failed) return ['FAILED_PAYMENT', 'Failed payment'];
    return isAhead(payment) ? ['SCHEDULED_PAYMENT', 'Scheduled payment'] : ['PAYMENT', 'Payment'];
  };
  const rows = [
    ...account.purchases.map((purchase) => ({ ...purchase, type: 'PURCHASE' as const, display_name: purchase.name })),
    ...account.payments
      .filter(({ cancelled }) => !cancelled)
      .map((payment) => {
        const [type, display_name] = kindOf(payment);
        return { ...payment, type, display_name };
      }),
  ];
  return rows
    .sort((a, b) => b.day.localeCompare(a.day))
    .map(({ id, day, cents, type, display_name }) => ({
      display_name,
      type,
      amountStr: showMoney(cents),
      effectiveDateStr: showDay(day),
      statementDate: statementDate(day),
      ...(day > dayFromNow(0) && { schedPaymentPublicId: encipher(key, id) }),
    }));
}
