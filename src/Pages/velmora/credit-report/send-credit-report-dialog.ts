/*
 * Asks whether to email the report as a PDF and sends the request when the member presses the
 * button. The busy and problem states of the change drive the button and the message. A refusal
 * listed in final sets emailBlock, which replaces the question and removes the button. Success
 * closes the dialog with true and shows a toast.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { API } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { pageParts } from '../../../shared/forms/page-parts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { Toast } from '../../../shared/overlay/toast';
import { isNativeApp } from '../../../shared/util/platform';

/** Refusals for which another attempt makes no sense. */
const final: Record<string, () => string> = {
  TOO_MANY_PDF_EMAILS_PER_MONTH: () =>
    'For security reasons, you are not allowed to use this feature more than 5 times per month.',
  // The text is built by a function, so isNativeApp is asked when the refusal arrives and not when
  // the module loads.
  INVALID_ENTITY: () =>
    `We're sorry, your report is too big to be sent via email. Please ${isNativeApp() ? 'log in using a web browser and ' : ''}use the "Print" button to download or print your report.`,
};

/** Emails a copy of the report to the member's own address. */
@Component({
  selector: 'send-credit-report-dialog',
  imports: [pageParts],
  template: `
    <div class="qf-dialog">
      <h2>Email Your Report</h2>
      <p aria-live="polite" [class.qf-bad]="message()">
        {{ message() || 'Would you like to receive a PDF copy of your credit report via email?' }}
      </p>
      @if (!emailBlock()) {
        <div class="qf-dialog-actions">
          <button
            class="qf-button"
            type="button"
            [busy]="sendingEmail()"
            [disabled]="sendingEmail()"
            (click)="sendEmail()"
          >
            {{ emailError() ? 'Retry' : 'Send' }}
          </button>
        </div>
      }
    </div>
  `,
  styles: `
    p {
      margin: 12px 0 0;
    }
  `,
})
export class SendCreditReportDialog extends OverlayContent<object, boolean> {
  private readonly _sending = change({
    send: (_: null, once) => API.fetch({ data: { action: 'pdf_credit_report_email' }, silent: true, ...once }),
    says: () => ['your credit report', 'was sent'],
    reason: () => 'Something went wrong, please retry',
    // The failure's message is the key into final: INVALID_ENTITY yields the text about the size
    // and returns true, while an unlisted message leaves the block empty and returns false. It may
    // use emailBlock, which is initialised further down, because it only runs after a request.
    refused: ({ message }) => {
      this.emailBlock.set(final[message]?.() ?? '');
      return this.emailBlock() !== '';
    },
  });
  protected readonly sendingEmail = this._sending.busy;
  protected readonly emailError = this._sending.problem;
  /** The reason why the report can't be sent at all. */
  protected readonly emailBlock = signal('');
  /**
   * The block comes first, so its text wins if both are set. With neither, the template falls back
   * to the question.
   */
  protected readonly message = computed(() => this.emailBlock() || this.emailError());

  private readonly _toast = inject(Toast);

  protected async sendEmail(): Promise<void> {
    // Without success the dialog stays open, so that the member can read the message.
    if (!(await this._sending.run(null))) return;
    this.closeDialog?.(true);
    void this._toast.Show('Your credit report is on its way to your inbox.');
  }
}
