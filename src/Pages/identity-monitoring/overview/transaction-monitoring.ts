/*
 * Sums up the monitoring of synced transactions and leads the member to the next step. The plan
 * and the number of monitored accounts decide on both texts and clicks. A basic plan leads to the
 * upsell, another plan without accounts to linking one, and with accounts to the transactions or
 * the alert settings. After an account was linked, `changed` tells the parent, which owns the
 * summary and has to supply a new one.
 */
import { Component, computed, input, output } from '@angular/core';
import next from '@phosphor-icons/core/regular/caret-right.svg';
import type { IdentityProtection } from '../../../../contract/identity.ts';
import { openLinking } from '../../../shared/accounts/open-linking';
import { navigateTo } from '../../../shared/core/navigate';
import { pageParts } from '../../../shared/forms/page-parts';
import type { PlanKey } from '../../../shared/plans/plan-names';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { openUpsell } from '../../../shared/premium/open-upsell';
import { isOnOwnAccount } from '../../../shared/session/user-session';

type Summary = IdentityProtection['transactions'];

/**
 * The Record type demands an entry for every number in the summary, so a new one can't be
 * forgotten here. The order is also that of `counts`.
 */
const pages: Record<keyof Summary, { label: string; address: string }> = {
  unconfirmedAlerts: { label: 'Unconfirmed alerts', address: '/timeline?alerts=spending' },
  accountsMonitored: { label: 'Accounts monitored', address: '/accounts' },
  transactionsScanned: { label: 'Transactions scanned', address: '/transactions' },
};

/** The monitoring of the member's synced accounts. */
@Component({
  selector: 'transaction-monitoring',
  imports: [AdPixelViewDirective, pageParts],
  templateUrl: 'transaction-monitoring.html',
  styleUrl: 'sections.scss',
})
export class TransactionMonitoring {
  readonly summary = input.required<Summary>();
  readonly plan = input.required<PlanKey>();
  readonly nickname = input<string | undefined>('');
  /** An account was linked, so there is something to monitor now. */
  readonly changed = output();

  protected readonly is_own = isOnOwnAccount();
  /**
   * is_basic is declared further down. That works because a computed signal runs its function only
   * when it is read, after all fields are set.
   */
  protected readonly has_alerts = computed(() => !this.is_basic() && this.summary().accountsMonitored > 0);
  protected readonly next = next;
  protected readonly is_basic = computed(() => this.plan() === 'basic');
  /**
   * The plan is checked before the accounts, so a basic member with 3 synced accounts still reads
   * about Premium.
   */
  protected readonly message = computed(() => {
    if (this.is_basic())
      return 'With Premium, we check every transaction and tell you about large purchases, new merchants and low balances.';
    return this.summary().accountsMonitored
      ? 'We check every new transaction in your synced accounts.'
      : 'Sync an account, and we’ll check every new transaction.';
  });
  protected readonly counts = computed(() =>
    Object.entries(pages).map(([type, { label }]) => {
      // Reading the summary inside the computed signal keeps the numbers current when the parent
      // passes a new one. The casts are needed because Object.entries loses the key type.
      const count = this.summary()[type as keyof Summary];
      return { type: type as keyof Summary, label, count };
    }),
  );
  /**
   * Has to keep the same cases in the same order as OpenTransactionsOv, or the button would
   * promise something else than it does. On Premium with 0 accounts it says “Add an Account”, and
   * the click starts linking.
   */
  protected readonly txn_btn_label = computed(() =>
    this.is_basic()
      ? 'Turn on Transaction Alerts'
      : this.summary().accountsMonitored
        ? 'View all transactions'
        : 'Add an Account',
  );

  private readonly _dialog = dialogHost();

  protected GotoTransactionMonitoringPages(type: keyof Summary): void {
    // A number of 0 isn't a link: with no unconfirmed alerts a click does nothing, with 2 it opens
    // the timeline of spending alerts.
    if (this.summary()[type]) navigateTo(pages[type].address);
  }

  protected async OpenTransactionsOv(ad: AdPixelViewDirective): Promise<void> {
    if (this.is_basic()) return openUpsell(this._dialog, 'transaction-alerts', { ad });
    if (this.summary().accountsMonitored) return navigateTo('/transactions');
    await this._Link();
  }

  /**
   * Differs from OpenTransactionsOv when no account is monitored: a dialog explains first why one
   * is needed, and linking starts only if the member agrees there.
   */
  protected async goToManageAlerts(ad: AdPixelViewDirective): Promise<void> {
    if (this.is_basic()) return openUpsell(this._dialog, 'transaction-alerts', { ad });
    if (this.summary().accountsMonitored) return navigateTo('/identity-protection/manage-alerts');
    const { SyncToMonitorOv } = await import('./sync-to-monitor-ov');
    if (await this._dialog.Ask(SyncToMonitorOv)) await this._Link();
  }

  private async _Link(): Promise<void> {
    // If nothing was linked, no event is sent and the parent has no reason to load again.
    if (await openLinking(this._dialog, {}, { returnTo: '/identity-protection' })) this.changed.emit();
  }
}
