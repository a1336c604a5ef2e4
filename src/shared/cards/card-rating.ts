import { Component, computed, input } from '@angular/core';
import { ToolTipComponent } from '../display/tool-tip';
import type { CreditCard } from './credit-card';

/** Our own rating of a card, if there is one. */
@Component({
  selector: 'card-rating',
  imports: [ToolTipComponent],
  template: `
    @if (card().getFinalQFRating(); as rating) {
      <p class="qf-support">
        Quillfin Rating
        @if (breakdown(); as parts) {
          <tool-tip label="What the Quillfin Rating is made of" [popupcontent]="parts" />
        }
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

  /** How the rating is made up, as markup. */
  protected readonly breakdown = computed(() => {
    const card = this.card();
    if (card.isCustomEditorsRating()) return '';
    return [...card.getQFRatingDistribution(), ...card.getCompDistribution()]
      .map(({ label, value }) => `${label}: <b>${value.toFixed(1)}</b> of 5`)
      .join('<br>');
  });
}
