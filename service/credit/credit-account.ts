import { encipher } from '../../contract/cipher.ts';
import type {
  CreditAccountMainPageData,
  CreditAccountState,
  CreditStatement,
  ScheduledPayment,
  StatementTransaction,
} from '../../contract/credit-builder.ts';
import { dayFromNow, showDay } from '../core/clock.ts';
import { shiftDays, shiftMonths } from '../../contract/days.ts';
import { showMoney } from '../core/cents.ts';
import { refuse } from '../core/errors.ts';
import type { StoredCreditAccount as Account, StoredPayment as Payment } from '../seed/money-records.ts';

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

/** The balance at the end of a day. */
export const owed = ({ purchases, payments }: Account, day = dayFromNow(0)): number =>
  total(purchases.filter((purchase) => purchase.day <= day)) -
  total(payments.filter((payment) => payment.day <= day && isPaid(payment)));

/** The balance during a day. Payments are made at the end of their day, so they count from the next day on. */
export const owedDuring = ({ purchases, payments }: Account, day: string): number =>
  total(purchases.filter((purchase) => purchase.day <= day)) -
  total(payments.filter((payment) => payment.day < day && isPaid(payment)));

export const available = (account: Account): number => account.limit - owed(account);

/**
 * The most that the member can still pay. One-time payments that are already scheduled are subtracted. Autopay isn't,
 * because it adapts to the other payments.
 */
export const payable = (account: Account): number =>
  owed(account) - total(account.payments.filter((payment) => isAhead(payment) && !payment.auto && !payment.cancelled));

interface Closing {
  from: string;
  day: string;
  balance: number;
  minimum: number;
  due: string;
  /** The payments after this closing and up to the next one. */
  payments: Payment[];
}

/** The monthly statement closings since the account was opened, the newest first. */
function closings(account: Account): Closing[] {
  const { openedOn, payments } = account;
  const last = account.closedOn ?? dayFromNow(0);
  const newestFirst: Closing[] = [];
  for (let from = openedOn, months = 1; ; months++) {
    const day = shiftMonths(openedOn, months);
    if (day > last) return newestFirst;
    const next = shiftMonths(openedOn, months + 1);
    const balance = owed(account, day);
    newestFirst.unshift({
      from,
      day,
      balance,
      minimum: Math.min(balance, minimum),
      due: shiftDays(day, daysToPay),
      payments: payments.filter((payment) => payment.day > day && (payment.day <= next || next > last)),
    });
    from = shiftDays(day, 1);
  }
}

const nextClosing = (account: Account): string => shiftMonths(account.openedOn, closings(account).length + 1);

/** How much of a statement's minimum payment is still missing on the day `until`. */
function missing({ payments }: Account, { day, due, minimum }: Closing, until = due): number {
  const paid = payments.filter((payment) => payment.day > day && payment.day <= until && isPaid(payment));
  return Math.max(0, minimum - total(paid));
}

const inTime = (account: Account, closing: Closing): boolean =>
  closing.due >= dayFromNow(0) || missing(account, closing) === 0;

function dueNow(account: Account): { cents: number; day: string } | null {
  const [newest] = closings(account);
  const cents = newest ? missing(account, newest, dayFromNow(0)) : 0;
  return newest && cents ? { cents, day: newest.due } : null;
}

/** Whether a payment is overdue. */
export const isDelinquent = (account: Account): boolean => (dueNow(account)?.day ?? '9') < dayFromNow(0);

export function stateOf(account: Account): CreditAccountState {
  if (account.closedOn) return 'CLOSED';
  const limit = dayFromNow(-chargedOffAfter);
  const lost = closings(account).some((closing) => closing.due < limit && missing(account, closing, dayFromNow(0)) > 0);
  return lost ? 'CHARGED_OFF' : 'OPEN';
}

// Future payments

/** The next date after today that is on this day of the month. */
function nextOn(day: number): string {
  const today = dayFromNow(0);
  const this_month = `${today.slice(0, 7)}-${String(day).padStart(2, '0')}`;
  return this_month > today ? this_month : shiftMonths(this_month, 1);
}

/** Cancels all future payments, because the checking account that they come from is gone or no longer synced. */
export function stopPayments(account: Account): void {
  account.payer = '';
  account.payments = account.payments.flatMap((payment) => {
    if (!isAhead(payment)) return payment;
    return payment.auto ? [] : { ...payment, cancelled: true as const };
  });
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
  const left = payable(account);
  const amounts = {
    AMOUNT_DUE: dueNow(account)?.cents ?? 0,
    STATEMENT_BALANCE: newest?.balance ?? 0,
    CURRENT_BALANCE: left,
  };
  const cents = Math.min(left, amounts[autopay.amountType]);
  const day = nextOn(autopay.day);
  const cancelled = before?.cancelled && before.day === day ? { cancelled: true as const } : {};
  if (cents > 0) account.payments.push({ id: `auto-${day}`, day, cents, auto: true, ...cancelled });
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
  const due = dueNow(account);
  return {
    accountPublicId: account.publicId,
    accountStatus: stateOf(account),
    hasPayer: account.payer !== '',
    numMonthsInGoodStanding: closings(account).filter((closing) => inTime(account, closing)).length,
    creditLimitStr: showMoney(account.limit),
    currentBalanceStr: showMoney(owed(account)),
    currentMinAmountDueStr: showMoney(due?.cents ?? 0),
    paymentDueDateStr: due ? showDay(due.day) : '',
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
      statementDate: type === 'SCHEDULED_PAYMENT' ? '' : statementDate(day),
      ...(day > dayFromNow(0) && { schedPaymentPublicId: encipher(key, id) }),
    }));
}
