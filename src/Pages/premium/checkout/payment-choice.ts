/*
 * Lets the member pick one way to pay and turns it into a card id. `chosen` holds the id of a
 * saved card, or null for something new, and `payment_method_selected` tells a new card from
 * Google Pay; the radios, the embedded form and `stripe_ready` follow from these two. Something
 * new shows the card form and the billing address, whose contact is passed to the form as the
 * holder. The parent waits for `stripe_ready`, then calls `Method` when it pays.
 */
import { Component, computed, input, signal, viewChild } from '@angular/core';
import google from '@phosphor-icons/core/regular/google-logo.svg';
import { type BillingDetails, isExpired, type PaymentMethods } from '../../../../contract/checkout.ts';
import { formValue } from '../../../shared/forms/form-value';
import { pageParts } from '../../../shared/forms/page-parts';
import { Radio } from '../../../shared/forms/toggles/radio';
import type { BillingAddress as Holder, PaymentKind } from '../../../shared/outside/interfaces';
import { today } from '../../../shared/util/dates';
import { BillingAddress } from './billing-address';
import { CardForm } from './card-form';
import { cardName, spokenCard } from './card-name';
import type { PaymentFormKind } from './checkout-rules';

/**
 * Renames the postal code for the payment processor and leaves out an empty second line. Without a
 * contact the result is undefined, and the card form then asks for the address itself.
 */
export const holderOf = (contact: BillingDetails | undefined): Holder | undefined =>
  contact && {
    name: contact.name,
    line1: contact.line1,
    ...(contact.line2 && { line2: contact.line2 }),
    city: contact.city,
    state: contact.state,
    postal_code: contact.postalCode,
  };

/** The choice of how to pay: a saved card, Google Pay, or a new card. */
@Component({
  selector: 'payment-choice',
  imports: [BillingAddress, CardForm, pageParts, Radio],
  template: `
    <fieldset class="qf-card" [disabled]="submitting()">
      <legend class="cdk-visually-hidden">Pay with</legend>
      <div class="qf-card-head">
        <h2 aria-hidden="true">Pay with</h2>
      </div>
      @for (card of methods().methods; track card.payment_method_id) {
        <ng-radio
          name="selected_payment_method"
          [value]="card.payment_method_id"
          [label]="cardName(card) + (isExpired(card, today) ? ' (expired)' : '')"
          [arialabel]="spokenCard(card) + (isExpired(card, today) ? ', expired' : '')"
          [selected]="selectedPaymentMethodId()"
          (selectedChange)="chosen.set($event)"
        />
      }
      @if (form() === 'payment' || form() === 'setup') {
        <ng-radio
          name="selected_payment_method"
          value="google_pay"
          arialabel="Google Pay"
          [selected]="new_kind()"
          (selectedChange)="changePaymentMethod('google_pay')"
        >
          <qf-icon [src]="google" />
          Google Pay
        </ng-radio>
      }
      @if (form() !== 'none') {
        <ng-radio
          name="selected_payment_method"
          value="card"
          label="Add new credit card or debit card"
          [selected]="new_kind()"
          (selectedChange)="changePaymentMethod('card')"
        />
      }
      @if (new_kind()) {
        <div class="new">
          <card-form
            [kind]="form() === 'setup' ? 'setup' : 'payment'"
            [amount]="amount()"
            [first]="payment_method_selected()"
            [only_cards]="form() === 'card'"
            [holder]="holder()"
          />
          <billing-address [contacts]="methods().contacts" [submitting]="submitting()" [(contact)]="contact" />
        </div>
      }
    </fieldset>
  `,
  styles: `
    fieldset {
      min-width: 0;
      margin: 0;
      border: 0;
    }
    .new {
      display: grid;
      gap: var(--qf-4);
      margin-top: var(--qf-3);
    }
  `,
})
export class PaymentChoice {
  readonly methods = input.required<PaymentMethods>();
  readonly form = input.required<PaymentFormKind>();
  /** In cents. */
  readonly amount = input(0);
  readonly submitting = input(false);

  protected readonly google = google;
  protected readonly today = today();
  protected readonly isExpired = isExpired;
  protected readonly cardName = cardName;
  protected readonly spokenCard = spokenCard;

  /** The card to pay with until the member chooses. */
  private readonly _usual = computed(() => {
    const { methods, defaultPaymentMethodId } = this.methods();
    // Expired cards drop out here, so one isn't preselected even if it is the default: with an
    // expired default "a" and valid cards "b" and "c", "b" is used. If no valid card is left, the
    // result is null, which opens the form for a new one.
    const ids = methods.flatMap((card) => (isExpired(card, this.today) ? [] : card.payment_method_id));
    return ids.find((id) => id === defaultPaymentMethodId) ?? ids[0] ?? null;
  });
  protected readonly chosen = formValue(this._usual);
  /** The id of the card to pay with; null for a new card or Google Pay. A card that was removed can't pay. */
  protected readonly selectedPaymentMethodId = computed(() => {
    const chosen = this.chosen();
    const is_known = this.methods().methods.some(({ payment_method_id }) => payment_method_id === chosen);
    // Null is a choice of its own, a new card or Google Pay, and has to stay. Only the id of a
    // card that is no longer in the list falls back to the usual one.
    return chosen === null || is_known ? chosen : this._usual();
  });
  protected readonly payment_method_selected = signal<PaymentKind>('card');
  /**
   * Null while a saved card is chosen, which hides the card form and leaves both radios for
   * something new unselected.
   */
  protected readonly new_kind = computed(() =>
    this.selectedPaymentMethodId() === null ? this.payment_method_selected() : null,
  );
  protected readonly contact = formValue(() => this.methods().contacts[0]);
  protected readonly holder = computed(() => holderOf(this.contact()));

  private readonly _form = viewChild(CardForm);
  /**
   * A saved card needs no form, so it is ready at once. Something new waits until the form exists
   * and has reported that it is loaded.
   */
  readonly stripe_ready = computed(() => !this.new_kind() || this._form()?.stripe_form_ready() === true);

  protected changePaymentMethod(kind: PaymentKind): void {
    this.payment_method_selected.set(kind);
    // Null gives up the saved card, which makes `new_kind` show the form.
    this.chosen.set(null);
  }

  /**
   * The card to pay with. A new card is first registered with the payment processor. If `secret` is given, the
   * processor also saves it.
   */
  async Method(secret?: () => Promise<string>): Promise<{ id: string; is_new: boolean }> {
    const saved = this.selectedPaymentMethodId();
    if (saved) return { id: saved, is_new: false };
    const form = this._form();
    if (!form) throw new Error('There is no card form');
    // The secret is requested only at this point, so paying with a saved card doesn't ask for one.
    return { id: secret ? await form.ConfirmSetup(await secret()) : await form.CreateMethod(), is_new: true };
  }
}
