import type { TimelineEventRecord } from '../../contract/report.ts';
import type { Member } from '../state.ts';

/** The member's timeline. Events about the credit score are left out if the member has no score. */
export const eventsOf = ({ events, scores }: Member): TimelineEventRecord[] =>
  events.filter(({ category }) => category !== 'credit_score' || scores.length);

export const isRead = ({ accurate }: TimelineEventRecord): boolean =>
  ['true', 'auto', 'fixed', 'confirmed'].includes(accurate);

/** Events that the member hasn't answered yet. Disputed ones aren't new anymore. */
export const newEvents = (member: Member): TimelineEventRecord[] =>
  eventsOf(member).filter(({ accurate }) => !accurate);

/** Events that aren't resolved: new and disputed ones. */
export const unreadEvents = (member: Member): TimelineEventRecord[] =>
  eventsOf(member).filter((event) => !isRead(event));
