import type { BudgetCategoryRow, BudgetMonthData } from '../../../../../contract/budget.ts';

export interface Question {
  screen: string;
  /** The category whose amount is asked for. */
  row?: BudgetCategoryRow;
}

/** The questions: one about income and, for budgets by category or merchant, two about spending. */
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

/** The next or previous screen. Questions about categories that the member has hidden are skipped. */
export function stepFrom(questions: readonly Question[], screen: string, step: 1 | -1): string {
  const at = questions.findIndex((question) => question.screen === screen);
  const ahead = step === 1 ? questions.slice(at + 1) : questions.slice(0, at).reverse();
  return ahead.find(({ row }) => !row?.isHidden)?.screen ?? screen;
}
