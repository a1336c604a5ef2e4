/*
 * Narrows the general dashboard to one group of widgets. The guard subclass sets its own access
 * level and dashboard name, and the component reuses the dashboard's template and styles with
 * another title and widget list. The two meet in the spending page, which calls the guard's
 * onEnter and passes the result to the component.
 */
import { Component } from '@angular/core';
import { type WidgetKind, widgetKinds, type WidgetType } from '../../../../contract/dashboard.ts';
import { DashboardGuard } from '../dashboard/dashboard-guard';
import { DashboardVelmora } from '../dashboard/dashboard-page';
import { dashboardParts } from '../dashboard/dashboard-parts';
import { WidgetOptionsService } from '../dashboard/widgets/widget-options-service';

/**
 * Object.entries types its keys as plain strings, so the cast restores WidgetType for the widget
 * list below.
 */
const kinds = Object.entries(widgetKinds) as [WidgetType, WidgetKind][];

export class SpendingDashboardGuard extends DashboardGuard {
  override readonly access = 'enhanced';
  protected override _Name = (): string => 'spendinginsights';
}

/** The cards about spending. */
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
  /** All members can see these cards here. Moving and adding them needs a paid plan. */
  protected override readonly _basicWidgets = kinds
    .filter(([, { group }]) => group === 'Spending & Income')
    .map(([type]) => type);
}
