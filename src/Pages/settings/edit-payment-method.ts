/*
 * Lets a member change the expiry date and billing address of one saved card, make it the default,
 * or remove it. DataGuard loads the card named in the address, along with an open invoice if there
 * is one. Saving goes from UpdatePaymentMethod to the card draft, whose send takes up to three
 * steps: update the card, set it as default, pay the invoice. Removal goes through its own change
 * object after a confirmation. Both paths end in _GoToBilling once they succeed.
 */
import { Component, computed, inject, signal } from '@angular/core';
import type { Calls } from '../../../contract/calls.ts';
import type { Invoice, SavedCard } from '../../../contract/checkout.ts';
import { API, type HttpFailure } from '../../shared/api/api';
import { change } from '../../shared/change/change';
import { draft } from '../../shared/change/draft';
import { accepted } from '../../shared/data/data-module';
import { pageParts } from '../../shared/forms/page-parts';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { Toast } from '../../shared/overlay/toast';
import { CurrentPage } from '../../shared/page/current-page';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { SettingsHead } from '../../shared/settings/settings-head';
import { today } from '../../shared/util/dates';
import { changedFields } from '../../shared/util/diff';
import { type CardDetails, checkDetails, detailsOf, parseExpiry, texts } from '../premium/checkout/card-details';
import { cardName } from '../premium/checkout/card-name';
import { declinedText, InvoicePayment, openInvoice, saveText } from '../premium/checkout/invoice-payment';
import { notOnIPhones } from '../premium/checkout/not-on-iphones';
import { paymentProblem } from '../premium/checkout/payments';
import { Processing } from '../premium/checkout/processing';
import { confirmChange } from '../premium/confirm-change';

interface CardData {
  paymentMethod: SavedCard;
  is_default: boolean;
  /** A card pays for the member's plan. */
  has_default: boolean;
  /** A declined payment that will be made with this card. */
  invoice: Invoice | null;
}

class DataGuard extends RouteGuard<CardData> {
  override readonly own_account_only = true;

  async onEnter({ params }: Address): Promise<CardData> {
    notOnIPhones('/settings/billing');
    const id = String(params['id']);
    const [{ methods, defaultPaymentMethodId }, invoice] = await Promise.all([
      API.fetchV2({ action: 'payments/GetPaymentMethods', retry: 2 }).then(accepted),
      openInvoice(),
    ]);
    // An id that matches none of the member's cards, such as that of a card removed earlier, leads
    // back to billing.
    const paymentMethod = methods.find(({ payment_method_id }) => payment_method_id === id);
    return {
      paymentMethod: paymentMethod ?? redirectTo('settings/billing'),
      is_default: id === defaultPaymentMethodId,
      has_default: defaultPaymentMethodId !== null,
      invoice,
    };
  }
}

/** The message for the field that the service refuses, if it names one. */
function wrongField({ data }: HttpFailure): Partial<typeof texts> {
  const { field, messages } = (data ?? {}) as Partial<Calls['payments/UpdatePaymentMethod']['refused']>;
  // A refusal with this code is shown at line1, even if the service names another field. With
  // neither the code nor a field, the result is {}.
  const name = messages?.includes('SMARTY_STREETS_VALIDATION_ERROR') ? 'line1' : field;
  return name ? { [name]: texts[name] } : {};
}

/** A saved card: its expiry date, its billing address, and whether it pays for the plan. */
@Component({
  selector: 'settings-edit-payment-method-page',
  imports: [pageParts, Processing, SettingsHead],
  templateUrl: 'edit-payment-method.html',
  styles: `
    .two {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: 12px;
    }
    p {
      margin: 0 4px;
    }
  `,
})
export class SettingsEditPaymentMethodPage extends VelmoraPage<CardData> {
  protected readonly name = computed(() => cardName(this.data().paymentMethod));
  protected readonly saveText = saveText;
  protected readonly declinedText = declinedText;
  protected readonly error_msg = signal('');
  /** Saves the card and, if a payment was declined, pays with it. */
  protected readonly card = draft({
    start: (): CardDetails & { as_primary: boolean } => ({
      ...detailsOf(this.data().paymentMethod),
      as_primary: false,
    }),
    check: (details) => checkDetails(details, today()),
    send: async ({ as_primary, ...now }, once): Promise<void> => {
      const { paymentMethod, invoice } = this.data();
      const paymentMethodId = paymentMethod.payment_method_id;
      // An expiry date that wasn't changed is absent from the difference, so it reaches
      // parseExpiry as ''. as_primary was split off above because it isn't a card detail but
      // decides whether the second request is made.
      const { expDate = '', ...details } = changedFields<CardDetails>(this.card.before(), now);
      const data = { paymentMethodId, ...parseExpiry(expDate), ...details };
      const options = { encryptprops: ['paymentMethodId'], ...once };
      // The steps run one after another, and a failure skips the rest without undoing what came
      // before: if setting the default fails, the card stays updated but the invoice isn't paid.
      // The payment must come last, since it uses the card as just saved.
      await API.fetchV2({ action: 'payments/UpdatePaymentMethod', data, ...options });
      if (as_primary) await API.fetch({ data: { action: 'set-default-payment-method', paymentMethodId }, ...options });
      if (invoice) await this._payment.Pay(invoice.invoiceId, () => Promise.resolve(paymentMethodId));
    },
    says: () => (this.data().invoice ? ['your payment', 'was made'] : ['your card', 'was saved']),
    // The first field message wins; when wrongField gives {}, the first value is undefined and the
    // service's own message is used.
    reason: (refusal) => Object.values(wrongField(refusal))[0] ?? refusal.message,
    refused: wrongField,
  });
  protected readonly removal = change({
    send: (paymentMethodId: string, once) => {
      const data = { action: 'remove-payment-method', paymentMethodId } as const;
      return API.fetch({ data, encryptprops: ['paymentMethodId'], ...once });
    },
    says: () => ['your card', 'was removed'],
  });

  private readonly _payment = new InvoicePayment();
  private readonly _page = inject(CurrentPage);
  private readonly _toast = inject(Toast);
  private readonly _dialog = dialogHost();

  protected async UpdatePaymentMethod(): Promise<void> {
    this.error_msg.set('');
    this.removal.clear();
    try {
      const { invoice } = this.data();
      // A falsy result keeps the member on the page, while a thrown failure is put into error_msg
      // below. The invoice was read before sending, so the word shown fits what was sent even if
      // the data changes meanwhile.
      if (await this.card.send()) this._GoToBilling(invoice ? 'Paid' : 'Saved');
    } catch (failure) {
      this.error_msg.set(paymentProblem(failure));
    }
  }

  protected async RemovePaymentMethod(): Promise<void> {
    // A card isn't removed while a save, which may be paying with it, is still under way.
    if (this.card.busy()) return;
    if (!(await confirmChange(this._dialog, 'Are you sure you want to remove this payment method?'))) return;
    if (!(await this.removal.run(this.data().paymentMethod.payment_method_id))) return;
    // The edits are dropped only now, so declining the confirmation or a failed removal keeps
    // them.
    this.card.reset();
    this._GoToBilling('Removed');
  }

  private _GoToBilling(done: string): void {
    void this._toast.Show(done);
    this._page.BackTo('/settings/billing');
  }
}

export const RoutePageModule = pageRoutes(SettingsEditPaymentMethodPage, DataGuard);
