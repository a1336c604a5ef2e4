import { NgComponentOutlet } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  effect,
  type ElementRef,
  inject,
  Injector,
  signal,
  viewChild,
} from '@angular/core';
import { NavigationEnd, NavigationStart, ResolveEnd, Router, RouterOutlet } from '@angular/router';
import { appState } from '../shared/core/app-state';
import { events } from '../shared/core/events';
import { pathOf } from '../shared/core/navigate';
import { LocalStorage } from '../shared/core/stored';
import { NativeTouchGesturesMainRegion } from '../shared/directives/main-region';
import { Toast } from '../shared/overlay/toast';
import { followTheme } from '../shared/page/follow-theme';
import { PageBars } from '../shared/page/page-bars';
import { entryName } from '../shared/page/page-history';
import { password_question } from '../shared/session/password-question';
import { getSignOn, hasSession, stayLoggedIn } from '../shared/session/user-session';
import { isNativeApp } from '../shared/util/platform';
import { afterPaint, whenQuiet } from '../shared/util/when-quiet';
import { Failures } from './dialogs/failures';
import { lazily } from './lazily';
import { listenForLockSetup, loadLockScreen } from './lock-place';
import { Navigation } from './navigation';
import { scrollBack } from './scroll-back';
import { topRoutes } from './tabs/top-routes';

/** The path without a "/" in front, as the lists of tabs and bars spell it. */
const pageOf = (address: string): string => pathOf(address).slice(1);

const withOwnLogo = /^(homepage|applogin|join(\/login)?$)/;

/** In milliseconds. Most pages are there sooner, and a paint with the bar would only delay them. */
const bar_delay = 150;

/** Members on somebody else's account read whose it is. On their own, the service may have something to ask. */
const needsBanner = (): boolean => Boolean(getSignOn()?.authUser || getSignOn()?.notice);

/** Holds the page. All that surrounds it is loaded when it is needed, so that the first page doesn't wait for it. */
@Component({
  selector: 'crd-app',
  imports: [NativeTouchGesturesMainRegion, NgComponentOutlet, RouterOutlet],
  templateUrl: 'root.html',
  styleUrl: 'root.scss',
})
export class AppNativeComponent {
  private readonly _router = inject(Router);
  private readonly _injector = inject(Injector);
  private readonly _toast = inject(Toast);
  private readonly _navigation = inject(Navigation);
  private readonly _failures = inject(Failures);
  private readonly _scroller = viewChild.required<ElementRef<HTMLElement>>('scroller');

  /**
   * True once the first page is quiet. Visitors get the frame then, too: they can pull to refresh, and some pages ask
   * for a session later.
   */
  private readonly _quiet = signal(false);
  protected readonly frame = lazily(
    () => hasSession() || this._quiet(),
    async () => {
      await afterPaint();
      return (await import('./member-frame')).MemberFrame;
    },
  );
  protected readonly dialogs = lazily(
    () => this._failures.open().length > 0 || password_question() !== null,
    async () => (await import('./dialogs/root-dialogs')).RootDialogs,
  );
  protected readonly locked = appState.locked;
  /** Loaded before it is needed, because everything else is hidden as soon as the app locks. */
  protected readonly lock_screen = lazily(
    () => this.locked() || (this._quiet() && hasSession() && !stayLoggedIn()),
    loadLockScreen,
  );

  /**
   * The path of the page that is coming. The page leaves room for the tabs from the start, although they are loaded
   * later.
   */
  protected readonly path = signal(pageOf(this._router.currentNavigation()?.finalUrl?.toString() ?? this._router.url));
  /**
   * Visitors of the website see whose site it is, and how to join. So do people who are joining: they are signed in
   * from the second step on. The pages with the sign-in have their own logo.
   */
  private readonly _is_visitor = computed(() => !isNativeApp() && (!hasSession() || this.path().startsWith('join/')));
  protected readonly with_site_head = computed(() => this._is_visitor() && !withOwnLogo.test(this.path()));
  protected readonly site_head = lazily(this.with_site_head, async () => (await import('./site-frame')).SiteHead);
  private readonly _site_foot = lazily(
    () => this._is_visitor() && this._quiet(),
    async () => (await import('./site-frame')).SiteFoot,
  );
  protected readonly site_foot = computed(() => (this._is_visitor() ? this._site_foot() : null));

  private readonly _bars = inject(PageBars);
  protected readonly with_tabs = computed(
    () =>
      hasSession() &&
      this._bars.tabs() !== false &&
      !this._bars.full_screen() &&
      (topRoutes.includes(this.path()) || this.path().startsWith('dashboard/')),
  );

  /**
   * Changes only together with the page, so that the banner never moves anything under the finger. Its text may change
   * at any time.
   */
  private readonly _needed = signal(needsBanner());
  protected readonly with_banner = computed(() => this._needed() && hasSession());
  protected readonly banner = lazily(this.with_banner, async () => (await import('./banner/page-banner')).PageBanner);

  /** A page that loads something itself can ask for the loading bar, too. */
  private readonly _in_transition = signal(false);
  protected readonly show_page_load = signal(false);
  /** The page's code couldn't be loaded. A page whose data couldn't be loaded says so itself. */
  protected readonly lost = signal(false);

  /** How far each entry of the history was scrolled. */
  private readonly _places = new Map(LocalStorage.withSession(() => LocalStorage.get('places')));
  private _entry = entryName();
  /** Where the next page begins. One that is loaded again stays where it was, unless it leads elsewhere. */
  private _place = (this._router.currentNavigation()?.id === 1 && this._places.get(this._entry)) || 0;
  private _visit = new AbortController();
  /**
   * A link or the back button leads to another address of the page that is open. What a page chooses itself replaces its
   * address.
   */
  private _goes_on = false;

  constructor() {
    listenForLockSetup(this._injector);
    followTheme(() => isNativeApp() && (this.locked() || withOwnLogo.test(this.path())));
    whenQuiet(async () => this._quiet.set(true));
    events.subscribe('$page:vlm:transition', (loading) => this._in_transition.set(loading));
    effect((onCleanup) => {
      const is_loading = this._navigation.loading() || this._in_transition();
      if (!is_loading) return this.show_page_load.set(false);
      const timer = setTimeout(() => this.show_page_load.set(true), bar_delay);
      onCleanup(() => clearTimeout(timer));
    });
    events.subscribe('$page:navigate:error', () => this.lost.set(true));
    events.subscribe('$api:customFail', () => this._toast.Show('Oops something went wrong... Please try later'));
    addEventListener('pagehide', () => {
      this._KeepPlace();
      LocalStorage.withSession(() => LocalStorage.set('places', [...this._places]));
    });
    this._router.events.subscribe((event) => {
      if (event instanceof NavigationStart) {
        this.lost.set(false);
        this._visit.abort();
        this._visit = new AbortController();
        this._KeepPlace();
        this._place = this._places.get(event.restoredState?.['entry']) ?? 0;
      }
      if (event instanceof ResolveEnd) {
        const path = pageOf(event.urlAfterRedirects);
        const { trigger, extras } = this._router.currentNavigation() ?? {};
        this._goes_on = path !== this.path() && (trigger === 'popstate' || !extras?.replaceUrl);
        this.path.set(path);
      }
      if (event instanceof NavigationEnd) {
        if (this._goes_on) {
          (document.activeElement as HTMLElement | null)?.blur(); // the link that was followed
          this._Settle();
        }
        this._entry = entryName();
        this._NamePage();
      }
    });
  }

  private _KeepPlace(): void {
    if (this._entry) this._places.set(this._entry, this._scroller().nativeElement.scrollTop);
  }

  /** A page that serves many records is named by its heading. */
  private _NamePage(): void {
    if (!this._router.routerState.snapshot.root.firstChild?.data['by_heading']) return;
    const name = (): void => {
      const heading = this._scroller().nativeElement.querySelector('h1')?.textContent.trim();
      if (heading) document.title = heading;
    };
    afterNextRender(name, { injector: this._injector });
  }

  /** The outlet reports only new pages. While a page stays, the bars don't change. */
  protected OnNewPage(): void {
    this._goes_on = false;
    this._needed.set(needsBanner());
    // The first page is at its top already, and scrolling it there would cost a layout.
    if (this._router.currentNavigation()?.previousNavigation || this._place) this._Settle();
  }

  /** Scrolls to the top, or to where the member has left this entry of the history. */
  private _Settle(): void {
    const { signal: left } = this._visit;
    const settle = async () => {
      const scroller = this._scroller().nativeElement;
      scrollBack(scroller, this._place, left);
      // Screen readers say the new page's name. The page itself needn't wait for that.
      await afterPaint();
      // A page with a form may have put the cursor into it.
      if (!left.aborted && !scroller.querySelector('page-frame')?.contains(document.activeElement))
        scroller.focus({ preventScroll: true });
    };
    afterNextRender(() => void settle(), { injector: this._injector });
  }
}
