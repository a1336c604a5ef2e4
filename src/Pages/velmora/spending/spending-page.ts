/*
 * Shows the spending dashboard to members with transactions and a landing view to the others. The
 * guard settles this before the page appears: hasTransactions looks at the sign-on record and asks
 * the server only if that doesn't say yes, and the dashboard is loaded only for a yes. The
 * template then branches on whether dashboard is null and needs no check of its own.
 */
import { Component, inject } from '@angular/core';
import type { DashboardRecord } from '../../../../contract/dashboard.ts';
import { API } from '../../../shared/api/api';
import { pageParts } from '../../../shared/forms/page-parts';
import { TransactionsService } from '../../../shared/money/transactions-service';
import { accepted } from '../../../shared/data/data-module';
import { type Address, pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { getSignOn } from '../../../shared/session/user-session';
import { TransactionsLanding } from '../../../shared/transactions/landing/transactions-landing';
import { options } from '../dashboard/dashboard-page';
import { SpendingDashboard, SpendingDashboardGuard } from './spending-dashboard';

interface Spending {
  /** null if the member has no transactions yet. */
  dashboard: DashboardRecord | null;
}

class SpendingGuard extends RouteGuard<Spending> {
  override readonly access = 'enhanced';
  /**
   * Not used as a route guard here: this class calls only its onEnter, to load the dashboard
   * record, and declares the access level itself.
   */
  private readonly _dashboard = new SpendingDashboardGuard();

  async onEnter(address: Address): Promise<Spending> {
    return { dashboard: (await hasTransactions()) ? await this._dashboard.onEnter(address) : null };
  }
}

/**
 * If the sign-on record says no, it may be out of date: a bank may have sent transactions since. So this asks again.
 */
async function hasTransactions(): Promise<boolean> {
  // A yes is enough to go on without a request. A missing record is treated like a no.
  if (getSignOn()?.has_transactions) return true;
  const action = 'budgetingsearch/summary';
  const { totalTransactions } = accepted(await API.fetchV3({ method: 'POST', action, data: {}, events: false }));
  // With a count of 0, the guard returns null for the dashboard.
  return totalTransactions > 0;
}

/** The start page of members with a light account. */
@Component({
  selector: 'spending-page',
  imports: [pageParts, SpendingDashboard, TransactionsLanding],
  template: `
    @if (data().dashboard; as dashboard) {
      <spending-dashboard [data]="dashboard" />
    } @else {
      <page-head title="Spending" />
      <div class="qf-main own">
        <transactions-landing (onReload)="Reload()" />
      </div>
    }
  `,
})
export class SpendingVelmora extends VelmoraPage<Spending> {
  private readonly _service = inject(TransactionsService);

  protected async Reload(): Promise<void> {
    await this.DataRetry();
  }
}

export const RoutePageModule = pageRoutes(SpendingVelmora, SpendingGuard, options);
