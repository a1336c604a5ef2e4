/*
 * Shows the number of transfers on a button that opens and closes the list below it. The rows are
 * created only while the list is open, and TransactionRows draws them. The open state lives in
 * this component alone, so it starts closed whenever the component is created.
 */
import { Component, computed, input, signal } from '@angular/core';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { TransactionRows } from './transaction-rows';

/** Money that only moved between the member's accounts, folded away. */
@Component({
  selector: 'transfer-list',
  imports: [TransactionRows],
  template: `
    <button type="button" [attr.aria-expanded]="toggleTransferTransactions()" (click)="TransferTransactionsToggle()">
      <span class="qf-name">{{ count() }}</span>
      <span class="qf-support qf-muted">(excluded from budget)</span>
    </button>
    @if (toggleTransferTransactions()) {
      <transaction-rows [transactions]="transactions()" />
    }
  `,
  styles: `
    button {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      gap: 0 6px;
      width: 100%;
      min-height: 60px;
      padding: 16px 20px;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      text-align: left;
    }
  `,
  host: { class: 'qf-card qf-rows' },
})
export class TransferList {
  readonly transactions = input.required<TransactionRecord[]>();

  protected readonly toggleTransferTransactions = signal(false);
  /**
   * Only exactly one is singular: 0 gives “0 Transfers” and 1 gives “1 Transfer”.
   */
  protected readonly count = computed(() => {
    const { length } = this.transactions();
    return `${length} Transfer${length === 1 ? '' : 's'}`;
  });

  protected TransferTransactionsToggle(): void {
    // The button's aria-expanded follows the same signal, so the announced state matches what is
    // shown.
    this.toggleTransferTransactions.update((open) => !open);
  }
}
