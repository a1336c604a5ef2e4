/*
 * Combines the choice of how to pay with the terms and the button, and tells the parent when to
 * pay. A click goes through `Submit`, which emits `pay` only if the form is ready, no payment is
 * running and the terms are accepted. The parent can then call `Method` to get the card, and
 * reports back through `submitting` and `error_msg`.
 */
import { booleanAttribute, Component, computed, input, output, signal, viewChild } from '@angular/core';
import type { PaymentMethods } from '../../../../contract/checkout.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import type { PaymentFormKind } from './checkout-rules';
import { PaymentChoice } from './payment-choice';

/**
 * The last part of every checkout: the way to pay, the terms, any error, and the button. Its content appears below the
 * button.
 */
@Component({
  selector: 'payment-form',
  imports: [pageParts, PaymentChoice],
  template: `
    <payment-choice [methods]="methods()" [form]="form()" [amount]="amount()" [submitting]="submitting()" />
    <div>
      <ng-checkbox
        label-with-links
        [label]="terms()"
        [checked]="accepted_terms()"
        (checkedChange)="accepted_terms.set($event)"
      />
      @if (terms_error_msg(); as text) {
        <field-message role="alert" [text]="text" />
      }
    </div>
    @if (error_msg(); as text) {
      <field-message role="alert" [text]="text" />
    }
    <button class="qf-button" type="button" [disabled]="!ready()" [busy]="submitting()" (click)="Submit()">
      {{ label() }}
    </button>
    <ng-content />
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--qf-5);
    }
  `,
})
export class PaymentForm {
  readonly methods = input.required<PaymentMethods>();
  readonly form = input.required<PaymentFormKind>();
  /** In cents. */
  readonly amount = input.required<number>();
  readonly label = input.required<string>();
  /** The payment is repeated regularly. */
  readonly renews = input(false, { transform: booleanAttribute });
  readonly submitting = input.required<boolean>();
  readonly error_msg = input.required<string>();
  readonly pay = output();

  protected readonly accepted_terms = signal(false);
  private readonly _tried = signal(false);
  /**
   * Shown only after a first click on the button. It disappears when the box is ticked and returns
   * if the box is cleared again.
   */
  protected readonly terms_error_msg = computed(() =>
    this._tried() && !this.accepted_terms() ? 'Please Agree to the Terms and Conditions.' : '',
  );
  protected readonly terms = computed(
    () =>
      `I agree to the <a href="/settings/legal/terms" target="_blank">Terms and Conditions</a>${this.renews() ? ', and that my plan renews until I cancel it' : ''}.`,
  );

  private readonly _choice = viewChild.required(PaymentChoice);
  /**
   * The terms don't count here: the button stays enabled without them, so that a click can show
   * what is missing.
   */
  protected readonly ready = computed(() => this._choice().stripe_ready());

  protected Submit(): void {
    // `ready` doesn't cover a running payment, so a second click is stopped here.
    if (this.submitting() || !this.ready()) return;
    // Set before the terms are checked, because otherwise a click without them would show nothing.
    this._tried.set(true);
    if (this.accepted_terms()) this.pay.emit();
  }

  /** The card that the member pays with. */
  Method(secret?: () => Promise<string>): Promise<{ id: string; is_new: boolean }> {
    return this._choice().Method(secret);
  }
}
