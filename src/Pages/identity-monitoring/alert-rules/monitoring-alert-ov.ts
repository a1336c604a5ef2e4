import { Component, computed, linkedSignal, signal, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import {
  type AccountKind,
  type AccountRule,
  type AlertAccount,
  type AlertKind,
  alertKinds,
  type AlertRules,
} from '../../../../contract/monitoring.ts';
import { change } from '../../../shared/change/change';
import { ToolTipComponent } from '../../../shared/display/tool-tip';
import { formParts } from '../../../shared/forms/form-parts';
import { Checkbox } from '../../../shared/forms/toggles/checkbox';
import { Toggle } from '../../../shared/forms/toggles/toggle';
import { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { isOnOwnAccount } from '../../../shared/session/user-session';
import { today } from '../../../shared/util/dates';
import { isNativeApp } from '../../../shared/util/platform';
import { allowPush } from './allow-push';
import {
  accountRulesFrom,
  isOn,
  kinds,
  merchantStatus,
  type MerchantStatus,
  rulesOf,
  snoozedUntil,
  snoozeEnd,
  withAll,
  withStatus,
} from './rules';
import { saveRules } from './save-rules';

export interface AlertChoice {
  alertType: AlertKind;
  /** The accounts that this alert can apply to. */
  accounts: AlertAccount[];
  rules: AlertRules;
}

/** Changes the settings of one kind of alert. Returns the settings as they were saved. */
@Component({
  selector: 'monitoring-alert-ov',
  imports: [Checkbox, formParts, ngModalDialog, RouterLink, Toggle, ToolTipComponent],
  templateUrl: 'monitoring-alert-ov.html',
  styleUrl: 'monitoring-alert-ov.scss',
})
export class MonitoringAlertOv extends OverlayContent<AlertChoice, AlertRules> {
  protected readonly is_native = isNativeApp();
  /** Notifications go to the owner's phone, which only they can ask for permission. */
  protected readonly is_own = isOnOwnAccount();
  protected readonly nativePushTip = 'Configure them on your phone or tablet via the Quillfin app.';
  protected readonly accountsPaneItems = [
    'By Type of Account <span class="qf-muted">(recommended)</span>',
    'On Individual Accounts',
  ];
  protected readonly accountsPaneItemsMap = ['type-of-account', 'account-level'];
  protected readonly statuses: MerchantStatus[] = ['Active', 'Snoozed', 'Inactive'];
  protected readonly accountChoices = ['All Accounts', 'Selected Accounts'];
  protected readonly thresholdOptions = { decimalPlaces: 2, selectOnFocus: true, emptyNull: false };
  protected readonly today = today();

  protected readonly type = computed(() => this.data().alertType);
  protected readonly title = computed(() => alertKinds[this.type()].name);
  protected readonly explanation = computed(() => alertKinds[this.type()].explanation);
  protected readonly has_thresholds = computed(() =>
    ['ACCOUNT_BALANCE_ALERT', 'AVAILABLE_SPENDING_ALERT'].includes(this.type()),
  );

  protected readonly rules = linkedSignal(() => {
    const { rules } = this.data();
    return snoozedUntil(rules) ? rules : withAll(rules, {}, { dateSnoozeUntil: null });
  });
  protected readonly kind_rules = computed(() => kinds.filter(({ key }) => this.rules()[key]));
  protected readonly alertOn = computed(() => isOn(this.rules()));
  protected readonly enabledPush = linkedSignal(() => rulesOf(this.data().rules).some((rule) => rule.enabledPush));
  protected readonly accountsPaneValue = linkedSignal<string>(() =>
    this.data().rules.accountRules?.length ? 'account-level' : 'type-of-account',
  );
  /** While the alert is off, most of its settings can't be changed. Thresholds of single accounts can. */
  protected readonly is_fixed = computed(
    () =>
      !this.alertOn() &&
      (this.has_thresholds()
        ? this.accountsPaneValue() === 'type-of-account'
        : this.type() === 'CREDIT_UTILIZATION_ALERT'),
  );
  protected readonly account_rules = linkedSignal(() => accountRulesFrom(this.data().rules, this.data().accounts));
  protected readonly newMerchantAlertStatus = linkedSignal(() => merchantStatus(this.data().rules));
  protected readonly snooze_day = linkedSignal(() => snoozedUntil(this.data().rules));
  protected readonly newMerchantSnoozeError = signal(false);
  protected readonly selected_accounts_drp = linkedSignal<string>(() =>
    this.data().rules.accountIds ? 'Selected Accounts' : 'All Accounts',
  );
  protected readonly selected_accounts = linkedSignal(
    () => this.data().rules.accountIds ?? this.data().accounts.map(({ id }) => id),
  );
  protected readonly saving = change({
    send: (rules: AlertRules, once) => saveRules(this.type(), { before: this.data().rules, rules }, once),
    says: () => [`the alert “${this.title()}”`, 'was saved'],
  });
  private readonly _mistake = signal('');
  protected readonly problem = (): string => this._mistake() || this.saving.problem();

  private readonly _host = viewChild.required(ngModalDialog);

  /**
   * Notifications need the phone's permission. An alert that consists only of a notification is turned off without it.
   */
  protected async ToggleNotif(on: boolean, kind: 'enabledPush' | 'enableNotifications'): Promise<void> {
    this.enabledPush.set(on);
    if (on) this.enabledPush.set(await allowPush(this._host()).catch(() => false));
    if (kind === 'enableNotifications') this.rules.update((rules) => withAll(rules, { isActive: this.enabledPush() }));
  }

  protected SetThreshold(key: AccountKind, value: number | null): void {
    this.rules.update((rules) => {
      const rule = rules[key];
      return rule ? { ...rules, [key]: { ...rule, comparisonValue: value ?? 0 } } : rules;
    });
  }

  protected SetAccountThreshold({ accountId }: AccountRule, value: number | null): void {
    this.account_rules.update((all) =>
      all.map((rule) => (rule.accountId === accountId ? { ...rule, comparisonValue: value ?? 0 } : rule)),
    );
  }

  protected nameOf({ accountId }: AccountRule): string {
    return this.data().accounts.find(({ id }) => id === accountId)?.name ?? '';
  }

  protected SwitchAccountPane(value: string): void {
    this.accountsPaneValue.set(value);
  }

  protected NewMerchantAlertStatusChange(status: string): void {
    this.newMerchantAlertStatus.set(status as MerchantStatus);
    this.newMerchantSnoozeError.set(false);
    if (status !== 'Snoozed') this.snooze_day.set('');
    this.rules.update((rules) => withStatus(rules, status as MerchantStatus));
  }

  /** `day` is empty while it is incomplete. */
  protected NewMerchantSnoozeUntil(day: string): void {
    this.snooze_day.set(day);
    this.newMerchantSnoozeError.set(false);
    const is_test = new URLSearchParams(location.search).get('test') === '1';
    const dateSnoozeUntil = day ? snoozeEnd(day, Date.now(), is_test) : null;
    this.rules.update((rules) => withAll(rules, {}, { dateSnoozeUntil }));
  }

  /** A day that is over ends the pause. This waits until the field is left, because half of a new date can be over. */
  protected LeaveSnoozeUntil(): void {
    if (this.snooze_day() && !this.rules().ccRule?.dateSnoozeUntil) this.NewMerchantAlertStatusChange('Active');
  }

  protected ChangeAccount(choice: string): void {
    if (choice === this.selected_accounts_drp()) return;
    this.selected_accounts_drp.set(choice);
    this.selected_accounts.set(choice === 'All Accounts' ? this.data().accounts.map(({ id }) => id) : []);
  }

  protected ChangeSelectedAccounts(on: boolean, id: string): void {
    this.selected_accounts.update((all) => (on ? [...all, id] : all.filter((selected) => selected !== id)));
  }

  protected async Save(): Promise<void> {
    this._mistake.set('');
    const is_snoozed = this.type() === 'NEW_MERCHANT_ALERT' && this.newMerchantAlertStatus() === 'Snoozed';
    if (is_snoozed && !this.rules().ccRule?.dateSnoozeUntil) return this.newMerchantSnoozeError.set(true);
    const by_account = this.has_thresholds() && this.accountsPaneValue() === 'account-level';
    const chosen = this.selected_accounts_drp() === 'All Accounts' ? null : this.selected_accounts();
    if (this.type() === 'NEW_TRANSACTION_ALERT' && this.alertOn() && chosen?.length === 0)
      return this._mistake.set('Please select at least one account.');
    const accountRules = by_account ? this.account_rules() : undefined;
    const changed = { ...this.rules(), accountRules, accountIds: chosen };
    const saved = await this.saving.run(withAll(changed, { enabledPush: this.enabledPush() }));
    if (saved) this.closeDialog?.(saved);
  }
}
