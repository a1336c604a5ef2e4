import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import type { CardRecord } from '../../../../contract/cards.ts';
import { CompareCheck } from '../../compare/compare-check';
import { TouchGestures } from '../../directives/touch-gestures';
import { pageParts } from '../../forms/page-parts';
import { ReviewStar } from '../../reviews/review-star';
import { CardArt } from '../card-art';
import { detailsPage } from '../card-summary';
import { CreditCard } from '../credit-card';
import { scoreText } from '../rating-bars';
import { RatingTip } from '../rating-tip';
import { cardCategory } from './card-category';
import { compareRows } from './compare-rows';

/** Credit cards side by side. */
@Component({
  selector: 'cards-compare-box',
  imports: [CardArt, CompareCheck, pageParts, RatingTip, ReviewStar, TouchGestures],
  templateUrl: 'cards-compare-box.html',
  styleUrl: 'cards-compare-box.scss',
})
export class ngCardsCompareBox {
  readonly cards = input.required<readonly CardRecord[]>();
  /** Each card has a check box for the comparison. Turn it off where the cards are already being compared. */
  readonly with_choice = input(true, { alias: 'with-choice', transform: booleanAttribute });
  /** The name of the page's section to scroll to. */
  readonly onJumpTo = output<string>();

  protected readonly category = cardCategory;
  protected readonly items = computed(() => this.cards().map((record) => new CreditCard(record)));
  protected readonly rows = computed(() => compareRows(this.items()));
  protected readonly score = scoreText;
  protected readonly details = (card: CreditCard): string | null => detailsPage(card);
}
