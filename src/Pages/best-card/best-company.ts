/*
 * Renders a bank or an app as a header with its rating, a list of tags, the content that the
 * parent projects, and at most one button. Another company gets a link to its website in a new
 * tab. For our own product the button depends on the session: it appears on the "basic" plan, and
 * leads members to the plans and others to the sign-up page.
 */
import { Component, computed, input } from '@angular/core';
import type { BestOfProduct } from '../../../contract/best-of.ts';
import { ProductLogo } from '../../shared/compare/product-logo';
import { addressKind } from '../../shared/core/address-kind';
import { ownPlanKey } from '../../shared/plans/plan-names';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { ngRating } from '../../shared/reviews/rating-box';
import { AdPixelViewDirective } from '../../shared/pixels/ad-pixel-view';
import { getSignOn, hasSession } from '../../shared/session/user-session';

/** A bank or an app among the picks. It has no terms to show, and its button leads to its own site. */
@Component({
  selector: '[best-company]',
  imports: [AdPixelViewDirective, ngRating, ProductLogo, TouchGestures],
  template: `
    @let company = card().company!;
    <header>
      <product-logo [name]="card().NAME" />
      <div>
        <p class="name" role="heading" aria-level="3">
          @if (profile(); as address) {
            <a zing-url [href]="address">{{ card().NAME }}</a>
          } @else {
            {{ card().NAME }}
          }
        </p>
        <rating-box
          [rating]="company.rating"
          [reviews]="company.reviews"
          [reviews-link]="profile() ? profile() + '#reviews' : ''"
          [show-hover]="false"
          [show-user-text]="true"
          [aggregate-rating]="false"
        />
      </div>
    </header>
    @if (card().tags?.length) {
      <ul aria-label="Good to know">
        @for (tag of card().tags; track tag) {
          <li class="qf-tag">{{ tag }}</li>
        }
      </ul>
    }
    <ng-content />
    @if (!company.is_own) {
      <a
        class="qf-button tonal"
        target="_blank"
        zing-url
        [href]="company.website"
        [attr.aria-label]="'Visit Site: ' + card().NAME"
        >Visit Site</a
      >
    } @else if (plan() === 'basic') {
      <a
        class="qf-button tonal"
        ad-pixel
        ad-pixel-click
        ad-type="upgrade"
        adview-section="signup-button"
        zing-url
        [href]="is_member() ? company.website : '/join/email'"
        >{{ is_member() ? 'See Plans' : 'Sign Up' }}</a
      >
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 16px;
    }
    header {
      display: flex;
      gap: 12px;
    }
    p,
    ul {
      margin: 0;
    }
    .name {
      font-size: 1.0625rem;
      font-weight: 640;
      line-height: 1.3;
    }
    .name a {
      color: inherit;
      text-decoration: none;
    }
    ul {
      display: flex;
      flex-wrap: wrap;
      gap: 6px;
      padding: 0;
      list-style: none;
    }
    .qf-button {
      min-height: var(--qf-touch);
    }
  `,
  host: { '[attr.aria-label]': 'card().NAME' },
})
export class BestCompany {
  /**
   * The product must have its `company` filled in. The template asserts that with `!`, which
   * checks nothing at run time, so a product without one fails when the rating is read.
   */
  readonly card = input.required<BestOfProduct>();

  /**
   * The address serves twice: as the link on the name and, with "#reviews" added, as the link on
   * the rating. When it is null, the name is plain text and the reviews link is empty.
   */
  protected readonly profile = computed(() => {
    const address = `/profile/${this.card().company?.slug}`;
    // The slug is tested by itself because a missing one would turn into the text
    // "/profile/undefined" above.
    return this.card().company?.slug && addressKind(address) === 'page' ? address : null;
  });
  protected readonly is_member = computed(() => hasSession());
  /**
   * With any key other than "basic", our own product has no button at all.
   */
  protected readonly plan = computed(() => ownPlanKey(getSignOn()));
}
