import { Directive, inject, signal, viewChild } from '@angular/core';
import { ScrollerService } from '../../../shared/directives/scroller-service';
import { PaymentForm } from './payment-form';
import { paymentProblem } from './payments';

/** The base of all pages that take payments. It allows one payment at a time and shows its outcome. */
@Directive()
export abstract class CheckoutPage {
  protected readonly submitting = signal(false);
  protected readonly is_upgraded = signal(false);
  protected readonly error_msg = signal('');

  private readonly _scroller = inject(ScrollerService);
  protected readonly _form = viewChild(PaymentForm);

  /** Rejects if the payment failed, or if its outcome is unknown. */
  protected abstract _Pay(form: PaymentForm): Promise<void>;

  protected async Submit(): Promise<void> {
    const form = this._form();
    if (!form) return;
    await this._Run(async () => {
      await this._Pay(form);
      this.is_upgraded.set(true);
      this.ScrollToTop();
    });
  }

  protected async _Run(change: () => Promise<void>): Promise<void> {
    if (this.submitting()) return;
    this.submitting.set(true);
    this.error_msg.set('');
    try {
      await change();
    } catch (failure) {
      this.error_msg.set(paymentProblem(failure));
    } finally {
      this.submitting.set(false);
    }
  }

  protected ScrollToTop(): void {
    void this._scroller.scrollTo({ position: 0, timing: 0 });
  }
}
