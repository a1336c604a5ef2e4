/*
 * Checks the filter rules as plain functions: each test passes in a filter and compares the new
 * one that comes back, or its text. The sample categories and the two name functions replace the
 * service, so nothing has to be loaded.
 */
import { expect, test } from 'vitest';
import type { TransactionFilter } from '../../../../contract/transactions.ts';
import { defaultFilter } from '../../../shared/money/_utils';
import type { CategoryItems } from '../../../shared/money/queries';
import {
  inOrder,
  categoryGroups,
  isCategoryOn,
  pickSuggestion,
  removeTag,
  setCategory,
  setCheckbox,
  tagText,
  undoPick,
} from './filter-rules';

/**
 * The first pair of each group is the main category itself. `categoryGroups` takes the group's id
 * from it, so this order matters.
 */
const items: CategoryItems = {
  Travel: [
    ['Travel', 10],
    ['Flights', 11],
    ['Hotels', 12],
  ],
  Food: [
    ['Food', 20],
    ['Street Food', 21],
  ],
};
const groups = categoryGroups(items);
const travel = { name: 'Travel', id: 10, pairs: items['Travel'] ?? [] };
const filter = (changes: Partial<TransactionFilter> = {}): TransactionFilter => ({ ...defaultFilter, ...changes });
const names = { account: (id: string) => `account ${id}`, category: (id: number) => `category ${id}` };

test('a search for a group keeps all of it, and only the matches of other groups', () => {
  const search_results = (search: string) =>
    categoryGroups(items, search).map(({ name, pairs }) => [name, pairs.length]);
  // The search fits the group's own name, so all three pairs stay, although "Flights" and "Hotels"
  // don't contain it. Food has no match and disappears.
  expect(search_results('TRAVEL')).toEqual([['Travel', 3]]);
  // "Food" contains the letter, so both of its pairs stay. "Travel" doesn't, and of its pairs only
  // "Hotels" does. Groups are sorted by name, which puts Food first despite the order in `items`.
  expect(search_results('o')).toEqual([
    ['Food', 2],
    ['Travel', 1],
  ]);
  expect(search_results('')).toEqual([
    ['Food', 2],
    ['Travel', 3],
  ]);
});

test('a main category stands for its whole group until a part is deselected', () => {
  // Selecting 10 takes 11 out of `categories`, since the group now covers it. 20 belongs to
  // another group and stays.
  const whole = setCategory(filter({ categories: [11, 20] }), true, 10, travel);
  expect(whole).toMatchObject({ categories: [20], parentCategories: [10] });
  expect([10, 11, 12].every((id) => isCategoryOn(whole, 10, id))).toBe(true);

  // The group is first written out as 10, 11 and 12 behind the 20, then 11 is taken out, which
  // leaves 20, 10, 12.
  const rest = setCategory(whole, false, 11, travel);
  expect(rest).toMatchObject({ categories: [20, 10, 12], parentCategories: [] });
  // Deselecting the main category also clears the parts that were selected one by one, here 12.
  expect(setCategory(rest, false, 10, travel).categories).toEqual([20]);
});

// The amount of 0 matters: only an empty text means that a side is open, so a check for falsy
// values would lose this filter. Categories and main categories are counted together, hence 2.
test.each([
  ['date', { dateText: 'custom', dateFrom: '2026-03-05' }, 'Mar 05, 2026 - End Date'],
  ['date', { dateText: 'last-month' }, 'Last Month'],
  ['accounts', { accounts: ['7'] }, 'account 7'],
  ['categories', { categories: [1], parentCategories: [2] }, '2 Categories'],
  ['importance', { importance: ['NICE_TO_HAVE'] }, 'Nice to Have'],
  ['reviewed', { reviewed: 'false' }, 'Not Reviewed'],
  ['amount', { minAmount: 0 }, 'From $0.00'],
  ['amount', { maxAmount: 20 }, 'Up to $20.00'],
] as const)('%s with %j shows "%s"', (name, changes, text) => {
  const changed = filter(changes as Partial<TransactionFilter>);
  expect(tagText(changed, name, names)).toBe(text);
  expect(tagText(removeTag(changed, name), name, names)).toBe('');
});

test('a range that ends before it begins is turned round, an open one stays', () => {
  const range = { dateFrom: '2026-12-20', dateTo: '2026-12-01', minAmount: 100, maxAmount: 20 };
  const turned = { dateFrom: '2026-12-01', dateTo: '2026-12-20', minAmount: 20, maxAmount: 100 };
  // The second range is already in order and must come back unchanged, so both have the same
  // expected result.
  expect([range, turned].map((some) => inOrder({ ...defaultFilter, ...some }))).toMatchObject([turned, turned]);
  // An empty end sorts before every date, and an empty amount would compare as 0, so without their
  // own checks both open ranges would be turned round.
  const open = { ...defaultFilter, dateFrom: '2026-12-20', minAmount: 100 };
  expect(inOrder(open)).toEqual(open);
});

test('a suggestion becomes a filter, and typing removes it', () => {
  const begun = filter({ accounts: ['1'], categories: [20], labels: ['Trip'] });
  // A picked category replaces those selected before, so 20 is gone, and undoing the pick doesn't
  // bring it back.
  const category = pickSuggestion(begun, { type: 'category', text: 'Flights', id: '11' }, groups);
  expect(category).toMatchObject({ categories: [11], accounts: ['1'], searchText: '' });
  expect(undoPick(category)).toEqual({ ...begun, categories: [] });

  // An account is added to the selected ones instead of replacing them.
  const account = pickSuggestion(begun, { type: 'account', text: 'Checking', id: '2' }, groups);
  expect(account.accounts).toEqual(['1', '2']);
  const merchant = pickSuggestion(begun, { type: 'merchant', text: 'A & B' }, groups);
  expect(merchant.userDisplayMerchantName).toBe('A & B');
  expect(undoPick(merchant)).toEqual(begun);
});

test('entries are ticked once, and "all" takes every tick off', () => {
  // An entry is taken out before it is added again, so the second tick leaves no duplicate.
  const twice = setCheckbox(setCheckbox(filter(), true, 'Trip', 'labels'), true, 'Trip', 'labels');
  expect(twice.labels).toEqual(['Trip']);
  expect(setCheckbox(twice, true, 'all', 'labels').labels).toEqual([]);
});
