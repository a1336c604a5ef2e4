/*
 * Renders only the shared account layout. For the key collections, TradelinePageGuard requests
 * neither transactions nor a bill, so there is nothing to add.
 */
import { Component } from '@angular/core';
import { pageRoutes } from '../../../../shared/page/route-guard';
import { TradelineLayout } from '../tradeline-layout';
import { TradelinePage, TradelinePageGuard } from '../tradeline-page';

@Component({
  selector: 'tradeline-collection-page',
  imports: [TradelineLayout],
  template: ` <tradeline-layout [data]="data()" /> `,
})
export class TradelineCollection extends TradelinePage {}

export const RoutePageModule = pageRoutes(TradelineCollection, TradelinePageGuard);
