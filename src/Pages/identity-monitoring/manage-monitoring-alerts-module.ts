/*
 * Lets a member switch transaction alerts on and off and open a dialog for the rules behind them.
 * The guard fetches the settings that become the page's data, or redirects when no account is
 * monitored. The page then works on alert_rules, a writable copy of the rules in that data: the
 * toggles and the snooze note are computed from it, and both the dialog and the toggles write to
 * it through _Set. A toggle shows its new state before the request has finished and goes back if
 * the change doesn't go through.
 */
import { Component, computed, linkedSignal } from '@angular/core';
import { type AlertKind, alertKinds, type AlertRules, type AlertSettings } from '../../../contract/monitoring.ts';
import { API } from '../../shared/api/api';
import { change } from '../../shared/change/change';
import { accepted } from '../../shared/data/data-module';
import { pageParts } from '../../shared/forms/page-parts';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { isOnOwnAccount, mayEdit } from '../../shared/session/user-session';
import { DateToText } from '../../shared/util/dates';
import { isNativeApp } from '../../shared/util/platform';
import { allowPush } from './alert-rules/allow-push';
import { GetAccounts, hasSettingsForGuests, isOn, merchantStatus, snoozedUntil, withAll } from './alert-rules/rules';
import { type EditedRules, saveRules } from './alert-rules/save-rules';

class AlertSettingsGuard extends RouteGuard<AlertSettings> {
  /**
   * An accountsMonitored of 0 leads to the redirect, so the page can rely on having at least one
   * monitored account.
   */
  async onEnter(): Promise<AlertSettings> {
    const answer = accepted(await API.fetch({ data: { action: 'get-alert-rules' }, silent: true }));
    // Without an account, there is nothing to monitor. The overview explains how to add one.
    return answer.accountsMonitored ? answer : redirectTo('identity-protection?jump_to=transactions');
  }
}

/** The member chooses which events on their accounts we tell them about. */
@Component({
  selector: 'manage-monitoring-alerts-page',
  imports: [pageParts],
  template: `
    <page-head with_back back_to="/identity-protection" title="Transaction Alerts" />
    <div class="qf-main">
      <p class="qf-muted">
        Monitor your synced transactions in order to budget more effectively and safeguard against fraud. Alerts are not
        generated for manually added transactions.
      </p>
      <ul class="qf-card qf-rows">
        @for (type of alert_types; track type.key) {
          <li class="qf-row" [class.ar-status-snooze]="type.key === 'NEW_MERCHANT_ALERT' && new_merchant_snooze()">
            <div class="what">
              <b class="qf-name">{{ type.title }}</b>
              @if (type.key === 'NEW_MERCHANT_ALERT' && new_merchant_snooze(); as until) {
                <div class="qf-support qf-muted">Snoozed until {{ until }}</div>
              }
              @if (type.key === 'NEW_TRANSACTION_ALERT' && !is_native) {
                <p class="qf-support qf-muted">Switch this on in the Quillfin app on your phone.</p>
              }
            </div>
            @if (type.key !== 'NEW_TRANSACTION_ALERT' || is_native) {
              @if (type.can_edit) {
                <button
                  class="qf-link"
                  type="button"
                  [attr.aria-label]="'Edit ' + type.title"
                  (click)="editAlert(type.key)"
                >
                  edit
                </button>
              }
              <ng-toggle
                [arialabel]="type.title"
                [checked]="active_toggles()[type.key] ?? false"
                [disabled]="!may_edit || (switching[type.key]?.busy() ?? false)"
                (checkedChange)="activeToggle(type.key, $event)"
              />
            }
          </li>
        }
      </ul>
    </div>
  `,
  styles: `
    p {
      margin: 0 4px;
    }
    ul {
      margin: 0;
      list-style: none;
    }
    li::before {
      left: 20px !important;
    }
    .what {
      flex: 1;
      min-width: 0;
    }
    .what p {
      margin: 0;
    }
  `,
})
export class ManageMonitoringAlertsPage extends VelmoraPage<AlertSettings> {
  protected readonly is_native = isNativeApp();
  protected readonly may_edit = mayEdit();
  /**
   * Built once per page, in the order of alertKinds. On somebody else's account,
   * NEW_TRANSACTION_ALERT is left out, and can_edit also needs hasSettingsForGuests to accept the
   * type. The cast is needed because Object.entries types its keys as plain strings.
   */
  protected readonly alert_types = Object.entries(alertKinds)
    .map(([key, { name }]) => ({ key: key as AlertKind, title: name }))
    // This alert is only a notification on the owner's phone.
    .filter(({ key }) => key !== 'NEW_TRANSACTION_ALERT' || isOnOwnAccount())
    .map((type) => ({ ...type, can_edit: mayEdit() && (isOnOwnAccount() || hasSettingsForGuests(type.key)) }));
  /**
   * Can be set locally, but starts again from the loaded rules whenever the page gets new data,
   * which drops local changes.
   */
  protected readonly alert_rules = linkedSignal(() => this.data().rules);
  /**
   * A type without rules gets no entry here, and the template shows it as off.
   */
  protected readonly active_toggles = computed(() =>
    Object.fromEntries(Object.entries(this.alert_rules()).map(([key, rules]) => [key, isOn(rules)])),
  );
  /**
   * The text is empty unless the alert is snoozed. The template treats empty as false, so this one
   * value decides on the row's class, the note and the date in it.
   */
  protected readonly new_merchant_snooze = computed(() => {
    const rules = this.alert_rules().NEW_MERCHANT_ALERT;
    return merchantStatus(rules) === 'Snoozed' ? DateToText(snoozedUntil(rules), { shortM: true }) : '';
  });

  private readonly _dialog = dialogHost();
  /** By type. Several can be switched at the same time. */
  protected readonly switching = Object.fromEntries(
    this.alert_types.map(({ key, title }) => [
      key,
      change({
        send: (edited: EditedRules, once) => saveRules(key, edited, once),
        says: ({ rules }) => [`the alert “${title}”`, isOn(rules) ? 'was switched on' : 'was switched off'],
      }),
    ]),
  );

  /**
   * Nothing is saved here: the page only takes over the rules that the dialog returns. If it
   * closes without a result, the rules stay as they were.
   */
  protected async editAlert(alertType: AlertKind): Promise<void> {
    const rules = this.alert_rules()[alertType];
    const { MonitoringAlertOv } = await import('./alert-rules/monitoring-alert-ov');
    const accounts = GetAccounts(this.data().accounts, alertType);
    const saved = await this._dialog.Ask(MonitoringAlertOv, { alertType, accounts, rules });
    if (saved) this._Set(alertType, saved);
  }

  protected async activeToggle(alertType: AlertKind, on: boolean): Promise<void> {
    // Kept before _Set replaces the entry, because the request needs the old rules and so does
    // every way back.
    const before = this.alert_rules()[alertType];
    // This alert consists only of a notification, so turning it on needs the phone's permission.
    const is_push = alertType === 'NEW_TRANSACTION_ALERT';
    // For the push alert both flags move together: switching it on gives { isActive: true,
    // enabledPush: true }. For other types, spreading false adds nothing, so only isActive is
    // passed.
    const active = { isActive: on, ...(is_push && { enabledPush: on }) };
    const rules = withAll(before, active, on ? undefined : { dateSnoozeUntil: null });
    this._Set(alertType, rules);
    // A refusal and an error while asking count the same: the toggle goes back and nothing is
    // sent.
    if (is_push && on && !(await allowPush(this._dialog).catch(() => false))) return this._Set(alertType, before);
    // Remembered to compare by reference after the request. If the page's data was replaced
    // meanwhile, alert_rules has already started again from it, and putting the old rules back
    // would overwrite newer ones.
    const data = this.data();
    const saved = await this.switching[alertType]?.run({ before, rules });
    // If nobody knows whether it was saved, the page has new data by now.
    if (!saved && data === this.data()) this._Set(alertType, before);
  }

  /**
   * Builds a new object because a signal doesn't notify its readers when it gets the same
   * reference. The other types are copied from the current state, so switching two alerts at the
   * same time doesn't undo either of them.
   */
  private _Set(alertType: AlertKind, rules: AlertRules): void {
    this.alert_rules.update((all) => ({ ...all, [alertType]: rules }));
  }
}

export const RoutePageModule = pageRoutes(ManageMonitoringAlertsPage, AlertSettingsGuard);
