import type { Invoice } from '../../../../contract/checkout.ts';
import { API } from '../../../shared/api/api';
import { ownId } from '../../../shared/api/own-id';
import { accepted } from '../../../shared/data/data-module';
import { formatMoney } from '../../../shared/util/money';
import { Confirmation } from './payments';

/** The invoice of a declined payment, which the next card that is saved pays; null if there is none. */
export const openInvoice = async (): Promise<Invoice | null> =>
  accepted(await API.fetchV2({ action: 'payments/GetInvoice', data: { invoiceId: '' }, retry: 2 })).invoice;

export const saveText = (invoice: Invoice | null): string =>
  invoice ? `Save and Pay ${formatMoney(invoice.amountInCents)}` : 'Save';

export const declinedText = ({ dueDate }: Invoice): string =>
  `Your payment of ${dueDate} was declined. We’ll try it again with this card.`;

/** Pays one invoice, with any number of attempts. The service charges the member only once. */
export class InvoicePayment {
  private _request = { payment: '', id: '' };
  private readonly _confirmation = new Confirmation();

  async Pay(invoiceId: string, method: () => Promise<string>): Promise<void> {
    if (await this._confirmation.Resume()) return;
    const paymentMethodId = await method();
    // After a lost answer, the same payment is the same request.
    const payment = `${invoiceId} ${paymentMethodId}`;
    if (payment !== this._request.payment) this._request = { payment, id: crypto.randomUUID() };
    const data = { action: 'pay-invoice', invoiceId, paymentMethodId } as const;
    const options = { encryptprops: ['invoiceId', 'paymentMethodId'], retry: 2, events: false };
    const { clientSecret } = await API.fetch({ data, ...options, ...ownId(this._request.id) });
    if (clientSecret) await this._confirmation.Confirm(clientSecret);
  }
}
