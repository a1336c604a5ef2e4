/*
 * Shows transactions as plain rows that can't be edited. The input is turned into display values
 * in one computed step, so the template only prints texts and marks incoming money.
 */
import { Component, computed, input } from '@angular/core';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { DateToText } from '../../../shared/util/dates';
import { formatMoney } from '../../../shared/util/money';

/** Transactions as they stand in a budget: who, when and how much. */
@Component({
  selector: 'transaction-rows',
  template: `
    @for (row of rows(); track row.id) {
      <div class="qf-row">
        <div class="qf-row-main">
          <div class="qf-name">{{ row.name }}</div>
          <div class="qf-support qf-muted">{{ row.details }}</div>
        </div>
        <span class="qf-row-end qf-money" [class.qf-good]="row.comes">{{ row.amount }}</span>
      </div>
    }
  `,
  styles: `
    .qf-row::before {
      left: 20px !important;
    }
  `,
})
export class TransactionRows {
  readonly transactions = input.required<TransactionRecord[]>();

  /**
   * Amounts are rounded to whole cents before formatting, because 19.99 * 100 is slightly less
   * than 1999 in floating point.
   */
  protected readonly rows = computed(() =>
    this.transactions().map((one) => {
      // The local flag wins whenever it is set, even if it is false. Only null or undefined falls
      // back to the transaction's own value.
      const comes = one.localIncomeFlag ?? one.income;
      return {
        id: one.id,
        name: one.userDisplayMerchantName || one.qfDisplayMerchantName,
        comes,
        amount: (comes ? '+' : '') + formatMoney(Math.round(one.amount * 100)),
        details: [
          DateToText(one.transactionDatetime, { shortM: true, noCurrentYear: true }),
          one.status === 'pending' ? 'Pending' : '',
        ]
          .filter(Boolean)
          .join(' • '),
      };
    }),
  );
}
