/*
 * Shows one insurer's monthly price, rating and selling points, and links to its quote page. The
 * article carries the pixel directive, which receives the offer's id, its place in the list and
 * any extra data from the parent. A tap on the link triggers the click pixel through that
 * directive, and the link itself opens the address. The component only derives the address; the
 * rest comes straight from its inputs.
 */
import { booleanAttribute, Component, computed, input } from '@angular/core';
import type { InsuranceOffer } from '../../../contract/insurance.ts';
import { ProductLogo } from '../compare/product-logo';
import { TouchGestures } from '../directives/touch-gestures';
import { ngRating } from '../reviews/rating-box';
import { MoneyFormat } from '../pipes/money-format';
import { AdPixelViewDirective } from '../pixels/ad-pixel-view';
import type { Pairs } from '../pixels/pixel';
import { getQuoteUrl } from './quotes';

/** A company's price, with a link to its own site. The content shows below the company's name. */
@Component({
  selector: 'insurance-offer',
  imports: [AdPixelViewDirective, MoneyFormat, ngRating, ProductLogo, TouchGestures],
  template: `
    <article
      #ad="adPixel"
      [class.qf-card]="!plain()"
      ad-pixel
      [ad-id]="offer().id + 'i'"
      [click-url]="url()"
      [adview-totals]="totals()"
      [adview-position]="position()"
      [adview_extra]="adview_extra()"
      [attr.aria-label]="offer().name"
    >
      <header>
        <product-logo [name]="offer().name" />
        <div>
          <h2 class="qf-name">{{ offer().name }}</h2>
          <rating-box
            [rating]="offer().rating"
            [reviews]="offer().reviews"
            [reviews-link]="'/profile/' + offer().slug"
            [show-hover]="false"
            [aggregate-rating]="false"
          />
        </div>
        <p class="price">
          <span class="qf-figure-md">{{ offer().monthly | moneyformat: '$' }}</span>
          <span class="qf-caption qf-muted">a month</span>
        </p>
      </header>
      <ng-content />
      <p class="headline">{{ offer().headline }}</p>
      <ul class="qf-support qf-muted">
        @for (point of offer().points; track point) {
          <li>{{ point }}</li>
        }
      </ul>
      <a
        class="qf-button tonal"
        ad-link
        zing-url
        target="_blank"
        [href]="url()"
        [attr.aria-label]="'Get a Quote: ' + offer().name"
        (onTapUrl)="ad.TriggerClickPixel({ should_return: true })"
        >Get a Quote</a
      >
    </article>
  `,
  styleUrl: 'insurance-offer.scss',
})
export class InsuranceOfferItem {
  /**
   * The pixel gets the id with an "i" at the end, so offer 12 is reported as "12i". The points are
   * tracked by their own text in the template, so no two points of an offer should be the same.
   */
  readonly offer = input.required<InsuranceOffer>();
  readonly totals = input<number>();
  /**
   * Passed on to the pixel together with totals. Both may be left out and are then undefined.
   */
  readonly position = input<number>();
  readonly adview_extra = input<Pairs>({});
  /** Leaves out the frame, for offers that are already inside a card. */
  readonly plain = input(false, { transform: booleanAttribute });

  /**
   * The pixel's click-url and the link's href share this value, so the reported address and the
   * opened one can't drift apart. It depends on the offer's id alone and is worked out again when
   * another offer is set.
   */
  protected readonly url = computed(() => getQuoteUrl(this.offer().id));
}
