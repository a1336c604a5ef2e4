import { Component, computed, DestroyRef, inject, type OnInit, signal } from '@angular/core';
import { draft } from '../change/draft';
import { navigateTo } from '../core/navigate';
import { conflictAddress } from '../data/rating-data';
import { ngFocus } from '../directives/focus';
import { Avatar } from '../display/avatar';
import { pageParts } from '../forms/page-parts';
import { OverlayContent } from '../overlay/overlay-content';
import { askSignIn, ReviewSubmit } from './reviews-data';
import { ReviewStar } from './review-star';

export interface WriteReviewData {
  /** The id of the company or product. */
  pid: string;
  pname: string;
  pimage?: string;
  /** The member's existing review. */
  rating: number;
  review_txt: string;
  /** Stars that the member has just given. They replace those of an unfinished review. */
  stars?: number;
  dept?: string;
  /** The company's products. A review can be about one of them. */
  categories?: readonly string[];
  /** Called when the review is saved, so that the page can show it. */
  saved?: () => void;
}

const whole = 'All of it';

/** The form for a review. Returns its text, "blank" for stars without a text, or null if there is no new review. */
@Component({
  selector: 'write-review',
  imports: [Avatar, ngFocus, pageParts, ReviewStar],
  templateUrl: 'write-review.html',
  styleUrl: 'write-review.scss',
})
export class WriteReview extends OverlayContent<WriteReviewData, string> implements OnInit {
  protected readonly items = computed(() => [whole, ...(this.data().categories ?? [])]);
  protected readonly has_categories = computed(() => this.items().length > 1);
  protected readonly review_edit = computed(() => Boolean(this.data().review_txt));

  private readonly _destroy = inject(DestroyRef);
  protected readonly review = draft({
    start: () => ({ rating: this.data().rating, text: this.data().review_txt, category: this.data().dept ?? whole }),
    keep: () => `review of ${this.data().pid}`,
    check: ({ rating }) => ({ rating: rating ? '' : 'Please choose one to five stars.' }),
    send: async ({ rating: rtg, text: txt, category }, once, suggest: boolean): ReturnType<typeof ReviewSubmit> => {
      const { pid, review_txt: before } = this.data();
      const review = { pid, txt, rtg, dept: category === whole ? undefined : category, before };
      const answer = await ReviewSubmit({ ...review, suggest }, once);
      // Members who have closed the form don't see the suggestion, so their own wording counts.
      const is_unseen = answer.suggestion && this._destroy.destroyed;
      return is_unseen ? ReviewSubmit({ ...review, suggest: false }, once) : answer;
    },
    unfinished: ({ suggestion }) => Boolean(suggestion),
    says: () => ['your review', 'was saved'],
    refused: ({ data, message }) => {
      const { redirect, min = false } = data as { redirect?: string; min?: boolean };
      this.errormin.set(min);
      if (!redirect) return { text: message };
      askSignIn('review-login', redirect);
      return true;
    },
  });
  protected readonly review_submitted = signal(false);
  /** The service's suggestion for a better wording, which the member can change; null if there is none. */
  protected readonly review_suggested = signal<string | null>(null);
  /** Only the text was refused, so the member can send the stars without it. */
  protected readonly errormin = signal(false);

  ngOnInit(): void {
    const { stars } = this.data();
    if (!stars) return;
    this.RateChange(stars);
    this.review.saved(); // nothing is typed yet
  }

  protected RateChange(rating: number): void {
    this.review.patch({ rating });
  }

  /** With `suggest` false, the member's own wording is sent. */
  protected async SubmitReview(suggest = true): Promise<void> {
    const proposed = this.review_suggested();
    if (proposed !== null && suggest) this.review.patch({ text: proposed });
    await this._Save(suggest && proposed === null);
  }

  protected async SubmitBlankReview(): Promise<void> {
    this.review.patch({ text: '' });
    await this._Save(false);
  }

  protected Leave(): void {
    const is_new = this.review_submitted() && !this.review_edit();
    this.closeDialog?.(is_new ? this.review().text.trim() || 'blank' : undefined);
  }

  private async _Save(suggest: boolean): Promise<void> {
    const answer = await this.review.send(suggest);
    this.review_suggested.set(answer?.suggestion ?? null);
    if (!answer || answer.suggestion) return;
    if (answer.conflict) {
      this.closeDialog?.();
      return navigateTo(conflictAddress(this.data().pid));
    }
    this.review_submitted.set(true);
    this.data().saved?.();
  }
}
