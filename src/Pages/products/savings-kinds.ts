/*
 * Builds the descriptions of the savings, money market and CD lists, which differ in their
 * address, titles and account types. They share the sort orders, the special lists and the
 * comparison, and each gets its own set of filters. The result is a table in which a page can look
 * up its kind.
 */
import type { Pair } from '../../shared/forms/number/slider';
import type { Filter, FilterValues } from '../../shared/listing/filters';
import { partsOf } from '../../shared/listing/filters';
import type { ProductKind } from '../../shared/listing/product-kind';
import { termText } from '../../shared/listing/facts';
import { branches, institutions, location } from './provider-filters';

/**
 * Equal ends give a single term, so [12, 12] doesn't read as a range from a term to itself.
 */
const termRange = ([from, to]: Pair): string => (from === to ? termText(from) : `${termText(from)} to ${termText(to)}`);

/** `types`: the types of account that are selected at first. */
const filters = (types: string): Filter[] => [
  { id: 'da', title: 'Deposit Amount', kind: 'amount', value: '10000', min: 0, max: 9_999_999, front: true },
  {
    id: 'at',
    title: 'Account Type',
    kind: 'any',
    value: types,
    choices: [
      { value: 'sv', text: 'Savings' },
      { value: 'mm', text: 'Money market' },
      { value: 'cd', text: 'CDs' },
    ],
  },
  {
    id: 'term',
    title: 'CD Term',
    kind: 'range',
    value: '3,60',
    range: [3, 60],
    step: 3,
    text: termRange,
    // The term matters only for CDs: 'sv,cd' passes and 'sv,mm' doesn't. A missing value counts as
    // empty.
    when: ({ at = '' }) => partsOf(at).includes('cd'),
  },
  {
    id: 'mfee',
    title: 'Monthly Fee',
    kind: 'any',
    value: 'n,w,y',
    choices: [
      { value: 'n', text: 'No monthly fee', tip: 'The bank charges none, whatever your balance is.' },
      { value: 'w', text: 'Monthly fee that can be avoided' },
      { value: 'y', text: 'Monthly fee' },
    ],
  },
  institutions('bank,cu'),
  { ...branches, extra: true },
  { ...location, extra: true },
];

const sorts = { ftr: 'Featured', apy: 'Highest APY', as: 'Earns the most', mfee: 'Lowest monthly fee' };
const compare = { base: 'Savings Accounts' };

/**
 * A single term is a range with equal ends: term(12) gives { at: 'cd', term: '12,12' }. The months
 * should fit the term filter, from 3 to 60 in steps of 3.
 */
const term = (months: number): FilterValues => ({ at: 'cd', term: `${months},${months}` });
const specials: Record<string, FilterValues> = {
  jumbo: { at: 'cd', da: '100000' },
  'credit-unions': { pr: 'cu' },
  '3-month': term(3),
  '6-month': term(6),
  '1-year': term(12),
  '2-year': term(24),
  '3-year': term(36),
  '5-year': term(60),
};

/**
 * `types` is used twice, as the first selection of the account type filter and as the fixed value
 * of `at`. For savings accounts both are 'sv,mm', so CDs are a choice there but aren't selected at
 * first.
 */
const kind = (base: string, title: string, pageName: string, types: string): ProductKind => ({
  base,
  page: 'savings',
  title,
  pageName,
  filters: filters(types),
  sorts,
  fixed: { at: types },
  specials,
  compare,
});

/** The kinds by the first part of their address. */
export const savingsKinds: Record<string, ProductKind> = {
  'savings-accounts': kind('savings-accounts', 'Savings Accounts', 'savings accounts', 'sv,mm'),
  'money-market-accounts': kind('money-market-accounts', 'Money Market Accounts', 'money market accounts', 'mm'),
  'cd-rates': kind('cd-rates', 'CD Rates', 'CDs', 'cd'),
};
