/*
 * Defines which filters exist, which fields of a TransactionFilter belong to each, and the fixed
 * options of some of them. The names come from the keys of `filters`, so a new filter starts
 * there, and the compiler then demands its entry in `keysOf`. The filter itself decides whether
 * the names for money or for investments apply.
 */
import type { Priority, TransactionFilter } from '../../../../contract/transactions.ts';

/** The filters in the order of the bar. The placeholder is shown while nothing is selected. */
export const filters = {
  date: { title: 'Dates', placeholder: 'All Dates' },
  categories: { title: 'Categories', placeholder: 'All Categories' },
  importance: { title: 'Priority', placeholder: 'Priority' },
  labels: { title: 'Labels', placeholder: 'All Labels' },
  accounts: { title: 'Accounts', placeholder: 'All Accounts' },
  other: { title: 'Other', placeholder: 'Other' },
  reviewed: { title: 'Review', placeholder: 'Review' },
  type: { title: 'Type', placeholder: 'Type' },
  sort: { title: 'Sorting', placeholder: 'Sort' },
  amount: { title: 'Amount', placeholder: 'Amount' },
  symbols: { title: 'Symbol', placeholder: 'All Symbols' },
  securityTypes: { title: 'Holding type', placeholder: 'Holding type' },
  investmentTypes: { title: 'Activity type', placeholder: 'Activity type' },
} as const;
export type FilterName = keyof typeof filters;

/**
 * These names are returned in this order, whatever their order in `filters`.
 */
const ofInvestments: FilterName[] = ['date', 'accounts', 'symbols', 'securityTypes', 'investmentTypes'];
/**
 * Takes the names that aren't only for investments, in the order of `filters`. Dates and accounts
 * are named here because they belong to both sets. A filter that is added to `filters` alone
 * therefore shows up for money.
 */
const ofMoney = (Object.keys(filters) as FilterName[]).filter(
  (name) => name === 'date' || name === 'accounts' || !ofInvestments.includes(name),
);

/** Only the filter for investment activity has symbols. */
export const isOfInvestments = ({ symbols }: Partial<TransactionFilter>): boolean => symbols !== undefined;
/**
 * An empty list of symbols still means investments, since only undefined counts as missing. `{}`
 * gives the filters for money.
 */
export const filterNames = (filter: Partial<TransactionFilter>): FilterName[] =>
  isOfInvestments(filter) ? ofInvestments : ofMoney;

/** The fields that belong to each filter. */
export const keysOf: Record<FilterName, (keyof TransactionFilter)[]> = {
  date: ['dateFrom', 'dateTo', 'dateText'],
  categories: ['categories', 'parentCategories'],
  importance: ['importance'],
  labels: ['labels'],
  accounts: ['accounts'],
  other: ['other'],
  reviewed: ['reviewed'],
  type: ['type'],
  sort: ['sort'],
  amount: ['minAmount', 'maxAmount'],
  symbols: ['symbols'],
  securityTypes: ['securityTypes'],
  investmentTypes: ['investmentTypes'],
};

/**
 * The keys go into the filter, and are also the only values accepted when `importance` is read
 * from an address.
 */
export const importanceItems: { key: Priority; value: string }[] = [
  { key: 'MUST_HAVE', value: 'Must Have' },
  { key: 'NICE_TO_HAVE', value: 'Nice to Have' },
];
/** These are also the service's names for the options. */
export const otherItems = ['Ignored', 'Recurring', 'Pending', 'Manually Added', 'With Notes', 'With Receipts'];

const sortOptions = [
  { value: 'date-desc', title: 'Newest First' },
  { value: 'date-asc', title: 'Oldest First' },
  { value: 'amount-desc', title: 'Highest Amount' },
  { value: 'amount-asc', title: 'Lowest Amount' },
];
/**
 * The values are texts, not booleans. Test them by comparing, because "false" is truthy and only
 * the empty text for "All" is falsy.
 */
const reviewedOptions = [
  { value: '', title: 'All' },
  { value: 'false', title: 'Not Reviewed' },
  { value: 'true', title: 'Reviewed' },
];
const typeOptions = [
  { value: '', title: 'All' },
  { value: 'expense', title: 'Expenses' },
  { value: 'income', title: 'Income' },
  { value: 'transfer', title: 'Transfers' },
];

/** Filters with exactly one selected option. */
export const singleChoices = { sort: sortOptions, reviewed: reviewedOptions, type: typeOptions };
