import type { InsuranceType } from '../../contract/insurance.ts';
import type { LoanRequestRecord } from '../../contract/offers.ts';

export interface LoanSeed {
  /** What the member asked lenders for, and how many lenders have answered. */
  loanSearch: { request: LoanRequestRecord; answered: number } | null;
  /** Kinds of insurance that the member doesn't need. */
  uninsured: InsuranceType[];
}

export const seedLoans = (): LoanSeed => ({ loanSearch: null, uninsured: [] });

export interface Lender {
  id: string;
  /** The name of an institution, which has the reviews. */
  name: string;
  /** Percent a year for 48 months. A longer term costs more. */
  car?: number;
  /**
   * The rate for a personal loan, with its fee in percent, the largest amount, and how large a share of the income it
   * may be.
   */
  personal?: { rate: number; fee: number; most: number; share_of_income: number };
  bullets: string[];
}

/** The lender with the best rate comes first. */
export const lenders: Lender[] = [
  {
    id: 'clearwater',
    name: 'Clearwater Credit Union',
    car: 4.9,
    personal: { rate: 8.4, fee: 0, most: 30_000, share_of_income: 0.12 },
    bullets: ['No fees', 'Answers within a day'],
  },
  {
    id: 'harbor',
    name: 'Harbor Bank',
    car: 5.4,
    personal: { rate: 9.9, fee: 1, most: 50_000, share_of_income: 0.15 },
    bullets: ['A lower rate with automatic payments', 'Branches in Albany and New York'],
  },
  {
    id: 'juniper',
    name: 'Juniper Bank',
    personal: { rate: 11.2, fee: 2, most: 100_000, share_of_income: 0.2 },
    bullets: ['Money on the next business day', 'Choose the day on which you pay'],
  },
  {
    id: 'lakeside',
    name: 'Lakeside Credit Union',
    car: 5.9,
    bullets: ['Takes over loans with any mileage'],
  },
  {
    id: 'larkspur',
    name: 'Larkspur Online Bank',
    // This lender gives only small loans, so it declines most requests.
    personal: { rate: 7.9, fee: 0, most: 4_000, share_of_income: 0.1 },
    bullets: ['The lowest rate for small amounts'],
  },
];
