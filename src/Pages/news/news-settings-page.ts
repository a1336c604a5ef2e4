/*
 * Shows the news settings, either as a menu or as one list of stocks, sources or topics. The guard
 * turns the address into `screen`, and `lists` supplies the labels and the call for it. `chosen`
 * holds what is followed or blocked now, while `entries` holds what is visible, and the two may
 * differ on purpose. `Change` saves a single choice and updates `chosen`, and `Add` builds on it
 * for a name from the search form.
 */
import { Component, computed, inject, Injector, linkedSignal, runInInjectionContext, signal } from '@angular/core';
import { MatButtonToggle, MatButtonToggleGroup } from '@angular/material/button-toggle';
import stocks from '@phosphor-icons/core/regular/chart-line-up.svg';
import sources from '@phosphor-icons/core/regular/newspaper.svg';
import topics from '@phosphor-icons/core/regular/tag.svg';
import type { NewsSettings } from '../../../contract/news.ts';
import { API } from '../../shared/api/api';
import { change } from '../../shared/change/change';
import { savedAtOnce } from '../../shared/change/saved-at-once';
import { accepted } from '../../shared/data/data-module';
import { MenuRows } from '../../shared/display/menu-rows';
import { StockLogo } from '../../shared/display/stock-logo';
import { pageParts } from '../../shared/forms/page-parts';
import { focusInside } from '../../shared/page/focus-inside';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { BlockSource, BlockTag, FollowStock, ShowPaywallsArticles } from '../../shared/news/news-calls';

/**
 * The lists on this page, by their address. `on` and `off` are labels for an entry's two states, `verb` for the change.
 */
const lists = {
  stocks: { title: 'Stocks', icon: stocks, kind: 'stock', verb: 'Follow', on: 'Following', send: FollowStock },
  sources: { title: 'Blocked Sources', icon: sources, kind: 'source', verb: 'Block', on: 'Blocked', send: BlockSource },
  topics: { title: 'Blocked Topics', icon: topics, kind: 'topic', verb: 'Block', on: 'Blocked', send: BlockTag },
};
type ListName = keyof typeof lists;

interface Settings extends NewsSettings {
  /**
   * `main` is the menu. The other values are the keys of `lists`.
   */
  screen: ListName | 'main';
}

class NewsSettingsGuard extends RouteGuard<Settings> {
  /**
   * Without a `list` in the address, the menu is shown.
   */
  async onEnter({ params }: Address): Promise<Settings> {
    const screen = (params['list'] as string | undefined) ?? 'main';
    // `Object.hasOwn` ignores inherited names, so an address ending in `toString` isn't taken for
    // a list.
    if (screen !== 'main' && !Object.hasOwn(lists, screen)) redirectTo('news/settings');
    const answer = await API.fetchV3({ method: 'POST', action: 'newsfeed/GetSettingsAndMore' });
    return { ...accepted(answer), screen: screen as Settings['screen'] };
  }
}

/** The stocks that a member follows, and the sources and topics that they have blocked. */
@Component({
  selector: 'news-settings-page',
  imports: [MatButtonToggle, MatButtonToggleGroup, MenuRows, pageParts, StockLogo],
  templateUrl: 'news-settings-page.html',
  styleUrl: 'news-settings-page.scss',
})
export class NewsSettingsPage extends VelmoraPage<Settings> {
  /**
   * The keys of `lists` become the last part of the address, where the guard reads them again.
   */
  protected readonly rows = Object.entries(lists).map(([name, { title, icon }]) => ({
    label: title,
    address: `/news/settings/${name}`,
    icon,
  }));
  /**
   * Null on the menu, which has no list. `Change` relies on this to do nothing there.
   */
  protected readonly list = computed(() => {
    const { screen } = this.data();
    return screen === 'main' ? null : lists[screen];
  });

  protected readonly paywalls = savedAtOnce(() => ({ show_paywalled_content: this.data().showPaywalled }), {
    // A missing value is sent as false.
    send: async ({ show_paywalled_content = false }, once) =>
      void (await ShowPaywallsArticles(show_paywalled_content, once)),
    says: ['your news settings', 'were saved'],
  });
  /** The entries that are followed or blocked at the moment. */
  protected readonly chosen = linkedSignal<readonly string[]>(() => {
    // The lookup has an entry for each screen, with an empty list for the menu. New data starts
    // `chosen` over, and until then `Change` keeps it up to date.
    const { screen, followedStocks, blockedSources, blockedTags } = this.data();
    return { main: [], stocks: followedStocks, sources: blockedSources, topics: blockedTags }[screen];
  });
  protected readonly active_tab = signal<'Discover' | 'Following'>('Discover');
  /**
   * What the server suggests for this screen, whether chosen or not.
   */
  private readonly _all = computed(() => {
    const { screen, discoveredStocks, discoveredSources, discoveredTags } = this.data();
    return { main: [], stocks: discoveredStocks, sources: discoveredSources, topics: discoveredTags }[screen];
  });
  /** An entry that was removed stays visible until the list is opened again, so that it can be added back. */
  protected readonly entries = linkedSignal<readonly string[]>(() =>
    this.data().screen === 'stocks' && this.active_tab() === 'Discover' ? this._all() : this._Start(),
  );
  /**
   * With A, B and C suggested and B chosen, A and C are left.
   */
  protected readonly others = computed(() => this._all().filter((name) => !this.chosen().includes(name)));
  /**
   * This compares the arrays themselves, not their contents. In the Discover tab `entries` is the
   * very array from `_all`, so there is nothing to add. A copy in either place would break the
   * check.
   */
  protected readonly can_add = computed(() => this.entries() !== this._all() && this.others().length > 0);

  /** The entries whose choice is being saved. */
  protected readonly loading = signal<readonly string[]>([]);
  /**
   * `Change` runs on a click, outside any injection context, and needs the injector to provide
   * one.
   */
  private readonly _injector = inject(Injector);
  protected readonly show_search = signal(false);
  private readonly _focus = focusInside();
  protected readonly search_text = signal('');
  protected readonly show_submit_error = signal(false);

  /**
   * A leading "The " is skipped, so "The Example" gives "Ex". A stock without a known name uses
   * its ticker.
   */
  protected initials = (name: string): string =>
    (this.data().stockNames[name] ?? name).replace(/^The /, '').slice(0, 2);

  /**
   * Reads the loaded data and not `chosen`. Otherwise each change would compute `entries` again,
   * and a removed entry would vanish at once.
   */
  private _Start(): readonly string[] {
    const { screen, followedStocks, blockedSources, blockedTags } = this.data();
    return screen === 'stocks' ? followedStocks : screen === 'sources' ? blockedSources : blockedTags;
  }

  protected ChangeTab(tab: 'Discover' | 'Following'): void {
    this.show_search.set(false);
    // The tab must be set before `entries`. A change of tab computes `entries` anew from the
    // loaded data, which would discard the list set below.
    this.active_tab.set(tab);
    // Takes the current choices, including those made since the page was loaded. Entries that were
    // removed disappear now.
    if (tab === 'Following') this.entries.set([...this.chosen()]);
  }

  /** Follows or blocks an entry, or undoes that. */
  protected async Change(name: string): Promise<boolean> {
    const send = this.list()?.send;
    // The same entry can't be changed twice at a time, but others can.
    if (!send || this.loading().includes(name)) return false;
    // Settled before the request, so the direction stays the same until the end.
    const remove = this.chosen().includes(name);
    this.loading.update((names) => [...names, name]);
    // Members go through the list quickly, so several choices can be on their way at the same time.
    const choice = runInInjectionContext(this._injector, () =>
      change({
        // `once` comes from `change` and is handed on to the call.
        send: (_: null, once) => send(name, remove, once),
        says: () => [`your choice for ${name}`, 'was saved'],
      }),
    );
    const done = Boolean(await choice.run(null));
    this.loading.update((names) => names.filter((entry) => entry !== name));
    // Updated only after the choice was saved. It starts from the names as they are now, so
    // choices that finish in between aren't lost.
    if (done) this.chosen.update((names) => (remove ? names.filter((entry) => entry !== name) : [...names, name]));
    return done;
  }

  protected ShowSearch(): void {
    this.show_search.set(true);
    // Moves the focus into the form that has just been opened.
    this._focus('form button');
  }

  protected async Add(): Promise<void> {
    const name = this.search_text();
    this.show_submit_error.set(!name);
    // If the choice wasn't saved, the form stays open with its text for another try.
    if (!name || !(await this.Change(name))) return;
    // Taking the name out first avoids a duplicate: adding A to A, B gives B, A.
    this.entries.update((names) => [...names.filter((entry) => entry !== name), name]);
    this.search_text.set('');
    this.show_search.set(false);
    // The form is closing, so the focus moves to the `.add` element.
    this._focus('.add');
  }
}

export const RoutePageModule = pageRoutes(NewsSettingsPage, NewsSettingsGuard);
