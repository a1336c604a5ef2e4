/*
 * Turns the promises of the device's purchase calls into a success and a failure callback,
 * unwrapping the result field where there is one. Both go to the same `then`, so a handled failure
 * still resolves the returned promise, while an error thrown inside a success callback rejects it
 * and doesn't reach `onFailure`.
 */
import { Device } from './device';

type Failed = (failure: unknown) => void;

export const initStripe = (
  publishableKey: string,
  config: object,
  onSuccess: () => void,
  onFailure: Failed,
): Promise<void> => Device.purchases.initStripe({ publishableKey, config }).then(onSuccess, onFailure);

export const loadProducts = (
  productIds: string[],
  onProducts: (products: object[]) => void,
  onFailure: Failed,
): Promise<void> =>
  Device.purchases.loadProducts({ productIds }).then(({ products }) => onProducts(products), onFailure);

export const loadSubscriptions = (
  onSubscriptions: (subscriptions: object[]) => void,
  onFailure: Failed,
): Promise<void> =>
  Device.purchases.loadSubscriptions().then(({ subscriptions }) => onSubscriptions(subscriptions), onFailure);

/** `token` identifies the member in the store, so that the purchase belongs to them. */
export const purchase = (
  productId: string,
  token: string,
  onStatus: (status: string) => void,
  onFailure: Failed,
): Promise<void> => Device.purchases.purchase({ productId, token }).then(({ status }) => onStatus(status), onFailure);
