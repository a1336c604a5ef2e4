import { Component, computed, signal } from '@angular/core';
import type { ProductListRequest } from '../../../contract/products.ts';
import { CompareFrame } from '../compare/compare-frame';
import { TouchGestures } from '../directives/touch-gestures';
import { OverlayContent } from '../overlay/overlay-content';
import { extraname } from './loan-facts';
import { CompareFetch } from './product-data';
import { type AnyProduct, detailsOf, figuresOf, isLoan, ratingOf } from './product-texts';

export interface CompareProducts {
  ids: number[];
  /** Where they were chosen: the figures are the same here. */
  list: ProductListRequest;
}

/** The chosen products side by side. */
@Component({
  selector: 'compare-products-ov',
  imports: [CompareFrame, TouchGestures],
  templateUrl: 'compare-products-ov.html',
  styleUrl: 'compare-products-ov.scss',
})
export class CompareProductsOv extends OverlayContent<CompareProducts, never> {
  protected readonly products = signal<AnyProduct[]>([]);

  /** Each with its value for every product. What a product doesn't have is a dash. */
  protected readonly rows = computed(() => {
    const facts = this.products().map(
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

  /** What the figures of a loan are for. */
  protected readonly terms = (product: AnyProduct): string => (isLoan(product) ? extraname(product) : '');

  protected readonly Load = async (): Promise<void> => this.products.set(await CompareFetch(this.data()));
}
