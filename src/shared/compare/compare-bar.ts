import { Component, computed, inject, input, output } from '@angular/core';
import { type CompareCategory, CompareBarService, type CompareItem } from './compare-bar-service';
import { counted } from '../util/numbers';
import { ProductLogo } from './product-logo';

/**
 * Appears at the bottom of the screen once a product is chosen. In the document it belongs before the list, so that the
 * keyboard gets there quickly. The page opens the comparison, because it knows the products.
 */
@Component({
  selector: 'compare-bar',
  imports: [ProductLogo],
  templateUrl: 'compare-bar.html',
  styleUrl: 'compare-bar.scss',
})
export class CompareBar {
  readonly category = input.required<CompareCategory>();
  readonly openCompare = output<CompareItem[]>();

  private readonly _srv = inject(CompareBarService);
  protected readonly items = computed(() => this._srv.getSavedProducts(this.category()));
  protected readonly announcement = computed(() => {
    const count = this.items().length;
    return count ? `${counted(count, this.category().base === 'Credit Cards' ? 'card' : 'product')} to compare` : '';
  });

  protected removeOne(item: CompareItem): void {
    this._srv.toggleCompare({ compare: false, item });
  }

  protected resetCompare(): void {
    this._srv.clearSavedProducts(this.category());
  }
}
