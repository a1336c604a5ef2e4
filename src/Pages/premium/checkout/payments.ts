import type { OrderRequest } from '../../../../contract/checkout.ts';
import type { CheckoutPlan } from '../../../../contract/plans.ts';
import type { Reply } from '../../../../contract/calls.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { ownId } from '../../../shared/api/own-id';
import { captureException } from '../../../shared/core/report';
import { accepted } from '../../../shared/data/data-module';
import { openCards } from '../../../shared/outside/cards';
import type { CardResult } from '../../../shared/outside/interfaces';
import { hasSession, isFullUser } from '../../../shared/session/user-session';

const cardFailed = 'Payment with this card failed, please try again!';

/** Throws if the payment processor refused the card, or if its answer was lost. */
export function cardId(result: CardResult): string {
  if (!result.error) return result.id;
  const { type, message } = result.error;
  throw type === 'api_connection_error'
    ? new HttpFailure(-10)
    : new HttpFailure(200, { message: message || cardFailed });
}

/** The trial can't start without a synced account. */
export class SyncMissing extends Error {
  override readonly message = 'Your free trial begins once you have synced an account. Nothing was charged.';
}

/** The message for a failed payment. Unexpected errors are also reported, and the member can try again. */
export function paymentProblem(failure: unknown): string {
  if (failure instanceof HttpFailure || failure instanceof SyncMissing) return failure.message;
  captureException(failure);
  return cardFailed;
}

/** We haven't verified members without a credit report, so their bank has to confirm every payment. */
const secured = (): Partial<OrderRequest> =>
  hasSession() && !isFullUser() ? { request3DSecure: 'any', request3DSecurePlainText: 'any' } : {};

/** `amountInCents` is what the member has agreed to pay now. */
export const CreateOrderWithPaymentMethod = (
  { nickname: priceNickname, amountInCents }: Pick<CheckoutPlan, 'nickname' | 'amountInCents'>,
  paymentMethodId: string,
  skipGroupCheck: boolean,
  requestId: string,
): Promise<Reply<'POST payments/CreateOrderWithPaymentMethod'>> =>
  API.fetchV3({
    method: 'POST',
    action: 'payments/CreateOrderWithPaymentMethod',
    data: { priceNickname, paymentMethodId, skipGroupCheck, amountInCents, ...secured() },
    encryptprops: ['priceNickname', 'paymentMethodId', 'request3DSecure'],
    retry: 2,
    events: false,
    ...ownId(requestId),
  });

/** Starts a free trial. A card that was just entered takes precedence over a saved one. */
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
    ...ownId(requestId),
  });

async function decrypted(secret: string): Promise<string> {
  return (await import('../../../shared/api/encryption')).Encryption.decrypt(secret);
}

/** A secret that allows the payment processor to save a card without charging it. */
export async function setupSecret(): Promise<string> {
  return decrypted(accepted(await API.fetchV2({ action: 'payments/CreateSetupIntent', events: false })).clientSecret);
}

/** A payment that the member has to confirm with their bank. */
export class Confirmation {
  /**
   * Set while the outcome of a confirmation is unknown. The next attempt continues this payment instead of starting
   * another.
   */
  private _secret: string | null = null;
  /** A payment that is confirmed, but that the service doesn't know about yet. */
  private _confirmed: string | null = null;

  constructor(private readonly _open = openCards) {}

  async Confirm(clientSecret: string): Promise<void> {
    await this._Confirm(await decrypted(clientSecret));
  }

  private async _Confirm(secret: string): Promise<void> {
    this._secret = secret;
    // The processor confirms the payment in its own window, so its form needs no place on the page.
    const cards = await this._open(document.createElement('div'));
    try {
      const result = await cards.confirmCardPayment(secret);
      if (result.error?.type !== 'api_connection_error') this._secret = null;
      this._confirmed = cardId(result);
    } finally {
      cards.destroy();
    }
    await this._Report();
  }

  /** Continues an unfinished payment. Returns false if there is none. */
  async Resume(): Promise<boolean> {
    if (this._confirmed) await this._Report();
    else if (this._secret) await this._Confirm(this._secret);
    else return false;
    return true;
  }

  private async _Report(): Promise<void> {
    const paymentId = this._confirmed ?? '';
    const options = { retry: 2, events: false, ...ownId(paymentId) };
    await API.fetchV2({ action: 'payments/ConfirmPayment', data: { paymentId }, ...options });
    this._confirmed = null;
  }
}

type Buy = (
  requestId: string,
) => Promise<{ error?: undefined; clientSecret?: string } | { error: true; message?: string }>;

/**
 * A single purchase with any number of attempts. If an answer is lost, we don't know whether the member has paid. The
 * next attempt first asks the service, and pays only if they haven't.
 */
export class Purchase {
  private _unanswered: string | null = null;
  private readonly _confirmation = new Confirmation();

  async Buy(buy: Buy): Promise<void> {
    if (await this._confirmation.Resume()) return;
    const earlier = await this._EarlierOrder();
    const { clientSecret } = earlier ?? (await this._Order(buy));
    if (clientSecret) await this._confirmation.Confirm(clientSecret);
  }

  private async _EarlierOrder(): Promise<{ clientSecret?: string } | null> {
    if (!this._unanswered) return null;
    const data = { orderRequestId: this._unanswered };
    const order = accepted(await API.fetchV2({ action: 'payments/GetOrder', data, retry: 2, events: false }));
    this._unanswered = null;
    return order.found ? order : null;
  }

  private async _Order(buy: Buy): Promise<{ clientSecret?: string }> {
    const requestId = crypto.randomUUID();
    this._unanswered = requestId;
    try {
      const order = accepted(await buy(requestId));
      this._unanswered = null;
      return order;
    } catch (failure) {
      // A refusal is an answer: nothing was charged, so the next attempt can pay right away.
      if (!(failure instanceof HttpFailure) || failure.status === 200) this._unanswered = null;
      throw failure;
    }
  }
}
