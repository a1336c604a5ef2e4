import type { TimelineEventRecord } from '../../../../contract/report.ts';
import { isRead } from '../../../shared/timeline/event-texts';

export type ListedAlert = TimelineEventRecord & {
  /** The member has just seen to it: it leaves its list once they can't take that back any more. */
  event_marked?: boolean;
};

/** Both the newest first. */
export interface AlertLists {
  unreadStack: ListedAlert[];
  readStack: ListedAlert[];
}

const dateOf = ({ updatedDate, insertionTs }: ListedAlert): number => updatedDate ?? insertionTs;
const sorted = (list: ListedAlert[]): ListedAlert[] => list.toSorted((a, b) => dateOf(b) - dateOf(a));
const without = (list: ListedAlert[], { eventId }: ListedAlert): ListedAlert[] =>
  list.filter((one) => one.eventId !== eventId);

/** None comes twice, even when new alerts have moved the others on between two requests. */
export function withAlerts({ unreadStack, readStack }: AlertLists, events: readonly ListedAlert[]): AlertLists {
  const known = new Set([...unreadStack, ...readStack].map(({ eventId }) => eventId));
  const fresh = events.filter(({ eventId }) => !known.has(eventId));
  return {
    unreadStack: sorted([...unreadStack, ...fresh.filter((event) => !isRead(event))]),
    readStack: sorted([...readStack, ...fresh.filter(isRead)]),
  };
}

/** The alert as the service has it now. One that was just seen to stands in both lists until that is settled. */
export function withVerdict({ unreadStack, readStack }: AlertLists, event: ListedAlert): AlertLists {
  const is_waiting = unreadStack.some(({ eventId }) => eventId === event.eventId);
  const replaced = (list: ListedAlert[], event_marked: boolean): ListedAlert[] =>
    list.map((one) => (one.eventId === event.eventId ? { ...event, event_marked } : one));
  const others = without(readStack, event);
  return {
    unreadStack: replaced(unreadStack, isRead(event)),
    readStack: isRead(event) || !is_waiting ? sorted([...others, { ...event, event_marked: false }]) : others,
  };
}

export const withoutSettled = ({ unreadStack, readStack }: AlertLists, event: ListedAlert): AlertLists => ({
  unreadStack: without(unreadStack, event),
  readStack,
});
