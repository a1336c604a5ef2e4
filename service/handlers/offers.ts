import type { OffersRecord } from '../../contract/offers.ts';
import { carLoanOffer } from '../car-loans.ts';
import { on } from '../registry.ts';

/** A lender's offer for the open car loan. */
on('get-offers', ({ member }): OffersRecord => {
  const loan = member.report.accounts.tradelines.opened.auto?.[0];
  const offer = loan && carLoanOffer(loan);
  if (!offer) return { carLoansEd: {}, autoEditorRatings: {}, autoProductInfo: {} };
  return {
    carLoansEd: { [loan.tradeLineLogicalId]: [offer] },
    autoEditorRatings: { clearwater: { overall: 4.5, url: '/marketplace/cars-for-me' } },
    autoProductInfo: { clearwater: { name: offer.lender, details: ['No fees', 'Answers within a day'] } },
  };
});

on('get-prequal-eligibility', ({ member }) => ({ eligible: member.signon.full }));
