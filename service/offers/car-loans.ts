import type { LoanOffer } from '../../contract/offers.ts';
import type { TradelineRecord } from '../../contract/report.ts';
import { now } from '../core/clock.ts';
import { centsOf } from '../core/cents.ts';
import { loanOffer } from './personal-loans.ts';
import { type Lender, lenders } from '../seed/lenders.ts';

const terms = [48, 60, 36];

/** Per cent that an old car adds, one that was driven much, and one that is worth less than is owed for it. */
function surcharge({ currentBalance, tradeLineUserData }: TradelineRecord): number {
  const { carYear, carMileage, carEstimatedValue } = tradeLineUserData;
  const is_old = carYear != null && now().getFullYear() - carYear > 10;
  const is_worn = carMileage != null && carMileage > 149_999;
  const is_short = carEstimatedValue != null && carEstimatedValue < currentBalance / 2;
  return [is_old, is_worn, is_short].filter(Boolean).length * 0.5;
}

function refinance(lender: Lender, base: number, months: number, loan: TradelineRecord): LoanOffer {
  const rate = Math.round((base + (months - 48) * 0.025 + surcharge(loan)) * 10) / 10;
  return {
    ...loanOffer(lender, { cents: centsOf(loan.currentBalance), rate, months }),
    rateId: `${lender.id}-${months}-${rate}`,
  };
}

/** What lenders would take this loan over for, the best first. */
export const carLoanOffers = (loan: TradelineRecord): LoanOffer[] =>
  loan.currentBalance > 0
    ? terms.flatMap((months) =>
        lenders.flatMap((lender) => (lender.car ? refinance(lender, lender.car, months, loan) : [])),
      )
    : [];

export const carLoanOffer = (loan: TradelineRecord): LoanOffer | undefined => carLoanOffers(loan)[0];
