import { Component, computed, effect, ElementRef, inject, input, signal, viewChild } from '@angular/core';
import map from '@phosphor-icons/core/regular/map-trifold.svg';
import { ScrollerService } from '../../shared/directives/scroller-service';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { ngTruncate } from '../../shared/display/truncate/ng-truncate';
import { ngCrossLinks } from '../../shared/display/ng-cross-links';
import { pageParts } from '../../shared/forms/page-parts';
import { has_maps } from '../../shared/outside/maps';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { PopularQuestion } from '../../shared/experts/expert-answers';
import { ExpertsGalleryComponent } from '../../shared/experts/experts-gallery';
import { FilterChips } from '../../shared/listing/filter-chips';
import { FilterSheet } from '../../shared/listing/filter-sheet';
import type { FilterValues } from '../../shared/listing/filters';
import { ListingPager } from '../../shared/listing/listing-pager';
import { SiteDisclosureBox } from '../../shared/listing/site-disclosure-box';
import { QnAComp } from '../../shared/reviews/questions/qna-comp';
import { isSame } from '../../shared/util/diff';
import { DirectoryMap } from './directory-map';
import { type DirectoryFilters, FilterOv } from './filter-ov';
import { dropdownItems } from './filters';
import type { InstitutionPage } from './institution-page';
import { LocationField } from './location-field';
import { ngInstitution } from './ng-institution';

/** The layout of every directory. Content that only one directory has goes between the introduction and the list. */
@Component({
  selector: 'directory-layout',
  imports: [
    DirectoryMap,
    ExpertsGalleryComponent,
    FilterChips,
    LocationField,
    ListingPager,
    ngCrossLinks,
    ngInstitution,
    ngTruncate,
    pageParts,
    PopularQuestion,
    QnAComp,
    SiteDisclosureBox,
    TouchGestures,
  ],
  templateUrl: 'directory-layout.html',
  styleUrl: 'directory-layout.scss',
})
export class DirectoryLayout {
  readonly page = input.required<InstitutionPage>();
  /** The directory of advisors has no full stop here, the others do. */
  readonly line_end = input('.');

  protected readonly map = map;
  private readonly _dialog = dialogHost();
  private readonly _disclosures = viewChild.required(SiteDisclosureBox);
  private readonly _list = viewChild<ElementRef<HTMLElement>>('list');
  private readonly _faq = viewChild.required<ElementRef<HTMLElement>>('faq');
  private readonly _scroller = inject(ScrollerService);

  /** False if there is no key for the maps, or if they fail to load. */
  protected readonly has_maps = signal(has_maps);
  protected readonly ismap = signal(false);

  /** The page of the list that was last visible. When it changes, the list scrolls to its top. */
  private _shown = 0;

  /** Experts' answers to questions about this kind of institution. */
  protected readonly answers = computed(() =>
    this.page()
      .data()
      .experts.flatMap(({ ANSWERS }) => ANSWERS),
  );

  protected readonly first_load = computed(
    () => this.page().loading() && !this.page().people().length && this.page().total() === null,
  );

  constructor() {
    effect(() => {
      const current = this.page().currentPage();
      const target = this._list()?.nativeElement;
      if (this._shown && this._shown !== current && target) this._GoTo(target);
      this._shown = current;
    });
  }

  /** The list follows the choices, no matter how the sheet is closed. */
  protected async toggleSidebar(): Promise<void> {
    const page = this.page();
    const { specialities, providers } = page.data();
    const filters = signal(page.filters());
    await this._dialog.Ask<DirectoryFilters, true>(
      FilterOv,
      {
        type: page.pageName(),
        look: page.filter_look,
        specialities,
        providers,
        defaults: page.defaults(),
        filters,
      },
      { closeByDocument: true },
    );
    if (filters() === page.filters()) return;
    // What decides which credit unions somebody can join isn't part of the address.
    if (isSame(filters(), page.filters())) await page.getRpcData();
    else page._changeFragment(filters());
  }

  protected async SortToggle(): Promise<void> {
    const choices = dropdownItems.map((text) => ({ value: text, text }));
    const { srt } = this.page().filters();
    const sorting = { id: 'srt', title: 'Sort By', kind: 'one', value: srt, choices } as const;
    const chosen: FilterValues | null = await this._dialog.Ask(FilterSheet, {
      title: sorting.title,
      filters: [sorting],
      values: { srt },
    });
    const item = dropdownItems.find((entry) => entry === chosen?.['srt']);
    if (item) this.page().setSort(item);
  }

  protected changeScroll(): Promise<void> {
    return this._disclosures().scrollTo();
  }

  /** Scrolls past the list to the questions. */
  protected ToQuestions(): void {
    this._GoTo(this._faq().nativeElement);
  }

  private _GoTo(target: HTMLElement): void {
    target.focus({ preventScroll: true });
    void this._scroller.scrollTo({ target, offset: 8 });
  }
}
