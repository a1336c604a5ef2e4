/*
 * Shows an asset in the shared asset layout, with its vehicle details inside. Both get the same
 * form, inherited from AssetPageBase, so they work on one set of values. AssetPageGuard loads the
 * data.
 */
import { Component } from '@angular/core';
import { TrdVehicleDetails } from '../../../../shared/assets/vehicle-details';
import { pageRoutes } from '../../../../shared/page/route-guard';
import { AssetLayout } from '../asset-layout';
import { AssetPageBase, AssetPageGuard } from '../asset-page';

@Component({
  selector: 'tradeline-vehicle-page',
  imports: [AssetLayout, TrdVehicleDetails],
  template: `
    <asset-layout [data]="data()" [form]="form">
      <vehicle-details [form]="form" />
    </asset-layout>
  `,
})
export class TradelineVehicle extends AssetPageBase {}

export const RoutePageModule = pageRoutes(TradelineVehicle, AssetPageGuard);
