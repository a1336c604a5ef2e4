/*
 * Lets a member edit one alert in a dialog. The draft copies the given rules into form values, the
 * handlers patch that draft, and nothing is saved until Save calls send, which merges the form
 * values back into the rules and passes them to saveRules together with the original. Some values
 * exist twice, such as the snooze day as typed and the date in the rules, so handlers that touch
 * one must keep the other in step.
 */
import { Component, computed } from '@angular/core';
import { type AlertAccount, type AlertKind, alertKinds, type AlertRules } from '../../../../contract/monitoring.ts';
import { draft } from '../../../shared/change/draft';
import { pageParts } from '../../../shared/forms/page-parts';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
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
  /**
   * The settings before editing. They fill the draft and are also sent as before, so they must not
   * be changed in place.
   */
  rules: AlertRules;
}

/** The accounts that an alert is limited to; null for all. */
const limitOf = (choice: { selected_accounts_drp: string; selected_accounts: string[] }): string[] | null =>
  choice.selected_accounts_drp === 'All Accounts' ? null : choice.selected_accounts;

/** Changes the settings of one kind of alert. Returns the settings as they were saved. */
@Component({
  selector: 'monitoring-alert-ov',
  imports: [pageParts],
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
  /**
   * The values for accountsPaneValue, in the same order as the labels in accountsPaneItems. Keep
   * the two lists in step.
   */
  protected readonly accountsPaneItemsMap = ['type-of-account', 'account-level'];
  protected readonly statuses: MerchantStatus[] = ['Active', 'Snoozed', 'Inactive'];
  protected readonly accountChoices = ['All Accounts', 'Selected Accounts'];
  protected readonly thresholdOptions = { decimalPlaces: 2, selectOnFocus: true, emptyNull: false };
  protected readonly today = today();

  protected readonly type = computed(() => this.data().alertType);
  protected readonly title = computed(() => alertKinds[this.type()].name);
  protected readonly explanation = computed(() => alertKinds[this.type()].explanation);
  /**
   * For other types, send leaves out the rules of single accounts, whatever accountsPaneValue
   * says.
   */
  protected readonly has_thresholds = computed(() =>
    ['ACCOUNT_BALANCE_ALERT', 'AVAILABLE_SPENDING_ALERT'].includes(this.type()),
  );

  protected readonly input = draft({
    start: () => {
      const { rules, accounts } = this.data();
      // If there is no day to show, the draft starts with dateSnoozeUntil cleared. Otherwise an
      // old date could stay in the rules unseen, pass the check below and be saved again.
      const snooze_day = snoozedUntil(rules);
      return {
        rules: snooze_day ? rules : withAll(rules, {}, { dateSnoozeUntil: null }),
        enabledPush: rulesOf(rules).some((rule) => rule.enabledPush),
        accountsPaneValue: rules.accountRules?.length ? 'account-level' : 'type-of-account',
        account_rules: accountRulesFrom(rules, accounts),
        newMerchantAlertStatus: merchantStatus(rules),
        snooze_day,
        selected_accounts_drp: rules.accountIds ? 'Selected Accounts' : 'All Accounts',
        selected_accounts: rules.accountIds ?? accounts.map(({ id }) => id),
      };
    },
    check: ({ rules, newMerchantAlertStatus: status, ...choice }) => {
      // Looks at the date in the rules and not at snooze_day, because a typed day can be present
      // while its date is null.
      const lacks_day = status === 'Snoozed' && !rules.ccRule?.dateSnoozeUntil;
      // limitOf gives null for 'All Accounts', so its length is undefined and passes. 'Selected
      // Accounts' with an empty list gives 0 and the message, but only while the alert is on.
      const lacks_account = this.type() === 'NEW_TRANSACTION_ALERT' && isOn(rules) && limitOf(choice)?.length === 0;
      return {
        snooze_day: lacks_day ? 'Please choose a day.' : '',
        form: lacks_account ? 'Please select at least one account.' : '',
      };
    },
    send: ({ rules, enabledPush, ...choice }, once): Promise<AlertRules> => {
      const by_account = this.has_thresholds() && choice.accountsPaneValue === 'account-level';
      // undefined replaces any account rules that were there before, so saving with
      // 'type-of-account' drops them.
      const accountRules = by_account ? choice.account_rules : undefined;
      const changed = withAll({ ...rules, accountRules, accountIds: limitOf(choice) }, { enabledPush });
      return saveRules(this.type(), { before: this.data().rules, rules: changed }, once);
    },
    says: () => [`the alert “${this.title()}”`, 'was saved'],
  });
  protected readonly kind_rules = computed(() => kinds.filter(({ key }) => this.input().rules[key]));
  protected readonly alertOn = computed(() => isOn(this.input().rules));
  /** While the alert is off, most of its settings can't be changed. Thresholds of single accounts can. */
  protected readonly is_fixed = computed(
    () =>
      !this.alertOn() &&
      (this.has_thresholds()
        ? this.input().accountsPaneValue === 'type-of-account'
        : this.type() === 'CREDIT_UTILIZATION_ALERT'),
  );

  private readonly _dialog = dialogHost();

  /**
   * Notifications need the phone's permission. An alert that consists only of a notification is turned off without it.
   */
  protected async ToggleNotif(on: boolean, kind: 'enabledPush' | 'enableNotifications'): Promise<void> {
    this.input.patch({ enabledPush: on });
    // The switch shows as on while the permission is awaited, then takes the answer. A failure
    // counts as a refusal.
    if (on) this.input.patch({ enabledPush: await allowPush(this._dialog).catch(() => false) });
    // Read after the wait, so that changes made in the meantime aren't overwritten with older
    // rules.
    const { rules, enabledPush } = this.input();
    if (kind === 'enableNotifications') this.input.patch({ rules: withAll(rules, { isActive: enabledPush }) });
  }

  protected nameOf(accountId: string): string {
    return this.data().accounts.find(({ id }) => id === accountId)?.name ?? '';
  }

  /**
   * Sets the status, the day and the rules in one patch. Any status but 'Snoozed' empties the day,
   * so returning to 'Snoozed' later starts without one.
   */
  protected NewMerchantAlertStatusChange(status: string): void {
    const { rules, snooze_day } = this.input();
    this.input.patch({
      newMerchantAlertStatus: status as MerchantStatus,
      snooze_day: status === 'Snoozed' ? snooze_day : '',
      rules: withStatus(rules, status as MerchantStatus),
    });
  }

  /** `day` is empty while it is incomplete. */
  protected NewMerchantSnoozeUntil(day: string): void {
    const is_test = new URLSearchParams(location.search).get('test') === '1';
    const dateSnoozeUntil = day ? snoozeEnd(day, Date.now(), is_test) : null;
    // The typed day is kept even if it yields no date, so the field isn't emptied while someone is
    // still typing. LeaveSnoozeUntil settles that case.
    this.input.patch({ snooze_day: day, rules: withAll(this.input().rules, {}, { dateSnoozeUntil }) });
  }

  /** A day that is over ends the pause. This waits until the field is left, because half of a new date can be over. */
  protected LeaveSnoozeUntil(): void {
    const { rules, snooze_day } = this.input();
    if (snooze_day && !rules.ccRule?.dateSnoozeUntil) this.NewMerchantAlertStatusChange('Active');
  }

  protected ChangeAccount(choice: string): void {
    // Choosing the same entry again must not reset the list, or the accounts picked so far would
    // be lost.
    if (choice === this.input().selected_accounts_drp) return;
    // 'All Accounts' fills the list with every id, while 'Selected Accounts' starts empty and has
    // to be ticked one by one.
    const selected_accounts = choice === 'All Accounts' ? this.data().accounts.map(({ id }) => id) : [];
    this.input.patch({ selected_accounts_drp: choice, selected_accounts });
  }

  protected ChangeSelectedAccounts(on: boolean, id: string): void {
    // Removing the id first prevents duplicates: with a and b selected, switching a on again gives
    // b, a.
    const others = this.input().selected_accounts.filter((selected) => selected !== id);
    this.input.patch({ selected_accounts: on ? [...others, id] : others });
  }

  protected async Save(): Promise<void> {
    const saved = await this.input.send();
    // Without a result from send, the dialog stays open and the draft is kept.
    if (saved) this.closeDialog?.(saved);
  }
}
