import { Component, computed, inject, input, output } from '@angular/core';
import { type CompareCategory, CompareBarService, type CompareItem } from './compare-bar-service';
import { ProductLogo } from './product-logo';

/** Appears below a list once a product is chosen. The page opens the comparison, because it knows the products. */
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

  protected removeOne(item: CompareItem): void {
    this._srv.toggleCompare({ compare: false, item });
  }

  protected resetCompare(): void {
    this._srv.clearSavedProducts(this.category());
  }
}
