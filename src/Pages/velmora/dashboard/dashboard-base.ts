import { afterNextRender, computed, Directive, effect, inject, untracked, viewChild } from '@angular/core';
import type { DashboardRecord, WidgetType } from '../../../../contract/dashboard.ts';
import { API, HttpFailure, type Once } from '../../../shared/api/api';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { openUpsell } from '../../../shared/premium/open-upsell';
import { CurrentPage } from '../../../shared/page/current-page';
import { addUserDashboard } from '../../../shared/session/user-dashboards';
import { getSignOn } from '../../../shared/session/user-session';
import { isMobile767 } from '../../../shared/util/platform';
import { entriesOf } from './basic-widgets';
import { WidgetGridPage } from './grid-page';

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
      untracked(() => this.options.dashboard.set(record));
    });
    effect(() => {
      this.options.dashboard();
      untracked(() => this._ShowStored());
    });
    afterNextRender(() => this._StartGrid());
  }

  protected override _ShowStored(): void {
    const record = this.options.dashboard();
    if (record) this._SetWidgets(record);
  }

  protected _SetWidgets(record: DashboardRecord): void {
    this.options.SetGlobalOptions(this._CanArrange() ? record.globalOptions : {});
    this._ShowCards(entriesOf(record, { can_change: this.can_change_widgets(), basic: this._basicWidgets }));
  }

  /** Makes our main layout the member's own dashboard before it is changed. */
  protected override async BeforeAddWidget(once: Once): Promise<void> {
    const { dashboardName: oldName = '', widgets = [] } = this.options.dashboard() ?? {};
    const is_layout = oldName.startsWith('default_') && !oldName.includes('default_INVESTMENTS');
    if (!is_layout || getSignOn()?.authUser) return;
    try {
      await this.options.Save(() =>
        API.fetchV3({
          method: 'POST',
          action: 'widgets/dashboardsettings',
          data: {
            dashboardName: own,
            oldName,
            live: true,
            widgets: widgets.map(({ id, type, sett }) => ({ id, type, sett })),
          },
          ...once,
        }),
      );
      if (!getSignOn()?.userDashboards.includes(own)) addUserDashboard(own);
    } catch (failure) {
      // If that fails, the change is made to our layout, which the service stores for this member.
      if (!(failure instanceof HttpFailure)) throw failure;
    }
  }

  protected async NewWidget(): Promise<void> {
    if (!this.can_change_widgets()) return openUpsell(this._dialog, 'custom-dashboards', { ad: this.addWidgetBtn() });
    const { WidgetAddOv } = await import('./widgets/widget-add/widget-add-ov');
    const added = await this._dialog.Ask(
      WidgetAddOv,
      {
        options: this.options,
        beforeAdd: (once) => this.BeforeAddWidget(once),
      },
      { fullscreen: isMobile767(), classes: 'widget-add-modal' },
    );
    this._OnAdded(added);
  }
}
