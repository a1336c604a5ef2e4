import type { LoanOffer } from '../../../contract/offers.ts';
import type { Pairs } from '../pixels/pixel';
import { cents } from '../util/money';
import { numberToCurrency } from '../util/numbers';

/** Joins names: "A", "A and B", "A, B and C". */
export const namesInText = (names: readonly string[]): string =>
  names.length > 1 ? `${names.slice(0, -1).join(', ')} and ${names.at(-1)}` : (names[0] ?? '');

export const groupHeading = (group: { amount: number; months: number }): string =>
  `${numberToCurrency(group.amount)} Loan for ${group.months} Months`;

/** The number of offers found. `more`: these are in addition to the offers that are already visible. */
export const foundLine = (count: number, more: boolean): string =>
  `${count}${more ? ' MORE' : ''} ${count === 1 ? 'OFFER' : 'OFFERS'} FOUND`;

/** The cents that a loan costs until it is paid back. */
export const totalOf = ({ monthlyPayment, termLength }: LoanOffer): number => cents(monthlyPayment) * termLength;

const kinds = {
  personal: { type: 'Personal_Loan_PQ_Offer', event: 'apply_cc', more: {} },
  car: {
    type: 'Car_Loan_ED_Offer',
    event: 'apply_car_loan_offer',
    more: { adview_section: 'car-savings-alert', utm_source: 'marketplace', utm_action: 'apply-now' },
  },
};
export type LoanKind = keyof typeof kinds;

/** The name of the event that counts an application. */
export const applyEvent = (kind: LoanKind): string => kinds[kind].event;

/** The values that an offer's pixels send. */
export function offerPairs(kind: LoanKind, offer: LoanOffer, more: Pairs): Pairs {
  const { offerId, originator, loanAmount, termLength } = offer;
  return {
    adview_offer_type: kinds[kind].type,
    adview_offer_id: offerId,
    adview_extra_params: `${originator.lender}_${loanAmount}_${termLength}_months`,
    alertview_uuid: offerId,
    ...kinds[kind].more,
    ...more,
  };
}
