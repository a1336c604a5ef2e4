import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { signOut } from '../shared/api/sign-out';
import { appState } from '../shared/core/app-state';
import { events } from '../shared/core/events';
import { addressOf, inAppPath, navigateTo } from '../shared/core/navigate';

const needsSession = ['review-login', 'answer-submit-login', 'question-submit-login', 'rate-content'];

/** Where the app goes when a session is missing, over, or needed for an action. */
@Service()
export class SessionHandlers {
  private readonly _router = inject(Router);
  private readonly _location = inject(Location);

  constructor() {
    events.subscribe('$api:invalid-session', (address) => this._SignIn(address));
    events.subscribe('$api:expired-session', () => {
      if (!this._IsAway() && !this._Here().startsWith('/homepage')) navigateTo('/homepage');
    });
    events.subscribe('$native:need-session', (needed) => this._NeedSession(needed));
    events.subscribe('$app:logout', (told_only) => void (told_only || this._LogOut()));
  }

  private _Here(): string {
    return this._location.path();
  }

  /** Whoever lets the member back in looks after the session then. */
  private _IsAway(): boolean {
    return appState.in_background() || appState.locked();
  }

  /** From there the member comes back to the page that was wanted. */
  private _SignIn(address?: string): void {
    if (this._IsAway()) return;
    const wanted = inAppPath(address) ?? this._router.currentNavigation()?.extractedUrl.toString() ?? this._Here();
    if (wanted.startsWith('/applogin')) return; // several calls found out
    const returns = wanted !== '/' && !wanted.startsWith('/join');
    const sign_in = returns
      ? addressOf`/applogin?session_expire=1&nt_redirect_to=${wanted}`
      : '/applogin?session_expire=1';
    // The page before stays in the history when it isn't the one that was wanted.
    navigateTo(sign_in, { method: wanted === this._Here() ? 'replace' : 'navigate' });
  }

  /** An action that visitors see, and only members can do: after signing in it goes on. */
  private _NeedSession({ type, redirect = '' }: { type: string; redirect?: string }): void {
    if (!needsSession.includes(type)) return;
    const query = new URLSearchParams({ login_action: type });
    for (const [name, value] of new URLSearchParams(redirect.split('?')[1])) query.set(name, value);
    if (!query.has('from')) query.set('nt_redirect_to', this._Here());
    query.set('tab', query.get('login_action') === 'rate-content' ? 'login' : 'light');
    navigateTo(`/applogin?${query}`, { method: 'replace' });
  }

  private async _LogOut(): Promise<void> {
    // Without a connection the service doesn't hear of it; here the member is signed out all the same.
    await signOut().catch(() => undefined);
    navigateTo('/applogin', { method: 'replace' });
  }
}
