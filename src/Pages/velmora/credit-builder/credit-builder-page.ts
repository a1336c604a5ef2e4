import { Location } from '@angular/common';
import { afterNextRender, Component, computed, inject, signal } from '@angular/core';
import { MatButtonToggleModule } from '@angular/material/button-toggle';
import { ActivatedRoute } from '@angular/router';
import type { Feature } from '../../../../contract/plan-features.ts';
import type { CreditAccountPage, ReportingPage } from '../../../../contract/credit-builder.ts';
import { openLinking } from '../../../shared/accounts/open-linking';
import { FetchTradelineSyncStatus, isSyncing } from '../../../shared/accounts/syncing/sync-status';
import {
  type BannerStatus,
  type KnownStatus,
  TradelineSyncing,
} from '../../../shared/accounts/syncing/tradeline-syncing';
import { API } from '../../../shared/api/api';
import { navigateTo } from '../../../shared/core/navigate';
import { GetUpgradePrices } from '../../../shared/data/account-data';
import { accepted } from '../../../shared/data/data-module';
import { orNothing } from '../../../shared/data/or-nothing';
import { pageParts } from '../../../shared/forms/page-parts';
import { onFreePlan } from '../../../shared/plans/plan-names';
import { AppData } from '../../../shared/http/app-data';
import { dialogHost } from '../../../shared/overlay/modal-dialog';
import { FailureBlock } from '../../../shared/page/failure-block';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { openUpsell } from '../../../shared/premium/open-upsell';
import { CreditAccountTab } from './credit-account-tab';
import { GetCreditAccountMainPageData, loadFromTop } from './credit-builder-data';
import { CreditBuilderBillAdded } from './credit-builder-overlay';
import { type LinkRequest, ReportingTab } from './reporting-tab';
import { WaitingOv } from './waiting-ov';

type Tab = 'credit_account' | 'credit_reporting';

interface CreditBuilder {
  /** Each is null if it couldn't be loaded. The other tab still works. */
  account: CreditAccountPage | null;
  reporting: ReportingPage | null;
  /** The name of the plan that members on the free plan are offered. */
  plan_name: string | null;
  bill_added: boolean;
}

export class CreditBuilderGuard extends RouteGuard<CreditBuilder> {
  override readonly access = 'full';

  async onEnter(): Promise<CreditBuilder> {
    const basic = onFreePlan();
    const [account, reporting, prices] = await Promise.all([
      orNothing(GetCreditAccountMainPageData()),
      orNothing(
        API.fetchV3({ method: 'GET', action: 'creditaccount/reporting', retry: 1, silent: true }).then(accepted),
      ),
      basic ? GetUpgradePrices().catch(() => null) : null,
    ]);
    const { bill_added = false } = (AppData.take('credit-builder') ?? {}) as { bill_added?: boolean };
    return { account, reporting, bill_added, plan_name: prices?.upgradePlans.QUILLFIN_PREMIUM.nickname ?? null };
  }
}

/**
 * Two ways to build credit: an account whose payments are reported, and reporting bills that the member pays anyway.
 */
@Component({
  selector: 'credit-builder-page',
  imports: [CreditAccountTab, FailureBlock, MatButtonToggleModule, pageParts, ReportingTab, TradelineSyncing],
  templateUrl: 'credit-builder-page.html',
})
export class CreditBuilderPage extends VelmoraPage<CreditBuilder> {
  private readonly _route = inject(ActivatedRoute);
  private readonly _location = inject(Location);

  protected readonly active_tab = signal<Tab>(
    this._route.snapshot.queryParams['tab'] === 'credit_reporting' ? 'credit_reporting' : 'credit_account',
  );
  protected readonly basic_user = computed(onFreePlan);

  protected readonly syncAccData = signal<KnownStatus | null>(null);
  /** Payments of a checking account are still arriving, and there may be bills among them. */
  protected readonly awaits_bills = signal(false);

  protected readonly _dialog = dialogHost();
  /** For the dialog that closes by itself, so that it never closes another one. */
  private readonly _waiting = dialogHost();

  constructor() {
    super();
    afterNextRender(() => {
      const { bill_added, reporting } = this.data();
      if (bill_added) this._dialog.Open(CreditBuilderBillAdded, { button: 'Got It' });
      // The member may have linked a checking account a moment ago, on another page.
      else if (reporting?.synced_checking_accounts.length) void this._AwaitBills();
    });
  }

  protected ChangeTab(tab: Tab): void {
    this.active_tab.set(tab);
    // Members who return to this page see the same tab.
    this._location.replaceState('/credit-builder', `tab=${tab}`, history.state);
  }

  protected SyncAccountStatus(status: BannerStatus): void {
    if (status === 'fix-sync-issue') navigateTo('/accounts');
    else if (status !== 'refresh') this.awaits_bills.set(false);
    if (status === 'finished') {
      this._EndSync();
      void this.RefreshPage();
    }
    if (status === 'given-up' || status === 'finished-without-transactions') void this._waiting.Close();
    if (status === 'finished-without-transactions') setTimeout(() => this._EndSync(), 5_000);
  }

  /** Removes the banner about syncing. If an account has a problem, the banner for that stays. */
  private _EndSync(): void {
    const { syncIssue } = this.syncAccData() ?? {};
    this.syncAccData.set(null);
    if (syncIssue) setTimeout(() => this.syncAccData.set({ syncIssue: true }), 100);
  }

  protected async RefreshPage(): Promise<void> {
    await this._waiting.Close();
    await loadFromTop(() => this.DataRetry());
  }

  protected OpenSyncOverlay(): void {
    const text = 'We are looking for bills among the payments of your checking account. This can take a moment.';
    this._waiting.Open(WaitingOv, { title: 'Syncing your account', text });
  }

  protected showPremiumOverlay(feature: Feature = 'credit-builder', view_id?: string): void {
    void openUpsell(this._dialog, feature, { view_id });
  }

  protected async Link({ account, fix = false }: LinkRequest): Promise<void> {
    const from = account && {
      budgetingId: account.id,
      tradelineLogicalId: account.tradeLineLogicalId,
      qfLoanType: account.tradeLineUserData.qfLoanType,
    };
    const options = { fix, returnTo: '/credit-builder?tab=credit_reporting' };
    if (!(await openLinking(this._dialog, from ?? { qfLoanType: 'Bank Account' }, options))) return;
    await this.RefreshPage();
    await this._AwaitBills();
  }

  /** While the payments of a checking account are still arriving, there may be more bills. */
  private async _AwaitBills(): Promise<void> {
    // If the status can't be loaded, there is nothing to wait for.
    const status = await FetchTradelineSyncStatus().catch(() => null);
    if (!status || !isSyncing(status)) return;
    this.syncAccData.set(status);
    this.awaits_bills.set(true);
    // The other tab has no bills.
    if (this.active_tab() === 'credit_reporting') this.OpenSyncOverlay();
  }
}

export const RoutePageModule = pageRoutes(CreditBuilderPage, CreditBuilderGuard);
