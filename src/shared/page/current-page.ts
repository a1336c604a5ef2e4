import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { navigateTo, pathOf } from '../core/navigate';

@Service()
export class CurrentPage {
  private readonly _router = inject(Router);
  private readonly _location = inject(Location);
  private _newest?: Promise<boolean>;

  /** The page before; for who came here from outside, the one above. */
  Back(): void {
    if (window.navigation?.canGoBack) return this._location.back();
    const path = pathOf(this._router.url);
    navigateTo(path.slice(0, path.lastIndexOf('/')) || '/', { method: 'replace' });
  }

  /** After a change, and for "Retry": the page stays and gets the new data. */
  async DataRetry(): Promise<void> {
    const under_way = this._router.currentNavigation();
    // The member is leaving; the next page asks for its data anyway.
    if (under_way && under_way.extractedUrl.toString() !== this._router.url) return;

    this._newest = this._router.navigateByUrl(this._router.url, {
      onSameUrlNavigation: 'reload',
      replaceUrl: true,
      state: history.state, // an open overlay has its mark there
    });
    // A newer run cancels this one and brings the data for both.
    let run;
    do {
      run = this._newest;
      await run;
    } while (run !== this._newest);
  }
}
