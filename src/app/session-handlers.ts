import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { signOut } from '../shared/api/sign-out';
import { appState } from '../shared/core/app-state';
import { events } from '../shared/core/events';
import { addressOf, inAppPath, navigateTo } from '../shared/core/navigate';
import { isNativeApp } from '../shared/util/platform';

/** Whether a member whose session has ended signs in at this address. */
export const isSignIn = (address: string): boolean => /^\/(applogin|homepage\?session_expire=1)/.test(address);

/**
 * Decides where the app goes when a session is missing, has ended, or is needed for an action. Meanwhile, `PageReuse` keeps
 * the page with its dialogs and all that was typed, until the same member has signed in again.
 */
@Service()
export class SessionHandlers {
  private readonly _router = inject(Router);
  private readonly _location = inject(Location);

  constructor() {
    events.subscribe('$api:invalid-session', (address) => this._SignIn(address));
    events.subscribe('$api:expired-session', () => {
      const here = this._Here();
      if (!this._IsAway() && !here.startsWith('/homepage'))
        navigateTo(addressOf`/homepage?session_expire=1&nt_redirect_to=${here}`);
    });
    events.subscribe('$native:need-session', async (needed) => {
      (await import('./need-session')).needSession(needed, this._Here());
    });
    events.subscribe('$app:logout', (handled_elsewhere) => {
      if (handled_elsewhere) return;
      // Without a connection the service isn't told, but the member is signed out on this device anyway.
      signOut().catch(() => undefined);
      navigateTo('/applogin', { method: 'replace' });
    });
  }

  private _Here(): string {
    return this._location.path();
  }

  /** While the app is away or locked, the lock screen takes care of the session. */
  private _IsAway(): boolean {
    return appState.in_background() || appState.locked();
  }

  /** Leads to the sign-in, and from there back to the page that the member wanted. */
  private _SignIn(address?: string): void {
    if (this._IsAway()) return;
    const here = this._Here();
    const wanted = inAppPath(address) ?? this._router.currentNavigation()?.extractedUrl.toString() ?? here;
    if (isSignIn(wanted)) return; // Several calls may report the same missing session.
    const returns = wanted !== '/' && !wanted.startsWith('/join');
    const sign_in = `/applogin?session_expire=1${returns ? addressOf`&nt_redirect_to=${wanted}` : ''}`;
    // If the member wanted another page, the current one stays in the history, unless it is a sign-in itself. On a phone,
    // the homepage is one, too.
    const replaces = wanted === here || isSignIn(here) || (here === '/homepage' && isNativeApp());
    navigateTo(sign_in, { method: replaces ? 'replace' : 'navigate' });
  }
}
