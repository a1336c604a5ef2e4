import type { TimelineEventRecord } from '../../contract/report.ts';
import type { Member } from '../core/state.ts';

/** Without a score there is nothing to say about it. */
export const eventsOf = ({ events, scores }: Member): TimelineEventRecord[] =>
  events.filter(({ category }) => category !== 'credit_score' || scores.length);

export const isRead = ({ accurate }: TimelineEventRecord): boolean =>
  ['true', 'auto', 'fixed', 'confirmed'].includes(accurate);

/** What the member hasn't seen to yet. */
export const unreadEvents = (member: Member): TimelineEventRecord[] =>
  eventsOf(member).filter((event) => !isRead(event));
