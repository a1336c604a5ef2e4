import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { ratingWords, starFills } from '../display/rating-box/rating';
import { Star } from '../display/rating-box/star';

let groups = 0;

/** Five stars that the member gives. */
@Component({
  selector: 'review-star',
  imports: [Star],
  template: `
    <fieldset>
      <legend class="cdk-visually-hidden">{{ label() }}</legend>
      @for (star of stars(); track $index) {
        <label>
          <input
            type="radio"
            [name]="group"
            [checked]="given() === $index + 1"
            [attr.aria-label]="star.text"
            (change)="_Give($index + 1)"
          />
          <qf-star [fill]="star.fill" [dim]="dim()" [empty_color]="empty_color()" />
        </label>
      }
    </fieldset>
  `,
  styles: `
    fieldset {
      display: flex;
      margin: 0 -8px;
      padding: 0;
      border: 0;
    }
    label {
      position: relative;
      display: grid;
      place-items: center;
      width: var(--qf-touch);
      height: var(--qf-touch);
      cursor: pointer;
    }
    input {
      position: absolute;
      inset: 4px;
      margin: 0;
      appearance: none;
      border-radius: 50%;
    }
  `,
})
export class ReviewStar {
  readonly rating = input.required<number>();
  readonly label = input('Your rating');
  readonly dim = input({ width: 26, height: 23.8 }, { alias: 'svg-star-dim' });
  readonly empty_color = input('var(--qf-track)', { alias: 'svg-star-empty-color' });
  readonly ratingChange = output<number>();

  protected readonly group = `stars-${groups++}`;
  protected readonly given = linkedSignal(() => this.rating());
  protected readonly stars = computed(() =>
    starFills(this.given()).map((fill, i) => ({ fill, text: `${i + 1} of 5: ${ratingWords[i] ?? ''}` })),
  );

  protected _Give(stars: number): void {
    this.given.set(stars);
    this.ratingChange.emit(stars);
  }
}
