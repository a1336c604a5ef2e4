/*
 * Shows the row of tabs, opens the page of a tapped one and keeps the current tab in view. The
 * list is derived from signals: menu rows, the member's data and the current page from `TabState`
 * flow through `_Tabs` and `NavigationSetup` into `navigations`. A tap either sets the page in the
 * shared state, which marks the new tab in turn, or leaves through the parent window. Each change
 * of the list also leads to a scroll of the parent element, if that is a known strip.
 */
import {
  afterNextRender,
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
} from '@angular/core';
import back from '@phosphor-icons/core/regular/arrow-left.svg';
import { baseUrl } from '../../shared/core/addresses';
import { appState } from '../../shared/core/app-state';
import { pathOf } from '../../shared/core/navigate';
import { pageParts } from '../../shared/forms/page-parts';
import { CurrentPage } from '../../shared/page/current-page';
import { getSignOn } from '../../shared/session/user-session';
import { afterPaint } from '../../shared/util/when-quiet';
import { dragScroll, scrollFor } from './strip';
import { type Holder, more, type Tab, topTabs, withActive } from './tab-list';
import { TabState } from './tab-state';

/**
 * Without one of these classes on the parent, dragging and scrolling into view do nothing.
 */
const wrappers = ['desktop-top-sub-nav-list-wrapper', 'mobile-top-sub-nav-list-wrapper'];

/** The tabs of the main pages. The parent element is the strip that scrolls. */
@Component({
  selector: 'velmora-tabs',
  imports: [pageParts],
  templateUrl: 'velmora-tabs.html',
  styleUrl: 'velmora-tabs.scss',
})
export class VelmoraTabs {
  /** 1 in the older application, where every tab leads out of the frame. */
  readonly version = input<1 | 2>(2);
  readonly with_back = input(false, { alias: 'back-button', transform: booleanAttribute });
  /** Shows only the "more" tab, for when no bar at the bottom has it. */
  readonly only_more = input(false, { transform: booleanAttribute });

  protected readonly back = back;
  protected readonly current = inject(CurrentPage);
  protected readonly state = inject(TabState);
  readonly active_page = this.state.active_page;
  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly is_mobile_bottom_nav: boolean = false;
  /**
   * With nobody signed in both values are false, which hides the payoff and transactions tabs.
   */
  protected readonly holder = computed<Holder>(() => {
    const { has_debt = false, has_transactions = false } = getSignOn() ?? {};
    return { has_debt, has_transactions };
  });
  /**
   * Computed lazily, so a subclass can override `_Tabs` and use its own fields there: the first
   * read comes after its constructor has set them.
   */
  readonly navigations = computed(() => this.NavigationSetup(this._Tabs()));
  /** False for a single tab, which leads nowhere and isn't shown. */
  readonly leads_on = computed(() => this.with_back() || this.navigations().filter(({ hidden }) => !hidden).length > 1);

  constructor() {
    const ends = inject(DestroyRef);
    afterNextRender(() => {
      const strip = this._Strip();
      if (!strip) return;
      const dragging = dragScroll(strip).subscribe();
      let timer: ReturnType<typeof setTimeout>;
      // A resize fires many events, so the strip is measured only once they have paused for 100
      // ms.
      const resized = (): void => {
        clearTimeout(timer);
        timer = setTimeout(() => this.EnsureActiveTabVisible(), 100);
      };
      addEventListener('resize', resized);
      // The window outlives this component, so its listener has to be removed by hand.
      ends.onDestroy(() => {
        dragging.unsubscribe();
        removeEventListener('resize', resized);
      });
    });
    afterRenderEffect(() => {
      // Read only to make the effect run again when the tabs change. Signals read later, inside
      // `then`, wouldn't be tracked.
      this.navigations();
      // This waits until the new page is painted. Measuring earlier would cost the page an extra layout.
      void afterPaint().then(() => this.EnsureActiveTabVisible());
    });
  }

  protected _Tabs(): Tab[] {
    return this.only_more() ? [more()] : topTabs(this.state.rows(), this.holder());
  }

  protected NavigationSetup(tabs: Tab[]): Tab[] {
    return withActive(tabs, this.active_page());
  }

  /**
   * `active` counts only in version 1, since in version 2 the entry itself knows whether it is
   * current.
   */
  protected TabSwitch(entry: Tab, active = false): void {
    if (this.ShouldBlockTabSwitch()) return;
    const { route } = entry;
    const in_place = this.version() === 2;
    const is_active = in_place ? entry.active : active;
    const redirect = entry.redirect || appState.linking();

    // The order matters: full addresses go first, even for the current tab. In version 2 a current
    // tab is ignored only on its own page. On `transactions/merchants` the transactions tab is
    // marked too, but the paths differ, so a tap leads up to `transactions`.
    if (route.startsWith('http')) window.open(route, '_parent');
    else if (is_active && (!in_place || pathOf(this.active_page()) === pathOf(route))) return;
    else if (!in_place) window.open(route.startsWith('/') ? route : `/home/${route}`, '_parent');
    else if (route.startsWith('/')) window.open(baseUrl() + route, '_parent');
    else if (redirect) window.open(`${baseUrl()}/home/${route}`, '_parent');
    else this.state.Open(route);
  }

  /** A tap while another page is loading is fine: the last one wins. */
  protected ShouldBlockTabSwitch(): boolean {
    return appState.locked();
  }

  /**
   * `offsetLeft` counts from the tab's offset parent, so the result is right only while that
   * element begins where the strip's content does.
   */
  EnsureActiveTabVisible(): void {
    const strip = this._Strip();
    const tab = strip?.querySelector<HTMLElement>('.vlm-tab.active');
    if (!strip || !tab) return;
    const edges = { left: strip.scrollLeft, width: strip.clientWidth };
    strip.scrollLeft = scrollFor(edges, { left: tab.offsetLeft, width: tab.offsetWidth });
  }

  /**
   * Looked up at each call, and null when the parent isn't a strip, which callers have to expect.
   */
  private _Strip(): HTMLElement | null {
    const around = this._host.parentElement;
    return around && wrappers.some((name) => around.classList.contains(name)) ? around : null;
  }
}
