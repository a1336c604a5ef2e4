/** Who holds a card, and where its bills go. */
export interface BillingDetails {
  name: string;
  line1: string;
  line2: string;
  city: string;
  state: string;
  postalCode: string;
}

/** A card that is kept with the processor. */
export interface SavedCard extends BillingDetails {
  payment_method_id: string;
  brand: string;
  last4: string;
  expMonth: number;
  expYear: number;
}

export interface PaymentMethods {
  methods: SavedCard[];
  defaultPaymentMethodId: string | null;
  /** The member's name with each address that is known; the newest first. */
  contacts: BillingDetails[];
}

/** Dates and prices are texts for the member. */
export interface Subscription {
  orderId: string;
  productTitle: string;
  recurring: boolean;
  recurringInterval: 'MONTH' | 'YEAR';
  effectivePrice: string;
  introOfferPrice?: string;
  introOfferDurationInMonths?: number;
  /** With a free trial: the day it ends. */
  nextPaymentDate: string;
  currentPeriodEndDate: string;
  isFreeTrial: boolean;
  cancelled: boolean;
  /** Bought in the phone's own store, and only changed there. */
  isAppleOrder: boolean;
  /** Sold by the month too: what the year saves. */
  isCombined: boolean;
  savingsAnnual?: string;
  /** From Premium+ to Premium. */
  pendingDowngradeExpiresDate?: string;
  /** To paying by the month. */
  pendingPlanChangeExpiresDate?: string;
  /** May have markup. */
  paymentStatusText?: string;
  /** Premium ends unless the member buys a plan. */
  actionRequired?: boolean;
  hasFailedPayment: boolean;
  lastFailedPaymentDate?: string;
  lastFailedInvoiceId?: string;
}

export interface Charge {
  id: string;
  date: string;
  description: string;
  amount: string;
  status: 'paid' | 'declined';
  /** None for what the phone's own store charged. */
  card: { brand: string; last4: string } | null;
}

export interface Invoice {
  invoiceId: string;
  productTitle: string;
  amountInCents: number;
  dueDate: string;
}

/** "clientSecret": the bank wants the member to confirm, and until then nothing is paid. Enciphered. */
interface Paid {
  clientSecret?: string;
}

export interface OrderRequest {
  requestId: string;
  priceNickname: string;
  paymentMethodId: string;
  skipGroupCheck: boolean;
  /** "any": the bank is asked to confirm whatever the card. */
  request3DSecure?: string;
  request3DSecurePlainText?: string;
}

/** What is wrong, for the member. */
interface WholeErrors {
  errorCodes: { displayMessage: string }[];
}

export interface CheckoutCalls {
  'payments/GetPaymentMethods': { answer: PaymentMethods };
  /** With the secret, a card can be kept without a payment. Enciphered. */
  'payments/CreateSetupIntent': { answer: { clientSecret: string } };
  'POST payments/CreateOrderWithPaymentMethod': { data: OrderRequest; answer: Paid };
  /** Whether an order whose answer never came was made. */
  'payments/GetOrder': { data: { orderRequestId: string }; answer: { found: boolean } & Paid };
  'payments/SubscribeToFreeTrialWithPaymentMethod': {
    data: {
      requestId: string;
      priceNickname: string;
      skipGroupCheck: boolean;
      /** A card of this checkout, or else one that is kept. */
      stripeSetupIntentPaymentMethodId?: string;
      paymentMethodId?: string;
    };
    answer: object;
    refused: WholeErrors;
  };
  /** The member has confirmed a payment: the service looks whether it was made. */
  'payments/ConfirmPayment': { data: { paymentId: string; requestId: string }; answer: object };

  'payments/GetBilling': { answer: { activeProducts: Subscription[]; history: Charge[] } };
  /** Without an id, the one that is open. */
  'payments/GetInvoice': { data: { invoiceId: string }; answer: { invoice: Invoice | null } };
  'pay-invoice': { data: { invoiceId: string; paymentMethodId: string }; answer: Paid };
  'cancel-subscription': { data: { orderId?: string }; answer: object };
  'keep-subscription': { data: { orderId: string }; answer: object };
  'direct-change-to-plan': { data: { nickname: string }; answer: object };
  'settings/SaveCancellationFeedback': { data: { reasons: string[]; more_reason: string }; answer: object };

  'payments/AddPaymentMethod': { data: { paymentMethodId: string; primary: boolean }; answer: object };
  'payments/UpdatePaymentMethod': {
    data: { paymentMethodId: string; expMonth: number; expYear: number } & BillingDetails;
    answer: object;
    refused: { field: 'line1' | 'postalCode'; messages: string[] };
  };
  'set-default-payment-method': { data: { paymentMethodId: string }; answer: object };
  'remove-payment-method': { data: { paymentMethodId: string }; answer: object };
}
