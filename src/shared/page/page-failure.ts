import { Component, computed, inject, input } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { pageAbove } from '../core/address-kind';
import { IpBlocked } from '../display/ip-blocked';
import type { HttpFailure } from '../http/failure';
import { hasSession } from '../session/user-session';
import { CurrentPage } from './current-page';
import { FailureBlock } from './failure-block';
import { problemOf } from './page-problem';

/** Says why a page has no data, and offers a step that helps. */
@Component({
  selector: 'page-failure',
  imports: [FailureBlock, IpBlocked, RouterLink],
  template: `
    @let why = problem();
    <failure-block [text]="why.text" [reason]="why.reason" [can_retry]="why.help === 'retry'" [retry]="retry()">
      @if (why.help === 'unblock') {
        <ip-blocked [rayid]="why.rayid" />
      } @else if (why.help === 'elsewhere') {
        <a class="qf-button" [routerLink]="elsewhere().address">{{ elsewhere().text }}</a>
      } @else if (is_framed) {
        <button class="qf-button tonal" type="button" (click)="current.Back()">Back</button>
      }
    </failure-block>
  `,
})
export class PageFailure {
  readonly failure = input.required<HttpFailure>();
  /** The page's own message, if it has one. */
  readonly usual = input<string>();
  readonly retry = input<string>();

  /** The older application has no tab bars, which lead elsewhere on other pages. */
  protected readonly is_framed = frameElement !== null;
  protected readonly current = inject(CurrentPage);
  private readonly _router = inject(Router);
  protected readonly problem = computed(() => problemOf(this.failure(), this.usual()));
  /** Where members may find what their link promised: on the page above this one. */
  protected readonly elsewhere = computed(() => {
    const address = pageAbove(this._router.url);
    if (address !== '/') return { address, text: 'Back to Overview' };
    return { address, text: hasSession() ? 'Back to Dashboard' : 'Go to the Homepage' };
  });
}
