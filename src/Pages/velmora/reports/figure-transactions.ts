/*
 * Lists the transactions behind one figure, 50 at a time, with states for loading, failure and an
 * empty list. An effect runs Load when the `load` function is replaced, and the identity of that
 * function also tells whether an answer still belongs to the figure on screen. Edits go through
 * OnEdit, which renews the figure and then the list without showing the loading state.
 */
import { Component, effect, input, signal } from '@angular/core';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { HttpFailure } from '../../../shared/api/api';
import { orNothing } from '../../../shared/data/or-nothing';
import { focusInside } from '../../../shared/page/focus-inside';
import { TransactionItemComp, type TransactionRowEvent } from '../../../shared/transactions/row/transaction-item';

const step = 50;

/** The transactions behind a figure. */
@Component({
  selector: 'figure-transactions',
  imports: [TransactionItemComp],
  template: `
    @if (failed()) {
      <div class="qf-state" role="alert">
        <p>Oops, there was a problem retrieving data</p>
        <button class="qf-button" type="button" (click)="Load()">Retry</button>
      </div>
    } @else if (transactions(); as rows) {
      @for (transaction of rows.slice(0, shown()); track transaction.id) {
        <transaction-item show_inner_date [item]="transaction" (onEdit)="OnEdit($event)" />
      } @empty {
        <p class="qf-muted">There are no transactions here.</p>
      }
      @if (rows.length > shown()) {
        <button class="qf-link" type="button" (click)="shown.set(shown() + step)">Show more</button>
      }
    } @else {
      <div role="status" aria-label="Loading">
        @for (row of [1, 2, 3]; track row) {
          <span class="qf-skeleton"></span>
        }
      </div>
    }
  `,
  styles: `
    transaction-item {
      display: block;
      margin: 0 -20px; /* as wide as the dialog */
    }
    .qf-skeleton {
      height: 44px;
      margin: 16px 0;
    }
  `,
})
export class FigureTransactions {
  /** Loads the transactions. A new function stands for another figure. */
  readonly load = input.required<() => Promise<TransactionRecord[]>>();
  /** Renews the figure after a transaction was changed. */
  readonly renew = input.required<() => Promise<unknown>>();

  private readonly _focus = focusInside();

  protected readonly step = step;
  /**
   * Null means that no answer has come yet and shows the skeletons. An empty array shows the text
   * for no transactions.
   */
  protected readonly transactions = signal<TransactionRecord[] | null>(null);
  protected readonly failed = signal(false);
  protected readonly shown = signal(step);

  constructor() {
    // Load runs inside the effect up to its first await, so the effect tracks the `load` input and
    // also the signals that the given function reads synchronously.
    effect(() => void this.Load());
  }

  protected async Load(): Promise<void> {
    const load = this.load();
    this.failed.set(false);
    this.transactions.set(null);
    this.shown.set(step);
    try {
      const transactions = await load();
      // A late answer for the previous figure is dropped.
      if (load === this.load()) this.transactions.set(transactions);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      if (load === this.load()) this.failed.set(true);
    }
  }

  /** After a change, the transaction may belong to another figure. */
  protected async OnEdit({ is_update, is_delete, id }: TransactionRowEvent): Promise<void> {
    if (!is_update) return;
    // A deleted row disappears at once, before the requests below are done.
    if (is_delete) this.transactions.update((all) => all?.filter((transaction) => transaction.id !== id) ?? null);
    // The figure has to be renewed first, because `load` may read from the renewed report, as the
    // one for transfers on the report page does.
    await this.renew()();
    const load = this.load();
    const transactions = await orNothing(load());
    // Without an answer, the present list stays.
    if (!transactions || load !== this.load()) return;
    this.transactions.set(transactions);
    this._focus('.qf-row');
  }
}
