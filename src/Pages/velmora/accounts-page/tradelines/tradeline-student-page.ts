/*
 * Shows the next payment inside the shared account layout. The card appears only if
 * TradelinePageGuard found a bill, which is null on the free plan and when the list of rules for
 * the account is empty.
 */
import { Component } from '@angular/core';
import { pageRoutes } from '../../../../shared/page/route-guard';
import { TradelineLayout } from '../tradeline-layout';
import { TradelinePage, TradelinePageGuard } from '../tradeline-page';
import { TrdUpcomingPayment } from '../trd-upcoming-payment';

@Component({
  selector: 'tradeline-student-page',
  imports: [TradelineLayout, TrdUpcomingPayment],
  template: `
    <tradeline-layout [data]="data()">
      @if (data().recurringData; as bill) {
        <upcoming-payment [account_id]="tradeline().budgetingId ?? ''" [recurring-data]="bill" />
      }
    </tradeline-layout>
  `,
})
export class TradelineStudent extends TradelinePage {}

export const RoutePageModule = pageRoutes(TradelineStudent, TradelinePageGuard);
