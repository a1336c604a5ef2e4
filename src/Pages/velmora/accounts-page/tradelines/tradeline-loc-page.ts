/*
 * Shows the next payment, if there is one, above the latest transactions. For an address without
 * an account the template gets no data: TradelinePageGuard throws an HttpFailure as soon as
 * findAccount returns nothing.
 */
import { Component } from '@angular/core';
import { pageRoutes } from '../../../../shared/page/route-guard';
import { TrdRecentTransaction } from '../trd-recent-transaction';
import { TradelineLayout } from '../tradeline-layout';
import { TradelinePage, TradelinePageGuard } from '../tradeline-page';
import { TrdUpcomingPayment } from '../trd-upcoming-payment';

/** The page for credit lines and accounts of unknown type, and for addresses without an account. */
@Component({
  selector: 'tradeline-loc-page',
  imports: [TradelineLayout, TrdRecentTransaction, TrdUpcomingPayment],
  template: `
    <tradeline-layout [data]="data()">
      @if (data().recurringData; as bill) {
        <upcoming-payment [account_id]="account_id()" [recurring-data]="bill" />
      }
      <recent-transaction [data]="data()" />
    </tradeline-layout>
  `,
})
export class TradelineLineOfCredit extends TradelinePage {}
/**
 * The same class under a second name. The route table loads this module for its type unknown as
 * well as for loc.
 */
export { TradelineLineOfCredit as TradelineUnknown };

export const RoutePageModule = pageRoutes(TradelineLineOfCredit, TradelinePageGuard);
