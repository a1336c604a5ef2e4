/*
 * Checks which questions the setup asks for each kind of budget, and how it steps between them.
 * The rows hold only the fields that the questions depend on. Most cases compare screen names,
 * since these decide what the member sees next.
 */
import { expect, it } from 'vitest';
import type { BudgetCategoryRow, BudgetMonthData } from '../../../../../contract/budget.ts';
import { firstScreen, questionsOf, stepFrom } from './questions';

const row = (more: Partial<BudgetCategoryRow>) => more as BudgetCategoryRow;
const categories = [
  row({ idAttr: 'income', isIncomeCategory: true }),
  row({ idAttr: 'home', isOwnChoice: true, isHidden: true }),
  row({ idAttr: 'food', isOwnChoice: true }),
  row({ idAttr: 'travel', isOwnChoice: true }),
];
/**
 * A simple budget takes its income from here, which is why 3000 is expected although the income
 * row has no amount.
 */
const budget_summary = { budgeted: 0, actual: 0, budgetedIncome: 3000, actualIncome: 0 };
const screens = (budgetingMode: BudgetMonthData['budgetingMode'], basis: BudgetMonthData['basis'] = 'months') =>
  questionsOf({ categories, budgetingMode, budget_summary, basis });

it('asks only about categories that are in use and have an amount', () => {
  expect(screens('BY_SIMPLE').map(({ screen }) => screen)).toEqual([
    'categories',
    'type',
    'income',
    'everything',
    'done',
  ]);
  // The rows of a simple budget have no amounts.
  expect(screens('BY_SIMPLE')[2]?.asked?.amount).toBe(3000);
  // Only the first two own choices are used, home and food. Home is hidden but still takes a
  // place, so travel isn't asked about, and stepping from income skips home.
  const all = screens('BY_CATEGORY');
  expect(stepFrom(all, 'income', 1)).toBe('food');
  expect(stepFrom(all, 'food', -1)).toBe('income');
  expect(stepFrom(all, 'food', 1)).toBe('done');
  expect(stepFrom(all, 'categories', -1)).toBe('categories');
});

it('doesn’t ask for what may be among the purchases without a category', () => {
  const file = [...categories.slice(0, 2), row({ isOwnChoice: true, idAttr: 'food', amount: 50 })];
  const unsorted = row({ userCategoryName: 'Uncategorized', amount: 900 });
  const asked = questionsOf({
    categories: [...file, unsorted],
    budgetingMode: 'BY_CATEGORY',
    budget_summary,
    basis: 'months',
  }).flatMap(({ screen, asked }) => (asked ? screen : []));
  // The 900 without a category means that only rows with an amount are asked about. Food has 50,
  // while home has none and drops out.
  expect(asked).toEqual(['income', 'food']);
});

it('asks for the main income without the others that have an amount', () => {
  const income = { isIncomeCategory: true, isOwnChoice: false };
  const rows = [
    row({ ...income, idAttr: 'income', amount: 2700 }),
    row({ ...income, userCategoryName: 'Flat', amount: 300 }),
  ];
  const questions = questionsOf({ categories: rows, budgetingMode: 'BY_CATEGORY', budget_summary, basis: 'months' });
  expect(questions.flatMap(({ asked }) => asked ?? [])).toMatchObject([
    { title: 'What do you earn in a month, after taxes, not counting “Flat”?', amount: 2700 },
  ]);
});

it('offers an import to members without transactions, and goes on behind that question once they have some', () => {
  expect(firstScreen(screens('BY_CATEGORY', 'entered'), 'import')).toBe('import');
  // Without the import question, the setup goes on with what follows the type question, which is
  // income.
  expect(firstScreen(screens('BY_CATEGORY', 'days'), 'import')).toBe('income');
});
