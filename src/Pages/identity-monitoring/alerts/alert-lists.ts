import type { TimelineEventRecord } from '../../../../contract/report.ts';
import { isRead } from '../../../shared/timeline/event-texts';

export type ListedAlert = TimelineEventRecord & {
  /** Set while the member can still undo their answer. After that, the alert leaves the list of unread ones. */
  event_marked?: boolean;
};

/** Both lists start with the newest alert. */
export interface AlertLists {
  unreadStack: ListedAlert[];
  readStack: ListedAlert[];
}

const dateOf = ({ updatedDate, insertionTs }: ListedAlert): number => updatedDate ?? insertionTs;
const sorted = (list: ListedAlert[]): ListedAlert[] => list.toSorted((a, b) => dateOf(b) - dateOf(a));
const without = (list: ListedAlert[], { eventId }: ListedAlert): ListedAlert[] =>
  list.filter((alert) => alert.eventId !== eventId);

/** Adds a page of alerts. Alerts that arrived between two requests shift the pages, so duplicates are skipped. */
export function withAlerts({ unreadStack, readStack }: AlertLists, events: readonly ListedAlert[]): AlertLists {
  const known = new Set([...unreadStack, ...readStack].map(({ eventId }) => eventId));
  const fresh = events.filter(({ eventId }) => !known.has(eventId));
  return {
    unreadStack: sorted([...unreadStack, ...fresh.filter((event) => !isRead(event))]),
    readStack: sorted([...readStack, ...fresh.filter(isRead)]),
  };
}

/** Updates an alert that the member has answered. It stays in both lists until the answer can't be undone anymore. */
export function withVerdict({ unreadStack, readStack }: AlertLists, event: ListedAlert): AlertLists {
  const is_waiting = unreadStack.some(({ eventId }) => eventId === event.eventId);
  const replaced = (list: ListedAlert[], event_marked: boolean): ListedAlert[] =>
    list.map((alert) => (alert.eventId === event.eventId ? { ...event, event_marked } : alert));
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
