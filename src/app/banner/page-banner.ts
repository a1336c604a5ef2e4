import { Component, computed } from '@angular/core';
import { getSignOn } from '../../shared/session/user-session';
import { OwnerBanner } from './owner-banner';
import { TopBanner } from './top-banner';

/** What is shown above every page: whose account it is, or what the service has to ask members on their own account. */
@Component({
  selector: 'page-banner',
  imports: [OwnerBanner, TopBanner],
  template: `
    @if (is_shared()) {
      <owner-banner />
    } @else {
      <top-banner />
    }
  `,
})
export class PageBanner {
  protected readonly is_shared = computed(() => Boolean(getSignOn()?.authUser));
}
