/*
 * Supplies the template with reviews, store links and a comparison, taken from the stories input
 * and the settings. The comparison starts with a few rows and shows the rest once showAllCompares
 * is set.
 */
import { Component, computed, input, signal } from '@angular/core';
import award from '@phosphor-icons/core/regular/trophy.svg';
import no from '@phosphor-icons/core/regular/minus.svg';
import yes from '@phosphor-icons/core/regular/check.svg';
import type { PlanStories as Stories } from '../../../../contract/plans.ts';
import { settings } from '../../../shared/core/settings';
import { ngTruncate } from '../../../shared/display/truncate/ng-truncate';
import { pageParts } from '../../../shared/forms/page-parts';
import { ReviewStar } from '../../../shared/reviews/review-star';

const first_rows = 7;

/** Reviews of the plans, and a comparison. */
@Component({
  selector: 'plan-stories',
  imports: [ngTruncate, pageParts, ReviewStar],
  templateUrl: 'plan-stories.html',
  styleUrls: ['../../../shared/display/fold.scss', 'plan-stories.scss'],
})
export class PlanStories {
  readonly stories = input.required<Stories>();
  /** The monthly price of Premium; empty until it is known. */
  readonly price = input('');

  /**
   * A template can read only members of its class, so the imported icons are repeated as fields.
   */
  protected readonly award = award;
  protected readonly yes = yes;
  protected readonly no = no;
  protected readonly stores = [
    { name: 'App Store', address: settings.stores.ios.page },
    { name: 'Google Play', address: settings.stores.android.page },
  ];
  protected readonly showAllCompares = signal(false);
  /**
   * Follows both the stories and the switch. With 10 comparisons it gives 7 rows, then all 10; a
   * list of 7 or fewer is complete from the start.
   */
  protected readonly rows = computed(() => {
    const { companyCompares } = this.stories();
    return this.showAllCompares() ? companyCompares : companyCompares.slice(0, first_rows);
  });
}
