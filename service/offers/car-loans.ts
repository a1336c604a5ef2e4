import type { LoanOffer } from '../../contract/offers.ts';
import { now } from '../core/clock.ts';
import { loanOffer } from './personal-loans.ts';
import { type Lender, lenders } from '../seed/lenders.ts';
import { balance, rateOf } from '../figures/account.ts';
import type { Account, Holder } from '../seed/money-records.ts';

const terms = [48, 60, 36];

/**
 * The percent that the rate rises for an old car, for one with many miles, and for one that is worth less than its
 * loan.
 */
function surcharge({ tradeLineUserData }: Account, cents: number): number {
  const { carYear, carMileage, carEstimatedValue } = tradeLineUserData;
  const is_old = carYear != null && now().getFullYear() - carYear > 10;
  const is_worn = carMileage != null && carMileage > 149_999;
  const is_short = carEstimatedValue != null && carEstimatedValue < cents / 200;
  return [is_old, is_worn, is_short].filter(Boolean).length * 0.5;
}

function refinance(lender: Lender, base: number, months: number, loan: Account, cents: number): LoanOffer {
  const rate = Math.round((base + (months - 48) * 0.025 + surcharge(loan, cents)) * 10) / 10;
  return {
    ...loanOffer(lender, { cents, rate, months }),
    rateId: `${lender.id}-${months}-${rate}`,
  };
}

/** What lenders ask for taking over this loan, if it's less than the member's rate. The best offer comes first. */
export function carLoanOffers(holder: Holder, loan: Account): LoanOffer[] {
  const cents = balance(holder, loan);
  if (cents <= 0) return [];
  const offers = terms.flatMap((months) =>
    lenders.flatMap((lender) => (lender.car ? refinance(lender, lender.car, months, loan, cents) : [])),
  );
  return offers.filter(({ displayApr }) => displayApr < rateOf(loan));
}

export const carLoanOffer = (holder: Holder, loan: Account): LoanOffer | undefined => carLoanOffers(holder, loan)[0];
