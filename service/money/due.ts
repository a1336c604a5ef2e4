import { isRevolving } from '../../contract/account.ts';
import { amountDue } from '../../contract/account-pages.ts';
import { necessary } from '../../contract/categories.ts';
import { dateOf, daysBetween, shiftDays, shiftMonths, startOfMonth } from '../../contract/days.ts';
import type { Recurrence, TransactionRecord } from '../../contract/transactions.ts';
import { centsOf, sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import {
  accountId,
  askedOf,
  everyAccount,
  filedUntil,
  isDeferred,
  isPaidByOthers,
  paymentOf,
} from '../figures/account.ts';
import { daysToPay, isRepaid } from '../figures/balances.ts';
import { isForOwnHome } from '../figures/loan-payments.ts';
import { dayOf } from '../figures/spending.ts';
import { firstCategories } from '../records/money-categories.ts';
import type { Account, Holder, Payment, Rule } from '../records/money-records.ts';
import { isByHand } from '../records/money-transaction.ts';
import {
  commonDate,
  daysApart,
  firstUnmet,
  isPaidFor,
  late,
  type Paid,
  patience,
  type Schedule,
  usualWednesday,
} from './schedule.ts';
import {
  isPay,
  isPayment,
  isPunctual,
  lenderOf,
  lendersOf,
  ofMerchant,
  paidTo,
  type Payee,
  paymentsOf,
  withoutParts,
} from './payments.ts';
import {
  paidOfStatement,
  reportedUntil,
  expectsNothing,
  isRegular,
  regularTo,
  enoughFor,
  partsToLender,
  atMostOwed,
  eachTime,
  statementOf,
  usualAmount,
  withoutExtra,
} from './lenders.ts';

// What is due next, and how much of it. All of it follows from the payments that were made: see `firstUnmet`.

/**
 * Until which day we know of payments like this one. Banks and files only tell us of those until their last day. What
 * members enter by hand is complete, unless a bank or a file has reported its day. If the bank doesn't have such a payment,
 * the next ones will be missing there, too.
 */
export function knownUntil(holder: Holder, payment: Payment): string {
  const { accountId: id = '', replaced, userCreated } = payment;
  if (replaced) return dayOf(payment);
  const account = everyAccount(holder).find((account) => accountId(account) === id);
  const link = account?.tradeLineUserData.financialAccountUserData;
  const bank = link?.bank ?? holder.money.left?.[id];
  const filed = filedUntil(holder, id);
  if (bank && (!userCreated || (link?.synced && dayOf(payment) <= bank.until)))
    return filed > bank.until ? filed : bank.until;
  return filed >= dayOf(payment) ? filed : dayFromNow(0);
}

/**
 * Whether a monthly bill is paid on paydays, of which there is one every two weeks: after four weeks or, now and then, six. A
 * holiday can move one by a day. Around February, there are also about four weeks between payments on the due date.
 */
function isPaidOnPaydays(due: string, payments: Payment[]): boolean {
  const newest = payments.slice(0, 3);
  const days = newest.map(dayOf);
  const isWeeksLater = (day: string, place: number): boolean => {
    const apart = daysBetween(day, days[place] ?? day);
    return [28, 42].some((usual) => Math.abs(apart - usual) <= 1);
  };
  const date = String(dateOf(due));
  return (
    days.length === 3 &&
    days.slice(1).every(isWeeksLater) &&
    !newest.every((payment) => isPaidFor(date, dayOf(payment), payment.income))
  );
}

/**
 * Whether a due date is over, and its payment should be known by now. Banks report some payments a few days late, for
 * example after a weekend.
 */
export function isOverdue(due: string | null, payments: Payment[]): boolean {
  const [newest] = payments;
  if (due === null || due >= dayFromNow(newest && !isByHand(newest) ? -late : 0)) return false;
  return !newest || !isPaidOnPaydays(due, payments) || dayOf(newest) < dayFromNow(-6 * 7 - late);
}

/** So many payments show from where a bill is paid. A single one can be an exception. */
const usual = 3;

/** Whether a due date is over, but we can't know yet if it was met. The newest of the known payments comes first. */
const isUnknown = (holder: Holder, payments: Payment[], due: string): boolean =>
  due < dayFromNow(0) &&
  payments.slice(0, usual).some((payment) => {
    const until = knownUntil(holder, payment);
    return due > (until < dayFromNow(0) ? shiftDays(until, -late) : until);
  });

/**
 * Whether only others pay a debt, for example after a divorce, or for a card on which the member is an authorized user. As
 * long as the member goes on paying it every month, it is their bill, too.
 */
export function isLeft(holder: Holder, lender: Account, payments: Payment[]): boolean {
  const [newest] = payments;
  if (!newest || !isPaidByOthers(lender)) return false;
  const next = shiftDays(dayOf(newest), daysApart.MONTHLY + late);
  return next < dayFromNow(0) && !isUnknown(holder, payments, next);
}

/**
 * Whether the newest payment is only half of what is due, such as a rent: it is half as high as the two before, and was made
 * on another day. What costs half as much from now on is paid when it is due, and a single high one had a deposit or a bonus.
 */
const isHalf = (schedule: Recurrence, [newest, before, earlier]: Payment[]): boolean =>
  newest !== undefined &&
  before !== undefined &&
  before.amount === earlier?.amount &&
  Math.abs(2 * centsOf(newest.amount) - centsOf(before.amount)) <= 1 &&
  !isPunctual(schedule, newest);

/** Whether the newest payment also made up for those that were missed since the one before. */
function isCatchUp({ subscriptionFrequency: frequency }: Recurrence, [newest, before]: Payment[]): boolean {
  if (!newest || !before || newest.amount <= before.amount) return false;
  const is_multiple = centsOf(newest.amount) % centsOf(before.amount) === 0;
  return is_multiple && daysBetween(dayOf(before), dayOf(newest)) > 1.5 * daysApart[frequency ?? 'MONTHLY'];
}

/** What was paid for the due dates of a bill that isn't for a card or loan, the oldest first. */
const partsOfBill = (schedule: Recurrence, payments: Payment[]): Paid[] =>
  payments
    .map((payment, place) => {
      const before = payments[place + 1];
      if (before && isCatchUp(schedule, [payment, before]))
        return { day: dayOf(payment), part: payment.amount / before.amount };
      return { day: dayOf(payment), part: !place && isHalf(schedule, payments) ? 0.5 : 1 };
    })
    .reverse();

/** A due date, and how many cents were already paid for it. */
export interface OpenPayment {
  day: string;
  paid: number;
}

export type Dates = Recurrence & Payee & Pick<Rule, 'settledUntil'> & Pick<Schedule, 'reportedUntil'>;

/**
 * Whether nothing was paid for this month a year ago either, though the payments went on afterwards. School fees have such
 * months, for example, and so does insurance that is paid in ten parts a year.
 */
function isMonthOff({ subscriptionFrequency: frequency }: Recurrence, payments: Payment[], due: string): boolean {
  if (frequency !== 'MONTHLY' || due >= dayFromNow(0)) return false;
  const lastYear = shiftMonths(due, -12);
  const days = payments.map((payment) => daysBetween(lastYear, dayOf(payment)));
  return days.some((day) => day < -15) && days.some((day) => day > 15) && !days.some((day) => Math.abs(day) <= 15);
}

/** The Wednesday of each month on which pay has come lately. What is paid on a date isn't on the same one three times. */
function wednesdayOf({ subscriptionFrequency: frequency }: Recurrence, payments: Payment[]): number | undefined {
  const pay = payments.slice(0, 3).filter(({ income }) => income);
  return frequency === 'MONTHLY' && pay.length === 3 ? usualWednesday(pay.map(dayOf)) : undefined;
}

/**
 * Whether we know which payment to a loan was missed when the credit report first said that something is past due: what was
 * paid before that report leaves a due date open. Then the next payment settles that date.
 */
export function isMissingSeen(holder: Holder, lender: Account, schedule: Dates, payments: Payment[]): boolean {
  const { day: since = '' } = holder.money.firstLate?.[lender.tradeLineLogicalId] ?? {};
  const earlier = payments.filter((payment) => dayOf(payment) < since);
  if (isRevolving(lender) || !earlier.length || earlier.length === payments.length) return false;
  // Later reports, which can say that all is paid, don't change that.
  const open = firstOpen(holder, { ...schedule, reportedUntil: '' }, earlier);
  return open !== null && open.day < since;
}

/**
 * The date on which a monthly bill is due if nobody has chosen one: the last payments show it, though the newest one may have
 * been made after a weekend. If they don't, due dates follow from the newest one.
 */
const dateInPayments = ({ subscriptionFrequency: frequency }: Recurrence, payments: Payment[]): string | undefined =>
  frequency === 'MONTHLY' && payments.length > 1
    ? commonDate(payments.slice(0, usual).map(dayOf), payments[0]?.income === true)
    : undefined;

/**
 * The oldest due date that is still open, which can be over, or the first one after the day `after`. Those about which
 * nothing is known are left out, and those for which a lender asks for nothing.
 */
export function firstOpen(holder: Holder, schedule: Dates, payments: Payment[], after = ''): OpenPayment | null {
  const lender = lenderOf(holder, schedule);
  const enough = lender ? enoughFor(lender, schedule, payments) : 0;
  const made = lender
    ? partsToLender(holder, lender, enough, payments, isMissingSeen(holder, lender, schedule, payments))
    : partsOfBill(schedule, payments);
  const { settledUntil = '', startDate, qfDisplayMerchantName: name } = schedule;
  // Until something was paid, due dates begin with what the member has entered in advance.
  const ahead = payments.length
    ? undefined
    : ofMerchant(holder.money, name).findLast((payment) => dayOf(payment) > dayFromNow(0));
  const told = payments.slice(0, usual).find((payment) => !isByHand(payment));
  const dates = {
    ...schedule,
    subscriptionDay: schedule.subscriptionDay || dateInPayments(schedule, payments),
    startDate: startDate || (ahead && dayOf(ahead)),
    is_tax: payments[0]?.userSubcategoryId === necessary.taxes,
    is_pay: isPay(holder, schedule, payments),
    wednesday: wednesdayOf(schedule, payments),
    ...(lender && { for_lender: true, reportedUntil: schedule.reportedUntil ?? reportedUntil(lender) }),
    ...(lender?.Key === 'credit-card' && { daysToPay }),
    toldUntil: told && knownUntil(holder, told),
  };
  // Whoever has paid all due dates at once pays the next one in the same way. What else they pay until then is extra.
  const regular = lender && !isRevolving(lender) ? withoutExtra(made, enough, regularTo(lender, schedule)) : [];
  const next = regular.length ? firstUnmet({ ...dates, reportedUntil: '' }, regular, settledUntil) : null;
  const paid = next && next.day >= dayFromNow(0) ? regular : made;
  let due = firstUnmet(dates, paid, settledUntil, after);
  while (due) {
    const is_unknown = isUnknown(holder, payments, due.day);
    const is_settled = lender ? expectsNothing(holder, lender, due) : isMonthOff(schedule, payments, due.day);
    if (!is_unknown && !is_settled) break;
    due = firstUnmet(dates, paid, settledUntil, is_unknown ? dayFromNow(-1) : due.day);
  }
  if (!due) return null;
  const { day, part } = due;
  if (!lender) return { day, paid: part ? centsOf(payments[0]?.amount ?? 0) : 0 };
  const cents = Math.round(part * enough);
  if (lender.Key === 'credit-card') return { day, paid: Math.min(cents, paidOfStatement(holder, lender, day)) };
  // What is less than half of a payment may have been paid on top of the last one.
  return { day, paid: isRegular(cents, regularTo(lender, schedule)) ? cents : 0 };
}

/** The day of `firstOpen`. */
const expected = (...given: Parameters<typeof firstOpen>): string | null => firstOpen(...given)?.day ?? null;

/** The first due date without a payment. There is none for loans: their lenders keep waiting. */
export const openSince = (holder: Holder, rule: Rule, payments: Payment[]): string | null =>
  lenderOf(holder, rule) ? null : expected(holder, rule, payments);

/** The first due date without a payment, if that is so long ago that the member isn't reminded of it anymore. */
export function longOpenSince(...given: Parameters<typeof openSince>): string | null {
  const due = openSince(...given);
  return due && due < dayFromNow(-patience) ? due : null;
}

/**
 * Whether the member was away since a due date, or is just back: hardly anything was entered, so that a missing payment
 * says nothing. What a bank goes on reporting only tells of payments that it reports, too. After a year, they have most
 * likely cancelled all the same.
 */
function wasAway({ money }: Holder, due: string, [newest]: Payment[]): boolean {
  const isAlike = (other: TransactionRecord): boolean => !newest || isByHand(other) === isByHand(newest);
  const known = money.transactions
    .filter(isAlike)
    .map(dayOf)
    .filter((day) => day >= due && day <= dayFromNow(0));
  return new Set(known.map(startOfMonth)).size < 2 && due > dayFromNow(-365);
}

/**
 * Whether the member has moved: a due date of their rent has passed, and since then they have paid another rent, or for a home
 * that they have bought. Whoever pays for two homes has paid for the other one before, too.
 */
function hasMovedHome(holder: Holder, rule: Rule, payments: Payment[]): boolean {
  const [newest] = payments;
  const rent = firstCategories.get('Rent');
  if (!newest || newest.userSubcategoryId !== rent) return false;
  if (!isOverdue(openSince(holder, rule, payments), payments)) return false;
  const before = payments[1] ?? newest;
  const [own, isForBought] = [new Set(paidTo(holder, rule)), isForOwnHome(holder)];
  const others = holder.money.transactions.filter(
    (payment) =>
      (payment.userSubcategoryId === rent || isForBought(payment)) &&
      !payment.income &&
      isPayment(payment) &&
      dayOf(payment) <= dayFromNow(0) &&
      !own.has(payment),
  );
  const payees = Map.groupBy(others, ({ qfDisplayMerchantName }) => qfDisplayMerchantName);
  const isNext = ([last, ...earlier]: TransactionRecord[]): boolean =>
    last !== undefined &&
    dayOf(last) > dayOf(newest) &&
    dayOf(earlier.at(-1) ?? last) > dayOf(before) &&
    last.amount > newest.amount / 2;
  return [...payees.values()].some(isNext);
}

/** Whether the schedule has ended. */
export const isOver = ({ endDate }: Recurrence): boolean => Boolean(endDate && endDate < dayFromNow(0));

/**
 * Whether no more payments are expected: the last one of the schedule was made, the loan is repaid, deferred or left to
 * others, the bank has the payments under another name, the member has moved, or they have stopped.
 */
export function isInactive(holder: Holder, rule: Rule, payments = paymentsOf(holder, rule)): boolean {
  const { subscriptionInactive, subscriptionForceActive } = rule;
  if (isOver(rule) && !expected(holder, rule, payments)) return true;
  const lender = lenderOf(holder, rule);
  // What was entered for a loan that no bank knows still counts for the loan.
  const is_settled = lender
    ? isRepaid(holder, lender) || isDeferred(lender) || isLeft(holder, lender, payments)
    : payments[0]?.replaced;
  const has_ended = subscriptionInactive || is_settled || hasMovedHome(holder, rule, payments);
  if (has_ended && !subscriptionForceActive) return true;
  const due = longOpenSince(holder, rule, payments);
  return due !== null && !wasAway(holder, due, payments);
}

/**
 * The next payment that is due. If its day is over, it is overdue. With `after`, it is the first one that is due after
 * that day, even if an earlier payment is overdue.
 */
export const nextOpen = (
  holder: Holder,
  rule: Rule,
  payments = paymentsOf(holder, rule),
  after?: string,
): OpenPayment | null =>
  rule.subscription && !isInactive(holder, rule, payments) ? firstOpen(holder, rule, payments, after) : null;

/** The day of `nextOpen`. */
export const nextPayment = (...given: Parameters<typeof nextOpen>): string | null => nextOpen(...given)?.day ?? null;

/** What the member has entered in advance for a due date. */
const enteredFor = (holder: Holder, rule: Rule, due: string): Payment | undefined =>
  withoutParts(paidTo(holder, rule)).find(
    (payment) => dayOf(payment) > dayFromNow(0) && Math.abs(daysBetween(dayOf(payment), due)) <= late,
  );

/**
 * Loans have a monthly payment of their own. Everything else costs what the member has entered for the next due date, or as
 * much as it did last time.
 */
export function amountOf(
  holder: Holder,
  rule: Rule,
  payments = paymentsOf(holder, rule),
  next: OpenPayment | null = null,
): number | undefined {
  const lender = lenderOf(holder, rule);
  const paid = next?.paid ?? 0;
  const entered = !lender && next && !paid ? enteredFor(holder, rule, next.day) : undefined;
  if (entered) return entered.amount;
  const is_other = isHalf(rule, payments) || isCatchUp(rule, payments);
  if (!lender) return payments[is_other ? 1 : 0]?.amount ?? rule.subscriptionAmount;
  const loans = lendersOf(holder, rule, payments);
  if (loans.length > 1) return sum(loans, (loan) => centsOf(atMostOwed(holder, loan, askedOf(loan) / 100))) / 100;
  const amount = eachTime(lender, paymentOf(lender), rule) / 100 || usualAmount(lender, rule, payments);
  return amount && atMostOwed(holder, lender, amount, paid);
}

/** How many dollars of the next payment are still to be paid. */
export function leftToPay(
  holder: Holder,
  rule: Rule,
  next: OpenPayment | null,
  payments = paymentsOf(holder, rule),
): number {
  const lender = lenderOf(holder, rule);
  return amountDue({
    subscriptionAmount: amountOf(holder, rule, payments, next),
    subscriptionStatementBalance: lender && next ? statementOf(holder, lender, next.day) : null,
    subscriptionPaid: (next?.paid ?? 0) / 100,
  });
}
