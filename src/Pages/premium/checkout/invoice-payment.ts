import { API, HttpFailure } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { Confirmation } from './payments';

/**
 * Pays an invoice and supports retries. If the last answer was lost, it first checks whether the invoice is still open.
 */
export class InvoicePayment {
  private _unsure = false;
  private readonly _confirmation = new Confirmation();

  async Pay(invoiceId: string, method: () => Promise<string>): Promise<void> {
    if (await this._confirmation.Resume()) return;
    if (this._unsure && !(await this._IsOpen(invoiceId))) return;
    const paymentMethodId = await method();
    this._unsure = true;
    try {
      const data = { action: 'pay-invoice', invoiceId, paymentMethodId } as const;
      const encryptprops = ['invoiceId', 'paymentMethodId'];
      const { clientSecret } = accepted(await API.fetch({ data, encryptprops, events: false }));
      this._unsure = false;
      if (clientSecret) await this._confirmation.Confirm(clientSecret);
    } catch (failure) {
      if (failure instanceof HttpFailure && failure.status === 200) this._unsure = false;
      throw failure;
    }
  }

  private async _IsOpen(invoiceId: string): Promise<boolean> {
    const options = { data: { invoiceId }, encryptprops: ['invoiceId'], retry: 2, events: false };
    const { invoice } = accepted(await API.fetchV2({ action: 'payments/GetInvoice', ...options }));
    return invoice !== null;
  }
}
