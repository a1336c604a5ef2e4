import { productList, productsById } from '../products.ts';
import { on } from '../registry.ts';

on('products/list', ({ data }) => productList(data), { session: false });

on('products/compare', ({ data: { ids, da } }) => ({ people: productsById(ids, da) }), { session: false });
