import type { EduPerson, ExpertEntry } from './experts.ts';
import type { ProductRecord } from './products.ts';
import type { Link } from './profiles.ts';
import type { QuestionsPage } from './questions.ts';
import type { ReviewsPage } from './ratings.ts';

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

/** What a lender has for this member through the Quorlan system, which counts who sees it and who applies. */
export interface QuorlanOffer {
  quorlanId: string;
  viewTrackingUrl: string;
  applyTrackingUrl: string;
}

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
  /** Who applies has to sign in to their bank there: the member is asked first. */
  bankAccountCredentialsNeeded?: boolean;
  /** An offer of the Quorlan system, under this id. */
  quorlan_id?: string;
  quorlanDataOffer?: QuorlanOffer;

  /** What is added to its addresses. */
  _applyUTM?: Record<string, string | number | boolean | null | undefined>;
  _detailsUTM?: Record<string, string | number | boolean | null | undefined>;

  [key: string]: unknown;
}

/** A product beside others, on the page of one of them. */
export interface RelatedItem {
  /** By which it is compared. */
  id: string;
  name: string;
  issuer: string;
  link: string;
  rating: number;
  /** "Y": its issuer pays us. */
  affiliate: 'Y' | 'N';
  /** In a place of its own, which is paid for. */
  offer?: boolean;
}

export interface EditorsTake {
  author: EduPerson;
  fact_checker?: EduPerson;
  /** Markup. */
  text: string;
  procons: { pros: string[]; cons: string[] };
  /** The address of a video. */
  video?: string;
}

/** What the pages of cards and of accounts have in common. */
export interface ProductDetails {
  /** Customer service of its issuer: digits, and where one signs in. */
  cust_svc_phnum?: string;
  cust_svc_url?: string;
  /** It can't be had any more. */
  discontinued: boolean;
  editor: EditorsTake;
  /** Of the card, or of the institution that has the account. */
  reviews: ReviewsPage;
  qna: QuestionsPage;
  experts: ExpertEntry[];
  related: RelatedItem[];
  previous?: Link;
  next?: Link;
}

export interface CardPage extends ProductDetails {
  card: CardRecord & { pid: string };
  /** Markup; for cards whose issuer doesn't pay us. */
  no_sponsor?: string;
  /** In their place another one is offered. */
  popup?: CardRecord;
  /** `title` and `content` are markup. */
  promotional_offer?: { title: string; content: string; expires?: string };
  /** This card and those that are most like it. */
  compare: CardRecord[];
  people_compared: RelatedItem[];
  /** Lists of cards of the same kind, and what our editors wrote about it. */
  categories: Link[];
  picks: Link[];
}

export interface DepositPage extends ProductDetails {
  prd: ProductRecord & { pid: string; inst_uid: string };
}

export interface CardCalls {
  'GET /d2/:id/data.json': { params: { id: string }; data: { stamp: string }; answer: CardPage };
  /** `uri` is the last part of the page's address. */
  'GET /mobile/details-cc': { data: { uri: string }; answer: CardPage };
  'GET /d2/b/:id/data.json': { params: { id: string }; data: { stamp: string }; answer: DepositPage };
  /** What a term means, as markup. */
  'Glossary.GetContent': { data: { terms: string }; answer: { terms: { content: string }[] } };
  /** Those that still exist, in the order asked for. */
  'cards/compare': { data: { ids: string[] }; answer: { cards: CardRecord[] } };
}
