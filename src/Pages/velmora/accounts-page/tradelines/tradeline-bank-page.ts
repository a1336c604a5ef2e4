import { Component } from '@angular/core';
import { pageRoutes } from '../../../../shared/page/route-guard';
import { TrdAccountDetails } from '../trd-account-details';
import { TrdRecentTransaction } from '../trd-recent-transaction';
import { TradelineLayout } from '../tradeline-layout';
import { TradelinePage, TradelinePageGuard } from '../tradeline-page';

@Component({
  selector: 'tradeline-bank-page',
  imports: [TradelineLayout, TrdAccountDetails, TrdRecentTransaction],
  template: `
    <tradeline-layout [data]="data()">
      @if (!is_synced()) {
        <account-details [fields]="fields()" />
      }
      <recent-transaction [transactions]="data().transactions" [account_id]="tradeline().budgetingId" />
    </tradeline-layout>
  `,
})
export class TradelineBank extends TradelinePage {}

export const RoutePageModule = pageRoutes(TradelineBank, TradelinePageGuard);
