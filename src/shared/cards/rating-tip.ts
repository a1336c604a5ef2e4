import { Component, computed, input } from '@angular/core';
import { TouchGestures } from '../directives/touch-gestures';
import { pageParts } from '../forms/page-parts';
import { InfoPopup } from '../overlay/info-popup';
import { OverlayContent } from '../overlay/overlay-content';
import type { CreditCard } from './credit-card';
import { RatingBars, type Score } from './rating-bars';

interface RatingParts {
  intro: string;
  scores: readonly Score[];
  /** The scores in the category where the product is best. */
  details: readonly Score[];
}

@Component({
  selector: 'rating-parts',
  imports: [pageParts, RatingBars, TouchGestures],
  template: `
    @if (data().intro; as text) {
      <p zing-url-container [cleanHTML]="text"></p>
    }
    <rating-bars [scores]="data().scores" />
    @if (data().details.length) {
      <hr />
      <rating-bars [scores]="data().details" />
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 12px;
      padding: 16px;
      font-size: 0.875rem;
      line-height: 1.4;
    }
    p {
      margin: 0;
    }
    hr {
      width: 100%;
      margin: 0;
      border: 0;
      border-top: 1px solid var(--qf-line);
    }
  `,
})
class RatingPartsPopup extends OverlayContent<RatingParts> {}

/** An icon after our rating. Its tip explains how the rating is made up, unless an editor has simply set it. */
@Component({
  selector: 'rating-tip',
  imports: [InfoPopup],
  template: `
    @if (parts(); as parts) {
      <info-popup [label]="label()" [content]="popup" [data]="parts" />
    }
  `,
})
export class RatingTip {
  readonly card = input<CreditCard>();
  /** The parts of the rating, if it isn't the rating of a card. */
  readonly scores = input<readonly Score[]>([]);
  readonly details = input<readonly Score[]>([]);
  /** Contains markup. */
  readonly intro = input('');
  readonly label = input('What the Quillfin Rating is made of');

  protected readonly popup = RatingPartsPopup;
  protected readonly parts = computed((): RatingParts | null => {
    const card = this.card();
    const scores = card?.getQFRatingDistribution() ?? this.scores();
    const details = card?.getCompDistribution() ?? this.details();
    const is_known = !card?.isCustomEditorsRating() && scores.length + details.length > 0;
    return is_known ? { intro: this.intro(), scores, details } : null;
  });
}
