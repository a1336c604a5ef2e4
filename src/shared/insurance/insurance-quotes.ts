import { Component, computed, input, linkedSignal, type OnInit, output, signal } from '@angular/core';
import type { InsuranceOffer } from '../../../contract/insurance.ts';
import { DisclosureComponent } from '../cards/disclosure-box';
import { pageParts } from '../forms/page-parts';
import { HttpAborted, HttpFailure } from '../http/failure';
import type { Pairs } from '../pixels/pixel';
import { counted } from '../util/numbers';
import { InsuranceOfferItem } from './insurance-offer';
import { QuoteFilterBar } from './quote-filters';
import { queryOf, resetFilters } from './quote-rules';
import { GetQuotes, type QuoteQuery } from './quotes';

/** Insurance quotes with their filters above. Each change of a filter loads new quotes. */
@Component({
  selector: 'insurance-quotes',
  imports: [DisclosureComponent, InsuranceOfferItem, pageParts, QuoteFilterBar],
  templateUrl: 'insurance-quotes.html',
  styleUrl: 'insurance-quotes.scss',
})
export class InsuranceQuotes implements OnInit {
  /** The filters at the start. */
  readonly start = input.required<QuoteQuery>();
  /** The quotes for those filters, if the page has already loaded them. */
  readonly first = input<readonly InsuranceOffer[]>();
  readonly adview_extra = input<Pairs>({});
  /**
   * Emits again when the open list of a filter closes. The list has its own history entry, so an address set before is
   * lost.
   */
  readonly filtersChange = output<QuoteQuery>();

  protected readonly filters = linkedSignal(() => this.start());
  protected readonly offers = linkedSignal(() => this.first());
  protected readonly loading = signal(false);
  protected readonly failed = signal(false);
  protected readonly placeholders = [1, 2, 3];
  protected readonly announcement = computed(() => {
    if (this.loading()) return 'Loading Results';
    const count = this.offers()?.length;
    return count ? counted(count, 'quote') : '';
  });

  ngOnInit(): void {
    if (!this.first()) void this.doFilters();
  }

  protected changeFilter({ key, value }: { key: string; value: string | undefined }): void {
    this._Apply(queryOf({ ...this.filters(), [key]: value }));
  }

  protected resetFilters(type?: 'all'): void {
    this._Apply(resetFilters(this.filters(), type));
  }

  /** Loads the quotes. The previous ones stay visible meanwhile. */
  protected async doFilters(): Promise<void> {
    this.loading.set(true);
    this.failed.set(false);
    try {
      this.offers.set(await GetQuotes(this.filters(), { id: 'ci-filters' }));
      this.loading.set(false);
    } catch (failure) {
      // A newer request has replaced this one, and is still running.
      if (failure instanceof HttpAborted) return;
      this.loading.set(false);
      if (!(failure instanceof HttpFailure)) throw failure;
      this.failed.set(true);
    }
  }

  private _Apply(filters: QuoteQuery): void {
    this.filters.set(filters);
    this.filtersChange.emit(filters);
    void this.doFilters();
  }
}
