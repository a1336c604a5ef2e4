import { daysBetween, endOfMonth, monthsBetween, shiftDays, shiftMonths, startOfMonth } from '../../contract/days.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { leftToSettle } from '../accounts/debts.ts';
import { centsOf, sum } from '../core/cents.ts';
import { dayFromNow, monthFromNow } from '../core/clock.ts';
import {
  accountId,
  accountsOf,
  askedOf,
  hasInterest,
  interestOn,
  isDebt,
  isInReport,
  isWorking,
  openLoans,
  repaidBy,
  reportedPayment,
} from '../figures/account.ts';
import { beginBalances, isIncluded, lastKnown } from '../figures/balance-changes.ts';
import { balance } from '../figures/balances.ts';
import { broughtTo, changesOf, wasPaid } from '../figures/loan-payments.ts';
import { follow, payoutsOf } from '../figures/unlinked.ts';
import { knownUntil } from '../money/due.ts';
import { roles } from '../records/money-categories.ts';
import type { Account, KnownBalance, KnownBalances, Point } from '../records/money-records.ts';
import { dayOf, isByHand, mergedInto } from '../records/money-transaction.ts';
import type { Member } from '../state.ts';
import { usualUseOf } from './reported.ts';

// What is owed on loans whose banks don't tell us. It is worked out from the last balance that was known for sure and all
// payments since then, so it makes no difference when a payment is entered, corrected or deleted.

/** Hardly anybody pays a loan more than so many days before it is due. What a lender gets earlier can be extra. */
const earlyForLender = 10;

/** Some payments are this many days late, or reported late. */
const mostLate = 3;

const halfMonth = 15;

/** Less than half of a loan's regular payment is paid on top of it. Half of an odd amount can be rounded down. */
const isRegular = (cents: number, regular: number): boolean => 2 * cents >= regular - 1;

/** In cents. */
interface Owed {
  cents: number;
  pastDue: number;
}

/** How many cents transactions bring to a lender, less what the member has spent from the loan. */
const repaidWith = (loan: Account, changes: TransactionRecord[]): number =>
  sum(changes, (change) => broughtTo(loan, change));

/** Whether a transaction is a payment to a lender, and not a refund from a store. */
const isPaidTo = (loan: Account, change: TransactionRecord): boolean =>
  broughtTo(loan, change) > 0 &&
  (change.accountId !== accountId(loan) || [roles.transfer, roles.debt].includes(change.userCategoryId));

/** What is known of a month: what was owed before it, and what a card is usually used for. */
interface Month {
  day: string;
  owed: Owed;
  used: number;
  /** At least this much is still owed in the end, whatever was paid, unless less was owed before. */
  least: number;
  /** The month's interest on the debt of a card, if the member pays off a part of it. */
  interest: number;
  /** The day on which the loan is usually paid, as long as that payment is still to come. */
  due?: string;
  /** That day isn't over yet. */
  is_still_due: boolean;
  /**
   * The lender has reported it. That includes the regular payment, whether we know of it or not, unless it came after the
   * report.
   */
  is_reported: boolean;
}

/**
 * How much the transactions of a month lower a loan, and how much of that is beyond the regular payment. `beyondUse` is
 * what was paid to a card beyond what it is usually used for.
 */
function repaidIn(
  { day, owed, used, due, is_still_due, is_reported }: Month,
  loan: Account,
  all: TransactionRecord[],
): { repaid: number; extra: number; beyondUse?: number } {
  const paid = repaidWith(loan, all);
  // Without a payment from a bank, we don't know of the regular one. What was entered then settles what is past due, and so
  // does what the lender got long before the regular payment.
  const isExtra = (payment: TransactionRecord): boolean =>
    isByHand(payment) || (due !== undefined && daysBetween(dayOf(payment), due) > earlyForLender);
  if (loan.Key === 'credit-card') {
    const payments = all.filter((change) => broughtTo(loan, change) > 0);
    const by_bank = payments.filter((payment) => !isByHand(payment));
    // What a bank has paid is also for purchases. Nobody tells us of those that the member hasn't entered.
    const [brought, brought_by_bank] = [repaidWith(loan, payments), repaidWith(loan, by_bank)];
    const for_use = Math.min(brought_by_bank, used);
    const repaid = paid - Math.max(0, for_use - (brought - paid));
    // A card's minimum was paid, however much is bought with the card afterwards. Refunds don't count for it.
    const made = payments.filter((payment) => isPaidTo(loan, payment));
    const received = repaidWith(loan, made);
    const caught_up = made.every(isExtra) ? Math.min(received, owed.pastDue) : 0;
    const extra = Math.max(0, received - reportedPayment(loan), caught_up);
    return { repaid, extra, beyondUse: brought - for_use };
  }
  // Whoever pays all that is owed leaves nothing for later payments.
  if (paid >= owed.cents) return { repaid: paid, extra: paid };
  const regular = isInReport(loan) ? reportedPayment(loan) : hasInterest(loan) ? Infinity : 0;
  // Whoever has begun to make up for it in parts goes on with that until the loan is due.
  const has_begun = is_still_due && all.slice(0, 1).every(isExtra);
  const isPart = (payment: TransactionRecord): boolean => has_begun && broughtTo(loan, payment) < 0.9 * regular;
  const is_for_late = all.every((payment) => isExtra(payment) || isPart(payment));
  const extra = Math.max(0, paid - regular, is_for_late ? Math.min(paid, owed.pastDue) : 0);
  const rest = is_reported ? regular : Math.min(regular, paid - extra);
  return { repaid: extra + (rest > 0 ? repaidBy(loan, rest, owed.cents, day) : rest), extra };
}

/** Whether a bank tells us the balance, or we know it because the loan is our own. */
function isUpdated(member: Member, { isCreditBuilderReportAccount: is_own, tradeLineUserData }: Account): boolean {
  const link = tradeLineUserData.financialAccountUserData;
  return is_own === true || (link !== undefined && isWorking(member, link));
}

/** What the newest report says of a loan. */
function inReport(member: Member, loan: Account): KnownBalance {
  const [day, cents] = member.money.reported[loan.tradeLineLogicalId]?.at(-1) ?? [dayFromNow(0), 0];
  return { cents, day, included: [], has_payment: wasPaid(member, loan, day) };
}

/**
 * The balances that were known for sure, the newest first: entered by the member, told by a bank, or the first one in a
 * report.
 */
const knownOf = (member: Member, loan: Account): KnownBalances =>
  loan.budgetingId ? lastKnown(member, loan) : (member.money.known[accountId(loan)] ??= [inReport(member, loan)]);

/**
 * What a report said of a loan when something was past due for the first time; undefined if nothing ever was. Our own
 * credit account knows by itself what is past due.
 */
function firstLate(member: Member, loan: Account): KnownBalance | undefined {
  const { money } = member;
  const { tradeLineLogicalId: id, amountPastDue, isCreditBuilderReportAccount: is_own } = loan;
  if (amountPastDue && !is_own)
    (money.firstLate ??= {})[id] ??= { ...inReport(member, loan), pastDue: centsOf(amountPastDue) };
  return money.firstLate?.[id];
}

/**
 * Whether a payment is part of a known balance of a loan. One that both accounts have reported has the day on which it left
 * the payer, and the lender can have received it on another one.
 */
function isPartOf(known: KnownBalance, loan: Account, payment: TransactionRecord): boolean {
  const id = accountId(loan);
  const received = payment.accountId === id ? undefined : mergedInto(payment).find((line) => line.accountId === id);
  return isIncluded(known, received ?? payment);
}

/**
 * What a month leaves to pay after some of its transactions. Those before the known balance are already part of it. If the
 * lender has reported the month since then, they don't change what it said.
 */
function owedAfter(member: Member, loan: Account, known: KnownBalance, month: Month, all: TransactionRecord[]): Owed {
  const { owed, least, interest, is_reported } = month;
  const is_settled = is_reported && loan.Key !== 'credit-card';
  const changes = is_settled ? all.filter((change) => !isPartOf(known, loan, change)) : all;
  const included = changes.filter((change) => isPartOf(known, loan, change));
  const now = repaidIn(month, loan, changes);
  const before = repaidIn({ ...month, is_reported: false }, loan, included);
  // Whoever pays off only a part of a card's debt also pays interest. Otherwise, that is part of what the card is used for.
  const paid_off = (now.beyondUse ?? 0) - (before.beyondUse ?? 0);
  const cost = paid_off < owed.cents ? Math.min(paid_off, interest) : 0;
  const left = Math.max(Math.min(owed.cents, least), owed.cents + cost - now.repaid + before.repaid);
  // The agency gives up the rest of the debt once it has what it agreed to accept.
  const cents = loan.Key === 'collections' && !leftToSettle(member, loan, left) ? 0 : left;
  const late = owed.pastDue - Math.max(0, now.extra - before.extra);
  return { cents, pastDue: Math.max(0, Math.min(cents, late)) };
}

/** What has changed a loan since the month of a day. What a new loan has paid out is part of its first balance. */
function changesSince(member: Member, loan: Account, day: string, until: string): TransactionRecord[] {
  const payouts = payoutsOf(member, loan);
  const changes = changesOf(member, loan, { from: startOfMonth(day), to: until });
  return changes.filter((change) => !payouts.includes(change));
}

/** The regular payments to a loan, the oldest first. Cards have none. */
const regularOf = (loan: Account, changes: TransactionRecord[]): TransactionRecord[] =>
  loan.Key === 'credit-card'
    ? []
    : changes.filter((change) => isRegular(broughtTo(loan, change), reportedPayment(loan)));

/**
 * Whether the last payment of a month was made ahead, for the next one: it came in the last days of the month, and long after
 * another whole payment. If it was an extra one, the next month has two, and one of them counts as extra.
 */
function isAhead(loan: Account, payments: TransactionRecord[], end: string): boolean {
  const asked = askedOf(loan);
  const isWhole = (payment: TransactionRecord): boolean => asked > 0 && broughtTo(loan, payment) >= 0.9 * asked;
  const [first, last] = [payments.find(isWhole), payments.at(-1)];
  if (!first || !last || !isWhole(last) || dayOf(last) <= shiftDays(end, -earlyForLender)) return false;
  return daysBetween(dayOf(first), dayOf(last)) > halfMonth;
}

/**
 * The last day on which a loan is paid for a month; `before` is that of the month before. Payments are a month apart, but some
 * come late, and others early: that of February can follow on March 1, and that of March on February 27. Only those after the
 * day `since` can be early.
 */
function lastDayFor(
  member: Member,
  loan: Account,
  { month, before, since }: { month: string; before: string; since: string },
  regular: TransactionRecord[],
): string {
  const end = endOfMonth(month);
  const last = regular.findLast((payment) => dayOf(payment) <= end);
  if (!last) return end;
  if (dayOf(last) > before) {
    const paid = regular.filter((payment) => dayOf(payment) > before && dayOf(payment) <= end);
    return dayOf(last) > since && isAhead(loan, paid, end) ? shiftDays(dayOf(last), -1) : end;
  }
  const next = regular.find((payment) => dayOf(payment) > end);
  // As long as we would hear of it, it can still come.
  const day = next ? dayOf(next) : knownUntil(member, last);
  return day > end && day <= shiftDays(dayOf(last), 31 + halfMonth) ? day : end;
}

/** What was past due when a balance became known, in cents. The payments that are part of the balance have settled some. */
function lateWhenKnown(member: Member, loan: Account, known: KnownBalance): number {
  const first = known.pastDue === undefined ? firstLate(member, loan) : undefined;
  if (!first) return known.pastDue ?? 0;
  const included = changesSince(member, loan, first.day, known.day).filter((change) => isPartOf(known, loan, change));
  return followed(member, loan, known.day, first, included).owed.pastDue;
}

/**
 * The day on which a loan is usually paid in this month, as its last payment before tells. It is undefined if there was none,
 * or if the payment should have come by the day `until`.
 */
function usualDay(member: Member, loan: Account, month: string, until: string): string | undefined {
  const before = changesOf(member, loan, { from: shiftMonths(month, -3), to: shiftDays(month, -1) });
  const last = before.findLast((change) => isPaidTo(loan, change));
  const due = last && shiftMonths(dayOf(last), monthsBetween(startOfMonth(dayOf(last)), month));
  return due && until <= shiftDays(due, mostLate) ? due : undefined;
}

/** What is owed, and past due, at the end of a day, and the balances that led there since a known one. */
function followed(
  member: Member,
  loan: Account,
  until: string,
  known = knownOf(member, loan)[0],
  given?: TransactionRecord[],
): { owed: Owed; days: Point[] } {
  const first = startOfMonth(known.day);
  const changes = given ?? changesSince(member, loan, known.day, dayFromNow(0));
  const regular = regularOf(loan, changes);
  const is_card = loan.Key === 'credit-card' && isInReport(loan);
  const used = is_card ? usualUseOf(member, loan) : 0;
  const costs_interest = is_card && !loan.tradeLineUserData.payInFull;
  /** Whoever enters purchases with a card enters all of them, from the first one on. */
  const entered =
    loan.Key === 'credit-card' &&
    member.money.transactions.findLast(
      (change) => isByHand(change) && !change.income && change.accountId === accountId(loan),
    );
  const days: Point[] = [[known.day, known.cents]];
  let owed: Owed = { cents: known.cents, pastDue: lateWhenKnown(member, loan, known) };
  /** The last month of which the card's own file was imported. */
  let listed = '';
  /** The last day on which the loan was paid for the month before. */
  let before = shiftDays(first, -1);
  for (let day = first; before < until; day = shiftMonths(day, 1)) {
    // Whoever pays twice while something is past due has made up for that. What was paid earlier is part of the known balance.
    const since = owed.pastDue ? until : known.day;
    const last = lastDayFor(member, loan, { month: day, before, since }, regular);
    const all = changes.filter((change) => dayOf(change) > before && dayOf(change) <= last && dayOf(change) <= until);
    before = last;
    if (all.some((change) => change.imported && change.accountId === accountId(loan))) listed = day;
    // The card's own file has all purchases. What is paid in the next month is for them.
    const is_listed = loan.Key === 'credit-card' && listed >= shiftMonths(day, -1);
    /** Whether all purchases with the card are known, from its file or because the member enters them. */
    const is_known = is_listed || (entered && startOfMonth(dayOf(entered)) <= day);
    // The card's own file also has the interest.
    const interest = costs_interest && !is_listed ? interestOn(loan, owed.cents, day) : 0;
    // Whatever is overpaid is a credit for the next purchases.
    const least = is_known ? -Infinity : 0;
    const is_late_now = owed.pastDue > 0 && day === startOfMonth(until);
    const due = is_late_now ? usualDay(member, loan, day, until) : undefined;
    const is_still_due = due !== undefined && until <= due;
    const dates = { day, due, is_still_due };
    const month = { ...dates, owed, used: is_listed ? 0 : used, least, interest, is_reported: false };
    for (const changed of new Set(all.map(dayOf))) {
      const until_then = all.filter((change) => dayOf(change) <= changed);
      if (changed >= known.day) days.push([changed, owedAfter(member, loan, known, month, until_then).cents]);
    }
    const is_reported =
      isInReport(loan) &&
      day < startOfMonth(member.report.userData.reportDate) &&
      last === endOfMonth(day) &&
      !(known.has_payment && day === first);
    // A card in use always has purchases to pay, even if we don't know them.
    const left = is_reported && !is_known ? used : least;
    owed = owedAfter(member, loan, known, { ...month, is_reported, least: left }, all);
    // The report comes on the first day of the next month.
    if (is_reported) days.push([shiftMonths(day, 1), owed.cents]);
  }
  // Whoever has something in credit owes nothing.
  const points = [...days, [until, owed.cents] as Point].map(([day, cents]): Point => [day, Math.max(0, cents)]);
  return { owed: { ...owed, cents: Math.max(0, owed.cents) }, days: points };
}

/**
 * What is past due on a loan at the end of a day, in cents. All payments since the first report that said so can settle it,
 * whenever they are entered, and whether or not a newer balance is known by then.
 */
function lateOn(member: Member, loan: Account, until: string): number {
  const first = firstLate(member, loan);
  return first ? followed(member, loan, until, first).owed.pastDue : 0;
}

/** What is owed on a loan, and past due, at the end of a day. */
export function owedOn(member: Member, loan: Account, until = dayFromNow(0)): Owed {
  const cents = isUpdated(member, loan) ? balance(member, loan) : followed(member, loan, until).owed.cents;
  return { cents, pastDue: Math.min(cents, lateOn(member, loan, until)) };
}

/**
 * Whether something was past due at the end of each month before the last one, the newest first. It only goes back to the
 * first report that said so, and payments that were entered late count for their own month.
 */
export function latelyPastDue(member: Member, loan: Account): boolean[] {
  const first = firstLate(member, loan);
  if (!first) return [];
  const last = monthFromNow(-1);
  const months = Math.max(0, monthsBetween(startOfMonth(first.day), last));
  return Array.from({ length: months }, (_, ago) => lateOn(member, loan, shiftDays(shiftMonths(last, -ago), -1)) > 0);
}

/** Corrects the terms of loans. What was owed when this month began stays, whatever the rate was until then. */
export function correctTerms(member: Member, correct: () => void): void {
  const first = startOfMonth(dayFromNow(0));
  const owed = (loan: Account): number => owedOn(member, loan, shiftDays(first, -1)).cents;
  const before = new Map(openLoans(member).map((loan) => [loan, owed(loan)]));
  correct();
  for (const [loan, cents] of before)
    if (loan.Key !== 'collections' && owed(loan) !== cents)
      beginBalances(member, loan, { cents, day: first, included: [] });
}

/** What was owed between the earlier known balances, until the newest one. */
function earlierDays(member: Member, loan: Account): Point[] {
  const [newest, ...earlier] = knownOf(member, loan);
  const oldest = earlier.at(-1);
  if (!oldest) return [];
  const changes = changesSince(member, loan, oldest.day, newest.day);
  const parts = earlier.map((known, place) => {
    const next = (earlier[place - 1] ?? newest).day;
    const until_then = changes.filter((change) => dayOf(change) >= startOfMonth(known.day) && dayOf(change) <= next);
    return followed(member, loan, next, known, until_then).days.filter(([day]) => day < next);
  });
  return parts.reverse().flat();
}

/** Brings the debts up to date that no bank updates, and what is past due on all. */
export function followLoans(member: Member): void {
  const past_due: Record<string, number> = {};
  for (const loan of accountsOf(member)) {
    if (!isDebt(loan) || loan.isCreditBuilderReportAccount) continue;
    if (!isUpdated(member, loan))
      follow(member, loan, [...earlierDays(member, loan), ...followed(member, loan, dayFromNow(0)).days]);
    const late = Math.min(balance(member, loan), lateOn(member, loan, dayFromNow(0)));
    if (late !== centsOf(loan.amountPastDue)) past_due[loan.tradeLineLogicalId] = late;
  }
  member.money.pastDue = past_due;
}
