import { signal } from '@angular/core';

/** Set by the phone's shell. While it is away or locked, nobody is sent to the sign-in. */
export const appState = {
  in_background: signal(false),
  /** Nothing of the page shows, only what the root has in the lock screen's place. */
  locked: signal(false),
  /** An account is being linked: a tab then starts its page anew. */
  linking: signal(false),
};
