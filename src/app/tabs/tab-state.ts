import { computed, effect, inject, Service, signal } from '@angular/core';
import { NavigationCancel, NavigationCancellationCode, Router } from '@angular/router';
import { events } from '../../shared/core/events';
import { type MenuRow, menuRows } from '../../shared/core/menu';
import { navigateTo } from '../../shared/core/navigate';
import { getSignOn, hasSession } from '../../shared/session/user-session';

/** What all tab bars have in common: the current page, and the number of new alerts. */
@Service()
export class TabState {
  private readonly _router = inject(Router);

  readonly rows = signal<readonly MenuRow[]>([]);
  /** The current path with its query, without a "/" in front. */
  readonly active_page = signal(this._Here());
  readonly alerts_nr = computed(() => getSignOn()?.alertsUnread ?? 0);
  /** True for a moment after the number has changed. */
  readonly update_alerts = signal(false);

  constructor() {
    // Visitors see no tabs, so their many icons aren't loaded for them.
    const loading = effect(() => {
      if (!hasSession()) return;
      loading.destroy();
      void menuRows().then((rows) => this.rows.set(rows));
    });
    events.subscribe('$page:vlm:pageload', () => this.active_page.set(this._Here()));
    events.subscribe('$page:navigate:error', () => this.active_page.set(this._Here()));
    this._router.events.subscribe((event) => {
      // The member is asked whether to leave the page.
      if (event instanceof NavigationCancel && event.code === NavigationCancellationCode.GuardRejected)
        this.active_page.set(this._Here());
    });
    events.subscribe('$page:vlm:tabs:locchange', (area) => this.active_page.set(area));

    let timer: ReturnType<typeof setTimeout>;
    let shown = this.alerts_nr();
    events.subscribe('$app:alerts', (unread) => {
      if ((unread ?? 0) === shown) return;
      shown = unread ?? 0;
      this.update_alerts.set(true);
      clearTimeout(timer);
      timer = setTimeout(() => this.update_alerts.set(false), 800);
    });
  }

  /** Opens a tab's page. The tab is marked at once, because its page may take a while. */
  Open(route: string): void {
    this.active_page.set(route);
    navigateTo(`/${route}`);
  }

  private _Here(): string {
    return this._router.url.replace(/^\/(home\/)?|#.*/g, '');
  }
}
