import { Component, computed, type OnInit, signal } from '@angular/core';
import type { ProductListRequest } from '../../../contract/products.ts';
import { HttpFailure } from '../http/failure';
import { TouchGestures } from '../directives/touch-gestures';
import { OverlayContent } from '../overlay/overlay-content';
import { CompareFetch } from './product-data';
import { type AnyProduct, detailsOf, figuresOf, ratingOf } from './product-texts';

export interface CompareProducts {
  ids: number[];
  /** Where they were chosen: the figures are the same here. */
  list: ProductListRequest;
}

/** The chosen products side by side. */
@Component({
  selector: 'compare-products-ov',
  imports: [TouchGestures],
  templateUrl: 'compare-products-ov.html',
  styleUrl: 'compare-products-ov.scss',
})
export class CompareProductsOv extends OverlayContent<CompareProducts, never> implements OnInit {
  protected readonly products = signal<AnyProduct[] | null>(null);
  protected readonly failed = signal(false);

  /** Each with its value for every product. What a product doesn't have is a dash. */
  protected readonly rows = computed(() => {
    const facts = (this.products() ?? []).map(
      (product) =>
        new Map(
          [
            ...figuresOf(product),
            ...detailsOf(product),
            { label: 'Quillfin Rating', value: ratingOf(product)?.final_qf_rating ?? '—' },
            { label: 'User Reviews', value: product.rating.toFixed(1) },
          ].map(({ label, value }) => [label, value]),
        ),
    );
    const labels = [...new Set(facts.flatMap((one) => [...one.keys()]))];
    return labels.map((label) => ({ label, values: facts.map((one) => one.get(label) ?? '—') }));
  });

  ngOnInit(): void {
    void this.Load();
  }

  protected async Load(): Promise<void> {
    this.failed.set(false);
    try {
      this.products.set(await CompareFetch(this.data()));
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.failed.set(true);
    }
  }
}
