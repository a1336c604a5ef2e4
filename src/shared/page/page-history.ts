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
  private _before = stored();

  /** null if the member came here from outside the app. */
  before(): string | null {
    return this._before;
  }

  constructor() {
    this._router.events.subscribe((event) => {
      if (!(event instanceof NavigationEnd)) return;
      const { trigger, extras } = this._router.currentNavigation() ?? {};
      const address = event.urlAfterRedirects;
      if (trigger === 'popstate') this._before = stored();
      // The router replaces the entry if the address stays the same.
      else if (this._here && !extras?.replaceUrl && address !== this._here) this._before = this._here;
      this._here = address;
      if (this._before !== stored()) history.replaceState({ ...history.state, before: this._before }, '');
    });
  }
}

const stored = (): string | null => (history.state as { before?: string } | null)?.before ?? null;
