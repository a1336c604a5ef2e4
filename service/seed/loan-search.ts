import type { LoanRequestRecord } from '../../contract/offers.ts';

export interface LoanSearchSeed {
  /** What the member asked lenders for, on which day, and how many lenders have answered. */
  loanSearch: { request: LoanRequestRecord; day: string; answered: number } | null;
  /** The ids of the vehicles for which the member needs no insurance, because none of them is a car. */
  uninsured: string[];
}

export const seedLoanSearch = (): LoanSearchSeed => ({ loanSearch: null, uninsured: [] });
