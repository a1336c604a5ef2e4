import { amountDue } from '../../contract/account-pages.ts';
import { isRevolving } from '../../contract/account.ts';
import { necessary } from '../../contract/categories.ts';
import { daysBetween, shiftDays, startOfMonth } from '../../contract/days.ts';
import { fullMonths } from '../../contract/periods.ts';
import type { Frequency, Recurrence, TransactionRecord } from '../../contract/transactions.ts';
import { centsOf, sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import {
  accountId,
  balance,
  daysToPay,
  everyAccount,
  interestOn,
  isDebt,
  isInReport,
  isPaymentTo,
  isRepaid,
  pastDue,
  paymentOf,
  reportedPayment,
  statementBalance,
} from '../figures/account.ts';
import { dayOf, spent } from '../figures/spending.ts';
import type { Account, Holder, Money, Payment, Rule } from '../records/money-records.ts';
import { isByHand } from './merges.ts';
import { firstUnmet, halfMonth, isFixed, late, mayBeDue, type Paid } from './schedule.ts';
import { isPlanned, normalized, notMerged } from '../records/money-transaction.ts';
import { categoryFields, insert } from './transactions.ts';

// What follows from the payments of a merchant: when the next one is due, how much it will be, and the transaction that
// stands for it until it is made.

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
 * The payments in the direction in which most of the money went. The others are refunds, which pay for nothing. If all
 * was paid back, the first payment decides.
 */
function withoutRefunds(payments: TransactionRecord[]): TransactionRecord[] {
  const cents = sum(payments, spent);
  const comes_in = cents ? cents < 0 : payments.at(-1)?.income;
  return payments.filter(({ income }) => income === comes_in);
}

const paidTo = (
  { money }: Holder,
  { qfDisplayMerchantName: name }: Pick<Rule, 'qfDisplayMerchantName'>,
): TransactionRecord[] => withoutRefunds(ofMerchant(money, name));

/** Whether a rule is for pay, and not for a bill. Until the first payment, what was entered in advance says so. */
export const isPay = (
  holder: Holder,
  rule: Pick<Rule, 'qfDisplayMerchantName'>,
  [newest = paidTo(holder, rule)[0]]: Payment[],
): boolean => newest?.income === true;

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
 * The payments to a card or loan that were made so far, the newest first. One that the member has moved to another
 * category no longer names the account, but it still has the name of its lender.
 */
export function paymentsToLender(holder: Holder, lender: string): TransactionRecord[] {
  const { rules, transactions } = holder.money;
  const account = everyAccount(holder).find((account) => accountId(account) === lender);
  const merchants = new Set(
    rules.flatMap(({ accountIdTo, qfDisplayMerchantName: name }) => (accountIdTo === lender ? normalized(name) : [])),
  );
  // Our own credit account says itself what is due.
  if (account && !account.isCreditBuilderReportAccount) merchants.add(normalized(account.accountName));
  const isToMerchant = ({ income, accountId: payer, qfDisplayMerchantName: name }: TransactionRecord): boolean =>
    !income && payer !== lender && merchants.has(normalized(name));
  return madeSoFar(
    transactions.filter(
      (transaction) =>
        isPayment(transaction) &&
        (transaction.accountIdTo ? transaction.accountIdTo === lender : isToMerchant(transaction)),
    ),
  );
}

/** A payment in two halves counts once. Together, they are as high as the payment before. */
function withoutHalves(payments: TransactionRecord[]): TransactionRecord[] {
  const whole: TransactionRecord[] = [];
  for (const payment of payments.toReversed()) {
    const [first, before] = whole;
    const is_half =
      first &&
      centsOf(first.amount) + centsOf(payment.amount) === centsOf(before?.amount ?? 0) &&
      daysBetween(dayOf(first), dayOf(payment)) <= halfMonth;
    if (is_half) whole.shift();
    whole.unshift(is_half && before ? { ...payment, amount: before.amount } : payment);
  }
  return whole;
}

/** On average, so many days lie between two due dates. */
const daysApart: Record<Frequency, number> = {
  WEEKLY: 7,
  EVERY_TWO_WEEKS: 14,
  TWICE_A_MONTH: 15,
  MONTHLY: 30,
  QUARTERLY: 91,
  TWICE_A_YEAR: 182,
  YEARLY: 365,
};

/**
 * Leaves out what the member has bought from a merchant besides a subscription. There are more payments then than due
 * dates. Those for the subscription have its price. If that rises, the first one with the new price comes on its day.
 */
function withoutPurchases(rule: Rule, payments: TransactionRecord[]): TransactionRecord[] {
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

  const punctual = payments.filter((payment) =>
    mayBeDue(rule, { from: shiftDays(dayOf(payment), -late), to: dayOf(payment) }),
  );
  const repeated = [...Map.groupBy(punctual, ({ amount }) => amount)]
    .sort(([, a], [, b]) => b.length - a.length)
    .flatMap(([amount, same]) => (same.length > 1 ? amount : []));
  const { subscriptionAmount: chosen = 0 } = rule;
  const price = apart > 90 || repeated.includes(chosen) ? chosen : repeated[0];
  if (!price) return payments;
  const prices = new Set([price, ...repeated.filter((amount) => amount < 1.5 * price && price < 1.5 * amount)]);
  const regular = payments.filter(({ amount }) => prices.has(amount));
  const isFirstRaised = (payment: TransactionRecord): boolean =>
    payment.amount > price &&
    payment.amount < 1.5 * price &&
    !regular.some((other) => Math.abs(daysBetween(dayOf(other), dayOf(payment))) < 0.9 * apart);
  const wanted = new Set([...regular, ...punctual.filter(isFirstRaised)]);
  return payments.filter((payment) => wanted.has(payment));
}

/**
 * Whether the first payment was entered in advance. What was bought from the merchant before had another price, such as a
 * day at the gym before the membership.
 */
function isBeginning({ subscriptionAmount }: Rule, payments: TransactionRecord[]): boolean {
  const ahead = payments.findLast((payment) => dayOf(payment) > dayFromNow(0));
  const price = subscriptionAmount ?? ahead?.amount ?? 0;
  return ahead !== undefined && !madeSoFar(payments).some(({ amount }) => amount < 1.5 * price && price < 1.5 * amount);
}

/** The transactions that paid a bill. For a loan, those are all payments to its account. */
function transactionsFor(holder: Holder, rule: Rule): TransactionRecord[] {
  const lender = lenderOf(holder, rule);
  if (lender) return paymentsToLender(holder, accountId(lender));
  const payments = paidTo(holder, rule);
  return isBeginning(rule, payments) ? [] : withoutPurchases(rule, withoutHalves(madeSoFar(payments)));
}

/** The last payment still counts if it was deleted with its account. */
export const withLast = (made: Payment[], { lastPayment: last }: Pick<Rule, 'lastPayment'>): Payment[] =>
  last && !made.some((payment) => dayOf(payment) === dayOf(last))
    ? [...made, last].sort((a, b) => dayOf(b).localeCompare(dayOf(a)))
    : made;

/** The payments that were made so far, the newest first. */
export const paymentsOf = (holder: Holder, rule: Rule): Payment[] => withLast(transactionsFor(holder, rule), rule);

/** After this many days without an overdue payment, the member has most likely cancelled. Lenders keep waiting. */
export const patience = 60;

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

/** How many cents were paid to a card for the statement that is due on this day, since it closed. */
const paidOfStatement = (holder: Holder, card: Account, due: string): number =>
  sum(
    paymentsToLender(holder, accountId(card)).filter(
      (payment) => dayOf(payment) > shiftDays(due, -daysToPay) && dayOf(payment) <= due,
    ),
    ({ amount }) => centsOf(amount),
  );

/** Whether nothing has to be paid to a card on this day, because all of its statement has been paid since it closed. */
const isStatementPaid = (holder: Holder, account: Account, due: string): boolean =>
  account.Key === 'credit-card' &&
  shiftDays(due, -daysToPay) <= dayFromNow(0) &&
  statementBalance(holder, account, due) <= paidOfStatement(holder, account, due);

/**
 * Whether a lender got a payment that we don't know of, because the account that it came from isn't linked: what is
 * owed has fallen by more than was paid as far as we know, or the credit report has nothing past due.
 */
function hasReceived(holder: Holder, account: Account, due: string): boolean {
  const { financialAccountUserData: link } = account.tradeLineUserData;
  if (account.amountPastDue > 0 || due >= dayFromNow(0)) return false;
  if (startOfMonth(due) <= account.payStatusStartDate) return true;
  if (!link?.synced || !link.bank || isRevolving(account)) return false;
  const before = shiftDays(due, -10);
  const known = paymentsToLender(holder, accountId(account)).filter((payment) => dayOf(payment) > before);
  return balance(holder, account, before) - balance(holder, account) > sum(known, ({ amount }) => centsOf(amount));
}

/** Whether nothing is to be paid to a lender for this due date. */
const expectsNothing = (holder: Holder, account: Account, due: string): boolean =>
  isStatementPaid(holder, account, due) || hasReceived(holder, account, due);

/**
 * Until which day we know of payments like this one. Banks and files only tell us of those until their last day. What
 * members enter by hand is complete, unless it is in an account that a bank reports. If the bank doesn't have such a
 * payment, the next ones will be missing there, too.
 */
function knownUntil(holder: Holder, payment: Payment): string {
  const { accountId: id = '', imported, replaced, userCreated } = payment;
  if (replaced) return dayOf(payment);
  const { transactions, left } = holder.money;
  const account = everyAccount(holder).find((account) => accountId(account) === id);
  const link = account?.tradeLineUserData.financialAccountUserData;
  const bank = link?.bank ?? left?.[id];
  if (bank && (link?.synced || !userCreated)) return bank.until;
  return imported
    ? dayOf(transactions.find((line) => line.imported && line.accountId === id) ?? payment)
    : dayFromNow(0);
}

/**
 * Whether a due date is over, and its payment should be known by now. Banks report some payments a few days late, for
 * example after a weekend.
 */
export const isOverdue = (due: string | null, [newest]: Payment[]): boolean =>
  due !== null && due < dayFromNow(newest && !isByHand(newest) ? -late : 0);

/** So many payments show from where a bill is paid. A single one can be an exception. */
const usual = 3;

/** Whether a due date is over, but we can't know yet if it was met. The newest of the known payments comes first. */
const isUnknown = (holder: Holder, payments: Payment[], due: string): boolean =>
  due < dayFromNow(0) &&
  payments.slice(0, usual).some((payment) => {
    const until = knownUntil(holder, payment);
    return due > (until < dayFromNow(0) ? shiftDays(until, -late) : until);
  });

/** Less than half of a loan's monthly payment is paid on top of it. Half of an odd amount can be rounded down. */
const isRegular = (cents: number, monthly: number): boolean => 2 * cents >= monthly - 1;

/**
 * The monthly payment to a lender, in cents. If nobody knows that of a loan, it is what the member has made recurring.
 * Cards have no usual payment, so it is 0.
 */
const monthlyTo = (lender: Account, { subscriptionAmount: chosen = 0 }: Payee): number =>
  paymentOf(lender) || (isRevolving(lender) ? 0 : centsOf(chosen));

/** The payments that aren't just extra ones. */
export function regularPayments(holder: Holder, rule: Payee, payments: Payment[]): Payment[] {
  const lender = lenderOf(holder, rule);
  const monthly = lender ? monthlyTo(lender, rule) : 0;
  const regular = payments.filter(({ amount }) => isRegular(centsOf(amount), monthly));
  return regular.length ? regular : payments;
}

/**
 * How many cents settle a due date of a loan: what the lender asks for, even if the member means to pay more. The monthly
 * payment that we know can be out of date, so a little less is enough, and so is what the member usually pays in a month,
 * unless something is past due.
 */
function enoughFor(lender: Account, payee: Payee, payments: Payment[]): number {
  const monthly = monthlyTo(lender, payee);
  const asked = Math.min(monthly, reportedPayment(lender) || monthly);
  const first = payments.at(-1);
  const months = fullMonths(3, dayFromNow(0)).filter(({ to }) => first && dayOf(first) <= to);
  const totals = months.map(({ from, to }) =>
    sum(payments, (payment) => (dayOf(payment) >= from && dayOf(payment) <= to ? centsOf(payment.amount) : 0)),
  );
  const [, usual = 0] = totals.sort((a, b) => a - b);
  const is_accepted = lender.amountPastDue === 0 && isRegular(usual, asked);
  return 0.9 * (is_accepted ? Math.min(usual, asked) : asked);
}

/**
 * What was paid for the due dates, the oldest first. What the member has entered since something was past due settles
 * that first, and only the rest is for the next due date.
 */
function paidFor(holder: Holder, lender: Account | undefined, enough: number, payments: Payment[]): Paid[] {
  // Without updates from a bank, this is what was past due when the balance was last known. Later reports leave it out.
  const known = lender && holder.money.known[accountId(lender)]?.[0];
  const [late_then, since] =
    known?.pastDue === undefined
      ? [centsOf(lender?.amountPastDue ?? 0), holder.report.userData.reportDate]
      : [known.pastDue, known.day];
  let settled = lender ? late_then - pastDue(holder, lender) : 0;
  return payments.toReversed().map((payment) => {
    const cents = centsOf(payment.amount);
    const caught_up = isByHand(payment) && dayOf(payment) >= since ? Math.min(settled, cents) : 0;
    settled -= caught_up;
    return { day: dayOf(payment), part: enough ? (cents - caught_up) / enough : 1 };
  });
}

/** What a lender gets more than this many days before a due date is paid on top. */
const earlyToLender = 10;

/**
 * Whether the newest payment is only half of what is due, such as a rent: it was paid in advance, and is half as high as
 * the one before. What costs half as much from now on is paid when it is due.
 */
function isHalf(schedule: Recurrence, [newest, before, ...earlier]: Payment[]): boolean {
  if (!newest || !before || Math.abs(2 * centsOf(newest.amount) - centsOf(before.amount)) > 1) return false;
  const paid = [before, ...earlier].toReversed().map((payment) => ({ day: dayOf(payment), part: 1 }));
  const due = firstUnmet(schedule, paid);
  return due !== null && due.day > shiftDays(dayOf(newest), late);
}

/** A due date, and how many cents were already paid for it. */
export interface OpenPayment {
  day: string;
  paid: number;
}

type Dates = Recurrence & Payee & Pick<Rule, 'settledUntil'>;

/**
 * The day from which due dates are counted: the start date or, if nothing was paid yet, the day for which the member has
 * entered the first payment in advance, or else the one on which they have chosen the schedule.
 */
function startOf({ money }: Holder, schedule: Dates, payments: Payment[]): string {
  const { startDate, settledUntil = '', qfDisplayMerchantName: name } = schedule;
  if (startDate || payments.length) return startDate ?? '';
  const days = ofMerchant(money, name).map(dayOf);
  return days.findLast((day) => day > dayFromNow(0)) ?? (isFixed(schedule) ? settledUntil : '');
}

/** The first due date after what was paid, and after the day `after`. It can be over. */
export function firstOpen(holder: Holder, schedule: Dates, payments: Payment[], after = ''): OpenPayment | null {
  const lender = lenderOf(holder, schedule);
  const enough = lender ? enoughFor(lender, schedule, payments) : 0;
  const paid = paidFor(holder, lender, enough, payments);
  const { settledUntil = '' } = schedule;
  const is_tax = payments[0]?.userSubcategoryId === necessary.taxes;
  const startDate = startOf(holder, schedule, payments);
  const dates = { ...schedule, startDate, is_tax, days_early: lender && earlyToLender };
  const [newest] = payments;
  if (newest && !lender && isHalf(schedule, payments)) paid.splice(-1, 1, { day: dayOf(newest), part: 0.5 });
  let due = firstUnmet(dates, paid, settledUntil > after ? settledUntil : after);
  while (due) {
    const is_unknown = isUnknown(holder, payments, due.day);
    if (!is_unknown && !(lender && expectsNothing(holder, lender, due.day))) break;
    due = firstUnmet(dates, paid, is_unknown ? dayFromNow(-1) : due.day);
  }
  if (!due) return null;
  const { day, part } = due;
  if (!lender) return { day, paid: part && newest ? centsOf(newest.amount) : 0 };
  const cents = Math.round(part * enough);
  if (lender.Key === 'credit-card') return { day, paid: Math.min(cents, paidOfStatement(holder, lender, day)) };
  // What is less than half of a payment may have been paid on top of the last one.
  return { day, paid: isRegular(cents, monthlyTo(lender, schedule)) ? cents : 0 };
}

/** The day of `firstOpen`. */
const expected = (...given: Parameters<typeof firstOpen>): string | null => firstOpen(...given)?.day ?? null;

type Payee = Pick<Rule, 'accountIdTo' | 'qfDisplayMerchantName' | 'subscriptionAmount'>;

/** The account that the payments of a rule go to. Our own credit account says itself what is due. */
export const lenderOf = (holder: Holder, rule: Payee): Account | undefined =>
  everyAccount(holder).find((account) => {
    const is_named = isDebt(account) && !account.isCreditBuilderReportAccount;
    return (rule.accountIdTo || is_named) && isPaymentTo(account, rule);
  });

/** The first due date without a payment. There is none for loans: their lenders keep waiting. */
export const openSince = (holder: Holder, rule: Rule, payments: Payment[]): string | null =>
  lenderOf(holder, rule) ? null : expected(holder, rule, payments);

/** The first due date without a payment, if that is so long ago that the member isn't reminded of it anymore. */
export function longOpenSince(...given: Parameters<typeof openSince>): string | null {
  const due = openSince(...given);
  return due && due < dayFromNow(-patience) ? due : null;
}

/** Whether the schedule has ended. */
export const isOver = ({ endDate }: Recurrence): boolean => Boolean(endDate && endDate < dayFromNow(0));

/**
 * Whether no more payments are expected: the last one of the schedule was made, the loan is repaid, the bank has the
 * payments in other words, or they have stopped.
 */
export function isInactive(holder: Holder, rule: Rule, payments = paymentsOf(holder, rule)): boolean {
  const { subscriptionInactive, subscriptionForceActive } = rule;
  if (isOver(rule) && !expected(holder, rule, payments)) return true;
  const lender = lenderOf(holder, rule);
  // What was entered for a loan that no bank knows still counts for the loan.
  const has_ended = subscriptionInactive || (lender ? isRepaid(holder, lender) : payments[0]?.replaced);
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

/**
 * How high a regular payment to a lender is, if `paid` cents of it were already paid. The last payment to a loan is only
 * what is left of it, with its interest. We don't know of any on loans that aren't in the credit report.
 */
export function atMostOwed(holder: Holder, lender: Account, amount: number, paid = 0): number {
  const owed = isRevolving(lender) ? 0 : balance(holder, lender);
  const interest = isInReport(lender) ? interestOn(lender, owed) : 0;
  return owed > 0 ? Math.min(amount, (owed + interest + paid) / 100) : amount;
}

/** How high a payment to a lender is if no report says so: as high as the newest one that was enough for a due date. */
export function usualAmount(lender: Account, rule: Rule, payments: Payment[]): number | undefined {
  const enough = enoughFor(lender, rule, payments);
  return payments.find(({ amount }) => centsOf(amount) >= enough)?.amount ?? rule.subscriptionAmount;
}

/** Loans have a monthly payment of their own. Everything else costs as much as it did last time. */
export function amountOf(
  holder: Holder,
  rule: Rule,
  payments = paymentsOf(holder, rule),
  paid = 0,
): number | undefined {
  const lender = lenderOf(holder, rule);
  if (!lender) {
    const whole = payments[isHalf(rule, payments) ? 1 : 0] ?? paidTo(holder, rule)[0];
    return whole?.amount ?? rule.subscriptionAmount;
  }
  const amount = paymentOf(lender) / 100 || usualAmount(lender, rule, payments);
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
  const card = lender?.Key === 'credit-card' ? lender : undefined;
  return amountDue({
    subscriptionAmount: amountOf(holder, rule, payments, next?.paid),
    subscriptionStatementBalance: card && next ? statementBalance(holder, card, next.day) / 100 : null,
    subscriptionPaid: (next?.paid ?? 0) / 100,
  });
}

/** Removes what a rule has created in advance. */
export function dropPlanned({ money }: Holder, rule: Rule): void {
  if (!rule.plannedFor) return;
  money.transactions = money.transactions.filter(
    ({ id, parentId = id }) => !parentId.startsWith(`upcoming-${rule.id}-`),
  );
  delete rule.plannedFor;
}

/**
 * Creates the next payment in advance, for rules that do so, unless the member has entered it. It isn't a payment yet:
 * once its day has come, only a real one counts.
 */
export function planAhead(holder: Holder): void {
  for (const rule of holder.money.rules) if (rule.subscriptionCreateTransactions || rule.plannedFor) plan(holder, rule);
}

function plan(holder: Holder, rule: Rule): void {
  const [newest = paidTo(holder, rule)[0]] = transactionsFor(holder, rule);
  const has_own = paidTo(holder, rule).some((payment) => dayOf(payment) > dayFromNow(0));
  const is_wanted = rule.subscriptionCreateTransactions && !has_own;
  const next = is_wanted ? nextOpen(holder, rule, undefined, dayFromNow(0)) : null;
  const [due, amount] = [next?.day, leftToPay(holder, rule, next)];
  const planned = due && amount && `${due} ${amount}`;
  if (planned && planned === rule.plannedFor) return;
  dropPlanned(holder, rule);
  if (!planned || !newest) return;
  rule.plannedFor = planned;
  insert(holder.money, {
    ...structuredClone(newest),
    userDisplayMerchantName: rule.userDisplayMerchantName,
    ...(rule.userSubcategoryId > -1 && categoryFields(holder.money, rule.userSubcategoryId)),
    id: `upcoming-${rule.id}-${due}`,
    transactionDatetime: `${due}T23:59:59`,
    amount,
    status: 'posted',
    note: '',
    labels: rule.labels,
    ignored: rule.ignored,
    attachments: null,
    ...notMerged,
    parentId: undefined,
    subscription: true,
    subscriptionFrequency: rule.subscriptionFrequency ?? null,
    userCreated: true,
    imported: false,
    userOpened: true,
    needsConfirmation: false,
  });
}
