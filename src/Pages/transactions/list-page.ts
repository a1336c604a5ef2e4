import { computed, Directive, effect, inject, signal, type Type, untracked, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, type Params, Router } from '@angular/router';
import { debounceTime, skip, Subject } from 'rxjs';
import type { TransactionFilter, TransactionSearch } from '../../../contract/transactions.ts';
import { defaultFilter } from '../../shared/money/_utils';
import { TransactionsService } from '../../shared/money/transactions-service';
import { onFreePlan } from '../../shared/plans/plan-names';
import { ScrollerService } from '../../shared/directives/scroller-service';
import { mayReplaceForms } from '../../shared/overlay/ask-before-leaving';
import { dialogHost, whenUncovered } from '../../shared/overlay/modal-dialog';
import { Toast } from '../../shared/overlay/toast';
import { CurrentPage } from '../../shared/page/current-page';
import { VelmoraPage } from '../../shared/page/route-page';
import { today } from '../../shared/util/dates';
import { whenQuiet } from '../../shared/util/when-quiet';
import { addressOfFilter, differs, filterOfAddress, type Query, searchOf } from './filter/filter-address';
import { isSearched } from './filter/filter-rules';
import { TransactionFilterComp } from './filter/transaction-filter';
import { GeneratePaginations, type PagerButton } from './pager';
import { itemPerPage, TransactionPages } from './transaction-pages';

/** Milliseconds to wait, so that several quick changes cause a single request. */
const quiet_time = 150;

/** The base of pages with a filtered list. The filter is part of the address, so that a list can be linked to. */
@Directive()
export abstract class FilteredListPage extends VelmoraPage<null> {
  /** The filter while nothing is selected. */
  protected get defaultFilter(): TransactionFilter {
    return defaultFilter;
  }

  /** The component that says which data the banks are still sending. It is loaded later. */
  protected readonly syncing = signal<Type<unknown> | null>(null);
  protected readonly pages = inject(TransactionPages);
  protected readonly _budget = inject(TransactionsService);
  protected readonly _route = inject(ActivatedRoute);
  protected readonly _dialog = dialogHost();
  protected readonly _bar = viewChild.required(TransactionFilterComp);
  private readonly _router = inject(Router);
  private readonly _scroller = inject(ScrollerService);
  protected readonly _fetches = new Subject<boolean>();
  protected readonly _renew = (): void => this._fetches.next(true);

  private readonly _address = filterOfAddress(this._route.snapshot.queryParams, this.defaultFilter);
  protected readonly initialFilterValueStringify = JSON.stringify(this._address.filter);
  protected readonly _filterValue = signal<TransactionFilter>({ ...this.defaultFilter, ...this._address.filter });
  protected readonly currentPage = signal(this._address.page);
  private readonly _query = signal<Query | null>(null);
  protected readonly downloading = signal(false);
  protected readonly _toast = inject(Toast);
  protected readonly search_open = signal(isSearched(this._filterValue()));

  protected readonly filterHasChangeValue = computed(() => differs(this._filterValue(), this.defaultFilter));
  /** "This month" is another one after the app was left open overnight. */
  private readonly _today = signal(today());
  protected readonly search_request = computed(() => this._Search(this._today()));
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
    inject(CurrentPage)
      .renewed.pipe(takeUntilDestroyed())
      // A dialog belongs to a row, and may say why a change failed. New rows could close it.
      .subscribe(() => whenUncovered(this._renew));
    effect(() => {
      const last = this.pages.last_page();
      if (this.currentPage() > last) untracked(() => this._OpenPage(last));
    });
    // An open list of choices has its own entry in the history. Writing over it would close the list.
    effect(() => {
      const queryParams = this._query();
      if (!queryParams || this._bar().choosing()) return;
      untracked(() => void this._router.navigate([], { relativeTo: this._route, queryParams, replaceUrl: true }));
    });
    this._route.queryParams.pipe(skip(1), takeUntilDestroyed()).subscribe((query) => this._Follow(query));
    this._Load();
    // Accounts on the free plan aren't synced.
    if (!onFreePlan())
      whenQuiet(async () => this.syncing.set((await import('./transactions-syncing')).TransactionsSyncing));
  }

  /** Called by the filter bar with its complete filter, even if nothing has changed. */
  protected async filterChange(filter: TransactionFilter, background = false): Promise<void> {
    const before = this._filterValue();
    if (!differs(filter, before, this.defaultFilter)) return;
    if (!(await mayReplaceForms())) return this._bar().Begin(before);
    this._filterValue.set(filter);
    // While the member types, the old rows stay visible until the new ones arrive. Otherwise, the list would flicker.
    const types_on = !differs({ ...filter, searchText: before.searchText }, before, this.defaultFilter);
    this._OpenPage(1, background || types_on);
  }

  /** Without its field, nobody could see that the list is searched. So the search ends when the field is closed. */
  protected async ToggleSearch(): Promise<void> {
    if (this.search_open()) {
      if (isSearched(this._filterValue()) && !(await mayReplaceForms())) return;
      this._bar().EndSearch();
    }
    this.search_open.update((open) => !open);
  }

  protected async Paginate(key: PagerButton['key']): Promise<void> {
    if (this.pages.isTransactionFetching() || this.pages.isTransactionSummaryFetching()) return;
    if (!(await mayReplaceForms())) return;
    const page = this.currentPage();
    this._OpenPage(key === 'next' ? page + 1 : key === 'prev' ? page - 1 : key);
    void this._scroller.scrollTo({ timing: 0 });
  }

  protected ResetFilters(): void {
    this._bar().ResetFilters();
  }

  protected Retry(): void {
    this._Load(true);
  }

  /** The member has added their first transactions, which also created accounts. */
  protected Reload(): void {
    this._Load();
  }

  /** Downloads all results of the filter, not only this page. */
  protected async _Download(
    load: () => Promise<{ download: (search: TransactionSearch, service: TransactionsService) => Promise<void> }>,
  ): Promise<void> {
    if (this.downloading()) return;
    this.downloading.set(true);
    try {
      await (await load()).download(this.search_request(), this._budget);
    } catch {
      void this._toast.Show("The list couldn't be downloaded. Please try again.");
    }
    this.downloading.set(false);
  }

  protected _Search(today: string): TransactionSearch {
    return searchOf(this._filterValue(), today);
  }

  /**
   * Follows links to this page while it is open. Addresses that the page has written itself match its filter and change
   * nothing.
   */
  private _Follow(query: Params): void {
    const { filter, page } = filterOfAddress(query, this.defaultFilter);
    const wanted = { ...this.defaultFilter, ...filter };
    const address = (value: TransactionFilter): string => JSON.stringify(addressOfFilter(value, 1, this.defaultFilter));
    if (address(wanted) !== address(this._filterValue())) this._bar().Begin(wanted);
    else if (page !== this.currentPage()) this._OpenPage(page);
  }

  protected _OpenPage(page: number, background = false): void {
    this.currentPage.set(page);
    this._fetches.next(background);
    this._query.set(addressOfFilter(this._filterValue(), page, this.defaultFilter));
  }

  protected _Load(background = false): void {
    this._today.set(today());
    void this.pages.Load(this.search_request(), this.currentPage(), background);
  }
}
