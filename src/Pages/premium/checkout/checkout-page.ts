import { Directive, inject, signal, viewChild } from '@angular/core';
import { HttpFailure } from '../../../shared/api/api';
import { ScrollerService } from '../../../shared/directives/scroller-service';
import { Toast } from '../../../shared/overlay/toast';
import { stillHere } from '../../../shared/page/still-here';
import { PaymentForm } from './payment-form';
import { paymentProblem } from './payments';

/** The base of all pages that take payments. It allows one payment at a time and shows its outcome. */
@Directive()
export abstract class CheckoutPage {
  protected readonly submitting = signal(false);
  protected readonly is_upgraded = signal(false);
  protected readonly error_msg = signal('');

  private readonly _scroller = inject(ScrollerService);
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
    const problem = failure ? paymentProblem(failure) : '';
    if (!(await this._is_here())) return this._TellElsewhere(problem);
    this.error_msg.set(problem);
    if (problem) return;
    this.is_upgraded.set(true);
    this.ScrollToTop();
  }

  /** The member has left the page before the answer came. */
  private _TellElsewhere(problem: string): void {
    void this._toast.Show(problem ? `We couldn't complete your checkout. ${problem}` : 'Your checkout is complete.');
  }

  protected ScrollToTop(): void {
    void this._scroller.scrollTo({ position: 0, timing: 0 });
  }
}
