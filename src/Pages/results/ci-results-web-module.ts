/*
 * Turns the query of the address into quote filters, loads the first offers before the page opens,
 * and hands both to the quotes component. When the filters change there, the page only updates its
 * title and the address. The guard's data stays as it was on arrival, so the view id that is
 * passed along doesn't change either.
 */
import { Location } from '@angular/common';
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { type InsuranceOffer, insuranceTypes } from '../../../contract/insurance.ts';
import { pageParts } from '../../shared/forms/page-parts';
import { InsuranceQuotes } from '../../shared/insurance/insurance-quotes';
import { queryOf, typeOf } from '../../shared/insurance/quote-rules';
import { GetQuotes, type QuoteQuery } from '../../shared/insurance/quotes';
import { type Address, pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';

interface Results {
  filters: QuoteQuery;
  ads: InsuranceOffer[];
}

class DataGuard extends RouteGuard<Results> {
  override readonly access = 'any';

  async onEnter({ query }: Address): Promise<Results> {
    const filters = queryOf(query);
    return { filters, ads: await GetQuotes(filters, { initial: true, retry: 2 }) };
  }
}

/**
 * Insurance quotes for the filters in the address. Changing a filter changes the address, so it can be saved and
 * shared.
 */
@Component({
  selector: 'ci-results',
  imports: [InsuranceQuotes, pageParts],
  template: `
    <page-head with_back [title]="title()" />
    <div class="qf-main own">
      <insurance-quotes
        [start]="data().filters"
        [first]="data().ads"
        [adview_extra]="extra()"
        (filtersChange)="WriteAddress($event)"
      />
    </div>
  `,
})
export class CIResultsComp extends RoutePage<Results> {
  private readonly _location = inject(Location);

  /**
   * Starts from the filters in the address and is then overwritten by WriteAddress, so the title
   * follows the chosen type. New route data resets it.
   */
  private readonly _type = linkedSignal(() => typeOf(this.data().filters));
  protected readonly title = computed(() => `${insuranceTypes[this._type()]} Quotes`);
  /** Links the quotes to the view that led here. */
  protected readonly extra = computed(() => ({ adview_start_view_id: this.data().filters['viewid'] }));

  protected WriteAddress(filters: QuoteQuery): void {
    this._type.set(typeOf(filters));
    const query = new URLSearchParams(filters as Record<string, string>);
    // Replaces the current history entry without a router navigation, so the guard doesn't load
    // the offers a second time. Passing history.state on keeps what is stored with the entry.
    this._location.replaceState('/ci/results', query.toString(), history.state);
  }
}

export const RoutePageModule = pageRoutes(CIResultsComp, DataGuard);
