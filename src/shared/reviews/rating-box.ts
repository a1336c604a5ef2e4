/*
 * Shows a rating as stars and turns mouse events on them into a preview, a popup and a vote.
 * `StartRating` receives these events: entering a star previews it and loads the member's earlier
 * rating, while a click saves the stars or opens the page for a review. `previewed` takes
 * precedence over `rating` in the stars, and compared with `_own` it tells whether the member gave
 * the same rating before. Both a load and a successful vote write to `_own`.
 */
import { booleanAttribute, Component, computed, input, linkedSignal, output, signal } from '@angular/core';
import { change } from '../change/change';
import { MyRating, SaveRating } from '../data/rating-data';
import { events } from '../core/events';
import { TouchGestures } from '../directives/touch-gestures';
import { hasSession } from '../session/user-session';
import { isNativeApp, isWeb } from '../util/platform';
import { ratingFigure, ratingWords, reviewCount, starClass, starFills } from '../display/rating-box/rating';
import { Star } from '../display/rating-box/star';

/**
 * A rating out of five, with the number of reviews. In a browser, members can also give their own rating.
 *
 *     <rating-box [id]="card.id" [rating]="4.6" [reviews]="128" reviews-link="/cards/7#reviews" />
 */
@Component({
  selector: 'rating-box',
  imports: [Star, TouchGestures],
  templateUrl: 'rating-box.html',
  styleUrl: 'rating-box.scss',
  host: {
    '[attr.itemscope]': 'asproduct() ? "" : null',
    '[attr.itemtype]': 'asproduct() ? "https://schema.org/Product" : null',
    '(keydown.escape)': 'is_popup.set(false)',
  },
})
export class ngRating {
  readonly rating = input(0, {
    // Keeps two decimals, so 4.567 becomes 4.57. A missing rating counts as 0.
    transform: (rating: number | null | undefined) => Math.round((rating ?? 0) * 100) / 100,
  });
  readonly reviews = input(0, { transform: (count: number | null | undefined) => count ?? 0 });
  readonly id = input<string | number>();
  readonly reviews_link = input('', { alias: 'reviews-link' });
  readonly link_reviews_active = input(true, { alias: 'link-reviews-active', transform: booleanAttribute });
  readonly write_review_link = input('', { alias: 'write-review-link' });
  readonly discussion_link = input('', { alias: 'discussion-link' });
  /** The stars react to the mouse. */
  readonly show_hover = input(isWeb(), { alias: 'show-hover', transform: booleanAttribute });
  /** If false, a tap on a star opens the page for writing a review. */
  readonly allow_rating = input(true, { alias: 'allow-rating', transform: booleanAttribute });
  readonly show_user_text = input(false, { alias: 'show-user-text', transform: booleanAttribute });
  readonly show_reviews_count = input(true, { alias: 'show-reviews-count', transform: booleanAttribute });
  /** Adds the data that search engines read. */
  readonly aggregate_rating = input(true, { alias: 'aggregate-rating', transform: booleanAttribute });
  readonly asproduct = input(false, { transform: booleanAttribute });
  readonly dim = input({ width: 18, height: 16.5 }, { alias: 'svg-star-dim' });
  readonly type = input<1 | 2>(1, { alias: 'svg-star-type' });
  readonly color = input('var(--qf-wax)', { alias: 'svg-star-fill-color' });
  readonly empty_color = input('var(--qf-track)', { alias: 'svg-star-empty-color' });

  /** Emits the stars that the member gave, once they are saved. */
  readonly newRating = output<number>();

  /** The star under the mouse; null shows the rating itself. */
  protected readonly previewed = signal<number | null>(null);
  protected readonly is_popup = signal(false);
  protected readonly submitted = signal(false);
  protected readonly vote = change({
    send: ({ id, stars }: { id: string; stars: number }, once) => SaveRating(id, stars, once),
    says: () => ['your rating', 'was saved'],
  });
  /** The member's earlier rating. It is loaded when they first touch the stars. */
  private readonly _own = linkedSignal<string, number | null | undefined>({
    // Another id sets the value back to undefined, which means that it was not requested yet. Null
    // means that it was requested, but no rating is known.
    source: () => String(this.id() ?? ''),
    computation: () => undefined,
  });

  protected readonly rating_rounded = computed(() => ratingFigure(this.rating()));
  protected readonly stars = computed(() =>
    starFills(this.previewed() ?? this.rating()).map((fill) => ({ fill, name: starClass(fill, this.type()) })),
  );
  /**
   * Stars count from 1 and the words from 0, so a preview of 4 reads index 3. Without a preview
   * the index is -1, which finds nothing and gives an empty text.
   */
  protected readonly ratingText = computed(() => ratingWords[(this.previewed() ?? 0) - 1] ?? '');
  /**
   * The check for null is needed because `_own` can be null as well; two nulls would otherwise
   * count as the same rating.
   */
  protected readonly is_old_rating = computed(() => this.previewed() !== null && this.previewed() === this._own());
  protected readonly count = computed(() => reviewCount(this.reviews()));
  protected readonly short_count = computed(() =>
    reviewCount(this.reviews(), this.show_user_text() ? 'User Review' : 'Review'),
  );
  protected readonly summary = computed(() => reviewCount(this.reviews(), 'review'));
  protected readonly words = computed(() => `Rated ${this.rating_rounded()} out of 5`);
  protected readonly ratingWords = ratingWords;

  /** Handles the mouse on a star: "add" when it enters or clicks, anything else when it leaves. */
  StartRating(event: Event, index: number, action: string): void {
    // This turns off clicks along with the preview, not just the reaction to movement.
    if (!this.show_hover()) return;
    const is_move = event.type === 'mouseenter' || event.type === 'mouseleave';
    if (action !== 'add') {
      this.previewed.set(null);
      // When the mouse merely leaves a star, the popup stays open. A click with another action
      // closes it, as does Escape.
      if (!is_move) {
        this.is_popup.set(false);
        this.submitted.set(false);
      }
      return;
    }
    // The index starts at 0, so the fourth star arrives as 3 and stands for 4.
    this.previewed.set(index + 1);
    this.submitted.set(false);
    this.is_popup.set(true);
    if (is_move) void this._LoadOwn();
    else if (this.allow_rating()) void this._Vote(index + 1);
    else if (this.write_review_link()) this._OpenReview(index + 1);
  }

  private async _LoadOwn(): Promise<void> {
    const id = String(this.id() ?? '');
    // Only undefined leads to a request, so moving over the stars repeatedly loads the rating once
    // per id.
    if (!id || !this.allow_rating() || !hasSession() || this._own() !== undefined) return;
    // Set before waiting, so that entering the next star doesn't start a second request.
    this._own.set(null);
    // A failure counts as no earlier rating and isn't tried again until the id changes.
    const own = await MyRating(id).catch(() => null);
    // The component may show something else by now, and the rating must not be applied to that.
    if (id === String(this.id())) this._own.set(own);
  }

  private async _Vote(stars: number): Promise<void> {
    const id = String(this.id() ?? '');
    if (!id) return;
    // The vote ends here and isn't kept; only the event tells the rest of the app that a session
    // is needed.
    if (!hasSession()) return events.emit('$native:need-session', { type: 'rate-content' });
    // If saving didn't succeed, the earlier rating stays and nothing is emitted.
    if (!(await this.vote.run({ id, stars }))) return;
    this._own.set(stars);
    this.submitted.set(true);
    this.newRating.emit(stars);
  }

  private _OpenReview(stars: number): void {
    // The current address serves as the base, so the link may be relative. `set` replaces an `r`
    // that is already there: four stars turn `/review?r=1` into `/review?r=4`.
    const address = new URL(this.write_review_link(), location.href);
    address.searchParams.set('r', String(stars));
    window.open(address.href, isNativeApp() ? '_blank' : '_self');
  }
}
