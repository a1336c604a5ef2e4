/*
 * Checks how hiding and showing spread between a main category and its subcategories, how the
 * hidden ones are collected, and how two changes to the same list are merged.
 */
import { expect, it } from 'vitest';
import type { CategoryRecord } from '../../../contract/categories.ts';
import { changedSince } from '../../../contract/lists.ts';
import { hiddenOf, toggleHidden } from './category-tree';

const category = (id: number, more: Partial<CategoryRecord> = {}): CategoryRecord => ({
  userCategoryId: id,
  userCategoryName: `${id}`,
  group: [],
  isSubcategory: false,
  isHidden: false,
  isDeleted: false,
  income: false,
  mixed: false,
  icon: '',
  iconColor: '',
  userMade: false,
  ...more,
});
/**
 * The first part has the id of the main category itself, 10, so hiding the group also hides the
 * main category.
 */
const parts = [category(10), category(11), category(12), category(13), category(14, { isDeleted: true })];
const main = category(10, { group: parts });

it('hides a main category with its subcategories, except deleted ones', () => {
  expect(toggleHidden([7], main)).toEqual([7, 10, 11, 12, 13]);
  expect(toggleHidden([7, 10, 11, 12, 13], main)).toEqual([7]);
});

it('showing a subcategory also shows its main category, but no other subcategory', () => {
  const [, part = main] = parts;
  expect(toggleHidden([7, 10, 11, 12, 13], part, main)).toEqual([7, 12, 13]);
  expect(toggleHidden([7], part, main)).toEqual([7, 11]);
});

it('counts a main category once, and ignores deleted ones', () => {
  const hidden = { isHidden: true };
  const group = [category(1, hidden), category(2, hidden), category(3, { ...hidden, isDeleted: true })];
  expect(hiddenOf([category(1, { ...hidden, group }), category(4)])).toEqual([1, 2]);
});

it('keeps what somebody else has hidden or shown meanwhile', () => {
  // Between the first two lists, 1 was removed and 4 added. Applied to the third, [1, 3, 5], that
  // gives [3, 5, 4].
  expect(changedSince([1, 2, 3], [2, 3, 4], [1, 3, 5])).toEqual([3, 5, 4]);
});
