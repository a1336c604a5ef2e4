import { expect, it } from 'vitest';
import type { BudgetCategoryRow, BudgetMonthData } from '../../../../../contract/budget.ts';
import { questionsOf, stepFrom } from './questions';

const row = (more: Partial<BudgetCategoryRow>) => more as BudgetCategoryRow;
const categories = [
  row({ idAttr: 'income', isIncomeCategory: true }),
  row({ idAttr: 'home', isOwnChoice: true, isHidden: true }),
  row({ idAttr: 'food', isOwnChoice: true }),
  row({ idAttr: 'travel', isOwnChoice: true }),
];
const screens = (budgetingMode: BudgetMonthData['budgetingMode']) => questionsOf({ categories, budgetingMode });

it('asks only about categories that are in use and have an amount', () => {
  expect(screens('BY_SIMPLE').map(({ screen }) => screen)).toEqual(['categories', 'type', 'income', 'done']);
  const all = screens('BY_CATEGORY');
  expect(stepFrom(all, 'income', 1)).toBe('food');
  expect(stepFrom(all, 'food', -1)).toBe('income');
  expect(stepFrom(all, 'food', 1)).toBe('done');
  expect(stepFrom(all, 'categories', -1)).toBe('categories');
});
