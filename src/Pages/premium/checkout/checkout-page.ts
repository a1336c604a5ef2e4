import { Directive, inject, signal, viewChild } from '@angular/core';
import { HttpFailure } from '../../../shared/api/api';
import { isTemporary } from '../../../shared/http/failure';
import { ScrollerService } from '../../../shared/directives/scroller-service';
import { Toast } from '../../../shared/overlay/toast';
import { stillHere } from '../../../shared/page/still-here';
import { PaymentForm } from './payment-form';
import { paymentProblem } from './payments';

/** After this, nobody knows whether the member has paid. The next attempt on the same page asks the service first. */
const isUnsure = (failure: unknown): boolean => failure instanceof HttpFailure && isTemporary(failure);
const unsure = "We couldn't tell whether your payment was made.";

/** The base of all pages that take payments. It allows one payment at a time and shows its outcome. */
@Directive()
export abstract class CheckoutPage {
  protected readonly submitting = signal(false);
  protected readonly is_upgraded = signal(false);
  protected readonly error_msg = signal('');

  protected readonly _scroller = inject(ScrollerService);
  private readonly _toast = inject(Toast);
  private readonly _is_here = stillHere();
  protected readonly _form = viewChild(PaymentForm);

  /** Rejects if the payment failed, or if its outcome is unknown. */
  protected abstract _Pay(form: PaymentForm): Promise<void>;

  protected async Submit(): Promise<void> {
    const form = this._form();
    if (!form || this.submitting()) return;
    this.submitting.set(true);
    this.error_msg.set('');
    const failure = await this._Pay(form).then(
      () => null,
      (reason: unknown) => reason,
    );
    this.submitting.set(false);
    // The member signs in again, and comes back to this form.
    if (failure instanceof HttpFailure && failure.type === 'session') return;
    if (!(await this._is_here())) return this._TellElsewhere(failure);
    if (isUnsure(failure)) return this.error_msg.set(`${unsure} Please try again: you won't be charged twice.`);
    if (failure) return this.error_msg.set(paymentProblem(failure));
    this.is_upgraded.set(true);
    this.ScrollToTop();
  }

  /** The member has left the page before the answer came. */
  private _TellElsewhere(failure: unknown): void {
    const problem = isUnsure(failure)
      ? `${unsure} Please check your plan before you try again.`
      : `We couldn't complete your checkout. ${paymentProblem(failure)}`;
    void this._toast.Show(failure ? problem : 'Your checkout is complete.');
  }

  protected ScrollToTop(): void {
    void this._scroller.scrollTo({ position: 0, timing: 0 });
  }
}
