import { Component, input, output } from '@angular/core';
import type { ScheduledPayment } from '../../../../contract/credit-builder.ts';
import { IsScheduledPaymentToday } from './payment-calendar';

/** Scheduled payments. Each can be cancelled, and enabled again, until its date. */
@Component({
  selector: 'scheduled-payments',
  template: `
    @for (row of rows(); track $index) {
      @let busy = canceling() === row.schedPaymentPublicId;
      @let cancelled = row.status === 'CANCELLED';
      <div class="qf-row" role="listitem">
        <div class="qf-row-main">
          <div class="qf-name">{{ row.effectiveDateStr }}</div>
          <div class="qf-support qf-muted">{{ cancelled ? 'Cancelled' : row.amountStr + ' Payment' }}</div>
        </div>
        @if (!IsScheduledPaymentToday(row.effectiveDateStr, now())) {
          <button
            class="qf-link"
            type="button"
            [attr.aria-label]="(cancelled ? 'Enable' : 'Cancel') + ' the payment of ' + row.amountStr"
            [class.loadactive]="busy"
            [attr.aria-busy]="busy"
            (click)="cancelled ? onEnable.emit(row) : onCancel.emit(row)"
          >
            {{ cancelled ? 'enable' : 'cancel' }}
          </button>
        }
      </div>
    }
  `,
  styles: `
    .qf-row::before {
      left: 20px !important;
    }
  `,
  host: { role: 'list' },
})
export class ScheduledPayments {
  readonly rows = input.required<readonly ScheduledPayment[]>();
  /** The current date for the service. */
  readonly now = input.required<Date>();
  /** The id of the payment whose request is running. */
  readonly canceling = input<string | null>(null);
  readonly onCancel = output<ScheduledPayment>();
  readonly onEnable = output<ScheduledPayment>();

  protected readonly IsScheduledPaymentToday = IsScheduledPaymentToday;
}
