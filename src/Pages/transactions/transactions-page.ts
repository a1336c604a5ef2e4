import { NgComponentOutlet } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  effect,
  inject,
  signal,
  type Type,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, type Params, Router } from '@angular/router';
import search from '@phosphor-icons/core/regular/magnifying-glass.svg';
import list from '@phosphor-icons/core/regular/list-bullets.svg';
import plus from '@phosphor-icons/core/regular/plus.svg';
import storefront from '@phosphor-icons/core/regular/storefront.svg';
import { debounceTime, skip, Subject } from 'rxjs';
import type { ReviewSettings, TransactionFilter, TransactionRecord } from '../../../contract/transactions.ts';
import { defaultFilter } from '../../shared/budget/_utils';
import { TransactionsService } from '../../shared/budget/transactions-service';
import { events } from '../../shared/core/events';
import { planKey } from '../../shared/data/plan-names';
import { ScrollerService } from '../../shared/directives/scroller-service';
import { Tippy } from '../../shared/directives/tippy';
import { Icon } from '../../shared/display/icon';
import { Plume } from '../../shared/display/plume';
import { ngModalDialog } from '../../shared/overlay/modal-dialog';
import { VelmoraPage } from '../../shared/page/route-page';
import { getSignOn } from '../../shared/session/user-session';
import { TransactionsList } from '../../shared/transactions/list/transactions-list';
import { TransactionReviewComp } from '../../shared/transactions/review/transaction-review';
import type { TransactionRowEvent } from '../../shared/transactions/row/transaction-item';
import { today } from '../../shared/util/dates';
import { whenQuiet } from '../../shared/util/when-quiet';
import { BulkSelection } from './bulk/selection';
import { addressOfFilter, differs, filterOfAddress, searchOf } from './filter/filter-address';
import { TransactionFilterComp } from './filter/transaction-filter';
import { MerchantList } from './merchants/merchant-list';
import { NoTransactions } from './no-transactions';
import { GeneratePaginations, type PagerButton } from './pager';
import { itemPerPage, TransactionPages } from './transaction-pages';
import { TransactionTotals } from './transaction-totals';

/** Milliseconds in which a burst of changes becomes one request. */
const quiet_time = 150;

/** The member's transactions. The filter stands in the address, so that a list can be linked to. */
@Component({
  selector: 'transactions-page',
  imports: [
    Icon,
    NgComponentOutlet,
    ngModalDialog,
    NoTransactions,
    Plume,
    MerchantList,
    Tippy,
    TransactionFilterComp,
    TransactionReviewComp,
    TransactionsList,
    TransactionTotals,
  ],
  providers: [BulkSelection, TransactionPages],
  templateUrl: 'transactions-page.html',
  styleUrl: 'transactions-page.scss',
})
export class TransactionsPage extends VelmoraPage<ReviewSettings> {
  protected readonly defaultFilter: TransactionFilter = defaultFilter;
  protected readonly currentPageName: string = 'transactions';
  protected readonly search = search;
  protected readonly plus = plus;

  protected readonly pages = inject(TransactionPages);
  protected readonly selection = inject(BulkSelection);
  protected readonly syncing = signal<Type<unknown> | null>(null);
  protected readonly bulk_bar = signal<Type<unknown> | null>(null);
  private readonly _budget = inject(TransactionsService);
  private readonly _router = inject(Router);
  private readonly _route = inject(ActivatedRoute);
  private readonly _scroller = inject(ScrollerService);
  private readonly _bar = viewChild.required(TransactionFilterComp);
  private readonly _overlay = viewChild.required<ngModalDialog>('overlay');
  private readonly _fetches = new Subject<boolean>();

  private readonly _address = filterOfAddress(this._route.snapshot.queryParams, this.defaultFilter);
  protected readonly initialFilterValueStringify = JSON.stringify(this._address.filter);
  protected readonly _filterValue = signal<TransactionFilter>({ ...this.defaultFilter, ...this._address.filter });
  protected readonly currentPage = signal(this._address.page);
  protected readonly search_open = signal(this._filterValue().searchText !== '');

  protected readonly filterHasChangeValue = computed(() => differs(this._filterValue(), this.defaultFilter));
  protected readonly activeView = signal<'transaction' | 'merchant'>('transaction');
  protected readonly views = [
    { key: 'transaction', text: 'Transactions', icon: list },
    { key: 'merchant', text: 'Merchants', icon: storefront },
  ] as const;
  protected readonly asked = computed(() => searchOf(this._filterValue(), today()));
  protected readonly by_day = computed(() => this._filterValue().sort.startsWith('date'));
  protected readonly paginationsObjects = computed((): PagerButton[] => {
    const pages = Math.ceil((this.pages.summary()?.totalTransactions ?? 0) / itemPerPage);
    return pages > 1 || this.currentPage() > 1 ? GeneratePaginations(this.currentPage(), pages) : [];
  });

  constructor() {
    super();
    this._fetches
      .pipe(debounceTime(quiet_time), takeUntilDestroyed())
      .subscribe((background) => this._Load(background));
    this._route.queryParams.pipe(skip(1), takeUntilDestroyed()).subscribe((query) => this._Follow(query));
    this._Load();
    // The free plan has no accounts that are asked for news.
    if (planKey(getSignOn()) !== 'basic')
      whenQuiet(async () => this.syncing.set((await import('./transactions-syncing')).TransactionsSyncing));
    else if (this._route.snapshot.queryParams['recurring'] === 'true')
      afterNextRender(() => void this._OfferRecurring());
    // What can be done with the selection stands where the tabs are.
    effect(() => {
      const selecting = this.selection.selecting();
      if (selecting || untracked(this.bulk_bar)) events.emit('$page:vlm:tabs', !selecting);
    });
  }

  override ngOnInit(): void {
    super.ngOnInit();
    setTimeout(() => events.emit('$page:vlm:tabs:locchange', this.currentPageName));
  }

  /** From the bar, which tells its whole filter, also when it is the one that holds. */
  protected filterChange(filter: TransactionFilter, background = false): void {
    const before = this._filterValue();
    if (!differs(filter, before, this.defaultFilter)) return;
    this._filterValue.set(filter);
    // While somebody types, the rows only fade until the next ones are there: a list that comes and goes can't be read.
    const types_on = !differs({ ...filter, searchText: before.searchText }, before, this.defaultFilter);
    this._OpenPage(1, background || types_on);
  }

  protected Paginate(key: PagerButton['key']): void {
    if (this.pages.isTransactionFetching() || this.pages.isTransactionSummaryFetching()) return;
    const page = this.currentPage();
    this._OpenPage(key === 'next' ? page + 1 : key === 'prev' ? page - 1 : key);
    void this._scroller.scrollTo({ timing: 0 });
  }

  /** Its transactions, among those that were found. */
  protected OpenMerchant(name: string): void {
    this.activeView.set('transaction');
    this.search_open.set(true);
    this._bar().ShowMerchant(name);
  }

  protected ResetFilters(): void {
    this._bar().ResetFilters();
  }

  protected onTransactionEdit({ item, is_update, is_delete, is_bulk, children }: TransactionRowEvent): void {
    if (!is_update) return;
    if (is_bulk) return void this._fetches.next(true);
    if (children) this.pages.Regroup(item, children);
    else if (is_delete) this.pages.Remove(item);
    else this.pages.Replace(item);
    void this.pages.FetchTransactionSummary(true);
  }

  protected OnTransactionConfirmed(item: TransactionRecord): void {
    this.pages.Replace(item);
    void this.pages.FetchTransactionSummary(true);
  }

  /** All that wait for the member's look. */
  protected ShowPending(): void {
    this._bar().Begin({ ...this.defaultFilter, reviewed: 'false' });
  }

  protected SetView(view: 'transaction' | 'merchant'): void {
    this.selection.End();
    this.activeView.set(view);
  }

  protected async BeginSelection(): Promise<void> {
    const { BulkBar } = await import('./bulk/bulk-bar');
    this.bulk_bar.set(BulkBar);
    this.selection.Begin();
  }

  protected async CreateTransaction(): Promise<void> {
    const { CreateTransactionOv } = await import('../../shared/transactions/create/create-transaction-ov');
    const created = await this._overlay().Ask(CreateTransactionOv, {}, { withclose: false });
    if (created) this._Load(true);
  }

  protected async LinkAccount(): Promise<void> {
    const { openLinking } = await import('../../shared/accounts/open-linking');
    if (await openLinking(this._overlay(), {}, { returnTo: '/transactions' })) this._Load();
  }

  protected Retry(): void {
    this._Load(true);
  }

  /** The first transactions have come, and with them accounts. */
  protected Reload(): void {
    this._budget.ClearData();
    this._Load();
  }

  /** A link to recurring payments has led here, and the member's plan lacks them. */
  private async _OfferRecurring(): Promise<void> {
    const { openUpsell } = await import('../../shared/premium/open-upsell');
    await openUpsell(this._overlay(), 'Recurring', { selected_plan: 'premium' });
  }

  /** A link to this page, or its own tab, while it is open. What we wrote ourselves changes nothing. */
  private _Follow(query: Params): void {
    const { filter, page } = filterOfAddress(query, this.defaultFilter);
    const wanted = { ...this.defaultFilter, ...filter };
    const address = (one: TransactionFilter): string => JSON.stringify(addressOfFilter(one, 1, this.defaultFilter));
    if (address(wanted) !== address(this._filterValue())) this._bar().Begin(wanted);
    else if (page !== this.currentPage()) this._OpenPage(page);
  }

  private _OpenPage(page: number, background = false): void {
    this.selection.End();
    this.currentPage.set(page);
    this._fetches.next(background);
    void this._router.navigate([], {
      relativeTo: this._route,
      queryParams: addressOfFilter(this._filterValue(), page, this.defaultFilter),
      replaceUrl: true,
    });
  }

  private _Load(background = false): void {
    void this.pages.Load(this.asked(), this.currentPage(), background);
  }
}
