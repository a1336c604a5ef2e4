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
  iconColor: string;
  userMade: boolean;
  /** Where the transactions of a deleted category have gone. */
  mappedCategoryId?: number;
  deletedSubcategoriesCount?: number;
}

export interface CategoryCalls {
  'GET budgeting/categories/auto-complete-list': { answer: CategoryRecord[] };
  /** All that are hidden. */
  'POST budgeting/categories/settings/update': { data: { hiddenCategoriesIds: number[] }; answer: object };
}
