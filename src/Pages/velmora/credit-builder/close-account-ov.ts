/*
 * Asks for confirmation before the credit account is closed and then says that it is done. A
 * positive balance comes first and allows only the way to the payment, so the closing request
 * can't be sent from there. Otherwise, a successful request switches the same dialog to its final
 * message, and a failed one leaves the question open. The result tells the opener what happened:
 * "payment", "closed", or nothing if the member kept the account.
 */
import { Component, signal } from '@angular/core';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { pageParts } from '../../../shared/forms/page-parts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { toNumber } from '../../../shared/util/numbers';

export interface CloseAccountData {
  /**
   * The balance as formatted text. It is shown as it is and also parsed to decide whether
   * something is owed.
   */
  currentBalanceStr: string;
  /**
   * Replaces the label of the main button, be it the one for paying or the one for confirming.
   * Unlike button_cancel, it is rendered as HTML.
   */
  button?: string;
  button_cancel?: string;
}

/** Closes the credit account if nothing is owed. Returns "payment" if the member wants to pay the balance first. */
@Component({
  selector: 'credit-builder-close-account',
  imports: [pageParts],
  template: `
    <div class="qf-dialog">
      @if (owes) {
        <h2>Please pay your balance first</h2>
        <p>
          You can close your Quillfin Credit Account once your balance of {{ data().currentBalanceStr }} is paid. A
          payment counts from the next day on.
        </p>
        <div class="qf-dialog-actions">
          <button class="qf-button" type="button" (click)="MakePayment()">
            <span [cleanHTML]="data().button ?? 'Make Payment'"></span>
          </button>
        </div>
      } @else if (closed()) {
        <h2>Your account is closed</h2>
        <p>Its statements stay here, under “Previous Accounts”.</p>
        <div class="qf-dialog-actions">
          <button class="qf-button" type="button" (click)="GotIt()">Got It</button>
        </div>
      } @else {
        <h2>Close your Quillfin Credit Account?</h2>
        <p>We will stop reporting it to TransUnion, and you can no longer use it in the e-store.</p>
        @if (closing.problem(); as text) {
          <field-message role="alert" [text]="text" />
        }
        <div class="qf-dialog-actions">
          <button class="qf-button" type="button" (click)="Close()">{{ data().button_cancel ?? 'Keep it' }}</button>
          <button class="qf-button red" type="button" [busy]="closing.busy()" (click)="Confirm()">
            <span [cleanHTML]="data().button ?? 'Confirm'"></span>
          </button>
        </div>
      }
    </div>
  `,
  styles: `
    p {
      margin: 12px 0 0;
      color: var(--qf-muted);
    }
  `,
})
export class CreditBuilderCloseAccount extends OverlayContent<CloseAccountData, 'payment' | 'closed'> {
  /**
   * Holds the busy state and the problem text that the template shows while the question is open.
   */
  protected readonly closing = change({
    send: (_: object, once) =>
      API.fetchV3({ method: 'POST', action: 'creditaccount/CloseAccount', events: false, ...once }),
    says: () => ['your Quillfin Credit Account', 'was closed'],
  });
  protected readonly closed = signal(false);

  /**
   * If the text contains no number, the comparison is false and the dialog asks for confirmation.
   */
  protected get owes(): boolean {
    return toNumber(this.data().currentBalanceStr) > 0;
  }

  protected MakePayment(): void {
    this.closeDialog?.('payment');
  }

  protected GotIt(): void {
    this.closeDialog?.('closed');
  }

  /**
   * Closes without a result, which an opener can tell apart from both named ones.
   */
  protected Close(): void {
    this.closeDialog?.();
  }

  protected async Confirm(): Promise<void> {
    // Without success, the dialog stays on the question, where the member can try again or keep
    // the account.
    if (!(await this.closing.run({}))) return;
    this.closed.set(true);
  }
}
