import { endSync } from '../accounts/linking.ts';
import { planAutopay } from '../credit/credit-account.ts';
import { reviewBills } from '../credit/reported-bills.ts';
import { raiseAlerts } from '../credit/spending-alerts.ts';
import { renewPlan } from '../people/renewal.ts';
import { planAhead } from '../money/payments.ts';
import type { Member } from './state.ts';

/**
 * Here time passes. What it changes for a member is changed before each answer, so that it doesn't matter which page they
 * open first. It can be called at any time, and twice: the second time changes nothing.
 */
export function upToDate(member: Member): void {
  renewPlan(member);
  raiseAlerts(member, endSync(member));
  planAhead(member);
  reviewBills(member);
  if (member.creditBuilder.account) planAutopay(member.creditBuilder.account);
}
