import { isLoanPage, loanList, loansById } from '../offers/loan-offers.ts';
import { listMore } from '../offers/product-more.ts';
import type { ListRequest } from '../offers/product-list.ts';
import { productList, productsById } from '../offers/products.ts';
import { eligibilityOf } from '../public/eligibility.ts';
import { on } from '../calls/registry.ts';

const visitor = { by: 'visitor', plan: 'basic' } as const;

const listed = (data: ListRequest) => (isLoanPage(data.page) ? loanList(data.page, data) : productList(data));

on(
  'products/list',
  ({ data, ...caller }) => listed({ ...data, reader: { eligible: eligibilityOf(caller), self: caller.self } }),
  visitor,
);

on('products/more', ({ data }) => listMore(data, listed), visitor);

on(
  'products/compare',
  ({ data: { ids, list } }) => ({
    people: isLoanPage(list.page) ? loansById(list.page, ids, list) : productsById(ids, list.da),
  }),
  visitor,
);
