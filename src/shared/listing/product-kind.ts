import type { ProductFilters, ProductPageKind } from '../../../contract/products.ts';
import type { CompareCategory } from '../compare/compare-bar-service';
import type { Filter, FilterValues } from './filters';

/** All that one list of products has of its own. */
export interface ProductKind {
  /** The first part of its address. */
  base: string;
  page: ProductPageKind;
  title: string;
  /** The products in words: "savings accounts". */
  pageName: string;
  filters: readonly Filter[];
  /** The labels by the code that the service knows. The first one holds at the start. */
  sorts: Readonly<Record<string, string>>;
  /** Asked for whatever the member changes. */
  fixed?: ProductFilters;
  /** Addresses below the base that begin with other filters: "cd-rates/1-year". All others name an institution. */
  specials?: Readonly<Record<string, FilterValues>>;
  compare: CompareCategory;
}
