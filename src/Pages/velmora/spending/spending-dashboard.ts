import { Component } from '@angular/core';
import { type WidgetKind, widgetKinds, type WidgetType } from '../../../../contract/dashboard.ts';
import { DashboardGuard } from '../dashboard/dashboard-guard';
import { dashboardParts, DashboardVelmora } from '../dashboard/dashboard-page';
import { WidgetOptionsService } from '../dashboard/widgets/widget-options-service';

const kinds = Object.entries(widgetKinds) as [WidgetType, WidgetKind][];

export class SpendingDashboardGuard extends DashboardGuard {
  override readonly access = 'enhanced';
  protected override _Name = (): string => 'spendinginsights';
}

/** Where the money goes, card by card. */
@Component({
  selector: 'spending-dashboard',
  imports: dashboardParts,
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
