/*
 * Checks the pure look-ups over categories and labels, without Angular or requests. Most category
 * tests share one small tree, so its ids, flags and order carry the expected results. The look-ups
 * must leave that tree unchanged, or one test would affect the next.
 */
import { expect, it } from 'vitest';
import type { CategoryRecord } from '../../../contract/categories.ts';
import {
  beginsWord,
  categoryPairs,
  findCategories,
  findLabels,
  hasRole,
  iconOf,
  nameUse,
  specialCategory,
} from './queries';

/**
 * A category with subcategories also appears as the first entry of its own group, with an empty
 * group there; one without gets an empty group.
 */
const category = (id: number, name: string, more: Partial<CategoryRecord> = {}, subs: CategoryRecord[] = []) => {
  const own = { userCategoryId: id, userCategoryName: name, isHidden: false, isDeleted: false, ...more };
  return { ...own, group: subs.length ? [{ ...own, group: [] }, ...subs] : [] } as unknown as CategoryRecord;
};
/**
 * The deleted Pottery (2) stands before the new one (3), so a look-up that mixes up equal names
 * shows it here.
 */
const tree = [
  category(1, 'Home', {}, [category(11, 'Repairs (car + home)'), category(12, 'Rent', { isHidden: true })]),
  category(2, 'Pottery', { isDeleted: true }, [category(21, 'Clay')]),
  category(3, 'Pottery', {}, [category(31, 'Glazes')]),
  category(4, 'Debt Payments', {}, [category(41, 'Credit Card Payments')]),
];

// "Home Line of Credit" also contains "home", and "Credit Card" contains "car"; the order of the
// icon list decides.
it.each([
  ['Home Line of Credit', 'loc'],
  ['Credit Card', 'credit-card'],
  ['HELOC', 'heloc'],
  ['Car Loan', 'auto'],
  ['Yacht', 'unknown'],
  [undefined, 'unknown'],
])('the icon of "%s" is %s', (type, icon) => expect(iconOf(type)).toBe(icon));

// "pairs" occurs in "Repairs", but after a letter, so it begins no word. Brackets and "+" are
// taken literally.
it.each([
  ['Home Repairs', 'rep', true],
  ['Home Repairs', 'pairs', false],
  ['Repairs (car + home)', '(car', true],
  ['Repairs (car + home)', '+', true],
  ['Café Élan', 'él', true],
  ['Grape grapefruit', 'grapef', true],
])('in "%s" a word begins with "%s": %s', (name, query, found) => expect(beginsWord(name, query)).toBe(found));

it('lists categories in pairs, and a deleted one never hides a new one of the same name', () => {
  const usual = { ignore_hidden: true, ignore_deleted: true };
  expect(categoryPairs(tree, usual)).toEqual({
    Home: [
      ['Home', 1],
      ['Repairs (car + home)', 11],
    ],
    Pottery: [
      ['Pottery', 3],
      ['Glazes', 31],
    ],
    'Debt Payments': [
      ['Debt Payments', 4],
      ['Credit Card Payments', 41],
    ],
  });
  // Pottery has Glazes as its single subcategory, so only the main category is left.
  expect(categoryPairs(tree, { ...usual, hide_single_sub: true, skip: [1] })['Pottery']).toEqual([['Pottery', 3]]);
  expect(categoryPairs(tree, { ...usual, ignore_hidden: false })['Home']).toHaveLength(3);
  expect(categoryPairs(tree, { ...usual, skip: [1] })).not.toHaveProperty('Home');
});

it('finds categories as copies, each once', () => {
  // Category 3 is also an entry in its own group, yet it must be found only once.
  const matches = findCategories(tree, 'po', true, true);
  expect(matches.map(({ userCategoryId }) => userCategoryId)).toEqual([3]);
  const [home] = findCategories(tree, '', true, true);
  // The copy loses an entry, while the original still has its own, Repairs and Rent.
  home?.group.pop();
  expect(tree[0]?.group).toHaveLength(3);
});

// The id is that of the category being named, which doesn't count as its own namesake.
it.each([
  ['Home', 1, { used: false, type: 'not-used' }],
  ['Home', null, { used: true, type: 'used' }],
  [' rent ', null, { used: true, type: 'hidden' }],
  [' POTTERY', 3, { used: true, type: 'deleted' }],
])('the name "%s" for category %s', (name, id, use) => expect(nameUse(tree, name, id)).toEqual(use));

it('knows what a category is for by its name, or by the one above it', () => {
  expect(hasRole(tree, 'debt', ' Other - Debt')).toBe(true);
  expect(hasRole(tree, 'debt', '', 41)).toBe(true);
  expect(hasRole(tree, 'debt', 'Rent', 12)).toBe(false);
  // For card payments the category's own name counts, not the one above it.
  expect([41, 4].map((id) => hasRole(tree, 'cardPayment', '', id))).toEqual([true, false]);
  // Both ids are 4, because the first entry in the group is the main category itself.
  expect(specialCategory(tree, 'debt')).toMatchObject({ userCategoryId: 4, userSubcategoryId: 4 });
  expect(specialCategory(tree, 'income')).toBeNull();
});

it('finds labels by all words, in any order and case, without their apostrophes', () => {
  const labels = ['Summer trip', 'Trip to work', 'Taxes'].map((labelText, id) => ({ id, labelText }));
  expect(findLabels(labels, ' TRIP  summer').map(({ id }) => id)).toEqual([0]);
  // A blank query returns the very same array, not a copy.
  expect(findLabels(labels, '  ')).toBe(labels);
  expect(findLabels([{ id: 3, labelText: 'Sam’s birthday' }] as never, 'sams')).toHaveLength(1);
});
