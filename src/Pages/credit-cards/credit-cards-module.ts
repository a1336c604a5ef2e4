/*
 * Keeps the state of the card list in the address. The guard reads the address into filter values
 * and a page number and adds the cards, and a chain of computed values filters, sorts and cuts
 * them into pages. The handlers don't write to that state: they work out a new search and
 * navigate, and the page's data follows. Most of them go through _Search, which writes the address
 * that readSearch understands.
 */
import { Component, computed, inject, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import type { SearchCard } from '../../../contract/card-search.ts';
import { CardCompareBar } from '../../shared/cards/compare/card-compare-bar';
import { CreditCardComponent } from '../../shared/cards/credit-card-component';
import { CalculateMinCred } from '../../shared/cards/credit-levels';
import { DisclosureComponent } from '../../shared/cards/disclosure-box';
import { pageParts } from '../../shared/forms/page-parts';
import { FilterChips } from '../../shared/listing/filter-chips';
import { type Filter, tagsOf, withoutTag } from '../../shared/listing/filters';
import { ListingHead } from '../../shared/listing/listing-head';
import { ListingPager } from '../../shared/listing/listing-pager';
import { NoResults } from '../../shared/listing/no-results';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { getSignOn } from '../../shared/session/user-session';
import { SearchCardsFetch } from './card-data';
import { cardFilters, sorting } from './card-filters';
import { addressOf, type CardSearch, changeFilter, readSearch } from './search-address';
import { STCreditCard } from './st-credit-card';

interface CardSearchData extends CardSearch {
  cards: readonly SearchCard[];
}

class CardSearchGuard extends RouteGuard<CardSearchData> {
  override readonly access = 'any';

  /**
   * The first segment is the list's own name. The others are joined, so
   * /credit-cards/rewards/cash-back is read like /credit-cards/rewards-cash-back.
   */
  async onEnter({ segments, query }: Address): Promise<CardSearchData> {
    // A search with unknown words is redirected to the list of all cards.
    const search = readSearch(segments.slice(1).join('-'), query['q']) ?? redirectTo('credit-cards');
    return { ...search, cards: await SearchCardsFetch() };
  }
}

const per_page = 10;

/**
 * Lower numbers come first, so a rating is negated: 4.5 becomes -4.5 and precedes 4. A card
 * without a rating counts as 0, and one without a known rate as Infinity, which puts it last.
 * "ftr" has no entry, and the cards then keep the order in which they arrived.
 */
const orders: Record<string, (card: STCreditCard) => number> = {
  rt: (card) => -(card.getFinalQFRating() ?? 0),
  apr: (card) => card.getRegularRate() ?? Infinity,
  fee: (card) => card.getYearlyFee(),
};

/** All credit cards, with filters. Choosing a filter changes the address, and the list follows the address. */
@Component({
  selector: 'credit-cards-page',
  imports: [
    CardCompareBar,
    CreditCardComponent,
    DisclosureComponent,
    FilterChips,
    ListingHead,
    ListingPager,
    NoResults,
    pageParts,
  ],
  templateUrl: 'credit-cards.html',
})
export class CreditCardsPage extends RoutePage<CardSearchData> {
  private readonly _router = inject(Router);
  private readonly _dialog = dialogHost();
  private readonly _results = viewChild.required(ListingHead);
  /**
   * Not required, so DisclosureScrollTo does nothing while the template shows no disclosure.
   */
  private readonly _disclosure = viewChild(DisclosureComponent);

  private readonly _values = computed(() => this.data().values);
  private readonly _all = computed(() => this.data().cards.map((card) => new STCreditCard(card)));
  private readonly _matches = computed(() => {
    const cards = this._all().filter((card) => card.filter(this._values()));
    const order = orders[this._values()['srt'] ?? ''];
    // The sort changes its array in place, which is harmless to _all because filter has made a new
    // one. Two unknown rates give NaN, which sort treats as equal.
    return order ? cards.sort((a, b) => order(a) - order(b)) : cards;
  });

  protected readonly tags = computed(() => tagsOf(cardFilters, this._values()));
  protected readonly srtValue = computed(
    () => sorting.choices.find(({ value }) => value === this._values()['srt'])?.text ?? '',
  );
  protected readonly total = computed(() => this._matches().length);
  protected readonly pages = computed(() => Math.ceil(this.total() / per_page));
  /**
   * An address can ask for more pages than there are: 23 matches make 3 pages, so page 9 becomes
   * 3. Without matches this is 0.
   */
  protected readonly page = computed(() => Math.min(this.data().page, this.pages()));
  protected readonly shown = computed(() => {
    // Page 3 starts at 20. Page 0 gives -10, but it occurs only with an empty list, whose slice is
    // empty too.
    const start = (this.page() - 1) * per_page;
    return this._matches().slice(start, start + per_page);
  });

  protected async toggleSidebar(): Promise<void> {
    // The filters are mapped again each time the dialog opens, so the score of the current session
    // counts.
    await this._Choose('Filters', cardFilters.map(withOwnCredit));
  }

  protected async SortToggle(): Promise<void> {
    await this._Choose(sorting.title, [sorting]);
  }

  protected async removeTag(id: string): Promise<void> {
    await this._Search({ values: withoutTag(cardFilters, this._values(), id), page: 1 });
  }

  protected async resetFilter(): Promise<void> {
    // Without "merge" the router by default drops the query, so filters kept in q are cleared
    // along with those in the path.
    await this._router.navigate(['/credit-cards'], { replaceUrl: true });
  }

  protected async GoToPage(page: number): Promise<void> {
    await this._Search({ values: this._values(), page });
    // navigate has to finish first, or the scroll would start while the previous page of cards is
    // still shown.
    await this._results().scrollTo();
  }

  protected DisclosureScrollTo(): void {
    this._disclosure()?.scrollTo('disclosure');
  }

  private async _Choose(title: string, filters: readonly Filter[]): Promise<void> {
    const { FilterSheet } = await import('../../shared/listing/filter-sheet');
    const chosen = await this._dialog.Ask(FilterSheet, { title, filters, values: this._values() });
    // The answer is laid over the current values, so sorting leaves the filters alone.
    // changeFilter gets the values before and after, to settle choices that exclude each other.
    // The list may now be shorter, so it starts at page 1 again. A dialog closed without an answer
    // changes nothing.
    if (chosen) await this._Search({ values: changeFilter(this._values(), { ...this._values(), ...chosen }), page: 1 });
  }

  /** Replaces the history entry, so that "back" leaves the list instead of undoing each filter. */
  private async _Search(search: CardSearch): Promise<void> {
    const { uri, q } = addressOf(search);
    // An empty uri is left out, so it doesn't become a path segment of its own. Merging keeps
    // other query parameters, and a q of null removes the old one.
    await this._router.navigate(['/credit-cards', ...(uri ? [uri] : [])], {
      queryParams: { q },
      queryParamsHandling: 'merge',
      replaceUrl: true,
    });
  }
}

/** Members don't have to know which level their score belongs to. */
function withOwnCredit(filter: Filter): Filter {
  const score = getSignOn()?.score;
  if (filter.id !== 'mc' || !('choices' in filter) || !score) return filter;
  // The match is by text, so the level has to be the first word of a choice: "Good" marks "Good
  // Credit" as "Good Credit (yours)", and short keeps the plain words. A level that fits no choice
  // marks none.
  const own = `${CalculateMinCred(score)} Credit`;
  const choices = filter.choices.map((choice) =>
    choice.text === own ? { ...choice, text: `${own} (yours)`, short: own } : choice,
  );
  // A copy is returned because cardFilters is shared, and a mark written into it would outlast the
  // member's session.
  return { ...filter, choices };
}

export const RoutePageModule = pageRoutes(CreditCardsPage, CardSearchGuard);
