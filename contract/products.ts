/** The pages that list products. Each kind of box has figures of its own. */
export type ProductPageKind = 'savings' | 'checking' | 'mrtg-rates' | 'heloc' | 'car-loans' | 'personal-loans';

export type ProductType = 'Savings' | 'Money Market' | 'CD' | 'Checking' | 'Prepaid Card';

/** One offer. Amounts are dollars, rates per cent. */
export interface ProductRecord {
  id: number;
  name: string;
  inst_name: string;
  /** In the addresses of the institution. */
  inst_slug: string;
  inst_type: 'bank' | 'cu';
  pdtType: ProductType;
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

/** The filters that were changed, each as a text, under the names that they have in the page's address. */
export interface ProductFilters {
  /** Kinds of institutions: "bank", "cu". */
  pr?: string;
  /** Banking kinds: "online", "traditional". */
  branch?: string;
  /** With a branch near this place: "Albany, NY". */
  loc?: string;
  /** The balance. */
  da?: string;
  /** Account types of the savings page: "sv", "mm", "cd". */
  at?: string;
  /** Shortest and longest term of a CD in months: "12,24". */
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

export interface ProductList {
  people: ProductRecord[];
  total: number;
  currentPage: number;
  totalPages: number;
  /** Of the institution that was asked for, if there is such a one. */
  inst_name?: string;
}

export interface ProductCalls {
  'products/list': { data: ProductListRequest; answer: ProductList };
  /** Those that still exist, in the order asked for. `da` is the balance, as in the list. */
  'products/compare': { data: { ids: number[]; da?: string }; answer: { people: ProductRecord[] } };
}
