/*
 * Asks whether a member still wants to apply when the lender may require a bank login, and reports
 * the choice as a $cardBankCred event with the issuer. Yes reports at once and closes with true.
 * No first has the lender's offers dismissed on the server and then replaces the question with a
 * thank-you. The refusal is reported when the component is destroyed, so it doesn't matter how the
 * overlay gets closed.
 */
import { Component, DestroyRef, inject, signal } from '@angular/core';
import { API } from '../api/api';
import { change } from '../change/change';
import { events } from '../core/events';
import { TouchGestures } from '../directives/touch-gestures';
import { pageParts } from '../forms/page-parts';
import { OverlayContent } from '../overlay/overlay-content';
import { mayEdit } from '../session/user-session';

export interface Applying {
  cardId: string;
  issuer: string;
  /** The address where members apply. */
  address: string;
}

/** Some lenders require applicants to sign in to their bank. Returns true if the member agrees. */
@Component({
  selector: 'credentials-needed',
  imports: [pageParts, TouchGestures],
  template: `
    <div class="qf-dialog">
      @if (declined()) {
        <h2 role="status">Thank you, we will not show offers from this lender in the near future.</h2>
        <div class="qf-dialog-actions">
          <button class="qf-button" type="button" (click)="DeniedClose()">Ok</button>
        </div>
      } @else {
        <h2>Do you still want to apply for this credit card (on the issuer's website)?</h2>
        <p>
          When filling out certain lenders' applications, you will be asked to log in to your bank account in order to
          proceed. This enables lenders to better evaluate your spending and income.
        </p>
        @if (refusal.problem(); as text) {
          <p class="qf-message bad" role="alert">{{ text }}</p>
        }
        <div class="qf-dialog-actions">
          <button class="qf-button grey-dark" type="button" [busy]="refusal.busy()" (click)="Decline()">No</button>
          <a class="qf-button" target="_blank" zing-url [href]="data().address" (click)="Agree()">Yes</a>
        </div>
      }
    </div>
  `,
  styles: `
    p {
      margin: 12px 0 0;
    }
    a {
      text-decoration: none;
    }
  `,
})
export class CredentialsNeeded extends OverlayContent<Applying, boolean> {
  /**
   * Set only after the server has accepted the refusal. It switches the template and decides
   * whether closing reports anything.
   */
  protected readonly declined = signal(false);
  protected readonly refusal = change({
    send: (cardId: string, once) =>
      API.fetch({ data: { action: 'dismiss-card-offer', cardId, lender: true }, silent: true, ...once }),
    says: () => [`${this.data().issuer}’s offers`, 'were removed'],
  });
  private readonly _destroyed = inject(DestroyRef);

  constructor() {
    super();
    // Announced only when the overlay closes. The page then removes this issuer's cards, and one of them contains the
    // overlay.
    this._destroyed.onDestroy(() => this.declined() && this._TellDeclined());
  }

  /** The browser follows the link itself. */
  protected Agree(): void {
    events.emit('$cardBankCred', true, this.data().issuer);
    this.closeDialog?.(true);
  }

  protected async Decline(): Promise<void> {
    // For someone who may not edit, No just closes the overlay: nothing is sent and no event
    // follows.
    if (!mayEdit()) return this.closeDialog?.(false);
    // If the request fails, the question stays open, so the member can try again or go on to
    // apply.
    if (!(await this.refusal.run(this.data().cardId))) return;
    this.declined.set(true);
    // The overlay may have been closed during the request. The destroy callback then ran while
    // declined was still false and reported nothing, so the event is sent here.
    if (this._destroyed.destroyed) this._TellDeclined();
  }

  protected DeniedClose(): void {
    this.closeDialog?.(false);
  }

  private _TellDeclined(): void {
    events.emit('$cardBankCred', false, this.data().issuer);
  }
}
