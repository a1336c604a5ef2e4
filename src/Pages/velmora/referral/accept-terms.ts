/*
 * Shows the agreement in a dialog and sends the member's consent to the server. Agreeing runs the
 * change, whose busy and problem signals drive the buttons and the message, and a result closes
 * the dialog with the updated programme. Disagreeing closes it with no value, which the page that
 * opened it takes as no change.
 */
import { Component } from '@angular/core';
import type { ReferralProgram } from '../../../../contract/settings.ts';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { pageParts } from '../../../shared/forms/page-parts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

/** The terms that members accept before they get their link. Returns the updated state of the programme. */
@Component({
  selector: 'accept-terms',
  imports: [pageParts],
  template: `
    <div class="qf-dialog">
      <h2>Please review and accept the terms of the Affiliate Agreement in order to get your referral link.</h2>
      <div class="text" tabindex="0" role="region" aria-label="Affiliate Agreement">
        <p>
          <b>What you get.</b> We pay you for everybody who joins Quillfin with your link and signs up for Premium.
          People who already have an account don't count. Each person counts once, and you can't refer yourself.
        </p>
        <p>
          <b>How you share.</b> Tell people that you earn from it. Don't send your link to people who don't know you,
          and promise nothing in our name.
        </p>
        <p><b>When we pay.</b> Each month, to the PayPal address in your settings.</p>
        <p><b>Ending it.</b> You and we can end this agreement at any time. What you have earned by then is yours.</p>
      </div>
      @if (problem(); as text) {
        <p class="qf-message bad" role="alert">{{ text }}</p>
      }
      <div class="actions">
        <button class="qf-button" type="button" [busy]="saving()" (click)="Agree()">I agree</button>
        <button class="qf-button quiet" type="button" [disabled]="saving()" (click)="Disagree()">I do not agree</button>
      </div>
    </div>
  `,
  styles: `
    .text {
      max-height: 40vh;
      margin-top: 16px;
      overflow: auto;
    }
    p {
      margin: 0 0 12px;
    }
    .actions {
      display: grid;
      gap: 8px;
      margin-top: 12px;
    }
  `,
})
export class AcceptTerms extends OverlayContent<object, ReferralProgram> {
  private readonly _terms = change({
    // There is nothing to fill in, so the first argument is ignored. The options in `once` are
    // passed on with the request.
    send: (_: null, once) => API.fetchV2({ action: 'affiliateprograms/AcceptTerms', ...once }),
    says: () => ['the agreement', 'was accepted'],
  });
  /**
   * While the request runs, this shows the first button as busy and disables the second, so that
   * declining can't overlap with accepting.
   */
  protected readonly saving = this._terms.busy;
  protected readonly problem = this._terms.problem;

  protected async Agree(): Promise<void> {
    const programme = await this._terms.run(null);
    // Without a result the dialog stays open, so that a message in `problem` can be read and the
    // button pressed again.
    if (programme) this.closeDialog?.(programme);
  }

  protected Disagree(): void {
    this.closeDialog?.();
  }
}
