/*
 * Shows one bill and lets the member change it in two ways. Settings such as the reminder are
 * saved the moment they are changed, through recurring_data, which also holds changes that aren't
 * confirmed yet. The monthly amount is first typed into a draft and is only sent by SavePayment,
 * which then reloads the page. Both ways end in the same request, and everything on display is
 * computed from recurring_data.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { amountDue, type BillChange, type BillRecord } from '../../../../contract/account-pages.ts';
import { HasNotificationPermissions } from '../../../native/app-notifications';
import { API, type Once } from '../../../shared/api/api';
import { draft } from '../../../shared/change/draft';
import { savedAtOnce } from '../../../shared/change/saved-at-once';
import { nativeApp } from '../../../native/native-app';
import { pageParts } from '../../../shared/forms/page-parts';
import { CurrentPage } from '../../../shared/page/current-page';
import { isOnOwnAccount, mayEdit } from '../../../shared/session/user-session';
import { DateToText } from '../../../shared/util/dates';
import { cents, formatMoney } from '../../../shared/util/money';
import { isNativeApp } from '../../../shared/util/platform';

const few = 5;

/** The next bill of a card or loan: its amount and date, a reminder, and past payments. */
@Component({
  selector: 'upcoming-payment',
  imports: [pageParts],
  templateUrl: 'trd-upcoming-payment.html',
  styleUrl: 'trd-upcoming-payment.scss',
  host: { class: 'qf-card' },
})
export class TrdUpcomingPayment {
  readonly account_id = input.required<string>();
  readonly recurringData = input.required<BillRecord>({ alias: 'recurring-data' });

  /** The bill, including changes that the member has made here. */
  protected readonly recurring_data = savedAtOnce<BillRecord & BillChange>(() => this.recurringData(), {
    send: (data, once) => this._Send(data, once),
    says: ['the upcoming payment', 'was changed'],
  });
  /**
   * An amount equal to the estimate doesn't count as the member's own: with an estimate of 80, an
   * amount of 80 gives false and 95 gives true.
   */
  protected readonly has_monthly_payment = computed(
    () => this.recurring_data().subscriptionAmount !== this.recurring_data().subscriptionEstimateAmount,
  );
  protected readonly amount_due = computed(() => amountDue(this.recurring_data()));
  protected readonly due = computed(() =>
    DateToText(this.recurring_data().subscriptionNextPaymentDate, { shortM: true }),
  );
  protected readonly money = (dollars: number): string => formatMoney(cents(dollars));
  protected readonly cents = cents;

  protected readonly show_more = signal(false);
  protected readonly payment = draft({
    start: (): { amount: number | null } => ({ amount: this.recurring_data().subscriptionAmount }),
    // An empty field and 0 are both refused with this message.
    check: ({ amount }) => ({ amount: amount ? '' : 'Please enter an amount above $0.' }),
    send: ({ amount }, once): Promise<object | undefined> => this._Send({ subscriptionAmount: amount ?? 0 }, once),
    says: () => ['the monthly payment', 'was changed'],
  });
  /**
   * Looks for the key among the unsaved changes, not at its value, so saving another setting
   * doesn't make it true.
   */
  protected readonly marking_as_paid = computed(() => 'subscriptionForcePaid' in this.recurring_data.unsaved());

  protected readonly may_edit = mayEdit();
  /** Reminders go to the owner of the account. */
  protected readonly is_own = isOnOwnAccount();
  protected readonly is_native = isNativeApp();
  protected readonly alertKeys = ['1', '2', '3', '5', '7'];
  /**
   * Follows the order of alertKeys, so that label and key match by index: '1' gives "1 day before"
   * and '3' gives "3 days before".
   */
  protected readonly alertValues = this.alertKeys.map((days) => `${days} day${days === '1' ? '' : 's'} before`);

  protected readonly is_recent_payments_more = signal(false);
  protected readonly can_expand = computed(() => this.recurring_data().subscriptionPayments.length > few);
  /**
   * With 8 payments, the first 5 are shown until the list is expanded. An undefined end makes
   * slice return the whole list.
   */
  protected readonly recentPayments = computed(() =>
    this.recurring_data()
      .subscriptionPayments.slice(0, this.is_recent_payments_more() ? undefined : few)
      .map(({ transactionDatetime, amount }) => ({
        date: DateToText(transactionDatetime, { shortM: true, noCurrentYear: true }),
        amount: `+${this.money(amount)}`,
      })),
  );

  private readonly _current = inject(CurrentPage);

  protected ToggleMore(): void {
    this.show_more.update((shown) => !shown);
    // The draft is reset on opening and on closing alike, so an amount that was typed but not
    // saved doesn't come back.
    this.payment.reset();
  }

  protected async SavePayment(): Promise<void> {
    // If sending doesn't succeed, the form stays open with the typed amount. Otherwise it closes
    // only after the reload is done.
    if (!(await this.payment.send())) return;
    // The offers on this page depend on the payment.
    await this._current.DataRetry();
    this.show_more.set(false);
  }

  protected UseEstimate(): void {
    // The estimate goes through the draft, so it takes the same path as a typed amount, including
    // the reload.
    this.payment.patch({ amount: this.recurring_data().subscriptionEstimateAmount });
    void this.SavePayment();
  }

  /** Turns the reminder on or off. It is sent by email and, if the phone allows it, as a notification. */
  protected async SetReminder(on: boolean): Promise<void> {
    const change: BillChange = { subscriptionSendReminder: on };
    // Turning the reminder on also turns on the email, but turning it off leaves the email setting
    // out of the change. In a browser, on sends both fields and off sends only
    // subscriptionSendReminder.
    if (on) change.subscriptionAlertEmail = true;
    // The push setting follows the reminder both ways, but only in the app and with active
    // permission. In other cases it isn't part of the change.
    if (this.is_native && (await HasNotificationPermissions()) === 'active') change.subscriptionAlertPush = on;
    await this.recurring_data.save(change);
  }

  protected async SetPush(on: boolean): Promise<void> {
    // This makes the phone ask for permission.
    const allowed = on && (await nativeApp.EnablePushNotifications().catch(() => false));
    // Saves what the phone allowed, not what was asked for: if permission is refused or the call
    // fails, false is stored. Turning it off skips the question and stores false.
    await this.recurring_data.save({ subscriptionAlertPush: allowed });
  }

  protected SetDays(days: string): void {
    // The choices are strings, while the bill stores a number, so '3' is sent as 3.
    void this.recurring_data.save({ subscriptionAlertDaysPrior: Number(days) });
  }

  protected SetEmail(subscriptionAlertEmail: boolean): void {
    void this.recurring_data.save({ subscriptionAlertEmail });
  }

  protected MarkAsPaid(): void {
    void this.recurring_data.save({ subscriptionForcePaid: true });
  }

  /**
   * The data holds only the fields that change, and the account's id picks the rule. The answer is
   * a list whose first item is the updated bill; an empty list gives undefined.
   */
  private async _Send(data: BillChange, once: Once): Promise<BillRecord | undefined> {
    const action = 'budgeting/rules/subscription-rules/:id';
    const params = { id: this.account_id() };
    return (await API.fetchV3({ method: 'POST', action, params, data, ...once }))[0];
  }
}
