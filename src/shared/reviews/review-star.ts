/*
 * Draws five stars in one of two modes: as radio buttons that report a choice, or as a picture
 * with an optional count. In both, the fills come from `shown_rating`, which follows the `rating`
 * input until a click overwrites it. A click updates the stars first and then emits
 * `ratingChange`; storing the rating is up to the parent.
 */
import { booleanAttribute, Component, computed, input, linkedSignal, output } from '@angular/core';
import { ratingFigure, ratingWords, reviewCount, starFills } from '../display/rating-box/rating';
import { Star } from '../display/rating-box/star';
import { formatNumber } from '../util/numbers';

/**
 * Radio buttons with the same name exclude each other, so each instance takes its own number.
 * Otherwise, a choice in one set of stars could clear another set on the page.
 */
let groups = 0;

/**
 * Five stars to give a rating. With `[enable-rating]="false"`, they show an existing rating.
 *
 *     <review-star [rating]="4.6" [reviews]="128" [enable-rating]="false" />
 */
@Component({
  selector: 'review-star',
  imports: [Star],
  template: `
    @if (enable_rating()) {
      <fieldset>
        <legend class="cdk-visually-hidden">{{ label() }}</legend>
        @for (star of stars(); track $index) {
          <label>
            <input
              type="radio"
              [name]="group"
              [checked]="shown_rating() === $index + 1"
              [attr.aria-label]="star.text"
              (change)="_Give($index + 1)"
            />
            <qf-star [fill]="star.fill" [dim]="dim()" [empty_color]="empty_color()" />
          </label>
        }
      </fieldset>
    } @else {
      <span class="shown" role="img" [attr.aria-label]="'Rated ' + figure() + ' out of 5'">
        @for (star of stars(); track $index) {
          <qf-star [fill]="star.fill" [dim]="dim()" [empty_color]="empty_color()" />
        }
      </span>
      @if (count(); as text) {
        <span class="qf-support qf-muted">{{ text }}</span>
      }
    }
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
    .shown {
      display: inline-flex;
      gap: 3px;
      margin-right: 6px;
      vertical-align: -1px;
    }
  `,
})
export class ReviewStar {
  readonly rating = input.required<number>();
  readonly label = input('Your rating');
  /**
   * With `booleanAttribute`, the plain text "false" counts as false too, and the attribute without
   * a value as true.
   */
  readonly enable_rating = input(true, { alias: 'enable-rating', transform: booleanAttribute });
  /** The number of reviews, shown next to an existing rating. */
  readonly reviews = input<number>();
  /** Shows only the number, without "reviews". */
  readonly num_only = input(false, { alias: 'numOnly', transform: booleanAttribute });
  readonly size = input<{ width: number; height: number }>(undefined, { alias: 'svg-star-dim' });
  readonly empty_color = input('var(--qf-track)', { alias: 'svg-star-empty-color' });
  readonly ratingChange = output<number>();

  protected readonly group = `stars-${groups++}`;
  /**
   * Shows a choice at once, without waiting for the parent. It is replaced when `rating` gets a
   * different value: with 3 given and 5 clicked, it stays 5 for as long as the input remains 3.
   */
  protected readonly shown_rating = linkedSignal(() => this.rating());
  protected readonly dim = computed(
    () => this.size() ?? (this.enable_rating() ? { width: 26, height: 23.8 } : { width: 16, height: 14.7 }),
  );
  protected readonly stars = computed(() =>
    starFills(this.shown_rating()).map((fill, i) => ({ fill, text: `${i + 1} of 5: ${ratingWords[i] ?? ''}` })),
  );
  /**
   * Uses the input and not `shown_rating`, as the figure appears only where no star can be
   * clicked.
   */
  protected readonly figure = computed(() => ratingFigure(this.rating()));
  /**
   * Without `reviews`, the text is empty and the template leaves out its element. A count of 0 is
   * still formatted, because the check is for undefined. With `numOnly`, 128 becomes "(128)".
   */
  protected readonly count = computed(() => {
    const reviews = this.reviews();
    if (reviews === undefined) return '';
    return this.num_only() ? `(${formatNumber(reviews)})` : reviewCount(reviews);
  });

  protected _Give(stars: number): void {
    this.shown_rating.set(stars);
    this.ratingChange.emit(stars);
  }
}
