/*
 * Builds the description of the home equity list and gives it to the shared product page, along
 * with the address data of the route. The description holds the filters, the sort orders and the
 * fixed values. It is made once for each page instance and doesn't look at the address.
 */
import { Component } from '@angular/core';
import { usualLoans } from '../../../contract/products.ts';
import { type ListingAddress, ListingGuard } from '../../shared/listing/listing-guard';
import type { ProductKind } from '../../shared/listing/product-kind';
import { ProductPage } from '../../shared/listing/product-page';
import { pageRoutes } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { amount, credit, ownCredit } from './loan-filters';
import { institutions } from './provider-filters';

function homeEquity(): ProductKind {
  // Read once and used twice, for the start of the credit filter and in `fixed`, so that the two
  // can't differ.
  const crd = ownCredit();
  return {
    base: 'home-equity-loans',
    page: 'heloc',
    title: 'Home Equity Loans',
    pageName: 'home equity loans',
    filters: [
      amount('amt', 'Loan amount', usualLoans.heloc, [10_000, 500_000]),
      {
        id: 'at',
        title: 'Loan Type',
        kind: 'any',
        value: 'hl,he',
        choices: [
          { value: 'hl', text: 'Home equity loans' },
          { value: 'he', text: 'Home equity lines of credit' },
        ],
      },
      {
        id: 'fee',
        title: 'Fees',
        kind: 'all',
        value: '',
        choices: [
          { value: 'app', text: 'No application fee' },
          { value: 'cls', text: 'No closing fees' },
          { value: 'ecls', text: 'No early closure fee', tip: 'You can pay it all back at any time, at no cost.' },
        ],
      },
      credit(crd),
      institutions('bank,cu,mc'),
    ],
    sorts: { ftr: 'Featured', apr: 'Lowest APR', pay: 'Lowest monthly payment', fee: 'Lowest fees' },
    fixed: { crd },
    compare: { base: 'Home Equity Loans' },
  };
}

/** Loans and lines of credit that are secured by a home. */
@Component({
  selector: 'home-equity-page',
  imports: [ProductPage],
  template: `<product-page [kind]="kind" [address]="data()" />`,
})
export class HomeEquityPage extends RoutePage<ListingAddress> {
  /**
   * A plain field is enough, since nothing in the description depends on the query. The credit
   * level is the one at the time the page is created.
   */
  protected readonly kind = homeEquity();
}

export const RoutePageModule = pageRoutes(HomeEquityPage, ListingGuard);
