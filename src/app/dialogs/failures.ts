import { inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { type AppError, events, type ServerError } from '../../shared/core/events';
import { captureMessage } from '../../shared/core/report';
import type { Maintenance } from '../../shared/http/failure';
import { isUnknownVisit } from '../../shared/http/http-module';

function errorFor({ status, data }: ServerError): AppError {
  if (status === 403)
    return {
      title: 'Oops! This IP address has been blocked due to suspicious activity.',
      generic: false,
      type: 'IP Blocked',
    };
  if (status === 503) {
    const { title = 'Sorry! Be Right Back.', message } = (data ?? {}) as Partial<Maintenance>;
    const content = message ?? 'Sorry we are experiencing server issues please try again in few minutes.';
    return { title, content, btnText: 'Retry', retry: true };
  }
  if (isUnknownVisit({ status, data }))
    return {
      title: 'Oops, we encountered an error. Please retry.',
      generic: false,
      type: data === 'csrf' ? 'CSRF' : 'QFID Missing',
    };
  return { type: 'Internal Error' };
}

/** What the error dialog is to say: it hears from the start, and the dialog is loaded when there is something. */
@Service()
export class Failures {
  /** The one that shows, and the one that waits for it to be closed. */
  readonly open = signal<readonly AppError[]>([]);

  constructor() {
    const router = inject(Router);
    events.subscribe('$app:error', (error) => this.open.update((open) => [...open, error].slice(0, 2)));
    events.subscribe('$server:error', (failure) => {
      const { status, rayid, sentrymsg = `Status ${status}`, nooverlay } = failure;
      captureMessage(sentrymsg, { extra: { status, rayid } });
      // A page that can't be opened says so itself. What fails while a dialog is open would say the same once more.
      if (nooverlay || router.currentNavigation() || this.open().length) return;
      events.emit('$app:error', { ...errorFor(failure), rayid, hideX: true });
    });
  }
}
