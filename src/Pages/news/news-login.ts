/*
 * Shows visitors a banner with links to log in or sign up. For members the template renders no
 * element or text, so `:host:empty` matches and the host takes no room in the page's layout.
 */
import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { pageParts } from '../../shared/forms/page-parts';
import { hasSession } from '../../shared/session/user-session';

/** Asks visitors to sign in. Signed-in members don't see it. */
@Component({
  selector: 'news-login',
  imports: [pageParts],
  template: `
    @if (!is_logged_in) {
      <div class="qf-banner">
        <span>Members choose what they read.</span>
        <a class="qf-link" routerLink="/join/login" [queryParams]="{ nt_redirect_to: here }">Login</a>
        <a class="qf-link" routerLink="/join">Sign Up</a>
      </div>
    }
  `,
  styles: `
    :host:empty {
      display: none;
    }
    span {
      flex: 1;
    }
    a {
      margin-left: var(--qf-2);
      white-space: nowrap;
    }
  `,
})
export class NewsLogin {
  /**
   * Read once on creation, so a later login doesn't remove a banner that is already there.
   */
  protected readonly is_logged_in = hasSession();
  /**
   * Goes along to the login page as `nt_redirect_to`.
   */
  protected readonly here = inject(Router).url;
}
