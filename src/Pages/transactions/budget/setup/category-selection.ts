import type { CategoryRecord } from '../../../../../contract/categories.ts';

/**
 * Selects or deselects a category and returns the new selection. A main category takes its subcategories with it.
 * Selecting a subcategory also selects its main category, which stays selected afterwards.
 */
export function toggleSelection(
  selected: readonly number[],
  checked: boolean,
  category: CategoryRecord,
  parent?: CategoryRecord,
): number[] {
  const id = category.userCategoryId;
  if (parent && parent.userCategoryId !== id)
    return checked
      ? [...new Set([...selected, id, parent.userCategoryId])]
      : selected.filter((category_id) => category_id !== id);
  const all = [id, ...category.group.map(({ userCategoryId }) => userCategoryId)];
  return checked ? [...new Set([...selected, ...all])] : selected.filter((category_id) => !all.includes(category_id));
}
