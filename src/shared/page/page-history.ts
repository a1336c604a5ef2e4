import { inject, Service } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';

/**
 * Knows which page of the app comes before the current one in the tab's history. Older iPhones can't tell. Every entry
 * of the history stores the address of the one before, so this survives a reload and any number of steps back and
 * forth.
 */
@Service()
export class PageHistory {
  private readonly _router = inject(Router);
  private _here = '';
  private _before = pageBefore();

  /** null if the member came here from outside the app. */
  before(): string | null {
    return this._before;
  }

  constructor() {
    this._router.events.subscribe((event) => {
      if (!(event instanceof NavigationEnd)) return;
      const { trigger, extras } = this._router.currentNavigation() ?? {};
      const address = event.urlAfterRedirects;
      if (trigger === 'popstate') this._before = pageBefore();
      // The router replaces the entry if the address stays the same.
      else if (this._here && !extras?.replaceUrl && address !== this._here) this._before = this._here;
      this._here = address;
      if (this._before !== pageBefore()) history.replaceState({ ...history.state, before: this._before }, '');
    });
  }
}

/** What the current entry says. The older application's frame has no history of its own, and reads the app's. */
export const pageBefore = (): string | null => (parent.history.state as { before?: string } | null)?.before ?? null;
