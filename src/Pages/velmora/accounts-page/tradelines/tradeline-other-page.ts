/*
 * Shows an asset in the shared asset layout with a form for its other details. Layout and details
 * share the form inherited from AssetPageBase, and the details also get the plans and glossary
 * from the guard's data.
 */
import { Component } from '@angular/core';
import { TrdOtherDetails } from '../../../../shared/assets/other-details';
import { pageRoutes } from '../../../../shared/page/route-guard';
import { AssetLayout } from '../asset-layout';
import { AssetPageBase, type OtherAssetData, OtherAssetGuard } from '../asset-page';

@Component({
  selector: 'tradeline-other-page',
  imports: [AssetLayout, TrdOtherDetails],
  template: `
    <asset-layout [data]="data()" [form]="form">
      <other-details [form]="form" [plans]="data().plans" [glossary]="data().glossary" />
    </asset-layout>
  `,
})
export class TradelineOther extends AssetPageBase<OtherAssetData> {}

export const RoutePageModule = pageRoutes(TradelineOther, OtherAssetGuard);
