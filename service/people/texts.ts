import { textFeatures, type TextTopic } from '../../contract/notifications.ts';
import type { TimelineEventRecord } from '../../contract/report.ts';
import { hasFeature } from '../figures/plan.ts';
import type { Member } from '../state.ts';
import { send } from './codes.ts';
import { isOptedOut } from './phones.ts';

/** Texts the member about a change, if they want to be told about such changes. */
export function textAbout(member: Member, topic: TextTopic, text: string): void {
  const { notifications, phone } = member;
  const feature = textFeatures[topic];
  if (!notifications.enhancedSecurity || !notifications[topic] || (feature && !hasFeature(member, feature))) return;
  if (phone.verified && !phone.invalid && !isOptedOut(phone.number)) send('text', phone.number, text);
}

/** Adds a change to the timeline, and texts the member about it. */
export function announce(member: Member, topic: TextTopic, event: TimelineEventRecord): void {
  member.events.unshift(event);
  // The timeline's descriptions can contain links.
  textAbout(member, topic, event.description.replace(/<[^<>]*>/g, ''));
}
