/*
 * Shows five star buttons for one account and saves a click straight away, along with the date and
 * text of the earlier review. An effect loads that review for each new `uid`, and `review` then
 * feeds the rating, the date and the text. Pointing at a star previews it through `_pointed`,
 * while a click goes to `_Save`, which sends the rating and loads the review again.
 */
import { Component, computed, effect, input, linkedSignal, signal } from '@angular/core';
import type { MyReview } from '../../../contract/ratings.ts';
import { savedAtOnce } from '../change/saved-at-once';
import { MyReviewFetch, SaveRating } from '../data/rating-data';
import { ratingWords, starFills } from '../display/rating-box/rating';
import { Star } from '../display/rating-box/star';
import { DateToText } from '../util/dates';
import { plainText } from '../util/sanitize';

const star_size = { width: 28, height: 25.7 };

/** The member's rating of the company behind an account, with their earlier review. */
@Component({
  selector: 'tradeline-review',
  imports: [Star],
  template: `
    <div class="title" role="heading" [id]="uid()" [attr.aria-level]="level()">
      Share your experience with {{ name() }}
    </div>
    <div class="stars" role="group" [attr.aria-labelledby]="uid()" [attr.aria-busy]="is_saving()">
      @for (star of stars(); track $index) {
        <button
          type="button"
          [attr.aria-label]="$index + 1 + ' of 5, ' + ratingWords[$index]"
          [attr.aria-pressed]="$index + 1 === rating().rtg"
          (mouseenter)="startRating($event, $index, 'add')"
          (mouseleave)="startRating($event, $index, 'remove')"
          (click)="startRating($event, $index, 'add')"
        >
          <qf-star [fill]="star" [dim]="star_size" />
        </button>
      }
    </div>
    @if (reviewdate()) {
      <p class="qf-support qf-muted">
        You reviewed this account on {{ reviewdate() }}.
        @if (review()?.text && !showReviewInput()) {
          <button class="qf-link" type="button" (click)="showReviewInput.set(true)">Show review</button>
        }
      </p>
    }
    @if (showReviewInput()) {
      <blockquote>{{ review()?.text }}</blockquote>
    }
  `,
  styleUrl: 'tradeline-review.scss',
})
export class TradelineReviewComp {
  readonly uid = input.required<string>();
  readonly name = input.required<string, string>({ transform: plainText });
  /** The level of the heading. */
  readonly level = input('4');

  /**
   * Templates reach only members of the class, so the module's constants are repeated here.
   */
  protected readonly ratingWords = ratingWords;
  protected readonly star_size = star_size;
  protected readonly review = signal<MyReview | null>(null);
  /**
   * Folds the text up again when the component gets another account.
   */
  protected readonly showReviewInput = linkedSignal({ source: this.uid, computation: () => false });
  protected readonly rating = savedAtOnce(() => ({ rtg: this.review()?.rtg ?? 0 }), {
    send: async ({ rtg = 0 }, once) => void (await SaveRating(this.uid(), rtg, once)),
    says: ['your rating', 'was saved'],
  });
  /**
   * The rating counts as being saved while `rtg` is among the unsaved values.
   */
  protected readonly is_saving = computed(() => 'rtg' in this.rating.unsaved());
  /** The number of stars under the mouse. */
  private readonly _pointed = signal<number | null>(null);
  /**
   * The star under the mouse takes precedence; null falls back to the member's rating. With 2
   * given and the fourth star pointed at, four are filled until the mouse leaves.
   */
  protected readonly stars = computed(() => starFills(this._pointed() ?? this.rating().rtg));
  protected readonly reviewdate = computed(() => DateToText(this.review()?.date, { shortM: true }));

  constructor() {
    effect(() => void this._Load(this.uid()));
  }

  /** If the earlier review can't be loaded, the member can still give stars. */
  private async _Load(uid: string): Promise<void> {
    const review = await MyReviewFetch(uid).catch(() => null);
    // An answer for a previous account is dropped. So is one that arrives during a save, since it
    // may hold the rating from before the click; `_Save` loads the review again once it succeeds.
    if (uid === this.uid() && !this.is_saving()) this.review.set(review);
  }

  protected startRating(event: Event, index: number, action: 'add' | 'remove'): void {
    // Touch screens have no event for leaving the stars, so a tap shows the new rating itself.
    this._pointed.set(action === 'add' && event.type !== 'click' ? index + 1 : null);
    // `index` starts at 0 and ratings at 1, so a click on the third star saves 3.
    if (event.type === 'click') void this._Save(index + 1);
  }

  private async _Save(rtg: number): Promise<void> {
    // Only a successful save loads the review again, which brings the date and text up to date as
    // well.
    if (await this.rating.save({ rtg })) await this._Load(this.uid());
  }
}
