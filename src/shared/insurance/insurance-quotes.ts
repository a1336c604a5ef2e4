import { Component, computed, input, linkedSignal, type OnInit, output, signal } from '@angular/core';
import type { InsuranceOffer } from '../../../contract/insurance.ts';
import { DisclosureComponent } from '../cards/disclosure-box';
import { Plume } from '../display/plume';
import { HttpAborted, HttpFailure } from '../http/failure';
import type { Pairs } from '../pixels/pixel';
import { InsuranceOfferItem } from './insurance-offer';
import { QuoteFilterBar } from './quote-filters';
import { queryOf, resetFilters } from './quote-rules';
import { GetQuotes, type QuoteQuery } from './quotes';

/** Quotes, and above them what they depend on. Each change asks anew. */
@Component({
  selector: 'insurance-quotes',
  imports: [DisclosureComponent, InsuranceOfferItem, Plume, QuoteFilterBar],
  templateUrl: 'insurance-quotes.html',
  styleUrl: 'insurance-quotes.scss',
})
export class InsuranceQuotes implements OnInit {
  /** What is known at first. */
  readonly start = input.required<QuoteQuery>();
  /** The quotes for that, where the page has them already. */
  readonly first = input<readonly InsuranceOffer[]>();
  readonly adview_extra = input<Pairs>({});
  /** Said again once the list is closed: the address that is changed before belongs to the list. */
  readonly filtersChange = output<QuoteQuery>();

  protected readonly filters = linkedSignal(() => this.start());
  protected readonly offers = linkedSignal(() => this.first());
  protected readonly loading = signal(false);
  protected readonly failed = signal(false);
  protected readonly placeholders = [1, 2, 3];
  protected readonly heard = computed(() => {
    if (this.loading()) return 'Loading Results';
    const count = this.offers()?.length;
    return count ? `${count} ${count === 1 ? 'quote' : 'quotes'}` : '';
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

  /** The quotes from before stay until others come. */
  protected async doFilters(): Promise<void> {
    this.loading.set(true);
    this.failed.set(false);
    try {
      this.offers.set(await GetQuotes(this.filters(), { id: 'ci-filters' }));
      this.loading.set(false);
    } catch (failure) {
      // A newer request has taken its place, and loads still.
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
