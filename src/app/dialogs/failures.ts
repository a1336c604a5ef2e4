import { inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { type AppError, events } from '../../shared/core/events';
import { captureMessage } from '../../shared/core/report';

const blocked: AppError = {
  title: 'Oops! This IP address has been blocked due to suspicious activity.',
  generic: false,
  type: 'IP Blocked',
};

/** What the error dialog is to say: it hears from the start, and the dialog is loaded when there is something. */
@Service()
export class Failures {
  /** The one that shows, and the one that waits for it to be closed. */
  readonly open = signal<readonly AppError[]>([]);

  constructor() {
    const router = inject(Router);
    events.subscribe('$app:error', (error) => this.open.update((open) => [...open, error].slice(0, 2)));
    events.subscribe('$server:error', ({ status, rayid, sentrymsg = `Status ${status}`, nooverlay }) => {
      captureMessage(sentrymsg, { extra: { status, rayid } });
      // A page that can't be opened says so itself.
      if (nooverlay || router.currentNavigation()) return;
      events.emit('$app:error', { ...(status === 403 ? blocked : { type: 'Internal Error' }), rayid, hideX: true });
    });
  }
}
