import type { Type } from '@angular/core';

/**
 * What shows while `appState.locked()` holds. The page behind is hidden from that moment on, so whoever sets it puts the
 * loader of the lock screen here: `() => import('./lock/lock-screen').then((lock) => lock.LockScreen)`.
 */
export const loadLockScreen: () => Promise<Type<unknown> | null> = () => Promise.resolve(null);
