import type { OrderRequest } from '../../../../contract/checkout.ts';
import type { Reply } from '../../../../contract/calls.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { openCards } from '../../../shared/outside/cards';
import type { CardResult } from '../../../shared/outside/interfaces';
import { hasSession, isFullUser } from '../../../shared/session/user-session';

/** The processor said no. Its message is for the member. */
export class CardRefused extends Error {}

export function cardId(result: CardResult): string {
  if (result.error) throw new CardRefused(result.error.message || 'Payment with this card failed, please try again!');
  return result.id;
}

/** The trial waits for an account that syncs. */
export class SyncMissing extends Error {
  override readonly message = 'Your free trial begins once you have synced an account. Nothing was charged.';
}

/** What a failed payment says. Anything else is a fault of ours, and goes on. */
export function paymentProblem(failure: unknown): string {
  if (failure instanceof HttpFailure || failure instanceof CardRefused || failure instanceof SyncMissing)
    return failure.message;
  throw failure;
}

/** Who has no report is known less well: the bank is asked to confirm whatever the card. */
const secured = (): Partial<OrderRequest> =>
  hasSession() && !isFullUser() ? { request3DSecure: 'any', request3DSecurePlainText: 'any' } : {};

export const CreateOrderWithPaymentMethod = (
  priceNickname: string,
  paymentMethodId: string,
  skipGroupCheck: boolean,
  requestId: string,
): Promise<Reply<'POST payments/CreateOrderWithPaymentMethod'>> =>
  API.fetchV3({
    method: 'POST',
    action: 'payments/CreateOrderWithPaymentMethod',
    data: { requestId, priceNickname, paymentMethodId, skipGroupCheck, ...secured() },
    encryptprops: ['priceNickname', 'paymentMethodId', 'request3DSecure'],
    retry: 2,
    events: false,
  });

/** A card of this checkout comes before one that is kept. */
export const ConfirmTrialPaymentIntent = (
  priceNickname: string,
  stripeSetupIntentPaymentMethodId: string | null,
  paymentMethodId: string | null,
  skipGroupCheck: boolean,
  requestId: string,
): Promise<Reply<'payments/SubscribeToFreeTrialWithPaymentMethod'>> =>
  API.fetchV2({
    action: 'payments/SubscribeToFreeTrialWithPaymentMethod',
    data: {
      requestId,
      priceNickname,
      skipGroupCheck,
      ...(stripeSetupIntentPaymentMethodId
        ? { stripeSetupIntentPaymentMethodId }
        : paymentMethodId
          ? { paymentMethodId }
          : {}),
    },
    encryptprops: ['priceNickname', 'stripeSetupIntentPaymentMethodId', 'paymentMethodId'],
    events: false,
  });

async function decrypted(secret: string): Promise<string> {
  return (await import('../../../shared/api/encryption')).Encryption.decrypt(secret);
}

/** With it, the processor keeps a card without a payment. */
export async function setupSecret(): Promise<string> {
  return decrypted(accepted(await API.fetchV2({ action: 'payments/CreateSetupIntent', events: false })).clientSecret);
}

/** A payment that the member's bank wants to be confirmed. */
export class Confirmation {
  /** Confirmed with the processor, but the service hasn't heard of it yet. */
  private _made: string | null = null;

  get is_open(): boolean {
    return this._made !== null;
  }

  async Confirm(clientSecret: string): Promise<void> {
    // The question opens in a window of the processor's own: no form is needed for it.
    const cards = await openCards(document.createElement('div'));
    try {
      this._made = cardId(await cards.confirmCardPayment(await decrypted(clientSecret)));
    } finally {
      cards.destroy();
    }
    await this.Tell();
  }

  async Tell(): Promise<void> {
    const data = { paymentId: this._made ?? '', requestId: this._made ?? '' };
    accepted(await API.fetchV2({ action: 'payments/ConfirmPayment', data, retry: 2, events: false }));
    this._made = null;
  }
}

type Buy = (
  requestId: string,
) => Promise<{ error?: undefined; clientSecret?: string } | { error: true; message?: string }>;

/**
 * One purchase, however often the member has to try. When an answer is lost, nobody knows whether they have paid: the next
 * try asks for that first, and pays only if they haven't.
 */
export class Purchase {
  private _unsure: string | null = null;
  private readonly _confirmation = new Confirmation();

  async Buy(buy: Buy): Promise<void> {
    if (this._confirmation.is_open) return this._confirmation.Tell();
    const earlier = await this._Earlier();
    const { clientSecret } = earlier ?? (await this._Order(buy));
    if (clientSecret) await this._confirmation.Confirm(clientSecret);
  }

  private async _Earlier(): Promise<{ clientSecret?: string } | null> {
    if (!this._unsure) return null;
    const data = { orderRequestId: this._unsure };
    const order = accepted(await API.fetchV2({ action: 'payments/GetOrder', data, retry: 2, events: false }));
    this._unsure = null;
    return order.found ? order : null;
  }

  private async _Order(buy: Buy): Promise<{ clientSecret?: string }> {
    const requestId = crypto.randomUUID();
    this._unsure = requestId;
    try {
      const order = accepted(await buy(requestId));
      this._unsure = null;
      return order;
    } catch (failure) {
      // A refusal is an answer: nothing was charged.
      if (!(failure instanceof HttpFailure) || failure.status === 200) this._unsure = null;
      throw failure;
    }
  }
}
