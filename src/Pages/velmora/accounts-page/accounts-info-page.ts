/*
 * Shows the member's accounts in groups and lets the member add, link or repair them. The guard
 * loads the credit report and the offered plan, and the page derives its groups and flags from
 * that data through computed signals. Linking goes through `_Link`, which loads the data again and
 * then asks whether banks are still syncing. The answer is kept in one signal that the syncing
 * banner's status events clear again.
 */
import { Component, computed, signal } from '@angular/core';
import plus from '@phosphor-icons/core/regular/plus.svg';
import { canSync } from '../../../../contract/account.ts';
import type { BureauReport } from '../../../../contract/report.ts';
import { type LinkedFrom, openLinking } from '../../../shared/accounts/open-linking';
import { FetchTradelineSyncStatus, isSyncing } from '../../../shared/accounts/syncing/sync-status';
import {
  type BannerStatus,
  type KnownStatus,
  TradelineSyncing,
} from '../../../shared/accounts/syncing/tradeline-syncing';
import { TuReportFetch } from '../../../shared/data/report-data';
import { pageParts } from '../../../shared/forms/page-parts';
import { AppContainer, dialogHost } from '../../../shared/overlay/modal-dialog';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { onFreePlan } from '../../../shared/plans/plan-names';
import { isOnOwnAccount, isVelmoraUser, mayEdit } from '../../../shared/session/user-session';
import { formatTotal } from '../../../shared/util/money';
import { whenQuiet } from '../../../shared/util/when-quiet';
import { AccountEntry, type LinkRequest } from './account-entry';
import { linkedFrom } from './account-facts';
import { type AccountGroup, accounts_order, groupAccounts, needsAttention } from './account-groups';
import { offeredPlan } from './offered-plan';

interface AccountsInfo {
  report: BureauReport;
  /** The price on offer, for members on the free plan. */
  plan_id: string | null;
}

class AccountsGuard extends RouteGuard<AccountsInfo> {
  async onEnter(): Promise<AccountsInfo> {
    // Both requests start together, and the page gets its data when both are done. If either
    // promise rejects, `onEnter` rejects too.
    const [report, plan_id] = await Promise.all([TuReportFetch(), offeredPlan()]);
    return { report, plan_id };
  }
}

/** The offers that replace groups without accounts. */
const offers: Partial<Record<AccountGroup, { title: string; text: string; button: string; section: string }>> = {
  bank: {
    title: 'Bank Accounts',
    text: 'You have no bank accounts synced. Sync your checking account so that we can help you manage your finances better.',
    button: 'Add Bank Account',
    section: 'add-bank-account',
  },
  investments: {
    title: 'Investments',
    text: 'You have no investment accounts synced. Sync your account so that we can help you manage your finances better.',
    button: 'Add Investment Account',
    section: 'add-investments-account',
  },
};

@Component({
  selector: 'accounts-info-page',
  imports: [AccountEntry, AdPixelViewDirective, pageParts, TradelineSyncing],
  templateUrl: 'accounts-info-page.html',
  styleUrl: 'accounts-info-page.scss',
})
export class AccountsInfoPage extends VelmoraPage<AccountsInfo> {
  protected readonly accounts_order = accounts_order;
  protected readonly offers = offers;
  protected readonly total = formatTotal;
  protected readonly plus = plus;
  protected readonly may_link = isOnOwnAccount();
  protected readonly may_edit = isVelmoraUser() && mayEdit();

  /**
   * The other computed values read the groups from here, so the report is grouped once for each
   * change of the data, and they can't disagree about which accounts exist.
   */
  protected readonly allAccounts = computed(() => groupAccounts(this.data().report));
  /** Only members whose credit report has accounts that a bank can know have something to match. */
  protected readonly may_match = computed(
    () =>
      isOnOwnAccount() &&
      Object.values(this.allAccounts())
        .flat()
        .some(({ reported, accounts }) => reported && accounts.some(canSync)),
  );
  protected readonly needs_attention_accounts = computed(() => needsAttention(this.allAccounts()));
  protected readonly plan_id = computed(() => this.data().plan_id);
  /**
   * Null means that there is nothing to show. `_AskSyncing` sets it, and `SyncAccountStatus` sets
   * it back to null.
   */
  protected readonly acccountsSyncing = signal<KnownStatus | null>(null);

  private readonly _dialog = dialogHost();

  constructor() {
    super();
    // The first question about syncing goes through `whenQuiet` instead of running straight from
    // the constructor. The page doesn't wait for the answer.
    whenQuiet(() => this._AskSyncing());
  }

  /**
   * `section` is one of the sections in `offers`. Every value but 'add-bank-account' counts as
   * investments, so an offer for a third kind of account needs its own case here.
   */
  protected AddAccount(section: string, view_id: string): Promise<void> {
    const qfLoanType = section === 'add-bank-account' ? 'Bank Account' : 'Investments';
    return this._Link({ qfLoanType }, { direct: false, view_id });
  }

  protected AddAnyAccount(): Promise<void> {
    return this._Link({}, { direct: false });
  }

  /**
   * In contrast to adding, this hands over the ids and the name of an existing account, so that
   * the link belongs to that account. `fix` tells a repair from a first link.
   */
  protected LinkAccount({ account, fix, view_id }: LinkRequest): Promise<void> {
    return this._Link(linkedFrom(account), { fix, view_id });
  }

  /**
   * On 'refresh', the status is cleared at once, before the data is loaded again. On
   * 'finished-without-transactions', it stays for five more seconds so that the member can read
   * it, and nothing is loaded. Other statuses change nothing here.
   */
  protected SyncAccountStatus(status: BannerStatus): void {
    if (status === 'refresh') {
      this.acccountsSyncing.set(null);
      void this._PageRefresh();
    }
    if (status === 'finished-without-transactions') setTimeout(() => this.acccountsSyncing.set(null), 5_000);
  }

  /**
   * Scrolls to the top after the new data has loaded, not before. Without a container, the
   * scrolling is skipped.
   */
  private async _PageRefresh(): Promise<void> {
    await this.DataRetry();
    AppContainer()?.scrollTo({ top: 0 });
  }

  /** Links an account or repairs its link, then loads the page's data again. The scroll position stays. */
  private async _Link(account: LinkedFrom, options: Parameters<typeof openLinking>[2]): Promise<void> {
    // If the dialog ends without a link, the page stays as it is and no request is sent. Otherwise
    // the data comes first and the question about syncing second, since a new link can have
    // started a sync.
    if (!(await openLinking(this._dialog, account, options))) return;
    await this.DataRetry();
    await this._AskSyncing();
  }

  private async _AskSyncing(): Promise<void> {
    // For members on the free plan, the request isn't even sent.
    if (onFreePlan()) return;
    // If the request fails, there is no banner.
    const status = await FetchTradelineSyncStatus().catch(() => null);
    // This sets the status but doesn't clear it: after a failed request or a finished sync, a
    // status that is already there stays.
    if (status && isSyncing(status)) this.acccountsSyncing.set(status);
  }
}

export const RoutePageModule = pageRoutes(AccountsInfoPage, AccountsGuard, {
  failure: 'There was an error in trying to retrieve your accounts',
});
