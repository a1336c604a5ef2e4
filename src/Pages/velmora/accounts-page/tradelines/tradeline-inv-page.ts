import { Component } from '@angular/core';
import { pageRoutes } from '../../../../shared/page/route-guard';
import { TrdAccountDetails } from '../trd-account-details';
import { TradelineLayout } from '../tradeline-layout';
import { TradelinePage, TradelinePageGuard } from '../tradeline-page';

@Component({
  selector: 'tradeline-inv-page',
  imports: [TradelineLayout, TrdAccountDetails],
  template: `
    <tradeline-layout [data]="data()">
      @if (!is_synced()) {
        <account-details [fields]="fields()" />
      }
    </tradeline-layout>
  `,
})
export class TradelineInvCredit extends TradelinePage {}

export const RoutePageModule = pageRoutes(TradelineInvCredit, TradelinePageGuard);
