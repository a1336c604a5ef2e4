import { Component, input } from '@angular/core';
import { roundTo } from '../util/numbers';

/** Out of five. */
export interface Score {
  label: string;
  value: number;
}

/** "4.0". */
export const scoreText = (score: number): string => roundTo(score, 1).toFixed(1);

/** Ratings, each with its name, a bar and a figure. */
@Component({
  selector: 'rating-bars',
  template: `
    <dl>
      @for (score of scores(); track score.label) {
        <div>
          <dt>{{ score.label }}</dt>
          <dd class="qf-bar" aria-hidden="true"><i [style.width.%]="20 * score.value"></i></dd>
          <dd class="qf-money">{{ text(score.value) }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    dl {
      display: grid;
      gap: 8px;
      margin: 0;
    }
    div {
      display: grid;
      grid-template-columns: minmax(0, 1.4fr) 1fr 2em;
      align-items: center;
      gap: 12px;
    }
    dd {
      margin: 0;
    }
    .qf-money {
      text-align: right;
    }
  `,
})
export class RatingBars {
  readonly scores = input.required<readonly Score[]>();
  protected readonly text = scoreText;
}
