/*
 * Lets the member choose the landing page, the second tab of the bottom bar and the colors. The
 * guard loads the saved choices, the member's dashboards and the menu; the page offers what exists
 * for this member. Choices are held as visible names and are translated to stored names when sent,
 * and back when loaded. The theme takes a separate path through the session helpers.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { MatButtonToggleModule } from '@angular/material/button-toggle';
import type { Profile } from '../../../../contract/profile.ts';
import { landingDashboards, landingPages, type PrivateInfo } from '../../../../contract/settings.ts';
import { API } from '../../../shared/api/api';
import { savedAtOnce } from '../../../shared/change/saved-at-once';
import { addressKind } from '../../../shared/core/address-kind';
import { type MenuRow, menuRows } from '../../../shared/core/menu';
import { accepted } from '../../../shared/data/data-module';
import { pageParts } from '../../../shared/forms/page-parts';
import { ownPlanKey } from '../../../shared/plans/plan-names';
import { ProfileFetch } from '../../../shared/data/profile-data';
import { Toast } from '../../../shared/overlay/toast';
import { CurrentPage } from '../../../shared/page/current-page';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { PlanOffer } from '../../../shared/premium/plan-offer';
import { getSignOn, getThemePref, isFullUser, setThemePref } from '../../../shared/session/user-session';
import { notSaved } from '../../../shared/settings/not-saved';
import { isMobile767, isNativeApp } from '../../../shared/util/platform';
import { SettingsHead } from '../../../shared/settings/settings-head';
import { landingChoice, landingKey, type Landings, ownDashboards } from './landing';

interface PreferencesData {
  profile: Profile;
  /** The names of the member's own dashboards. */
  dashboards: string[];
  chosen: Pick<PrivateInfo, 'selectedLandingPage' | 'bottomNavigation'>;
  /**
   * Kept as rows and not as names, because `tab_choices` evaluates each row's condition and
   * address.
   */
  menu: MenuRow[];
}

class SettPreferencesGuard extends RouteGuard<PreferencesData> {
  override readonly own_account_only = true;

  async onEnter(): Promise<PreferencesData> {
    // The dashboard list is optional: its failure becomes null, and `ownDashboards` then uses the
    // names from the session. A failure of the other requests keeps the page from loading.
    const [profile, chosen, dashboards, menu] = await Promise.all([
      ProfileFetch(),
      API.fetchV2({ action: 'settings/GetPrivateInfo' }).then(accepted),
      API.fetchV3({ method: 'GET', action: 'widgets/dashboardsettings/all', events: false }).catch(() => null),
      menuRows(),
    ]);
    return { profile, chosen, dashboards: ownDashboards(dashboards, getSignOn()?.userDashboards), menu };
  }
}

/**
 * Visible names with the names they are stored under. The two can differ, as with 'Investing' and
 * 'INVESTMENTS', so code must not swap them.
 */
const builtIn: Record<string, string> = { Main: 'Main', Investing: 'INVESTMENTS', Spending: 'SPENDING' };

/**
 * Tells whether the app has a page for an address; choices without one aren't offered.
 */
const exists = (address = ''): boolean => addressKind(address) !== 'none';

/** The pages that can be the second tab of the bar, with their routes. */
const tabs: Record<string, string> = {
  Default: 'default',
  Spending: 'spending',
  Budget: 'budget',
  Timeline: 'timeline',
  'Credit Report': 'credit-report',
  'Net Worth': 'net-worth',
  Quillmark: 'quillmark',
};

/** The first page of the app, the tabs, and the colors. Each change is saved right away. */
@Component({
  selector: 'settings-preferences',
  imports: [MatButtonToggleModule, pageParts, PlanOffer, SettingsHead],
  templateUrl: 'preferences.html',
  styleUrl: 'preferences.scss',
})
export class SettingsPreferences extends VelmoraPage<PreferencesData> {
  protected readonly themes = [
    ['light', 'Light'],
    ['dark', 'Dark'],
    ['auto', 'Auto'],
  ] as const;
  protected readonly current = inject(CurrentPage);
  protected readonly is_premium = computed(() => ownPlanKey(getSignOn()) !== 'basic');
  /** Without a credit report, members always begin with their spending. */
  protected readonly with_landing = isFullUser();
  /**
   * Worked out once, when the page is created; resizing the window later doesn't run this again.
   */
  protected readonly with_bottom_bar = signal(isNativeApp() || this._isMobile());

  /**
   * The lists are filtered by what exists, but the map stays complete, so a saved dashboard that
   * is no longer offered still gets its visible name.
   */
  protected readonly landings: Landings = {
    dashboards: Object.keys(builtIn).filter((name) => exists(landingDashboards[builtIn[name] ?? ''])),
    dashboardsMap: builtIn,
    walletpages: Object.keys(landingPages).filter((name) => exists(landingPages[name])),
  };
  /**
   * Built-in dashboards come first, then the member's own, then pages. The dashboards pass through
   * their stored names, so both kinds get the same prefix: 'INVESTMENTS' becomes 'Dashboard -
   * Investing', and 'user_Travel_Plans' becomes 'Dashboard - Travel Plans'.
   */
  protected readonly landing_choices = computed(() => [
    ...[...this.landings.dashboards.map((name) => builtIn[name] ?? name), ...this.data().dashboards].map((key) =>
      landingChoice(key, this.landings),
    ),
    ...this.landings.walletpages,
  ]);
  /** Only what the menu has for this member can be a tab. */
  protected readonly tab_choices = computed(() => {
    // A row without a condition counts as visible.
    const pages = this.data().menu.filter(({ when }) => when?.() ?? true);
    // 'Credit Report' is offered if a visible row has the address '/credit-report'. 'Default'
    // needs no row, so there is at least one choice.
    return Object.keys(tabs).filter(
      (name) => name === 'Default' || pages.some(({ address }) => address === `/${tabs[name]}`),
    );
  });

  /**
   * Members without a stored preference see 'auto' selected.
   */
  protected readonly theme = signal<string>(getThemePref() ?? 'auto');
  /** Both are visible names. */
  protected readonly choices = savedAtOnce(() => this._Choices(), {
    // Translates the changed names and leaves out the unchanged ones, so saving a tab doesn't
    // touch the landing page. `{ bottomNavigation: 'Net Worth' }` is sent as `{ bottomNavigation:
    // 'net-worth' }`.
    send: async ({ selectedLandingPage: landing, bottomNavigation: tab }, once) => {
      // Stays undefined if the tab wasn't changed; a name that isn't in `tabs` is sent as
      // 'default'.
      const bottomNavigation = tab && (tabs[tab] ?? 'default');
      const data = {
        ...(landing && { selectedLandingPage: landingKey(landing, this.landings) }),
        ...(bottomNavigation && { bottomNavigation }),
      };
      await API.fetchV2({ action: 'settings/UpdatePrivateInfo', data, ...once });
    },
    says: ['your preferences', 'were saved'],
    reason: () => notSaved,
  });

  private readonly _toast = inject(Toast);

  private _Choices(): { selectedLandingPage: string; bottomNavigation: string } {
    const { selectedLandingPage, bottomNavigation } = this.data().chosen;
    // Looks up the visible name by its route. A stored route that is missing from `tabs` shows as
    // 'Default'.
    const [tab = 'Default'] = Object.entries(tabs).find(([, key]) => key === bottomNavigation) ?? [];
    return { selectedLandingPage: landingChoice(selectedLandingPage, this.landings), bottomNavigation: tab };
  }

  protected SetTheme(theme: string): void {
    // Updates the selection on the page; the next call hands the theme to the session helpers.
    this.theme.set(theme);
    setThemePref(theme);
  }

  protected async Choose(key: 'selectedLandingPage' | 'bottomNavigation', choice: string): Promise<void> {
    // Ignores an empty choice and the current one, so neither causes a request or a toast.
    if (!choice || choice === this.choices()[key]) return;
    if (await this.choices.save({ [key]: choice })) void this._toast.Show('Saved');
  }

  protected _isMobile(): boolean {
    return isMobile767();
  }
}

export const RoutePageModule = pageRoutes(SettingsPreferences, SettPreferencesGuard);
