/*
 * Shows two sections of the homepage: a list of features that opens from a short to a full list,
 * and members' reviews with links to the app stores. The features are a constant, so the first
 * section needs no request, and its only state is whether the list is open. The second asks the
 * API for its reviews when it is constructed, and the cards appear once the answer has set the
 * stories signal. The two share a stylesheet but no state.
 */
import { Component, signal } from '@angular/core';
import bell from '@phosphor-icons/core/regular/bell.svg';
import down from '@phosphor-icons/core/regular/caret-down.svg';
import chart from '@phosphor-icons/core/regular/chart-line-up.svg';
import pie from '@phosphor-icons/core/regular/chart-pie.svg';
import gauge from '@phosphor-icons/core/regular/gauge.svg';
import list from '@phosphor-icons/core/regular/list-checks.svg';
import shield from '@phosphor-icons/core/regular/shield-check.svg';
import target from '@phosphor-icons/core/regular/target.svg';
import wallet from '@phosphor-icons/core/regular/wallet.svg';
import type { PlanStories } from '../../../contract/plans.ts';
import { API } from '../../shared/api/api';
import { accepted } from '../../shared/data/data-module';
import { pageParts } from '../../shared/forms/page-parts';
import { ReviewStar } from '../../shared/reviews/review-star';
import { StoreButtons } from '../../shared/share/store-buttons';
import { isNode } from '../../shared/util/platform';

/**
 * The order matters, because the first entries are the ones shown while the list is closed. The
 * template tracks rows by name, so names must be unique. Leave out premium where no tag is wanted:
 * its type allows true but not false.
 */
const features: { icon: string; name: string; text: string; premium?: true }[] = [
  { icon: gauge, name: 'Credit score and report', text: 'Free, and looking never lowers it.' },
  { icon: wallet, name: 'All accounts in one place', text: 'Balances, cards, loans and investments.' },
  { icon: pie, name: 'A budget that keeps itself', text: 'Sorted for you, corrected with one tap.', premium: true },
  { icon: chart, name: 'Net worth', text: 'What you own and owe, month by month.' },
  { icon: target, name: 'Goals', text: 'How much a month, and when you get there.' },
  { icon: list, name: 'Debt payoff plan', text: 'Which debt first, and what it saves.' },
  { icon: bell, name: 'Bills and alerts', text: 'Before they are due, not after.', premium: true },
  { icon: shield, name: 'Identity monitoring', text: 'You get an alert when your data turns up.', premium: true },
];
/**
 * Compared with the zero-based $index, so 4 shows indexes 0 to 3, from 'Credit score and report'
 * to 'Net worth'. The other four wait for the button.
 */
const first_features = 4;

/** The reasons for choosing the app. */
@Component({
  selector: 'qf-features-choose-section',
  imports: [pageParts],
  template: `
    <section class="qf-card" aria-labelledby="choose-title">
      <h2 id="choose-title">Why people choose Quillfin</h2>
      <ul id="all-features">
        @for (feature of features; track feature.name) {
          @if (showAllFeatures() || $index < first) {
            <li>
              <span class="qf-tile"><qf-icon [src]="feature.icon" /></span>
              <div>
                <h3 class="qf-name">
                  {{ feature.name }}
                  @if (feature.premium) {
                    <span class="qf-tag">Premium</span>
                  }
                </h3>
                <p class="qf-support qf-muted">{{ feature.text }}</p>
              </div>
            </li>
          }
        }
      </ul>
      <button
        class="qf-link"
        type="button"
        aria-controls="all-features"
        [attr.aria-expanded]="showAllFeatures()"
        (click)="showAllFeatures.set(!showAllFeatures())"
      >
        Show All Features&nbsp;<qf-icon [src]="down" />
      </button>
    </section>
  `,
  styleUrl: 'homepage-features.scss',
})
export class QfFeaturesChooseSection {
  /**
   * A template reads names from its class, so the module's constants have to be repeated as
   * fields.
   */
  protected readonly features = features;
  protected readonly first = first_features;
  protected readonly down = down;
  /**
   * Both the list and aria-expanded read this signal, so what a screen reader announces stays in
   * step with what is shown.
   */
  protected readonly showAllFeatures = signal(false);
}

/** Members' reviews, and links to the app stores. */
@Component({
  selector: 'qf-features-reviews-section',
  imports: [ReviewStar, StoreButtons],
  template: `
    <section aria-labelledby="reviews-title">
      <h2 id="reviews-title">What members say</h2>
      @if (stories(); as loaded) {
        <div class="reviews" role="group" aria-label="Reviews" tabindex="0">
          @for (review of loaded.reviews; track $index) {
            <figure class="qf-card">
              <review-star [rating]="review.rating" [enable-rating]="false" />
              <h3 class="qf-name">{{ review.heading }}</h3>
              <blockquote>{{ review.review }}</blockquote>
              <figcaption class="qf-support qf-muted">{{ review.reviewer }}</figcaption>
            </figure>
          }
        </div>
      }
      @if (!is_node) {
        <store-buttons />
      }
    </section>
  `,
  styleUrl: 'homepage-features.scss',
})
export class QfFeaturesReviewsSection {
  /**
   * Read once at construction. Where isNode() is true, the store buttons are left out of the
   * markup.
   */
  protected readonly is_node = isNode();
  /** If these can't be loaded, the section is just shorter. */
  protected readonly stories = signal<PlanStories | null>(null);

  constructor() {
    const options = { needs_session: false, events: false, silent: true, retry: 1 };
    // Nothing waits for this chain, so the section renders while it runs. A rejection in the
    // request or in accepted ends in the empty catch: stories stays null, and the heading stands
    // without cards.
    API.fetchV2({ action: 'payments/GetPlanStories', ...options })
      .then(accepted)
      .then((stories) => this.stories.set(stories))
      .catch(() => undefined);
  }
}
