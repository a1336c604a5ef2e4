/*
 * Sends the requests for product lists, additional content and comparisons, with the same options
 * for all three. Each answer passes through `accepted` before the caller gets it. Failures aren't
 * caught here, so callers such as `ListingMore` and `ProductPage` handle `HttpFailure` themselves.
 */
import type { ProductCalls, ProductList, ProductListMore, ProductListRequest } from '../../../contract/products.ts';
import { API } from '../api/api';
import { accepted } from '../data/data-module';

// Visitors can load products too. The page itself shows what failed.
const open = { needs_session: false, events: false, retry: 1 } as const;

export const ProductListFetch = async (data: ProductListRequest): Promise<ProductList> =>
  accepted(await API.fetchV2({ ...open, action: 'products/list', data }));

export const ProductMoreFetch = async (data: ProductListRequest): Promise<ProductListMore> =>
  accepted(await API.fetchV2({ ...open, action: 'products/more', data }));

type Compare = ProductCalls['products/compare'];

/**
 * Returns only the `people` part of the answer, unlike the other two.
 */
export const CompareFetch = async (data: Compare['data']): Promise<Compare['answer']['people']> =>
  accepted(await API.fetchV2({ ...open, action: 'products/compare', data })).people;
