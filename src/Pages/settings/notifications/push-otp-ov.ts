/*
 * Sends a notification to the member's phone and polls until the service says that the check is
 * complete, then closes the dialog with the result. The first one goes out when the dialog is
 * created, and `resend` repeats the same steps. `_uuid` names the current attempt: a newer id or
 * the end of the dialog stops an older polling loop.
 */
import { Component, DestroyRef, inject, signal } from '@angular/core';
import { API, HttpFailure } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { ResendButton } from '../../../shared/forms/code/resend-button';
import { pageParts } from '../../../shared/forms/page-parts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { wait } from '../../../shared/util/turns';

/**
 * The wait between one poll and the next.
 */
const pause = 5000;

/**
 * Checks whether the member's phone receives notifications by sending one that has to be tapped. Returns true if it
 * was.
 */
@Component({
  selector: 'push-otp-ov',
  imports: [pageParts, ResendButton],
  template: `
    <div class="qf-dialog">
      <h2>Check your phone</h2>
      <p role="status">
        @if (is_loading()) {
          We are sending a notification to your phone.
        } @else if (!error_message().length) {
          Tap the notification that we have sent to your phone. This page continues automatically.
        }
      </p>
      <div role="alert">
        @for (text of error_message(); track text) {
          <field-message [text]="text" />
        }
      </div>
      @if (first() !== null) {
        <resend-button caption="Send Again" what="notification" [sent]="first()" [send]="resend" />
      }
    </div>
  `,
})
export class PushOtpOv extends OverlayContent<null, boolean> {
  protected readonly is_loading = signal(false);
  protected readonly error_message = signal<readonly string[]>([]);
  /** Whether the first notification was sent, so that the member has to wait for another; null until we know. */
  protected readonly first = signal<boolean | null>(null);
  private readonly _destroy = inject(DestroyRef);
  /** The id of the latest notification. */
  private _uuid = '';

  constructor() {
    super();
    // Stays null while the first request runs, which keeps the resend button hidden until its
    // outcome is known.
    void this.initializePushVerification().then((sent) => this.first.set(sent));
  }

  /**
   * An arrow function, because the template hands it to the button as a value and it must keep its
   * `this`.
   */
  protected readonly resend = (): Promise<boolean> => this.initializePushVerification();

  private async initializePushVerification(): Promise<boolean> {
    this.is_loading.set(true);
    this.error_message.set([]);
    try {
      // An answer can report an error with texts for the member, which are shown as they are.
      // Otherwise polling starts without being awaited, so the loading text ends while the member
      // still has to tap.
      const answer = await API.fetchV2({ action: 'misc/InitializePushVerification', events: false, retry: 1 });
      if (answer.error && answer.displayMessages) this.error_message.set(answer.displayMessages);
      else void this._Poll(accepted(answer).uuid);
      return !answer.error;
    } catch (failure) {
      this._Tell(failure);
      return false;
    } finally {
      this.is_loading.set(false);
    }
  }

  private async _Poll(uuid: string): Promise<void> {
    this._uuid = uuid;
    // Compares with the id this loop was started with, so after a resend just the newest loop goes
    // on.
    const waits = (): boolean => uuid === this._uuid && !this._destroy.destroyed;
    try {
      while (waits()) {
        const data = { action: 'poll_push_verification_status', uuid } as const;
        const { isPollingComplete, isVerified = false } = accepted(await API.fetch({ data, events: false }));
        // Checked again because the dialog may have closed, or another notification may have been
        // sent, during the request. A late answer would otherwise close the dialog for the wrong
        // attempt.
        if (!waits()) return;
        // A missing `isVerified` counts as false, so the caller gets a definite answer.
        if (isPollingComplete) return this.closeDialog?.(isVerified);
        await wait(pause);
      }
    } catch (failure) {
      // A failure ends the polling; it is shown if this attempt is still the current one.
      if (waits()) this._Tell(failure);
    }
  }

  /**
   * Turns request failures into a message; anything else is thrown on, so programming errors
   * aren't hidden.
   */
  private _Tell(failure: unknown): void {
    if (!(failure instanceof HttpFailure)) throw failure;
    this.error_message.set([failure.message]);
  }
}
