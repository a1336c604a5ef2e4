import { type CategoryRecord, necessary } from '../../contract/categories.ts';
import { type Priority, usualPriority } from '../../contract/transactions.ts';

/** Main categories that the calculations refer to. */
export const roles = {
  income: 2_000_001_000,
  home: necessary.home,
  transfer: 2_000_014_000,
  debt: 2_000_015_000,
  uncategorized: 2_000_016_000,
};

/**
 * Whether a category can't be renamed or deleted, because calculations depend on it. Below "Income", members may change what
 * they like.
 */
export const isFixed = ({ userCategoryId: main }: CategoryRecord, { userCategoryId: id }: CategoryRecord): boolean =>
  id === roles.income || [roles.transfer, roles.debt, roles.uncategorized].includes(main);

export const usualPriorityIn = (...categories: number[]): Priority =>
  usualPriority(categories, categories.includes(roles.debt));

/** The id of the row for all goals in a budget, where other rows have the id of a category. */
export const goalsRow = 1;

type Row = [name: string, icon: string, subcategories: string[]];

// The position in this list is part of the id, so add new categories at the end.
const tree: Row[] = [
  ['Income', 'briefcase', ['Paycheck', 'Interest', 'Side Jobs', 'Rental Income']],
  ['Home', 'house', ['Mortgage', 'Electricity', 'Water', 'Internet & Phone', 'Repairs', 'Rent']],
  ['Groceries', 'basket', []],
  ['Restaurants', 'fork-knife', ['Coffee Shops', 'Fast Food']],
  ['Transportation', 'train', ['Gas', 'Parking', 'Car Repairs']],
  ['Entertainment', 'film-slate', ['Streaming', 'Music']],
  ['Shopping', 'shopping-bag', ['Clothing', 'Electronics']],
  ['Health', 'first-aid', ['Pharmacy', 'Doctor', 'Fitness']],
  ['Travel', 'airplane', ['Flights', 'Hotels']],
  ['Education', 'graduation-cap', ['Courses', 'Books']],
  ['Family', 'baby', ['Child Care', 'Pets']],
  ['Gifts & Donations', 'gift', []],
  ['Fees & Taxes', 'receipt', ['Bank Fees', 'Taxes']],
  ['Transfers', 'arrows-left-right', []],
  ['Debt Payments', 'bank', ['Credit Card Payments']],
  ['Uncategorized', 'question', []],
];

const category = (id: number, name: string, icon: string, more: Partial<CategoryRecord>): CategoryRecord => ({
  userCategoryId: id,
  userCategoryName: name,
  group: [],
  isSubcategory: false,
  isHidden: false,
  isDeleted: false,
  income: false,
  mixed: false,
  icon,
  iconColor: 'neutral',
  userMade: false,
  ...more,
});

/** `place` is the position among the main categories. Subcategories share the settings in `more`. */
export function mainCategory(
  place: number,
  [name, icon, subcategories]: Row,
  more: Partial<CategoryRecord> = {},
): CategoryRecord {
  const id = roles.income + place * 1_000;
  const group = [name, ...subcategories].map((title, i) =>
    category(id + i, title, icon, { ...more, isSubcategory: true }),
  );
  return category(id, name, icon, { ...more, group, deletedSubcategoriesCount: more.isDeleted ? group.length : 0 });
}

/** The categories that every member begins with. */
export const seedCategories = (): CategoryRecord[] =>
  tree.map((row, place) => mainCategory(place, row, place ? {} : { income: true, iconColor: 'good' }));

/** The ids of these categories, by their first names. Members can rename them, so only the id says what they are for. */
export const firstCategories: ReadonlyMap<string, number> = new Map(
  seedCategories().flatMap(({ group }) =>
    group.map((category) => [category.userCategoryName, category.userCategoryId] as const),
  ),
);
