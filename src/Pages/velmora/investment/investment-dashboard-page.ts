/*
 * Shows the general dashboard under another title and with another name in its guard. The class,
 * template, styles, parts and route options all come from the dashboard, so a change there also
 * changes this page.
 */
import { Component } from '@angular/core';
import { pageRoutes } from '../../../shared/page/route-guard';
import { DashboardGuard } from '../dashboard/dashboard-guard';
import { DashboardVelmora, options } from '../dashboard/dashboard-page';
import { dashboardParts } from '../dashboard/dashboard-parts';
import { WidgetOptionsService } from '../dashboard/widgets/widget-options-service';

class InvestmentGuard extends DashboardGuard {
  protected override _Name = (): string => 'default_INVESTMENTS';
}

/** The dashboard for investments. */
@Component({
  selector: 'investment-dashboard-page',
  imports: dashboardParts,
  providers: [WidgetOptionsService],
  templateUrl: '../dashboard/dashboard-page.html',
  styleUrl: '../dashboard/dashboard-page.scss',
})
export class InvestmentDashboardPage extends DashboardVelmora {
  /**
   * A field is assigned after the constructor of the base class has run, so this title applies to
   * calls made from then on.
   */
  protected override readonly title = (): string => 'Investing';
}

export const RoutePageModule = pageRoutes(InvestmentDashboardPage, InvestmentGuard, options);
