import { NgComponentOutlet } from '@angular/common';
import { Component } from '@angular/core';
import { type WidgetKind, widgetKinds, type WidgetType } from '../../../../contract/dashboard.ts';
import { TradelineSyncing } from '../../../shared/accounts/syncing/tradeline-syncing';
import { Icon } from '../../../shared/display/icon';
import { Plume } from '../../../shared/display/plume';
import { ngModalDialog } from '../../../shared/overlay';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { DashboardGuard } from '../dashboard/dashboard-guard';
import { DashboardVelmora } from '../dashboard/dashboard-page';
import { WidgetGrid } from '../dashboard/widget-grid';
import { WidgetAdd } from '../dashboard/widgets/widget-add/widget-add';
import { WidgetOptionsService } from '../dashboard/widgets/widget-options-service';

const kinds = Object.entries(widgetKinds) as [WidgetType, WidgetKind][];

export class SpendingDashboardGuard extends DashboardGuard {
  override readonly access = 'enhanced';
  protected override _Name = (): string => 'spendinginsights';
}

/** Where the money goes, card by card. */
@Component({
  selector: 'spending-dashboard',
  imports: [
    AdPixelViewDirective,
    Icon,
    NgComponentOutlet,
    ngModalDialog,
    Plume,
    TradelineSyncing,
    WidgetAdd,
    WidgetGrid,
  ],
  providers: [WidgetOptionsService],
  templateUrl: '../dashboard/dashboard-page.html',
  styleUrl: '../dashboard/dashboard-page.scss',
})
export class SpendingDashboard extends DashboardVelmora {
  protected override readonly title = (): string => 'Spending';
  protected override readonly syncingProgressTransactionsContent = null;
  /** Everybody can read these here; moving and adding is for paid plans. */
  protected override readonly _basicWidgets = kinds
    .filter(([, { group }]) => group === 'Spending & Income')
    .map(([type]) => type);
}
