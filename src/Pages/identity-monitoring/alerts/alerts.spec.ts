/*
 * Checks the list functions for the archive page and the stack functions for the overview, without
 * a component or a request. Alerts are reduced to an id, an answer and two dates, and most results
 * are compared as joined ids, so 'ca' means alert c stands before alert a.
 */
import { expect, it } from 'vitest';
import type { TimelineEventRecord } from '../../../../contract/report.ts';
import { type AlertLists, withAlerts, withoutSettled, withVerdict } from './alert-lists';
import { joined, lacksEvents, offsetOf, raised, stackOf, withoutEvent } from './identity-stacks';

const alert = (eventId: string, accurate?: string, insertionTs = 0, updatedDate?: number) =>
  ({ eventId, accurate, insertionTs, updatedDate }) as TimelineEventRecord;
const ids = ({ unreadStack, readStack }: AlertLists) =>
  [unreadStack, readStack].map((list) => list.map(({ eventId }) => eventId).join(''));
const none: AlertLists = { unreadStack: [], readStack: [] };

it('sorts alerts by whether the member has answered them, the newest first', () => {
  // The answer 'false' leaves alert a among the unread ones, just like a missing answer.
  const first = withAlerts(none, [alert('a', 'false', 1), alert('b', 'Confirmed', 5), alert('c', undefined, 2)]);
  expect(ids(first)).toEqual(['ca', 'b']);
  // Alert b is already known and is skipped. Alert d comes before b because its updated date, 9,
  // counts instead of its insertion date, 1.
  expect(ids(withAlerts(first, [alert('d', 'AUTO', 1, 9), alert('b', 'true', 5), alert('e', '', 3)]))).toEqual([
    'eca',
    'db',
  ]);
});

it('an answered alert is in both lists until the answer is final or undone', () => {
  const lists = withAlerts(none, [alert('a', '', 3), alert('b', '', 2), alert('c', '', 1), alert('r', 'true', 9)]);
  const marked = withVerdict(lists, alert('b', 'true', 2));
  expect(ids(marked)).toEqual(['abc', 'rb']);
  // The undo takes b out of the read list again, while its place in the unread list never changed.
  expect(ids(withVerdict(marked, alert('b', '', 2)))).toEqual(['abc', 'r']);
  expect(ids(withoutSettled(marked, alert('b')))).toEqual(['ac', 'rb']);
});

const many = (from: number, to: number) => Array.from({ length: to - from }, (_, i) => alert(`${from + i}`));

it('a stack shows more alerts while there are any, and loads only the missing ones', () => {
  // Raising the limit gives min(10 + 10, 12) = 12. With 10 alerts loaded, two are missing, and the
  // next page starts at 10.
  const stack = { ...stackOf({ id: 'financial', events: many(0, 10), total: 12 }), max_events: 10 };
  expect(lacksEvents(stack)).toBe(false);
  const more = raised(stack);
  expect([more.max_events, lacksEvents(more), offsetOf(more)]).toEqual([12, true, 10]);
  // A new alert has arrived in the meantime and shifted the others by one.
  expect(joined(more, { id: 'financial', events: many(9, 12), total: 13 })).toMatchObject({ total_events: 13 });
  // Alert 9 is on both pages, so 10 + 3 alerts make 12.
  expect(joined(more, { id: 'financial', events: many(9, 12), total: 13 }).events).toHaveLength(12);
});

it('answered alerts are no longer on the service’s list', () => {
  const stack = stackOf({ id: 'financial', events: [alert('a', 'true'), alert('b')], total: 3 });
  expect(offsetOf(stack)).toBe(1);
  const full = joined(stack, { id: 'financial', events: [alert('c')], total: 2 });
  // The service now counts 2, and the answered alert a is added back: 2 + 1 = 3.
  expect(full.total_events).toBe(3);
  expect(withoutEvent(full, alert('a'))).toMatchObject({ total_events: 2, events: [{ eventId: 'b' }, {}] });
});
