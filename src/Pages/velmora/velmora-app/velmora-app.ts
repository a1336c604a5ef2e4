import { Component, computed, effect, inject, input, signal, viewChild } from '@angular/core';
import { ResolveEnd, Router } from '@angular/router';
import { events } from '../../../shared/core/events';
import { AppContainer, ngModalDialog } from '../../../shared/overlay';
import { hasSession } from '../../../shared/session/user-session';
import { OlderFrame } from '../old-velmora-page/older-frame';
import { hasLeftSide } from './areas';
import { LeftSide } from './left-side';
import { PullToRefresh } from './pull-to-refresh';
import { SessionExtend } from './session-extend';

/** What a page asked for. Once it takes back that something is hidden, the usual rule holds again. */
const asked = (shown: boolean) => (before: boolean | null) => (before === false && shown ? null : shown);

/** Stands beside the page: which bars there are, the menu on wide screens, the pull, and the end of the session. */
@Component({
  selector: 'velmora-app',
  imports: [LeftSide, ngModalDialog, OlderFrame, PullToRefresh],
  template: `
    <pull-to-refresh />
    @if (show_left_nav()) {
      <left-side />
    }
    <older-frame />
    <modal-dialog #session />
  `,
})
export class VelmoraAppComponent {
  /** Below a main page. */
  readonly is_sub_page = input(false);
  /** Those of the top bar. */
  readonly _tabsRoutes = input<readonly string[]>([]);

  readonly appSession = viewChild.required<ngModalDialog>('session');

  private readonly _router = inject(Router);
  private readonly _address = signal(this._router.url);
  private readonly _path = computed(() => this._address().replace(/^\/|[?#].*$/g, ''));

  private readonly _tabs = signal<boolean | null>(null);
  private readonly _mobnav = signal<boolean | null>(null);
  private readonly _leftnav = signal<boolean | null>(null);
  private readonly _header = signal(true);
  private readonly _full_screen = signal(false);

  private readonly _is_main = computed(
    () => !this.is_sub_page() && (hasLeftSide(this._path()) || this._path() === 'settings'),
  );
  private readonly _has_tab = computed(
    () => this._is_main() && this._tabsRoutes().some((route) => `${this._path()}/`.startsWith(`${route}/`)),
  );
  /** Without a session there is nothing to go to. */
  private readonly _with_bars = computed(() => hasSession() && !this._full_screen());

  readonly show_tabs = computed(() => this._with_bars() && (this._tabs() ?? this._has_tab()));
  readonly show_mob_tabs = computed(() => this._with_bars() && (this._mobnav() ?? this._tabs() ?? this._is_main()));
  readonly show_left_nav = computed(() => this._with_bars() && (this._leftnav() ?? hasLeftSide(this._path())));

  constructor() {
    events.subscribe('$page:vlm:pageload', ({ url }) => this._address.set(url));
    events.subscribe('$page:vlm:tabs', (shown) => this._tabs.update(asked(shown)));
    events.subscribe('$page:vlm:tabs:mobnav', (shown) => this._mobnav.update(asked(shown)));
    events.subscribe('$page:vlm:leftnav', (shown) => this._leftnav.update(asked(shown)));
    events.subscribe('$native:modal-full', (state) => this._full_screen.set(state === 'open'));
    this._FollowModules();
    this._FollowHeader();

    this._SessioNotice();
    events.subscribe('$login:success', () => this._SessioNotice());
    events.subscribe('$api:expired-session', () => this._OutOfSession());
    events.subscribe('$app:logout', () => this._OutOfSession());
  }

  /** What a page hides comes back with the next page module. */
  private _FollowModules(): void {
    const moduleOf = ({ firstChild }: { firstChild: { routeConfig: unknown } | null }) => firstChild?.routeConfig;
    this._router.events.subscribe((event) => {
      if (!(event instanceof ResolveEnd)) return;
      if (moduleOf(event.state.root) === moduleOf(this._router.routerState.snapshot.root)) return;
      for (const wish of [this._tabs, this._mobnav, this._leftnav]) wish.set(null);
      this._header.set(true);
    });
  }

  /** Pages draw their own header; this hides it, and tells those that align something with it where it is. */
  private _FollowHeader(): void {
    events.subscribe('header:visibility', (visible) => this._header.set(visible));
    const scroller = AppContainer();
    let told = 0;
    const tell = (): void => {
      const position = -(scroller?.scrollTop ?? 0);
      if (position !== told) events.emit('header:position-change', (told = position));
    };
    scroller?.addEventListener('scroll', tell, { passive: true });
    effect(() => void scroller?.classList.toggle('without-head', !this._header()));
  }

  private _notice?: { unsubscribe(): void };

  /** Armed for one warning; a dialog that was only closed isn't to come again. */
  protected _SessioNotice(): void {
    this._notice?.unsubscribe();
    this._notice = events.subscribe('$api:expiring-session', async (no_extend = false) => {
      this._notice?.unsubscribe();
      const data = { extend: !no_extend, left: no_extend ? 2 : 5 };
      const extended = await this.appSession().Ask(SessionExtend, data, { withclose: true, label: 'Your session' });
      if (extended) this._SessioNotice();
    });
  }

  protected _OutOfSession(): void {
    // A way to another page closes it too, and a step back in the history would cross it.
    if (!this._router.currentNavigation()) void this.appSession().Close();
  }
}
