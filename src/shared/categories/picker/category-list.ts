import type { CategoryItems, CategoryPair } from '../../money/queries';

export interface CategoryBlock {
  name: string;
  pairs: CategoryPair[];
}

interface Options {
  search?: string;
  /** Main categories that can't be chosen, in small letters. */
  hidden?: readonly string[];
  /** Also those that stand for the rest of a main category. */
  show_other?: boolean;
}

/** What the picker lists, by main category. A search that names a whole group keeps it. */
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
      pairs: pairs.filter(([one]) => (show_other || one !== `Other - ${name}`) && (fits(name) || fits(one))),
    }))
    .filter(({ pairs }) => pairs.length);
}
