import type { LoanOffer } from '../../contract/offers.ts';
import type { TradelineRecord } from '../../contract/report.ts';
import { now } from '../core/clock.ts';
import { centsOf } from '../figures/derive.ts';
import { loanOffer } from './personal-loans.ts';
import { type Lender, lenders } from '../seed/lenders.ts';

const terms = [48, 60, 36];

/**
 * The percent that the rate rises for an old car, for one with many miles, and for one that is worth less than its
 * loan.
 */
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

/** The rates at which lenders would take over this loan, the best first. */
export const carLoanOffers = (loan: TradelineRecord): LoanOffer[] =>
  loan.currentBalance > 0
    ? terms.flatMap((months) =>
        lenders.flatMap((lender) => (lender.car ? refinance(lender, lender.car, months, loan) : [])),
      )
    : [];

export const carLoanOffer = (loan: TradelineRecord): LoanOffer | undefined => carLoanOffers(loan)[0];
