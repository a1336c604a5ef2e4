/*
 * Checks how selecting a category or a part of it changes the list of selected ids, including
 * their order.
 */
import { expect, it } from 'vitest';
import type { CategoryRecord } from '../../../../../contract/categories.ts';
import { toggleSelection } from './category-selection';

const of = (userCategoryId: number, ...group: CategoryRecord[]) => ({ userCategoryId, group }) as CategoryRecord;
/**
 * The group of food contains food's own id, so the cases also prove that 10 isn't added twice.
 */
const [out, bar] = [of(11), of(12)];
const food = of(10, of(10), out, bar);

it.each([
  ['a part brings its category', [], true, out, food, [11, 10]],
  ['which stays when the part goes', [10, 11], false, out, food, [10]],
  ['a category brings its parts', [11], true, food, undefined, [11, 10, 12]],
  ['and takes them along', [10, 11, 12, 20], false, food, undefined, [20]],
])('%s', (_, before, checked, category, parent, after) => {
  expect(toggleSelection(before, checked, category, parent)).toEqual(after);
});
