import { isRevolving } from '../../contract/account.ts';
import { shiftDays } from '../../contract/days.ts';
import type { Period } from '../../contract/periods.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { isOnlyInUse, leftToSettle } from '../accounts/debts.ts';
import { centsOf, showMoney, sum } from '../core/cents.ts';
import { dayFromNow, monthFromNow, now } from '../core/clock.ts';
import type { Member } from '../state.ts';
import { asReported, monthsLate, overdue } from '../figures/credit-account.ts';
import { mailTasks } from '../credit/programme.ts';
import { compare, show } from '../credit/score-changes.ts';
import { mostReported, type Rows, rowsOn, variables } from '../credit/score-variables.ts';
import { scoreWith } from '../credit/simulate.ts';
import {
  accountId,
  balance,
  closeLoan,
  noteBalance,
  isWorking,
  nameOf,
  openLoans,
  repaidBy,
  reportBalance,
  reportedBalance,
  reportedPayment,
  setBalance,
} from '../figures/account.ts';
import { inPeriod, spent } from '../figures/spending.ts';
import { dropAmounts } from '../money/budget-amounts.ts';
import { isByHand } from '../money/merges.ts';
import { isPayment, isPaymentTo } from '../money/payments.ts';
import { announce } from '../people/texts.ts';
import { roles } from '../records/money-categories.ts';
import type { Account, CountedPayments } from '../records/money-records.ts';
import { dayOf } from '../records/money-transaction.ts';
import { statusOf } from '../seed/report.ts';
import { firstScoreEvent, lateEvent, repaidEvent, scoreEvent } from '../seed/timeline.ts';
import { usualUseOf } from './reported.ts';

/** On the first of each month, the credit bureau sends a new report. */
export function renewReport(member: Member): void {
  const { userData } = member.report;
  const day = dayFromNow(0);
  if (userData.reportStatus !== 'OK' || !day.endsWith('-01') || userData.reportDate >= day) return;
  const since = userData.reportDate;
  userData.reportDate = day;
  member.money.pastDue = {};
  for (const loan of openLoans(member)) {
    const { extra, counted, unsettled = 0 } = paidTo(member, loan, { since, until: dayFromNow(-1) });
    member.money.counted = { ...member.money.counted, [loan.tradeLineLogicalId]: counted };
    const owed = owedOn(member, loan, extra);
    reportBalance(member, loan, owed);
    const link = loan.tradeLineUserData.financialAccountUserData;
    if (link && !isWorking(member, link)) {
      // Without news from a bank, the report has the newest balance. It ends with yesterday's payments.
      setBalance(member, accountId(loan), owed, { begins: true });
      link.budgetingBalanceDate = now().getTime();
    }
    // Debt collectors don't report how a month was paid.
    if (loan.Key === 'collections')
      Object.assign(loan, { payStatusHistory: `U${loan.payStatusHistory}`, payStatusStartDate: monthFromNow(-1) });
    const late = lateOn(member, loan, { extra, owed, unsettled });
    loan.amountPastDue = late.cents / 100;
    loan.pastDueSince = late.since;
    if (late.sign !== 'C' && loan.payStatusHistory.startsWith('C'))
      announce(member, 'missedPayments', lateEvent(loan, day));
    if (loan.Key !== 'collections')
      Object.assign(loan, statusOf(late.sign + loan.payStatusHistory), { payStatusStartDate: monthFromNow(-1) });
    if (isNewlyPaidOff(member, loan)) delete loan.tradeLineUserData.payInFull;
    if (owed > 0 || isRevolving(loan)) continue;
    closeLoan(member, loan);
    if (loan.Key === 'collections') loan.payStatus = 'Paid collection';
    dropAmounts(member, [{ category: roles.debt, account: accountId(loan) }]);
    announce(member, 'accountReportChanges', repaidEvent(loan, day));
  }
  renewScore(member);
  mailTasks(member);
}

/**
 * Whether the debt on a card that the member doesn't pay in full has ended in the last month. From now on they may pay it
 * in full, so the payoff plan has to ask again.
 */
const isNewlyPaidOff = (member: Member, card: Account): boolean =>
  card.tradeLineUserData.payInFull === false &&
  isOnlyInUse(member, card, dayFromNow(-1)) &&
  !isOnlyInUse(member, card, shiftDays(monthFromNow(-1), -1));

/**
 * Nobody updates the balance of a loan that is only in the credit report. Until the next report, it is what the last one
 * said, less what was paid since then. The same goes for what is past due, also on linked loans.
 */
export function followLoans(member: Member): void {
  const { reportStatus, reportDate: since } = member.report.userData;
  if (reportStatus !== 'OK') return;
  const past_due: Record<string, number> = {};
  for (const loan of openLoans(member)) {
    if (loan.isCreditBuilderReportAccount || (loan.budgetingId && !loan.amountPastDue)) continue;
    const { extra } = paidTo(member, loan, { since, until: dayFromNow(0) });
    if (loan.amountPastDue && extra > 0)
      past_due[loan.tradeLineLogicalId] = Math.max(0, centsOf(loan.amountPastDue) - extra);
    if (loan.budgetingId) continue;
    const paid = sum(paymentsTo(member, loan, { from: since, to: dayFromNow(0) }), spent);
    // The rest of what was paid belongs to the regular payment, except for cards, whose purchases go with it.
    const rest = loan.Key === 'credit-card' ? 0 : Math.max(0, paid - Math.max(0, extra));
    const owed = leftOf(member, loan, { regular: Math.min(reportedPayment(loan), rest), extra });
    if (owed !== balance(member, loan)) noteBalance(member, loan, owed);
  }
  member.money.pastDue = past_due;
}

/**
 * What the lender reports as overdue, and the sign for last month in the payment history: "C" if everything was paid.
 * Members who missed a payment stay behind until they catch up.
 */
function lateOn(
  { creditBuilder }: Member,
  loan: Account,
  { extra, owed, unsettled }: { extra: number; owed: number; unsettled: number },
): { cents: number; sign: string; since?: string } {
  if (!loan.isCreditBuilderReportAccount || !creditBuilder.account) {
    const cents = Math.min(owed, Math.max(0, centsOf(loan.amountPastDue) + unsettled - Math.max(0, extra)));
    return { cents, sign: cents ? '1' : 'C' };
  }
  const months = monthsLate(creditBuilder.account);
  return { cents: 0, ...overdue(asReported(creditBuilder.account)), sign: months ? String(Math.min(6, months)) : 'C' };
}

const paymentsTo = (member: Member, loan: Account, period: Period): TransactionRecord[] =>
  inPeriod(member, period).filter((payment) => isPayment(payment) && isPaymentTo(loan, payment));

/** What was paid in each month, in cents, or what else the payments of a month are `worth`. */
const byMonth = (
  payments: TransactionRecord[],
  worth = (all: TransactionRecord[]): number => sum(all, spent),
): Record<string, number> =>
  Object.fromEntries(
    [...Map.groupBy(payments, (payment) => dayOf(payment).slice(0, 7))].map(([month, all]) => [month, worth(all)]),
  );

/**
 * How many cents the payments of a month lower the balance of a card. Nobody tells us of its purchases, so we take it
 * that the regular payment, which a bank reports, goes with them. What the member enters is paid on top.
 */
function paidOff(payments: TransactionRecord[], used: number): number {
  const [by_hand, regular] = [true, false].map((entered) =>
    sum(
      payments.filter((payment) => isByHand(payment) === entered),
      spent,
    ),
  ) as [number, number];
  return by_hand + Math.max(0, regular - used);
}

/**
 * How many cents more than the regular payments have become known since the report of a day. That is how members catch
 * up after a missed one, or pay off a card. Payments of earlier months can be entered or corrected later, so each month
 * is compared with what the last report knew of it. It is below 0 if the member has taken back what they had entered.
 */
function paidTo(
  member: Member,
  loan: Account,
  { since, until }: { since: string; until: string },
): { extra: number; counted: CountedPayments; /** What is past due again. */ unsettled?: number } {
  const { reported, counted = {} } = member.money;
  const { tradeLineLogicalId: id } = loan;
  const payments = paymentsTo(member, loan, { from: reported[id]?.[0]?.[0] ?? since, to: until });
  const is_card = loan.Key === 'credit-card';
  const used = is_card ? usualUseOf(member, loan) : 0;
  const paid = (some: TransactionRecord[]) => byMonth(some, is_card ? (all) => paidOff(all, used) : undefined);
  const [known, by_hand] = [paid(payments), sum(payments.filter(isByHand), spent)];
  const last = counted[id];
  const next = { months: known, by_hand, settled: last?.settled ?? 0 };
  // The first report contains what a bank has told us from before it.
  const before = last?.months ?? paid(payments.filter((payment) => !payment.userCreated && dayOf(payment) < since));
  // What a bank has reported was paid, even if it is deleted here together with its account.
  const least = Math.min(0, by_hand - (last?.by_hand ?? 0));

  const changed = Object.keys({ ...before, ...known }).filter((month) => known[month] !== before[month]);
  const all = sum(changed, (month) => (known[month] ?? 0) - (before[month] ?? 0));
  // Once everything is paid off, nothing is left for the regular payments.
  if (is_card || all >= reportedBalance(member, loan)) return { extra: Math.max(least, all), counted: next };
  const more = (cents = 0): number => Math.max(0, cents - reportedPayment(loan));
  const extra = sum(changed, (month) => more(known[month]) - more(before[month]));
  // Without a payment from a bank, we don't know of the monthly one. What was entered then settles what is past due.
  const entered = payments.filter((payment) => changed.includes(dayOf(payment).slice(0, 7)));
  const caught_up = entered.every(isByHand) ? Math.min(all, centsOf(loan.amountPastDue)) : least;
  // If the payment is deleted later, this is owed again.
  const settled = all < 0 ? Math.max(all, -next.settled) : Math.max(0, caught_up - extra);
  next.settled += settled;
  const more_paid = Math.max(extra, caught_up) + Math.min(0, settled);
  return { extra: Math.max(least, more_paid), counted: next, unsettled: Math.max(0, -settled) };
}

/** What the lender reports, in cents. For accounts whose bank we can't reach, that is the only thing we know. */
function owedOn(member: Member, loan: Account, extra: number): number {
  const link = loan.tradeLineUserData.financialAccountUserData;
  const is_known = (link && isWorking(member, link)) || member.money.known[accountId(loan)]?.typed;
  if (loan.isCreditBuilderReportAccount || is_known) return balance(member, loan);
  const before = reportedBalance(member, loan);
  // A card that is in use always has some purchases to pay.
  if (loan.Key === 'credit-card') return Math.max(before - extra, Math.min(before, usualUseOf(member, loan)));
  return leftOf(member, loan, { regular: reportedPayment(loan), extra });
}

/** What is left of a reported balance after a regular payment, which contains interest, and what was paid beyond it. */
function leftOf(member: Member, loan: Account, { regular, extra }: { regular: number; extra: number }): number {
  const before = reportedBalance(member, loan);
  // On the first of a month, the report is about the month before.
  const owed = Math.max(0, before - repaidBy(loan, regular, before, dayFromNow(-1)) - extra);
  // The agency gives up the rest of the debt once it has what it agreed to accept.
  return loan.Key === 'collections' && !leftToSettle(member, loan, owed) ? 0 : owed;
}

const scoreOn = ({ day, score }: { day: string; score: number }) => ({ day, score });

/** The score changes by what has changed in the report. Members about whom the bureau knows too little have none. */
function renewScore(member: Member): void {
  const day = dayFromNow(0);
  const rows = rowsOn(member, day);
  const [from] = member.scores;
  if (!from && rows.no_of_reported_payments.length < mostReported) return;
  const exact = scoreWith(member, rows);
  const to = { day, score: Math.round(exact), exact };
  member.scores.unshift(to);
  if (!from) return void member.events.unshift(firstScoreEvent(to));
  const changes = Object.entries(compare(member, { latest: true }).delta).flatMap(([key, change]) =>
    change && key in rows && variables[key as keyof Rows].points
      ? `${change.label}: ${show(change.valueTo, change.uom)} instead of ${show(change.valueFrom, change.uom)}`
      : [],
  );
  for (const loan of openLoans(member))
    if (loan.latePaymentStatus && loan.amountPastDue > 0)
      changes.push(
        `${nameOf(loan)} reports you as late every month until you also pay the ${showMoney(centsOf(loan.amountPastDue))} that you missed.`,
      );
  member.events.unshift(scoreEvent(`-score-${day}`, { from: scoreOn(from), to: scoreOn(to), changes }));
}
