/*
 * Runs the picker's filter on a small tree and compares names and ids, joined into one string.
 */
import { expect, test } from 'vitest';
import type { CategoryItems } from '../../money/queries';
import { categoryBlocks } from './category-list';

const items: CategoryItems = {
  Food: [
    ['Food', 1],
    ['Other - Food', 2],
    ['Coffee Shops', 3],
  ],
  Home: [
    ['Home', 4],
    ['Home Food Delivery', 5],
  ],
  Uncategorized: [['Uncategorized', 6]],
};

// Searching "food" keeps all of Food, whose own name matches, but just entry 5 of Home. "SHOP
// coff" finds 3, as case and word order don't matter.
test.each([
  [{}, 'Food 1,3 | Home 4,5 | Uncategorized 6'],
  [{ hidden: ['uncategorized'] }, 'Food 1,3 | Home 4,5'],
  [{ show_other: true, search: 'food' }, 'Food 1,2,3 | Home 5'],
  [{ search: 'SHOP coff' }, 'Food 3'],
  [{ search: 'nothing' }, ''],
])('%j lists %s', (options, expected) => {
  const blocks = categoryBlocks(items, options);
  expect(blocks.map(({ name, pairs }) => `${name} ${pairs.map(([, id]) => id).join()}`).join(' | ')).toBe(expected);
});
