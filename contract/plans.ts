import type { ExpertEntry } from './experts.ts';
import type { UspsMonitoring } from './identity.ts';

/** Plans as the service names them. "Express" is Premium for members who haven't finished signing up. */
export type PlanCode = 'QUILLFIN_BASIC' | 'QUILLFIN_PREMIUM' | 'QUILLFIN_PREMIUM_PLUS' | 'QUILLFIN_PREMIUM_EXPRESS';

/** The names of plans on our pages. */
export type PlanKey = 'basic' | 'premium' | 'premium_plus';

export function planKeyOf(code: PlanCode | undefined): PlanKey {
  if (code === 'QUILLFIN_PREMIUM') return 'premium';
  return code === 'QUILLFIN_PREMIUM_PLUS' ? 'premium_plus' : 'basic';
}

export type Interval = 'MONTH' | 'YEAR';

/** Dollars, as a number or as a text such as "$9.99". */
export type Amount = number | string;

/** One price of a plan, for one interval. */
export interface PlanPrice {
  /** The name by which the checkout buys this price. */
  nickname: string;
  /** The name by which the phone's own store sells it. */
  appStoreProductId: string;
  recurringInterval: Interval;
  listPrice: Amount;
  effectivePrice: Amount;
  introOffer?: boolean;
  introPrice?: Amount;
  /** Months. */
  introDuration?: number;
  freeTrial?: boolean;
  freeTrialDurationInDays?: number;
  /** "BOTH_MONTH_YEAR" when the plan is sold monthly and yearly. */
  groupPlanType?: string;
}

export interface UpgradePlanRecord {
  price: PlanPrice;
  /** The price for the other interval, if the plan is sold for both. */
  price2?: PlanPrice;
}

export type UpgradePlans = Partial<Record<PlanCode, UpgradePlanRecord>>;

/** The plan that a member pays for now. */
export interface ActivePlanRecord {
  /** Enciphered on its way. */
  orderId: string;
  productName: PlanCode;
  recurringInterval?: Interval;
  recurringPrice: Amount;
  /** Set while a lower price applies for so many months. */
  introOffer?: boolean;
  introPrice?: Amount | null;
  introDuration?: number;
  effectivePrice: Amount;
  nextBillingDate: string;
  /** Nothing has been paid yet. */
  inTrial?: boolean;
  /** The plan ends when the paid period ends. */
  cancelled?: boolean;
  /** The price that applies from the next billing date on, if the member has changed it. */
  nextNickname?: string;
  /** The plan was bought in the phone's own store, and can only be changed there. */
  isAppleOrder?: boolean;
  /** The id of an invoice that wasn't paid. Until it is, the plan can't be changed. */
  unpaidInvoice?: string;
}

/** One price in the form that the checkout needs, for a certain member. */
export interface CheckoutPlan extends PlanPrice {
  productTitle: string;
  /** Due now. */
  amountInCents: number;
  /** The member has a paid plan already, and changes to a better one. */
  isUpgrade: boolean;
  /** Nothing is charged for this change. */
  isFreeUpgrade?: boolean;
  /** The plan changes at the end of the paid period, without a payment now. */
  isDirectChangeToPlan?: boolean;
  /** The plan stays the same, but is paid yearly instead of monthly. */
  isChangeInterval?: boolean;
  /** A payment is due at the start of the trial. */
  shouldCaptureAmount?: boolean;
  /** The trial begins once the member has an account that syncs. */
  requiresSync?: boolean;
  /** What is paid, and how the amount is worked out. */
  summaryText?: string;
  detailsText?: string;
}

export interface StoreProduct {
  id: string;
  title: string;
  price: Amount;
}

/** What the landing pages of the plans show besides their own texts. */
export interface PlanStories {
  rating: { stars: number; as_of: string };
  reviews: { rating: number; heading: string; review: string; reviewer: string }[];
  /** Both may have markup. */
  questions: { question: string; answer: string }[];
  competitors: { a: string; b: string };
  /** Which competitors have a feature, too. */
  companyCompares: { feature: string; competitor_a: boolean; competitor_b: boolean }[];
  experts: ExpertEntry[];
}

/** A feature of the paid plans, and its status for the member. */
export interface PlanFeatureState {
  slug: string;
  title: string;
  tooltip_message?: string;
  /** The plans that include the feature. */
  plans: ('premium' | 'premium_plus')[];
  /** "INACTIVE": not in the member's plan. "NO_ACCOUNT": it waits for an account that syncs. */
  status: 'ACTIVE' | 'INACTIVE' | 'NO_ACCOUNT' | 'DISABLED';
}

/** The status of each feature of a plan that was just bought. */
export interface PlanActivation {
  /** The service knows of the purchase. */
  activated: boolean;
  /**
   * Three fields for each feature, for example "creditLockError", "creditLockErrorMessage" and "creditLockIntercept".
   */
  fields: Record<string, boolean | string>;
  /** The member has accounts that are linked to a bank. These are updated again, or still are. */
  linked: boolean;
  /** Set when another address might solve the problem. */
  usps?: UspsMonitoring;
}

/** The feature of Premium that the dashboard advertises. */
export type UpgradeLift = 'cash-advance' | 'credit-builder';

export interface PlanCalls {
  /** Visitors can call this too: their `groupId` is null. `planId` names a promoted plan. */
  'payments/GetUpgradePlans': { data: { groupId: string | null; planId?: string }; answer: { data: UpgradePlans } };
  'get-available-plans': { answer: { activeProduct?: ActivePlanRecord } };
  'payments/GetPlan': {
    data: { nickname: string; skipGroupCheck: boolean };
    answer: (CheckoutPlan & { empty?: undefined }) | { empty: true };
  };
  'payments/GetPlanFeatures': { answer: { features: PlanFeatureState[] } };
  'payments/ActivatePlan': { data: { productName: PlanCode }; answer: PlanActivation };
  /** Records that Premium was offered at the end of joining, so that it is offered there only once. */
  save_premium_intercept_time: { answer: object };
  /** null: the dashboard advertises none. */
  'payments/GetUpgradeLift': { answer: { type: UpgradeLift | null } };
  'payments/JoinCashAdvanceWaitlist': { answer: object };
  'payments/GetPlanStories': { answer: PlanStories };
  'User.GetStoreProducts': { answer: { products: StoreProduct[] } };
  'settings/getCancellationQuestionnaire': { answer: { reasons: { label: string; display: boolean }[] } };
}
