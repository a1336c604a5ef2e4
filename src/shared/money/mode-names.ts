/*
 * Gives each budgeting mode its display name; `Record` makes a missing mode a type error.
 */
import type { BudgetingMode } from '../../../contract/budget.ts';

export const modeNames: Record<BudgetingMode, string> = {
  BY_SIMPLE: 'Simple',
  BY_CATEGORY: 'By Category',
  BY_SUBCATEGORY: 'By Subcategory',
  BY_BUCKET: 'By Bucket',
  BY_MERCHANT: 'By Merchant',
};
