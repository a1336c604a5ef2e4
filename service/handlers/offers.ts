import type { OffersRecord } from '../../contract/offers.ts';
import { on } from '../registry.ts';

/** A lender's offer for the open car loan. */
on('get-offers', ({ member }): OffersRecord => {
  const loan = member.report.accounts.tradelines.opened.auto?.[0];
  if (!loan) return { carLoansEd: {}, autoEditorRatings: {}, autoProductInfo: {} };
  const offer = {
    id: 'o1',
    lenderId: 'clearwater',
    lender: 'Clearwater Credit Union',
    rate: 4.9,
    months: 48,
    monthlyPayment: 262.48,
    link: '/marketplace/cars-for-me',
  };
  return {
    carLoansEd: { [loan.tradeLineLogicalId]: [offer] },
    autoEditorRatings: { clearwater: { overall: 4.5, url: '/marketplace/cars-for-me' } },
    autoProductInfo: { clearwater: { name: offer.lender, details: ['No fees', 'Answers within a day'] } },
  };
});

on('get-prequal-eligibility', ({ member }) => ({ eligible: member.signon.full }));
