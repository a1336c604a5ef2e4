import { computed, Directive, effect, inject, signal, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import type {
  DirectoryList,
  DirectoryName,
  DirectoryPage,
  DirectoryQuery,
  FilterEntry,
  InstitutionRecord,
} from '../../../contract/institutions.ts';
import { API } from '../../shared/api/api';
import { navigateTo } from '../../shared/core/navigate';
import { LocalStorage } from '../../shared/core/stored';
import { accepted, DataModule } from '../../shared/data/data-module';
import { placePath } from '../../shared/data/location-search';
import { HttpAborted } from '../../shared/http/failure';
import { $httpAbort } from '../../shared/http/http-module';
import { type Address, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { withNearby, withoutMarkers } from './records';
import { defaultsIn, type Filters, filtersOf, fragmentOf, getFilters, onlineBySpeciality, paramOf } from './filters';
import { type Intro, setIntro } from './intro';

/** The last place that was searched applies to every directory until the member removes it. */
export class DirectoryGuard extends RouteGuard<DirectoryPage> {
  override readonly access = 'any';
  private readonly _router = inject(Router);

  async onEnter({ segments, url }: Address): Promise<DirectoryPage> {
    const path = segments.join('/');
    const page = await DataModule.ResponseAsk(`directory/${path}`, () =>
      API.fetch({ data: { action: 'get-directory', path }, needs_session: false, events: false, retry: 1 }),
    );
    const place = LocalStorage.get('search_location');
    // A step back within the directory leads out of the place.
    const goes_back = this._router.currentNavigation()?.trigger === 'popstate';
    const leaves_place = goes_back && this._router.url.startsWith(`/${page.base}/`);
    if (!page.location && place && !leaves_place) redirectTo(addressIn(page, place) + (/[?#].*/.exec(url)?.[0] ?? ''));
    return page;
  }
}

/** Without a place, the directory covers the whole country. */
const addressIn = ({ base, sp, ssp }: DirectoryPage, place: string): string =>
  `/${[base, sp, ssp, placePath(place)].filter(Boolean).join('/')}`;

export interface FilterTag {
  id: string;
  text: string;
}

/** How the filters of a directory differ from those of the others. */
export interface FilterLook {
  /** The headings of the two lists. A list without a heading isn't shown. */
  sp?: string;
  it?: string;
  /** The number of entries that are visible at first. */
  first: { sp?: number; it?: number };
  /** Adds buttons that select or clear all types. */
  select_all?: true;
  online?: true;
  /** Adds the question which credit unions the member can join. */
  eligible?: true;
}

/** The base of all directories. Filters change the address, and the list follows the address. */
@Directive()
export abstract class InstitutionPage extends RoutePage<DirectoryPage> {
  abstract readonly filter_look: FilterLook;
  /** Whether the boxes show the branch closest to the searched place. */
  readonly shows_branches: boolean = false;

  readonly people = signal<InstitutionRecord[]>([]);
  readonly loading = signal(false);
  readonly internalError = signal(false);
  readonly totalPages = signal(1);
  readonly currentPage = signal(1);
  readonly total = signal<number | null>(null);
  readonly noResults = computed(() => this.total() === 0);
  readonly unknown_place = signal(false);
  readonly intro = signal<Intro | null>(null);

  readonly directory = computed<DirectoryName>(() => this.data().directory);
  readonly location = computed(() => this.data().location ?? '');
  readonly pageName = computed(() => this.data().pageName);
  /** The filters that the address implies if its "#" part is empty. */
  readonly defaults = computed<Filters>(() => {
    const { specialities, providers, sp, sptagfilters } = this.data();
    return {
      sp: defaultsIn(specialities),
      it: defaultsIn(providers),
      onl: onlineBySpeciality(sp, sptagfilters),
      name: '',
      srt: this._DefaultSort(),
      page: 1,
    };
  });
  private readonly _fragment = toSignal(inject(ActivatedRoute).fragment);
  readonly filters = computed(() => filtersOf(this._fragment() ?? '', this.defaults()));
  readonly tags = computed(() => this._Tags());

  constructor() {
    super();
    effect(() => {
      const query = this.searchParam();
      untracked(() => void this.getRpcData(query));
    });
  }

  protected _DefaultSort(): Filters['srt'] {
    return 'Featured';
  }

  /** The request to the service. Some directories add fields of their own. */
  protected searchParam(): DirectoryQuery {
    const { sp, it, onl, name, srt, page } = this.filters();
    const usual = this.defaults();
    return {
      directory: this.directory(),
      sp: getFilters(sp, usual.sp),
      it: getFilters(it, usual.it),
      ...(onl === 'y' && { onl }),
      ...(this.location() && { loc: this.location() }),
      ...(name && { name }),
      srt,
      page,
      referer: location.pathname,
    };
  }

  /** A new request cancels the previous one. The old list stays visible until the answer arrives. */
  async getRpcData(query = this.searchParam()): Promise<void> {
    try {
      const list = accepted(
        await API.fetch({
          data: { action: 'search-institutions', ...query },
          id: 'people',
          needs_session: false,
          silent: true,
          retry: 1,
          before: () => this.loading.set(true),
          after: () => this.loading.set(false),
        }),
      );
      this._Fill(list);
      this._RememberLocation(list);
      if (this.shows_branches && this.location()) await this._GetLocationBranches();
    } catch (failure) {
      if (failure instanceof HttpAborted) return;
      this.people.set([]);
      this.total.set(null);
      this.internalError.set(true);
    }
  }

  private _Fill({ people, intro, total, page, pages, unknown_place }: DirectoryList): void {
    this.internalError.set(false);
    this.people.set(people.map(withoutMarkers));
    this.total.set(total);
    this.unknown_place.set(unknown_place ?? false);
    this.currentPage.set(page);
    this.totalPages.set(pages);
    this.intro.set(setIntro(intro, this.pageName()));
  }

  /** Remembers the place for the other directories, unless nothing was found there. */
  private _RememberLocation({ total }: DirectoryList): void {
    const place = this.location();
    if (!place) LocalStorage.remove('search_location');
    else if (total) LocalStorage.set('search_location', place);
  }

  /** The branches are an extra, so a failure is ignored. */
  private async _GetLocationBranches(): Promise<void> {
    const people = this.people();
    if (!people.length) return;
    const ids = people.map(({ id }) => id).join(',');
    const near = await API.fetch({
      data: { action: 'Search.GetNearby', ids, loc: this.location() },
      id: 'inst-get-nearby',
      needs_session: false,
      events: false,
    }).catch(() => []);
    if (this.people() === people && Array.isArray(near)) this.people.set(withNearby(people, near));
  }

  retryLoadData(): void {
    void this.getRpcData();
  }

  // The changes that a member can make

  /** Changes the address, and the list follows it. */
  _changeFragment(filters: Filters): void {
    this._Go(this.location(), filters);
  }

  /** Each place has its own address. */
  _changeLocation(place: string, filters = this.filters()): void {
    // The guard would redirect to the stored place. A late answer for the old place would store it again.
    if (!place) {
      $httpAbort('people');
      LocalStorage.remove('search_location');
    }
    this._Go(place, { ...filters, page: 1 });
  }

  private _Go(place: string, filters: Filters): void {
    const fragment = fragmentOf(filters, this.defaults());
    // The router decodes the fragment once, so it is encoded twice.
    navigateTo(addressIn(this.data(), place) + (fragment && `#${encodeURIComponent(fragment)}`), { method: 'replace' });
  }

  setSort(srt: Filters['srt']): void {
    this._changeFragment({ ...this.filters(), srt, page: 1 });
  }

  GoToPage(page: number): void {
    this._changeFragment({ ...this.filters(), page });
  }

  /** Goes back to the filters that the speciality implies, without a place. */
  resetFilter(): void {
    this._changeLocation('', this.defaults());
  }

  removeTag(id: string): void {
    if (id === 'loc') return this._changeLocation('');
    const filters = { ...this.filters(), page: 1 };
    if (id === 'name') filters.name = '';
    else if (id === 'onl') filters.onl = 'n';
    else {
      const [list, param] = id.split(':') as ['sp' | 'it', string];
      filters[list] = filters[list].filter((value) => value !== param);
    }
    this._changeFragment(filters);
  }

  private _Tags(): FilterTag[] {
    const { sp, it, onl, name } = this.filters();
    const { specialities, providers } = this.data();
    const chosen = (list: 'sp' | 'it', entries: FilterEntry[], params: string[]): FilterTag[] =>
      entries
        .filter((entry) => params.includes(paramOf(entry)))
        .map((entry) => ({ id: `${list}:${paramOf(entry)}`, text: entry.text }));
    return [
      ...(this.location() ? [{ id: 'loc', text: this.location() }] : []),
      ...(name ? [{ id: 'name', text: `Name: ${name}` }] : []),
      ...(onl === 'y' ? [{ id: 'onl', text: 'Online Banking' }] : []),
      ...chosen('sp', specialities, sp),
      ...chosen('it', providers, it),
    ];
  }
}
