/*
 * Shows a mortgage with the home behind it, its next payment and its latest transactions. The home
 * card gets only the tradeline and loads the homes itself, while TradelinePageGuard loads the rest
 * before the page opens. Without a bill, as on the free plan, the payment card is left out.
 */
import { Component } from '@angular/core';
import { pageRoutes } from '../../../../shared/page/route-guard';
import { TrdHomeValue } from '../trd-home-value';
import { TrdRecentTransaction } from '../trd-recent-transaction';
import { TradelineLayout } from '../tradeline-layout';
import { TradelinePage, TradelinePageGuard } from '../tradeline-page';
import { TrdUpcomingPayment } from '../trd-upcoming-payment';

@Component({
  selector: 'tradeline-home-page',
  imports: [TradelineLayout, TrdHomeValue, TrdRecentTransaction, TrdUpcomingPayment],
  template: `
    <tradeline-layout [data]="data()">
      <home-value [tradeline]="tradeline()" />
      @if (data().recurringData; as bill) {
        <upcoming-payment [account_id]="account_id()" [recurring-data]="bill" />
      }
      <recent-transaction [data]="data()" />
    </tradeline-layout>
  `,
})
export class TradelineMortgage extends TradelinePage {}

export const RoutePageModule = pageRoutes(TradelineMortgage, TradelinePageGuard);
