import type { CategoryRecord } from '../../../contract/categories.ts';

/** Without the entry that stands for the main category itself. */
export const partsOf = (main: CategoryRecord): CategoryRecord[] =>
  main.group.filter(({ userCategoryId }) => userCategoryId !== main.userCategoryId);

const idsOf = (list: readonly CategoryRecord[]): number[] => list.map(({ userCategoryId }) => userCategoryId);

/** Main categories and subcategories. What is deleted isn't hidden. */
export const hiddenOf = (categories: readonly CategoryRecord[]): number[] => [
  ...new Set(
    idsOf(categories.flatMap((main) => [main, ...main.group]).filter((one) => one.isHidden && !one.isDeleted)),
  ),
];

/**
 * The hidden ones after a tap on one of them: a main category takes its subcategories along, and a subcategory that is
 * shown again brings back the main category above it.
 */
export function toggleHidden(hidden: readonly number[], category: CategoryRecord, parent?: CategoryRecord): number[] {
  const own = category.group.length
    ? idsOf(category.group.filter(({ isDeleted }) => !isDeleted))
    : [category.userCategoryId];
  if (!hidden.includes(category.userCategoryId)) return [...new Set([...hidden, ...own])];
  const shown = parent ? [...own, parent.userCategoryId] : own;
  return hidden.filter((id) => !shown.includes(id));
}
