import { Component, inject, output, signal } from '@angular/core';
import { TransactionsService } from '../../money/transactions-service';
import { navigateTo } from '../../core/navigate';
import { planKey } from '../../plans/plan-names';
import { getSignOn } from '../../session/user-session';
import { AccountsChanged } from '../accounts-changed';
import { FetchTradelineSyncStatus, isSyncing } from './sync-status';
import { type BannerStatus, type KnownStatus, TradelineSyncing } from './tradeline-syncing';

/** How long "Nothing new" is read, in milliseconds. */
const read = 5_000;

/** On a page about transactions: says that more are still coming in, while they are. */
@Component({
  selector: 'page-syncing',
  imports: [TradelineSyncing],
  template: `
    @if (syncAccData(); as known) {
      <tradeline-syncing [initial-data]="known" (onStatus)="SyncAccountStatus($event)" />
    }
  `,
  host: { '[hidden]': '!syncAccData()' },
})
export class PageSyncing {
  /** The member wants to see what has come. */
  readonly refresh = output();
  /** Whether some are on their way. */
  readonly syncing = output<boolean>();

  protected readonly syncAccData = signal<KnownStatus | null>(null);
  private readonly _service = inject(TransactionsService);

  constructor() {
    // The free plan has no accounts that are asked for news.
    if (planKey(getSignOn()) !== 'basic') void this._Ask();
  }

  protected SyncAccountStatus(status: BannerStatus): void {
    if (status === 'fix-sync-issue') return navigateTo('/accounts');
    if (status === 'refresh') {
      AccountsChanged();
      this.syncAccData.set(null);
      return this.refresh.emit();
    }
    this.syncing.emit(false);
    if (status === 'finished') void this._service.GetTransactionToReview(true);
    if (status === 'finished-without-transactions') setTimeout(() => void this._Settle(), read);
  }

  /** What the member has to see to stays. */
  private async _Settle(): Promise<void> {
    const status = await FetchTradelineSyncStatus().catch(() => null);
    this.syncAccData.set(status?.syncIssue ? { syncIssue: true } : null);
  }

  private async _Ask(): Promise<void> {
    // Without an answer there is no banner.
    const status = await FetchTradelineSyncStatus().catch(() => null);
    if (!status) return;
    const syncing = status.accounts.length > 0 && isSyncing(status);
    if (syncing || status.syncIssue) this.syncAccData.set(status);
    if (syncing) this.syncing.emit(true);
  }
}
