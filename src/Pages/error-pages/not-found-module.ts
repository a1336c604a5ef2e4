/*
 * Tells the visitor that the address leads nowhere and offers one way out. The link goes to the
 * same address for everyone, and only its label depends on the session. It needs no data, so its
 * route has no guard, and the base class takes care of the tab bars.
 */
import { Component } from '@angular/core';
import type { Routes } from '@angular/router';
import { pageParts } from '../../shared/forms/page-parts';
import { hasSession } from '../../shared/session/user-session';
import { ErrorPageComp } from './error-page';

@Component({
  selector: 'not-found-page',
  imports: [pageParts],
  template: `
    <header class="qf-head"><h1>Page not found</h1></header>
    <div class="qf-main narrow">
      <section class="qf-card qf-state">
        <qf-plume kind="broken" />
        <h2>We're sorry, the requested page does not exist.</h2>
        <p>The link may be old, or incomplete.</p>
        <a class="qf-button" routerLink="/">{{ is_member ? 'Back to Dashboard' : 'Go to the Homepage' }}</a>
      </section>
    </div>
  `,
  styles: `
    a {
      margin-top: 14px;
    }
  `,
})
export class NotFoundPage extends ErrorPageComp {
  protected readonly is_member = hasSession();
}

export const RoutePageModule: Routes = [{ path: '', component: NotFoundPage }];
