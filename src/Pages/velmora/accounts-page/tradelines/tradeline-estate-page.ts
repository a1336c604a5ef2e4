/*
 * Shows an asset in the shared asset layout, with its property details inside. Both get the same
 * form, inherited from AssetPageBase, so they work on one set of values. AssetPageGuard loads the
 * data.
 */
import { Component } from '@angular/core';
import { TrdPropertyDetails } from '../../../../shared/assets/property-details';
import { pageRoutes } from '../../../../shared/page/route-guard';
import { AssetLayout } from '../asset-layout';
import { AssetPageBase, AssetPageGuard } from '../asset-page';

@Component({
  selector: 'tradeline-estate-page',
  imports: [AssetLayout, TrdPropertyDetails],
  template: `
    <asset-layout [data]="data()" [form]="form">
      <property-details [form]="form" />
    </asset-layout>
  `,
})
export class TradelineRealEstate extends AssetPageBase {}

export const RoutePageModule = pageRoutes(TradelineRealEstate, AssetPageGuard);
