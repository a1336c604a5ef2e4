import { computed, Directive, inject, signal, viewChild } from '@angular/core';
import { ScrollerService } from '../../../shared/directives/scroller-service';
import { PaymentChoice } from './payment-choice';
import { paymentProblem } from './payments';

/** What everything has in common with which money moves: at most one payment at a time, and its outcome. */
@Directive()
export abstract class CheckoutPage {
  protected readonly submitting = signal(false);
  protected readonly is_upgraded = signal(false);
  protected readonly error_msg = signal('');
  protected readonly accepted_terms = signal(false);
  protected readonly terms_error_msg = signal('');

  private readonly _scroller = inject(ScrollerService);
  protected readonly _choice = viewChild(PaymentChoice);
  /** Without a choice, nothing has to be loaded. */
  protected readonly stripe_ready = computed(() => this._choice()?.stripe_ready() ?? true);

  /** Rejects when nothing was paid, or nobody knows. */
  protected abstract _Pay(): Promise<void>;

  protected async Submit(): Promise<void> {
    if (this.submitting() || !this.stripe_ready()) return;
    this.terms_error_msg.set(this.accepted_terms() ? '' : 'Please Agree to the Terms and Conditions.');
    if (this.terms_error_msg()) return;
    await this._Run(async () => {
      await this._Pay();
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

  protected TermsChanged(accepted: boolean): void {
    this.accepted_terms.set(accepted);
    if (accepted) this.terms_error_msg.set('');
  }

  protected ScrollToTop(): void {
    void this._scroller.scrollTo({ position: 0, timing: 0 });
  }
}
