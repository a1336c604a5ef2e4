import { NgComponentOutlet } from '@angular/common';
import { Component } from '@angular/core';
import { TradelineSyncing } from '../../../shared/accounts/syncing/tradeline-syncing';
import { Icon } from '../../../shared/display/icon';
import { Plume } from '../../../shared/display/plume';
import { ngModalDialog } from '../../../shared/overlay';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { pageRoutes } from '../../../shared/page/route-guard';
import { DashboardGuard } from '../dashboard/dashboard-guard';
import { DashboardVelmora, options } from '../dashboard/dashboard-page';
import { WidgetGrid } from '../dashboard/widget-grid';
import { WidgetAdd } from '../dashboard/widgets/widget-add/widget-add';
import { WidgetOptionsService } from '../dashboard/widgets/widget-options-service';

class InvestmentGuard extends DashboardGuard {
  protected override _Name = (): string => 'default_INVESTMENTS';
}

/** The same grid, for what the member has invested. */
@Component({
  selector: 'investment-dashboard-page',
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
export class InvestmentDashboardPage extends DashboardVelmora {
  protected override readonly title = (): string => 'Investing';
}

export const RoutePageModule = pageRoutes(InvestmentDashboardPage, InvestmentGuard, options);
