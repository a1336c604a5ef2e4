import { comparable } from '../../../../contract/names.ts';
import type { TransactionFilter } from '../../../../contract/transactions.ts';
import { defaultInvestmentFilter } from '../../../shared/money/_utils';
import type { CategoryItems, CategoryPair } from '../../../shared/money/queries';
import type { TransactionsService } from '../../../shared/money/transactions-service';
import { securityTypeText } from '../../../shared/investments/create-holding';
import { DateToText } from '../../../shared/util/dates';
import { cents, formatMoney } from '../../../shared/util/money';
import { type FilterName, importanceItems, keysOf, singleChoices } from './choices';
import { isSame } from './filter-address';
import { dateDropDownOptions } from './periods';

type Keys<T> = {
  [K in keyof TransactionFilter]-?: NonNullable<TransactionFilter[K]> extends T ? K : never;
}[keyof TransactionFilter];
/** Fields that are lists of texts. Categories have rules of their own. */
export type ListKey = Keys<string[]>;

const without = <T>(list: readonly T[], ...gone: T[]): T[] => list.filter((entry) => !gone.includes(entry));

/** Adds an entry to a list or removes it. "all" empties the list. */
export function setCheckbox(filter: TransactionFilter, on: boolean, id: string, key: ListKey): TransactionFilter {
  const others = without<string>(filter[key] ?? [], id);
  return { ...filter, [key]: id === 'all' ? [] : on ? [...others, id] : others };
}

/**
 * A main category with its subcategories. The main category itself is always first, even if a search leaves only a few.
 */
export interface CategoryGroup {
  name: string;
  id: number;
  pairs: CategoryPair[];
}

export function categoryGroups(items: CategoryItems, search = ''): CategoryGroup[] {
  const wanted = comparable(search.trim());
  const fits = (name: string): boolean => comparable(name).includes(wanted);
  return Object.entries(items)
    .map(([name, pairs]) => ({
      name,
      id: pairs[0]?.[1] ?? 0,
      pairs: fits(name) ? pairs : pairs.filter(([part_name]) => fits(part_name)),
    }))
    .filter(({ pairs }) => pairs.length)
    .sort((a, b) => (a.name < b.name ? -1 : 1));
}

export const isCategoryOn = ({ categories, parentCategories }: TransactionFilter, group: number, id: number): boolean =>
  parentCategories.includes(group) || categories.includes(id);

/** Selects or deselects a category. `whole` is its complete group. */
export function setCategory(
  filter: TransactionFilter,
  on: boolean,
  id: number,
  whole: CategoryGroup,
): TransactionFilter {
  const ids = whole.pairs.map(([, category_id]) => category_id);
  const { categories, parentCategories } = filter;
  if (id === whole.id)
    return {
      ...filter,
      categories: without(categories, ...ids),
      parentCategories: on ? [...without(parentCategories, id), id] : without(parentCategories, id),
    };
  // The whole group was selected, so the rest of it stays selected without this category.
  const others = parentCategories.includes(whole.id) ? [...without(categories, ...ids), ...ids] : categories;
  return {
    ...filter,
    categories: on ? [...without(others, id), id] : without(others, id),
    parentCategories: without(parentCategories, whole.id),
  };
}

/** Resets a filter to its default. */
export function removeTag(filter: TransactionFilter, name: FilterName): TransactionFilter {
  const usual = Object.fromEntries(keysOf[name].map((key) => [key, defaultInvestmentFilter[key]]));
  return { ...filter, ...usual };
}

export const isUsual = (filter: TransactionFilter, name: FilterName): boolean =>
  keysOf[name].every((key) => isSame(filter[key], defaultInvestmentFilter[key]));

export interface Names {
  account(id: string): string;
  category(id: number): string;
}

export const namesOf = (service: TransactionsService): Names => ({
  account: (id) => service.GetAccountName(id),
  category: (id) => service.GetCategoryNameById(id) ?? '',
});

const dayText = (day: string, none: string): string => DateToText(day, { shortM: true, twoDigitsDate: true }) || none;

export const rangeText = ({ dateFrom, dateTo }: TransactionFilter): string =>
  `${dayText(dateFrom, 'Start Date')} - ${dayText(dateTo, 'End Date')}`;

/** Turns round a range that ends before it begins. */
export function inOrder(filter: TransactionFilter): TransactionFilter {
  const { dateFrom, dateTo, minAmount, maxAmount } = filter;
  return {
    ...filter,
    ...(dateTo && dateTo < dateFrom && { dateFrom: dateTo, dateTo: dateFrom }),
    ...(maxAmount !== '' && maxAmount < Number(minAmount) && { minAmount: maxAmount, maxAmount: minAmount }),
  };
}

const some = (names: string[], kind: string): string =>
  names.length === 1 ? (names[0] ?? '') : `${names.length} ${kind}`;

/** The text of an active filter; empty if the filter has its default value. */
export function tagText(filter: TransactionFilter, name: FilterName, names: Names): string {
  if (isUsual(filter, name)) return '';
  const { minAmount: min, maxAmount: max } = filter;
  const money = (amount: number): string => formatMoney(cents(amount));
  switch (name) {
    case 'date':
      if (filter.dateText === 'custom') return rangeText(filter);
      return dateDropDownOptions.find(({ slug }) => slug === filter.dateText)?.title ?? '';
    case 'categories':
      return some([...filter.parentCategories, ...filter.categories].map(names.category), 'Categories');
    case 'accounts':
      return some(filter.accounts.map(names.account), 'Accounts');
    case 'labels':
      return some(filter.labels, 'Labels');
    case 'other':
      return some(filter.other, 'Others');
    case 'symbols':
      return some(filter.symbols ?? [], 'Symbols');
    case 'securityTypes':
      return some((filter.securityTypes ?? []).map(securityTypeText), 'Types');
    case 'investmentTypes':
      return some(filter.investmentTypes ?? [], 'Types');
    case 'importance':
      return importanceItems
        .filter(({ key }) => filter.importance.includes(key))
        .map(({ value }) => value)
        .join(', ');
    case 'amount':
      if (min === '') return `Up to ${money(Number(max))}`;
      return max === '' ? `From ${money(min)}` : `${money(min)} - ${money(max)}`;
    default:
      return singleChoices[name].find(({ value }) => value === filter[name])?.title ?? '';
  }
}

// Suggestions of the search box

export interface SearchSuggestion {
  text: string;
  type: NonNullable<TransactionFilter['ac']>;
  id?: string;
}

const tags: Partial<Record<SearchSuggestion['type'], FilterName>> = {
  account: 'accounts',
  category: 'categories',
  'hidden category': 'categories',
  label: 'labels',
  symbol: 'symbols',
};

/** Turns a suggestion into a filter. The text that was typed to find it is removed from the search. */
export function pickSuggestion(
  filter: TransactionFilter,
  { text, type, id = '' }: SearchSuggestion,
  groups: readonly CategoryGroup[],
): TransactionFilter {
  const picked = { ...filter, userDisplayMerchantName: '', searchText: '', ac: type };
  if (type === 'merchant') return { ...picked, userDisplayMerchantName: text };
  if (type === 'account') return setCheckbox(picked, true, id, 'accounts');
  if (type === 'symbol') return setCheckbox(picked, true, id, 'symbols');
  if (type === 'label') return setCheckbox(picked, true, text, 'labels');
  const group = groups.find(({ pairs }) => pairs.some(([, category_id]) => category_id === Number(id)));
  return group ? setCategory(removeTag(picked, 'categories'), true, Number(id), group) : picked;
}

/** Whether only the search field shows why the list is short. */
export const isSearched = ({ searchText, userDisplayMerchantName }: TransactionFilter): boolean =>
  Boolean(searchText || userDisplayMerchantName);

/** Removes the filter of a suggestion when the member continues typing. */
export function undoPick({ ac, ...filter }: TransactionFilter): TransactionFilter {
  const tag = ac && tags[ac];
  if (tag) return removeTag(filter, tag);
  return ac === 'merchant' ? { ...filter, userDisplayMerchantName: '' } : filter;
}
