/*
 * Loads the member's net worth before the page opens, then derives what is shown from that data,
 * the open tab and the selected period. The tab picks the history and the main figure, and the
 * period cuts the history down to the points of the chart. Adding an account or editing a debt
 * goes through a dialog. Its answer leads to a reload and then to a scroll, which has to wait
 * until the new rows are rendered.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import back from '@phosphor-icons/core/regular/arrow-left.svg';
import plus from '@phosphor-icons/core/regular/plus.svg';
import {
  type NetWorthAccountEntry,
  type NetWorthData,
  type NetWorthPeriod,
  type NetWorthSection,
  type NetWorthTypeGroup,
  netWorthTypes,
} from '../../../../contract/net-worth.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { events } from '../../../shared/core/events';
import { GetUpgradePrices } from '../../../shared/data/account-data';
import { accepted } from '../../../shared/data/data-module';
import { pageParts } from '../../../shared/forms/page-parts';
import { onFreePlan } from '../../../shared/plans/plan-names';
import { DebtCacheService, DebtStatusService } from '../../../shared/goals/debt/debt-cache-service';
import { AppContainer, dialogHost } from '../../../shared/overlay/modal-dialog';
import { pageRoutes, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { openUpsell } from '../../../shared/premium/open-upsell';
import { hasCreditReport, isOnOwnAccount, mayEdit } from '../../../shared/session/user-session';
import { cents, formatTotal } from '../../../shared/util/money';
import { inOrder } from '../../../shared/util/objects';
import { plainText } from '../../../shared/util/sanitize';
import { defaultPeriod, historyOf, inPeriod, sinceText, type Tab } from './history';
import { NetWorthChartOverlay } from './net-worth-chart';
import { WorthEntry } from './worth-entry';

interface NetWorth {
  worth: NetWorthData;
  /** The plan offered to members on the free plan, or null if its price isn't known; undefined for everyone else. */
  plan_id?: string | null;
}

class NetWorthGuard extends RouteGuard<NetWorth> {
  async onEnter(): Promise<NetWorth> {
    // A failed price request becomes null here. Otherwise it would reject the `Promise.all` below,
    // and the page would fail because of a missing offer.
    const offer = isOnOwnAccount() && onFreePlan() ? GetUpgradePrices().catch(() => null) : undefined;
    const [worth, prices] = await Promise.all([API.fetchV2({ action: 'net-worth/history', retry: 1 }), offer]);
    // `offer` is a promise or undefined, so `&&` tests whether prices were requested, not whether
    // they have arrived. Without a request, `plan_id` stays undefined. After a failed one,
    // `prices` is null and `plan_id` becomes null.
    return {
      worth: accepted(worth),
      plan_id: offer && (prices?.upgradePlans.QUILLFIN_PREMIUM.price.nickname ?? null),
    };
  }
}

/** The member's assets and debts, and how they have changed. */
@Component({
  selector: 'net-worth-page',
  imports: [AdPixelViewDirective, NetWorthChartOverlay, NgTemplateOutlet, pageParts, WorthEntry],
  templateUrl: 'net-worth-page.html',
  styleUrl: 'net-worth-page.scss',
})
export class NetWorthPage extends VelmoraPage<NetWorth> {
  protected readonly back = back;
  protected readonly plus = plus;
  protected readonly plainText = plainText;
  protected readonly total = formatTotal;
  protected readonly cents = cents;
  /**
   * Read once, when the page is created.
   */
  protected readonly may_edit = mayEdit();
  /** Members with a light account have no credit report, so nobody knows what they owe. */
  protected readonly no_debt = hasCreditReport()
    ? 'You have no debt.'
    : 'Once you have your credit report, your loans and cards appear here.';

  protected readonly active_tab = signal<Tab>('overview');
  protected readonly filter_list = computed(() => this.data().worth.periods.map(({ name }) => name));
  /** The selected period. The choice stays as long as it is available. */
  protected readonly filter_active = linkedSignal<NetWorthPeriod[], NetWorthPeriod>({
    source: this.filter_list,
    // Runs again when a reload brings another list of periods. If '3M' was selected and the list
    // is now '1M' and 'All', a history of two months leads to '1M'. If the list is empty, the
    // result is 'All'.
    computation: (offered, before) =>
      before && offered.includes(before.value)
        ? before.value
        : defaultPeriod(historyOf(this.data().worth, this.active_tab()), offered, 'All'),
  });
  /**
   * The fallback is needed when no periods are offered: `filter_active` is then 'All', but there
   * is no entry with that name.
   */
  private readonly _period = computed<NetWorthData['periods'][number]>(
    () => this.data().worth.periods.find(({ name }) => name === this.filter_active()) ?? { name: 'All', from: '' },
  );

  /** The main figure, which depends on the open tab. */
  protected readonly shown = computed(() => {
    // A section whose slug is the open tab brings its own title, balance and changes. Without a
    // match, the net worth takes its place.
    const { netWorth: balance, changes, all_sections } = this.data().worth;
    const section = all_sections.find(({ slug }) => slug === this.active_tab());
    return section ?? { title: 'Net Worth', balance, changes };
  });
  /**
   * On 'overview', each section passes, because the list contains that word whatever the slug is.
   * On 'debts', a section passes if that is its own slug.
   */
  protected readonly shown_sections = computed(() =>
    this.data().worth.all_sections.filter(({ slug }) => ['overview', slug].includes(this.active_tab())),
  );
  private readonly _history = computed(() => historyOf(this.data().worth, this.active_tab()));
  /** On the first day, there is nothing to compare with. */
  protected readonly has_changes = computed(() => this.filter_list().length > 0);
  /**
   * One point per day for '1M'; the others are thinned out. If the period begins 730 days before
   * the last day, the step is 7 * ceil(730 / 7 / 60) = 14 days.
   */
  protected readonly chart_data = computed(() =>
    inPeriod(this._history(), this._period().from, this.filter_active() === '1M'),
  );
  /**
   * The last day of the history counts as today, which relies on `historyOf` putting the oldest
   * day first.
   */
  protected readonly last_time_graph = computed(() =>
    sinceText(this._period(), Object.keys(this._history()).at(-1) ?? ''),
  );

  private readonly _dialog = dialogHost();
  /**
   * A required query throws if it is read before the element exists, so it is read after
   * rendering.
   */
  private readonly _leading = viewChild.required<ElementRef<HTMLElement>>('leading');
  private readonly _injector = inject(Injector);
  private readonly _cache = inject(DebtCacheService);
  private readonly _debts = inject(DebtStatusService);

  protected typesOf({ slug, data }: NetWorthSection): [string, NetWorthTypeGroup][] {
    const names = netWorthTypes[slug].map(([, name]) => name);
    return Object.entries(inOrder(data, names));
  }

  protected ChangeTab(tab: Tab): void {
    this.active_tab.set(tab);
    AppContainer()?.scrollTo({ top: 0 });
    // The button that was tapped has disappeared, so the main figure gets the focus.
    this._AfterRender(() => this._leading().nativeElement.focus({ preventScroll: true }));
  }

  protected ChangeFilter(filter: NetWorthPeriod): void {
    this.filter_active.set(filter);
  }

  protected showPremiumOverlay(ad: AdPixelViewDirective): Promise<void> {
    return openUpsell(this._dialog, 'automatic-sync', { ad });
  }

  /** Adds an account or asset. The overlays are loaded on demand. */
  protected async Add(is_debt_screen: boolean): Promise<void> {
    // Just a failed import is turned into null. An error from `addToNetWorth` isn't caught here
    // and rejects the promise of this method.
    const flow = await import('./add-flow').catch(() => null);
    if (!flow) return events.emit('$api:customFail');
    await this._PageRefresh(await flow.addToNetWorth(this._dialog, is_debt_screen));
  }

  /** Asks for the details that the payoff plan needs about a debt. */
  protected async EditTrade({ id, tradeLineLogicalId }: NetWorthAccountEntry): Promise<void> {
    try {
      // The debts and the plan are read from the cache after this has finished. Both are matched
      // by the logical id of the trade line; the `id` of the entry serves to find its row
      // afterwards.
      await this._debts.Load();
      const debt = this._cache.debts().find(({ standing }) => standing.logicalId === tradeLineLogicalId);
      const { DebtPayoffCalOv } = await import('../../../shared/goals/debt/debt-payoff-cal-ov');
      if (!debt) return events.emit('$api:customFail');
      // There may be no known plan, or none for this debt. `payoff` is then undefined, and the
      // dialog opens all the same.
      const payoff = this._cache.known()?.plan.accounts.find(({ logicalId }) => logicalId === tradeLineLogicalId);
      const options = { classes: 'debt-payoff-modal' };
      const changed = await this._dialog.Ask(DebtPayoffCalOv, { ...debt, payoff }, options);
      // Without a change, null is passed on, and the page neither loads nor scrolls.
      await this._PageRefresh(changed ? id : null);
    } catch (failure) {
      // Errors other than failed requests are thrown again, so that a mistake in the code isn't
      // reported as a failed request.
      if (!(failure instanceof HttpFailure)) throw failure;
      events.emit('$api:customFail');
    }
  }

  /**
   * Loads the data again. `changed` is the id of the account to scroll to; true if it isn't one of the accounts, null
   * if nothing has changed.
   */
  private async _PageRefresh(changed: string | true | null): Promise<void> {
    if (!changed) return;
    // The row of a new account doesn't exist until the new data is rendered, so the search for it
    // comes after the reload and the next render.
    await this.DataRetry();
    this._AfterRender(() => {
      // For `true`, the id is `worth-true`. If no row has the id, the page scrolls to the top.
      const row = document.getElementById(`worth-${changed}`);
      if (row) row.scrollIntoView({ block: 'center' });
      else AppContainer()?.scrollTo({ top: 0 });
    });
  }

  private _AfterRender(read: () => void): void {
    // The injector is passed because the callers run in click handlers or after an `await`, where
    // there is no injection context.
    afterNextRender({ read }, { injector: this._injector });
  }
}

export const RoutePageModule = pageRoutes(NetWorthPage, NetWorthGuard, {
  failure: 'There was an error in trying to retrieve your data',
});
