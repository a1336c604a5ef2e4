import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import type { DashboardRecord, WidgetType } from '../../../../../../contract/dashboard.ts';
import { API, HttpFailure } from '../../../../../shared/api/api';
import { navigateTo } from '../../../../../shared/core/navigate';
import { TransactionsService } from '../../../../../shared/money/transactions-service';
import { accepted } from '../../../../../shared/data/data-module';
import { ProfileClear } from '../../../../../shared/data/profile-data';
import { Toggle } from '../../../../../shared/forms/toggles/toggle';
import { OverlayContent } from '../../../../../shared/overlay/overlay-content';
import {
  addUserDashboard,
  deleteUserDashboard,
  getSignOn,
  isOnOwnAccount,
  updateUserDashboard,
} from '../../../../../shared/session/user-session';
import { shownDashboardName, storedDashboardName } from '../../../../../shared/util/dashboard-name';
import { ClearDashboards } from '../dashboards-data';
import { WidgetAdd } from '../widget-add/widget-add';
import { dashboardNameProblem } from './dashboard-name-rules';

export interface DashboardSettingsData {
  record: DashboardRecord;
  new_dashboard: boolean;
}

/** `open`: the name of another dashboard to open. `reload`: this dashboard has changed. */
export interface DashboardSettingsResult {
  open?: string;
  reload?: true;
}

type Step = 'form' | 'widgets' | 'reset' | 'delete' | 'limit';
const failed = 'Something went wrong. Please try again.';

/** Changes the name and the contents of a dashboard, or creates a new one. */
@Component({
  selector: 'dashboard-settings-ov',
  imports: [MatButton, Toggle, WidgetAdd],
  templateUrl: 'dashboard-settings-ov.html',
  styleUrl: 'dashboard-settings-ov.scss',
})
export class DashboardSettingsOv extends OverlayContent<DashboardSettingsData, DashboardSettingsResult> {
  protected readonly step = signal<Step>('form');
  protected readonly busy = signal(false);
  protected readonly problem = signal('');
  protected readonly name_problem = signal('');
  private readonly _money = inject(TransactionsService);
  private readonly _options = computed(() => this.data().record.customizationOptions ?? { accounts: [], labels: [] });
  /** An empty selection means all. */
  protected readonly accounts = linkedSignal(() => this._options().accounts);
  protected readonly labels = linkedSignal(() => this._options().labels);
  protected readonly accountItems = computed(() =>
    this._money.GetAccounts().filter((account) => account.hasTransaction),
  );
  protected readonly labelItems = computed(() => this._money.GetLabels().map(({ labelText }) => labelText));
  private readonly _chosen = signal<{ type: WidgetType }[]>([]);

  protected readonly creating = computed(() => this.data().new_dashboard);
  /** Default layouts can't be renamed. */
  protected readonly has_name = computed(() => this.creating() || this.data().record.dashboardName.startsWith('user_'));
  protected readonly name = linkedSignal(() =>
    this.creating() ? '' : shownDashboardName(this.data().record.dashboardName),
  );
  protected readonly catalogue = {
    dashboard: (): string => storedDashboardName(this.name()),
    widgets: [],
    select_only: true,
  };

  /** The first page after signing in; null until it has been loaded. */
  protected readonly selectedLandingPage = signal<string | null>(null);
  private _landing_before: string | null = null;
  protected readonly isLanding = computed(() => this.selectedLandingPage() === this.data().record.dashboardName);
  protected readonly pages_after_login = computed(() => {
    const chosen = this.selectedLandingPage() ?? 'Main';
    const own = (getSignOn()?.userDashboards ?? []).filter((name) => name !== 'user_Main');
    return [...new Set(['Main', ...own, chosen])].map((key) => ({ key, name: shownDashboardName(key) }));
  });

  constructor() {
    super();
    void this._LoadLanding();
    void this._money.LoadAccounts();
    void this._money.LoadLabels();
  }

  protected SetCheckbox(on: boolean, value: string, list: 'accounts' | 'labels'): void {
    this[list].update((chosen) => [...chosen.filter((entry) => entry !== value), ...(on ? [value] : [])]);
  }

  protected SetInput(_key: 'selectedLandingPage', value: string): void {
    this.selectedLandingPage.set(value);
  }

  protected GotoUpgrade(): void {
    this.closeDialog?.();
    navigateTo('/upgrade');
  }

  protected OnWidgetsSelect(chosen: { type: WidgetType }[]): void {
    this._chosen.set(chosen);
  }

  /** Saves the settings. A new dashboard takes two steps: first its name, then its cards. */
  protected async Save(): Promise<void> {
    if (this.busy() || !this._Validate()) return;
    if (!this.creating()) return this._Do(() => this._Store());
    if (this.step() === 'form') return this.step.set('widgets');
    const count = this._chosen().length;
    if (count < 1) return this.problem.set('Please select at least one widget');
    if (count > 20) return this.problem.set('You can only select up to 20 widgets');
    return this._Do(() => this._Create());
  }

  /** Deletes the dashboard. The first tap only asks for confirmation. */
  protected async DeleteDashboard(): Promise<void> {
    if (this.data().record.live) return this.problem.set('You cannot delete your main dashboard');
    if (this.step() !== 'delete') return this.step.set('delete');
    return this._Do(async () => {
      const name = this.data().record.dashboardName;
      accepted(
        await API.fetchV3({
          method: 'DELETE',
          action: 'widgets/dashboardsettings/:name',
          params: { name },
          events: false,
        }),
      );
      deleteUserDashboard(name);
      ProfileClear();
      return { open: 'user_Main' };
    });
  }

  protected async ResetWidgets(): Promise<void> {
    if (this.step() !== 'reset') return this.step.set('reset');
    return this._Do(async () => {
      const { dashboardName } = this.data().record;
      accepted(
        await API.fetchV3({
          method: 'POST',
          action: 'widgets/dashboardsettings/reset',
          data: { dashboardName },
          events: false,
        }),
      );
      return { reload: true };
    });
  }

  private _Validate(): boolean {
    this.problem.set('');
    const old_name = this.creating() ? '' : this.data().record.dashboardName;
    const taken = (getSignOn()?.userDashboards ?? []).filter((name) => name !== old_name);
    this.name_problem.set(this.has_name() ? dashboardNameProblem(this.name(), taken, old_name) : '');
    return !this.name_problem();
  }

  private async _Do(change: () => Promise<DashboardSettingsResult>): Promise<void> {
    if (this.busy()) return;
    this.busy.set(true);
    this.problem.set('');
    try {
      const result = await change();
      ClearDashboards();
      this.closeDialog?.(result);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      if (failure.message === 'limit exceeded') this.step.set('limit');
      else this.problem.set(failure.status === 200 ? failure.message : failed);
    } finally {
      this.busy.set(false);
    }
  }

  /** Guests can't choose where the owner begins. If this can't be loaded, the option isn't shown. */
  private async _LoadLanding(): Promise<void> {
    if (!isOnOwnAccount()) return;
    const answer = await API.fetchV2({ action: 'settings/GetPrivateInfo', events: false }).catch(() => null);
    if (!answer || answer.error) return;
    this._landing_before = answer.selectedLandingPage;
    this.selectedLandingPage.set(answer.selectedLandingPage);
  }

  private async _StoreLanding(): Promise<void> {
    const selectedLandingPage = this.selectedLandingPage();
    if (selectedLandingPage === null || selectedLandingPage === this._landing_before) return;
    accepted(await API.fetchV2({ action: 'settings/UpdatePrivateInfo', data: { selectedLandingPage }, events: false }));
    this._landing_before = selectedLandingPage;
  }

  private async _Create(): Promise<DashboardSettingsResult> {
    const dashboardName = storedDashboardName(this.name());
    accepted(
      await API.fetchV3({
        method: 'POST',
        action: 'widgets/dashboardsettings',
        data: {
          dashboardName,
          live: false,
          widgets: this._chosen(),
          customizationOptions: null,
          requestId: crypto.randomUUID(),
        },
        retry: 1,
        events: false,
      }),
    );
    addUserDashboard(dashboardName);
    return { open: dashboardName };
  }

  private async _Store(): Promise<DashboardSettingsResult> {
    const { record } = this.data();
    const dashboardName = this.has_name() ? storedDashboardName(this.name()) : record.dashboardName;
    const customizationOptions = { accounts: this.accounts(), labels: this.labels() };
    const renamed = dashboardName !== record.dashboardName;
    await this._StoreLanding();
    if (!renamed && JSON.stringify(customizationOptions) === JSON.stringify(this._options())) return {};
    const widgets = record.widgets.map(({ id, type, sett }) => ({ id, type, sett }));
    accepted(
      await API.fetchV3({
        method: 'POST',
        action: 'widgets/dashboardsettings',
        data: { dashboardName, oldName: record.dashboardName, live: record.live, widgets, customizationOptions },
        events: false,
      }),
    );
    if (!renamed) return { reload: true };
    updateUserDashboard(record.dashboardName, dashboardName);
    return { open: dashboardName };
  }
}
