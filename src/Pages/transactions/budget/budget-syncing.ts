/*
 * Asks once, on creation, how far the accounts have synced, and shows a banner if there is
 * something to report. The banner then reports its status back, which either leads to the accounts
 * page or ends the banner and reloads the page's data.
 */
import { Component, inject, signal } from '@angular/core';
import { AccountsChanged } from '../../../shared/accounts/accounts-changed';
import { FetchTradelineSyncStatus, isSyncing } from '../../../shared/accounts/syncing/sync-status';
import {
  type BannerStatus,
  type KnownStatus,
  TradelineSyncing,
} from '../../../shared/accounts/syncing/tradeline-syncing';
import { navigateTo } from '../../../shared/core/navigate';
import { CurrentPage } from '../../../shared/page/current-page';

/** Says that transactions are still coming in, while they are. */
@Component({
  selector: 'budget-syncing',
  imports: [TradelineSyncing],
  template: `
    @if (syncAccData(); as known) {
      <tradeline-syncing [initial-data]="known" (onStatus)="SyncAccountStatus($event)" />
    }
  `,
  host: { '[hidden]': '!syncAccData()' },
})
export class BudgetSyncing {
  /**
   * Null means no banner, and the host element is hidden too.
   */
  protected readonly syncAccData = signal<KnownStatus | null>(null);
  private readonly _current = inject(CurrentPage);

  constructor() {
    void this._Ask();
  }

  protected SyncAccountStatus(status: BannerStatus): void {
    if (status === 'fix-sync-issue') navigateTo('/accounts');
    // Only "refresh" goes on to announce the changed accounts, remove the banner and load the
    // page's data again.
    if (status !== 'refresh') return;
    AccountsChanged();
    this.syncAccData.set(null);
    void this._current.DataRetry();
  }

  private async _Ask(): Promise<void> {
    // Without an answer there is no banner.
    const status = await FetchTradelineSyncStatus().catch(() => null);
    // A sync issue is shown even when nothing is syncing any more.
    if (status && (isSyncing(status) || status.syncIssue)) this.syncAccData.set(status);
  }
}
