import { Component, computed, linkedSignal, signal } from '@angular/core';
import remove from '@phosphor-icons/core/regular/x.svg';
import more from '@phosphor-icons/core/regular/caret-down.svg';
import type { Refinement, SiteSearch, SiteSearchRequest } from '../../../contract/search.ts';
import { API, HttpFailure } from '../../shared/api/api';
import { baseUrl } from '../../shared/core/addresses';
import { accepted } from '../../shared/data/data-module';
import { CleanHTML } from '../../shared/directives/clean-html';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { Icon } from '../../shared/display/icon';
import { Plume } from '../../shared/display/plume';
import { PageHead } from '../../shared/page/page-head';
import { type Address, pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { QnAComp } from '../../shared/reviews/questions/qna-comp';
import { LinkFix } from './linkfix';
import { NgSearchBoxComponent } from './ng-search-box';

interface SearchStart {
  term: string;
  results: SiteSearch | null;
}

const step = 5;
const first_request = { inst: step, offers: step, articles: step };

const search = async (data: SiteSearchRequest): Promise<SiteSearch> =>
  accepted(
    await API.fetchV3({ method: 'GET', action: 'search/site', data, needs_session: false, events: false, retry: 1 }),
  );

class SearchGuard extends RouteGuard<SearchStart> {
  override readonly access = 'any';

  async onEnter({ query }: Address): Promise<SearchStart> {
    const term = String(query['q'] ?? '').trim();
    return { term, results: term ? await search({ q: term, ...first_request }) : null };
  }
}

/** Search results from the whole site: companies and people, offers, and articles. */
@Component({
  selector: 'site-search-page',
  imports: [CleanHTML, Icon, LinkFix, NgSearchBoxComponent, PageHead, Plume, QnAComp, TouchGestures],
  templateUrl: 'search-page.html',
  styleUrl: 'search-page.scss',
})
export class SiteSearchPage extends RoutePage<SearchStart> {
  protected readonly icons = { remove, more };
  protected readonly baseURL = baseUrl();

  protected readonly results = linkedSignal(() => this.data().results);
  protected readonly none = computed(() => {
    const results = this.results();
    return results && !results.instRes.length && !results.offersRes.length && !results.coreRes.length;
  });
  protected readonly activeVal = linkedSignal({ source: this.data, computation: () => 'All' });
  /** The filters for offers and for institutions. Tapping the active one removes it. */
  protected readonly refinements = computed(() => [
    ...(this.results()?.refine_offers ?? []).map((refinement) => ({ ...refinement, kind: 'offers' as const })),
    ...(this.results()?.refine_institutions ?? []).map((refinement) => ({ ...refinement, kind: 'inst' as const })),
  ]);
  protected readonly loading = signal(false);
  protected readonly failed = signal(false);
  private readonly _request = linkedSignal<SiteSearchRequest>(() => ({ q: this.data().term, ...first_request }));

  /** Runs the search again without filters. */
  protected FetchResults(): Promise<void> {
    return this._Fetch({ q: this.data().term, ...first_request }, 'All');
  }

  protected toggleFilter({ key, value, kind }: Refinement & Pick<SiteSearchRequest, 'kind'>): Promise<void> {
    return this._Fetch({ q: this.data().term, ...first_request, kind, key }, value);
  }

  protected LoadMoreCompanies(): Promise<void> {
    return this._Fetch({ ...this._request(), inst: this._request().inst + step });
  }

  protected LoadMoreOffers(): Promise<void> {
    return this._Fetch({ ...this._request(), offers: this._request().offers + step });
  }

  protected LoadMoreResult(): Promise<void> {
    return this._Fetch({ ...this._request(), articles: this._request().articles + step });
  }

  private async _Fetch(request: SiteSearchRequest, value = this.activeVal()): Promise<void> {
    if (this.loading()) return;
    const { data } = this;
    const start = data();
    this.loading.set(true);
    this.failed.set(false);
    try {
      const results = await search(request);
      // Another search has started in the meantime.
      if (start !== data()) return;
      this.results.set(results);
      this._request.set(request);
      this.activeVal.set(value);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.failed.set(true);
    } finally {
      this.loading.set(false);
    }
  }
}

export const RoutePageModule = pageRoutes(SiteSearchPage, SearchGuard);
