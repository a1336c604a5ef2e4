import type { CategoryItems, CategoryPair } from '../../money/queries';

export interface CategoryBlock {
  name: string;
  pairs: CategoryPair[];
}

interface Options {
  search?: string;
  /** Main categories that can't be chosen, in lower case. */
  hidden?: readonly string[];
  /** Includes the entries for the rest of a main category, such as "Other - Home". */
  show_other?: boolean;
}

/** The entries of the picker, by main category. If the search matches a main category, all its entries stay. */
export function categoryBlocks(
  items: CategoryItems,
  { search = '', hidden = [], show_other = false }: Options = {},
): CategoryBlock[] {
  const words = search.toLowerCase().split(/\s+/).filter(Boolean);
  const fits = (name: string): boolean => words.every((word) => name.toLowerCase().includes(word));
  return Object.entries(items)
    .filter(([name]) => !hidden.includes(name.toLowerCase()))
    .map(([name, pairs]) => ({
      name,
      pairs: pairs.filter(
        ([category]) => (show_other || category !== `Other - ${name}`) && (fits(name) || fits(category)),
      ),
    }))
    .filter(({ pairs }) => pairs.length);
}
