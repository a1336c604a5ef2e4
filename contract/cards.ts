import type { EduPerson, ExpertEntry } from './experts.ts';
import type { ProductRecord } from './products.ts';
import type { Link } from './profiles.ts';
import type { QuestionsPage } from './questions.ts';
import type { ReviewsPage } from './ratings.ts';

/** The levels of credit that lenders ask for, the best first. */
export const creditLevels = [
  { name: 'Excellent', low: 750, high: 850 },
  { name: 'Good', low: 700, high: 749 },
  { name: 'Fair', low: 640, high: 699 },
  { name: 'Bad', low: 300, high: 639 },
] as const;

/** What people want from a card. Pages group and name their lists by it. */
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

/** An offer that a lender makes to this member through the Quorlan system, which counts views and applications. */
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
  /** The issuer's part of page addresses, if it is a credit union that may not accept this reader. */
  must_join?: string;
  needs?: CardNeed[];
  /** "CREDIT", "SECURED", "CHARGE" or "PREPAID". */
  card_type?: string;
  /** The last part of the address of the card's page. */
  details_page?: string;
  Affiliate?: boolean;

  /** The rating out of five, and the number of votes. */
  rating?: number;
  votes?: number;
  editors_rating_source?: string;
  max_qf_rating?: number;
  editor_rating?: number;
  market_comparison?: number;

  /** The names of the accepted credit levels, and the lowest of them in lower case. */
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
  /** The earn rate has several tiers, which are listed with the rewards. */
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
  /** What the lender says. Without it, the odds are our own estimate. */
  ApprovalOdds?: string | null;
  internalApprovalOdds?: boolean;
  approvalOddsRating?: string;
  /** The partner's own address, which leads to the application. */
  tracking_url?: string;
  manual_apply?: boolean;
  /** Applicants have to sign in to their bank on the partner's site, so the app asks the member first. */
  bankAccountCredentialsNeeded?: boolean;
  /** The id of the offer in the Quorlan system. */
  quorlan_id?: string;
  quorlanDataOffer?: QuorlanOffer;

  /** Query parameters that are added to the card's links. */
  _applyUTM?: Record<string, string | number | boolean | null | undefined>;
  _detailsUTM?: Record<string, string | number | boolean | null | undefined>;

  [key: string]: unknown;
}

/** A related product on the page of another one. */
export interface RelatedItem {
  /** The id under which the product can be compared. */
  id: string;
  name: string;
  issuer: string;
  link: string;
  rating: number;
  /** "Y": its issuer pays us. */
  affiliate: 'Y' | 'N';
  /** Shown in a separate place that its issuer pays for. */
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
  /** The issuer's customer service: its phone number in digits, and the page to sign in. */
  cust_svc_phnum?: string;
  cust_svc_url?: string;
  /** The product is no longer offered. */
  discontinued: boolean;
  editor: EditorsTake;
  /** Reviews of the card, or of the institution that offers the account. */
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
  /** For cards whose issuer doesn't pay us: another card that is offered instead. */
  popup?: CardRecord;
  /** `title` and `content` are markup, `image` is an address. */
  promotional_offer?: { title: string; content: string; image?: string; expires?: string };
  /** This card and the most similar ones. */
  compare: CardRecord[];
  people_compared: RelatedItem[];
  /** Lists of cards of the same kind, and our editors' articles about this card. */
  categories: Link[];
  picks: Link[];
}

export interface DepositPage extends ProductDetails {
  prd: ProductRecord & { pid: string; inst_uid: string };
}

export interface CardCalls {
  'GET /d2/:id/data.json': { params: { id: string }; data: { stamp?: string }; answer: CardPage };
  /** `uri` is the last part of the page's address. */
  'GET /mobile/details-cc': { data: { uri: string }; answer: CardPage };
  'GET /d2/b/:id/data.json': { params: { id: string }; data: { stamp?: string }; answer: DepositPage };
  /** What a term means, as markup. */
  'Glossary.GetContent': { data: { terms: string }; answer: { terms: { content: string }[] } };
  /** Cards that still exist, in the requested order. */
  'cards/compare': { data: { ids: string[] }; answer: { cards: CardRecord[] } };
}
