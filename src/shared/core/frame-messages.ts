import type { AppEvents } from './events';

/** The older application has a bus of its own; only these events cross over. */
export const relayed = [
  '$app:logout',
  '$page:navigate',
  '$page:navigate:error',
  '$page:dataclear',
  '$api:invalid-session',
  '$api:in-session',
  '$api:customFail',
  '$app:error',
  '$server:error',
] as const satisfies (keyof AppEvents)[];
export type Relayed = (typeof relayed)[number];

/** What the app tells the older application in its frame. It is asked for nothing else than where to go and who asks. */
export type ToFrame =
  | { type: 'session'; data: { sess_id: string; pvt_id: string; qfid: string; qfencrypt: string } }
  /** The answers that the app holds, by their keys: what is among them isn't asked for again. */
  | { type: 'routeData'; data: Record<string, unknown> }
  | { type: 'location'; data: string };

export type FromFrame =
  | { type: 'booted' | 'viewinitiated' | 'ngDialog.opened' | 'ngDialog.closed' }
  /** Answers that a change has made stale, by their key: see `DataModule.Remove`. */
  | { type: 'data-clear'; data: string }
  | { type: 'event'; event: Relayed; data?: unknown };
