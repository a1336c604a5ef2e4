import type { AppEvents } from './events';

/** The older application has a bus of its own; only these events cross over. */
export const relayed = [
  '$app:logout',
  '$page:navigate',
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
  /** What the page at the next location reads, by the names under which it is filed. */
  | { type: 'routeData'; data: object }
  | { type: 'location'; data: string };

export type FromFrame =
  | { type: 'booted' | 'viewinitiated' | 'ngDialog.opened' | 'ngDialog.closed' | 'data-clear' }
  | { type: 'api-update'; data: 'tradeline' | 'profile' }
  | { type: 'event'; event: Relayed; data?: unknown };
