/*
 * Shows the savings lists through one page class, which supplies the table of kinds while the rest
 * of its logic comes from the base class. The deposit in the query is also passed to the
 * navigation inside the list.
 */
import { Component } from '@angular/core';
import { ListingGuard } from '../../shared/listing/listing-guard';
import { ProductPage } from '../../shared/listing/product-page';
import { pageRoutes } from '../../shared/page/route-guard';
import { BankSubNav } from './bank-sub-nav';
import { BankingPage } from './banking-page';
import { savingsKinds } from './savings-kinds';

/** The list of savings accounts, money market accounts and certificates of deposit. */
@Component({
  selector: 'savings-page',
  imports: [BankSubNav, ProductPage],
  template: `
    <product-page [kind]="kind()" [address]="data()">
      <bank-sub-nav [deposit]="data().query['da']" />
    </product-page>
  `,
})
export class SavAccPage extends BankingPage {
  /**
   * With `override`, compiling fails if the base class no longer has this member.
   */
  protected override readonly kinds = savingsKinds;
}

export const RoutePageModule = pageRoutes(SavAccPage, ListingGuard);
