import { ApplicationRef, createComponent, type Injector, inputBinding, outputBinding } from '@angular/core';
import { events } from '../../shared/core/events';
import { LockSetup } from './lock-setup';

/**
 * Opens the choice over whatever page the sign-in leads to. However it ends, "$native:lock-setup:done" is sent once.
 */
export function openLockSetup(injector: Injector, { email, password }: { email: string; password: string }): void {
  const app = injector.get(ApplicationRef);
  const setup = createComponent(LockSetup, {
    environmentInjector: app.injector,
    bindings: [
      inputBinding('email', () => email),
      inputBinding('password', () => password),
      outputBinding('done', () => {
        setup.destroy();
        events.emit('$native:lock-setup:done');
      }),
    ],
  });
  app.attachView(setup.hostView);
  document.body.append(setup.location.nativeElement as HTMLElement);
}
