import { Component, inject } from '@angular/core';
import { PageSyncing } from '../../shared/accounts/syncing/page-syncing';
import { TransactionPages } from './transaction-pages';

/** Says that banks are still sending transactions, and loads them when they have arrived. */
@Component({
  selector: 'transactions-syncing',
  imports: [PageSyncing],
  template: `<page-syncing (refresh)="_pages.Reload()" (syncing)="SetSyncing($event)" />`,
  styles: `
    :host:has(> [hidden]) {
      display: none;
    }
  `,
})
export class TransactionsSyncing {
  protected readonly _pages = inject(TransactionPages);

  /**
   * If the list is still empty, new transactions appear by themselves. Otherwise, the member decides when to reload, so
   * that the rows don't move.
   */
  protected SetSyncing(syncing: boolean): void {
    this._pages.syncing.set(syncing);
    if (!syncing && !this._pages.transactionData().length) void this._pages.Reload();
  }
}
