import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { navigateTo, pathOf } from '../core/navigate';

@Service()
export class CurrentPage {
  private readonly _router = inject(Router);
  private readonly _location = inject(Location);
  private _newest?: Promise<boolean>;

  /** Goes to the previous page; for members who came here from outside the app, to the page above. */
  Back(): void {
    if (window.navigation?.canGoBack) return this._location.back();
    const path = pathOf(this._router.url);
    navigateTo(path.slice(0, path.lastIndexOf('/')) || '/', { method: 'replace' });
  }

  /** Loads the page's data again, after a change or for "Retry". The page stays open. */
  async DataRetry(): Promise<void> {
    const under_way = this._router.currentNavigation();
    // The member is leaving; the next page asks for its data anyway.
    if (under_way && under_way.extractedUrl.toString() !== this._router.url) return;

    this._newest = this._router.navigateByUrl(this._router.url, {
      onSameUrlNavigation: 'reload',
      replaceUrl: true,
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
