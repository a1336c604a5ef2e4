/*
 * Connects the route for car loans, with its listing guard, to the product page, which gets a kind
 * and the current address.
 */
import { Component } from '@angular/core';
import { type ListingAddress, ListingGuard } from '../../shared/listing/listing-guard';
import { ProductPage } from '../../shared/listing/product-page';
import { pageRoutes } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { carLoans } from './car-kind';

/** Loans for new and used cars, and for refinancing. */
@Component({
  selector: 'car-loans-page',
  imports: [ProductPage],
  template: `<product-page [kind]="kind" [address]="data()" />`,
})
export class CarLoansPage extends RoutePage<ListingAddress> {
  /**
   * A plain field is enough, as the kind doesn't depend on the address.
   */
  protected readonly kind = carLoans();
}

export const RoutePageModule = pageRoutes(CarLoansPage, ListingGuard);
