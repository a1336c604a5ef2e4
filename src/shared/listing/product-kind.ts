import type { LoanRecord, ProductFilters, ProductPageKind } from '../../../contract/products.ts';
import type { CompareCategory } from '../compare/compare-bar-service';
import type { Pairs } from '../pixels/pixel';
import type { ChoiceFilter, Filter, FilterValues } from './filters';

/** Everything that is specific to one list of deposits or loans. `ProductPage` shows them all. */
export interface ProductKind {
  /** The first part of the list's address. */
  base: string;
  page: ProductPageKind;
  title: string;
  /** The name of the products, such as "savings accounts". */
  pageName: string;
  /** Variants of the same list, one of which is always chosen, such as loans for a new or a used car. */
  producttype?: ChoiceFilter;
  filters: readonly Filter[];
  /** The texts of the sort orders, by the code that the service uses. The first one is the default. */
  sorts: Readonly<Record<string, string>>;
  /** Filters that are always sent, unless the member changes them. */
  fixed?: ProductFilters;
  /** Turns changed filters into fields of the request. Without it, they have the same names as in the address. */
  searchParam?: (changed: FilterValues) => ProductFilters;
  /** More data for the pixels of a loan. */
  pixel_params?: (loan: LoanRecord) => Pairs;
  /**
   * Addresses below the base that start with certain filters, such as "cd-rates/1-year". All others are the names of
   * institutions.
   */
  specials?: Readonly<Record<string, FilterValues>>;
  compare: CompareCategory;
}
