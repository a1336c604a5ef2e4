/*
 * Sends the requests that cancel or enable a scheduled payment, and keeps track of the one that is
 * running. Cancel asks for confirmation first, Enable doesn't, and both end in _Send, which holds
 * the payment's id in a signal for the duration of the request. The request itself goes through a
 * `change`, which deciphers the id just before sending it and passes refusals to tellRefused.
 */
import { signal } from '@angular/core';
import type { ScheduledPayment } from '../../../../contract/credit-builder.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { change } from '../../../shared/change/change';
import { events } from '../../../shared/core/events';
import type { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { ShowAuthorizationError } from './access';
import { CreditBuilderBillAdded } from './credit-builder-overlay';

/**
 * The id is optional here; without one, Cancel and Enable return false and send nothing.
 */
type Row = Pick<ScheduledPayment, 'amountStr' | 'effectiveDateStr'> & { schedPaymentPublicId?: string };

interface PaymentChange {
  action: 'creditaccount/CancelScheduledPayment' | 'creditaccount/EnableScheduledPayment';
  id: string;
}

/** Reports a refusal, and shows the service's message if there is one. */
export const tellRefused =
  (title: string) =>
  ({ data }: HttpFailure): true => {
    const { message, validationError } = data as { message?: string; validationError?: string };
    const content = message ?? validationError;
    // The overlay is turned off only if there is a text to show, because the second event then
    // displays it.
    events.emit('$server:error', { status: 200, data, nooverlay: !!content });
    if (content) events.emit('$app:error', { title, content, btnText: 'Got it', generic: false });
    return true;
  };

/** Decrypts a value. If that fails, the value is returned as it is. */
export async function deciphered(value: string): Promise<string> {
  try {
    // The import is inside the `try`, so a module that fails to load also leads to the unchanged
    // value. An empty result does too.
    const { Encryption } = await import('../../../shared/api/encryption');
    return Encryption.decrypt(value) || value;
  } catch {
    return value;
  }
}

/**
 * Cancels scheduled payments of the credit account, or enables them again, one at a time. Both methods return whether
 * that worked.
 */
export class PaymentActions {
  /** The id of the payment whose request is running. */
  readonly canceling_payment_id = signal<string | null>(null);

  private readonly _change = change({
    send: async ({ action, id }: PaymentChange, once) => {
      const data = { schedPaymentPublicId: await deciphered(id) };
      // The header turns off the general message for members who can't change this account.
      const options = { encryptprops: ['schedPaymentPublicId'], headers: { 'X-Read-Only': 'true' }, ...once };
      try {
        await API.fetchV3({ method: 'POST', action, data, ...options });
      } catch (failure) {
        if (failure instanceof HttpFailure && failure.data === 'noaccess') ShowAuthorizationError();
        // Thrown again so that the change still counts as failed after the message about access.
        throw failure;
      }
    },
    says: () => ['this payment', 'was changed'],
    reason: ({ data, message }) => (data as { validationError?: string } | undefined)?.validationError ?? message,
    refused: tellRefused('This payment was not changed'),
  });

  constructor(private readonly _confirmation: () => ngModalDialog) {}

  async Cancel({ schedPaymentPublicId: id, amountStr, effectiveDateStr }: Row): Promise<boolean> {
    // Refused while any payment's request is running, not just this one's.
    if (this.canceling_payment_id() || !id) return false;
    // A blank date drops the " on …" part of the question instead of leaving it dangling.
    const date = effectiveDateStr.trim();
    const confirmed = await this._confirmation().Ask(CreditBuilderBillAdded, {
      title: 'Payment Cancellation',
      content: `Are you sure you want to cancel your scheduled payment of ${amountStr}${date && ` on ${date}`}?`,
      button: 'Cancel',
      button_cancel: 'Keep it',
      is_confirm: true,
      cancel_blue_btn: true,
      reverse_buttons: true,
      suppress_loading: true,
    });
    return confirmed ? this._Send('creditaccount/CancelScheduledPayment', id) : false;
  }

  async Enable({ schedPaymentPublicId: id }: Row): Promise<boolean> {
    if (this.canceling_payment_id() || !id) return false;
    return this._Send('creditaccount/EnableScheduledPayment', id);
  }

  private async _Send(action: PaymentChange['action'], id: string): Promise<boolean> {
    // Checked again because another payment's request may have started while the dialog was open.
    if (this.canceling_payment_id()) return false;
    // Holds the id as the row has it, not the deciphered one, so that a list can compare it with
    // its rows.
    this.canceling_payment_id.set(id);
    const changed = await this._change.run({ action, id });
    this.canceling_payment_id.set(null);
    // `send` returns no value, so success is told apart from null and not by truthiness.
    return changed !== null;
  }
}
