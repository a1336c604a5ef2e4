/** A loan that a lender offers. Amounts are dollars, rates per cent a year, terms months. */
export interface LoanOffer {
  offerId: string;
  originator: { id: string; lender: string; images?: { url: string }[] };
  loanAmount: number;
  termLength: number;
  displayApr: number;
  monthlyPayment: number;
  /** Once, at the start. */
  estimatedFee: number;
  /** Where to apply. */
  url: string;
  approvalOddsRating: string;
  marketingBullets: string[];
  disclosure?: string;
  /** Of a car loan: the rate behind it. It changes with what is known of the car. */
  rateId?: string;
}

/** What members think of a lender, and our editors; both out of 5. */
export interface LenderRating {
  rating: number;
  votes: number;
  editor: number;
  /** The whole review. */
  url: string;
}

/** Offers of one amount and term. */
export interface LoanOfferGroup {
  amount: number;
  months: number;
  offers: LoanOffer[];
}

export interface OffersRecord {
  /** By the id of the loan in the credit report. What stands under another id is for any car. */
  carLoansEd: Record<string, LoanOffer[]>;
  /** Personal loans that partners offer without being asked. */
  personalLoansEd: LoanOfferGroup[];
  /** By lender. */
  ratings: Record<string, LenderRating>;
}

/** What a member wants to borrow, and says about themselves for it. */
export interface LoanRequestRecord {
  idealAmount?: number;
  idealMonthlyPayment?: number;
  employment?: string;
  annualIncome?: number;
  ownership?: string;
  reason?: string;
  directDeposit?: string;
  /** Digits. */
  phoneForPrequal?: string | null;
  /** The same, sealed for the service. */
  phoneNumber?: string;
}

export const loanRange = [1_000, 100_000] as const;

/** What came of asking the lenders. */
export interface PrequalOffers {
  offerCount: number;
  offerGroups: LoanOfferGroup[];
  /** Places of the groups that are for what was asked. The others are near it. */
  indexesToShow: number[];
  /** Names of those that made no offer. */
  noOfferLenders: string[];
  /** As markup. */
  disclosures: { lender: string; content: string }[];
  /** By lender. */
  ratings: Record<string, LenderRating>;
}

export interface PrequalSearch {
  /** "NONE": no lender was asked yet. "PENDING": some haven't answered. */
  status: 'NONE' | 'PENDING' | 'DONE';
  /** Offers so far, and how many per cent of the lenders have answered. */
  found: number;
  progress: number;
  /** Once all have. */
  value?: PrequalOffers;
}

/** What decides about the rate of a car: its year, and the codes of `carMileages` and `carValues`. */
export interface Vehicle {
  vehicleYear: number;
  vehicleMileage: number;
  vehicleValue: number;
}

/** Each code is the upper end of its band. */
export const carMileages: Record<number, string> = {
  9999: 'below 10k',
  49999: '10k - 49k',
  99999: '50k - 99k',
  149999: '100k - 149k',
  175000: 'over 150k',
};

export const carValues: Record<number, string> = {
  1000: 'below $5k',
  5000: '$5k - $9k',
  10000: '$10k - $19k',
  20000: '$20k - $34k',
  35000: '$35k - $49k',
  65000: 'over $50k',
};

export interface OffersCalls {
  'get-offers': { answer: OffersRecord };
  /** Keeps what the member says of the car, and tells the rate that the lender has for it. */
  'get-rate-id': { data: Vehicle & { rateId: string; tradeLineLogicalId: string }; answer: { rateId: string } };
  /** Whether lenders may be asked, which needs the member's consent first. */
  'get-prequal-eligibility': { answer: { eligible: boolean } };
  /** Asks them anew. Without consent it is refused: "User has not consent". */
  'start-prequal-search': {
    data: LoanRequestRecord & { consent: boolean; adview_pq_start_view_id?: string };
    answer: object;
  };
  'get-prequal-offers': { answer: PrequalSearch };
}
