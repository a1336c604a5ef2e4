/*
 * Lists, extends and compares products for visitors and members. The page decides whether loans or
 * other products are searched, and the reader's eligibility is added to each request on the
 * server.
 */
import { isLoanPage, loanList, loansById } from '../offers/loan-offers.ts';
import { listMore } from '../offers/product-more.ts';
import type { ListRequest } from '../offers/product-list.ts';
import { productList, productsById } from '../offers/products.ts';
import { readerOf } from '../public/eligibility.ts';
import { on } from '../calls/registry.ts';

const listed = (data: ListRequest) => (isLoanPage(data.page) ? loanList(data.page, data) : productList(data));

// The reader comes last in the object, so one in the sent data can't replace it.
on('products/list', 'visitor', ({ data, ...caller }) => listed({ ...data, reader: readerOf(caller) }));

on('products/more', 'visitor', ({ data, ...caller }) =>
  listMore(data, (request) => listed({ ...request, reader: readerOf(caller) })),
);

on('products/compare', 'visitor', ({ data: { ids, list }, ...caller }) => {
  const request = { ...list, reader: readerOf(caller) };
  return { people: isLoanPage(list.page) ? loansById(list.page, ids, request) : productsById(ids, request) };
});
