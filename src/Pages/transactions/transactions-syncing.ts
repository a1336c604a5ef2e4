import { Component, inject } from '@angular/core';
import { PageSyncing } from '../../shared/accounts/syncing/page-syncing';
import { TransactionPages } from './transaction-pages';

/** Says that transactions are still coming in, and brings them when they are there. */
@Component({
  selector: 'transactions-syncing',
  imports: [PageSyncing],
  template: `<page-syncing (refresh)="_pages.Reload()" (syncing)="SetSyncing($event)" />`,
  styles: `
    :host:has([hidden]) {
      display: none;
    }
  `,
})
export class TransactionsSyncing {
  protected readonly _pages = inject(TransactionPages);

  /** Whoever waits for their first ones has nothing on the page that could move away. */
  protected SetSyncing(syncing: boolean): void {
    this._pages.syncing.set(syncing);
    if (!syncing && !this._pages.transactionData().length) void this._pages.Reload();
  }
}
