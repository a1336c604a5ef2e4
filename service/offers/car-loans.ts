import type { LoanOffer } from '../../contract/offers.ts';
import { costOf } from '../accounts/debts.ts';
import { centsOf } from '../core/cents.ts';
import { now } from '../core/clock.ts';
import type { Member } from '../state.ts';
import { isPaidByOthers, rateOf } from '../figures/account.ts';
import { balance } from '../figures/balances.ts';
import type { Account } from '../records/money-records.ts';
import { loanOffers } from './personal-loans.ts';

/**
 * The percent that the rate rises for an old car, for one with many miles, and for one that is worth less than its
 * loan. Only its owner can tell us about this, so the lists of all rates don't include it.
 */
function surcharge({ tradeLineUserData }: Account, cents: number): number {
  const { carYear, carMileage, carEstimatedValue } = tradeLineUserData;
  const is_old = carYear != null && now().getFullYear() - carYear > 10;
  const is_worn = carMileage != null && carMileage > 149_999;
  const is_short = carEstimatedValue != null && carEstimatedValue < cents / 200;
  return [is_old, is_worn, is_short].filter(Boolean).length * 0.5;
}

/**
 * What lenders ask for taking over this loan, if the rate is lower and all payments together are less than what is left
 * to pay. The best offer comes first. Nobody takes over a lease, a loan with overdue payments, or one that somebody else
 * pays.
 */
export function carLoanOffers(member: Member, loan: Account): LoanOffer[] {
  const cents = balance(member, loan);
  if (cents <= 0 || loan.amountPastDue || isPaidByOthers(loan) || loan.tradeLineUserData.loanLease === false) return [];
  const { ends, total } = costOf(member, loan);
  return loanOffers(member, 'car-loans', { li: 'r', amt: String(cents / 100) }, surcharge(loan, cents))
    .filter(({ displayApr }) => displayApr < rateOf(loan))
    .filter(({ monthlyPayment, termLength }) => !ends || centsOf(monthlyPayment) * termLength < total)
    .map((offer) => ({ ...offer, rateId: `${offer.offerId}-${offer.displayApr}` }));
}
