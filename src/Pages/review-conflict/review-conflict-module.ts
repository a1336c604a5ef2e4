/*
 * Loads two versions of a member's review of one product, shows them side by side and sends back
 * which one to keep. The guard lets the page open only with both versions, so the page needs no
 * checks for a missing one. The choice object carries the state of the request: its busy flag
 * drives the button and its problem text fills the alert. After a success the member goes on to
 * the reviews at base_url.
 */
import { Component, computed, inject, signal } from '@angular/core';
import type { ReviewVersion } from '../../../contract/ratings.ts';
import { API } from '../../shared/api/api';
import { change } from '../../shared/change/change';
import { navigateTo } from '../../shared/core/navigate';
import { accepted } from '../../shared/data/data-module';
import { pageParts } from '../../shared/forms/page-parts';
import { Toast } from '../../shared/overlay/toast';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { ReviewStar } from '../../shared/reviews/review-star';

/**
 * Everything the page needs, complete once the guard has returned. The pid comes from the address,
 * the rest from the service.
 */
interface Conflict {
  pid: string;
  pname: string;
  base_url: string;
  oldReview: ReviewVersion;
  newReview: ReviewVersion;
}

/** Reads an address such as "/review-conflict?pid=5301". */
class ReviewConflictGuard extends RouteGuard<Conflict> {
  async onEnter({ query }: Address): Promise<Conflict> {
    const { pid = '' } = query as Partial<Record<string, string>>;
    const { oldReview, newReview, ...about } = accepted(
      await API.fetch({ data: { action: 'get-review-conflict', pid }, events: false, retry: 1 }),
    );
    // With one version or none there is nothing to choose. The return below relies on redirectTo
    // not coming back, since Conflict requires both reviews.
    if (!oldReview || !newReview) redirectTo(about.base_url);
    return { pid, ...about, oldReview, newReview };
  }
}

/** The member has reviewed the same product in two places and chooses which review is public. */
@Component({
  selector: 'review-conflict',
  imports: [pageParts, ReviewStar],
  template: `
    <page-head with_back title="Two Reviews" [back_to]="data().base_url" />
    <div class="qf-main own">
      <div class="intro">
        You have written two reviews of {{ data().pname }}. Which one should others see?
        <div role="alert">
          @if (choice.problem(); as text) {
            <p class="qf-message bad">{{ text }}</p>
          }
        </div>
      </div>
      <div class="both">
        @for (version of reviews(); track version.keep) {
          <section class="qf-card" [attr.aria-labelledby]="version.keep + '-review'">
            <div class="qf-card-head">
              <h2 [id]="version.keep + '-review'">{{ version.title }}</h2>
              <span class="qf-support qf-muted">{{ version.review.datetime_txt }}</span>
            </div>
            <review-star [enable-rating]="false" [rating]="version.stars" />
            @if (version.review.dept; as dept) {
              <span class="qf-support qf-muted">{{ dept }}</span>
            }
            <p class="text">{{ version.review.text }}</p>
            <button
              class="qf-button"
              type="button"
              [class.tonal]="version.keep === 'old'"
              [busy]="choice.busy() && kept() === version.keep"
              [attr.aria-describedby]="version.keep + '-review'"
              (click)="Keep(version.keep)"
            >
              Keep This One
            </button>
          </section>
        }
      </div>
    </div>
  `,
  styles: `
    .intro {
      margin: 0 4px;
    }
    .both {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 20rem), 1fr));
      gap: var(--qf-5);
    }
    section {
      display: flex;
      flex-direction: column;
      align-items: flex-start;
    }
    .qf-card-head {
      width: 100%;
    }
    .text {
      flex: 1;
      margin: 12px 0 16px;
      white-space: pre-line;
      overflow-wrap: anywhere;
    }
  `,
})
export class ReviewConflictPage extends RoutePage<Conflict> {
  private readonly _toast = inject(Toast);

  /**
   * Pairs each version with the value that Keep sends for it, which also serves as the loop key
   * and as part of the element ids. The stars are rounded up to whole ones, so a RATING of 3.5
   * shows 4.
   */
  protected readonly reviews = computed(() => {
    const { oldReview, newReview } = this.data();
    return [
      { keep: 'old' as const, title: 'Earlier review', review: oldReview },
      { keep: 'new' as const, title: 'New review', review: newReview },
    ].map((choice) => ({ ...choice, stars: Math.ceil(choice.review.RATING) }));
  });
  /**
   * Tells which of the two buttons shows the busy state. The initial value has no visible effect,
   * because the template also requires a running request.
   */
  protected readonly kept = signal<'old' | 'new'>('new');
  protected readonly choice = change({
    // The options in once are spread last, so they take precedence over those written here.
    send: (keep: 'old' | 'new', once) =>
      API.fetch({ data: { action: 'solve-review-conflict', pid: this.data().pid, keep }, ...once }),
    says: () => ['the review that others see', 'was changed'],
  });

  protected async Keep(keep: 'old' | 'new'): Promise<void> {
    // A click on the other button during a request must not move the busy state there, because the
    // running request is still for the first choice.
    if (!this.choice.busy()) this.kept.set(keep);
    // Without success the member stays here, with both versions still on the page and the buttons
    // ready for another try.
    if (!(await this.choice.run(keep))) return;
    // The entry of this page is to be replaced, so that going back doesn't lead to a choice that
    // has already been made.
    navigateTo(`${this.data().base_url}#reviews`, { method: 'replace' });
    // Nothing depends on when the message closes, so its promise isn't awaited.
    void this._toast.Show('Others see the review that you chose.');
  }
}

export const RoutePageModule = pageRoutes(ReviewConflictPage, ReviewConflictGuard);
