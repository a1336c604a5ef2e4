import { inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { type AppError, events, type ServerError } from '../../shared/core/events';
import { captureMessage } from '../../shared/core/report';

/** What the error dialog is to say: it hears from the start, and the dialog is loaded when there is something. */
@Service()
export class Failures {
  /** The one that shows, and the one that waits for it to be closed. */
  readonly open = signal<readonly AppError[]>([]);

  private readonly _router = inject(Router);

  constructor() {
    events.subscribe('$app:error', (error) => this.open.update((open) => [...open, error].slice(0, 2)));
    events.subscribe('$server:error', (failure) => void this._Tell(failure));
  }

  private async _Tell(failure: ServerError): Promise<void> {
    const { status, rayid, sentrymsg = `Status ${status}`, nooverlay } = failure;
    captureMessage(sentrymsg, { extra: { status, rayid } });
    // A page that can't be opened says so itself.
    if (nooverlay || this._router.currentNavigation()) return;
    const { errorFor } = await import('./error-for');
    // What fails while a dialog is open would say the same once more.
    if (!this.open().length) events.emit('$app:error', { ...errorFor(failure), rayid, hideX: true });
  }
}
