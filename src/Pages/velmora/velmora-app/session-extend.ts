/*
 * Tells the member how many minutes are left and, if the session can still be extended, offers a
 * button that requests it. Success announces the renewed session and closes the dialog with true;
 * a failure shows a toast and leaves the dialog open for another try.
 */
import { Component, signal } from '@angular/core';
import { API } from '../../../shared/api/api';
import { events } from '../../../shared/core/events';
import { pageParts } from '../../../shared/forms/page-parts';
import { ngErrorToast } from '../../../shared/overlay/error-toast';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { counted } from '../../../shared/util/numbers';

export interface SessionEnd {
  /** The session can still be extended. */
  extend: boolean;
  /** In minutes. */
  left: number;
}

/** Warns before the session ends. Returns true if it was extended. */
@Component({
  selector: 'session-extend',
  imports: [ngErrorToast, pageParts],
  template: `
    <div class="qf-dialog">
      <p>
        For security purposes, your session will expire in {{ counted(data().left, 'minute') }}.<br />
        Apologies for the inconvenience!
      </p>
      @if (data().extend) {
        <div class="qf-dialog-actions">
          <button class="qf-button" type="button" [busy]="inprogress()" (click)="Extend()">Extend Session</button>
        </div>
        <error-toast [show]="apifail()" />
      }
    </div>
  `,
  styles: `
    p {
      margin: 0;
      padding-right: 40px;
    }
  `,
})
export class SessionExtend extends OverlayContent<SessionEnd, boolean> {
  protected readonly counted = counted;
  protected readonly inprogress = signal(false);
  protected readonly apifail = signal(false);

  protected async Extend(): Promise<void> {
    // A second tap during a request would otherwise send another one.
    if (this.inprogress()) return;
    try {
      const answer = await API.fetch({
        data: { action: 'session_extend' },
        before: () => this.inprogress.set(true),
        after: () => this.inprogress.set(false),
        events: false, // the error dialog would cover the toast
      });
      // An answer can carry an error without throwing, so this case needs its own check besides
      // the catch below. Neither path closes the dialog.
      if (answer.error) return this.ShowApiFail();
      events.emit('$api:renew-session');
      this.closeDialog?.(true);
    } catch {
      this.ShowApiFail();
    }
  }

  /** Shows the toast again after each failure. */
  protected ShowApiFail(): void {
    this.apifail.set(true);
    // Setting a signal to the value it already has notifies nobody. Going back to false makes the
    // next failure a change from false to true again.
    setTimeout(() => this.apifail.set(false), 10);
  }
}
