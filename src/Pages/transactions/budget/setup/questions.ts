import type { Params } from '@angular/router';
import type { BudgetMonthData, BudgetTarget } from '../../../../../contract/budget.ts';
import { hasRole } from '../../../../shared/money/queries';
import { targetOf } from '../budget-rules';

export interface Question {
  screen: string;
  /** The amount that is asked for, in dollars. */
  asked?: { title: string; label: string; amount: number; target: BudgetTarget; isHidden?: boolean };
}

/**
 * The questions: one about income, and others about spending. Members without transactions can import some first. A
 * simple budget has one amount for everything, and budgets by category or merchant begin with two categories.
 */
export function questionsOf({
  categories,
  budgetingMode,
  budget_summary,
  basis,
}: Pick<BudgetMonthData, 'categories' | 'budgetingMode' | 'budget_summary' | 'basis'>): Question[] {
  const income = categories.filter(({ isIncomeCategory }) => isIncomeCategory);
  const others = income.slice(1).flatMap(({ amount, userCategoryName: name }) => (amount ? `“${name}”` : []));
  const apart = others.length ? `, not counting ${others.join(' and ')}` : '';
  // Most banks' files have no categories. The rent is then in “Uncategorized”, and asking for it would budget it twice.
  const is_sorted = !categories.some((row) => hasRole([], 'uncategorized', row.userCategoryName) && row.amount > 0);
  const spending = ['BY_CATEGORY', 'BY_MERCHANT'].includes(budgetingMode)
    ? categories
        .filter((row) => row.isOwnChoice)
        .slice(0, 2)
        .filter((row) => is_sorted || row.amount)
    : [];
  const everything: Question = {
    screen: 'everything',
    asked: {
      title: 'How much do you want to spend in a month?',
      label: 'Spending',
      amount: budget_summary.budgeted,
      target: {},
    },
  };
  return [
    { screen: 'categories' },
    { screen: 'type' },
    ...(basis === 'entered' ? [{ screen: 'import' }] : []),
    ...[...income.slice(0, 1), ...spending].map((row) => ({
      screen: row.idAttr,
      asked: {
        title: row.isIncomeCategory
          ? `What do you earn in a month, after taxes${apart}?`
          : `How much do you want to spend on ${row.userCategoryName} in a month?`,
        label: row.userCategoryName,
        // In a simple budget, the rows have no amounts of their own.
        amount: budgetingMode === 'BY_SIMPLE' ? budget_summary.budgetedIncome : row.amount,
        target: targetOf(row),
        isHidden: row.isHidden,
      },
    })),
    ...(budgetingMode === 'BY_SIMPLE' ? [everything] : []),
    { screen: 'done' },
  ];
}

/** The question that an address names; null if it doesn't belong to the setup. */
export const setupIn = (query: Params): string | null =>
  query['from'] === 'import-back' ? 'import' : ((query['setup'] as string | undefined) ?? null);

/** The question to begin with. Once there are transactions, nobody is asked to import some. */
export function firstScreen(questions: readonly Question[], wanted: string): string {
  if (questions.some(({ screen }) => screen === wanted)) return wanted;
  return wanted === 'import' ? stepFrom(questions, 'type', 1) : 'categories';
}

/** The next or previous screen. Questions about categories that the member has hidden are skipped. */
export function stepFrom(questions: readonly Question[], screen: string, step: 1 | -1): string {
  const at = questions.findIndex((question) => question.screen === screen);
  const ahead = step === 1 ? questions.slice(at + 1) : questions.slice(0, at).reverse();
  return ahead.find(({ asked }) => !asked?.isHidden)?.screen ?? screen;
}
