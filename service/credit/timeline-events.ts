import type { TimelineEventRecord } from '../../contract/report.ts';
import type { Member } from '../core/state.ts';

/** Without a score there is nothing to say about it. */
export const eventsOf = ({ events, scores }: Member): TimelineEventRecord[] =>
  events.filter(({ category }) => category !== 'credit_score' || scores.length);

export const isRead = ({ accurate }: TimelineEventRecord): boolean =>
  ['true', 'auto', 'fixed', 'confirmed'].includes(accurate);

/** Those that still wait for the member's word. One that they have disputed isn't new any more. */
export const newEvents = (member: Member): TimelineEventRecord[] =>
  eventsOf(member).filter(({ accurate }) => !accurate);

/** What isn't settled yet: those, and what was disputed. */
export const unreadEvents = (member: Member): TimelineEventRecord[] =>
  eventsOf(member).filter((event) => !isRead(event));
