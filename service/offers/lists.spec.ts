/*
 * Checks the lists of loans and accounts against the seed: each offer must turn up in its own
 * institution's list, with amounts that the institution accepts. The find helper collects every
 * page, so an offer's position doesn't matter. The list entry must also equal what a lookup by id
 * returns for the same request, which keeps the two ways of reading an offer in step.
 */
import { expect, test } from '@playwright/test';
import type { ProductFilters, ProductList, ProductListRequest, ProductType } from '../../contract/products.ts';
import { loans } from '../seed/loan-offers.ts';
import { products } from '../seed/products.ts';
import { loanList, loansById } from './loan-offers.ts';
import { productList, productsById } from './products.ts';

/** Finds a product on any page of a list. */
function find<Offer extends ProductList['people'][number]>(
  id: number,
  list: (request: { p: number }) => ProductList<Offer>,
): Offer | undefined {
  const { totalPages } = list({ p: 1 });
  return Array.from({ length: totalPages }, (_, i) => list({ p: i + 1 }).people)
    .flat()
    .find((offer) => offer.id === id);
}

// These two requests sit at opposite extremes of amount and credit, so the lists have to adjust
// the amount to what each lender takes.
for (const wanted of [
  { amt: '1', dp: '0', crd: 'ex', income: '1' },
  { amt: '9000000', dp: '0', crd: 'bd', income: '1' },
] satisfies ProductFilters[])
  test(`a lender's list has all its loans, as it gives them, also for ${JSON.stringify(wanted)}`, () => {
    for (const { offer, page, use, amounts, min_down, credit } of loans) {
      const request = { ...wanted, page, li: use, inst: offer.inst_slug };
      const loan = find(offer.id, ({ p }) => loanList(page, { ...request, p }));
      const { loan_amt = 0, down_payment = 0, rate } = loan ?? {};
      const title = `${offer.inst_name}, ${offer.name}`;
      expect(loan, title).toBeDefined();
      expect(amounts[0] <= loan_amt && loan_amt <= amounts[1], title).toBe(true);
      // The share is taken of loan and down payment together: 20,000 down with a loan of 80,000 is
      // 20%. No down payment counts as 0.
      expect(((down_payment ?? 0) / (loan_amt + (down_payment ?? 0))) * 100, title).toBeGreaterThanOrEqual(
        min_down ?? 0,
      );
      // The listed rate has to be one that the lender gives for a credit level it accepts, even if
      // the request names another level.
      const rates = credit.map((crd) => loansById(page, [offer.id], { ...request, crd })[0]?.rate);
      expect(rates, title).toContain(rate);
      expect(loansById(page, [offer.id], request), title).toEqual([loan]);
    }
  });

/**
 * Being a Record over ProductType, this stops compiling when a new type has no list.
 */
const lists: Record<ProductType, Omit<ProductListRequest, 'inst'>> = {
  Savings: { page: 'savings' },
  'Money Market': { page: 'savings' },
  CD: { page: 'savings', at: 'cd' },
  Checking: { page: 'checking' },
  'Prepaid Card': { page: 'checking', dca: 'y' },
};

test("a bank's list has all its accounts, with a balance that they take", () => {
  for (const { offer } of products) {
    const request = { ...lists[offer.pdtType], inst: offer.inst_slug, da: '1' };
    const account = find(offer.id, ({ p }) => productList({ ...request, p }));
    expect(account?.balance, `${offer.inst_name}, ${offer.name}`).toBeGreaterThanOrEqual(offer.min_to_open);
    expect(productsById([offer.id], request)).toEqual([account]);
  }
});

// Rounding is the risk here. For a lender that wants 20% down, a loan of 312,344 needs exactly
// 78,086, but 312,345 needs 78,086.25; rounded down, that would miss the minimum and shorten the
// list.
test('the assumed down payment is enough for every mortgage lender, whatever the amount', () => {
  const [even, odd] = ['312344', '312345'].map((amt) => loanList('mrtg-rates', { page: 'mrtg-rates', amt }).total);
  expect(odd).toBe(even);
});
