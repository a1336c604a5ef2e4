import type { IdentityStack } from '../../contract/identity.ts';
import type { AlertAccount } from '../../contract/monitoring.ts';
import type { TimelineEventRecord } from '../../contract/report.ts';
import { accountId, accountsOf, nameOf } from '../figures/account.ts';
import { now } from '../core/clock.ts';
import { emailsOf } from '../people/members.ts';
import { announce } from '../people/texts.ts';
import { foundEvent, foundEventId, monitored, type MonitoredItem, printOf } from '../seed/identity.ts';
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

/** How many milliseconds the first search for a new item takes. */
const search_time = 1_200;

/** Whether the dark web has been searched for an item. On the free plan, that happens once. */
export const isSearched = (member: Member, { addedAt }: MonitoredItem): boolean =>
  hasFeature(member, 'dark-web-monitoring')
    ? addedAt + search_time <= now().getTime()
    : member.searchedAt !== null && addedAt <= member.searchedAt;

/** When the dark web was last searched for all items. */
export function searchedAt(member: Member): number | null {
  if (!hasFeature(member, 'dark-web-monitoring')) return member.searchedAt;
  const hour = 3_600_000;
  const last = Math.floor(now().getTime() / hour) * hour;
  // A new item is still being searched for, so the last complete search is older.
  if (!member.monitored.every((item) => isSearched(member, item))) return last - hour;
  return Math.max(last, ...member.monitored.map(({ addedAt }) => addedAt + search_time));
}

/**
 * Monitors the confirmed addresses and the verified number that are new on the account, and no longer those that have
 * left it. What was found raises an alert.
 */
export function followContacts(member: Member): void {
  const { phone, contacts: before, events } = member;
  const emails = emailsOf(member).flatMap(({ value, confirmed }) => (confirmed ? value : []));
  const contacts = [
    ...emails.map((value) => ['email', value] as const),
    ...(phone.verified ? [['phone', phone.number] as const] : []),
  ].map(([type, value]) => ({ type, value, print: printOf(type, value) }));
  member.contacts = contacts.map(({ print }) => print);
  const has_left = (print: string): boolean => before.includes(print) && !member.contacts.includes(print);
  const remaining = member.monitored.filter(({ print }) => !has_left(print));
  const known = new Set([...before, ...remaining.map(({ print }) => print)]);
  const added = contacts.filter(({ print }) => !known.has(print)).map(({ type, value }) => monitored(type, value));
  member.monitored = [...remaining, ...added];
  for (const item of member.monitored)
    if (item.exposedCount && isSearched(member, item) && !events.some(({ id }) => id === foundEventId(item)))
      announce(member, 'darkWeb', foundEvent(item, now().getTime()));
}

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
