import { Component, computed, inject, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { MatButtonToggleModule } from '@angular/material/button-toggle';
import type { UpgradePlans } from '../../../../contract/plans.ts';
import type { Profile } from '../../../../contract/profile.ts';
import { landingDashboards, landingPages, type PrivateInfo } from '../../../../contract/settings.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { addressKind } from '../../../shared/core/address-kind';
import { Cookies } from '../../../shared/core/cookies';
import { GetUpgradePlan } from '../../../shared/data/account-data';
import { accepted } from '../../../shared/data/data-module';
import { ownPlanKey } from '../../../shared/plans/plan-names';
import { ProfileFetch } from '../../../shared/data/profile-data';
import { Toast } from '../../../shared/overlay/toast';
import { CurrentPage } from '../../../shared/page/current-page';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { PlanOffer } from '../../../shared/premium/plan-offer';
import { getSignOn, getThemePref, setThemePref, setUserDetails } from '../../../shared/session/user-session';
import { sayNotSaved } from '../../../shared/settings/not-saved';
import { SettingsPage } from '../../../shared/settings/settings-page';
import { isNativeApp } from '../../../shared/util/platform';
import { PickerField } from '../picker-field';
import { SettingsHead } from '../../../shared/settings/settings-head';
import { landingChoice, landingKey, type Landings, ownDashboards } from './landing';

interface PreferencesData {
  profile: Profile;
  plans: UpgradePlans;
  /** The names of the member's own dashboards. */
  dashboards: string[];
  chosen: Pick<PrivateInfo, 'selectedLandingPage' | 'bottomNavigation'>;
}

interface Preferences {
  /** Both are stored as visible names. */
  selectedLandingPage: string;
  bottomNavigation: string;
  OptOut: boolean;
  theme: string;
}

class SettPreferencesGuard extends RouteGuard<PreferencesData> {
  override readonly own_account_only = true;

  async onEnter(): Promise<PreferencesData> {
    const { groupId = null, userDashboards } = getSignOn() ?? {};
    const planId = Cookies.get('cy_promo_plan');
    const [profile, plans, chosen, dashboards] = await Promise.all([
      ProfileFetch(),
      GetUpgradePlan(groupId, { planId }).then(accepted),
      API.fetchV2({ action: 'settings/GetPrivateInfo' }).then(accepted),
      API.fetchV3({ method: 'GET', action: 'widgets/dashboardsettings/all', events: false }).catch(() => null),
    ]);
    return { profile, plans: plans.data, chosen, dashboards: ownDashboards(dashboards, userDashboards) };
  }
}

const builtIn: Record<string, string> = { Main: 'Main', Investing: 'INVESTMENTS', Spending: 'SPENDING' };

const exists = (address = ''): boolean => addressKind(address) !== 'none';

/** The pages that can be the second tab of the bar, with their routes. */
const tabs: Record<string, string> = {
  Usual: 'default',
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
  imports: [MatButton, MatButtonToggleModule, PickerField, PlanOffer, SettingsHead],
  templateUrl: 'preferences.html',
  styleUrl: 'preferences.scss',
})
export class SettingsPreferences extends SettingsPage<PreferencesData, Preferences> {
  protected readonly themes = [
    ['light', 'Light'],
    ['dark', 'Dark'],
    ['auto', 'Auto'],
  ] as const;
  protected readonly current = inject(CurrentPage);
  protected readonly is_premium = computed(() => ownPlanKey(getSignOn()) !== 'basic');
  protected readonly with_bottom_bar = signal(isNativeApp() || this._isMobile());
  protected readonly nickname = computed(() => ({
    nickname: this.data().plans.QUILLFIN_PREMIUM?.price.nickname ?? null,
  }));

  protected readonly landings: Landings = {
    dashboards: Object.keys(builtIn).filter((name) => exists(landingDashboards[builtIn[name] ?? ''])),
    dashboardsMap: builtIn,
    walletpages: Object.keys(landingPages).filter((name) => exists(landingPages[name])),
  };
  protected readonly landing_choices = computed(() => [
    ...[...this.landings.dashboards.map((name) => builtIn[name] ?? name), ...this.data().dashboards].map((key) =>
      landingChoice(key, this.landings),
    ),
    ...this.landings.walletpages,
  ]);
  protected readonly tab_choices = Object.keys(tabs).filter((name) => name === 'Usual' || exists(`/${tabs[name]}`));

  private readonly _toast = inject(Toast);

  protected override ParseInitialData({ chosen }: PreferencesData): Preferences {
    const [tab = 'Usual'] = Object.entries(tabs).find(([, key]) => key === chosen.bottomNavigation) ?? [];
    return {
      selectedLandingPage: landingChoice(chosen.selectedLandingPage, this.landings),
      bottomNavigation: tab,
      OptOut: Cookies.get('optout') === '1',
      theme: getThemePref() ?? 'auto',
    };
  }

  protected SetTheme(theme: string): void {
    this.ValueChanged('theme', theme);
    setThemePref(theme);
  }

  /** Saves a choice, and undoes it if that fails. */
  protected async Choose(key: 'selectedLandingPage' | 'bottomNavigation', choice: string): Promise<void> {
    const before = this.settings()[key];
    if (!choice || choice === before) return;
    this.ValueChanged(key, choice);
    this.toastStatus.set({ progress: true });
    try {
      await this.SavePrivateInfo();
      this.settings.saved();
      void this._toast.Show('Saved');
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.ValueChanged(key, before);
      // Members who aren't allowed to change a shared account have already been told so.
      if (failure.type !== 'session') sayNotSaved();
    } finally {
      this.toastStatus.set({ progress: false });
    }
  }

  protected async SavePrivateInfo(): Promise<void> {
    const { selectedLandingPage, bottomNavigation, OptOut } = this.settings();
    const values = { selectedLandingPage: landingKey(selectedLandingPage, this.landings) };
    await this.UpdatePrivateInfoOptOut(values, OptOut, tabs[bottomNavigation] ?? 'default');
    setUserDetails({}); // makes the tab bar read the new setting
  }

  protected _isMobile(): boolean {
    return innerWidth < 768;
  }
}

export const RoutePageModule = pageRoutes(SettingsPreferences, SettPreferencesGuard);
