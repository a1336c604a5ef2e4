import { Location } from '@angular/common';
import { computed, inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Subject } from 'rxjs';
import { pageAbove } from '../core/address-kind';
import { navigateTo, pathOf } from '../core/navigate';
import { PageHistory } from './page-history';

/** Marks a navigation that reloads the page's data. If that fails, the page keeps its old data, and `failed` is set. */
export interface Renewal {
  failed: boolean;
}

/** A page that only loads its data again keeps the mark of its dialogs in the history. */
export const keepsDialogs = (router: Router): boolean => Boolean(router.currentNavigation()?.extras.state?.['back']);

@Service()
export class CurrentPage {
  private readonly _router = inject(Router);
  private readonly _location = inject(Location);
  private readonly _history = inject(PageHistory);
  private _newest?: Promise<boolean>;

  /** Emits when the page has new data after `Renew`, for parts of it that load their own. */
  readonly renewed = new Subject<void>();

  /**
   * Whether the member is on the way to another page. The router resets this however the navigation ends. While the
   * page stays the same, there is nothing to wait for.
   */
  readonly leaving = computed(() => {
    const navigation = this._router.currentNavigation();
    return navigation !== null && pathOf(navigation.extractedUrl.toString()) !== pathOf(this._router.url);
  });

  /** Whether another address is being opened, even if it belongs to the same page. */
  isGoingOn(): boolean {
    const navigation = this._router.currentNavigation();
    return navigation !== null && navigation.extractedUrl.toString() !== this._router.url;
  }

  /** Goes to the previous page; for members who came here from outside the app, to `above`. */
  Back(above = pageAbove(this._router.url)): void {
    if (this.canGoBack()) this._location.back();
    else navigateTo(above, { method: 'replace' });
  }

  /** Whether the member came here from another page of the app. */
  canGoBack(): boolean {
    return this._history.before() !== null || Boolean(window.navigation?.canGoBack);
  }

  /** Goes to the page at this address: back in the history if it is the previous one. */
  BackTo(address: string): void {
    if (pathOf(this._history.before() ?? '') === pathOf(address)) this._location.back();
    else navigateTo(address, { method: 'replace' });
  }

  /**
   * Like `DataRetry`, but the page keeps its old data if the service can't be reached. Returns whether the data is new.
   */
  async Renew(): Promise<boolean> {
    const renewal: Renewal = { failed: false };
    await this.DataRetry(renewal);
    if (!renewal.failed) this.renewed.next();
    return !renewal.failed;
  }

  /**
   * To be called after a change that the page already shows. If the page's data is on its way, it is requested anew,
   * because it may be older than the change.
   */
  RenewIfLoading(): void {
    const under_way = this._router.currentNavigation();
    if (under_way) void this.DataRetry(under_way.extras.info as Renewal | undefined);
  }

  /** Loads the page's data again, after a change or for "Retry". The page stays open. */
  async DataRetry(info?: Renewal): Promise<void> {
    // The member is leaving; the next page asks for its data anyway.
    if (this.isGoingOn()) return;

    this._newest = this._router.navigateByUrl(this._router.url, {
      onSameUrlNavigation: 'reload',
      replaceUrl: true,
      info,
      state: history.state, // keeps the mark of an open overlay
    });
    // If another call starts meanwhile, the router cancels this navigation. The newer one then brings the data for
    // both.
    let run;
    do {
      run = this._newest;
      await run;
    } while (run !== this._newest);
  }
}
