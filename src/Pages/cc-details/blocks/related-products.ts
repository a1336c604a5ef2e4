/*
 * Turns related items into a list of links, each with a picture, a rating and, where possible, a
 * checkbox for comparing. The inputs pass through three computed values that settle the heading,
 * the picture and the checkbox, so the template only has to test for missing values. The `cards`
 * input affects both the pictures and the heading.
 */
import { Component, computed, input } from '@angular/core';
import type { RelatedItem } from '../../../../contract/cards.ts';
import { CardArt } from '../../../shared/cards/card-art';
import { CreditCard } from '../../../shared/cards/credit-card';
import type { CompareCategory } from '../../../shared/compare/compare-bar-service';
import { CompareCheck } from '../../../shared/compare/compare-check';
import { ProductLogo } from '../../../shared/compare/product-logo';
import { TouchGestures } from '../../../shared/directives/touch-gestures';
import { pageParts } from '../../../shared/forms/page-parts';
import { ReviewStar } from '../../../shared/reviews/review-star';
import { isNativeApp } from '../../../shared/util/platform';

/** Links to similar products. The first may be a paid offer, which is labeled as such. */
@Component({
  selector: 'related-products',
  imports: [CardArt, CompareCheck, pageParts, ProductLogo, ReviewStar, TouchGestures],
  template: `
    <section class="qf-card" [attr.aria-label]="heading()">
      <div class="qf-card-head">
        <h2>{{ heading() }}</h2>
      </div>
      <ul>
        @for (item of items(); track item.id) {
          <li>
            @if (item.card) {
              <card-art [card]="item.card" />
            } @else {
              <product-logo [name]="item.issuer" />
            }
            <div>
              <a class="qf-name" zing-url [href]="item.link" [cleanHTML]="item.name"></a>
              @if (item.offer) {
                <span class="qf-tag">Sponsored</span>
              }
              <p class="qf-support qf-muted">{{ item.issuer }}</p>
              <review-star [enable-rating]="false" [rating]="item.rating" />
              @if (category(); as category) {
                <compare-check [category]="category" [item]="item" />
              }
            </div>
          </li>
        }
      </ul>
    </section>
  `,
  styles: `
    ul {
      display: grid;
      gap: 16px;
      margin: 0;
      padding: 0;
      list-style: none;
    }
    li {
      display: flex;
      gap: 14px;
    }
    li > div {
      flex: 1;
      min-width: 0;
    }
    p {
      margin: 0;
    }
    a {
      color: var(--qf-primary);
      text-decoration: none;
    }
    .qf-tag {
      margin-left: 8px;
    }
  `,
})
export class NgRelatedProducts {
  /**
   * Replaces the computed heading. An empty string counts as a title too, since only a missing one
   * falls through.
   */
  readonly title = input<string>();
  readonly relatedItems = input.required<readonly RelatedItem[]>();
  /**
   * True draws card art for each item, false shows the issuer's logo.
   */
  readonly cards = input(false);
  /** The comparison that these products can be added to. Phones have no room for it in a list. */
  readonly compare = input<CompareCategory>();

  /**
   * Undefined removes the checkbox from every item. That happens in the native app, and wherever
   * the parent names no comparison.
   */
  protected readonly category = computed(() => (isNativeApp() ? undefined : this.compare()));
  /**
   * The partner heading needs `cards` and a "Y" for every item, so a single item without it
   * switches the list to the general heading.
   */
  protected readonly heading = computed(
    () =>
      this.title() ??
      (this.cards() && this.relatedItems().every(({ affiliate }) => affiliate === 'Y')
        ? 'Related Credit Cards From Our Partners'
        : 'People Also Apply For'),
  );
  /**
   * The items carry no full card record, so a CreditCard is built from the id, name and issuer,
   * enough for the picture. The null for other products makes the template choose the logo. The
   * original fields stay, as the link, rating and checkbox use them.
   */
  protected readonly items = computed(() =>
    this.relatedItems().map((item) => ({
      ...item,
      card: this.cards() ? new CreditCard({ id: item.id, name: item.name, issuer: item.issuer }) : null,
    })),
  );
}
