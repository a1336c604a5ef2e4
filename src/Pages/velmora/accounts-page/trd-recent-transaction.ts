import { Component, computed, effect, inject, input, signal, untracked, viewChild } from '@angular/core';
import { RouterLink } from '@angular/router';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { TransactionsService } from '../../../shared/budget/transactions-service';
import { events } from '../../../shared/core/events';
import { ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../../shared/page/current-page';
import { TransactionItemComp, type TransactionRowEvent } from '../../../shared/transactions/row/transaction-item';

const show_more_limit = 5;

/** The newest transactions of an account. */
@Component({
  selector: 'recent-transaction',
  imports: [ngModalDialog, RouterLink, TransactionItemComp],
  templateUrl: 'trd-recent-transaction.html',
  styleUrl: 'trd-recent-transaction.scss',
  host: { class: 'qf-card qf-rows' },
})
export class TrdRecentTransaction {
  readonly transactions = input.required<TransactionRecord[]>();
  /** The page of all transactions opens with those of this account. */
  readonly account_id = input<string>();

  protected readonly loading = signal(false);
  protected readonly is_more = signal(false);
  protected readonly can_expand = computed(() => this.transactions().length > show_more_limit);
  protected readonly rows = computed(() => this.transactions().slice(0, this.is_more() ? undefined : show_more_limit));
  private readonly _overlay = viewChild.required(ngModalDialog);
  private readonly _current = inject(CurrentPage);

  constructor() {
    const service = inject(TransactionsService);
    // The rows take names and icons from there, and a change of the account has cleared them.
    effect(() => {
      this.transactions();
      untracked(() => void Promise.all([service.LoadAccounts(), service.LoadCategories()]));
    });
  }

  protected async OnEdit({ is_delete }: TransactionRowEvent): Promise<void> {
    if (is_delete) await this._Refresh();
  }

  /** Its form comes when somebody wants it. */
  protected async AddTransaction(): Promise<void> {
    if (this.loading()) return;
    this.loading.set(true);
    const form = await import('../../../shared/transactions/create/create-transaction-ov').catch(() => null);
    this.loading.set(false);
    if (!form) return events.emit('$api:customFail');
    if (!(await this._overlay().Ask(form.CreateTransactionOv, { accountId: this.account_id() }, { withclose: false })))
      return;
    await this._Refresh();
  }

  protected ShowMore(): void {
    this.is_more.update((more) => !more);
  }

  private async _Refresh(): Promise<void> {
    events.emit('$page:dataclear');
    await this._current.DataRetry();
  }
}
