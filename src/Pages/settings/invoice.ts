/*
 * Loads the invoice named in the address together with the payment methods, and pays it with the
 * method that the payment form yields. InvoiceGuard fetches both for the page, which hands the
 * invoice id to InvoicePayment.
 */
import { Component, computed, input } from '@angular/core';
import type { Invoice, PaymentMethods } from '../../../contract/checkout.ts';
import { API } from '../../shared/api/api';
import { accepted } from '../../shared/data/data-module';
import { pageParts } from '../../shared/forms/page-parts';
import { type Address, pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { CheckoutPage } from '../premium/checkout/checkout-page';
import { InvoicePayment } from '../premium/checkout/invoice-payment';
import { notOnIPhones } from '../premium/checkout/not-on-iphones';
import { PaymentForm } from '../premium/checkout/payment-form';
import { Processing } from '../premium/checkout/processing';

interface InvoiceData {
  /** null if there is nothing to pay. */
  invoice: Invoice | null;
  methods: PaymentMethods;
}

class InvoiceGuard extends RouteGuard<InvoiceData> {
  override readonly own_account_only = true;

  async onEnter({ query }: Address): Promise<InvoiceData> {
    notOnIPhones('/settings/billing');
    // Without the parameter the service is asked about '', rather than the text 'undefined' that
    // String alone would give.
    const data = { invoiceId: String(query['invoice'] ?? '') };
    // Neither request needs the other's result, so they run side by side; if either fails, the
    // page gets no data.
    const [{ invoice }, methods] = await Promise.all([
      API.fetchV2({ action: 'payments/GetInvoice', data, encryptprops: ['invoiceId'], retry: 2 }).then(accepted),
      API.fetchV2({ action: 'payments/GetPaymentMethods', retry: 2 }).then(accepted),
    ]);
    return { invoice, methods };
  }
}

/** Pays for a plan after the bank has declined the regular payment. */
@Component({
  selector: 'invoice-page',
  imports: [pageParts, PaymentForm, Processing],
  templateUrl: 'invoice.html',
  styleUrl: '../premium/checkout/checkout.scss',
})
export class InvoicePage extends CheckoutPage {
  readonly data = input.required<InvoiceData>();
  protected readonly invoice = computed(() => this.data().invoice);
  private readonly _payment = new InvoicePayment();

  protected async _Pay(form: PaymentForm): Promise<void> {
    const invoice = this.invoice();
    // Without an invoice nothing is paid. The method comes as a function, so that Pay decides when
    // the form is asked for it.
    if (invoice) await this._payment.Pay(invoice.invoiceId, async () => (await form.Method()).id);
  }
}

export const RoutePageModule = pageRoutes(InvoicePage, InvoiceGuard);
