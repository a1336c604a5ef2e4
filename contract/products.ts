import type { ExpertAnswer, ExpertEntry } from './experts.ts';
import type { CrossLinkData } from './institutions.ts';

/** The pages that list products. Each of them shows different figures. */
export type ProductPageKind = 'savings' | 'checking' | 'mrtg-rates' | 'heloc' | 'car-loans' | 'personal-loans';

export type ProductType = 'Savings' | 'Money Market' | 'CD' | 'Checking' | 'Prepaid Card';
export type LoanType = 'Mortgage' | 'Home Equity Loan' | 'Home Equity Line of Credit' | 'Car Loan' | 'Personal Loan';

/** The levels of credit by their codes in the filters, the best first. */
export const creditCodes = {
  ex: 'Excellent',
  gd: 'Good',
  fr: 'Fair',
  bd: 'Bad',
  nc: 'Limited History',
} as const;
export type CreditCode = keyof typeof creditCodes;

/**
 * The loan amounts that lists assume until somebody enters others. `usualDown` and `usualCredit` are the same for the
 * down payment and for credit.
 */
export const usualLoans = { 'mrtg-rates': 300_000, heloc: 50_000, 'car-loans': 25_000, 'personal-loans': 10_000 };
export type LoanPageKind = keyof typeof usualLoans;
/** For a house, it is never below 20% of the price, because some lenders ask for that. */
export const usualDown = (page: LoanPageKind, amount: number): number =>
  page === 'mrtg-rates' ? Math.ceil(amount / 4) : page === 'car-loans' ? 2_500 : 0;
export const usualCredit: CreditCode = 'gd';

/** The fields that all offers have. Amounts are dollars, rates percent. */
export interface OfferRecord {
  id: number;
  name: string;
  inst_name: string;
  /** The institution's part of page addresses. */
  inst_slug: string;
  /** "mc": a mortgage company. */
  inst_type: 'bank' | 'cu' | 'mc';
  /** The same as `inst_slug`, for a credit union that may not accept this reader. */
  must_join?: string;
  /** Where to apply, on the institution's own site. */
  webLink: string;
  phone: string;
  /** "Y": the institution pays for its place. */
  sponsored: 'Y' | 'N';
  /** Set when the request names a place: the distance to the nearest branch, and a link to directions. */
  distanceText?: string;
  distanceUrl?: string;
  /** User reviews, 0 to 5. */
  rating: number;
  reviews: number;
  /** Our own ratings, as "need|key|value|term, …". */
  qf_ratings: string;
  description: string[];
  disclosure: string;
  /** The address of our editors' review. */
  edu_editors_review_url?: string;
}

/** An account. */
export interface ProductRecord extends OfferRecord {
  pdtType: ProductType;
  /** The balance tiers as "from|to|rate|APY". The last one has no upper limit: 99999999. */
  rateInfos: string[];
  /** The yield for the requested balance; null if the account pays none. */
  apy: number | null;
  /** Interest minus fees for that balance, in a year; for a CD, over its term. */
  earnings: number | null;
  /** The term of a CD in months. */
  term: number | null;
  min_to_open: number;
  monthly_fee: number;
  /** The monthly fee that is due with the requested balance. */
  due_fee: number;
  balance: number;
  /** The lowest balance without a monthly fee. */
  min_balance_to_avoid_monthly_fee: number | null;
  /** The fee for a purchase, and for cash from another bank's machine. */
  sigTxnFee: number | null;
  atmFee: number | null;
  /** Percent of what is spent abroad. */
  foreign_fee: number | null;
}

/** A loan, with its figures for the requested amount and credit. */
export interface LoanRecord extends OfferRecord {
  pdtType: LoanType;
  /** "Purchase", "Refinance", "New Car", "Used Car"; empty if the loan can be used for anything. */
  purpose: string;
  loan_amt: number;
  down_payment: number | null;
  /** Months until it is paid back. */
  term: number;
  /** The yearly interest rate, and the same with all fees. */
  rate: number;
  apr: number;
  apr_details: 'Fixed' | 'Variable';
  monthlyPayment: number;
  /**
   * Everything that the lender charges for the loan. `points` and `orig_fee` are parts of it, in percent of the loan.
   */
  new_fee: number;
  points: number | null;
  orig_fee: number | null;
  /** For home-equity loans: the fees for the application and for closing. */
  app_fee: number | null;
  cls_fee: number | null;
  /** The fee for ending the loan early, and the months during which it applies. */
  e_cls_fee: number | null;
  e_cls_period: number | null;
  /** Levels of credit that the lender takes: "Excellent, Good". */
  minStanding: string;
}

/** The filters that were changed. Each is a text, and has the same name as in the page's address. */
export interface ProductFilters {
  /** Kinds of institutions: "bank", "cu", or "ecu" for credit unions that the member can join. */
  pr?: string;
  /** Banking kinds: "online", "traditional". */
  branch?: string;
  /** A place such as "Albany, NY", which must have a branch nearby. */
  loc?: string;
  /** The balance. */
  da?: string;
  /** Account types of the savings page: "sv", "mm", "cd". */
  at?: string;
  /** Months. For a CD the shortest and the longest term, "12,24"; for a personal loan all accepted terms. */
  term?: string;
  /** Monthly fees: "n" none, "w" can be avoided, "y" always. */
  mfee?: string;
  /** "y": prepaid debit cards instead of checking accounts. */
  dca?: string;
  /** Kinds of cards. */
  dc?: string;
  /** Fees abroad: "n" none, "y" some. */
  ft?: string;
  /** Features that an account must have, by their numbers in the list of features. */
  ftr?: string;
  /** "y": only with rewards. */
  rw?: string;
  /** "y": only with a debit card. */
  ndc?: string;
  /** "s": for students too. */
  ut?: string;
  /** The loan. */
  amt?: string;
  /** The member's down payment for a house or a car. */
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
  /** The name of the requested institution, if it exists. */
  inst_name?: string;
  /** There is no place with the requested name. */
  unknown_place?: true;
}

/** An institution that offers the products of a list. */
export interface Provider {
  name: string;
  /** The institution's part of page addresses. */
  slug: string;
  rating: number;
  reviews: number;
  /** Set when the request names a place: the distance to the nearest branch, and a link to directions. */
  distanceText?: string;
  distanceUrl?: string;
}

/** What is shown below a list. */
export interface ProductListMore {
  /** Institutions that pay for their place. */
  featured: Provider[];
  /** For personal loans: institutions with a branch near the place. */
  nearby: Provider[];
  questions: ExpertAnswer[];
  experts: ExpertEntry[];
  /** Only for personal loans: what other members rate most, and the same list for cities. */
  popular?: (ProductRecord | LoanRecord)[];
  crosslinks?: CrossLinkData;
}

export interface ProductCalls {
  'products/list': { data: ProductListRequest; answer: ProductList };
  'products/more': { data: ProductListRequest; answer: ProductListMore };
  /** Products that still exist, in the requested order, with the same figures as in the list that they come from. */
  'products/compare': {
    data: { ids: number[]; list: ProductListRequest };
    answer: { people: (ProductRecord | LoanRecord)[] };
  };
}
