/*
 * Shows that the address is blocked, and checks again each time the app returns to the foreground.
 * The guard takes the id of the refused request from the query, and the page passes it to the
 * shared component that displays it. If the check no longer meets a 403, the page gives way to the
 * start page.
 */
import { Component, DestroyRef, inject } from '@angular/core';
import { events } from '../../shared/core/events';
import { navigateTo } from '../../shared/core/navigate';
import { IpBlocked } from '../../shared/display/ip-blocked';
import { pageParts } from '../../shared/forms/page-parts';
import { blockedText, HttpFailure } from '../../shared/http/failure';
import { clearQFID, ensureVisit } from '../../shared/http/http-module';
import { type Address, pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { hasSession } from '../../shared/session/user-session';
import { ErrorPageComp } from './error-page';

interface Block {
  /** The id of the request that was refused, if one led here. */
  rayid?: string;
}

class BlockGuard extends RouteGuard<Block> {
  override readonly access = 'any';

  /**
   * Without ray_id in the address the id is undefined, and the page opens all the same.
   */
  onEnter({ query }: Address): Promise<Block> {
    return Promise.resolve({ rayid: query['ray_id'] as string | undefined });
  }
}

/** Says that the service has blocked this IP address. The page closes once the block has ended. */
@Component({
  selector: 'ip-blocked-page',
  imports: [IpBlocked, pageParts],
  template: `
    <header class="qf-head"><h1>Blocked</h1></header>
    <div class="qf-main">
      <section class="qf-card qf-state">
        <qf-plume kind="broken" />
        <h2>{{ text }}</h2>
        <ip-blocked [rayid]="data().rayid" />
        @if (is_member) {
          <button class="qf-button quiet" type="button" (click)="LogOut()">Log Out</button>
        }
      </section>
    </div>
  `,
})
export class IpBlockedPage extends ErrorPageComp<Block> {
  protected readonly text = blockedText;
  /**
   * Read once when the page is created. Without a session there is no button to log out.
   */
  protected readonly is_member = hasSession();

  constructor() {
    super();
    const back = events.subscribe('$native:inforeground', () => void this._Check());
    // Without this, the check would go on after the page has closed and could send the member away
    // from another page.
    inject(DestroyRef).onDestroy(() => back.unsubscribe());
  }

  protected LogOut(): void {
    events.emit('$app:logout', false);
  }

  /** The member may have written to our support meanwhile. */
  private async _Check(): Promise<void> {
    clearQFID();
    // Both outcomes become a boolean, so the promise doesn't reject. Only a 403 counts as still
    // blocked.
    const is_blocked = await ensureVisit().then(
      () => false,
      (failure: unknown) => failure instanceof HttpFailure && failure.status === 403,
    );
    // Replaces the history entry, so that going back doesn't return to this page.
    if (!is_blocked) navigateTo('/', { method: 'replace' });
  }
}

export const RoutePageModule = pageRoutes(IpBlockedPage, BlockGuard);
