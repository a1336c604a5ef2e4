import type { InsuranceType } from './insurance.ts';

/** A loan that a lender offers. Amounts are dollars, rates percent a year, terms months. */
export interface LoanOffer {
  offerId: string;
  originator: { id: string; lender: string; images?: { url: string }[] };
  loanAmount: number;
  termLength: number;
  displayApr: number;
  monthlyPayment: number;
  /** A fee that is charged once. The payments include it. */
  estimatedFee: number;
  /** Where to apply. */
  url: string;
  /** Empty for members without a score. */
  approvalOddsRating: string;
  marketingBullets: string[];
  disclosure?: string;
  /** The lender's id, if it is a credit union that may not accept this member. */
  must_join?: string;
  /** For car loans: the id of the rate. It changes when more is known about the car. */
  rateId?: string;
}

/** The ratings of a lender by members and by our editors, out of 5. */
export interface LenderRating {
  rating: number;
  votes: number;
  editor: number;
  /** The address of the whole review. */
  url: string;
}

/** Offers with the same amount and term. */
export interface LoanOfferGroup {
  amount: number;
  months: number;
  offers: LoanOffer[];
}

export interface OffersRecord {
  /** Offers by the id of the loan in the credit report. Offers under any other id are for any car. */
  carLoansEd: Record<string, LoanOffer[]>;
  /**
   * The cents that each of these loans still costs if the member keeps it, with all interest. Loans whose payments don't
   * repay them within thirty years are left out.
   */
  carLoansLeft: Partial<Record<string, number>>;
  /** Personal loans that partners offer to everybody. */
  personalLoansEd: LoanOfferGroup[];
  /** By lender. */
  ratings: Record<string, LenderRating>;
}

/** What a member wants to borrow, and the details that lenders need for it. */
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
  /** The same number, enciphered so that only the service can read it. */
  phoneNumber?: string;
}

export const loanRange = [1_000, 100_000] as const;

/** The result of asking the lenders. */
export interface PrequalOffers {
  offerCount: number;
  offerGroups: LoanOfferGroup[];
  /** The indexes of the groups that match the request. The other groups come close to it. */
  indexesToShow: number[];
  /** The names of lenders that made no offer. */
  noOfferLenders: string[];
  /** As markup. */
  disclosures: { lender: string; content: string }[];
  /** By lender. */
  ratings: Record<string, LenderRating>;
}

export interface PrequalSearch {
  /** "NONE": no lender was asked yet. "PENDING": some haven't answered. */
  status: 'NONE' | 'PENDING' | 'DONE';
  /** The number of offers so far, and the percentage of lenders that have answered. */
  found: number;
  progress: number;
  /** Set once all lenders have answered. */
  value?: PrequalOffers;
  /** What the member asked for last, without the phone number. It is kept after the answers have ended. */
  request?: LoanRequestRecord;
}

/** What the rate for a car depends on: its year, and the codes of `carMileages` and `carValues`. */
export interface Vehicle {
  vehicleYear: number;
  vehicleMileage: number;
  vehicleValue: number;
}

/** The mileage for each code. The code is the upper limit of its range. */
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
  /** The member doesn't need this insurance, so it isn't offered on the dashboard anymore. */
  'POST offers/no-insurance': { data: { type: InsuranceType }; answer: object };
  'get-offers': { answer: OffersRecord };
  /**
   * Saves what the member enters about the car, and returns the id of the lender's rate for it; empty if the lender has
   * no offer for this car.
   */
  'get-rate-id': { data: Vehicle & { rateId: string; tradeLineLogicalId: string }; answer: { rateId: string } };
  /** Whether lenders can be asked about this member. They also need the member's consent. */
  'get-prequal-eligibility': { answer: { eligible: boolean } };
  /** Asks the lenders again. Without consent it is refused with "User has not consent". */
  'start-prequal-search': {
    data: LoanRequestRecord & { consent: boolean; adview_pq_start_view_id?: string };
    answer: object;
  };
  'get-prequal-offers': { answer: PrequalSearch };
}
