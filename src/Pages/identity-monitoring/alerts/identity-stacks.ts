import type { IdentityStack } from '../../../../contract/identity.ts';
import { isRead } from '../../../shared/timeline/event-texts';
import type { ListedAlert } from './alert-lists';

/** The alerts of one category on the overview. */
export interface AlertStack {
  id: string;
  title: string;
  events: ListedAlert[];
  /** The number of alerts that the service has. */
  total_events: number;
  /** The number of alerts that the member has asked to see. */
  max_events: number;
}

const titles: Record<string, string> = {
  dark_web: 'Dark Web',
  financial: 'Accounts and Inquiries',
  public_records: 'Public Records',
  personal_info: 'Personal Information',
};

const at_first = 2;
/** The number of alerts that "show more" adds. */
export const _max_events = 10;

export const stackOf = ({ id, events, total }: IdentityStack): AlertStack => ({
  id,
  title: titles[id] ?? 'Other',
  events,
  total_events: total,
  max_events: at_first,
});

export const raised = (stack: AlertStack): AlertStack => ({
  ...stack,
  max_events: Math.min(stack.max_events + _max_events, stack.total_events),
});

/** Whether more alerts have to be loaded to show as many as the member has asked for. */
export const lacksEvents = ({ events, total_events, max_events }: AlertStack): boolean =>
  events.length < Math.min(total_events, max_events);

/** Where the next page starts. The service no longer counts the alerts that the member has answered. */
export const offsetOf = ({ events }: AlertStack): number => events.filter((event) => !isRead(event)).length;

export function joined(stack: AlertStack, { events, total }: IdentityStack): AlertStack {
  const known = new Set(stack.events.map(({ eventId }) => eventId));
  const seen_to = stack.events.length - offsetOf(stack);
  return {
    ...stack,
    events: [...stack.events, ...events.filter(({ eventId }) => !known.has(eventId))],
    total_events: total + seen_to,
  };
}

export const withoutEvent = (stack: AlertStack, { eventId }: ListedAlert): AlertStack => ({
  ...stack,
  events: stack.events.filter((event) => event.eventId !== eventId),
  total_events: stack.total_events - 1,
});
