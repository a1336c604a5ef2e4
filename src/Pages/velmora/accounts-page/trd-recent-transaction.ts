import { Component, computed, inject, input, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { TransactionsService } from '../../../shared/budget/transactions-service';
import { TransactionItemComp } from '../../../shared/transactions/row/transaction-item';

const show_more_limit = 5;

/** The newest transactions of an account. */
@Component({
  selector: 'recent-transaction',
  imports: [RouterLink, TransactionItemComp],
  templateUrl: 'trd-recent-transaction.html',
  styleUrl: 'trd-recent-transaction.scss',
  host: { class: 'qf-card qf-rows' },
})
export class TrdRecentTransaction {
  readonly transactions = input.required<TransactionRecord[]>();
  /** The page of all transactions opens with those of this account. */
  readonly account_id = input<string>();

  protected readonly is_more = signal(false);
  protected readonly can_expand = computed(() => this.transactions().length > show_more_limit);
  protected readonly rows = computed(() => this.transactions().slice(0, this.is_more() ? undefined : show_more_limit));
  constructor() {
    // The rows take names and icons from there. Without them they show what they have.
    const service = inject(TransactionsService);
    void service.LoadAccounts();
    void service.LoadCategories();
  }

  protected ShowMore(): void {
    this.is_more.update((more) => !more);
  }
}
