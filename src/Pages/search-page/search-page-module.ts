/*
 * Runs a site search from the address and lets the member filter it or extend its lists. The guard
 * makes the first request, and the page keeps the results and the request behind them in signals
 * that restart with new route data. Filters and longer lists all go through _Fetch, which allows
 * one request at a time. It commits results, request and address only after a success, so the
 * three belong together.
 */
import { Location } from '@angular/common';
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import remove from '@phosphor-icons/core/regular/x.svg';
import more from '@phosphor-icons/core/regular/caret-down.svg';
import type { Refinement, SiteSearch, SiteSearchRequest } from '../../../contract/search.ts';
import { API, HttpFailure } from '../../shared/api/api';
import { baseUrl } from '../../shared/core/addresses';
import { accepted } from '../../shared/data/data-module';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { pageParts } from '../../shared/forms/page-parts';
import { type Address, pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { QnAComp } from '../../shared/reviews/questions/qna-comp';
import { LinkFix } from './linkfix';
import { NgSearchBoxComponent } from './ng-search-box';

interface SearchStart {
  request: SiteSearchRequest;
  /**
   * Null as long as there is no search term, which is different from a search that found nothing.
   */
  results: SiteSearch | null;
  /** The member comes from an email about an answer to a question that was asked here. */
  has_answer: boolean;
}

/**
 * Both the initial length of each list and the number of entries that each further load adds.
 */
const step = 5;
const first_request = { inst: step, offers: step, articles: step };

const search = async (data: SiteSearchRequest): Promise<SiteSearch> =>
  accepted(
    await API.fetchV3({ method: 'GET', action: 'search/site', data, needs_session: false, events: false, retry: 1 }),
  );

class SearchGuard extends RouteGuard<SearchStart> {
  override readonly access = 'any';

  async onEnter({ query }: Address): Promise<SearchStart> {
    const { kind, key } = query as Partial<SiteSearchRequest>;
    // A missing, zero or unreadable count falls back to 5, while "15" gives 15. An address that
    // was saved after loading more therefore brings back the longer lists.
    const count = (list: keyof typeof first_request): number => Number(query[list]) || step;
    // A filter counts only if both kind and key are there; otherwise neither is sent.
    const request = {
      q: String(query['q'] ?? '').trim(),
      ...(kind && key && { kind, key }),
      inst: count('inst'),
      offers: count('offers'),
      articles: count('articles'),
    };
    // Only the presence of answer_id matters, not its value. An empty term skips the request.
    return { request, results: request.q ? await search(request) : null, has_answer: 'answer_id' in query };
  }
}

/** Search results from the whole site: companies and people, offers, and articles. */
@Component({
  selector: 'site-search-page',
  imports: [LinkFix, NgSearchBoxComponent, pageParts, QnAComp, TouchGestures],
  templateUrl: 'search-page.html',
  styleUrl: 'search-page.scss',
})
export class SiteSearchPage extends RoutePage<SearchStart> {
  private readonly _location = inject(Location);

  protected readonly icons = { remove, more };
  protected readonly baseURL = baseUrl();

  protected readonly results = linkedSignal(() => this.data().results);
  /**
   * Stays null before the first search, so the page can tell "nothing found" from "not searched
   * yet".
   */
  protected readonly none = computed(() => {
    const results = this.results();
    return results && !results.instRes.length && !results.offersRes.length && !results.coreRes.length;
  });
  /** The filters for offers and for institutions. Tapping the active one removes it. */
  protected readonly refinements = computed(() => [
    ...(this.results()?.refine_offers ?? []).map((refinement) => ({ ...refinement, kind: 'offers' as const })),
    ...(this.results()?.refine_institutions ?? []).map((refinement) => ({ ...refinement, kind: 'inst' as const })),
  ]);
  /**
   * Falls back to "All" without a filter, and also if the current results no longer offer the
   * active one.
   */
  protected readonly activeVal = computed(() => {
    const { kind, key } = this._request();
    return this.refinements().find((refinement) => refinement.kind === kind && refinement.key === key)?.value ?? 'All';
  });
  protected readonly loading = signal(false);
  protected readonly failed = signal(false);
  /**
   * The request that led to the shown results, not the latest attempt.
   */
  private readonly _request = linkedSignal(() => this.data().request);

  /** Runs the search again without filters. */
  protected FetchResults(): Promise<void> {
    // Leaving out kind and key is what removes the filter. The lists return to 5 entries each.
    return this._Fetch({ q: this._request().q, ...first_request });
  }

  protected toggleFilter({ key, kind }: Refinement & Pick<SiteSearchRequest, 'kind'>): Promise<void> {
    // Applies the given filter without checking whether it is already active; dropping one is left
    // to FetchResults.
    return this._Fetch({ q: this._request().q, ...first_request, kind, key });
  }

  protected LoadMoreCompanies(): Promise<void> {
    // Asks for the whole list again, only longer: after 5 companies it requests 10, and the reply
    // replaces the 5. The filter and the other two counts stay the same.
    return this._Fetch({ ...this._request(), inst: this._request().inst + step });
  }

  protected LoadMoreOffers(): Promise<void> {
    return this._Fetch({ ...this._request(), offers: this._request().offers + step });
  }

  protected LoadMoreResult(): Promise<void> {
    return this._Fetch({ ...this._request(), articles: this._request().articles + step });
  }

  private async _Fetch(request: SiteSearchRequest): Promise<void> {
    // A call during a running request is dropped, not queued. Otherwise two replies could arrive
    // in the wrong order.
    if (this.loading()) return;
    const { data } = this;
    // Remembers the route data as a marker: if the guard has supplied another object by the time
    // the reply arrives, the reply is out of date.
    const start = data();
    this.loading.set(true);
    this.failed.set(false);
    try {
      const results = await search(request);
      // Another search has started in the meantime.
      if (start !== data()) return;
      this.results.set(results);
      // Set only now, so after a failure the next attempt to load more asks for the same count
      // instead of skipping ahead.
      this._request.set(request);
      // So the same results are there after "Back".
      const query = new URLSearchParams(Object.entries(request).map(([name, value]) => [name, String(value)]));
      // Changes the address without a navigation, so the guard doesn't repeat the search.
      this._location.replaceState('/search', query.toString(), history.state);
    } catch (failure) {
      // Only failed requests become a message on the page, with the earlier results kept. Other
      // errors are passed on.
      if (!(failure instanceof HttpFailure)) throw failure;
      this.failed.set(true);
    } finally {
      // Also runs after the early return for an outdated reply; without it, _Fetch would refuse
      // each later call.
      this.loading.set(false);
    }
  }
}

export const RoutePageModule = pageRoutes(SiteSearchPage, SearchGuard);
