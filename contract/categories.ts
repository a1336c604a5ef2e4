export interface CategoryRecord {
  userCategoryId: number;
  userCategoryName: string;
  /** The subcategories. The entry with the main category's own id is for transactions that fit none of the others. */
  group: CategoryRecord[];
  isSubcategory: boolean;
  isHidden: boolean;
  isDeleted: boolean;
  /** `income`: the category is mostly for income. `mixed`: it holds both income and expenses. */
  income: boolean;
  mixed: boolean;
  icon: string;
  /** "#40bfbf" for a color that the member chose, or the name of one of ours. */
  iconColor: string;
  userMade: boolean;
  /** The category to which the transactions of a deleted category were moved. */
  mappedCategoryId?: number;
  deletedSubcategoriesCount?: number;
}

/** The categories for what nobody can do without. Members can rename them. */
export const necessary = {
  home: 2_000_002_000,
  groceries: 2_000_003_000,
  health: 2_000_008_000,
  family: 2_000_011_000,
  taxes: 2_000_013_002,
};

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
  /** The number of transactions in each category, by id. Empty categories are left out. */
  'GET budgeting/categories/transaction-counts': { answer: { counts: Record<number, number> } };
  /** Changes the look and the purpose of a category that the member created. Its subcategories change with it. */
  'POST budgeting/categories/update/:id': {
    params: { id: string };
    data: Partial<Pick<CategoryRecord, 'icon' | 'iconColor' | 'income' | 'mixed'>>;
    answer: object;
  };
  /** Replaces the list of hidden categories. */
  'POST budgeting/categories/settings/update': { data: { hiddenCategoriesIds: number[] }; answer: object };
  /**
   * Also deletes the subcategories of a main category. `mappedCategoryId` says where its transactions go, if it has
   * any.
   */
  'POST budgeting/categories/delete/:id': {
    params: { id: string };
    data: { mappedCategoryId?: number };
    answer: object;
  };
  /**
   * Also restores the subcategories of a main category. The transactions stay in the category that they were moved to.
   */
  'POST budgeting/categories/restore/:id': { params: { id: string }; answer: object };
}
