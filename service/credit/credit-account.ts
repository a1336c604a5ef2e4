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
import type { KeptCreditAccount as Account, KeptPayment as Payment } from '../seed/money-records.ts';

const minimum = 2_500;
const daysToPay = 25;
/** So long after an amount was due it isn't waited for any more. */
const chargedOffAfter = 180;

const total = (entries: { cents: number }[]): number => entries.reduce((sum, { cents }) => sum + cents, 0);

// What is owed

const isPaid = ({ day, cancelled, failed }: Payment): boolean => !cancelled && !failed && day < dayFromNow(0);
const isAhead = ({ day }: Payment): boolean => day >= dayFromNow(0);

/** At the end of a day. */
export const owed = ({ purchases, payments }: Account, day = dayFromNow(0)): number =>
  total(purchases.filter((one) => one.day <= day)) - total(payments.filter((one) => one.day <= day && isPaid(one)));

/** During a day. Payments are made at its end, so they count from the next day on. */
export const owedDuring = ({ purchases, payments }: Account, day: string): number =>
  total(purchases.filter((one) => one.day <= day)) - total(payments.filter((one) => one.day < day && isPaid(one)));

export const available = (account: Account): number => account.limit - owed(account);

/** What the member may still pay: one-time payments that are scheduled already count, autopay gives way to them. */
export const payable = (account: Account): number =>
  owed(account) - total(account.payments.filter((one) => isAhead(one) && !one.auto && !one.cancelled));

interface Closing {
  from: string;
  day: string;
  balance: number;
  minimum: number;
  due: string;
  /** Since then, up to the next closing. */
  payments: Payment[];
}

/** One a month, counted from the day on which the account was opened. The newest first. */
function closings(account: Account): Closing[] {
  const { openedOn, payments } = account;
  const last = account.closedOn ?? dayFromNow(0);
  const found: Closing[] = [];
  for (let from = openedOn, months = 1; ; months++) {
    const day = shiftMonths(openedOn, months);
    if (day > last) return found;
    const next = shiftMonths(openedOn, months + 1);
    const balance = owed(account, day);
    found.unshift({
      from,
      day,
      balance,
      minimum: Math.min(balance, minimum),
      due: shiftDays(day, daysToPay),
      payments: payments.filter((one) => one.day > day && (one.day <= next || next > last)),
    });
    from = shiftDays(day, 1);
  }
}

const nextClosing = (account: Account): string => shiftMonths(account.openedOn, closings(account).length + 1);

/** Of the minimum of a statement. */
function missing({ payments }: Account, { day, due, minimum }: Closing, until = due): number {
  const paid = payments.filter((one) => one.day > day && one.day <= until && isPaid(one));
  return Math.max(0, minimum - total(paid));
}

const inTime = (account: Account, one: Closing): boolean => one.due >= dayFromNow(0) || missing(account, one) === 0;

function dueNow(account: Account): { cents: number; day: string } | null {
  const [newest] = closings(account);
  const cents = newest ? missing(account, newest, dayFromNow(0)) : 0;
  return newest && cents ? { cents, day: newest.due } : null;
}

/** An amount is due since a day that is over. */
export const isDelinquent = (account: Account): boolean => (dueNow(account)?.day ?? '9') < dayFromNow(0);

export function stateOf(account: Account): CreditAccountState {
  if (account.closedOn) return 'CLOSED';
  const limit = dayFromNow(-chargedOffAfter);
  const lost = closings(account).some((one) => one.due < limit && missing(account, one, dayFromNow(0)) > 0);
  return lost ? 'CHARGED_OFF' : 'OPEN';
}

// Payments ahead

/** The next such day of a month after today. */
function nextOn(day: number): string {
  const today = dayFromNow(0);
  const this_month = `${today.slice(0, 7)}-${String(day).padStart(2, '0')}`;
  return this_month > today ? this_month : shiftMonths(this_month, 1);
}

/** Nobody else's account takes its place: without the checking account that pays, nothing is paid. */
export function stopPayments(account: Account): void {
  account.payer = '';
  account.payments = account.payments.flatMap((one) => {
    if (!isAhead(one)) return one;
    return one.auto ? [] : { ...one, cancelled: true as const };
  });
}

/** The next payment of autopay follows what is owed: after whatever changes that, and when its day is over. */
export function planAutopay(account: Account): void {
  const { autopay, payments } = account;
  const before = payments.find((one) => one.auto && isAhead(one));
  // It is being made.
  if (before?.day === dayFromNow(0)) return;
  account.payments = payments.filter((one) => one !== before);
  if (!autopay.on || !account.payer || account.closedOn) return;
  const [newest] = closings(account);
  const left = payable(account);
  const wanted = {
    AMOUNT_DUE: dueNow(account)?.cents ?? 0,
    STATEMENT_BALANCE: newest?.balance ?? 0,
    CURRENT_BALANCE: left,
  };
  const cents = Math.min(left, wanted[autopay.amountType]);
  const day = nextOn(autopay.day);
  const cancelled = before?.cancelled && before.day === day ? { cancelled: true as const } : {};
  if (cents > 0) account.payments.push({ id: `auto-${day}`, day, cents, auto: true, ...cancelled });
}

export function findPayment(account: Account | null, id: string): [Account, Payment] {
  const payment = account?.payments.find((one) => one.id === id && isAhead(one));
  if (!account || !payment) refuse('This payment is no longer scheduled.');
  if (payment.day === dayFromNow(0)) refuse('This payment is being made today and can’t be changed any more.');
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
    numMonthsInGoodStanding: closings(account).filter((one) => inTime(account, one)).length,
    creditLimitStr: showMoney(account.limit),
    currentBalanceStr: showMoney(owed(account)),
    currentMinAmountDueStr: showMoney(due?.cents ?? 0),
    paymentDueDateStr: due ? showDay(due.day) : '',
    nextStatementDateStr: account.closedOn ? '' : showDay(nextClosing(account)),
  };
}

/** The newest first. */
export const statementsOf = (account: Account, key: string): CreditStatement[] =>
  closings(account).map((one) => {
    const payments = one.payments.filter(({ failed }) => !failed).sort((a, b) => a.day.localeCompare(b.day));
    const done = payments.filter(isPaid);
    const ahead = payments.filter((payment) => isAhead(payment));
    const last = done.at(-1);
    const next = ahead.find(({ cancelled }) => !cancelled);
    return {
      statementDate: one.day,
      statementDateStr: showDay(one.day),
      periodStartDate: showDay(one.from),
      periodEndDate: showDay(one.day),
      creditLimitStr: showMoney(account.limit),
      balanceStr: showMoney(one.balance),
      newBalanceCents: one.balance,
      minimumAmountDueStr: showMoney(one.minimum),
      minimumAmountDueCents: one.minimum,
      paymentDueDateStr: one.minimum ? showDay(one.due) : '',
      lastScheduledPaymentDone: !!last,
      lastScheduledPaymentEffectiveDateStr: last ? showDay(last.day) : '',
      nextScheduledPaymentEffectiveDateStr: next ? showDay(next.day) : '',
      inGoodStanding: inTime(account, one),
      scheduledPayments: ahead.map((payment) => paymentRecord(key, payment)),
      donePayments: done.map((payment) => paymentRecord(key, payment)),
    };
  });

/** What was bought and paid, and what is scheduled, the newest first. */
export function activityOf(account: Account, key: string): StatementTransaction[] {
  const days = closings(account).map(({ day }) => day);
  const statementDate = (day: string): string => days.findLast((closing) => closing >= day) ?? '';
  const kindOf = (one: Payment): [StatementTransaction['type'], string] => {
    if (one.failed) return ['FAILED_PAYMENT', 'Failed payment'];
    return isAhead(one) ? ['SCHEDULED_PAYMENT', 'Scheduled payment'] : ['PAYMENT', 'Payment'];
  };
  const rows = [
    ...account.purchases.map((one) => ({ ...one, type: 'PURCHASE' as const, display_name: one.name })),
    ...account.payments
      .filter(({ cancelled }) => !cancelled)
      .map((one) => {
        const [type, display_name] = kindOf(one);
        return { ...one, type, display_name };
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
