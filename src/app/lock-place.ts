import type { Injector, Type } from '@angular/core';
import { events } from '../shared/core/events';
import { captureException } from '../shared/core/report';

/**
 * Loads the screen that is shown while `appState.locked()` is true. The page behind it is hidden from that moment on.
 */
export const loadLockScreen = async (): Promise<Type<unknown>> => (await import('./lock/lock-screen')).LockScreen;

/** Lets a member who has just signed in choose how to open the app next time. */
export const listenForLockSetup = (injector: Injector): unknown =>
  events.subscribe('$native:lock-setup:open', (credentials) => {
    import('./lock/open-setup')
      .then(({ openLockSetup }) => openLockSetup(injector, credentials))
      .catch((failure: unknown) => {
        captureException(failure);
        events.emit('$native:lock-setup:done');
      });
  });
