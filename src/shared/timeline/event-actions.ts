import type { TimelineEventRecord } from '../../../contract/report.ts';
import { isDisputed, isRead } from './event-texts';

export interface TimelineEventAction {
  name: string;
  /** What a tap does; written in any case. */
  action: string;
  style: string;
  pressed?: boolean;
}

type Followup = 1 | 2 | 3;
type Main = 1 | 2;

/** The two answers to a new event. */
export function mainActionsOf(event: TimelineEventRecord): TimelineEventAction[] {
  if (isRead(event) || isDisputed(event)) return [];
  return ([1, 2] as const).flatMap((place: Main) => {
    const [name, action] = [event[`mainButton${place}Text`], event[`mainButton${place}Action`]];
    return name && action ? [{ name, action, style: place === 1 ? 'blue-brds' : 'grey-brds' }] : [];
  });
}

/** What may have come of an event that the member reported as not accurate. A place keeps its look when one is missing. */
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

/** While the card is folded, nobody says by accident that something is wrong; and each name stands there once. */
export const topActions = (actions: readonly TimelineEventAction[]): TimelineEventAction[] =>
  actions.filter(
    ({ name }, i) => name.toLowerCase() !== 'not accurate' && actions.findIndex((other) => other.name === name) === i,
  );
