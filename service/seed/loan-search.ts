import type { InsuranceType } from '../../contract/insurance.ts';
import type { LoanRequestRecord } from '../../contract/offers.ts';

export interface LoanSearchSeed {
  /** What the member asked lenders for, on which day, and how many lenders have answered. */
  loanSearch: { request: LoanRequestRecord; day: string; answered: number } | null;
  /** Kinds of insurance that the member doesn't need. */
  uninsured: InsuranceType[];
}

export const seedLoanSearch = (): LoanSearchSeed => ({ loanSearch: null, uninsured: [] });
