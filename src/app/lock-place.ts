import type { Type } from '@angular/core';

/**
 * What shows while `appState.locked()` holds. From that moment on the page is hidden, and so are all overlays: what the
 * lock screen asks stands in itself. Whoever sets the signal puts the loader of the lock screen here: `() => import('./lock/lock-screen').then((lock) => lock.LockScreen)`.
 */
export const loadLockScreen: () => Promise<Type<unknown> | null> = () => Promise.resolve(null);
