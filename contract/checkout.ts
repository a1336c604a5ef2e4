export type CheckoutCalls = object;
