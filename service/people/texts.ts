import { textFeatures, type TextTopic } from '../../contract/notifications.ts';
import type { TimelineEventRecord } from '../../contract/report.ts';
import { hasFeature } from '../figures/plan.ts';
import type { Member } from '../state.ts';
import { send } from './codes.ts';
import { isOptedOut } from './phones.ts';

/** Adds a change to the timeline, and texts the member if they want to be told about such changes. */
export function announce(member: Member, topic: TextTopic, event: TimelineEventRecord): void {
  member.events.unshift(event);
  const { notifications, phone } = member;
  const feature = textFeatures[topic];
  if (!notifications.enhancedSecurity || !notifications[topic] || (feature && !hasFeature(member, feature))) return;
  // The timeline's descriptions can contain links.
  const text = event.description.replace(/<[^<>]*>/g, '');
  if (phone.verified && !phone.invalid && !isOptedOut(phone.number)) send('text', phone.number, text);
}
