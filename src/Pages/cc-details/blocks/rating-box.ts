/*
 * Shows our rating of a product in up to three parts: the editor's score, bars by need and a tile
 * for each category. The parent supplies the data through inputs, and a part without data is left
 * out. Nothing is scrolled here: the button for the full review emits a section name, and the
 * parent has to act on it.
 */
import { Component, input, output } from '@angular/core';
import type { EduPerson } from '../../../../contract/experts.ts';
import { RatingBars, type Score, scoreText } from '../../../shared/cards/rating-bars';
import { pageParts } from '../../../shared/forms/page-parts';

/** The rating in one category, such as "4.3". */
export interface CategoryScore {
  /**
   * Identifies the tile when the list is rendered again, so labels must be unique within a list.
   */
  label: string;
  /**
   * Already formatted by the parent. The template adds "/5", so "4.3" is shown as "4.3/5".
   */
  text: string;
  icon: string;
}

/** Our rating of a product: overall, by purpose, and by its costs and benefits. */
@Component({
  selector: 'qf-rating-box',
  imports: [pageParts, RatingBars],
  template: `
    @if (intro_text(); as text) {
      <p [cleanHTML]="text"></p>
    }
    @if (editors_rating(); as rating) {
      <div class="editor">
        <p>
          <span class="qf-figure-md">{{ score(rating) }}<small>/5</small></span>
          <b>Editor’s Review</b>
        </p>
        <p class="qf-support qf-muted">{{ editor().name }}, {{ editor().title }}</p>
        <button class="qf-link" type="button" (click)="scrollToEl.emit('editor')">Read full review</button>
      </div>
    }
    @if (needs().length) {
      <rating-bars [scores]="needs()" />
    }
    <dl>
      @for (tile of categories(); track tile.label) {
        <div>
          <qf-icon [src]="tile.icon" />
          <dt class="qf-support qf-muted">{{ tile.label }}</dt>
          <dd class="qf-money">{{ tile.text }}<small>/5</small></dd>
        </div>
      }
    </dl>
  `,
  styles: `
    :host {
      display: grid;
      gap: 16px;
    }
    p {
      margin: 0;
    }
    small {
      color: var(--qf-muted);
      font-size: 0.8125rem;
      font-weight: 400;
      letter-spacing: 0;
    }
    .editor p:first-child {
      display: flex;
      align-items: baseline;
      gap: 10px;
    }
    dl {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 8.5rem), 1fr));
      gap: 10px;
      margin: 0;
    }
    dl div {
      display: grid;
      grid-template-columns: auto 1fr;
      align-items: center;
      gap: 2px 8px;
      padding: 12px;
      border-radius: 16px;
      background: var(--qf-page);
    }
    dl qf-icon {
      width: 20px;
      height: 20px;
    }
    dd {
      grid-column: 1 / -1;
      margin: 0;
      font-size: 1.0625rem;
    }
  `,
})
export class QfRatingComp {
  /** May contain markup. */
  readonly intro_text = input('');
  /**
   * Required even without a rating, though the name and title appear only beside one.
   */
  readonly editor = input.required<EduPerson>();
  /**
   * Null hides the editor's part with its button. So does 0, because the template tests for a
   * truthy value.
   */
  readonly editors_rating = input<number | null>(null);
  /**
   * An empty list leaves out the bars.
   */
  readonly needs = input<readonly Score[]>([]);
  readonly categories = input.required<readonly CategoryScore[]>();
  /** Asks the page to scroll to the section with this name. */
  readonly scrollToEl = output<string>();

  protected readonly score = scoreText;
}
