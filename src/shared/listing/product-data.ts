import type { ProductList, ProductListRequest, ProductRecord } from '../../../contract/products.ts';
import { API } from '../api/api';
import { accepted } from '../data/data-module';

// Visitors may ask too, and the page itself says what failed.
const open = { needs_session: false, events: false, retry: 1 } as const;

export const ProductListFetch = async (data: ProductListRequest): Promise<ProductList> =>
  accepted(await API.fetchV2({ ...open, action: 'products/list', data }));

export const CompareFetch = async (ids: number[], da?: string): Promise<ProductRecord[]> =>
  accepted(await API.fetchV2({ ...open, action: 'products/compare', data: { ids, da } })).people;
