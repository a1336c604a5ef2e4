/*
 * Displays a list of scheduled payments with a button to cancel or enable each one. A click goes
 * to the PaymentActions object supplied by the parent, whose signal with the running id also
 * decides which row's button looks busy. The rows are never altered here: after a success
 * `changed` is emitted, and it is up to the parent to supply new ones.
 */
import { Component, input, output } from '@angular/core';
import type { ScheduledPayment } from '../../../../contract/credit-builder.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { isOnOwnAccount } from '../../../shared/session/user-session';
import { ShowAuthorizationError } from './access';
import type { PaymentActions } from './payment-actions';
import { IsScheduledPaymentToday } from './payment-calendar';

/** The card with scheduled payments. Each can be cancelled, and enabled again, until its date. */
@Component({
  selector: 'scheduled-payments',
  imports: [pageParts],
  template: `
    <div class="qf-card-head">
      <h2>{{ heading() }}</h2>
    </div>
    <div role="list">
      @for (row of rows(); track $index) {
        @let busy = actions().canceling_payment_id() === row.schedPaymentPublicId;
        @let cancelled = row.status === 'CANCELLED';
        <div class="qf-row" role="listitem">
          <div class="qf-row-main">
            <div class="qf-name">{{ row.effectiveDateStr }}</div>
            <div class="qf-support qf-muted">{{ cancelled ? 'Canceled' : row.amountStr + ' Payment' }}</div>
          </div>
          @if (is_own && !IsScheduledPaymentToday(row.effectiveDateStr, now())) {
            <button
              class="qf-link"
              type="button"
              [attr.aria-label]="(cancelled ? 'Enable' : 'Cancel') + ' the payment of ' + row.amountStr"
              [busy]="busy"
              (click)="Change(row, cancelled)"
            >
              {{ cancelled ? 'enable' : 'cancel' }}
            </button>
          }
        </div>
      }
    </div>
  `,
  styles: `
    .qf-row::before {
      left: 20px !important;
    }
  `,
  host: { class: 'qf-card qf-rows', role: 'region', '[attr.aria-label]': 'heading()' },
})
export class ScheduledPayments {
  readonly heading = input.required<string>();
  /**
   * The status "CANCELLED" turns a row's button into "enable"; any other status offers "cancel".
   */
  readonly rows = input.required<readonly ScheduledPayment[]>();
  /** The current date for the service. */
  readonly now = input.required<Date>();
  /**
   * Lists that are given the same object share its lock, so a request started in one blocks the
   * others.
   */
  readonly actions = input.required<PaymentActions>();
  /** A payment was cancelled or enabled. */
  readonly changed = output();

  /**
   * Hides the buttons altogether on someone else's account.
   */
  protected readonly is_own = isOnOwnAccount();
  /**
   * A template can reach only members of its class, so the imported function is exposed here.
   */
  protected readonly IsScheduledPaymentToday = IsScheduledPaymentToday;

  protected async Change(row: ScheduledPayment, cancelled: boolean): Promise<void> {
    if (!isOnOwnAccount()) return ShowAuthorizationError();
    // Nothing is emitted if the member keeps the payment, the request fails or another one is
    // running.
    if (await (cancelled ? this.actions().Enable(row) : this.actions().Cancel(row))) this.changed.emit();
  }
}
