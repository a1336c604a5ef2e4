import type { CategoryRecord } from '../../../contract/categories.ts';

const idsOf = (list: readonly CategoryRecord[]): number[] => list.map(({ userCategoryId }) => userCategoryId);

/** Hidden main categories and subcategories. Deleted ones don't count as hidden. */
export const hiddenOf = (categories: readonly CategoryRecord[]): number[] => [
  ...new Set(
    idsOf(
      categories
        .flatMap((main) => [main, ...main.group])
        .filter((category) => category.isHidden && !category.isDeleted),
    ),
  ),
];

/**
 * The hidden categories after a tap on one of them. Hiding a main category hides its subcategories too, and showing a
 * subcategory shows its main category too.
 */
export function toggleHidden(hidden: readonly number[], category: CategoryRecord, parent?: CategoryRecord): number[] {
  const own = category.group.length
    ? idsOf(category.group.filter(({ isDeleted }) => !isDeleted))
    : [category.userCategoryId];
  if (!hidden.includes(category.userCategoryId)) return [...new Set([...hidden, ...own])];
  const shown = parent ? [...own, parent.userCategoryId] : own;
  return hidden.filter((id) => !shown.includes(id));
}
