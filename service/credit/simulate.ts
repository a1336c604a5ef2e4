import { shiftMonths } from '../../contract/days.ts';
import type { LoanGroup } from '../../contract/report.ts';
import { highestScore, lowestScore } from '../../contract/score.ts';
import type { Scenario } from '../../contract/simulator.ts';
import { isPaidInFull } from '../accounts/paid-in-full.ts';
import { openLoans, pastDue } from '../figures/account.ts';
import { balance, isRepaid, reportedBalance } from '../figures/balances.ts';
import { scoreOf } from '../figures/credit.ts';
import { sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import type { Account } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { inquiryFor, type Part, pointsOf, type Rows, rowsOn, worth } from './score-variables.ts';

const allowed = 30;

export function simulationsLeft({ simulations }: Member): number {
  const first = dayFromNow(-30);
  return allowed - simulations.filter((day) => day > first).length;
}

/** The first score, without the points for reported payments. */
const firstScore = 640;
/** The points that a member's first account adds. */
const firstAccount = 30;

const inScale = (score: number): number => Math.min(highestScore, Math.max(lowestScore, score));

/**
 * The score that a report with these variables brings, before it is rounded. Members without a score get their first
 * one for the payments that we report. `before` is what the variables of the last report were worth, if some were corrected
 * since then.
 */
export function scoreWith(member: Member, rows: Rows, before?: number): number {
  const [last] = member.scores;
  if (!last) return firstScore + pointsOf('no_of_reported_payments', rows);
  return inScale((last.exact ?? last.score) + worth(rows) - (before ?? worth(rowsOn(member, last.day))));
}

/** Something that the simulator can estimate, or that only our own suggestions contain. */
export type Step =
  | Scenario
  | { catchUp: string[] }
  /** `counted` is how many more payments of the bill help the score. */
  | { reportBill: 'rent' | 'utility'; counted: number };

const part = { name: '', note: '', value: 1 };
const without = (parts: Part[], ids: string[]): Part[] => parts.filter(({ id = '' }) => !ids.includes(id));
const changed = (parts: Part[], ids: string[], change: Partial<Part>): Part[] =>
  parts.map((other) => (ids.includes(other.id ?? '') ? { ...other, ...change } : other));

/** How a step changes the variables of the report that comes some months after it. */
function effect(step: Step, rows: Rows, months: number): Partial<Rows> {
  const inquired = months < inquiryFor ? [...rows.no_of_inquiries, part] : rows.no_of_inquiries;
  if ('addInquiry' in step) return { no_of_inquiries: inquired };
  if ('removeInquiry' in step) return { no_of_inquiries: without(rows.no_of_inquiries, step.removeInquiry) };
  if ('payoffCollections' in step)
    return { no_of_collections: without(rows.no_of_collections, step.payoffCollections) };
  if ('collections' in step)
    return step.collections.accountType === 'Medical' ? {} : { no_of_collections: [...rows.no_of_collections, part] };

  const { credit_utilization: cards, average_account_age: ages, no_of_accounts_past_due: past_due } = rows;
  if ('changeBalance' in step) {
    const { account, amount } = step.changeBalance;
    const is_over = amount <= 0 && ages.some(({ id, ends }) => ends && id === account);
    return {
      credit_utilization: changed(cards, [account], { value: amount }),
      ...(is_over && {
        average_account_age: without(ages, [account]),
        no_of_accounts_past_due: without(past_due, [account]),
      }),
    };
  }
  if ('changeLimit' in step) {
    const { account, amount } = step.changeLimit;
    return { credit_utilization: changed(cards, [account], { of: amount }) };
  }
  if ('closeAccount' in step)
    return {
      credit_utilization: changed(cards, step.closeAccount, { closed: true }),
      average_account_age: without(ages, step.closeAccount),
    };
  if ('addAccount' in step) {
    const { accountType, amount } = step.addAccount;
    return {
      no_of_inquiries: inquired,
      average_account_age: [...ages, { ...part, value: months }],
      ...(accountType === 'Credit Card' && { credit_utilization: [...cards, { ...part, value: 0, of: amount }] }),
    };
  }

  if ('missNextPayment' in step) {
    const missed = step.missNextPayment.map((id) => ({ ...part, id }));
    return {
      no_of_late_payments: [...rows.no_of_late_payments, ...missed],
      no_of_accounts_past_due: [...without(past_due, step.missNextPayment), ...missed],
    };
  }
  if ('catchUp' in step) return { no_of_accounts_past_due: without(past_due, step.catchUp) };
  // Whoever pays everything on time also pays what is past due.
  if ('timeSimulation' in step) return { no_of_accounts_past_due: [] };
  if ('reportBill' in step) {
    const payment = { ...part, value: step.reportBill === 'rent' ? 2 : 1 };
    const payments = Array.from({ length: Math.min(months, step.counted) }, () => payment);
    return { no_of_reported_payments: [...rows.no_of_reported_payments, ...payments] };
  }
  return {};
}

/** Roughly how many points a step adds by what the reports of the sample never contain. */
function otherPoints(step: Step, has_score: boolean): number {
  if ('addAccount' in step) return has_score ? 0 : firstAccount;
  if ('default' in step) return -120;
  if ('addBankruptcy' in step) return -170;
  return 'removeBankruptcy' in step ? 60 : 0;
}

/** The member as the bureau sees them once these accounts have left the report. */
function withoutAccounts(member: Member, ids: string[]): Member {
  const { accounts } = member.report;
  const left = (groups: Partial<Record<LoanGroup, Account[]>>): Partial<Record<LoanGroup, Account[]>> =>
    Object.fromEntries(
      Object.entries(groups).map(([group, all]) => [
        group,
        all.filter(({ tradeLineLogicalId: id }) => !ids.includes(id)),
      ]),
    );
  const { opened, closed } = accounts.tradelines;
  const tradelines = { opened: left(opened), closed: left(closed) };
  return { ...member, report: { ...member.report, accounts: { ...accounts, tradelines } } };
}

/**
 * The balance that the lender has reported, less what was paid since then. If the card was already being paid in full when
 * it was reported, it is used again, so the next report will be like the last. Only an unusually large purchase isn't
 * repeated.
 */
export function stillOwed(member: Member, card: Account): number {
  const { reportDate } = member.report.userData;
  const [reported, owed] = [reportedBalance(member, card), balance(member, card)];
  if (!isPaidInFull(member, card, reportDate)) return Math.min(reported, owed);
  const latest = [0, -1, -2].map((months) => reportedBalance(member, card, shiftMonths(reportDate, months)));
  const [, usual = reported] = latest.sort((a, b) => a - b);
  if (reported <= 1.5 * usual) return reported;
  // Members who have told us that they pay in full will pay for it, too.
  return Math.min(reported, Math.max(usual, card.tradeLineUserData.payInFull ? 0 : owed));
}

const idsOf = (loans: Account[]): string[] => loans.map(({ tradeLineLogicalId }) => tradeLineLogicalId);

/** The loans that are past due in the last report, but on which the member has caught up since then. */
const caughtUp = (member: Member): string[] =>
  idsOf(openLoans(member).filter((loan) => loan.amountPastDue > 0 && !pastDue(member, loan)));

/** The score that the steps lead to in some months if nothing else happens, before it is rounded. */
function forecast(member: Member, months: number, steps: Step[]): number {
  const { score, day } = scoreOf(member);
  const later = months + sum(steps, (step) => ('timeSimulation' in step ? step.timeSimulation : 0));
  const removed = steps.flatMap((step) => ('removeChargedOff' in step ? step.removeChargedOff : []));
  // The next report also has what was paid since the last one.
  const loans = openLoans(member);
  const paid: Step[] = [
    { catchUp: caughtUp(member) },
    { payoffCollections: idsOf(loans.filter((loan) => isRepaid(member, loan))) },
    ...loans.map((loan) => ({
      changeBalance: { account: loan.tradeLineLogicalId, amount: stillOwed(member, loan) / 100 },
    })),
  ];
  const rows = [...(later ? paid : []), ...steps].reduce<Rows>(
    (before, step) => ({ ...before, ...effect(step, before, later) }),
    rowsOn(withoutAccounts(member, removed), shiftMonths(day, later)),
  );
  // As long as a payment is missing, every month is reported as late.
  if (rows.no_of_accounts_past_due.length) rows.months_since_late_payment = [part];
  return inScale(scoreWith(member, rows) + sum(steps, (step) => otherPoints(step, score !== null)));
}

/** Whether anything that is past due in the last report is still unpaid. */
export const isPastDue = (member: Member): boolean =>
  without(rowsOn(member, scoreOf(member).day).no_of_accounts_past_due, caughtUp(member)).length > 0;

/** The score after some months in which the member has taken these steps, and nothing else has happened. */
export const projectedScore = (member: Member, months: number, steps: Step[] = []): number =>
  Math.round(forecast(member, months, steps));

/** The score that a change is likely to lead to, which is also what suggestions promise, and a more careful estimate. */
export function estimate(member: Member, info: Scenario): [number, number] {
  const score = forecast(member, 0, []);
  const change = forecast(member, 0, [info]) - score;
  return [Math.round(inScale(score + change)), Math.round(inScale(score + change * 0.8))];
}
