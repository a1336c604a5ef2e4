import { Directive, signal } from '@angular/core';
import type { QuoteFilters } from '../../../contract/insurance.ts';
import { navigateTo } from '../core/navigate';
import type { AdPixelViewDirective } from '../pixels/ad-pixel-view';
import { withQuery } from '../pixels/pixel';

/**
 * The base of widgets that ask a few questions and then lead to quotes. Each widget has its own questions and checks.
 */
@Directive()
export abstract class CarInsuranceWidget {
  /** The current error message; empty if everything is fine. */
  protected readonly error_msg = signal('');

  /** Opens the results. `viewid` tells the service which widget led to them. */
  protected GetQuote(params: QuoteFilters, { viewId: viewid }: AdPixelViewDirective): void {
    if (!this.error_msg()) navigateTo(withQuery('/ci/results', { ...params, viewid }));
  }
}
