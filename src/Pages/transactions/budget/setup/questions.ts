import type { BudgetCategoryRow, BudgetMonthData } from '../../../../../contract/budget.ts';

export interface Question {
  screen: string;
  /** Its amount is asked for. */
  row?: BudgetCategoryRow;
}

/** Income, and where a budget goes by category also the first two of spending. */
export function questionsOf({
  categories,
  budgetingMode,
}: Pick<BudgetMonthData, 'categories' | 'budgetingMode'>): Question[] {
  const income = categories.filter(({ isIncomeCategory }) => isIncomeCategory).slice(0, 1);
  const spending = ['BY_CATEGORY', 'BY_MERCHANT'].includes(budgetingMode)
    ? categories.filter((row) => row.isOwnChoice).slice(0, 2)
    : [];
  return [
    { screen: 'categories' },
    { screen: 'type' },
    ...[...income, ...spending].map((row) => ({ screen: row.idAttr, row })),
    { screen: 'done' },
  ];
}

/** The next screen or the one before. Nobody is asked about a category that they have left out. */
export function stepFrom(questions: readonly Question[], screen: string, step: 1 | -1): string {
  const at = questions.findIndex((one) => one.screen === screen);
  const ahead = step === 1 ? questions.slice(at + 1) : questions.slice(0, at).reverse();
  return ahead.find(({ row }) => !row?.isHidden)?.screen ?? screen;
}
