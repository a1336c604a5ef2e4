import { endSync } from '../accounts/linking.ts';
import { followPrices } from '../accounts/portfolio.ts';
import { planAutopay } from '../credit/credit-account.ts';
import { reviewBills } from '../credit/reported-bills.ts';
import { raiseAlerts } from '../credit/spending-alerts.ts';
import { renewPlan } from '../people/renewal.ts';
import { followPayments } from '../figures/account.ts';
import { planAhead } from '../money/payments.ts';
import type { Member } from './state.ts';

/**
 * Makes everything happen that was due since the last call, such as renewals and payments. It runs before each answer,
 * so that all pages agree whichever is opened first. Calling it again changes nothing.
 */
export function upToDate(member: Member): void {
  renewPlan(member);
  followPrices(member);
  raiseAlerts(member, endSync(member));
  planAhead(member);
  followPayments(member);
  reviewBills(member);
  if (member.creditBuilder.account) planAutopay(member.creditBuilder.account);
}
