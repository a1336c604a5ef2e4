/*
 * Runs the dialog that creates, changes, resets or deletes a dashboard. One signal holds the
 * current step, and the button's text and effect both follow from it. The inputs live in a draft,
 * which checks them. Each operation goes through _Do as a function that makes the requests, and
 * its result closes the dialog and tells the opener what to open or reload. Without a result the
 * dialog stays open. The page after the sign-in is loaded separately and stored along with the
 * other settings.
 */
import { Component, computed, inject, signal } from '@angular/core';
import type { DashboardRecord, WidgetType } from '../../../../../../contract/dashboard.ts';
import { landingDashboards } from '../../../../../../contract/settings.ts';
import { API } from '../../../../../shared/api/api';
import type { Once } from '../../../../../shared/change/change';
import { draft } from '../../../../../shared/change/draft';
import { navigateTo } from '../../../../../shared/core/navigate';
import { ngFocus } from '../../../../../shared/directives/focus';
import { SubNavigation } from '../../../../../shared/display/sub-navigation';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { TransactionsService } from '../../../../../shared/money/transactions-service';
import { OverlayContent } from '../../../../../shared/overlay/overlay-content';
import { onFreePlan } from '../../../../../shared/plans/plan-names';
import {
  addUserDashboard,
  deleteUserDashboard,
  updateUserDashboard,
} from '../../../../../shared/session/user-dashboards';
import { isFullUser, isOnOwnAccount } from '../../../../../shared/session/user-session';
import { shownDashboardName, storedDashboardName } from '../../../../../shared/util/dashboard-name';
import { changedFields } from '../../../../../shared/util/diff';
import { WidgetAdd } from '../widget-add/widget-add';
import type { WidgetOptionsService } from '../widget-options-service';
import { dashboardNameProblem } from './dashboard-name-rules';

export interface DashboardSettingsData {
  options: WidgetOptionsService;
  /**
   * Decides between creating and changing. When creating, the record of the present dashboard
   * still supplies the list of names.
   */
  new_dashboard: boolean;
  fullscreen: boolean;
}

/** `open`: the name of the dashboard to open. `renamed`: it is the same one. `reload`: its cards have other values. */
export interface DashboardSettingsResult {
  open?: string;
  renamed?: boolean;
  reload?: boolean;
}

/**
 * The requests of one operation. What it resolves to becomes the result of the dialog, so it must
 * be an object even if nothing was changed.
 */
type Make = (once: Once) => Promise<DashboardSettingsResult>;
/**
 * "widgets" is the second step of creating, "reset" and "delete" wait for confirmation, and
 * "limit" follows a refused request.
 */
type Step = 'form' | 'widgets' | 'reset' | 'delete' | 'limit';

/** The keys under which our layouts are stored as the page after the sign-in. */
const landingKeys: Readonly<Record<string, string>> = {
  default_INVESTMENTS: 'INVESTMENTS',
  spendinginsights: 'SPENDING',
};

/** Changes the name and the contents of a dashboard, or creates a new one. */
@Component({
  selector: 'dashboard-settings-ov',
  imports: [ngFocus, pageParts, SubNavigation, WidgetAdd],
  templateUrl: 'dashboard-settings-ov.html',
  styleUrl: 'dashboard-settings-ov.scss',
})
export class DashboardSettingsOv extends OverlayContent<DashboardSettingsData, DashboardSettingsResult> {
  protected readonly step = signal<Step>('form');
  /**
   * A message from outside the draft's own checks. It hides the draft's message until it is
   * cleared.
   */
  protected readonly invalid = signal('');
  private readonly _money = inject(TransactionsService);

  /**
   * The cast relies on a dashboard having been loaded before the dialog is opened.
   */
  protected readonly record = computed(() => this.data().options.dashboard() as DashboardRecord);
  /** An account can have been chosen before its transactions were deleted. */
  protected readonly accountItems = computed(() => {
    const chosen = this.record().customizationOptions?.accounts ?? [];
    return this._money.GetEveryAccount().filter(({ id, hasTransaction }) => hasTransaction || chosen.includes(id));
  });
  protected readonly labelItems = computed(() => this._money.GetLabelNames());
  private readonly _chosen = signal<{ type: WidgetType }[]>([]);

  protected readonly creating = computed(() => this.data().new_dashboard);
  /** Our layouts can't be renamed or deleted. */
  protected readonly is_own = computed(() => this.record().dashboardName.startsWith('user_'));
  /**
   * Only then is the name checked, because the names of our layouts are fixed.
   */
  protected readonly has_name = computed(() => this.creating() || this.is_own());
  protected readonly catalogue = {};

  /** The first page after signing in; null until it has been loaded. */
  private readonly _landing = signal<string | null>(null);
  /**
   * Stays null until the stored page is loaded. After that, the member's choice in the draft goes
   * before the stored one.
   */
  protected readonly selectedLandingPage = computed(
    (): string | null => this._landing() && (this.settings().selectedLandingPage ?? this._landing()),
  );
  /**
   * default_INVESTMENTS is compared as INVESTMENTS, while user_Trips is its own key.
   */
  private readonly _landing_key = computed(() => {
    const { dashboardName } = this.record();
    return landingKeys[dashboardName] ?? dashboardName;
  });
  protected readonly isLanding = computed(() => this.selectedLandingPage() === this._landing_key());
  /**
   * Joins the fixed pages, the dashboards after the first and the stored choice. The set removes
   * duplicates, and adding the stored choice keeps it selectable even if it is in neither list.
   * The names have the same order as the keys.
   */
  protected readonly pages_after_login = computed(() => {
    const [, ...others] = this.record().dashboards ?? [];
    const keys = [...new Set([...Object.keys(landingDashboards), ...others, this._landing() ?? 'Main'])];
    return { keys, names: keys.map(shownDashboardName) };
  });

  protected readonly settings = draft({
    start: () => {
      const { dashboardName, customizationOptions } = this.record();
      // A dashboard without limits has null here and starts with empty lists.
      const { accounts = [], labels = [] } = customizationOptions ?? {};
      return {
        name: this.creating() ? '' : shownDashboardName(dashboardName),
        accounts,
        labels,
        /** null as long as the member hasn't chosen another one. */
        selectedLandingPage: null as string | null,
      };
    },
    // Each step checks only its own input. A dashboard may keep its own name, so that one is taken
    // off the list; a new dashboard has no old name and is compared with all. In the second step,
    // 0 cards and 21 cards are errors, 1 and 20 are not.
    check: ({ name }) => {
      const { dashboardName, dashboards = [] } = this.record();
      const old_name = this.creating() ? '' : dashboardName;
      const taken = dashboards.filter((other) => other !== old_name);
      const count = this._chosen().length;
      const is_wrong = this.step() === 'widgets' && (count < 1 || count > 20);
      return {
        name: this.step() === 'form' && this.has_name() ? dashboardNameProblem(name, taken, old_name) : '',
        form: is_wrong ? (count ? 'You can only select up to 20 widgets' : 'Please select at least one widget') : '',
      };
    },
    // The draft's values are ignored here, because the functions passed to _Do read what they need
    // from the settings.
    send: (_, once, make: Make) => make(once),
    says: ({ name }) => [`the dashboard “${name}”`, this._what],
    // Reaching the limit isn't shown as an error: the empty reason suppresses the message, and the
    // step changes so that the button offers the upgrade.
    reason: ({ message }) => {
      if (message !== 'limit exceeded') return message;
      this.step.set('limit');
      return '';
    },
  });
  /**
   * Part of the draft's message about the operation. _Do sets it before sending.
   */
  private _what: `was ${string}` = 'was changed';
  protected readonly problem = (): string => this.invalid() || this.settings.problem();

  /**
   * The three loads run side by side and nothing waits for them; the lists and the choice of the
   * first page fill in as they arrive.
   */
  constructor() {
    super();
    void this._LoadLanding();
    void this._money.LoadAccounts();
    void this._money.LoadLabels();
  }

  /**
   * Must name what Act does in the same step. While creating, the first step only leads to the
   * next one.
   */
  protected readonly action = computed(() => {
    if (this.step() === 'reset') return 'Reset Dashboard';
    if (this.step() === 'delete') return 'Delete Dashboard';
    if (this.step() === 'limit') return 'Upgrade';
    if (!this.creating()) return 'Save';
    return this.step() === 'widgets' ? 'Create Dashboard' : 'Next';
  });

  protected Act(): void {
    // Keeps a second tap from starting another operation while one is being sent.
    if (this.settings.busy()) return;
    if (this.step() === 'reset') void this.ResetWidgets();
    else if (this.step() === 'delete') void this.DeleteDashboard();
    else if (this.step() === 'limit') this.GotoUpgrade();
    else void this.Save();
  }

  protected SetCheckbox(on: boolean, value: string, list: 'accounts' | 'labels'): void {
    // Taking the value out first prevents duplicates: checking b in [a, b] gives [a] and then [a,
    // b]. The value "all" empties the list, which is how a dashboard without limits is expressed.
    const others = value === 'all' ? [] : this.settings()[list].filter((entry) => entry !== value);
    this.settings.patch({ [list]: on && value !== 'all' ? [...others, value] : others });
  }

  protected SetInput(key: 'selectedLandingPage' | 'isLanding', value: string | boolean): void {
    // The checkbox and the list set the same field. Clearing the checkbox chooses "Main", because
    // there has to be some first page.
    const chosen = key === 'isLanding' ? (value ? this._landing_key() : 'Main') : String(value);
    this.settings.patch({ selectedLandingPage: chosen });
  }

  protected GotoUpgrade(): void {
    this.closeDialog?.();
    navigateTo('/upgrade');
  }

  protected OnWidgetsSelect(chosen: { type: WidgetType }[]): void {
    // Kept outside the draft. The check reads the number of cards from here, and _Create sends
    // them.
    this._chosen.set(chosen);
  }

  /** Saves the settings. A new dashboard takes two steps: first its name, then its cards. */
  protected async Save(): Promise<void> {
    // An existing dashboard is saved in one step. For a new one nothing is sent until the second
    // step, and the first leads there only if the name passes the check.
    if (!this.creating()) return this._Do('was changed', (once) => this._Store(once));
    if (this.step() === 'widgets') return this._Do('was created', (once) => this._Create(once));
    if (this.Validate()) this.step.set('widgets');
  }

  /** Deletes the dashboard. The first tap only asks for confirmation. */
  protected async DeleteDashboard(): Promise<void> {
    // Refused before any confirmation or request, because the main dashboard has to remain.
    if (this.record().live) return this.invalid.set('You cannot delete your main dashboard');
    if (this.step() !== 'delete') return this.step.set('delete');
    return this._Do('was deleted', async (once) => {
      const { dashboardName: name, dashboards = [] } = this.record();
      const action = 'widgets/dashboardsettings/:name';
      await API.fetchV3({ method: 'DELETE', action, params: { name }, ...once });
      // The member's list changes only after the request, so a failed one leaves the dashboard
      // listed. The first dashboard is opened in place of the deleted one.
      deleteUserDashboard(name);
      return { open: dashboards[0] };
    });
  }

  protected async ResetWidgets(): Promise<void> {
    // The first call only asks for confirmation. It also clears an earlier message, such as the
    // one about the main dashboard, which would otherwise stay beside the question.
    if (this.step() !== 'reset') {
      this.invalid.set('');
      return this.step.set('reset');
    }
    return this._Do('was reset', async (once) => {
      await this.data().options.Save((dashboardName) =>
        API.fetchV3({ method: 'POST', action: 'widgets/dashboardsettings/reset', data: { dashboardName }, ...once }),
      );
      // The dashboard keeps its name, so it needs reloading but not opening.
      return { reload: true };
    });
  }

  protected Validate(): boolean {
    this.invalid.set('');
    return this.settings.check();
  }

  private async _Do(what: typeof this._what, make: Make): Promise<void> {
    this.invalid.set('');
    // Has to be set before sending, because the draft's message uses it.
    this._what = what;
    const result = await this.settings.send(make);
    // An empty object counts as success as well, so saving without changes closes the dialog. No
    // result leaves it open with the inputs.
    if (result) this.closeDialog?.(result);
  }

  /**
   * Guests can't choose where the owner begins. The free plan doesn't include the choice, and light members always begin
   * with their spending. The option is only shown once this is loaded.
   */
  private async _LoadLanding(): Promise<void> {
    if (!isOnOwnAccount() || !isFullUser() || onFreePlan()) return;
    // A failed request is treated like an answer with an error: the first page stays null, and the
    // choice stays hidden.
    const answer = await API.fetchV2({ action: 'settings/GetPrivateInfo', events: false }).catch(() => null);
    if (!answer || answer.error) return;
    this._landing.set(answer.selectedLandingPage);
  }

  private async _StoreLanding(once: Once): Promise<void> {
    const { selectedLandingPage } = this.settings();
    // Null means that the member hasn't touched the choice, so nothing needs to be sent.
    if (selectedLandingPage === null || selectedLandingPage === this._landing()) return;
    await API.fetchV2({ action: 'settings/UpdatePrivateInfo', data: { selectedLandingPage }, ...once });
    // Remembered, so that saving again after a later failure doesn't send the same choice twice.
    this._landing.set(selectedLandingPage);
  }

  private async _Create(once: Once): Promise<DashboardSettingsResult> {
    const dashboardName = storedDashboardName(this.settings().name);
    // A new dashboard never starts as the main one, and null means that it counts everything.
    const data = { dashboardName, live: false, widgets: this._chosen(), customizationOptions: null };
    await API.fetchV3({ method: 'POST', action: 'widgets/dashboardsettings', data, ...once });
    addUserDashboard(dashboardName);
    return { open: dashboardName };
  }

  private async _Store(once: Once): Promise<DashboardSettingsResult> {
    await this._StoreLanding(once);
    const { dashboardName: old_name, live, customizationOptions: before, limits } = this.record();
    const changes = changedFields(this.settings.before(), this.settings());
    // Compares stored names, so spaces added around "Trips" still give user_Trips and aren't a
    // rename.
    const name = changes.name === undefined ? old_name : storedDashboardName(changes.name);
    const renamed = name !== old_name;
    // If everything that the dashboard was limited to was deleted, the member has decided now that it counts everything.
    const lost = before !== null && !limits?.length;
    const { accounts, labels } = lost ? this.settings() : changes;
    // An empty list counts as well, because arrays are truthy. Removing the last account is a
    // change that must be saved.
    const limited = !!accounts || !!labels;
    // Ends here if at most the first page after the sign-in was changed, which has been stored
    // above.
    if (!renamed && !limited) return {};
    await this.data().options.Save((dashboardName) =>
      API.fetchV3({
        method: 'POST',
        action: 'widgets/dashboardsettings',
        data: {
          dashboardName: renamed ? name : dashboardName,
          live,
          // The cards stay as they are.
          widgets: [],
          ...(renamed && { oldName: dashboardName }),
          ...(limited && { customizationOptions: { accounts, labels } }),
        },
        ...once,
      }),
    );
    if (renamed) updateUserDashboard(old_name, name);
    // New limits change the values of the cards, so they need reloading. A rename alone only needs
    // the new name.
    return { reload: limited, ...(renamed && { open: name, renamed }) };
  }
}
