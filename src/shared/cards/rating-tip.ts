import { Component, computed, input } from '@angular/core';
import { CleanHTML } from '../directives/clean-html';
import { TouchGestures } from '../directives/touch-gestures';
import { InfoPopup } from '../overlay/info-popup';
import { OverlayContent } from '../overlay/overlay-content';
import type { CreditCard } from './credit-card';
import { RatingBars, type Score } from './rating-bars';

interface RatingParts {
  intro: string;
  scores: readonly Score[];
  /** How it does in what it is best at. */
  details: readonly Score[];
}

@Component({
  selector: 'rating-parts',
  imports: [CleanHTML, RatingBars, TouchGestures],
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

/** Stands after our rating, and tells what it is made of. */
@Component({
  selector: 'rating-tip',
  imports: [InfoPopup],
  template: '<info-popup [label]="label()" [content]="popup" [data]="parts()" />',
})
export class RatingTip {
  readonly card = input<CreditCard>();
  /** What it is made of, where it isn't a card's. */
  readonly scores = input<readonly Score[]>([]);
  /** Markup. */
  readonly intro = input('');
  readonly label = input('What the Quillfin Rating is made of');

  protected readonly popup = RatingPartsPopup;
  protected readonly parts = computed((): RatingParts => ({
    intro: this.intro(),
    scores: this.card()?.getQFRatingDistribution() ?? this.scores(),
    details: this.card()?.getCompDistribution() ?? [],
  }));
}
