import type { LoanRecord, ProductFilters, ProductPageKind } from '../../../contract/products.ts';
import type { CompareCategory } from '../compare/compare-bar-service';
import type { Pairs } from '../pixels/pixel';
import type { ChoiceFilter, Filter, FilterValues } from './filters';

/** All that one list of products has of its own. */
export interface ProductKind {
  /** The first part of its address. */
  base: string;
  page: ProductPageKind;
  title: string;
  /** The products in words: "savings accounts". */
  pageName: string;
  /** Lists that share all else, one of which is always shown: loans for a new car, a used one, and so on. */
  producttype?: ChoiceFilter;
  filters: readonly Filter[];
  /** The labels by the code that the service knows. The first one holds at the start. */
  sorts: Readonly<Record<string, string>>;
  /** Asked for unless the member changes it. */
  fixed?: ProductFilters;
  /** What was changed, under the names that the request has for it. Without this they are those of the address. */
  searchParam?: (changed: FilterValues) => ProductFilters;
  /** More pairs for the pixels of a loan. */
  pixel_params?: (loan: LoanRecord) => Pairs;
  /** Addresses below the base that begin with other filters: "cd-rates/1-year". All others name an institution. */
  specials?: Readonly<Record<string, FilterValues>>;
  compare: CompareCategory;
}
