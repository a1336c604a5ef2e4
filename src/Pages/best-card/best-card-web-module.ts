/*
 * Shows a page of picks grouped in sections and exports the route that opens it. Breadcrumbs,
 * credit levels, sections and links are computed from the inherited `data()`, so they follow it
 * without a refresh step. `selected_cat` holds the chosen level: `selectCardCat` and
 * `resetFilters` write it, and `sections` reads it. With a fragment in the address, `PaintAll` has
 * to run before the jump, because the target must be in the document to be found.
 */
import { afterNextRender, Component, computed, inject, signal, viewChild } from '@angular/core';
import medal from '@phosphor-icons/core/regular/medal.svg';
import type { BestOfPageData } from '../../../contract/best-of.ts';
import { CardCompareBar } from '../../shared/cards/compare/card-compare-bar';
import { DisclosureComponent } from '../../shared/cards/disclosure-box';
import { ngMinCred } from '../../shared/cards/min-credit-popup';
import { addressKind } from '../../shared/core/address-kind';
import { appLocation } from '../../shared/core/navigate';
import { ScrollerService } from '../../shared/directives/scroller-service';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { MenuRows } from '../../shared/display/menu-rows';
import { ngTruncate } from '../../shared/display/truncate/ng-truncate';
import { ExpertAnswersComponent } from '../../shared/experts/expert-answers';
import { ExpertsGalleryComponent } from '../../shared/experts/experts-gallery';
import { pageParts } from '../../shared/forms/page-parts';
import { comparedIn, ProductCompareBar } from '../../shared/listing/product-compare-bar';
import { InfoPopup } from '../../shared/overlay/info-popup';
import { paintInTurns } from '../../shared/page/paint-in-turns';
import { pageRoutes } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { QnAComp } from '../../shared/reviews/questions/qna-comp';
import { EduHepful } from '../../shared/share/edu-hepful';
import { objectFromParam } from '../../shared/util/query-text';
import { ngBestCardBox } from './best-card-box';
import { DataGuard } from './best-card-guard';
import { ngBestCardStickyNav } from './best-card-sticky-nav';
import { ngBestCardSummaryBox } from './best-card-summary-box';
import { BestCardWidgetComponent } from './best-card-widget';
import { QfLoveQFBudgetComponent } from './budget-compare';
import { type CreditLevel, SortCards, takes } from './rules';

/**
 * The credit levels that a list of cards can be narrowed to. "Excellent" is missing because it would leave every card
 * in.
 */
const mob_nav_list: { key: string; text: string; credit: CreditLevel }[] = [
  { key: 'good-to-excellent-credit', text: 'Good / Excellent', credit: 'Excellent' },
  { key: 'fair-credit', text: 'Fair', credit: 'Fair' },
  { key: 'bad-credit', text: 'Bad', credit: 'Bad' },
  { key: 'no-credit', text: 'No Credit', credit: 'No Credit' },
];

/** The editors' picks: cards, accounts or banks. The service says which products they are, and why. */
@Component({
  selector: 'best-card-page',
  imports: [
    BestCardWidgetComponent,
    CardCompareBar,
    DisclosureComponent,
    EduHepful,
    ExpertAnswersComponent,
    ExpertsGalleryComponent,
    InfoPopup,
    MenuRows,
    ngBestCardBox,
    ngBestCardStickyNav,
    ngBestCardSummaryBox,
    ngTruncate,
    pageParts,
    ProductCompareBar,
    QfLoveQFBudgetComponent,
    QnAComp,
    TouchGestures,
  ],
  templateUrl: 'best-card-page.html',
  styleUrl: 'best-card-page.scss',
})
export class BestCardPage extends RoutePage<BestOfPageData> {
  private readonly _scroller = inject(ScrollerService);
  /**
   * A required query throws if it is read while the view has no such component, so read it on a
   * user's action, as `scrollToDis` does, and not in the constructor.
   */
  private readonly _disclosures = viewChild.required(DisclosureComponent);
  /** The part of the address after the "#": a section's id, or an expert's tag. */
  private readonly _fragment = appLocation().hash.slice(1);

  protected readonly ngMinCred = ngMinCred;
  protected readonly selected_cat = signal('');
  /** True while the cards found by the two questions replace the editors' picks. */
  protected readonly filters_result = signal(false);
  /**
   * Read once, and below `_fragment` because field initialisers run in order. A value here stops
   * `jumpToAnchor` from treating the fragment as an element's id.
   */
  protected readonly expertstag = objectFromParam(this._fragment)['experts'];

  protected readonly is_cards = computed(() => !this.data().pdtType);
  protected readonly breadcrumbs_data = computed(() => {
    const { BRD_CRMB_TXT: name, BRD_CRMB_HREF: href } = this.data().page_info;
    const first = this.data().is_best_overall
      ? { name: 'Compare', href: '/credit-cards/compare/' }
      : { name: 'Best', href: '/best-credit-cards' };
    // The page's own crumb needs both a name and an address. The filter then drops any crumb, the
    // first included, whose address is of kind "none".
    return [first, ...(name && href ? [{ name, href }] : [])].filter(({ href }) => addressKind(href) !== 'none');
  });

  /** Only levels that match at least one card; none at all if no level would narrow the list. */
  protected readonly mob_nav_list = computed(() => {
    if (!this.is_cards() || this.data().is_best_overall) return [];
    const all = this.data().sections.flatMap(({ cards }) => cards);
    // The constant list, not the computed one of the same name. With 10 cards and counts of 10, 4,
    // 0 and 2, the levels with 10, 4 and 2 are offered; with 10, 10, 0 and 0 no level narrows
    // anything, so the result is empty. A card in two sections counts twice.
    const open = mob_nav_list.map((entry) => ({
      ...entry,
      count: all.filter((card) => takes(card, entry.credit)).length,
    }));
    return open.some(({ count }) => count > 0 && count < all.length) ? open.filter(({ count }) => count > 0) : [];
  });
  protected readonly sections = computed(() => {
    // An empty or unknown key finds no entry, and then no card is filtered out.
    const chosen = mob_nav_list.find(({ key }) => key === this.selected_cat());
    // Sorting must come before filtering, as `SortCards` moves unpaid cards back by the length of
    // the list it gets. With five cards, an unpaid one of rank 1 counts as 6 and falls behind a
    // paid one of rank 5; in a list already cut to those two it would count as 3 and stay ahead.
    return this.data().sections.map((section) => ({
      ...section,
      cards: SortCards(section.cards, section.by_figure).filter((card) => !chosen || takes(card, chosen.credit)),
    }));
  });

  protected readonly painted = paintInTurns(this.sections);

  /** The list that the picks were chosen from, with its filters. */
  protected readonly compare = computed(() => {
    const [section] = this.data().sections;
    // A link ending in "?type=CD" gives "type=CD"; a missing link, or one without "?", gives an
    // empty text.
    const [, filters = ''] = section?.sectionlink?.split('?') ?? [];
    const category = comparedIn(section?.cards[0]?.PDT_TYPE);
    // `page` is spread last so that the category's own page wins over a filter of that name in the
    // link.
    return category && { category, list: { ...objectFromParam(filters), page: category.page } };
  });
  protected readonly related = computed(() =>
    this.data().relatedUris.map(({ URI, NAME }) => ({ address: URI, label: NAME, icon: medal })),
  );

  constructor() {
    super();
    // The target may be in a section that would otherwise be painted later.
    if (this._fragment) this.PaintAll();
    // The delay lets the new page scroll to its top first.
    afterNextRender(() => setTimeout(() => this.jumpToAnchor(this._fragment)));
  }

  protected PaintAll(): void {
    this.painted.set(Infinity);
  }

  protected selectCardCat(key: string): void {
    this.selected_cat.set(key);
  }

  protected resetFilters(): void {
    this.selected_cat.set('');
  }

  protected scrollToDis(): void {
    this._disclosures().scrollTo('disclosure');
  }

  private jumpToAnchor(fragment: string): void {
    // An empty fragment, an expert's tag or an unknown id gives null, and the page stays where it
    // is.
    const target = fragment && !this.expertstag ? document.getElementById(fragment) : null;
    if (target) void this._scroller.scrollTo({ target, offset: 60, timing: 0 });
  }
}

export const RoutePageModule = pageRoutes(BestCardPage, DataGuard);
