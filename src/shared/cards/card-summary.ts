/*
 * Shows the head of an offer, and finds the address of a card's page for this and other
 * components. The head adds the view id of the surrounding offer to that address, then uses it for
 * the name and, with "#reviews" appended, for the rating box.
 */
import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { addressKind } from '../core/address-kind';
import { inAppPath } from '../core/navigate';
import { TouchGestures } from '../directives/touch-gestures';
import { ngRating } from '../reviews/rating-box';
import { AdPixelViewDirective } from '../pixels/ad-pixel-view';
import { CardArt } from './card-art';
import type { CreditCard } from './credit-card';

/** The address of the card's own page, if it has one. The page learns which view of the offer led to it. */
export function detailsPage(card: CreditCard, viewId?: string): string | null {
  // `viewId` follows the spread, so it replaces one among the card's own values, even when it is
  // undefined.
  const address = card.getDetailsPage(undefined, { ...card.data._detailsUTM, viewId });
  // The in-app path serves only for the check; callers receive the address as the card gave it.
  return addressKind(inAppPath(address) ?? '') === 'none' ? null : address;
}

/** The top of an offer: the card's picture, its name and its ratings. */
@Component({
  selector: 'card-summary',
  imports: [CardArt, ngRating, TouchGestures],
  template: `
    <card-art [card]="card()" />
    <div>
      <p class="name" role="heading" [attr.aria-level]="heading_level()">
        @if (details() && !noclick()) {
          <a zing-url [href]="details()" [attr.aria-label]="card().getNameVO()">{{ card().getNameVO() }}</a>
        } @else {
          {{ card().getNameVO() }}
        }
      </p>
      <p class="qf-support qf-muted">{{ card().getIssuer() }}</p>
      <rating-box
        [id]="card().pid"
        [rating]="card().getRating()"
        [reviews]="card().getVotes()"
        [reviews-link]="details() ? details() + '#reviews' : ''"
        [show-hover]="false"
        [aggregate-rating]="false"
      />
    </div>
  `,
  styleUrl: 'card-summary.scss',
})
export class CardSummary {
  readonly card = input.required<CreditCard>();
  /**
   * Turns the name into plain text, but the rating box keeps its link to the reviews.
   */
  readonly noclick = input(false, { transform: booleanAttribute });
  readonly heading_level = input(3);
  /**
   * Optional, so the head also works outside an offer; the view id is then undefined.
   */
  private readonly _offer = inject(AdPixelViewDirective, { optional: true });
  protected readonly details = computed(() => detailsPage(this.card(), this._offer?.viewId));
}
