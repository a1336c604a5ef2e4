import {
  type ActivatedRouteSnapshot,
  BaseRouteReuseStrategy,
  destroyDetachedRouteHandle,
  type DetachedRouteHandle,
} from '@angular/router';
import { onForget } from '../shared/core/forget';
import { pathOf } from '../shared/core/navigate';

const addressOf = ({ pathFromRoot }: ActivatedRouteSnapshot): string =>
  `/${pathFromRoot.flatMap(({ url }) => url.map(String)).join('/')}`;

/**
 * A page reads its data once, so another record is another page. It stays when only query or fragment change, but for a
 * new `ts`, which asks for a new page. One route can serve many addresses with one page: `data: { onePage: true }`.
 *
 * A page whose session ended is set aside as it is, with all that was typed, until the same member comes back to it.
 */
export class PageReuse extends BaseRouteReuseStrategy {
  private _leaving = '';
  private _kept: { address: string; handle: DetachedRouteHandle } | null = null;

  constructor() {
    super();
    onForget(() => this._Drop());
  }

  /** The page at this address isn't closed when it is left next. */
  KeepNext(address: string): void {
    this._leaving = pathOf(address);
  }

  override shouldReuseRoute(future: ActivatedRouteSnapshot, current: ActivatedRouteSnapshot): boolean {
    if (future.routeConfig !== current.routeConfig) return false;
    if (!future.routeConfig || future.routeConfig.data?.['onePage']) return true;
    const renewed = future.queryParams['ts'] && future.queryParams['ts'] !== current.queryParams['ts'];
    return !renewed && future.url.join('/') === current.url.join('/');
  }

  override shouldDetach(route: ActivatedRouteSnapshot): boolean {
    return this._leaving === addressOf(route);
  }

  override store(route: ActivatedRouteSnapshot, handle: DetachedRouteHandle | null): void {
    this._leaving = '';
    // null: the page is being shown again, and is the router's from here on.
    if (handle) this._Drop();
    this._kept = handle && { address: addressOf(route), handle };
  }

  override shouldAttach(route: ActivatedRouteSnapshot): boolean {
    return Boolean(route.component) && this._kept?.address === addressOf(route);
  }

  override retrieve(route: ActivatedRouteSnapshot): DetachedRouteHandle | null {
    return this.shouldAttach(route) ? (this._kept?.handle ?? null) : null;
  }

  private _Drop(): void {
    if (this._kept) destroyDetachedRouteHandle(this._kept.handle);
    this._kept = null;
  }
}
