import {
  Component,
  computed,
  effect,
  type ElementRef,
  inject,
  Injector,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { MatButtonToggle, MatButtonToggleGroup } from '@angular/material/button-toggle';
import { Router } from '@angular/router';
import caret from '@phosphor-icons/core/regular/caret-down.svg';
import type { ProductFilters, ProductList, ProductListRequest } from '../../../contract/products.ts';
import { events } from '../core/events';
import { ScrollerService } from '../directives/scroller-service';
import { pageParts } from '../forms/page-parts';
import { Tag } from '../forms/toggles/tag';
import { HttpFailure } from '../http/failure';
import { dialogHost } from '../overlay/modal-dialog';
import { FailureBlock } from '../page/failure-block';
import { isSame } from '../util/diff';
import { formatNumber } from '../util/numbers';
import { QnAComp } from '../reviews/questions/qna-comp';
import { FilterChips } from './filter-chips';
import {
  changedFrom,
  defaultValues,
  type Filter,
  type FilterValues,
  readFilters,
  tagsOf,
  textOf,
  withoutTag,
} from './filters';
import type { ListingAddress } from './listing-guard';
import { ListingHead } from './listing-head';
import { ListingMore } from './listing-more';
import { ListingPager } from './listing-pager';
import { ngProduct } from './ng-product';
import { NoResults } from './no-results';
import { ProductCompareBar } from './product-compare-bar';
import { ProductListFetch } from './product-data';
import type { ProductKind } from './product-kind';
import { SiteDisclosureBox } from './site-disclosure-box';

/**
 * A list of products with its filters. The page that contains it says what kind of list it is, and can add a line of
 * links below the title. Filters are stored in the page's address, and the list is loaded from there.
 */
@Component({
  selector: 'product-page',
  imports: [
    FailureBlock,
    FilterChips,
    ListingHead,
    ListingMore,
    ListingPager,
    MatButtonToggle,
    MatButtonToggleGroup,
    ngProduct,
    NoResults,
    pageParts,
    ProductCompareBar,
    QnAComp,
    SiteDisclosureBox,
    Tag,
  ],
  templateUrl: 'product-page.html',
  styleUrl: 'product-page.scss',
})
export class ProductPage {
  readonly kind = input.required<ProductKind>();
  readonly address = input.required<ListingAddress>();

  protected readonly caret = caret;
  protected readonly placeholders = [1, 2, 3];
  protected readonly number = (value: number): string => formatNumber(value);
  private readonly _router = inject(Router);
  private readonly _injector = inject(Injector);
  private readonly _dialog = dialogHost();
  private readonly _faq = viewChild.required<ElementRef<HTMLElement>>('faq');
  private readonly _scroller = inject(ScrollerService);
  private readonly _disclosures = viewChild.required(SiteDisclosureBox);
  private readonly _results = viewChild.required(ListingHead);

  /** The sort order works like a filter, also in the address. */
  private readonly _sorting = computed((): Filter => {
    const choices = Object.entries(this.kind().sorts).map(([value, text]) => ({ value, text }));
    return { id: 'srt', title: 'Sort By', kind: 'one', value: choices[0]?.value ?? '', choices };
  });
  private readonly _all = computed(() => {
    const { filters, producttype } = this.kind();
    return [...(producttype ? [producttype] : []), ...filters, this._sorting()];
  });
  private readonly _defaults = computed(() => defaultValues(this._all()));
  private readonly _special = computed(() => this.kind().specials?.[this.address().place]);
  private readonly _start = computed((): FilterValues => ({ ...this._defaults(), ...this._special() }));
  private readonly _values = computed(() => readFilters(this._all(), this.address().query, this._start()));
  /** The filters that apply. Those that are currently hidden get their defaults, so that they have no effect. */
  private readonly _holding = computed((): FilterValues => {
    const values = this._values();
    const hidden = this._all().filter(({ when }) => when?.(values) === false);
    return { ...values, ...defaultValues(hidden) };
  });

  /** Tags for all changed filters. `shown_tags` leaves out those that already show above the list. */
  protected readonly tags = computed(() => tagsOf(this.kind().filters, this._values()));
  protected readonly shown_tags = computed(() => {
    const front = this.front().map(({ filter }) => filter.id);
    return this.tags().filter(({ id }) => !front.includes(id));
  });
  protected readonly front = computed(() => {
    const values = this._values();
    return this.kind()
      .filters.filter(({ front, when }) => front && (when?.(values) ?? true))
      .map((filter) => {
        const value = values[filter.id] ?? filter.value;
        return { filter, text: textOf(filter, value), is_changed: value !== filter.value };
      });
  });
  /** Why a list can be empty: also filters that nobody has changed, but that show above it. */
  protected readonly criteria = computed(() =>
    this.institution()
      ? this.tags()
      : [...this.front().map(({ filter: { id }, text }) => ({ id, text })), ...this.shown_tags()],
  );
  protected readonly producttype = computed(() => this._values()[this.kind().producttype?.id ?? ''] ?? '');
  /** The group of products that can be compared with each other. */
  protected readonly compare = computed(() => ({ ...this.kind().compare, sub: this.producttype() || undefined }));
  protected readonly srtValue = computed(() => this.kind().sorts[this._values()['srt'] ?? ''] ?? '');
  protected readonly institution = computed(() => (this._special() ? '' : this.address().place));

  protected readonly request = computed((): ProductListRequest => ({
    page: this.kind().page,
    ...this.kind().fixed,
    ...this._Changed(),
    ...(this.institution() && { inst: this.institution() }),
    p: Number(this.address().query['p']) || 1,
  }));

  /** What the list is about, whatever else the member has filtered. */
  protected readonly subject = computed(
    (): ProductListRequest => {
      const { loc, amt, crd, income } = this.request();
      return { page: this.kind().page, ...this.kind().fixed, loc, amt, crd, income };
    },
    { equal: isSame },
  );

  protected readonly list = signal<ProductList | null>(null);
  protected readonly loading = signal(true);
  protected readonly internalError = signal(false);
  protected readonly noResults = computed(() => this.list()?.total === 0);
  /** Counts the requests, so that the answer to an older one is ignored. */
  private _turn = 0;

  constructor() {
    effect(() => {
      const request = this.request();
      untracked(() => void this._Load(request));
    });
  }

  protected async toggleSidebar(): Promise<void> {
    await this._Choose('Filters', this.kind().filters);
  }

  protected async SortToggle(): Promise<void> {
    await this._Choose('Sort By', [this._sorting()]);
  }

  protected async ProductTypeChange(type: string): Promise<void> {
    const id = this.kind().producttype?.id;
    if (id) await this._changeUrl({ ...this._values(), [id]: type });
  }

  protected async EditFilter(filter: Filter): Promise<void> {
    await this._Choose(filter.title, [filter]);
  }

  protected async removeTag(id: string): Promise<void> {
    await this._changeUrl(withoutTag(this.kind().filters, this._values(), id));
  }

  /** Returns to the list without filters and without an institution. */
  protected async resetFilter(): Promise<void> {
    await this._router.navigate(['/', this.kind().base], { replaceUrl: true });
  }

  protected async GoToPage(page: number): Promise<void> {
    const done = await this._changeUrl(this._values(), page);
    if (done) await this._results().scrollTo();
  }

  protected async changeScroll(): Promise<void> {
    await this._disclosures().scrollTo();
  }

  protected async ToQuestions(): Promise<void> {
    const target = this._faq().nativeElement;
    target.focus({ preventScroll: true });
    await this._scroller.scrollTo({ target, offset: 8 });
  }

  private _Changed(): ProductFilters {
    const changed = changedFrom(this._defaults(), this._holding());
    return this.kind().searchParam?.(changed) ?? changed;
  }

  private async _Choose(title: string, filters: readonly Filter[]): Promise<void> {
    const { FilterSheet } = await import('./filter-sheet');
    const chosen = await this._dialog.Ask(FilterSheet, { title, filters, values: this._values() });
    if (!chosen) return;
    // The questions about credit unions aren't part of the address. If only they have changed, load the list here.
    const moved = await this._changeUrl({ ...this._values(), ...chosen });
    if (!moved) await this._Load(this.request());
  }

  /** Replaces the current history entry, so that "Back" leaves the list instead of undoing each filter. */
  private _changeUrl(values: FilterValues, page = 1): Promise<boolean> {
    return this._router.navigate([], {
      queryParams: { ...changedFrom(this._start(), values), ...(page > 1 && { p: page }) },
      replaceUrl: true,
    });
  }

  private async _Load(request: ProductListRequest): Promise<void> {
    const turn = (this._turn += 1);
    this.loading.set(true);
    this.internalError.set(false);
    // The old list stays visible meanwhile.
    if (this.list()) events.emit('$page:vlm:transition', true);
    try {
      const list = await ProductListFetch(request);
      if (turn === this._turn) this.list.set(list);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      if (turn === this._turn) this.internalError.set(true);
    } finally {
      if (turn === this._turn) {
        this.loading.set(false);
        events.emit('$page:vlm:transition', false);
      }
    }
  }
}
