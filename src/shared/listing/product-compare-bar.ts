import { Component, input } from '@angular/core';
import type { ProductListRequest, ProductPageKind } from '../../../contract/products.ts';
import { CompareBar } from '../compare/compare-bar';
import type { CompareCategory, CompareItem } from '../compare/compare-bar-service';
import { dialogHost } from '../overlay/modal-dialog';

interface Compared extends CompareCategory {
  /** The page with the list of these products. */
  page: ProductPageKind;
}

const savings: Compared = { base: 'Savings Accounts', page: 'savings' };

const compared: Partial<Record<string, Compared>> = {
  Savings: savings,
  'Money Market': savings,
  CD: savings,
  Checking: { base: 'Checking Accounts', page: 'checking' },
  'Prepaid Card': { base: 'Prepaid Debit Cards', page: 'checking' },
  'Personal Loan': { base: 'Personal Loans', page: 'personal-loans' },
};

/** The group in which a product can be compared when it isn't shown in its list. */
export const comparedIn = (pdtType: string | undefined): Compared | undefined => compared[pdtType ?? ''];

/** The comparison bar of pages with products. */
@Component({
  selector: 'product-compare-bar',
  imports: [CompareBar],
  template: '<compare-bar [category]="category()" (openCompare)="Open($event)" />',
})
export class ProductCompareBar {
  readonly category = input.required<CompareCategory>();
  /** The request of the list in which they were chosen, so that the figures are the same in the comparison. */
  readonly list = input.required<ProductListRequest>();

  private readonly _dialog = dialogHost();

  protected async Open(items: CompareItem[]): Promise<void> {
    const { CompareProductsOv } = await import('./compare-products-ov');
    await this._dialog.Ask(CompareProductsOv, { ids: items.map(({ pid }) => Number(pid)), list: this.list() });
  }
}
