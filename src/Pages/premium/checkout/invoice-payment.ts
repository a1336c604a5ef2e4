import { API } from '../../../shared/api/api';
import { ownId } from '../../../shared/api/own-id';
import { Confirmation } from './payments';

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
