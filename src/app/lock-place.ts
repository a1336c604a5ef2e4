import type { Injector, Type } from '@angular/core';
import { events } from '../shared/core/events';
import { captureException } from '../shared/core/report';

/** What shows while `appState.locked()` holds. The page behind is hidden from that moment on. */
export const loadLockScreen = async (): Promise<Type<unknown>> => (await import('./lock/lock-screen')).LockScreen;

/** Lets a member who has signed in choose how to open the app next time. */
export const listenForLockSetup = (injector: Injector): unknown =>
  events.subscribe('$native:lock-setup:open', (credentials) => {
    import('./lock/open-setup')
      .then(({ openLockSetup }) => openLockSetup(injector, credentials))
      .catch((failure: unknown) => {
        captureException(failure);
        events.emit('$native:lock-setup:done');
      });
  });
