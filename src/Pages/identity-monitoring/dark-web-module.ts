/*
 * Builds the page that lists the items searched for on the dark web. The route guard loads the
 * monitor data before the page opens, and the component hands it to `DarkWebMonitoring` together
 * with the member's plan. The plan also decides which introduction is shown: 'basic' gets the
 * offer of Premium, other plans the request for more items.
 */
import { Component, computed } from '@angular/core';
import type { MonitorData } from '../../../contract/monitoring.ts';
import { GetMonitorData } from '../../shared/data/account-data';
import { pageParts } from '../../shared/forms/page-parts';
import { onFreePlan, planKey } from '../../shared/plans/plan-names';
import { pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { getSignOn, isEvilGroup } from '../../shared/session/user-session';
import { DarkWebMonitoring } from './dark-web/dark-web-monitoring';

export class DarkWebPageResolver extends RouteGuard<MonitorData> {
  /** The paid plans also search for what belongs to members without a credit report. */
  override readonly access = onFreePlan() ? 'full' : 'enhanced';

  /**
   * The group check comes before the fetch, so `redirectTo` is called before this method requests
   * monitor data.
   */
  onEnter(): Promise<MonitorData> {
    if (isEvilGroup()) redirectTo('dashboard');
    return GetMonitorData();
  }
}

/** Everything that we look for on the dark web. */
@Component({
  selector: 'dark-web-page',
  imports: [DarkWebMonitoring, pageParts],
  template: `
    <page-head with_back title="Dark Web Monitoring" />
    <div class="qf-main">
      @if (plan() === 'basic') {
        <p class="qf-muted">With Premium, we monitor the dark web for the items listed below.</p>
      } @else {
        <p class="qf-muted">
          We are actively monitoring the dark web for the items listed below. The more items you provide, the more
          robust your monitoring and protection will be.
        </p>
      }
      <dark-web-monitoring [monitor-item-list]="data()" [user-plan]="plan()" />
    </div>
  `,
  styles: `
    p {
      margin: 0 4px;
    }
  `,
})
export class DarkWebPage extends VelmoraPage<MonitorData> {
  /**
   * The template compares this key with 'basic' and passes it on, so the text and the list below
   * it go by the same plan.
   */
  protected readonly plan = computed(() => planKey(getSignOn()));
}

export const RoutePageModule = pageRoutes(DarkWebPage, DarkWebPageResolver);
