import type { CarLoanOffer } from '../contract/offers.ts';
import type { TradelineRecord } from '../contract/report.ts';

/** What a lender would take over this loan for. */
export const carLoanOffer = ({ currentBalance }: TradelineRecord): CarLoanOffer | undefined =>
  currentBalance > 0
    ? {
        id: 'o1',
        lenderId: 'clearwater',
        lender: 'Clearwater Credit Union',
        rate: 4.9,
        months: 48,
        monthlyPayment: 262.48,
        link: '/marketplace/cars-for-me',
      }
    : undefined;
