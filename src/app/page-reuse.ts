import {
  type ActivatedRouteSnapshot,
  BaseRouteReuseStrategy,
  destroyDetachedRouteHandle,
  type DetachedRouteHandle,
} from '@angular/router';
import { appState } from '../shared/core/app-state';
import { onForget } from '../shared/core/forget';
import { pathOf } from '../shared/core/navigate';
import { isCovered } from '../shared/overlay/modal-dialog';
import { shownAccount } from '../shared/session/api-session';
import { hasSession } from '../shared/session/user-session';
import { afterPaint } from '../shared/util/when-quiet';
import { isSignIn } from './session-handlers';

const addressOf = ({ pathFromRoot }: ActivatedRouteSnapshot): string =>
  `/${pathFromRoot.flatMap(({ url }) => url.map(String)).join('/')}`;

/**
 * Decides when the router keeps a page. A page reads its data once, so another record needs a new page. It stays when
 * only the query or the fragment changes, unless there is a new `ts`, which asks for a new page. A route with `data: {
 * onePage: true }` shows the same page at many addresses.
 */
export class PageReuse extends BaseRouteReuseStrategy {
  private _leaving = '';
  /** With the account that it shows. */
  private _kept: { address: string; handle: DetachedRouteHandle; account: string | null } | null = null;

  constructor() {
    super();
    onForget(() => this._Drop());
  }

  /** Sets the page at this address aside when the member leaves it next without a session, instead of closing it. */
  KeepNext(address: string): void {
    if (!isSignIn(address)) this._leaving = address;
  }

  override shouldReuseRoute(future: ActivatedRouteSnapshot, current: ActivatedRouteSnapshot): boolean {
    if (future.routeConfig !== current.routeConfig) return false;
    if (!future.routeConfig || future.routeConfig.data?.['onePage']) return true;
    const renewed = future.queryParams['ts'] && future.queryParams['ts'] !== current.queryParams['ts'];
    return !renewed && future.url.join('/') === current.url.join('/');
  }

  private _IsKept(route: ActivatedRouteSnapshot): boolean {
    return !hasSession() && pathOf(this._leaving) === addressOf(route);
  }

  /**
   * A detached page disappears at once. Taking it apart would delay the next page, so pages that only show something
   * are destroyed after that one was painted. So what they change outside themselves must not depend on the order. A page
   * with an open overlay is destroyed right away, because that closes it.
   */
  override shouldDetach(route: ActivatedRouteSnapshot): boolean {
    return this._IsKept(route) || (Boolean(route.data['shouldRefresh']) && !isCovered());
  }

  override store(route: ActivatedRouteSnapshot, handle: DetachedRouteHandle | null): void {
    if (handle && !this._IsKept(route)) {
      void afterPaint().then(() => destroyDetachedRouteHandle(handle));
      return;
    }
    // null means that the page is shown again. From then on the router owns it.
    if (handle) this._Drop();
    this._kept = handle && { address: addressOf(route), handle, account: shownAccount() };
    appState.set_aside.set(handle ? this._leaving : '');
    this._leaving = '';
  }

  override shouldAttach(route: ActivatedRouteSnapshot): boolean {
    return (
      Boolean(route.component) && this._kept?.address === addressOf(route) && this._kept.account === shownAccount()
    );
  }

  override retrieve(route: ActivatedRouteSnapshot): DetachedRouteHandle | null {
    return this.shouldAttach(route) ? (this._kept?.handle ?? null) : null;
  }

  private _Drop(): void {
    if (this._kept) destroyDetachedRouteHandle(this._kept.handle);
    this._kept = null;
    appState.set_aside.set('');
  }
}
