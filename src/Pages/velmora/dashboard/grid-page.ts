import { afterNextRender, computed, DestroyRef, Directive, inject, Injector, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { BalanceRow, DashboardRecord } from '../../../../contract/dashboard.ts';
import { API } from '../../../shared/api/api';
import { change, type Once } from '../../../shared/change/change';
import { attempt } from '../../../shared/change/request-ids';
import { openLinking } from '../../../shared/accounts/open-linking';
import {
  FetchTradelineSyncStatus,
  isSyncing,
  nextBanner,
  testMessage,
} from '../../../shared/accounts/syncing/sync-status';
import type { BannerStatus, KnownStatus } from '../../../shared/accounts/syncing/tradeline-syncing';
import { inAppPath, navigateTo } from '../../../shared/core/navigate';
import { onFreePlan } from '../../../shared/plans/plan-names';
import { AppContainer, dialogHost } from '../../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../../shared/page/current-page';
import { returnFocus } from '../../../shared/page/return-focus';
import { VelmoraPage } from '../../../shared/page/route-page';
import { isOnOwnAccount, mayEdit } from '../../../shared/session/user-session';
import { wait } from '../../../shared/util/turns';
import { whenQuiet } from '../../../shared/util/when-quiet';
import type { WidgetGridLayout } from './grid';
import { arranged, columnWidthFor, moveBy, type Place } from './grid-layout';
import type { WidgetEntry } from './widget-entry';
import { WidgetGrid } from './widget-grid';
import { AccountLinking } from './widgets/account-linking';
import type { WidgetEvent } from './widgets/widget-base';
import type { Added } from './widgets/widget-add/widget-add';
import { WidgetOptionsService } from './widgets/widget-options-service';

/** The base of the pages with a grid of cards. It arranges the cards and saves the order that the member chooses. */
@Directive()
export abstract class WidgetGridPage extends VelmoraPage<DashboardRecord> {
  protected readonly _dialog = dialogHost();
  protected readonly grid_view = viewChild(WidgetGrid);
  protected readonly options = inject(WidgetOptionsService);
  private readonly _injector = inject(Injector);

  protected readonly widgets = signal<WidgetEntry[]>([]);
  protected readonly dashboard = this.options.name;
  protected readonly added_widget = signal('');
  /** The plan of the account includes changing its cards. */
  protected readonly can_change_widgets = computed(() => !onFreePlan());
  /** The owner of a shared account only lets this member look at it. */
  protected readonly readonly_widgets = computed(() => !mayEdit());
  protected readonly is_guest = computed(() => !isOnOwnAccount());

  /** The status for the banner above the cards; null if there is no banner. */
  protected readonly syncAccData = signal<KnownStatus | null>(null);
  protected readonly is_syncing_test = testMessage() > 0;

  private _grid?: WidgetGridLayout;
  /** Where the member has put cards since the last saved order. */
  private _unsaved: Place[] = [];
  private _moved_on = '';
  private _saving: Promise<unknown> = Promise.resolve();
  private readonly _order = change({
    send: async (_: undefined, once) => {
      await this.BeforeAddWidget?.(once);
      while (this._unsaved.length) {
        const places = this._unsaved;
        const widgets = places.map(({ id, column }) => ({ id, sett: { column } }));
        const live = this.options.dashboard()?.live ?? false;
        await attempt((once) =>
          this.options.Save((dashboardName) => {
            const data = { dashboardName, live, widgets };
            return API.fetchV3({ method: 'POST', action: 'widgets/dashboardsettings', data, ...once });
          }, this._moved_on),
        );
        if (this._unsaved === places) this._unsaved = [];
      }
    },
    says: () => ['the new order', 'was saved'],
  });
  private readonly _resized = (): void => {
    if (this._grid ? this._grid.outdated : columnWidthFor(innerWidth)) void this._BuildGrid();
  };

  constructor() {
    super();
    addEventListener('resize', this._resized);
    inject(CurrentPage)
      .renewed.pipe(takeUntilDestroyed())
      .subscribe(() => this.options.Refresh());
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

  protected _CanArrange(): boolean {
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
    if (event.type === 'delete') this._Remove(event.id);
    if (event.type === 'move') void this._MoveBy(event.id, event.by);
    if (event.type === 'add-transaction') void this.OpenTransactionAdd();
    if (event.type === 'accounts-changed') void this.RefreshCards();
    if (event.type === 'alerts-changed') this.options.Refresh();
    if (event.type === 'content' || event.type === 'content-scroll' || event.type === 'dataset') this._grid?.Shift();
  }

  /** The options of the card had the focus. Those of the next one get it. */
  private _Remove(removed: string): void {
    const place = this.widgets().findIndex(({ id }) => id === removed);
    this._ShowCards(this.widgets().filter(({ id }) => id !== removed));
    const next = this.widgets()[place] ?? this.widgets().at(-1);
    this._FocusOptions(next?.id);
  }

  private _FocusOptions(id: string | undefined): void {
    const focus = (): void =>
      returnFocus(document.querySelector(`[data-id="${id}"] widget-options button`), { preventScroll: true });
    afterNextRender(focus, { injector: this._injector });
  }

  /** Scrolls to the new card, and keeps it in the column where it appeared. */
  protected _OnAdded(result: Added | null): void {
    if (!result || 'error' in result) return;
    const { id } = result.widget;
    this.added_widget.set(id);
    afterNextRender(
      () => {
        const column = this._grid?.ColumnOf(id);
        if (column !== undefined) void this._Order([{ id, column }]);
      },
      { injector: this._injector },
    );
  }

  protected async OpenTransactionAdd(): Promise<void> {
    const { CreateTransactionOv } = await import('../../../shared/transactions/create/create-transaction-ov');
    const created = await this._dialog.Ask(CreateTransactionOv, {}, { withclose: false });
    if (created?.length) await this.RefreshCards();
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
      await this.RefreshCards();
    }
    if (status === 'finished-without-transactions') {
      await wait(5_000);
      this.syncAccData.set(null);
      await wait(100);
      if (issue) this.syncAccData.set({ syncIssue: true });
    }
  }

  private async _AskSyncing(): Promise<void> {
    if (onFreePlan()) return;
    // If the request fails, the banner stays as it is.
    const status = await FetchTradelineSyncStatus().catch(() => null);
    if (!status) return;
    const news = isSyncing(status) || status.syncIssue ? status : null;
    this.syncAccData.update((shown) => nextBanner(shown, news));
  }

  private async _OpenLinking(row: BalanceRow | undefined, options: { fix?: boolean; view_id?: string }): Promise<void> {
    const account = row && {
      issuer: row.accountName,
      tradelineLogicalId: row.tradeLineLogicalId,
      budgetingId: row.accountId,
      qfLoanType: row.qfLoanType,
    };
    if (!(await openLinking(this._dialog, account, options))) return;
    await this.RefreshCards();
    await this._AskSyncing();
  }

  /** Called before a change. Pages with a default layout copy it to the member's own dashboard first. */
  protected BeforeAddWidget?(once: Once): Promise<void>;

  private _Open(to: string): void {
    const path = inAppPath(/^https?:/.test(to) ? to : `/${to.replace(/^\//, '')}`);
    if (path) navigateTo(path);
    else if (/^https?:/.test(to)) window.open(to, '_blank');
  }

  /** Shows the cards in their order. What the member has moved since is not in the record yet. */
  protected _ShowCards(cards: readonly WidgetEntry[]): void {
    const layout = (): string =>
      JSON.stringify(this.widgets().map(({ id, large, insight }) => [id, large, insight.sett.column]));
    const before = layout();
    const columns = new Map(this._unsaved.map(({ id, column }) => [id, column]));
    this.widgets.set(
      arranged(cards, this._unsaved).map((entry) => {
        const column = columns.get(entry.id);
        if (column === undefined) return entry;
        return { ...entry, insight: { ...entry.insight, sett: { ...entry.insight.sett, column } } };
      }),
    );
    if (layout() !== before) afterNextRender(() => this._grid?.Reload(this._Places()), { injector: this._injector });
  }

  /** A card that is moved on the page loses the focus. */
  private async _MoveBy(id: string, by: number): Promise<void> {
    const moved = moveBy(this._grid?.Places() ?? this._Places(), id, by);
    if (!moved) return;
    this._FocusOptions(id);
    await this._Order(moved);
  }

  /** Shows the new order right away and saves it. What is moved meanwhile is saved afterwards. */
  private async _Order(places: readonly Place[]): Promise<void> {
    const kept = this._unsaved.filter(({ id }) => !places.some((place) => place.id === id));
    this._unsaved = [...kept, ...places];
    this._moved_on = this.dashboard();
    this._ShowCards(this.widgets());
    this._saving = this._saving.then(async () => {
      if (!this._unsaved.length || (await this._order.run(undefined))) return;
      this._unsaved = [];
      this._ShowStored();
    });
    await this._saving;
  }

  /** Shows the cards as they are stored. */
  protected abstract _ShowStored(): void;
}
