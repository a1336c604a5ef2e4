import { isRevolving } from '../../contract/account.ts';
import { monthsBetween, shiftDays, shiftMonths, startOfMonth } from '../../contract/days.ts';
import { isOnlyInUse } from '../accounts/paid-in-full.ts';
import { centsOf, showMoney } from '../core/cents.ts';
import { dayFromNow, monthFromNow, now } from '../core/clock.ts';
import type { Member } from '../state.ts';
import { asReported, monthsLate, overdue } from '../figures/credit-account.ts';
import { mailTasks } from '../credit/programme.ts';
import { noteReported } from '../credit/reported-bills.ts';
import { compare, show } from '../credit/score-changes.ts';
import { mostReported, type Rows, rowsOn, variables, worth } from '../credit/score-variables.ts';
import { scoreWith } from '../credit/simulate.ts';
import { accountId, closedLoans, closeLoan, isWorking, nameOf, openLoans, reopenLoan } from '../figures/account.ts';
import { reportBalance } from '../figures/balance-changes.ts';
import { dropAmounts } from '../money/budget-amounts.ts';
import { announce } from '../people/texts.ts';
import { roles } from '../records/money-categories.ts';
import type { Account } from '../records/money-records.ts';
import { statusOf } from '../seed/report.ts';
import { firstScoreEvent, lateEvent, repaidEvent, scoreEvent } from '../seed/timeline.ts';
import { followLoans, latelyPastDue, owedOn } from './owed.ts';

/** On the first of each month, the credit bureau sends a new report. */
export function renewReport(member: Member): void {
  const { userData } = member.report;
  const day = dayFromNow(0);
  if (userData.reportStatus !== 'OK' || !day.endsWith('-01') || userData.reportDate >= day) return;
  userData.reportDate = day;
  for (const loan of openLoans(member)) {
    // The report ends with yesterday's payments.
    const { cents: owed, pastDue } = owedOn(member, loan, dayFromNow(-1));
    reportBalance(member, loan, owed);
    const link = loan.tradeLineUserData.financialAccountUserData;
    // Without news from a bank, the report has the newest balance.
    if (link && !isWorking(member, link)) link.budgetingBalanceDate = now().getTime();
    // Debt collectors don't report how a month was paid.
    if (loan.Key === 'collections')
      Object.assign(loan, { payStatusHistory: `U${loan.payStatusHistory}`, payStatusStartDate: monthFromNow(-1) });
    correctHistory(member, loan);
    const late = lateOn(member, loan, pastDue);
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
  followLoans(member);
  noteReported(member);
  renewScore(member);
  mailTasks(member);
}

/** A payment may have been entered or corrected after the report of its month. Then the lender hasn't reported it as late. */
function correctHistory(member: Member, loan: Account): void {
  if (loan.Key === 'collections') return;
  const before = loan.payStatusHistory;
  const signs = latelyPastDue(member, loan).map((is_late) => (is_late ? '1' : 'C'));
  loan.payStatusHistory = signs.join('') + before.slice(signs.length);
  const wrong = new Set(
    signs.flatMap((sign, ago) =>
      sign === 'C' && before[ago] !== 'C' ? lateEvent(loan, monthFromNow(-1 - ago)).eventId : [],
    ),
  );
  if (wrong.size) member.events = member.events.filter(({ eventId }) => !wrong.has(eventId));
}

/** The payment that closed a loan may have been entered by mistake. Once it is corrected or deleted, the loan goes on. */
export function reopenLoans(member: Member): void {
  for (const loan of closedLoans(member)) {
    if (isRevolving(loan) || !(accountId(loan) in member.money.known)) continue;
    const { cents, pastDue } = owedOn(member, loan);
    if (cents <= 0) continue;
    reopenLoan(member, loan);
    // The report that closed the loan was wrong about its month, and later ones left the loan out.
    const last = shiftMonths(startOfMonth(member.report.userData.reportDate), -1);
    const months = 1 + monthsBetween(loan.payStatusStartDate, last);
    const is_collection = loan.Key === 'collections';
    const sign = is_collection ? 'U' : pastDue ? '1' : 'C';
    Object.assign(loan, statusOf(sign.repeat(months) + loan.payStatusHistory.slice(1)), {
      ...(is_collection && { payStatus: 'Collection' }),
      payStatusStartDate: last,
      amountPastDue: pastDue / 100,
    });
    const { eventId } = repaidEvent(loan, last);
    member.events = member.events.filter((event) => event.eventId !== eventId);
  }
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
 * What the lender reports as overdue, and the sign for last month in the payment history: "C" if everything was paid.
 * Members who missed a payment stay behind until they catch up.
 */
function lateOn(
  { creditBuilder }: Member,
  loan: Account,
  cents: number,
): { cents: number; sign: string; since?: string } {
  if (!loan.isCreditBuilderReportAccount || !creditBuilder.account) return { cents, sign: cents ? '1' : 'C' };
  const months = monthsLate(creditBuilder.account);
  return { cents: 0, ...overdue(asReported(creditBuilder.account)), sign: months ? String(Math.min(6, months)) : 'C' };
}

const scoreOn = ({ day, score }: { day: string; score: number }) => ({ day, score });

/** The score changes by what has changed in the report. Members about whom the bureau knows too little have none. */
function renewScore(member: Member): void {
  const day = dayFromNow(0);
  const rows = rowsOn(member, day);
  const [from] = member.scores;
  if (!from && rows.no_of_reported_payments.length < mostReported) return;
  const exact = scoreWith(member, rows, from?.worth);
  const to = { day, score: Math.round(exact), exact, worth: worth(rows) };
  member.scores.unshift(to);
  if (!from) return void member.events.unshift(firstScoreEvent(to));
  const changes = Object.entries(compare(member, { latest: true }).delta).flatMap(([key, change]) =>
    change && key in rows && variables[key as keyof Rows].points
      ? `${change.label}: ${show(change.valueTo, change.uom)} instead of ${show(change.valueFrom, change.uom)}`
      : [],
  );
  if (from.worth !== undefined && from.worth !== worth(rowsOn(member, from.day)))
    changes.push('The last report was corrected.');
  for (const loan of openLoans(member))
    if (loan.latePaymentStatus && loan.amountPastDue > 0)
      changes.push(
        `${nameOf(loan)} reports you as late every month until you also pay the ${showMoney(centsOf(loan.amountPastDue))} that you missed.`,
      );
  member.events.unshift(scoreEvent(`-score-${day}`, { from: scoreOn(from), to: scoreOn(to), changes }));
}
