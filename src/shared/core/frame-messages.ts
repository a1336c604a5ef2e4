import type { AppEvents } from './events';

/** The older application has an event bus of its own. Only these events pass from one to the other. */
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

/**
 * What the app tells the older application in its frame: the session, the address to show, and data that the app
 * already has.
 */
export type ToFrame =
  | {
      type: 'session';
      /** `account` is the shared account that the member is using. */
      data: { sess_id: string; pvt_id: string; qfid: string; qfencrypt: string; account: string | null };
    }
  /** Answers that the app already holds, by their keys, so that the frame doesn't request them again. */
  | { type: 'routeData'; data: Record<string, unknown> }
  | { type: 'location'; data: string };

declare global {
  interface Window {
    /**
     * In the older application's window: hides its open dialogs while the app sets their page aside. A message would come
     * too late, because the app then closes whatever is still open.
     */
    setPageAside?: () => void;
  }
}

export type FromFrame =
  | { type: 'booted' | 'viewinitiated' | 'ngDialog.opened' | 'ngDialog.closed' }
  /** Answers that a change has made stale, by their key: see `DataModule.Remove`. */
  | { type: 'data-clear'; data: string }
  /** A message for the member, who may be on a page of the app by now. */
  | { type: 'toast'; data: string }
  | { type: 'event'; event: Relayed; data?: unknown };
