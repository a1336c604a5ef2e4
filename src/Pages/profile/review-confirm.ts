/*
 * Shows members their own review of a profile, or the form for writing or editing it, and asks
 * visitors to log in. The guard turns the address into one `Reviewing` object, or redirects if the
 * page can't show the profile. The page derives its view and the form's initial values from that
 * object. After saving, it loads the data again before it closes the form.
 */
import { Component, computed, signal } from '@angular/core';
import type { ReviewedProfile } from '../../../contract/profiles.ts';
import type { MyReview } from '../../../contract/ratings.ts';
import { baseUrl } from '../../shared/core/addresses';
import { conflictAddress, MyReviewFetch } from '../../shared/data/rating-data';
import { pageParts } from '../../shared/forms/page-parts';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { ReviewStar } from '../../shared/reviews/review-star';
import { askSignIn } from '../../shared/reviews/reviews-data';
import { WriteReview, type WriteReviewData } from '../../shared/reviews/write-review';
import { hasSession } from '../../shared/session/user-session';
import { shareLink } from '../../shared/share/share-link';
import { ProfileFetch } from './profile-guard';

interface Reviewing {
  profile: ReviewedProfile;
  /** The member's existing review; null for visitors. */
  own: MyReview | null;
  /** The stars that were selected on the page before; 0 if none were. */
  stars: number;
  dept?: string;
}

/** Reads an address such as "/review?uid=5301&d=Checking&r=4": the profile, the product, and the number of stars. */
class ReviewGuard extends RouteGuard<Reviewing> {
  /**
   * Visitors can enter as well. They get `own: null`, for which the template shows the log-in
   * button instead of the form.
   */
  override readonly access = 'any';

  async onEnter({ query }: Address): Promise<Reviewing> {
    const { uid = '', d, r } = query as Partial<Record<string, string>>;
    // This request starts before the profile is awaited, so both run at the same time. For
    // visitors, `Promise.all` just passes the null through.
    const own = hasSession() ? MyReviewFetch(uid) : null;
    const [profile, review] = await Promise.all([ProfileFetch(uid), own]);
    if (review?.conflict) redirectTo(conflictAddress(uid));
    if (!('reviews' in profile)) redirectTo(`/profile/${profile.id}i`);
    // Only a single digit from 1 to 5 counts: "4" becomes 4, while "0", "6", "4.5" or a missing
    // value becomes 0.
    const stars = /^[1-5]$/.test(r ?? '') ? Number(r) : 0;
    // `d` must equal one of the profile's policies. Otherwise `dept` is undefined, and the form
    // falls back to the department of the existing review.
    return { profile, own: review, stars, dept: profile.policies.find((policy) => policy === d) };
  }
}

/** Shows the member's review of a profile, or the form for writing one. */
@Component({
  selector: 'review-confirmation-box',
  imports: [pageParts, ReviewStar, WriteReview],
  template: `
    <page-head with_back [title]="data().profile.name" />
    <div class="qf-main narrow">
      @if (!data().own) {
        <section class="qf-card qf-state">
          <h2>What do you think of {{ data().profile.name }}?</h2>
          <p>Only members can write reviews. After logging in, you'll be back here.</p>
          <button class="qf-button" type="button" (click)="SignIn()">Log In</button>
        </section>
      } @else if (isEditingReview()) {
        <write-review [data]="form()" />
      } @else {
        <section class="qf-card" aria-labelledby="own-review">
          <div class="qf-card-head"><h2 id="own-review">Your review</h2></div>
          <review-star [enable-rating]="false" [rating]="data().own?.rtg ?? 0" />
          @if (data().own?.text; as text) {
            <p class="text">{{ text }}</p>
          }
          <div class="actions">
            <button class="qf-button" type="button" (click)="ShareReview()">Share Review</button>
            <button class="qf-button tonal" type="button" (click)="editing.set(true)">Edit</button>
          </div>
        </section>
      }
    </div>
  `,
  styles: `
    write-review ::ng-deep .qf-dialog {
      width: 100%;
      max-width: none;
      margin: 0;
      box-shadow: none;
    }
    .text {
      white-space: pre-line;
      overflow-wrap: anywhere;
    }
    .actions {
      display: flex;
      flex-wrap: wrap;
      gap: 10px;
      margin-top: 16px;
    }
  `,
})
export class ReviewConfirmationBox extends RoutePage<Reviewing> {
  private readonly _dialog = dialogHost();

  /** null until the member has decided. Then the form opens if stars are selected or there is no review yet. */
  protected readonly editing = signal<boolean | null>(null);
  /**
   * The member's decision wins, even if it is false: after saving, the form has to close although
   * the address still holds the stars. Without a decision, "r=4" opens the form even if there is a
   * review.
   */
  protected readonly isEditingReview = computed(
    () => this.editing() ?? (this.data().stars > 0 || !this.data().own?.rtg),
  );
  /**
   * The stars from the address are left out once the member has pressed Edit, so that the form
   * starts from the saved rating alone.
   */
  protected readonly form = computed((): WriteReviewData => {
    const { profile, own, stars, dept } = this.data();
    return {
      pid: profile.id,
      pname: profile.name,
      pimage: profile.avatar,
      rating: own?.rtg ?? 0,
      stars: this.editing() ? 0 : stars,
      review_txt: own?.text ?? '',
      dept: dept ?? own?.dept,
      categories: 'departments' in profile ? profile.policies : [],
      saved: () => void this._Saved(),
    };
  });

  protected SignIn(): void {
    askSignIn('review-login');
  }

  /**
   * For profile 5301 and review 12, the link ends in "/profile/5301i?review=12". Without a review
   * id it ends in "/profile/5301i#reviews".
   */
  protected ShareReview(): Promise<void> {
    const { profile, own } = this.data();
    return shareLink(this._dialog, {
      title: `My review of ${profile.name}`,
      link: `${baseUrl() || location.origin}/profile/${profile.id}i${own?.id ? `?review=${own.id}` : '#reviews'}`,
    });
  }

  /**
   * The order matters: if the form closed first, the card would show the old review, or no stars
   * after a first one, until the new data arrived.
   */
  private async _Saved(): Promise<void> {
    await this.DataRetry();
    this.editing.set(false);
  }
}

export const RoutePageModule = pageRoutes(ReviewConfirmationBox, ReviewGuard);
