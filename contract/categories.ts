export interface CategoryRecord {
  userCategoryId: number;
  userCategoryName: string;
  /** The subcategories. The one with the main category's own id stands for all that fits none of the others. */
  group: CategoryRecord[];
  isSubcategory: boolean;
  isHidden: boolean;
  isDeleted: boolean;
  /** Mostly income, and both income and expenses. */
  income: boolean;
  mixed: boolean;
  icon: string;
  /** A colour that the member chose, "#40bfbf", or the name of one of ours. */
  iconColor: string;
  userMade: boolean;
  /** Where the transactions of a deleted category have gone. */
  mappedCategoryId?: number;
  deletedSubcategoriesCount?: number;
}

/** These names say what a category is for, whatever its id. Members can't give them to others. */
export const specialNames = {
  debt: ['debt', 'other - debt', 'debt payment', 'debt payments', 'other - debt payment', 'other - debt payments'],
  uncategorized: ['uncategorized', 'other - uncategorized'],
  transfer: ['transfer', 'transfers', 'other - transfer', 'other - transfers'],
  income: ['income', 'other - income'],
  cardPayment: ['credit card payment', 'credit card payments'],
};

export interface CategoryCalls {
  'GET budgeting/categories/auto-complete-list': { answer: CategoryRecord[] };
  /** How many transactions are in each, by id; without those that have none. */
  'GET budgeting/categories/transaction-counts': { answer: { counts: Record<number, number> } };
  /** How a category of the member's own looks, and what it is for; its subcategories follow. */
  'POST budgeting/categories/update/:id': {
    params: { id: string };
    data: Pick<CategoryRecord, 'icon' | 'iconColor' | 'income' | 'mixed'>;
    answer: object;
  };
  /** All that are hidden. */
  'POST budgeting/categories/settings/update': { data: { hiddenCategoriesIds: number[] }; answer: object };
  /** A main category goes with its subcategories. Its transactions need another one, where it has any. */
  'POST budgeting/categories/delete/:id': {
    params: { id: string };
    data: { mappedCategoryId?: number };
    answer: object;
  };
  /** A main category comes back with its subcategories. The transactions stay where they went. */
  'POST budgeting/categories/restore/:id': { params: { id: string }; answer: object };
}
