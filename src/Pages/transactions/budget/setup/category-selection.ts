import type { CategoryRecord } from '../../../../../contract/categories.ts';

/**
 * The chosen categories after a tap on the box of one. A main category takes its subcategories along; a subcategory
 * needs its main category, which stays when it goes.
 */
export function toggleSelection(
  selected: readonly number[],
  checked: boolean,
  category: CategoryRecord,
  parent?: CategoryRecord,
): number[] {
  const id = category.userCategoryId;
  if (parent && parent.userCategoryId !== id)
    return checked ? [...new Set([...selected, id, parent.userCategoryId])] : selected.filter((one) => one !== id);
  const all = [id, ...category.group.map(({ userCategoryId }) => userCategoryId)];
  return checked ? [...new Set([...selected, ...all])] : selected.filter((one) => !all.includes(one));
}
