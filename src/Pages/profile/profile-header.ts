/*
 * Takes what the header of a reviewed profile shows and turns the rating summary into two texts,
 * one for the overall rating and one for the number of reviews. Both follow the ratings input, so
 * they change together when a new summary arrives. The three actions are outputs, and carrying
 * them out is left to the parent.
 */
import { Component, computed, input, output } from '@angular/core';
import type { RatingSummary } from '../../../contract/ratings.ts';
import { Avatar } from '../../shared/display/avatar';
import { reviewCount } from '../../shared/display/rating-box/rating';
import { overallText } from '../../shared/reviews/rating-summary';
import { ReviewStar } from '../../shared/reviews/review-star';

/** The name, the rating and a button. The page's title is the same name. */
@Component({
  selector: 'profile-header',
  imports: [Avatar, ReviewStar],
  templateUrl: 'profile-header.html',
  styleUrl: 'profile-header.scss',
  host: { class: 'qf-card qf-ink' },
})
export class Header {
  readonly username = input.required<string>();
  readonly avatar = input('');
  readonly profileType = input.required<string>();
  readonly place = input('');
  readonly ratings = input.required<RatingSummary>();
  readonly questions_count = input(0);
  /** The reader's own profile, which only others can review. */
  readonly own = input(false);
  /**
   * Empty by default, so a parent that offers a third action has to pass its label.
   */
  readonly thirdActionText = input('');

  readonly WriteReview = output();
  readonly AskQuestion = output();
  readonly onThirdAction = output();

  protected readonly overall = computed(() => overallText(this.ratings().overall));
  protected readonly reviews = computed(() => reviewCount(this.ratings().total));
}
