/*
 * Shows the latest transactions inside the shared account layout. TradelinePageGuard requests at
 * most 20 of them, without virtual transfers, and throws if the report has no account with the id
 * from the address.
 */
import { Component } from '@angular/core';
import { pageRoutes } from '../../../../shared/page/route-guard';
import { TrdRecentTransaction } from '../trd-recent-transaction';
import { TradelineLayout } from '../tradeline-layout';
import { TradelinePage, TradelinePageGuard } from '../tradeline-page';

/** Also where the address of no account leads. */
@Component({
  selector: 'tradeline-unknown-page',
  imports: [TradelineLayout, TrdRecentTransaction],
  template: `
    <tradeline-layout [data]="data()">
      <recent-transaction [transactions]="data().transactions" />
    </tradeline-layout>
  `,
})
export class TradelineUnknown extends TradelinePage {}

export const RoutePageModule = pageRoutes(TradelineUnknown, TradelinePageGuard);
