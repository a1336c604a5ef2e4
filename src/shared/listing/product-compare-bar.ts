import { Component, input, viewChild } from '@angular/core';
import type { ProductListRequest, ProductPageKind } from '../../../contract/products.ts';
import { CompareBar } from '../compare/compare-bar';
import type { CompareCategory, CompareItem } from '../compare/compare-bar-service';
import { ngModalDialog } from '../overlay/modal-dialog';

interface Compared extends CompareCategory {
  /** The list that has them. */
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

/** With what a product of this type is compared outside of its list. */
export const comparedIn = (pdtType: string | undefined): Compared | undefined => compared[pdtType ?? ''];

/** Stands at the end of a page with products that can be compared. */
@Component({
  selector: 'product-compare-bar',
  imports: [CompareBar, ngModalDialog],
  template: `
    <compare-bar [category]="category()" (openCompare)="Open($event)" />
    <modal-dialog />
  `,
})
export class ProductCompareBar {
  readonly category = input.required<CompareCategory>();
  /** Where they were chosen: the figures are the same side by side. */
  readonly list = input.required<ProductListRequest>();

  private readonly _dialog = viewChild.required(ngModalDialog);

  protected async Open(items: CompareItem[]): Promise<void> {
    const { CompareProductsOv } = await import('./compare-products-ov');
    await this._dialog().Ask(CompareProductsOv, { ids: items.map(({ pid }) => Number(pid)), list: this.list() });
  }
}
