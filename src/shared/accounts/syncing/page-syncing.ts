import { Component, computed, effect, inject, output, signal, untracked } from '@angular/core';
import { TransactionsService } from '../../money/transactions-service';
import { navigateTo } from '../../core/navigate';
import { onFreePlan } from '../../plans/plan-names';
import { getSignOn } from '../../session/user-session';
import { linked } from '../open-linking';
import { FetchTradelineSyncStatus, isSyncing, nextBanner, testMessage } from './sync-status';
import { UpdatesPaused } from './updates-paused';
import { type BannerStatus, type KnownStatus, TradelineSyncing } from './tradeline-syncing';

/** How long "Nothing new" stays visible, in milliseconds. */
const read = 5_000;

/** Tells the member, on a page with transactions, that more are still being loaded. */
@Component({
  selector: 'page-syncing',
  imports: [TradelineSyncing, UpdatesPaused],
  template: `
    <updates-paused />
    @if (syncAccData() || is_test) {
      <tradeline-syncing [initial-data]="syncAccData()" (onStatus)="SyncAccountStatus($event)" />
    }
  `,
  host: { '[hidden]': '!syncAccData() && !is_test && !is_paused()' },
})
export class PageSyncing {
  /** The member wants to see the new transactions. */
  readonly refresh = output();
  /** Whether new transactions are being loaded. */
  readonly syncing = output<boolean>();

  protected readonly is_paused = computed(() => !!getSignOn()?.last_synced);
  protected readonly is_test = testMessage() > 0;
  protected readonly syncAccData = signal<KnownStatus | null>(null);
  private readonly _service = inject(TransactionsService);

  constructor() {
    effect(() => {
      linked();
      // On the free plan, no accounts are synced.
      if (!onFreePlan()) untracked(() => void this._Ask());
    });
  }

  protected SyncAccountStatus(status: BannerStatus): void {
    if (status === 'fix-sync-issue') return navigateTo('/accounts');
    if (status === 'refresh') {
      this.syncAccData.set(null);
      return this.refresh.emit();
    }
    this.syncing.emit(false);
    void this._service.LoadAccounts();
    if (status === 'finished') void this._service.GetTransactionToReview(true);
    if (status === 'finished-without-transactions') setTimeout(() => void this._Settle(), read);
  }

  /** Removes the banner, except for problems that the member has to solve. */
  private async _Settle(): Promise<void> {
    const status = await FetchTradelineSyncStatus().catch(() => null);
    this.syncAccData.set(status?.syncIssue ? { syncIssue: true } : null);
  }

  /** Finds out whether anything is being loaded. */
  private async _Ask(): Promise<void> {
    // If the status can't be loaded, the banner stays as it is.
    const status = await FetchTradelineSyncStatus().catch(() => null);
    if (!status) return;
    const syncing = status.accounts.length > 0 && isSyncing(status);
    this.syncAccData.update((shown) => nextBanner(shown, syncing || status.syncIssue ? status : null));
    if (syncing) this.syncing.emit(true);
  }
}
