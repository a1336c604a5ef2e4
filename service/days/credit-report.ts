import { dayFromNow, monthFromNow } from '../core/clock.ts';
import type { Member } from '../core/state.ts';
import { isDelinquent } from '../credit/credit-account.ts';
import { compare, show } from '../credit/score-changes.ts';
import { balance, openLoans, reportBalance, reportedBalance } from '../figures/account.ts';
import type { Account } from '../seed/money-records.ts';
import { reportedBalances, statusOf } from '../seed/report.ts';
import { scoreEvent } from '../seed/timeline.ts';
import { repaidBy } from './months.ts';
import { chance, isWorking } from './reported.ts';

/** On the first of each month, the credit bureau sends a new report. */
export function renewReport(member: Member): void {
  const { userData } = member.report;
  const day = dayFromNow(0);
  if (userData.reportStatus !== 'OK' || !day.endsWith('-01') || userData.reportDate >= day) return;
  userData.reportDate = day;
  for (const loan of openLoans(member)) {
    const owed = owedOn(member, loan);
    reportBalance(member, loan, owed);
    loan.amountPastDue = Math.min(loan.amountPastDue, owed / 100);
    if (loan.Key === 'collections') continue;
    Object.assign(loan, statusOf(lastMonth(member, loan) + loan.payStatusHistory), {
      payStatusStartDate: monthFromNow(-1),
    });
  }
  renewScore(member);
}

/** "C" if the payments of the last month were made. Members who missed one stay behind until they catch up. */
function lastMonth({ creditBuilder }: Member, { amountPastDue, isCreditBuilderReportAccount }: Account): string {
  const { account } = creditBuilder;
  return amountPastDue > 0 || (isCreditBuilderReportAccount && account && isDelinquent(account)) ? '1' : 'C';
}

/** What the lender reports, in cents. For accounts whose bank we can't reach, that is the only thing we know. */
function owedOn(member: Member, loan: Account): number {
  const link = loan.tradeLineUserData.financialAccountUserData;
  if (loan.isCreditBuilderReportAccount || (link && isWorking(link))) return balance(member, loan);
  const { accountName: name } = loan;
  const before = reportedBalance(member, loan);
  if (loan.Key !== 'credit-card') return Math.max(0, before - (repaidBy(name) ?? 0));
  // Cards are used and paid again and again.
  return Math.round((reportedBalances[name] ?? before) * (1 + chance(member, `${dayFromNow(0)} ${name}`) / 4));
}

/** What each variable of the report adds to the score. A further late payment weighs less than the first. */
const points: Record<string, (value: number) => number> = {
  no_of_late_payments: (count) => -10 * Math.sqrt(count),
  credit_utilization: (share) => -120 * share,
  average_account_age: (months) => 0.4 * months,
  no_of_inquiries: (count) => -4 * count,
  no_of_collections: (count) => -25 * count,
  no_of_public_records: (count) => -30 * count,
};
const [lowest, highest] = [300, 850];

/** The score changes by what has changed in the report. Members about whom the bureau knows too little have none. */
function renewScore(member: Member): void {
  const [from] = member.scores;
  if (!from) return;
  const to = { day: dayFromNow(0), score: from.score };
  member.scores.unshift(to);
  const changes = Object.entries(compare(member, { latest: true }).delta).flatMap(([key, change]) => {
    const worth = points[key];
    if (!worth || !change) return [];
    const [before, after] = [change.valueFrom, change.valueTo];
    to.score += worth(after ?? 0) - worth(before ?? 0);
    return `${change.label}: ${show(after, change.uom)} instead of ${show(before, change.uom)}`;
  });
  to.score = Math.min(highest, Math.max(lowest, Math.round(to.score)));
  member.events.unshift(scoreEvent(`-score-${to.day}`, { from: { ...from }, to: { ...to }, changes }));
}
