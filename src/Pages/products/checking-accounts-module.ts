/*
 * Shows two lists with one component: the base class picks the kind from `checkingKinds` by the
 * address, and the product page gets both, with the banking links inside.
 */
import { Component, effect } from '@angular/core';
import { LocalStorage } from '../../shared/core/stored';
import { ListingGuard } from '../../shared/listing/listing-guard';
import { ProductPage } from '../../shared/listing/product-page';
import { pageRoutes } from '../../shared/page/route-guard';
import { BankSubNav } from './bank-sub-nav';
import { BankingPage } from './banking-page';
import { checkingKinds } from './checking-kinds';

/** The list of checking accounts and prepaid debit cards. */
@Component({
  selector: 'checking-account-page',
  imports: [BankSubNav, ProductPage],
  template: `
    <product-page [kind]="kind()" [address]="data()">
      <bank-sub-nav />
    </product-page>
  `,
})
export class CheckingAccountPage extends BankingPage {
  protected override readonly kinds = checkingKinds;

  constructor() {
    super();
    // Reads `kind()`, so it runs again when the address switches to the other list. `effect` needs
    // an injection context, which the constructor provides.
    effect(() => {
      if (this.kind().base === 'prepaid-debit-cards') LocalStorage.remove('ng-src-banks-eligible');
    });
  }
}

export const RoutePageModule = pageRoutes(CheckingAccountPage, ListingGuard);
