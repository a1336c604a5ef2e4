/*
 * Renders the transactions it is given, with failed payments struck through and successful ones
 * highlighted. What counts as a payment or a failure, and how amounts read, is decided by the
 * helpers in statements, so that this list holds no rules of its own. Cancelling is only requested
 * here: the row goes to the parent, which returns the id in progress through the canceling input.
 */
import { Component, input, output } from '@angular/core';
import type { StatementTransaction } from '../../../../contract/credit-builder.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { FormatTransactionAmount, IsFailedPaymentTransaction, IsPaymentTransaction } from './statements';
import { isOnOwnAccount } from '../../../shared/session/user-session';

/** The purchases and payments of the credit account. Scheduled payments can be cancelled. */
@Component({
  selector: 'credit-activity',
  imports: [pageParts],
  template: `
    @for (row of rows(); track $index) {
      <div class="qf-row" role="listitem" [class.cb-trx-payment-failed-row]="IsFailedPaymentTransaction(row)">
        <div class="qf-row-main">
          <div class="qf-name">{{ row.display_name }}</div>
          <div class="qf-support qf-muted">
            {{ row.effectiveDateStr }}
            @if (is_own && row.schedPaymentPublicId; as id) {
              •
              <button
                class="qf-link"
                type="button"
                [attr.aria-label]="'Cancel the payment of ' + row.amountStr"
                [busy]="canceling() === id"
                (click)="onCancel.emit(row)"
              >
                cancel
              </button>
            }
          </div>
        </div>
        <div
          class="qf-row-end qf-money"
          [class.cb-trx-payment]="IsPaymentTransaction(row)"
          [class.cb-trx-payment-failed]="IsFailedPaymentTransaction(row)"
        >
          {{ FormatTransactionAmount(row) }}
        </div>
      </div>
    }
  `,
  styles: `
    .qf-row::before {
      left: 20px !important;
    }
    .cb-trx-payment {
      color: var(--qf-good);
    }
    .cb-trx-payment-failed {
      color: var(--qf-muted);
      text-decoration: line-through;
    }
    .cb-trx-payment-failed-row .qf-name {
      color: var(--qf-bad);
    }
  `,
  host: { role: 'list' },
})
export class CreditActivity {
  /**
   * Shown in the given order and tracked by position, as rows without a scheduled payment have no
   * id to go by. Only rows with a schedPaymentPublicId can be cancelled.
   */
  readonly rows = input.required<readonly StatementTransaction[]>();
  /** The id of the payment that is being cancelled. */
  readonly canceling = input<string | null>(null);
  /**
   * On a shared account, the button for cancelling is left out, while the transactions stay
   * visible.
   */
  protected readonly is_own = isOnOwnAccount();
  /**
   * Emits the whole row and not just its id, so the parent has the other details of the payment
   * too.
   */
  readonly onCancel = output<StatementTransaction>();

  /**
   * Templates can only reach members of their class, so the imported helpers are made available as
   * fields.
   */
  protected readonly FormatTransactionAmount = FormatTransactionAmount;
  protected readonly IsPaymentTransaction = IsPaymentTransaction;
  protected readonly IsFailedPaymentTransaction = IsFailedPaymentTransaction;
}
