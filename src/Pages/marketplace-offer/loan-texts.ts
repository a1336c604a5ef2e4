import type { LoanOffer } from '../../../contract/offers.ts';
import type { Pairs } from '../../shared/pixels/pixel';
import { numberToCurrency } from '../../shared/util/numbers';

/** "A", "A and B", "A, B and C". */
export const namesInText = (names: readonly string[]): string =>
  names.length > 1 ? `${names.slice(0, -1).join(', ')} and ${names.at(-1)}` : (names[0] ?? '');

export const groupHeading = (group: { amount: number; months: number }): string =>
  `${numberToCurrency(group.amount)} Loan for ${group.months} Months`;

/** How a search goes on: `more` than were there before. */
export const foundLine = (count: number, more: boolean): string =>
  `${count}${more ? ' MORE' : ''} ${count === 1 ? 'OFFER' : 'OFFERS'} FOUND`;

const kinds = {
  personal: { type: 'Personal_Loan_PQ_Offer', event: 'apply_cc', more: {} },
  car: {
    type: 'Car_Loan_ED_Offer',
    event: 'apply_car_loan_offer',
    more: { adview_section: 'car-savings-alert', utm_source: 'marketplace', utm_action: 'apply-now' },
  },
};
export type LoanKind = keyof typeof kinds;

/** The name under which an application is counted. */
export const applyEvent = (kind: LoanKind): string => kinds[kind].event;

/** For the pixels of an offer. */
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
