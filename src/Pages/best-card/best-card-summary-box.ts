/*
 * Lists the winning products in short rows, each with a link to apply or to learn more. `rows`
 * picks products from the sections and passes each to `rowOf`, which settles names, links and
 * rating, so that the template only tests which fields are filled. `rows` is computed, so it
 * follows changes of `sections`.
 */
import { Component, computed, input } from '@angular/core';
import type { BestOfProduct, BestOfSection } from '../../../contract/best-of.ts';
import { detailsPage } from '../../shared/cards/card-summary';
import { CreditCard } from '../../shared/cards/credit-card';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { MembersOnly } from '../../shared/display/members-only';
import { ratingOf } from '../../shared/listing/product-texts';
import { hasSession } from '../../shared/session/user-session';
import { isApplyButtonVisible } from './rules';

interface Row {
  /**
   * Not a sufficient key alone: a product that wins for two purposes gives two rows with this id,
   * so the template tracks purpose and id together.
   */
  id: string;
  /** The purpose that it was picked for. */
  purpose: string;
  name: string;
  /**
   * Already text. For a card, a rating of 4 becomes "4.0", and even 0 becomes "0.0", which the
   * template still shows.
   */
  rating?: string;
  /**
   * Takes precedence over `details` in the template. If it is missing, the row falls back to the
   * link for more details.
   */
  apply?: string;
  /** The page with more details, for products that can't be applied for here. */
  details?: string | null;
  rates?: string;
  /** See `OfferRecord`. */
  must_join?: string;
}

/**
 * Handles both kinds of product: one with a `card` record is read through `CreditCard`, any other
 * from the product's own fields. The apply link, the rates and `must_join` are filled only if the
 * apply button is allowed, so a row without that permission can offer only its details page.
 */
function rowOf(product: BestOfProduct, purpose: string): Row {
  const card = product.card && new CreditCard(product.card);
  const can_apply = isApplyButtonVisible(product, hasSession());
  return {
    id: product.ID,
    purpose,
    name: card?.getNameVO() ?? product.NAME,
    rating: card ? card.getFinalQFRating()?.toFixed(1) : product.product && ratingOf(product.product)?.final_qf_rating,
    apply: can_apply ? (card?.getApplyLink() ?? product.product?.webLink) : undefined,
    details: card ? detailsPage(card) : product.DETAILS_HTML_PAGE,
    rates: can_apply && card?.hasRates() ? card.getRatesLink() : undefined,
    must_join: can_apply ? (product.card ?? product.product)?.must_join : undefined,
  };
}

/** All winners at a glance, for readers who don't want the details. */
@Component({
  selector: 'best-card-summary-box',
  imports: [MembersOnly, TouchGestures],
  template: `
    <section class="qf-card" aria-labelledby="summary">
      <h2 id="summary">Summary</h2>
      <ul>
        @for (row of rows(); track row.purpose + row.id) {
          <li>
            <div>
              @if (row.purpose) {
                <span class="qf-caption qf-muted">{{ row.purpose }}</span>
              }
              <p class="qf-name">{{ row.name }}</p>
              <p class="qf-support qf-muted">
                @if (row.rating) {
                  <b>{{ row.rating }}</b> Quillfin Rating
                }
                @if (row.rates) {
                  · <a class="qf-link" target="_blank" zing-url [href]="row.rates">Rates &amp; Fees</a>
                }
              </p>
              @if (row.must_join; as union) {
                <members-only [union]="union" />
              }
            </div>
            @if (row.apply) {
              <a
                class="qf-link"
                target="_blank"
                zing-url
                [attr.aria-label]="'Apply Now: ' + row.name"
                [href]="row.apply"
                >Apply Now</a
              >
            } @else if (row.details) {
              <a class="qf-link" zing-url [attr.aria-label]="'Learn More: ' + row.name" [href]="row.details"
                >Learn More</a
              >
            }
          </li>
        }
      </ul>
    </section>
  `,
  styles: `
    h2,
    p,
    ul {
      margin: 0;
    }
    h2 {
      font-size: 1.0625rem;
      font-weight: 640;
    }
    ul {
      padding: 0;
      list-style: none;
    }
    li {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 16px;
      padding: 14px 0;
    }
    li + li {
      border-top: 1px solid var(--qf-line);
    }
    li:last-child {
      padding-bottom: 0;
    }
    li > a {
      flex: none;
    }
  `,
})
export class ngBestCardSummaryBox {
  readonly sections = input.required<readonly BestOfSection[]>();

  /** The winner of each purpose; if there is only one purpose, all of its picks. */
  protected readonly rows = computed(() => {
    // Without sections, `first` is undefined and the code goes on to the last return, which gives
    // no rows.
    const [first, ...others] = this.sections();
    // A single section with four cards gives four rows.
    if (first && !others.length) return first.cards.map((card) => rowOf(card, ''));
    // Three sections give at most three rows. `slice(0, 1)` takes the first card, so the order of
    // `cards` decides the winner, and a section without cards adds no row.
    return this.sections().flatMap(({ LINK_NAME, cards }) => cards.slice(0, 1).map((card) => rowOf(card, LINK_NAME)));
  });
}
