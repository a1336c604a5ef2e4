/** The holder of a card, and the billing address. */
export interface BillingDetails {
  name: string;
  line1: string;
  line2: string;
  city: string;
  state: string;
  postalCode: string;
}

/** A card that is saved with the payment processor. */
export interface SavedCard extends BillingDetails {
  payment_method_id: string;
  brand: string;
  last4: string;
  expMonth: number;
  expYear: number;
}

/** Whether a card has expired by this day. It is valid until the end of its last month. */
export const isExpired = ({ expMonth, expYear }: Pick<SavedCard, 'expMonth' | 'expYear'>, day: string): boolean =>
  `${expYear}-${String(expMonth).padStart(2, '0')}` < day.slice(0, 7);

export interface PaymentMethods {
  methods: SavedCard[];
  defaultPaymentMethodId: string | null;
  /** The member's name with each known address, the newest first. */
  contacts: BillingDetails[];
}

/** Dates and prices are texts that can be shown. */
export interface Subscription {
  orderId: string;
  productTitle: string;
  recurring: boolean;
  recurringInterval: 'MONTH' | 'YEAR';
  effectivePrice: string;
  introOfferPrice?: string;
  introOfferDurationInMonths?: number;
  /** During a free trial, the day on which it ends. */
  nextPaymentDate: string;
  currentPeriodEndDate: string;
  isFreeTrial: boolean;
  cancelled: boolean;
  /** The plan was bought in the phone's own store, and can only be changed there. */
  isAppleOrder: boolean;
  /** The plan is also sold monthly. `savingsAnnual` is what paying yearly saves. */
  isCombined: boolean;
  savingsAnnual?: string;
  /** The day on which Premium+ changes to Premium. */
  pendingDowngradeExpiresDate?: string;
  /** The day on which yearly billing changes to monthly. */
  pendingPlanChangeExpiresDate?: string;
  /** May have markup. */
  paymentStatusText?: string;
  /** Premium ends unless the member buys a plan. */
  actionRequired?: boolean;
  hasFailedPayment: boolean;
  lastFailedPaymentDate?: string;
  lastFailedInvoiceId?: string;
  /** The plan ends after this day unless the declined payment is made. */
  lastDayToPay?: string;
}

export interface Charge {
  id: string;
  date: string;
  description: string;
  amount: string;
  status: 'paid' | 'declined';
  /** null when the phone's own store charged the member. */
  card: { brand: string; last4: string } | null;
}

export interface Invoice {
  invoiceId: string;
  productTitle: string;
  amountInCents: number;
  dueDate: string;
}

/**
 * A `clientSecret` means that the bank wants the member to confirm the payment. Until then nothing is paid. Enciphered.
 */
interface Paid {
  clientSecret?: string;
}

export interface OrderRequest {
  requestId: string;
  priceNickname: string;
  paymentMethodId: string;
  skipGroupCheck: boolean;
  /** The amount due that the member has agreed to. Older versions of the app don't send it. */
  amountInCents?: number;
  /** "any": every card has to be confirmed with its bank. */
  request3DSecure?: string;
  request3DSecurePlainText?: string;
}

/** Messages that tell the member what is wrong. */
interface WholeErrors {
  errorCodes: { displayMessage: string }[];
}

export interface CheckoutCalls {
  'payments/GetPaymentMethods': { answer: PaymentMethods };
  /** The secret allows a card to be saved without a payment. Enciphered. */
  'payments/CreateSetupIntent': { answer: { clientSecret: string } };
  'POST payments/CreateOrderWithPaymentMethod': { data: OrderRequest; answer: Paid };
  /** Tells whether an order went through when its answer got lost. */
  'payments/GetOrder': { data: { orderRequestId: string }; answer: { found: boolean } & Paid };
  'payments/SubscribeToFreeTrialWithPaymentMethod': {
    data: {
      requestId: string;
      priceNickname: string;
      skipGroupCheck: boolean;
      /** A card that was entered in this checkout, or else a saved one. */
      stripeSetupIntentPaymentMethodId?: string;
      paymentMethodId?: string;
    };
    answer: object;
    refused: WholeErrors;
  };
  /** Called after the member has confirmed a payment. The service checks whether it went through. */
  'payments/ConfirmPayment': { data: { paymentId: string }; answer: object };

  'payments/GetBilling': {
    answer: {
      activeProducts: Subscription[];
      history: Charge[];
      /** The credit that stays when the plan ends, as a sentence that may have markup; empty if there is none. */
      leftCredit: string;
    };
  };
  /** Without an id, the answer is the open invoice. */
  'payments/GetInvoice': { data: { invoiceId: string }; answer: { invoice: Invoice | null } };
  'pay-invoice': { data: { invoiceId: string; paymentMethodId: string }; answer: Paid };
  'cancel-subscription': { data: { orderId?: string }; answer: object };
  'keep-subscription': { data: { orderId: string }; answer: object };
  'direct-change-to-plan': { data: { nickname: string }; answer: object };
  'settings/SaveCancellationFeedback': { data: { reasons: string[]; more_reason: string }; answer: object };

  'payments/AddPaymentMethod': { data: { paymentMethodId: string; primary: boolean }; answer: object };
  /** Fields that are left out stay as they are. */
  'payments/UpdatePaymentMethod': {
    data: { paymentMethodId: string; expMonth?: number; expYear?: number } & Partial<BillingDetails>;
    answer: object;
    refused: { field: 'line1' | 'postalCode'; messages: string[] };
  };
  'set-default-payment-method': { data: { paymentMethodId: string }; answer: object };
  'remove-payment-method': { data: { paymentMethodId: string }; answer: object };
}
