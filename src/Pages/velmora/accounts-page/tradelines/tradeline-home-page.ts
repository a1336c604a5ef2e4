import { Component } from '@angular/core';
import { pageRoutes } from '../../../../shared/page/route-guard';
import { TrdRecentTransaction } from '../trd-recent-transaction';
import { TradelineLayout } from '../tradeline-layout';
import { TradelinePage, TradelinePageGuard } from '../tradeline-page';

@Component({
  selector: 'tradeline-home-page',
  imports: [TradelineLayout, TrdRecentTransaction],
  template: `
    <tradeline-layout [data]="data()">
      <recent-transaction [transactions]="data().transactions" />
    </tradeline-layout>
  `,
})
export class TradelineMortgage extends TradelinePage {}

export const RoutePageModule = pageRoutes(TradelineMortgage, TradelinePageGuard);
