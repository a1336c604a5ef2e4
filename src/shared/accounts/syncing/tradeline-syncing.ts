/*
 * Polls how far the syncing of linked accounts is, and turns the answer into one numbered banner
 * line and an optional problem line. `_Begin` takes the inputs of the page, then `_Ask` and
 * `_Wait` call each other until syncing ends, the time is up or the component is destroyed. The
 * private `_following` flag is what keeps this loop alive, and every way out goes through `_Stop`.
 * The template reads the computed signals, while the page hears of the outcome and of pressed
 * buttons through `onStatus`.
 */
import { Component, computed, DestroyRef, effect, inject, input, output, signal, untracked } from '@angular/core';
import cross from '@phosphor-icons/core/regular/x.svg';
import type { SyncStatusRecord } from '../../../../contract/accounts.ts';
import { HttpFailure } from '../../api/api';
import { pageParts } from '../../forms/page-parts';
import { isOnOwnAccount } from '../../session/user-session';
import { accountsSyncing, FetchTradelineSyncStatus, isSyncing, testMessage } from './sync-status';

/** The status that a page already knows. `{syncIssue: true}` shows only the line about a problem. */
export type KnownStatus = Partial<SyncStatusRecord>;
export type BannerStatus = 'refresh' | 'finished' | 'finished-without-transactions' | 'given-up' | 'fix-sync-issue';

/**
 * Milliseconds: 5 seconds between requests during the first minute, then 20, for about 10 minutes
 * in all.
 */
const soon = 5_000;
const later = 20_000;
const longest = 10 * 60_000;

/**
 * Shows how the syncing of the linked accounts is going. At the end, the page reloads its data or removes the banner.
 */
@Component({
  selector: 'tradeline-syncing',
  imports: [pageParts],
  templateUrl: 'tradeline-syncing.html',
  styles: `
    :host {
      display: grid;
      gap: 8px;
    }
    :host:not(:has(.qf-banner)) {
      display: none;
    }
    p {
      margin: 0;
    }
    span {
      flex: 1;
    }
    .qf-icon-btn {
      margin: -10px -12px -10px 0;
    }
  `,
})
export class TradelineSyncing {
  readonly initial_data = input<KnownStatus | null>(null, { alias: 'initial-data' });
  readonly start_pool = input(false, { alias: 'start-pool' });
  /** Off on the page of a single account. */
  readonly auto_pool = input(true, { alias: 'auto-pool' });
  readonly account_id = input<string | null>(null, { alias: 'account-id' });
  readonly ignore_sync_issue = input(false, { alias: 'ignore-sync-issue' });
  readonly hidden = input(false);
  readonly progress_content = input<string | null>(null, { alias: 'progress-transactions-content' });
  readonly showTestTradelineSyncingMessage = input(testMessage() > 0, { alias: 'show-testing-message' });
  /**
   * Falls back to 1, so a page that sets just `show-testing-message` still gets a line.
   */
  readonly testTradelineSyncingMessageNumber = input(testMessage() || 1, { alias: 'testing-message-number' });
  readonly onStatus = output<BannerStatus>();

  protected readonly cross = cross;
  protected readonly acccountsSyncing = signal<KnownStatus | null>(null);
  protected readonly finished = signal(false);
  /**
   * `_Begin` doesn't reset this, so a dismissed problem stays hidden for as long as the component
   * lives.
   */
  protected readonly dismissed = signal(false);
  protected readonly transactionRefreshCount = computed(() => this.acccountsSyncing()?.transactionRefreshCount ?? 0);
  protected readonly transactionsText = computed(() =>
    this.progress_content() === 'activities' ? 'Activities' : 'Transactions',
  );
  /** Only the owner of the accounts can solve it. */
  protected readonly issue = computed(
    () => !!this.acccountsSyncing()?.syncIssue && !this.ignore_sync_issue() && !this.dismissed() && isOnOwnAccount(),
  );
  /** Which of the six lines is shown; 0 for none. */
  protected readonly line = computed(() => {
    if (this.showTestTradelineSyncingMessage()) return this.testTradelineSyncingMessageNumber();
    const status = this.acccountsSyncing();
    if (!status) return this._following() ? 3 : 0;
    if (this.finished()) return this.transactionRefreshCount() > 0 ? 4 : 6;
    if (!isSyncing(status)) return 0;
    if (!this.auto_pool()) return 5;
    return accountsSyncing(status) ? 1 : 2;
  });

  private readonly _following = signal(false);
  private _timer?: ReturnType<typeof setTimeout>;
  private _since = 0;

  constructor() {
    // Runs again when either input changes. Whatever `_Begin` reads stays untracked, so it can't
    // restart the polling.
    effect(() => {
      const [known, start] = [this.initial_data(), this.start_pool()];
      untracked(() => this._Begin(known, start));
    });
    inject(DestroyRef).onDestroy(() => this._Stop());
  }

  FixSyncIssue(): void {
    this.onStatus.emit('fix-sync-issue');
  }

  DismissSyncIssue(): void {
    this.dismissed.set(true);
  }

  Refresh(): void {
    this.onStatus.emit('refresh');
  }

  private _Begin(known: KnownStatus | null, start: boolean): void {
    this._Stop();
    this.finished.set(false);
    this.acccountsSyncing.set(known);
    // `{syncIssue: true}` names no accounts and no refresh, so it stops here: the problem is
    // shown, but nothing is polled.
    if (!start && !(known && isSyncing(known))) return;
    this._since = Date.now();
    this._following.set(true);
    if (start) void this._Ask();
    else this._Wait();
  }

  private _Stop(): void {
    clearTimeout(this._timer);
    this._following.set(false);
  }

  /** Waits before asking again. Each request keeps the member's session alive, so the banner gives up after a while. */
  private _Wait(): void {
    // Checked between requests, so the end can come late: a wait that begins after 590 seconds
    // still leads to a request at 610, and the next check gives up.
    if (Date.now() - this._since > longest) {
      this._Stop();
      // Dropping the accounts and the refresh flag brings `line` to 0, while a sync problem stays
      // visible.
      this.acccountsSyncing.update((status) => status && { syncIssue: status.syncIssue });
      return this.onStatus.emit('given-up');
    }
    this._timer = setTimeout(() => void this._Ask(), Date.now() - this._since < 60_000 ? soon : later);
  }

  private async _Ask(): Promise<void> {
    try {
      const status = this._Narrow(await FetchTradelineSyncStatus());
      // `_Stop` can't call back a request that is under way, so the flag is read again after the
      // wait.
      if (!this._following()) return;
      this.acccountsSyncing.set(status);
      if (isSyncing(status)) return this._Wait();
      this._Stop();
      this.finished.set(true);
      this.onStatus.emit(status.transactionRefreshCount > 0 ? 'finished' : 'finished-without-transactions');
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      // A failed request says nothing about the accounts. Try again.
      if (this._following()) this._Wait();
    }
  }

  /**
   * Narrows the accounts alone; the transaction flag and count stay as they came. If the account
   * isn't in the list, the empty list counts as synced.
   */
  private _Narrow(status: SyncStatusRecord): SyncStatusRecord {
    const only = this.account_id();
    return only ? { ...status, accounts: status.accounts.filter(({ id }) => id === only) } : status;
  }
}
