import type { CategoryRecord } from '../../contract/categories.ts';

/** Main categories that the calculations refer to. */
export const roles = {
  income: 2_000_001_000,
  transfer: 2_000_014_000,
  debt: 2_000_015_000,
  uncategorized: 2_000_016_000,
};

/** The id of the row for all goals in a budget, where other rows have the id of a category. */
export const goalsRow = 1;

// The position in this list is part of the id, so add new categories at the end.
const tree: [name: string, icon: string, subcategories: string[]][] = [
  ['Income', 'briefcase', ['Paycheck', 'Interest', 'Side Jobs']],
  ['Home', 'house', ['Mortgage', 'Electricity', 'Water', 'Internet & Phone', 'Repairs']],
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
  ['Pottery', 'paint-brush', ['Clay & Glazes']],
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

export function seedCategories(): CategoryRecord[] {
  return tree.map(([name, icon, subcategories], place) => {
    const id = 2_000_001_000 + place * 1_000;
    const more: Partial<CategoryRecord> = {
      income: id === roles.income,
      ...(id === roles.income && { iconColor: 'good' }),
      ...(name === 'Education' && { isHidden: true }),
      // The member created this category and deleted it later. Its transactions moved to "Entertainment".
      ...(name === 'Pottery' && { userMade: true, isDeleted: true, mappedCategoryId: 2_000_006_000 }),
    };
    const group = [name, ...subcategories].map((title, i) =>
      category(id + i, title, icon, { ...more, isSubcategory: true }),
    );
    return category(id, name, icon, { ...more, group, deletedSubcategoriesCount: more.isDeleted ? group.length : 0 });
  });
}
