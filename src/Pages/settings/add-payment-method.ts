/*
 * Loads the saved payment methods and the open invoice, if there is one, and then takes a new card
 * through the card and address forms. Without an invoice, submitting only stores the card; with
 * one, the same submit pays that invoice with it. Both ways run through `adding`, whose busy state
 * and problem text also drive the template. On success the member gets a toast and goes back to
 * the billing page, while thrown errors end up in `error_msg`.
 */
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import type { Invoice, PaymentMethods } from '../../../contract/checkout.ts';
import { API } from '../../shared/api/api';
import { change } from '../../shared/change/change';
import { accepted } from '../../shared/data/data-module';
import { formValue } from '../../shared/forms/form-value';
import { pageParts } from '../../shared/forms/page-parts';
import { Toast } from '../../shared/overlay/toast';
import { CurrentPage } from '../../shared/page/current-page';
import { pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { SettingsHead } from '../../shared/settings/settings-head';
import { BillingAddress } from '../premium/checkout/billing-address';
import { CardForm } from '../premium/checkout/card-form';
import { declinedText, InvoicePayment, openInvoice, saveText } from '../premium/checkout/invoice-payment';
import { notOnIPhones } from '../premium/checkout/not-on-iphones';
import { holderOf } from '../premium/checkout/payment-choice';
import { paymentProblem, setupSecret } from '../premium/checkout/payments';
import { Processing } from '../premium/checkout/processing';

interface CardData extends PaymentMethods {
  /** A declined payment that will be made with this card. */
  invoice: Invoice | null;
}

class DataGuard extends RouteGuard<CardData> {
  override readonly own_account_only = true;

  async onEnter(): Promise<CardData> {
    // Runs before the requests start, so nothing is fetched if this call throws.
    notOnIPhones('/settings/billing');
    // Both loads run side by side, and neither has a fallback here: if one fails, the page gets no
    // data.
    const [methods, invoice] = await Promise.all([
      API.fetchV2({ action: 'payments/GetPaymentMethods', retry: 2 }).then(accepted),
      openInvoice(),
    ]);
    return { ...methods, invoice };
  }
}

/** Saves a card. Nothing is charged, except for a payment that was declined. */
@Component({
  selector: 'settings-add-payment-method-page',
  imports: [BillingAddress, CardForm, pageParts, Processing, SettingsHead],
  template: `
    <settings-head title="Add Payment Method" to="Plan & Billing" address="/settings/billing" />
    <form class="qf-main" novalidate (submit)="$event.preventDefault(); Save()">
      @if (data().invoice; as invoice) {
        <div class="qf-banner warn">{{ declinedText(invoice) }}</div>
      }
      <div class="qf-card">
        <card-form kind="setup" [holder]="holder()" />
        <billing-address [contacts]="data().contacts" [submitting]="adding.busy()" [(contact)]="contact" />
      </div>
      @if (data().defaultPaymentMethodId && !data().invoice) {
        <ng-checkbox
          label="Pay my plan with this card"
          [checked]="as_primary()"
          (checkedChange)="as_primary.set($event)"
        />
      }
      @if (error_msg() || adding.problem(); as text) {
        <field-message role="alert" [text]="text" />
      }
      <button class="qf-button" type="submit" [disabled]="!ready()" [busy]="adding.busy()">
        {{ saveText(data().invoice) }}
      </button>
    </form>
    @if (adding.busy() && data().invoice) {
      <processing-payment />
    }
  `,
})
export class SettingsAddPaymentMethodPage extends VelmoraPage<CardData> {
  /**
   * The first contact is the starting point; with an empty list that is undefined. `holder` is
   * worked out again whenever this value changes, which keeps the name given to the card form in
   * step with the address form.
   */
  protected readonly contact = formValue(() => this.data().contacts[0]);
  protected readonly holder = computed(() => holderOf(this.contact()));
  protected readonly saveText = saveText;
  protected readonly declinedText = declinedText;
  /**
   * Stays false unless the checkbox is ticked, and that is only shown when there is a default
   * payment method and no invoice to pay.
   */
  protected readonly as_primary = signal(false);
  protected readonly error_msg = signal('');

  protected readonly adding = change({
    send: async (primary: boolean, once) => {
      // A function rather than a value: the setup secret is fetched and the card confirmed only
      // when this is called, either by `Pay` or while the data for `AddPaymentMethod` is put
      // together.
      const card = async (): Promise<string> => this._form().ConfirmSetup(await setupSecret());
      const { invoice } = this.data();
      // The card that pays is saved, and pays for the plan from then on.
      if (invoice) return this._payment.Pay(invoice.invoiceId, card);
      // `once` is spread last, so its keys win over equal ones set here.
      const options = { encryptprops: ['paymentMethodId'], retry: 2, ...once };
      // `card()` is awaited before `fetchV2` is called. If the confirmation fails, no request to
      // add the card goes out.
      await API.fetchV2({
        action: 'payments/AddPaymentMethod',
        data: { paymentMethodId: await card(), primary },
        ...options,
      });
    },
    says: () => (this.data().invoice ? ['your payment', 'was made'] : ['your card', 'was saved']),
  });

  private readonly _payment = new InvoicePayment();
  /**
   * A required query throws when it is read before the view exists, so it is only read inside
   * functions and `computed`.
   */
  private readonly _form = viewChild.required(CardForm);
  protected readonly ready = computed(() => this._form().stripe_form_ready());
  private readonly _page = inject(CurrentPage);
  private readonly _toast = inject(Toast);

  protected async Save(): Promise<void> {
    if (!this.ready()) return;
    this.error_msg.set('');
    // Read before the first await, so the toast matches the kind of submit that was started.
    const paid = this.data().invoice !== null;
    try {
      // A falsy result leaves the form open, without a toast. The template then shows
      // `adding.problem()` if that has a text.
      if (!(await this.adding.run(this.as_primary()))) return;
      void this._toast.Show(paid ? 'Paid' : 'Saved');
      this._page.BackTo('/settings/billing');
    } catch (failure) {
      this.error_msg.set(paymentProblem(failure));
    }
  }
}

export const RoutePageModule = pageRoutes(SettingsAddPaymentMethodPage, DataGuard);
