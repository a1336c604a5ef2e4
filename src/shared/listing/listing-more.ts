/*
 * Loads additional content whenever the `request` input changes, and keeps the latest usable
 * answer in `more`. An effect watches the input and hands the request to `_Load`, which fetches
 * and stores the answer with the place it was asked for. If the call fails, `more` keeps what it
 * had: null, or the previous answer.
 */
import { Component, effect, input, signal, untracked } from '@angular/core';
import type { ProductListMore, ProductListRequest } from '../../../contract/products.ts';
import type { CompareCategory } from '../compare/compare-bar-service';
import { ProductLogo } from '../compare/product-logo';
import { TouchGestures } from '../directives/touch-gestures';
import { ngCrossLinks } from '../display/ng-cross-links';
import { ngRating } from '../reviews/rating-box';
import { ExpertAnswersComponent } from '../experts/expert-answers';
import { ExpertsGalleryComponent } from '../experts/experts-gallery';
import { HttpFailure } from '../http/failure';
import { ngProduct } from './ng-product';
import { ProductMoreFetch } from './product-data';
import type { ProductKind } from './product-kind';

/** More information below a list: the institutions, and answers from experts. The list works without it. */
@Component({
  selector: 'listing-more',
  imports: [
    ExpertAnswersComponent,
    ExpertsGalleryComponent,
    ngCrossLinks,
    ngProduct,
    ngRating,
    ProductLogo,
    TouchGestures,
  ],
  templateUrl: 'listing-more.html',
  styleUrl: 'listing-more.scss',
})
export class ListingMore {
  /** The request of the list, without the filters that don't matter here. */
  readonly request = input.required<ProductListRequest>();
  readonly kind = input.required<ProductKind>();
  readonly compare = input.required<CompareCategory>();

  /** Includes the place for which it was loaded. */
  protected readonly more = signal<(ProductListMore & { loc?: string }) | null>(null);

  constructor() {
    effect(() => {
      const request = this.request();
      // Keeps signals that are read while `_Load` starts from becoming dependencies, so that only
      // a new request runs the effect again.
      untracked(() => void this._Load(request));
    });
  }

  private async _Load(request: ProductListRequest): Promise<void> {
    try {
      const more = await ProductMoreFetch(request);
      // The input can change during the call. Requests are compared by identity, so a late answer
      // to an earlier one is dropped.
      if (request === this.request()) this.more.set({ ...more, loc: request.loc });
    } catch (failure) {
      // Only HTTP failures are ignored. Others stay visible as unhandled rejections, because the
      // effect discards the promise.
      if (!(failure instanceof HttpFailure)) throw failure;
    }
  }
}
