import { inject, Service } from '@angular/core';
import { type ActivatedRoute, NavigationEnd, NavigationError, Router, RouteReuseStrategy } from '@angular/router';
import { closePast, steppingBack } from '../native/back';
import { baseUrl } from '../shared/core/addresses';
import { addressKind } from '../shared/core/address-kind';
import { events, type NavigateRequest } from '../shared/core/events';
import { pathOf } from '../shared/core/navigate';
import { CurrentPage } from '../shared/page/current-page';
import { shownAccount } from '../shared/session/api-session';
import { hasSession } from '../shared/session/user-session';
import { decoded } from '../shared/util/query-text';
import { isMissingCode, isOutOfDate } from './missing-code';
import type { PageReuse } from './page-reuse';

/** Opens what `navigateTo` asks for. Links in texts and `window.open` end up here, too. */
@Service()
export class Navigation {
  private readonly _router = inject(Router);
  private readonly _reuse = inject(RouteReuseStrategy) as PageReuse;
  private _page?: ActivatedRoute;

  /** Whether another page is on its way. */
  readonly loading = inject(CurrentPage).leaving;

  constructor() {
    events.subscribe('$page:navigate', (request) => void this._Go(request));
    events.subscribe('$page:reload', (options) => void this._Reload(options));
    // The member leaves this page to sign in. What they typed must still be there when they come back.
    for (const ended of ['$api:invalid-session', '$api:expired-session'] as const)
      events.subscribe(ended, () => this._reuse.KeepNext(this._router.url));
    this._router.events.subscribe((event) => {
      if (event instanceof NavigationEnd) {
        const before = this._page;
        this._page = pageOf(this._router.routerState.root);
        closePast(this._page === before && this._router.currentNavigation()?.extras.replaceUrl);
        events.emit('$page:vlm:pageload', { url: event.urlAfterRedirects });
      }
      if (event instanceof NavigationError) void this._Fail(event);
    });
  }

  private async _Go({ url, method, state, own }: NavigateRequest): Promise<void> {
    const address = withSlash(decoded(url));
    if (own && shownAccount()) {
      const is_open = address === this._router.url;
      const { switchTo } = await import('../Pages/settings/shares');
      await switchTo(null, address);
      // The page still shows the shared account.
      if (is_open && !shownAccount()) await this._Reload({ manual: true });
      return;
    }
    if (address === this._router.url) {
      // The member is on the way to another page, and has changed their mind.
      if (this.loading()) await this._router.navigateByUrl(address);
      return;
    }
    if (addressKind(address) === 'service') return void window.open(baseUrl() + address, '_blank');
    if (steppingBack) await steppingBack;
    // After signing in, the back button must not lead to the form again.
    const leaves_sign_in = hasSession() && pathOf(this._router.url) === '/applogin';
    await this._router
      .navigateByUrl(address, {
        replaceUrl: method === 'replace' || leaves_sign_in,
        state,
        onSameUrlNavigation: 'reload',
      })
      .catch((error: unknown) => console.error('Navigation error: ', error));
  }

  /** After a release, a page that wasn't loaded before has to come with the new version of the app. */
  private async _Fail({ url, error }: NavigationError): Promise<void> {
    if (this._router.navigated && isMissingCode(error) && (await isOutOfDate())) location.assign(url);
    else events.emit('$page:navigate:error');
  }

  /**
   * Loads the page at the same address again, if the page allows it or the member asked for it. The query stays, and
   * with it the filters.
   */
  private async _Reload({ keepdata, manual }: { keepdata?: boolean; manual?: boolean } = {}): Promise<void> {
    if (!keepdata) events.emit('$page:dataclear');
    const page = this._router.routerState.snapshot.root.firstChild;
    if (!manual && !page?.data['shouldRefresh']) return;
    await this._router.navigate([], {
      queryParams: { ts: Date.now(), ...(manual && { rfs: 'true' }) },
      queryParamsHandling: 'merge',
      preserveFragment: true,
      replaceUrl: true,
    });
  }
}

/** The router has the same route as before if the page stays open. */
const pageOf = (route: ActivatedRoute): ActivatedRoute => (route.firstChild ? pageOf(route.firstChild) : route);

/** The address from the root, without a "/" at the end of its path. */
function withSlash(address: string): string {
  const [path = '', rest = ''] = address.split(/(?=[?#])(.*)/s);
  return `/${path.replace(/^\/|\/$/g, '')}${rest}`;
}
