import { Component, computed, effect, inject, input, signal, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { pageAt } from '../../../shared/core/address-kind';
import { events } from '../../../shared/core/events';
import { AppContainer, ngModalDialog } from '../../../shared/overlay/modal-dialog';
import { PageBars } from '../../../shared/page/page-bars';
import { hasSession } from '../../../shared/session/user-session';
import { OlderFrame } from '../old-velmora-page/older-frame';
import { hasLeftSide } from './areas';
import { LeftSide } from './left-side';
import { PullToRefresh } from './pull-to-refresh';
import { SessionExtend } from './session-extend';

const wide = matchMedia('(width >= 1640px)');

/** Everything around the page: the menu bars, pull to refresh, and the warning before the session ends. */
@Component({
  selector: 'velmora-app',
  imports: [LeftSide, ngModalDialog, OlderFrame, PullToRefresh],
  template: `
    <pull-to-refresh />
    @if (is_wide() && show_left_nav()) {
      <left-side />
    }
    <older-frame />
    <modal-dialog #session />
  `,
})
export class VelmoraAppComponent {
  /** The routes in the top bar. */
  readonly _tabsRoutes = input<readonly string[]>([]);

  readonly appSession = viewChild.required<ngModalDialog>('session');

  private readonly _router = inject(Router);
  private readonly _address = signal(this._router.url);
  private readonly _path = computed(() => this._address().replace(/^\/|[?#].*$/g, ''));

  private readonly _bars = inject(PageBars);

  private readonly _is_main = computed(() => pageAt(this._address())?.kind === 'main');
  private readonly _has_tab = computed(
    () => this._is_main() && this._tabsRoutes().some((route) => `${this._path()}/`.startsWith(`${route}/`)),
  );
  /** Without a session, there are no pages to link to. */
  private readonly _with_bars = computed(() => hasSession() && !this._bars.full_screen());

  readonly show_tabs = computed(() => this._with_bars() && (this._bars.tabs() ?? this._has_tab()));
  readonly show_mob_tabs = computed(
    () => this._with_bars() && (this._bars.mobnav() ?? this._bars.tabs() ?? this._is_main()),
  );
  /** Only then there is room for a menu beside the page. */
  protected readonly is_wide = signal(wide.matches);
  readonly show_left_nav = computed(() => this._with_bars() && (this._bars.leftnav() ?? hasLeftSide(this._address())));

  constructor() {
    wide.addEventListener('change', ({ matches }) => this.is_wide.set(matches));
    events.subscribe('$page:vlm:pageload', ({ url }) => this._address.set(url));
    this._FollowHeader();

    this._SessioNotice();
    events.subscribe('$login:success', () => this._SessioNotice());
    events.subscribe('$api:extended-session', () => void this.appSession().Close(true));
    events.subscribe('$api:expired-session', () => this._OutOfSession());
    events.subscribe('$app:logout', () => this._OutOfSession());
  }

  /**
   * Pages have their own header. This hides it on request, and emits its position for pages that align something with
   * it.
   */
  private _FollowHeader(): void {
    const scroller = AppContainer();
    let emitted = 0;
    const report = (): void => {
      const position = -(scroller?.scrollTop ?? 0);
      if (position !== emitted) events.emit('header:position-change', (emitted = position));
    };
    scroller?.addEventListener('scroll', report, { passive: true });
    effect(() => void scroller?.classList.toggle('without-head', this._bars.header() === false));
  }

  private _notice?: { unsubscribe(): void };

  /** Shows the warning once. If the member just closes it, it doesn't appear again. */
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
    // Navigation also closes the dialog. Closing it here at the same time would go back in the history and interfere.
    if (!this._router.currentNavigation()) void this.appSession().Close();
  }
}
