import { afterNextRender, computed, Directive, effect, inject, untracked, viewChild } from '@angular/core';
import type { DashboardRecord, WidgetType } from '../../../../contract/dashboard.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { openUpsell } from '../../../shared/premium/open-upsell';
import { CurrentPage } from '../../../shared/page/current-page';
import { addUserDashboard, getSignOn } from '../../../shared/session/user-session';
import { entriesOf } from './basic-widgets';
import { WidgetGridPage } from './grid-page';
import { ClearDashboards } from './widgets/dashboards-data';

const own = 'user_Main';

/** What the dashboard, the investment dashboard and the spending tab have in common. */
@Directive()
export abstract class DashboardVelmoraBase extends WidgetGridPage {
  /** Counts who wants to add a card without the plan for it. */
  protected readonly addWidgetBtn = viewChild(AdPixelViewDirective);
  protected readonly current = inject(CurrentPage);
  /** Kinds that members on the free plan see here too. */
  protected readonly _basicWidgets: readonly WidgetType[] = [];
  protected readonly is_empty = computed(() => !this.widgets().length);

  constructor() {
    super();
    effect(() => {
      const record = this.data();
      untracked(() => this._SetWidgets(record));
    });
    afterNextRender(() => this._StartGrid());
  }

  protected _SetWidgets(record: DashboardRecord): void {
    this.dashboard.set(record.dashboardName);
    this.options.SetGlobalOptions(this.can_change_widgets() ? record.globalOptions : {});
    this.widgets.set(entriesOf(record, { can_change: this.can_change_widgets(), basic: this._basicWidgets }));
  }

  /** Our main layout becomes the member's own before it changes, unless they have one already. */
  protected override async BeforeAddWidget(silent = false): Promise<void> {
    const { dashboardName, widgets } = this.data();
    const signon = getSignOn();
    const is_layout = this.dashboard().startsWith('default_') && !dashboardName.includes('default_INVESTMENTS');
    if (!is_layout || signon?.authUser || signon?.userDashboards.includes(own)) return;
    try {
      accepted(
        await API.fetchV3({
          method: 'POST',
          action: 'widgets/dashboardsettings',
          data: { dashboardName: own, live: true, widgets: widgets.map(({ id, type, sett }) => ({ id, type, sett })) },
          events: silent ? false : undefined,
        }),
      );
      ClearDashboards();
      addUserDashboard(own);
      this.dashboard.set(own);
    } catch (failure) {
      // The card is added to the layout then, which the service keeps for this member.
      if (!(failure instanceof HttpFailure)) throw failure;
    }
  }

  protected async NewWidget(): Promise<void> {
    if (!this.can_change_widgets())
      return openUpsell(this.overlay(), 'Customizing your Dashboard', { ad: this.addWidgetBtn() });
    const { WidgetAddOv } = await import('./widgets/widget-add/widget-add-ov');
    const added = await this.overlay().Ask(
      WidgetAddOv,
      {
        dashboard: () => this.dashboard(),
        widgets: this.widgets().map(({ insight }) => insight),
        beforeAdd: () => this.BeforeAddWidget(),
      },
      { fullscreen: innerWidth < 768, classes: 'widget-add-modal' },
    );
    this._OnAdded(added);
  }
}
