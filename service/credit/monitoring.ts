import type { IdentityStack } from '../../contract/identity.ts';
import type { AlertAccount } from '../../contract/monitoring.ts';
import type { TimelineEventRecord } from '../../contract/report.ts';
import { accountId, accountsOf, nameOf } from '../figures/account.ts';
import type { Member } from '../core/state.ts';
import { unreadEvents } from './timeline-events.ts';
import { isBasic } from '../figures/plan.ts';

/** The accounts whose transactions are watched: those that are synced, on a paid plan. */
export const monitoredAccounts = (member: Member): AlertAccount[] =>
  isBasic(member)
    ? []
    : accountsOf(member)
        .filter(({ tradeLineUserData }) => tradeLineUserData.financialAccountUserData?.synced)
        .map((record) => ({
          id: accountId(record),
          name: nameOf(record),
          type: record.Key === 'bank' ? record.qfAccountType : record.qfLoanType,
        }));

/** What was found on the dark web is about the member's data too, but stands on its own. */
const stackOf = ({ category, eventType }: TimelineEventRecord): string =>
  eventType === 'DARK_WEB' ? 'dark_web' : category;

/** All alerts about the member's identity that they haven't seen to, by category. */
export function identityStacks(member: Member): IdentityStack[] {
  const unread = unreadEvents(member);
  return ['dark_web', 'financial', 'public_records', 'personal_info'].map((id) => {
    const events = unread.filter((event) => stackOf(event) === id);
    return { id, events, total: events.length };
  });
}
