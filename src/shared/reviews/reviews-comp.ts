import { Component, computed, inject, input, linkedSignal, type OnInit, output, signal } from '@angular/core';
import type { PostRecord, ReviewRecord, ReviewsPage, ReviewSort } from '../../../contract/ratings.ts';
import { reviewSorts } from '../../../contract/ratings.ts';
import { change, type Once } from '../change/change';
import { navigateTo } from '../core/navigate';
import { conflictAddress, MyReviewFetch } from '../data/rating-data';
import { TouchGestures } from '../directives/touch-gestures';
import { pageParts } from '../forms/page-parts';
import { DeleteConfirmOv } from '../overlay/delete-confirm-ov';
import { dialogHost } from '../overlay/modal-dialog';
import { Toast } from '../overlay/toast';
import { focusInside } from '../page/focus-inside';
import { getSignOn, hasSession } from '../session/user-session';
import { askedPost } from './asked-post';
import { asTyped } from './as-typed';
import { OwnPosts } from './own-posts';
import { Post } from './post';
import { othersText, overallText, ratingBars, totalText } from './rating-summary';
import { ReplyForm } from './reply-form';
import { ReviewStar } from './review-star';
import { askSignIn, DeleteComment, FetchComments, FetchReviews, SubmitComment } from './reviews-data';
import { WriteReview } from './write-review';

/** The comment that is being written. A new comment has no `id`. */
interface Reply {
  review: string;
  /** The id of the post that it answers or changes. */
  about: string;
  id?: string;
  text: string;
}

/**
 * The reviews of a company or product: the overall rating, members' reviews with comments, and the member's own review.
 * The page loads the first reviews with its data.
 *
 *     <reviews-comp [pid]="card.id" [pname]="card.name" [data]="reviews" (changed)="DataRetry()" />
 */
@Component({
  selector: 'reviews-comp',
  imports: [pageParts, Post, ReplyForm, ReviewStar, TouchGestures],
  templateUrl: 'reviews-comp.html',
  styleUrl: 'reviews-comp.scss',
})
export class ReviewsComp implements OnInit {
  readonly pid = input.required<string>();
  readonly pname = input.required<string>();
  readonly pimage = input<string>();
  readonly data = input.required<ReviewsPage>();
  /** The company's products, so that a review can be about one of them. */
  readonly categories = input<readonly string[]>([]);
  /** The member's review was saved, so the page has to load the rating again. */
  readonly changed = output();

  private readonly _toast = inject(Toast);
  private readonly _dialog = dialogHost();

  protected readonly sorts = reviewSorts;
  protected readonly sort = signal<ReviewSort>('Newest');
  protected readonly summary = computed(() => this.data().summary);
  protected readonly overall = computed(() => overallText(this.summary().overall));
  protected readonly total = computed(() => totalText(this.summary()));
  protected readonly bars = computed(() => ratingBars(this.summary()));
  protected readonly others = computed(() => othersText(this.summary()));
  /** Companies can't review themselves. */
  protected readonly is_own = computed(() => this.pid() === getSignOn()?.id);

  protected readonly reviewsStack = linkedSignal<readonly ReviewRecord[]>(() => this.data().reviews);
  protected readonly page = linkedSignal(() => this.data().page);
  protected readonly pages = linkedSignal(() => this.data().pages);
  protected readonly reviews_loading = signal(false);
  protected readonly reviews_failed = signal(false);
  /** The page that was requested last. */
  private _requested_page = 1;
  protected readonly loadingModal = signal(false);
  private readonly _focus = focusInside();

  protected readonly reply = signal<Reply | null>(null);
  protected readonly repliesmore = signal<string | null>(null);
  private readonly _deletion = change({ send: DeleteComment, says: () => ['your comment', 'was deleted'] });
  private readonly _own = new OwnPosts();
  private readonly _asked = askedPost('review');

  async ngOnInit(): Promise<void> {
    const { id } = this._asked;
    if (!id) return;
    if (!this.reviewsStack().some((review) => review.id === id)) await this._FetchReviews(1, id);
    this._asked.show();
  }

  /** Opens the form for the member's review. `stars` are the stars that they have just given on another page. */
  async UserRate(stars = 0): Promise<void> {
    if (this.loadingModal()) return;
    if (!hasSession()) return askSignIn('review-login');
    this.loadingModal.set(true);
    try {
      const own = await MyReviewFetch(this.pid());
      if (own.conflict) return navigateTo(conflictAddress(this.pid()));
      this._dialog.Open(WriteReview, {
        pid: this.pid(),
        pname: this.pname(),
        pimage: this.pimage(),
        rating: own.rtg ?? 0,
        stars,
        review_txt: own.text ?? '',
        dept: own.dept,
        categories: this.categories(),
        saved: () => {
          this.sort.set('Newest');
          this.changed.emit();
        },
      });
    } catch (failure) {
      void this._toast.Show((failure as Error).message);
    } finally {
      this.loadingModal.set(false);
    }
  }

  protected ChangeSort(sort: ReviewSort): Promise<void> {
    this.sort.set(sort);
    return this._FetchReviews(1);
  }

  protected ChangePage(): Promise<void> {
    return this._FetchReviews(this.page() + 1);
  }

  protected async _FetchReviews(page: number, first?: string): Promise<void> {
    if (this.reviews_loading()) return;
    this.reviews_loading.set(true);
    this.reviews_failed.set(false);
    this._requested_page = page;
    const sort = this.sort();
    try {
      const more = await FetchReviews(this.pid(), page, sort, first);
      const before = page > 1 ? this.reviewsStack() : [];
      // The list may have moved since the last request, so some of these reviews can already be in it.
      const known = new Set(before.map(({ id }) => id));
      const next = more.reviews.filter(({ id }) => !known.has(id));
      this.reviewsStack.set([...before, ...next]);
      if (before.length && next[0]) this._focus(`[id="${next[0].id}"]`);
      this.page.set(more.page);
      this.pages.set(more.pages);
    } catch {
      this.reviews_failed.set(true);
    } finally {
      this.reviews_loading.set(false);
    }
    // The member has chosen another order meanwhile.
    if (sort !== this.sort()) await this._FetchReviews(1);
  }

  protected RetryLoadData(): Promise<void> {
    return this._FetchReviews(this._requested_page);
  }

  /** Opens the form for a comment: on the review, as an answer to another comment, or to edit the member's own. */
  protected ShowReplybox(review: ReviewRecord, to?: PostRecord): void {
    if (!hasSession()) return askSignIn('review-login');
    const own = to?.is_owned_by_loggedin_user;
    this.reply.set({
      review: review.id,
      about: (to ?? review).id,
      id: own ? to?.id : undefined,
      text: to ? (own ? asTyped(to.content) : `@${to.author} `) : '',
    });
  }

  protected CloseReplybox(review: ReviewRecord): void {
    this.reply.set(null);
    this._FocusOn(review);
  }

  /** The button below the review gets the focus. */
  private _FocusOn({ id }: ReviewRecord): void {
    this._focus(`[id="${id}"] .actions > :last-child`);
  }

  protected readonly SubmitReply = async (txt: string, once: Once) => {
    const { review = '', id } = this.reply() ?? {};
    const answer = await SubmitComment({ rid: review, id, txt }, once);
    this._Change(review, ({ comments: before, total_comments }) => {
      const comments = this._own.written(before, answer.comment);
      return { comments, total_comments: total_comments + comments.length - before.length };
    });
    return answer;
  };

  protected async DeleteReply(comment: PostRecord, review: ReviewRecord): Promise<void> {
    const sure = await this._dialog.Ask(DeleteConfirmOv, { title: 'Delete your comment?' });
    if (!sure || !(await this._deletion.run(comment.id))) return;
    this._Change(review.id, ({ comments, total_comments }) => ({
      comments: comments.filter(({ id }) => id !== comment.id),
      total_comments: total_comments - 1,
    }));
    this._FocusOn(review);
  }

  protected async LoadMoreReplies(review: ReviewRecord): Promise<void> {
    if (this.repliesmore()) return;
    this.repliesmore.set(review.id);
    try {
      const next = await FetchComments(review.id, this._own.reached(review.comments));
      this._Change(review.id, ({ comments }) => ({ comments: this._own.joined(comments, next) }));
    } catch (failure) {
      void this._toast.Show((failure as Error).message);
    } finally {
      this.repliesmore.set(null);
    }
  }

  private _Change(id: string, change: (review: ReviewRecord) => Partial<ReviewRecord>): void {
    this.reviewsStack.update((all) =>
      all.map((review) => (review.id === id ? { ...review, ...change(review) } : review)),
    );
  }
}
