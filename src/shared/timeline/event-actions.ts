import type { TimelineEventRecord } from '../../../contract/report.ts';
import { isDisputed, isRead } from './event-texts';

export interface TimelineEventAction {
  name: string;
  /** What a tap does. Upper and lower case don't matter. */
  action: string;
  style: string;
  pressed?: boolean;
}

type Followup = 1 | 2 | 3;
type Main = 1 | 2;

/** The two possible answers to a new event. */
export function mainActionsOf(event: TimelineEventRecord): TimelineEventAction[] {
  if (isRead(event) || isDisputed(event)) return [];
  return ([1, 2] as const).flatMap((place: Main) => {
    const [name, action] = [event[`mainButton${place}Text`], event[`mainButton${place}Action`]];
    return name && action ? [{ name, action, style: place === 1 ? 'blue-brds' : 'grey-brds' }] : [];
  });
}

/**
 * The follow-up answers for an event that the member has reported as not accurate. Each has a fixed style, even if
 * another is missing.
 */
export function _ResolveUnrActions(event: TimelineEventRecord): TimelineEventAction[] {
  const is_working = event.resolution === 'WORKING_ON';
  const styles = is_working ? ['grey-brds', 'grey-brds', 'aqua'] : ['blue-brds', 'blue-brds', 'blue-brds'];
  return ([1, 2, 3] as const).flatMap((place: Followup) => {
    const [name, action] = [event[`finalQuestionButton${place}Text`], event[`finalQuestionButton${place}Action`]];
    if (!name || !action) return [];
    const pressed = is_working && action.toLowerCase() === 'still working on it';
    return [{ name, action, style: styles[place - 1] ?? '', pressed }];
  });
}

/**
 * The answers that show while the card is closed. "Not accurate" is left out, so that nobody taps it by accident.
 * Duplicates are left out too.
 */
export const topActions = (actions: readonly TimelineEventAction[]): TimelineEventAction[] =>
  actions.filter(
    ({ name }, i) => name.toLowerCase() !== 'not accurate' && actions.findIndex((other) => other.name === name) === i,
  );
