import { Component, computed, inject, linkedSignal, signal, viewChild } from '@angular/core';
import { MatButton } from '@angular/material/button';
import type { PaymentMethods } from '../../../contract/checkout.ts';
import { API } from '../../shared/api/api';
import { change } from '../../shared/change/change';
import { navigateTo } from '../../shared/core/navigate';
import { accepted } from '../../shared/data/data-module';
import { FieldMessage } from '../../shared/forms/field-message';
import { Checkbox } from '../../shared/forms/toggles/checkbox';
import { Toast } from '../../shared/overlay/toast';
import { pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { SettingsHead } from '../../shared/settings/settings-head';
import { BillingAddress } from '../premium/checkout/billing-address';
import { CardForm } from '../premium/checkout/card-form';
import { notOnIPhones } from '../premium/checkout/not-on-iphones';
import { holderOf } from '../premium/checkout/payment-choice';
import { paymentProblem, setupSecret } from '../premium/checkout/payments';

class DataGuard extends RouteGuard<PaymentMethods> {
  override readonly own_account_only = true;

  async onEnter(): Promise<PaymentMethods> {
    notOnIPhones('/settings/billing');
    return accepted(await API.fetchV2({ action: 'payments/GetPaymentMethods', retry: 2 }));
  }
}

/** Saves a card for future plans. Nothing is charged. */
@Component({
  selector: 'settings-add-payment-method-page',
  imports: [BillingAddress, CardForm, Checkbox, FieldMessage, MatButton, SettingsHead],
  template: `
    <settings-head title="Add Payment Method" to="Plan & Billing" address="/settings/billing" />
    <form class="qf-main" novalidate (submit)="$event.preventDefault(); Save()">
      <div class="qf-card">
        <card-form kind="setup" [holder]="holder()" />
        <billing-address [contacts]="data().contacts" [submitting]="adding.busy()" [(contact)]="contact" />
      </div>
      @if (data().defaultPaymentMethodId) {
        <ng-checkbox
          label="Pay my plan with this card"
          [checked]="as_primary()"
          (checkedChange)="as_primary.set($event)"
        />
      }
      @if (error_msg() || adding.problem(); as text) {
        <field-message role="alert" [text]="text" />
      }
      <button
        matButton="filled"
        type="submit"
        [disabled]="!ready()"
        [class.loadactive]="adding.busy()"
        [attr.aria-busy]="adding.busy()"
      >
        Save
      </button>
    </form>
  `,
})
export class SettingsAddPaymentMethodPage extends VelmoraPage<PaymentMethods> {
  protected readonly contact = linkedSignal(() => this.data().contacts[0]);
  protected readonly holder = computed(() => holderOf(this.contact()));
  protected readonly as_primary = signal(false);
  protected readonly error_msg = signal('');

  protected readonly adding = change({
    send: async (primary: boolean, once) => {
      const data = { paymentMethodId: await this._form().ConfirmSetup(await setupSecret()), primary };
      const options = { encryptprops: ['paymentMethodId'], retry: 2, ...once };
      return API.fetchV2({ action: 'payments/AddPaymentMethod', data, ...options });
    },
    says: () => ['your card', 'was saved'],
  });

  private readonly _form = viewChild.required(CardForm);
  protected readonly ready = computed(() => this._form().stripe_form_ready());
  private readonly _toast = inject(Toast);

  protected async Save(): Promise<void> {
    if (!this.ready()) return;
    this.error_msg.set('');
    try {
      if (!(await this.adding.run(this.as_primary()))) return;
      void this._toast.Show('Saved');
      navigateTo('/settings/billing', { method: 'replace' });
    } catch (failure) {
      this.error_msg.set(paymentProblem(failure));
    }
  }
}

export const RoutePageModule = pageRoutes(SettingsAddPaymentMethodPage, DataGuard);
