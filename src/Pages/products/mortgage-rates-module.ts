/*
 * Derives the description of the mortgage list from the query in the page's address and shows it
 * in the shared product page. The loan amount is read from the query first, because the down
 * payment starts at a value that depends on it. When the address data changes, the description is
 * computed anew.
 */
import { Component, computed } from '@angular/core';
import { usualDown, usualLoans } from '../../../contract/products.ts';
import { type ListingAddress, ListingGuard } from '../../shared/listing/listing-guard';
import { readFilters } from '../../shared/listing/filters';
import type { ProductKind } from '../../shared/listing/product-kind';
import { ProductPage } from '../../shared/listing/product-page';
import { pageRoutes } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { amount, credit, ownCredit } from './loan-filters';
import { institutions } from './provider-filters';

/**
 * Used both to read the amount from the query and as the first filter of the list, so the two
 * agree on its id and default. It depends on neither member nor address, so one object can be
 * shared.
 */
const loan = amount('amt', 'Loan amount', usualLoans['mrtg-rates'], [50_000, 3_000_000]);

/** `query`: the query of the page's address. The usual down payment depends on the loan amount in it. */
function mortgages(query: ListingAddress['query']): ProductKind {
  const crd = ownCredit();
  const { amt } = readFilters([loan], query, {});
  return {
    base: 'mortgage-rates',
    page: 'mrtg-rates',
    title: 'Mortgage Rates',
    pageName: 'mortgage rates',
    producttype: {
      id: 'pt',
      title: 'Mortgage for',
      kind: 'one',
      value: 'p',
      choices: [
        { value: 'p', text: 'Purchase' },
        { value: 'r', text: 'Refinance' },
      ],
    },
    filters: [
      loan,
      {
        ...amount('dp', 'Down payment', usualDown('mrtg-rates', Number(amt)), [0, 3_000_000]),
        // Only a refinance, 'r', fails this test. A purchase or a missing type passes.
        when: ({ pt }) => pt !== 'r',
      },
      {
        id: 'lt',
        title: 'Loan Type',
        kind: 'any',
        value: '30f,15f,7a,5a',
        choices: [
          { value: '30f', text: '30-year fixed' },
          { value: '15f', text: '15-year fixed' },
          { value: '7a', text: '7/1 ARM', tip: 'The rate is fixed for seven years. Then it can change each year.' },
          { value: '5a', text: '5/1 ARM', tip: 'The rate is fixed for five years. Then it can change each year.' },
        ],
      },
      credit(crd),
      institutions('bank,cu,mc'),
    ],
    sorts: { ftr: 'Featured', apr: 'Lowest APR', pay: 'Lowest monthly payment', fee: 'Lowest lender fees' },
    fixed: { crd },
    // The search knows the mortgage type as `li`, not `pt`: { pt: 'r', amt: '300000' } becomes {
    // amt: '300000', li: 'r' }. Without a type, no `li` is added.
    searchParam: ({ pt, ...changed }) => ({ ...changed, ...(pt && { li: pt }) }),
    compare: { base: 'Mortgage Rates' },
  };
}

/** Rates for mortgages and for refinancing. */
@Component({
  selector: 'mortgage-rates',
  imports: [ProductPage],
  template: `<product-page [kind]="kind()" [address]="data()" />`,
})
export class MortgageRates extends RoutePage<ListingAddress> {
  protected readonly kind = computed(() => mortgages(this.data().query));
}

export const RoutePageModule = pageRoutes(MortgageRates, ListingGuard);
