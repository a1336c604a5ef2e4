/*
 * Shows the card's rating with one decimal, so 4 appears as "4.0", next to a tip about it. Nothing
 * is rendered if the rating is missing or 0, because the template checks whether it is truthy.
 */
import { Component, input } from '@angular/core';
import type { CreditCard } from './credit-card';
import { RatingTip } from './rating-tip';

/** Our own rating of a card, if there is one. */
@Component({
  selector: 'card-rating',
  imports: [RatingTip],
  template: `
    @if (card().getFinalQFRating(); as rating) {
      <p class="qf-support">
        Quillfin Rating
        <rating-tip [card]="card()" />
        <b class="qf-money">{{ rating.toFixed(1) }}</b>
      </p>
    }
  `,
  styles: `
    p {
      display: flex;
      align-items: center;
      gap: 8px;
      margin: 0;
    }
    b {
      margin-left: auto;
    }
  `,
})
export class CardRating {
  readonly card = input.required<CreditCard>();
}
