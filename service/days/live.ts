import { shiftDays } from '../../contract/days.ts';
import { steps } from '../../contract/periods.ts';
import { endSync, ignoreReplaced } from '../accounts/linking.ts';
import { followPrices, followTransfers } from '../accounts/holding-changes.ts';
import { onDay } from '../core/clock.ts';
import type { Member } from '../state.ts';
import { planAutopay } from '../figures/credit-account.ts';
import { lockAgain } from '../credit/credit-lock.ts';
import { followContacts } from '../credit/monitoring.ts';
import { reviewBills } from '../credit/reported-bills.ts';
import { raiseAlerts } from '../credit/spending-alerts.ts';
import { replaceDeleted } from '../figures/replaced-accounts.ts';
import { keepExpenses } from '../figures/household.ts';
import { followPayments } from '../figures/unlinked.ts';
import { dropReached } from '../money/budget-amounts.ts';
import { planAhead } from '../money/planned-payments.ts';
import { payReferrals } from '../people/referrals.ts';
import { renewPlan } from '../people/renewal.ts';
import { arrivals } from './arrivals.ts';
import { renewReport, reopenLoans } from './credit-report.ts';
import { sendMails } from './mails.ts';
import { followLoans } from './owed.ts';
import { remind } from './reminders.ts';
import { endWaiting } from './waiting.ts';

/**
 * Plays the days since the member's last one, in order. What a day brings depends only on the member and the date, so
 * it doesn't matter how often somebody looks. If the clock goes back, nothing is played.
 */
export function playUntil(member: Member, today: string): void {
  for (const day of steps({ from: shiftDays(member.playedUntil, 1), to: today })) {
    onDay(day, () => {
      settle(member);
      if (day.endsWith('-01')) keepExpenses(member);
      renewReport(member);
      remind(member);
      sendMails(member);
      endWaiting(member);
    });
    member.playedUntil = day;
  }
}

/** Everything that is due today. Calling it again changes nothing. */
export function settle(member: Member): void {
  renewPlan(member);
  payReferrals(member);
  followPrices(member);
  raiseAlerts(member, [...arrivals(member), ...endSync(member)]);
  ignoreReplaced(member);
  planAhead(member);
  followTransfers(member);
  followPayments(member);
  reopenLoans(member);
  followLoans(member);
  dropReached(member);
  replaceDeleted(member);
  reviewBills(member);
  followContacts(member);
  lockAgain(member);
  if (member.creditBuilder.account) planAutopay(member.creditBuilder.account);
}
