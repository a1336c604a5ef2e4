/*
 * Shows the shared account layout and, if the guard found a bill, the next payment. There is no
 * list of transactions, because TradelinePageGuard loads none for the keys auto, student and
 * install.
 */
import { Component } from '@angular/core';
import { pageRoutes } from '../../../../shared/page/route-guard';
import { TradelineLayout } from '../tradeline-layout';
import { TradelinePage, TradelinePageGuard } from '../tradeline-page';
import { TrdUpcomingPayment } from '../trd-upcoming-payment';

/** The page for all loans without a home or a card behind them. */
@Component({
  selector: 'tradeline-loan-page',
  imports: [TradelineLayout, TrdUpcomingPayment],
  template: `
    <tradeline-layout [data]="data()">
      @if (data().recurringData; as bill) {
        <upcoming-payment [account_id]="account_id()" [recurring-data]="bill" />
      }
    </tradeline-layout>
  `,
})
export class TradelineLoan extends TradelinePage {}
/**
 * These names are the same class, not subclasses. The route table uses RoutePageModule instead of
 * them.
 */
export { TradelineLoan as TradelineAuto, TradelineLoan as TradelineInstall, TradelineLoan as TradelineStudent };

export const RoutePageModule = pageRoutes(TradelineLoan, TradelinePageGuard);
