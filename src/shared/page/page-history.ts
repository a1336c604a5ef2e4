import { inject, Service } from '@angular/core';
import { NavigationEnd, ResolveEnd, Router } from '@angular/router';
import { inAppPath } from '../core/navigate';
import { uniqid } from '../util/uniqid';

/**
 * Knows which page of the app comes before the current one in the tab's history. Older iPhones can't tell. Every entry
 * of the history stores the address of the one before, so this survives a reload and any number of steps back and
 * forth.
 */
@Service()
export class PageHistory {
  private readonly _router = inject(Router);
  private _here = '';
  private _before = pageBefore() ?? pageLeft();

  /** null if the member came here from outside the app. */
  before(): string | null {
    return this._before;
  }

  constructor() {
    this._router.events.subscribe((event) => {
      const { trigger, extras } = this._router.currentNavigation() ?? {};
      if (event instanceof ResolveEnd && extras && trigger !== 'popstate') {
        // The router replaces the entry if the address stays the same.
        const is_new = this._here && !extras.replaceUrl && event.urlAfterRedirects !== this._here;
        const before = is_new ? this._here : this._before;
        // The router writes this together with the address. A second write would delay the page.
        extras.state = { ...extras.state, before, entry: (!is_new && entryName()) || uniqid() };
      }
      if (!(event instanceof NavigationEnd)) return;
      this._here = event.urlAfterRedirects;
      this._before = pageBefore();
    });
  }
}

/** The name of the current entry. The router's numbers begin anew when the app is loaded again. */
export const entryName = (): string => (history.state as { entry?: string } | null)?.entry ?? '';

/** What the current entry says. The older application's frame has no history of its own, and reads the app's. */
export const pageBefore = (): string | null => (parent.history.state as { before?: string } | null)?.before ?? null;

/** The page from which a link has loaded the app anew in the same tab, such as "Upgrade" on the website. */
const pageLeft = (): string | null =>
  parent.history.state === null && parent.history.length > 1 ? inAppPath(parent.document.referrer) : null;
