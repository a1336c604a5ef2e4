/*
 * Renders the shared account layout without any cards of its own, from the data that
 * TradelinePageGuard loads when the page is entered.
 */
import { Component } from '@angular/core';
import { pageRoutes } from '../../../../shared/page/route-guard';
import { TradelineLayout } from '../tradeline-layout';
import { TradelinePage, TradelinePageGuard } from '../tradeline-page';

@Component({
  selector: 'tradeline-auto-page',
  imports: [TradelineLayout],
  template: ` <tradeline-layout [data]="data()" /> `,
})
export class TradelineAuto extends TradelinePage {}

export const RoutePageModule = pageRoutes(TradelineAuto, TradelinePageGuard);
