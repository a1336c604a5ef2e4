import { Component } from '@angular/core';
import { pageRoutes } from '../../../../shared/page/route-guard';
import { TrdRecentTransaction } from '../trd-recent-transaction';
import { TradelineLayout } from '../tradeline-layout';
import { TradelinePage, TradelinePageGuard } from '../tradeline-page';

@Component({
  selector: 'tradeline-cc-page',
  imports: [TradelineLayout, TrdRecentTransaction],
  template: `
    <tradeline-layout [data]="data()">
      <recent-transaction [transactions]="data().transactions" />
    </tradeline-layout>
  `,
})
export class TradelineCreditCard extends TradelinePage {}

export const RoutePageModule = pageRoutes(TradelineCreditCard, TradelinePageGuard);
