/** What lenders ask for, the best first. */
export const creditLevels = [
  { name: 'Excellent', low: 750, high: 850 },
  { name: 'Good', low: 700, high: 749 },
  { name: 'Fair', low: 640, high: 699 },
  { name: 'Bad', low: 300, high: 639 },
] as const;

/** The need that a card answers, by which pages sort and name their lists. */
export type CardNeed =
  | 'cash-back'
  | 'travel'
  | 'balance-transfer'
  | 'low-rate'
  | 'no-annual-fee'
  | 'dining'
  | 'gas'
  | 'secured'
  | 'building-credit'
  | 'student'
  | 'business'
  | 'charge'
  | 'prepaid';

/**
 * A credit card as the back end sends it. Its sources spell the same facts in three forms ("rew_earn_rt", "EarnRate",
 * "REWARDS_EARN_RATE"): the app reads them through its `CreditCard` only. Below is the form that this service uses.
 */
export interface CardRecord {
  id: string;
  name: string;
  issuer?: string;
  needs?: CardNeed[];
  /** "CREDIT", "SECURED", "CHARGE" or "PREPAID". */
  card_type?: string;
  /** The last part of the address of its page. */
  details_page?: string;
  Affiliate?: boolean;

  /** Out of five, and how many gave it. */
  rating?: number;
  votes?: number;
  editors_rating_source?: string;
  max_qf_rating?: number;
  editor_rating?: number;
  market_comparison?: number;

  /** Names of levels, and the lowest of them in small letters. */
  min_credit_reqd?: string[] | string;
  minimum_credit_needed?: string;

  regular_apr?: string;
  offers_p_intro_apr?: string;
  p_intro_apr?: string;
  offers_bt_intro_apr?: string;
  bt_intro_apr?: string;
  bt_fee?: string;
  annual_fee?: string;
  monthly_fee?: string;
  setup_fee?: string;
  min_deposit?: string;
  foreign_fee?: string;
  activation_fee?: string;
  sig_txn_fee?: string;

  /** "Y" or "N". */
  rewards?: string;
  rew_earn_rt?: string;
  rew_rate_tooltip?: string;
  /** Its rate has several steps: they stand among the rewards. */
  rew_linked?: boolean;
  rew_init_bns?: string;
  rew_init_bns_tooltip?: string;
  rew_dt?: string[] | string;

  description?: string[] | string;
  editors_pros_source?: string;
  editors_pros?: string[] | string;
  editors_cons_source?: string;
  editors_cons?: string[] | string;
  editors_review?: string;

  show_rates_fees?: string | boolean;
  show_terms_apply?: boolean;
  /** What the lender says; without it the odds are our own estimate. */
  ApprovalOdds?: string | null;
  internalApprovalOdds?: boolean;
  approvalOddsRating?: string;
  /** The partner's own address, which leads to the application. */
  tracking_url?: string;
  manual_apply?: boolean;
  /** An offer of the Quorlan system, under this id. */
  quorlan_id?: string;

  /** What is added to its addresses. */
  _applyUTM?: Record<string, string | number | boolean | null | undefined>;
  _detailsUTM?: Record<string, string | number | boolean | null | undefined>;

  [key: string]: unknown;
}

export type CardCalls = object;
