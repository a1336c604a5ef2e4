import type { IdentityStack } from '../../contract/identity.ts';
import type { AlertAccount } from '../../contract/monitoring.ts';
import type { TimelineEventRecord } from '../../contract/report.ts';
import { accountId, accountsOf, nameOf } from '../figures/account.ts';
import type { Member } from '../state.ts';
import { kindOf } from './spending-alerts.ts';
import { unreadEvents } from './timeline-events.ts';
import { hasFeature } from '../figures/plan.ts';

/** The accounts whose transactions can raise alerts: on a paid plan, all that are synced. */
export const monitoredAccounts = (member: Member): AlertAccount[] =>
  hasFeature(member, 'transaction-alerts')
    ? accountsOf(member)
        .filter(({ tradeLineUserData }) => tradeLineUserData.financialAccountUserData?.synced)
        .map((record) => ({ id: accountId(record), name: nameOf(record), kind: kindOf(record) }))
    : [];

/**
 * The group that an alert is listed in. Finds on the dark web have a group of their own, whatever their category is.
 */
const stackOf = ({ category, eventType }: TimelineEventRecord): string =>
  eventType === 'DARK_WEB' ? 'dark_web' : category;

/** The unresolved alerts about the member's identity, by group. */
export function identityStacks(member: Member): IdentityStack[] {
  const unread = unreadEvents(member);
  return ['dark_web', 'financial', 'public_records', 'personal_info'].map((id) => {
    const events = unread.filter((event) => stackOf(event) === id);
    return { id, events, total: events.length };
  });
}
