/*
 * Takes a vote and leads on from it: to the store, where the press is also recorded, or to the
 * feedback page. The vote and the submitted state are signals that live only as long as the
 * dialog, while the record of a review is kept in storage.
 */
import { Component, signal } from '@angular/core';
import down from '@phosphor-icons/core/regular/thumbs-down.svg';
import up from '@phosphor-icons/core/regular/thumbs-up.svg';
import { addressKind } from '../../shared/core/address-kind';
import { navigateTo } from '../../shared/core/navigate';
import { nativeApp } from '../../native/native-app';
import { pageParts } from '../../shared/forms/page-parts';
import { OverlayContent } from '../../shared/overlay/overlay-content';
import { isNativeAndroid } from '../../shared/util/platform';
import { noteReview, wasReviewed } from './review-turn';

const feedback_page = '/settings/feedback';

/** Asks how the member likes the app. Those who like it are led to the store, the others to our feedback page. */
@Component({
  selector: 'user-review',
  imports: [pageParts],
  templateUrl: 'user-review.html',
  styleUrl: 'user-review.scss',
})
export class UserReviewOv extends OverlayContent {
  protected readonly up = up;
  protected readonly down = down;
  protected readonly isAndroid = isNativeAndroid();
  /**
   * Reads isAndroid, so it has to stay below that field.
   */
  protected readonly store = this.isAndroid ? 'Google Play' : 'App Store';
  /** The member has written a review before. */
  protected readonly again = wasReviewed();
  /**
   * The same constant is checked here and opened in Tell(), so the two can't drift apart.
   */
  protected readonly can_tell = addressKind(feedback_page) === 'page';

  protected readonly user_voted = signal<'up' | 'dn' | null>(null);
  protected readonly submited = signal(false);

  protected change(): void {
    // Null means no vote yet, so the member can choose again.
    this.user_voted.set(null);
  }

  protected Review(): void {
    // Pressing the button is what counts as a review, whatever happens in the store. It is stored
    // before the app store opens.
    noteReview();
    nativeApp.OpenAppStore(true);
    this.submited.set(true);
  }

  protected NoThanks(): void {
    this.closeDialog?.();
  }

  protected Tell(): void {
    navigateTo(feedback_page);
  }
}
