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

/** The base of the dashboard, the investment dashboard and the spending tab. */
@Directive()
export abstract class DashboardVelmoraBase extends WidgetGridPage {
  /** Counts taps on "add" by members whose plan doesn't include it. */
  protected readonly addWidgetBtn = viewChild(AdPixelViewDirective);
  protected readonly current = inject(CurrentPage);
  /** The kinds of cards that members on the free plan also see on this page. */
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

  /** Copies the default layout to the member's own dashboard before it is changed, unless they already have one. */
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
      // If that fails, the card is added to the default layout, which the service stores for this member.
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
