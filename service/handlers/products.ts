import { isLoanPage, loanList, loansById } from '../loan-offers.ts';
import { productList, productsById } from '../products.ts';
import { on } from '../registry.ts';

on('products/list', ({ data }) => (isLoanPage(data.page) ? loanList(data.page, data) : productList(data)), {
  session: false,
});

on(
  'products/compare',
  ({ data: { ids, list } }) => ({
    people: isLoanPage(list.page) ? loansById(list.page, ids, list) : productsById(ids, list.da),
  }),
  { session: false },
);
