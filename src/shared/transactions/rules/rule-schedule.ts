/*
 * Shows the schedule of a payment with its reminder settings, and reports what the member changes.
 * The form keeps no copy of the schedule: a change goes out through `scheduleChange` with just the
 * affected fields, so the receiver must merge it and pass the result back in through `schedule`.
 */
import { booleanAttribute, Component, computed, input, output, signal } from '@angular/core';
import less from '@phosphor-icons/core/regular/caret-up.svg';
import more from '@phosphor-icons/core/regular/caret-down.svg';
import type { RuleSchedule } from '../../../../contract/rules.ts';
import { HasNotificationPermissions } from '../../../native/app-notifications';
import { captureException } from '../../core/report';
import { nativeApp } from '../../../native/native-app';
import { pageParts } from '../../forms/page-parts';
import { isOnOwnAccount } from '../../session/user-session';
import { isNativeApp } from '../../util/platform';
import { FrequencyFields } from '../recurring/frequency-fields';
import { alertDays, recurringTypes } from '../recurring/schedule-choices';

/** How often a payment is due, and the reminders for it. */
@Component({
  selector: 'rule-schedule',
  imports: [FrequencyFields, pageParts],
  templateUrl: 'rule-schedule.html',
  styleUrl: 'rule-schedule.scss',
})
export class RuleScheduleForm {
  readonly schedule = input.required<RuleSchedule>();
  /** Payments that have ended have no reminders. */
  readonly inactive = input(false, { transform: booleanAttribute });
  /** The member has unsubscribed from our emails. */
  readonly unsubscribed = input(false, { transform: booleanAttribute });
  /** The member is on the free plan, which has no reminders. */
  readonly basic = input(false, { transform: booleanAttribute });
  readonly scheduleChange = output<RuleSchedule>();
  readonly upsell = output();

  protected readonly icons = { less, more };
  protected readonly recurringTypes = recurringTypes;
  protected readonly alertDays = alertDays;
  protected readonly is_native = isNativeApp();
  /** Reminders go to the owner of the account. */
  protected readonly is_own = isOnOwnAccount();
  protected readonly nativePushTip = 'Messages on your phone come with the Quillfin app.';

  protected readonly show_more = signal(false);
  /**
   * On the free plan this is false even if the schedule was saved with reminders.
   */
  protected readonly reminds = computed(() => !this.basic() && this.schedule().subscriptionSendReminder === true);

  protected Set(change: RuleSchedule): void {
    this.scheduleChange.emit(change);
  }

  protected SetType(value: string): void {
    this.Set({ subscriptionType: value as RuleSchedule['subscriptionType'] });
  }

  /**
   * Switches the reminder and its channels together. Email follows the switch, but stays off for
   * members who have unsubscribed. Push is left out unless the app has permission, so merging
   * keeps its earlier value. In a browser, switching on gives `subscriptionSendReminder: true` and
   * `subscriptionAlertEmail: true`, without a field for push.
   */
  protected async SetReminder(on: boolean): Promise<void> {
    if (this.basic()) return this.upsell.emit();
    const pushes = this.is_native && (await HasNotificationPermissions()) === 'active';
    this.Set({
      subscriptionSendReminder: on,
      subscriptionAlertEmail: on && !this.unsubscribed(),
      ...(pushes && { subscriptionAlertPush: on }),
    });
  }

  /** The phone may first ask the member for permission. */
  protected async SetPush(on: boolean): Promise<void> {
    try {
      // Switching off skips the request for permission, because `&&` stops at false.
      this.Set({ subscriptionAlertPush: on && (await nativeApp.EnablePushNotifications()) });
    } catch (failure) {
      captureException(failure);
      // Reports the value that the schedule already has, so a failed request doesn't change the
      // setting.
      this.Set({ subscriptionAlertPush: this.schedule().subscriptionAlertPush });
    }
  }
}
