/** Refinancing of one car loan, as a lender offers it. */
export interface CarLoanOffer {
  id: string;
  lenderId: string;
  lender: string;
  /** Percent a year. */
  rate: number;
  months: number;
  monthlyPayment: number;
  link: string;
}

export interface OffersRecord {
  /** By the id of the loan in the credit report. */
  carLoansEd: Record<string, CarLoanOffer[]>;
  /** By lender. */
  autoEditorRatings: Record<string, { overall: number; url: string }>;
  autoProductInfo: Record<string, { name: string; details: string[] }>;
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

export interface OffersCalls {
  'get-offers': { answer: OffersRecord };
  /** Whether lenders may be asked, which needs the member's consent first. */
  'get-prequal-eligibility': { answer: { eligible: boolean } };
}
