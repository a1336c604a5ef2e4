import { Component, computed, signal } from '@angular/core';
import type { ProductListRequest } from '../../../contract/products.ts';
import { CompareFrame } from '../compare/compare-frame';
import { TouchGestures } from '../directives/touch-gestures';
import { MembersOnly } from '../display/members-only';
import { OverlayContent } from '../overlay/overlay-content';
import type { Fact } from './facts';
import { extraname } from './loan-facts';
import { CompareFetch } from './product-data';
import { type AnyProduct, detailsOf, figuresOf, isLoan, ratingOf } from './product-texts';

export interface CompareProducts {
  ids: number[];
  /** The request of the list in which they were chosen, so that the figures here are the same. */
  list: ProductListRequest;
}

/** Shows the chosen products side by side. */
@Component({
  selector: 'compare-products-ov',
  imports: [CompareFrame, MembersOnly, TouchGestures],
  templateUrl: 'compare-products-ov.html',
  styleUrl: 'compare-products-ov.scss',
})
export class CompareProductsOv extends OverlayContent<CompareProducts, never> {
  protected readonly products = signal<AnyProduct[]>([]);

  /** A row for each fact, with one value per product. A missing value is a dash. */
  protected readonly rows = computed(() => {
    const facts = this.products().map(
      (product) =>
        new Map(
          [
            ...figuresOf(product),
            ...detailsOf(product),
            { label: 'Quillfin Rating', value: ratingOf(product)?.final_qf_rating ?? '—' },
            { label: 'User Reviews', value: product.rating.toFixed(1) },
          ].map(({ label, value, compared = [label, value] }: Fact): [string, string] => compared),
        ),
    );
    const labels = [...new Set(facts.flatMap((product_facts) => [...product_facts.keys()]))];
    return labels.map((label) => ({ label, values: facts.map((product_facts) => product_facts.get(label) ?? '—') }));
  });

  /** The amount and the term that the figures of a loan apply to. */
  protected readonly terms = (product: AnyProduct): string => (isLoan(product) ? extraname(product) : '');

  protected readonly Load = async (): Promise<void> => this.products.set(await CompareFetch(this.data()));
}
