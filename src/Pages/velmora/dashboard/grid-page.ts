import { afterNextRender, computed, DestroyRef, Directive, inject, Injector, signal, viewChild } from '@angular/core';
import type { BalanceRow, DashboardRecord } from '../../../../contract/dashboard.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { AccountsChanged } from '../../../shared/accounts/accounts-changed';
import { openLinking } from '../../../shared/accounts/open-linking';
import { FetchTradelineSyncStatus, isSyncing } from '../../../shared/accounts/syncing/sync-status';
import type { BannerStatus, KnownStatus } from '../../../shared/accounts/syncing/tradeline-syncing';
import { inAppPath, navigateTo } from '../../../shared/core/navigate';
import { accepted } from '../../../shared/data/data-module';
import { planKey } from '../../../shared/plans/plan-names';
import { AppContainer, ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { Toast } from '../../../shared/overlay/toast';
import { VelmoraPage } from '../../../shared/page/route-page';
import { getSignOn, isTestGroup } from '../../../shared/session/user-session';
import { wait } from '../../../shared/util/turns';
import { whenQuiet } from '../../../shared/util/when-quiet';
import type { WidgetGridLayout } from './grid';
import { columnWidthFor, moveBy, type Place } from './grid-layout';
import type { WidgetEntry } from './widget-entry';
import { WidgetGrid } from './widget-grid';
import { ClearDashboards } from './widgets/dashboards-data';
import { AccountLinking } from './widgets/account-linking';
import type { WidgetEvent } from './widgets/widget-base';
import type { Added } from './widgets/widget-add/widget-add';
import { WidgetOptionsService } from './widgets/widget-options-service';

/**
 * For testing: shows each message of the banner without a sync, with
 * `?show-tradeline-sync-status=true&tradeline-sync-message=4`.
 */
function testMessage(): number {
  const query = new URLSearchParams(location.search);
  if (!isTestGroup() || query.get('show-tradeline-sync-status') !== 'true') return 0;
  return Math.max(1, Number(query.get('tradeline-sync-message')) || 1);
}

/** The base of the pages with a grid of cards. It arranges the cards and saves the order that the member chooses. */
@Directive()
export abstract class WidgetGridPage extends VelmoraPage<DashboardRecord> {
  protected readonly overlay = viewChild.required<ngModalDialog>('overlay');
  protected readonly grid_view = viewChild(WidgetGrid);
  protected readonly options = inject(WidgetOptionsService);
  protected readonly toast = inject(Toast);
  private readonly _injector = inject(Injector);

  protected readonly widgets = signal<WidgetEntry[]>([]);
  protected readonly dashboard = signal('');
  protected readonly added_widget = signal('');
  protected readonly can_change_widgets = computed(() => planKey(getSignOn()) !== 'basic');
  protected readonly readonly_widgets = computed(() => Boolean(getSignOn()?.authUser));

  /** The status for the banner above the cards; null if there is no banner. */
  protected readonly syncAccData = signal<KnownStatus | null>(null);
  protected readonly syncing_test = testMessage();

  private _grid?: WidgetGridLayout;
  private readonly _resized = (): void => {
    if (this._grid ? this._grid.outdated : columnWidthFor(innerWidth)) void this._BuildGrid();
  };

  constructor() {
    super();
    addEventListener('resize', this._resized);
    inject(AccountLinking).Open = (row, fix, view_id) => this._OpenLinking(row, { fix, view_id });
    whenQuiet(() => this._AskSyncing());
    inject(DestroyRef).onDestroy(() => {
      removeEventListener('resize', this._resized);
      this._grid?.Destroy();
    });
  }

  /** With a single column, the grid is only needed for arranging cards, so it loads after their data. */
  protected _StartGrid(): void {
    if (columnWidthFor(innerWidth)) void this._BuildGrid();
    else if (this._CanArrange()) whenQuiet(() => this._BuildGrid());
  }

  private _CanArrange(): boolean {
    return this.can_change_widgets() && !this.readonly_widgets();
  }

  /** The cards are already on the page. With a single column, they don't move when the grid takes over. */
  protected async _BuildGrid(): Promise<void> {
    const { WidgetGridLayout } = await import('./grid');
    const element = this.grid_view()?.element().nativeElement;
    const scroller = AppContainer();
    if (!element?.isConnected || !scroller) return;
    // Cards take up no space while they are being arranged. Without this height, the page would become short for a
    // moment and scroll to its top.
    element.style.minHeight = `${element.offsetHeight}px`;
    this._grid?.Destroy();
    // Removed before the cards are measured, because the grid sets the gaps from now on.
    element.classList.remove('dsh-grid-load');
    this._grid = new WidgetGridLayout(element, this._Places(), {
      scroller,
      draggable: this._CanArrange(),
      onMoved: (moved) => void this._Order(moved),
    });
    element.style.minHeight = '';
  }

  private _Places(): Place[] {
    return this.widgets().map(({ id, insight: { sett } }) => ({ id, column: sett.column }));
  }

  protected OnWidgetEvent(event: WidgetEvent): void {
    if (event.type === 'navigate') this._Open(event.to);
    if (event.type === 'delete') this._SetCards(this.widgets().filter(({ id }) => id !== event.id));
    if (event.type === 'move') void this._MoveBy(event.id, event.by);
    if (event.type === 'add-transaction') void this.OpenTransactionAdd();
    if (event.type === 'transactions-changed') void this._TransactionsChanged();
    if (event.type === 'content' || event.type === 'content-scroll' || event.type === 'dataset') this._grid?.Shift();
  }

  /** Adds the new card at the end and scrolls to it. */
  protected _OnAdded(result: Added | null): void {
    if (!result) return;
    if ('error' in result) return void this.toast.Show(result.error);
    const { widget, available } = result;
    this.options.AddOptions(widget.id, available);
    this.added_widget.set(widget.id);
    this._SetCards([...this.widgets(), { id: widget.id, insight: widget, large: widget.sett.width === 'LARGE' }]);
  }

  protected async OpenTransactionAdd(): Promise<void> {
    const { CreateTransactionOv } = await import('../../../shared/transactions/create/create-transaction-ov');
    const created = await this.overlay().Ask(CreateTransactionOv, {}, { withclose: false });
    if (created?.length) await this._TransactionsChanged();
  }

  private async _TransactionsChanged(): Promise<void> {
    AccountsChanged();
    await this.RefreshCards();
  }

  /** Loads all cards again after a change to the member's accounts. */
  protected async RefreshCards(): Promise<void> {
    await this.DataRetry();
    this.options.Refresh();
  }

  protected async SyncAccountStatus(status: BannerStatus): Promise<void> {
    const issue = !!this.syncAccData()?.syncIssue;
    if (status === 'fix-sync-issue') navigateTo('/accounts');
    if (status === 'refresh') {
      this.syncAccData.set(null);
      await this._TransactionsChanged();
    }
    if (status === 'finished-without-transactions') {
      await wait(5_000);
      this.syncAccData.set(null);
      await wait(100);
      if (issue) this.syncAccData.set({ syncIssue: true });
    }
  }

  private async _AskSyncing(): Promise<void> {
    if (planKey(getSignOn()) === 'basic') return;
    // If the request fails, there is no banner.
    const status = await FetchTradelineSyncStatus().catch(() => null);
    if (status && (isSyncing(status) || status.syncIssue)) this.syncAccData.set(status);
  }

  private async _OpenLinking(row: BalanceRow | undefined, options: { fix?: boolean; view_id?: string }): Promise<void> {
    const account = row && {
      issuer: row.accountName,
      tradelineLogicalId: row.tradeLineLogicalId,
      budgetingId: row.accountId,
      qfLoanType: row.qfLoanType,
    };
    if (!(await openLinking(this.overlay(), account, options))) return;
    await this.RefreshCards();
    await this._AskSyncing();
  }

  /** Called before a change. Pages with a default layout copy it to the member's own dashboard first. */
  protected BeforeAddWidget(silent = false): Promise<unknown> {
    return Promise.resolve(silent);
  }

  private _Open(to: string): void {
    const path = inAppPath(/^https?:/.test(to) ? to : `/${to.replace(/^\//, '')}`);
    if (path) navigateTo(path);
    else if (/^https?:/.test(to)) window.open(to, '_blank');
  }

  private _SetCards(widgets: WidgetEntry[]): void {
    this.widgets.set(widgets);
    afterNextRender(() => this._grid?.Reload(this._Places()), { injector: this._injector });
  }

  private async _MoveBy(id: string, by: number): Promise<void> {
    const moved = moveBy(this._grid?.Places() ?? this._Places(), id, by);
    if (moved) await this._Order(moved);
  }

  /** Shows the new order right away and saves it. Cards that aren't visible on this page keep their positions. */
  private async _Order(places: Place[]): Promise<void> {
    const before = this.widgets();
    const place = new Map(places.map((entry, i) => [entry.id, { ...entry, i }]));
    const at = (id: string): number => place.get(id)?.i ?? before.length;
    const columns = new Map(places.map(({ id, column }) => [id, column]));
    const moved = before
      .toSorted((a, b) => at(a.id) - at(b.id))
      .map((entry) => {
        const sett = { ...entry.insight.sett, column: columns.get(entry.id) ?? entry.insight.sett.column };
        return { ...entry, insight: { ...entry.insight, sett } };
      });
    this._SetCards(moved);
    try {
      await this.BeforeAddWidget(true);
      const shown = moved.map(({ insight }) => insight);
      const widgets = this.data()
        .widgets.map((widget) => (place.has(widget.id) ? shown.shift() : widget))
        .concat(shown);
      accepted(
        await API.fetchV3({
          method: 'POST',
          action: 'widgets/dashboardsettings',
          data: {
            dashboardName: this.dashboard(),
            live: this.data().live,
            widgets: widgets.flatMap((widget) =>
              widget ? [{ id: widget.id, type: widget.type, sett: widget.sett }] : [],
            ),
          },
          events: false,
        }),
      );
      ClearDashboards(this.dashboard());
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.widgets.set(before);
      afterNextRender(() => void this._BuildGrid(), { injector: this._injector });
      await this.toast.Show("The new order couldn't be saved.");
    }
  }
}
