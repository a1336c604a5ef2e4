import type { ExpertAnswer, ExpertEntry } from './experts.ts';
import type { Eligibility } from './institutions.ts';

/** The pages that list products. Each kind of box has figures of its own. */
export type ProductPageKind = 'savings' | 'checking' | 'mrtg-rates' | 'heloc' | 'car-loans' | 'personal-loans';

export type ProductType = 'Savings' | 'Money Market' | 'CD' | 'Checking' | 'Prepaid Card';
export type LoanType = 'Mortgage' | 'Home Equity Loan' | 'Home Equity Line of Credit' | 'Car Loan' | 'Personal Loan';

/** Levels of credit by the code that a filter has for them, the best first. */
export const creditCodes = {
  ex: 'Excellent',
  gd: 'Good',
  fr: 'Fair',
  bd: 'Bad',
  nc: 'Limited History',
} as const;
export type CreditCode = keyof typeof creditCodes;

/** What the lists of loans take for granted until somebody names another amount, and who asks. */
export const usualLoans = {
  'mrtg-rates': { amt: 300_000, dp: 75_000 },
  heloc: { amt: 50_000, dp: 0 },
  'car-loans': { amt: 25_000, dp: 2_500 },
  'personal-loans': { amt: 10_000, dp: 0 },
} as const;
export type LoanPageKind = keyof typeof usualLoans;
export const usualCredit: CreditCode = 'gd';

/** What all offers have. Amounts are dollars, rates per cent. */
export interface OfferRecord {
  id: number;
  name: string;
  inst_name: string;
  /** In the addresses of the institution. */
  inst_slug: string;
  /** "mc": a mortgage company. */
  inst_type: 'bank' | 'cu' | 'mc';
  /** Where to apply: at the institution. */
  webLink: string;
  phone: string;
  /** "Y": the institution pays for its place. */
  sponsored: 'Y' | 'N';
  /** With a place in the request: how far its nearest branch is, and the way there. */
  distanceText?: string;
  distanceUrl?: string;
  /** User reviews, 0 to 5. */
  rating: number;
  reviews: number;
  /** Our own, "need|key|value|term, …". */
  qf_ratings: string;
  description: string[];
  disclosure: string;
  /** Where our editors say more of it. */
  edu_editors_review_url?: string;
}

/** An account. */
export interface ProductRecord extends OfferRecord {
  pdtType: ProductType;
  /** Balance tiers: "from|to|rate|APY". The last one is open: 99999999. */
  rateInfos: string[];
  /** For the balance that was asked for; null where the account pays none. */
  apy: number | null;
  /** Interest less fees in a year, for that balance; a CD's in its term. */
  earnings: number | null;
  /** Months of a CD. */
  term: number | null;
  min_to_open: number;
  monthly_fee: number;
  /** The balance from which there is no monthly fee. */
  min_balance_to_avoid_monthly_fee: number | null;
  /** What a purchase costs, and cash from another bank's machine. */
  sigTxnFee: number | null;
  atmFee: number | null;
  /** Per cent of what is spent abroad. */
  foreign_fee: number | null;
}

/** A loan, with its figures for the amount and the credit that were asked for. */
export interface LoanRecord extends OfferRecord {
  pdtType: LoanType;
  /** "Purchase", "Refinance", "New Car", "Used Car"; empty where it is for anything. */
  purpose: string;
  loan_amt: number;
  down_payment: number | null;
  /** Months until it is paid back. */
  term: number;
  /** A year's interest, and the same with all fees. */
  rate: number;
  apr: number;
  apr_details: 'Fixed' | 'Variable';
  monthlyPayment: number;
  /** All that the lender takes for giving the loan; `points` and `orig_fee` are its parts in per cent of the loan. */
  new_fee: number;
  points: number | null;
  orig_fee: number | null;
  /** Home equity: for the application, and for closing. */
  app_fee: number | null;
  cls_fee: number | null;
  /** What it costs to end it within so many months. */
  e_cls_fee: number | null;
  e_cls_period: number | null;
  /** Levels of credit that the lender takes: "Excellent, Good". */
  minStanding: string;
}

/** The filters that were changed, each as a text, under the names that they have in the page's address. */
export interface ProductFilters {
  /** Kinds of institutions: "bank", "cu", and of these "ecu" only such as take the member. */
  pr?: string;
  /** Banking kinds: "online", "traditional". */
  branch?: string;
  /** With a branch near this place: "Albany, NY". */
  loc?: string;
  /** The balance. */
  da?: string;
  /** Account types of the savings page: "sv", "mm", "cd". */
  at?: string;
  /** Months. Of a CD the shortest and the longest term, "12,24"; of a personal loan all that will do. */
  term?: string;
  /** Monthly fees: "n" none, "w" can be avoided, "y" always. */
  mfee?: string;
  /** "y": prepaid debit cards in place of checking accounts. */
  dca?: string;
  /** Kinds of cards. */
  dc?: string;
  /** Fees abroad: "n" none, "y" some. */
  ft?: string;
  /** What an account must have, as numbers of the list of features. */
  ftr?: string;
  /** "y": only with rewards. */
  rw?: string;
  /** "y": only with a debit card. */
  ndc?: string;
  /** "s": for students too. */
  ut?: string;
  /** The loan. */
  amt?: string;
  /** What the member pays of a house or a car themselves. */
  dp?: string;
  /** The member's credit: see `creditCodes`. */
  crd?: string;
  /** What a house or a car loan is for: "p" a purchase or a new car, "u" a used car, "r" refinancing. */
  li?: string;
  /** Kinds of mortgages: "30f", "15f", "7a", "5a". */
  lt?: string;
  /** Months of a car loan. */
  ld?: string;
  /** Fees that a home-equity loan must not have: "app", "cls", "ecls". */
  fee?: string;
  /** The member's income in a year. */
  income?: string;
  /** What a personal loan is for. */
  pur?: string;
  /** Who can apply with the member: "cosigner", "joint". */
  cj?: string;
  /** "y": only with a pre-approval online. */
  onl?: string;
}

export interface ProductListRequest extends ProductFilters {
  page: ProductPageKind;
  /** Only what this institution offers. */
  inst?: string;
  /** For "ecu": who the member is. */
  eligible?: Eligibility;
  /** A sort code of the page. */
  srt?: string;
  /** Page of the list, from 1. */
  p?: number;
}

export interface ProductList<Offer extends OfferRecord = ProductRecord | LoanRecord> {
  people: Offer[];
  total: number;
  currentPage: number;
  totalPages: number;
  /** Of the institution that was asked for, if there is such a one. */
  inst_name?: string;
}

/** An institution that offers what a list is about. */
export interface Provider {
  name: string;
  /** In the addresses of the institution. */
  slug: string;
  rating: number;
  reviews: number;
  /** With a place in the request: how far its nearest branch is, and the way there. */
  distanceText?: string;
  distanceUrl?: string;
}

/** What stands below a list. */
export interface ProductListMore {
  /** They pay for their place. */
  featured: Provider[];
  /** Of personal loans: who has a branch near the place. */
  nearby: Provider[];
  questions: ExpertAnswer[];
  experts: ExpertEntry[];
}

export interface ProductCalls {
  'products/list': { data: ProductListRequest; answer: ProductList };
  'products/more': { data: ProductListRequest; answer: ProductListMore };
  /** Those that still exist, in the order asked for, with their figures as in the list that was asked for. */
  'products/compare': {
    data: { ids: number[]; list: ProductListRequest };
    answer: { people: (ProductRecord | LoanRecord)[] };
  };
}
