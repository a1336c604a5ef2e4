import { Directive, signal } from '@angular/core';
import type { QuoteFilters } from '../../../contract/insurance.ts';
import { navigateTo } from '../core/navigate';
import type { AdPixelViewDirective } from '../pixels/ad-pixel-view';
import { withQuery } from '../pixels/pixel';

/** A few questions, and the way to the quotes. Members say what they ask, and what is wrong with the answers. */
@Directive()
export abstract class CarInsuranceWidget {
  /** What is wrong, as long as it is. */
  protected readonly error_msg = signal('');

  /** The results tell the service which view led to them. */
  protected GetQuote(params: QuoteFilters, { viewId: viewid }: AdPixelViewDirective): void {
    if (!this.error_msg()) navigateTo(withQuery('/ci/results', { ...params, viewid }));
  }
}
