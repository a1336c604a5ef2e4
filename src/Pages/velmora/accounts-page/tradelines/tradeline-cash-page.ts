import { Component } from '@angular/core';
import { pageRoutes } from '../../../../shared/page/route-guard';
import { TrdRecentTransaction } from '../trd-recent-transaction';
import { TradelineLayout } from '../tradeline-layout';
import { TradelinePage, TradelinePageGuard } from '../tradeline-page';

@Component({
  selector: 'tradeline-cash-page',
  imports: [TradelineLayout, TrdRecentTransaction],
  template: `
    <tradeline-layout [data]="data()">
      <recent-transaction [data]="data()" />
    </tradeline-layout>
  `,
})
export class TradelineCashInHand extends TradelinePage {}

export const RoutePageModule = pageRoutes(TradelineCashInHand, TradelinePageGuard);
