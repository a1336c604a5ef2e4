import { inject, Service, signal } from '@angular/core';
import { Router } from '@angular/router';
import { type AppError, events, type ServerError } from '../../shared/core/events';
import { captureMessage } from '../../shared/core/report';
import { shownOutcome } from '../../shared/page/shown-outcome';

/**
 * Collects the errors that the member has to see. It listens from the start; the dialog is loaded with the first error.
 */
@Service()
export class Failures {
  /** The error that is shown, and the one that waits until the first is closed. */
  readonly open = signal<readonly AppError[]>([]);

  private readonly _router = inject(Router);

  constructor() {
    events.subscribe('$app:error', (error) => this.open.update((open) => [...open, error].slice(0, 2)));
    events.subscribe('$server:error', (failure) => void this._Tell(failure));
  }

  private async _Tell(failure: ServerError): Promise<void> {
    const { status, rayid, sentrymsg = `Status ${status}`, nooverlay } = failure;
    captureMessage(sentrymsg, { extra: { status, rayid } });
    if (nooverlay || this._IsOnPage()) return;
    const { errorFor } = await import('./error-for');
    // Errors that arrive while a dialog is open would only repeat what it says.
    if (!this.open().length) events.emit('$app:error', { ...errorFor(failure), rayid, hideX: true });
  }

  /** A page that can't be opened shows its own message, and several of its requests may fail one after another. */
  private _IsOnPage(): boolean {
    return !!this._router.currentNavigation() || 'failed' in (shownOutcome(this._router) ?? {});
  }
}
