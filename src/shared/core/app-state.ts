import { signal } from '@angular/core';

/** Set by the phone's shell. While the app is in the background or locked, nobody is sent to the sign-in. */
export const appState = {
  in_background: signal(false),
  /** The page is hidden, and only the lock screen shows. */
  locked: signal(false),
  /** The address of the page that was set aside when the session ended; empty if there is none. */
  set_aside: signal(''),
  /** An account is being linked. A tap on a tab then restarts that tab's page. */
  linking: signal(false),
};
