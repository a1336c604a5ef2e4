/*
 * Describes the list of car loans as data for the product page. `carLoans` puts together the
 * filters, sorts and texts, and hands over `searchParam`, which turns filter values into a
 * request, and `pixelParams`, which turns a loan into ad parameters. The loan type `pt` decides
 * which amount applies and whether there is a down payment, both in the filters and in the
 * request.
 */
import { type LoanRecord, type ProductFilters, usualDown, usualLoans } from '../../../contract/products.ts';
import type { FilterValues } from '../../shared/listing/filters';
import type { ProductKind } from '../../shared/listing/product-kind';
import type { Pairs } from '../../shared/pixels/pixel';
import { amount, credit, ownCredit } from './loan-filters';
import { institutions } from './provider-filters';

const usual = usualLoans['car-loans'];
const usual_down = usualDown('car-loans', usual);

/** Purchases and refinancing have separate amounts, so that switching between them doesn't lose either. */
export function searchParam({ pt, la, ra, dp, ...changed }: FilterValues): ProductFilters {
  const is_refinance = pt === 'r';
  const amt = is_refinance ? ra : la;
  // Unset and empty values are left out, but a down payment of `'0'` is sent, as a non-empty
  // string is truthy. For `pt: 'r'`, `la: '30000'` and `ra: '9000'`, the request has `li: 'r'` and
  // `amt: '9000'`.
  return { ...changed, ...(pt && { li: pt }), ...(amt && { amt }), ...(dp && !is_refinance && { dp }) };
}

/**
 * The keys have to match a loan's `purpose` exactly, as an unlisted purpose is reported as
 * `new-car`.
 */
const sections: Record<string, string> = { Refinance: 'refinance', 'Used Car': 'used-car' };

export const pixelParams = ({ inst_name, loan_amt, term, purpose }: LoanRecord): Pairs => ({
  adview_offer_type: 'Car_Loan_Offer',
  adview_extra_params: `${inst_name}_${loan_amt}_${term}_month`,
  adview_section: sections[purpose] ?? 'new-car',
});

/**
 * The filter starts at `usual_down`, which matches a choice only if it is one of these amounts.
 */
const dnPaymentItems = [0, 1_000, 2_500, 5_000, 10_000];

export function carLoans(): ProductKind {
  // Read once, so that the credit filter and `fixed` get the same value.
  const crd = ownCredit();
  return {
    base: 'car-loans',
    page: 'car-loans',
    title: 'Car Loans',
    pageName: 'car loans',
    producttype: {
      id: 'pt',
      title: 'Loan for',
      kind: 'one',
      value: 'p',
      choices: [
        { value: 'p', text: 'New Car' },
        { value: 'u', text: 'Used Car' },
        { value: 'r', text: 'Refinance' },
      ],
    },
    filters: [
      { ...amount('la', 'Loan amount', usual, [1_000, 150_000]), when: ({ pt }) => pt !== 'r' },
      { ...amount('ra', 'Refinance amount', usual, [1_000, 150_000]), when: ({ pt }) => pt === 'r' },
      {
        id: 'dp',
        title: 'Down payment',
        kind: 'one',
        value: String(usual_down),
        choices: dnPaymentItems.map((dollars) => ({
          value: String(dollars),
          text: dollars ? `$${dollars.toLocaleString('en-US')} down` : 'No down payment',
        })),
        front: true,
        // Goes with `searchParam`, which drops `dp` for refinancing; change both together.
        when: ({ pt }) => pt !== 'r',
      },
      {
        id: 'ld',
        title: 'Loan Term',
        kind: 'any',
        value: '36,48,60,72',
        choices: [36, 48, 60, 72].map((months) => ({ value: String(months), text: `${months} months` })),
      },
      credit(crd),
      institutions('bank,cu'),
    ],
    sorts: { ftr: 'Featured', apr: 'APR', pay: 'Monthly payment' },
    fixed: { crd },
    // Older links use this name for the list.
    specials: { rates: {} },
    searchParam,
    pixel_params: pixelParams,
    compare: { base: 'Car Loans' },
  };
}
