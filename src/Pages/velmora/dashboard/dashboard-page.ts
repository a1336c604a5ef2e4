import { Component, computed, type ElementRef, inject, signal, type Type, viewChild } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import check from '@phosphor-icons/core/regular/check.svg';
import cross from '@phosphor-icons/core/regular/x.svg';
import down from '@phosphor-icons/core/regular/caret-down.svg';
import more from '@phosphor-icons/core/regular/dots-three-vertical.svg';
import plus from '@phosphor-icons/core/regular/plus.svg';
import { widgetKinds } from '../../../../contract/dashboard.ts';
import { LocalStorage } from '../../../shared/core/stored';
import { addressOf, navigateTo } from '../../../shared/core/navigate';
import { link } from '../../../shared/accounts/open-linking';
import { API } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { onFreePlan } from '../../../shared/plans/plan-names';
import { pageRoutes } from '../../../shared/page/route-guard';
import { stillHere } from '../../../shared/page/still-here';
import { hasCreditReport } from '../../../shared/session/user-session';
import { shownDashboardName } from '../../../shared/util/dashboard-name';
import { isMobile767 } from '../../../shared/util/platform';
import { whenQuiet } from '../../../shared/util/when-quiet';
import { DashboardVelmoraBase } from './dashboard-base';
import { DashboardGuard } from './dashboard-guard';
import { dashboardParts } from './dashboard-parts';
import { followAchievementsLink } from './widgets/trophy-case/achievements-link';
import { WidgetOptionsService } from './widgets/widget-options-service';

/** The member's start page, with the cards that they have arranged. */
@Component({
  selector: 'dashboard-page',
  imports: dashboardParts,
  providers: [WidgetOptionsService],
  templateUrl: 'dashboard-page.html',
  styleUrl: 'dashboard-page.scss',
})
export class DashboardVelmora extends DashboardVelmoraBase {
  protected readonly check = check;
  protected readonly cross = cross;
  protected readonly down = down;
  protected readonly more = more;
  protected readonly plus = plus;

  /** The word for new data from the banks in the banner. */
  protected readonly syncingProgressTransactionsContent: string | null = 'activities';

  private readonly _menu = viewChild.required<ElementRef<HTMLElement>>('menu');
  private readonly _chooser = viewChild<ElementRef<HTMLElement>>('chooser');
  private readonly _is_here = stillHere();

  protected readonly title: () => string = computed(() => {
    const name = shownDashboardName(this.dashboard());
    return name.toLowerCase() === 'main' ? 'Dashboard' : name;
  });
  /** All dashboards of this account that have no tab of their own, if there are several. */
  protected readonly dashboards = computed(() => {
    const { dashboards: names = [] } = this.options.dashboard() ?? {};
    return names.length > 1 ? names.map((name) => ({ name, title: shownDashboardName(name) })) : [];
  });

  /** Without a credit report, members only have the page about their spending. */
  protected readonly can_add_dashboards = computed(() => this.can_change_widgets() && hasCreditReport());
  /** The accounts and labels that the cards are limited to. The budget always includes everything. */
  protected readonly limits = computed(() => this.options.dashboard()?.limits?.join(', '));
  protected readonly has_lost_limits = computed(() => !!this.options.dashboard()?.customizationOptions);
  protected readonly has_budget = computed(() =>
    this.widgets().some(({ insight: { type } }) => type === '#MONTH_BUDGET' || type === '#LEFT_TO_SPEND'),
  );
  protected readonly has_spending = computed(() =>
    this.widgets().some(({ insight: { type } }) => widgetKinds[type].group === 'Spending & Income'),
  );
  /** Says how many cards are hidden because the plan doesn't include them. */
  protected readonly hidden = computed(() => {
    const count = (this.options.dashboard()?.widgets.length ?? 0) - this.widgets().length;
    if (this.is_guest() || this.can_change_widgets() || count < 1) return '';
    const one = count === 1;
    // Members may never have had the plan that shows all of our layout.
    if (this.dashboard().startsWith('default_')) return `Premium has ${count} more ${one ? 'widget' : 'widgets'} here.`;
    return one
      ? '1 widget is saved for you. Upgrade to Premium to see it again.'
      : `${count} widgets are saved for you. Upgrade to Premium to see them again.`;
  });

  /** A hint for members who could arrange their cards but haven't done so yet. */
  protected readonly show_helper_overlay = computed(
    () =>
      this.can_change_widgets() &&
      !this.readonly_widgets() &&
      this.dashboard().startsWith('default_') &&
      !this._hint_closed(),
  );
  private readonly _hint_closed = signal(!!LocalStorage.get('dashboard_hint_closed'));
  /** For members on the free plan: the benefits of Premium. They are below the cards, so that the cards don't move. */
  protected readonly upgrade_lift = signal<Type<unknown> | null>(null);
  protected readonly catalogue = { options: this.options };

  private readonly _router = inject(Router);

  constructor() {
    super();
    followAchievementsLink(this._dialog);
    if (inject(ActivatedRoute).snapshot.queryParams['first']) whenQuiet(() => this._MatchDebts());
    if (onFreePlan() && !this.is_guest())
      whenQuiet(async () =>
        this.upgrade_lift.set((await import('../../../shared/premium/upgrade-lift/upgrade-lift')).UpgradeLift),
      );
  }

  /** Debts that were linked before the first credit report are in the report, too, and must not count twice. */
  private async _MatchDebts(): Promise<void> {
    const ask = API.fetchV3({
      method: 'GET',
      action: 'budgeting/accounts/tradelines-for-linking',
      data: {},
      silent: true,
    });
    // If this fails, the list of accounts still offers to match them.
    const debts = await ask.then(accepted).catch(() => []);
    const has_choice = debts.some(({ tradelines, moreTradelines }) => tradelines.length + moreTradelines.length > 0);
    if (!has_choice || !(await this._is_here())) return;
    const matched = await link(this._dialog, { showlinking: true });
    if (!(await this._is_here())) return;
    // Members are only asked once, also if they load the page again.
    await this._router.navigate([], {
      queryParams: { first: null },
      queryParamsHandling: 'merge',
      replaceUrl: true,
    });
    if (matched) await this.RefreshCards();
  }

  protected CloseHelperOverlay(): void {
    LocalStorage.set('dashboard_hint_closed', true);
    this._hint_closed.set(true);
  }

  protected MoreActions(): void {
    this._menu().nativeElement.showPopover();
  }

  protected OpenDashboard(name: string, replace = false): void {
    this._chooser()?.nativeElement.hidePopover();
    const [main] = this.options.dashboard()?.dashboards ?? [];
    navigateTo(name === main ? '/dashboard' : addressOf`/dashboard/${name}`, replace ? { method: 'replace' } : {});
  }

  protected AddTransaction(): void {
    this._menu().nativeElement.hidePopover();
    void this.OpenTransactionAdd();
  }

  protected async OpenDashboardSettings(new_dashboard = false): Promise<void> {
    this._menu().nativeElement.hidePopover();
    const { DashboardSettingsOv } = await import('./widgets/dashboard-settings/dashboard-settings-ov');
    const fullscreen = isMobile767();
    const result = await this._dialog.Ask(
      DashboardSettingsOv,
      { options: this.options, new_dashboard, fullscreen },
      { fullscreen, withclose: !fullscreen, classes: 'new-dash-modal' },
    );
    if (result?.reload) await this.RefreshCards();
    if (result?.open) this.OpenDashboard(result.open, result.renamed);
  }
}

/** The options of all pages with a grid of cards. */
export const options = { failure: 'There was an error in trying to retrieve your data' };

export const RoutePageModule = pageRoutes(DashboardVelmora, DashboardGuard, options);
