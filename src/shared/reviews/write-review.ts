import { Component, computed, linkedSignal, type OnDestroy, signal } from '@angular/core';
import type { ReviewDraft } from '../../../contract/ratings.ts';
import { Avatar } from '../display/avatar';
import { change } from '../change/change';
import { onForget } from '../core/forget';
import { navigateTo } from '../core/navigate';
import { conflictAddress } from '../data/rating-data';
import { Busy } from '../directives/busy';
import { Plume } from '../display/plume';
import { ngFocus } from '../directives/focus';
import { DropDown } from '../forms/dropdown/dropdown';
import { FieldMessage } from '../forms/field-message';
import { focusWrong } from '../forms/focus-wrong';
import { OverlayContent } from '../overlay/overlay-content';
import { getSignOn } from '../session/user-session';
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

/**
 * Unfinished reviews, by the id of the company or product. They are filled in again next time, even after the session
 * has ended.
 */
const unsent = new Map<string, Pick<WriteReviewData, 'rating' | 'review_txt' | 'dept'>>();
onForget(() => unsent.clear());

/** The form for a review. Returns its text, "blank" for stars without a text, or null if there is no new review. */
@Component({
  selector: 'write-review',
  imports: [Avatar, Busy, DropDown, FieldMessage, ngFocus, Plume, ReviewStar],
  templateUrl: 'write-review.html',
  styleUrl: 'write-review.scss',
})
export class WriteReview extends OverlayContent<WriteReviewData, string> implements OnDestroy {
  override readonly keeps_draft = true;
  private readonly _start = computed(() => {
    const data = this.data();
    const begun = { ...data, ...unsent.get(data.pid) };
    return { ...begun, rating: data.stars || begun.rating };
  });
  protected readonly commentinput = linkedSignal(() => this._start().review_txt);
  protected readonly rating = linkedSignal(() => this._start().rating);
  protected readonly category = linkedSignal(() => this._start().dept ?? whole);
  protected readonly items = computed(() => [whole, ...(this.data().categories ?? [])]);
  protected readonly has_categories = computed(() => this.items().length > 1);
  protected readonly review_edit = computed(() => Boolean(this.data().review_txt));

  private readonly _focusWrong = focusWrong();
  private _is_closed = false;
  private readonly _change = change({
    send: async (draft: ReviewDraft, once) => {
      const answer = await ReviewSubmit(draft, once);
      // Members who have closed the form don't see the suggestion, so their own wording counts.
      const saved =
        answer.suggestion && this._is_closed ? await ReviewSubmit({ ...draft, suggest: false }, once) : answer;
      if (!saved.suggestion) unsent.delete(draft.pid);
      return saved;
    },
    says: () => ['your review', 'was saved'],
    refused: ({ data }) => {
      const { redirect, min = false } = data as { redirect?: string; min?: boolean };
      if (redirect) askSignIn('review-login', redirect);
      this.errormin.set(min);
      return Boolean(redirect);
    },
  });
  protected readonly commentinprogress = this._change.busy;
  protected readonly review_submitted = signal(false);
  /** The service's suggestion for a better wording, which the member can change; null if there is none. */
  protected readonly review_suggested = signal<string | null>(null);
  protected readonly commentajaxmessage = this._change.problem;
  /** Only the text was refused, so the member can send the stars without it. */
  protected readonly errormin = signal(false);
  protected readonly star_error = signal(false);

  ngOnDestroy(): void {
    this._is_closed = true;
    const { pid, rating, review_txt } = this.data();
    const typed = { rating: this.rating(), review_txt: this.commentinput(), dept: this._Dept() };
    const is_begun = typed.rating !== rating || typed.review_txt !== review_txt;
    // Don't keep anything of members who have signed out.
    if (is_begun && !this.review_submitted() && getSignOn()) unsent.set(pid, typed);
    else unsent.delete(pid);
  }

  private _Dept(): string | undefined {
    return this.category() === whole ? undefined : this.category();
  }

  protected RateChange(stars: number): void {
    this.rating.set(stars);
    this.star_error.set(false);
  }

  /** With `suggest` false, the member's own wording is sent. */
  protected async SubmitReview(suggest = true): Promise<void> {
    const proposed = this.review_suggested();
    if (proposed !== null && suggest) this.commentinput.set(proposed);
    await this._Save(this.commentinput(), suggest && proposed === null);
  }

  protected async SubmitBlankReview(): Promise<void> {
    this.commentinput.set('');
    await this._Save('', false);
  }

  protected Leave(): void {
    const is_new = this.review_submitted() && !this.review_edit();
    this.closeDialog?.(is_new ? this.commentinput().trim() || 'blank' : undefined);
  }

  private async _Save(txt: string, suggest: boolean): Promise<void> {
    if (this.commentinprogress()) return;
    if (!this.rating()) return this.star_error.set(true);
    this.errormin.set(false);
    const { pid, saved, review_txt: before } = this.data();
    const draft = { pid, txt, rtg: this.rating(), dept: this._Dept(), suggest, before };
    const answer = await this._change.run(draft);
    this.review_suggested.set(answer?.suggestion ?? null);
    if (!answer) this._focusWrong();
    if (!answer || answer.suggestion) return;
    if (answer.conflict) {
      this.closeDialog?.();
      return navigateTo(conflictAddress(pid));
    }
    this.review_submitted.set(true);
    saved?.();
  }
}
