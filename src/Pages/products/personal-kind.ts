/*
 * Builds the description of the personal loans list from the member's income, which may be
 * unknown, and from the credit level. One table of special lists supplies both the preset filter
 * values in the description and the links to related lists. The description also carries the
 * function that turns filter values into search parameters.
 */
import { type ProductFilters, usualLoans } from '../../../contract/products.ts';
import type { Filter, FilterValues } from '../../shared/listing/filters';
import type { ProductKind } from '../../shared/listing/product-kind';
import { amount, credit, ownCredit } from './loan-filters';
import { institutions, location } from './provider-filters';

/**
 * Each text is both the label and the value, so the purposes named in the special lists have to
 * match these letter for letter.
 */
const purposes = [
  'Debt Consolidation',
  'Home Improvement',
  'Medical Costs',
  'Moving',
  'Wedding',
  'Business',
  'Something Else',
];
/**
 * In months. At first all are selected, as '12,24,36,48,60,72'.
 */
const terms = [12, 24, 36, 48, 60, 72];

/**
 * Renames `inc` to `income` and passes `onl` on only if it is 'y'. So { amt: '5000', inc: '58200',
 * onl: 'n' } becomes { amt: '5000', income: '58200' }. The text '0' is truthy, so an income of
 * zero is still sent; an empty one is dropped.
 */
export const searchParam = ({ inc, onl, ...changed }: FilterValues): ProductFilters => ({
  ...changed,
  ...(inc && { income: inc }),
  ...(onl === 'y' && { onl }),
});

/** Special lists with an address of their own. */
const specials: Record<string, { title: string; values: FilterValues }> = {
  'debt-consolidation': { title: 'Debt Consolidation Loans', values: { pur: 'Debt Consolidation' } },
  'home-improvement': { title: 'Home Improvement Loans', values: { pur: 'Home Improvement' } },
  'bad-credit': { title: 'Personal Loans for Bad Credit', values: { crd: 'bd' } },
  'no-credit-history': { title: 'Personal Loans Without Credit History', values: { crd: 'nc' } },
  'pre-approval': { title: 'Personal Loans with Pre-Approval', values: { onl: 'y' } },
};
/**
 * Made from the same table as the special lists, so the two can't drift apart: 'bad-credit' gives
 * '/personal-loans/bad-credit'.
 */
export const relatedUris = Object.entries(specials).map(([place, { title }]) => ({
  uri: `/personal-loans/${place}`,
  title,
}));

/**
 * Without a known income, the income filter starts at '0' and isn't marked as `front`.
 */
const filters = (income: number | null): Filter[] => [
  amount('amt', 'Loan amount', usualLoans['personal-loans'], [250, 100_000]),
  {
    id: 'inc',
    title: 'Yearly income',
    kind: 'amount',
    value: String(income ?? 0),
    min: 0,
    max: 9_999_999,
    ...(income !== null && { front: true }),
  },
  {
    id: 'pur',
    title: 'Loan Purpose',
    kind: 'one',
    value: '',
    choices: [{ value: '', text: 'Any' }, ...purposes.map((text) => ({ value: text, text }))],
  },
  {
    id: 'term',
    title: 'Loan Term',
    kind: 'any',
    value: terms.join(','),
    choices: terms.map((months) => ({ value: String(months), text: `${months} months` })),
  },
  {
    id: 'onl',
    title: 'Pre-Approval',
    kind: 'one',
    value: 'n',
    choices: [
      { value: 'n', text: 'All lenders' },
      { value: 'y', text: 'Only those that show your rate first' },
    ],
  },
  {
    id: 'cj',
    title: 'Apply With',
    kind: 'all',
    value: '',
    extra: true,
    choices: [
      { value: 'cosigner', text: 'A cosigner' },
      { value: 'joint', text: 'A joint borrower' },
    ],
  },
  { ...institutions('bank,cu'), extra: true },
  { ...location, extra: true },
];

/** `income`: the income that the member told us. With null, the list isn't limited by income. */
export function personalLoans(income: number | null): ProductKind {
  const crd = ownCredit();
  // Splits off the loan amount so that credit can follow it in second place, before income. This
  // relies on the amount being the first entry.
  const [first, ...others] = filters(income);
  return {
    base: 'personal-loans',
    page: 'personal-loans',
    title: 'Personal Loans',
    pageName: 'personal loans',
    filters: [...(first ? [first] : []), credit(crd), ...others],
    sorts: {
      ftr: 'Featured',
      apr: 'Estimated APR',
      term: 'Loan Term',
      pay: 'Estimated Payment',
      amt: 'Loan Amount',
      fee: 'Estimated Fee',
    },
    fixed: { crd, ...(income !== null && { income: String(income) }) },
    searchParam,
    specials: Object.fromEntries(Object.entries(specials).map(([place, { values }]) => [place, values])),
    compare: { base: 'Personal Loans' },
  };
}
