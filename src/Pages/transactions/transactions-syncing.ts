import { Component, inject, signal } from '@angular/core';
import { AccountsChanged } from '../../shared/accounts/accounts-changed';
import { FetchTradelineSyncStatus, isSyncing } from '../../shared/accounts/syncing/sync-status';
import { type BannerStatus, type KnownStatus, TradelineSyncing } from '../../shared/accounts/syncing/tradeline-syncing';
import { navigateTo } from '../../shared/core/navigate';
import { TransactionPages } from './transaction-pages';

/** Says that transactions are still coming in, and brings them when they are there. */
@Component({
  selector: 'transactions-syncing',
  imports: [TradelineSyncing],
  template: `
    @if (acccountsSyncing(); as known) {
      <tradeline-syncing [initial-data]="known" (onStatus)="OnSyncStatus($event)" />
    }
  `,
  host: { '[hidden]': '!acccountsSyncing()' },
})
export class TransactionsSyncing {
  protected readonly acccountsSyncing = signal<KnownStatus | null>(null);
  private readonly _pages = inject(TransactionPages);

  constructor() {
    void this.FetchSyncStatus();
  }

  protected OnSyncStatus(status: BannerStatus): void {
    if (status === 'fix-sync-issue') navigateTo('/accounts');
    if (status !== 'refresh') return;
    AccountsChanged();
    this.acccountsSyncing.set(null);
    void this._pages.Reload();
  }

  protected async FetchSyncStatus(): Promise<void> {
    // Without an answer there is no banner.
    const status = await FetchTradelineSyncStatus().catch(() => null);
    if (status?.syncIssue || (status?.accounts.length && isSyncing(status))) this.acccountsSyncing.set(status);
  }
}
