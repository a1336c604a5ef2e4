import { shiftMonths } from '../../../../contract/days.ts';
import type {
  BudgetCategoryRow,
  BudgetFigures,
  BudgetGroupRow,
  BudgetingMode,
  BudgetMonthData,
  BudgetTarget,
} from '../../../../contract/budget.ts';
import { modeNames } from '../../../shared/money/mode-names';
import { formatMonth } from '../../../shared/util/dates';
import { formatTotal, withPoint } from '../../../shared/util/money';

export { modeNames };

const about: Record<BudgetingMode, string> = {
  BY_SIMPLE: 'One amount for everything you spend',
  BY_CATEGORY: 'An amount for each category',
  BY_SUBCATEGORY: 'An amount for each subcategory',
  BY_BUCKET: 'An amount for several categories together',
  BY_MERCHANT: 'An amount for each category, with its merchants',
};

export const modeOptions = (Object.keys(modeNames) as BudgetingMode[]).map((value) => ({
  value,
  name: modeNames[value],
  about: about[value],
}));

/** The guide about the types of budget. */
export const guide = '/edu/fifty-thirty-twenty';

export const isMode = (value: unknown): value is BudgetingMode => typeof value === 'string' && value in modeNames;

/** Whole dollars, as the page shows them. Amounts that round to zero have no minus sign. */
export const dollars = (amount: number): string => formatTotal(Math.round(amount) * 100 || 0);

/** For lines with both income and expenses: "+$200" if more income than expenses is expected. */
export const signedText = (amount: number): string => (Math.round(amount) < 0 ? '+' : '') + dollars(Math.abs(amount));

/** Reads such a text as whole dollars. Returns null if it isn't an amount. */
export function readSigned(text: string): number | null {
  const [, plus, digits = ''] = /^\s*(\+?)\s*\$?\s*([\d,]+(?:\.\d*)?)\s*$/.exec(withPoint(text)) ?? [];
  const amount = Math.round(Number(digits.replaceAll(',', '')));
  return digits && amount <= 999_999_999 ? (plus ? -amount : amount) : null;
}

/** The month as a text: "December 2026". */
export const monthText = (month: string): string => `${formatMonth(`${month}-01`)} ${month.slice(0, 4)}`;

/** Adds a number of months to a month such as "2026-12". */
export const shiftMonth = (month: string, months: number): string => shiftMonths(`${month}-01`, months).slice(0, 7);

/** How much of a budget is used, and how much is overspent, both as shares of the bar. A goal can't be overspent. */
export function progressOf(
  { amount, actual }: Pick<BudgetFigures, 'amount' | 'actual'>,
  { isGoal }: Pick<BudgetCategoryRow, 'isGoal'>,
): { progressInGreen: number; progressInRed: number } {
  if (isGoal) return { progressInGreen: amount > 0 ? Math.min(1, Math.max(0, actual / amount)) : 0, progressInRed: 0 };
  if (amount < 0) return { progressInGreen: Math.min(1, Math.max(0, actual / amount)), progressInRed: 0 };
  if (actual <= 0) return { progressInGreen: 0, progressInRed: 0 };
  // The page shows whole dollars, so being a few cents over budget doesn't count.
  if (Math.round(actual - amount) <= 0) return { progressInGreen: Math.min(1, actual / amount), progressInRed: 0 };
  return { progressInGreen: amount / actual, progressInRed: 1 - amount / actual };
}

/** Describes income that isn't budgeted yet, or a budget that is higher than the income. */
export function leftoverText(leftover: number): string {
  if (leftover > 0) return `You have ${dollars(leftover)} remaining to budget`;
  return leftover < 0 ? `Budgeted ${dollars(-leftover)} over your income` : '';
}

type View = Pick<BudgetMonthData, 'incomeShowRemain' | 'restShowRemain'>;
type Kind = Pick<BudgetCategoryRow, 'isIncomeCategory'>;

const showsRemain = (line: Pick<BudgetFigures, 'eligibleForShowRemain'>, { isIncomeCategory }: Kind, view: View) =>
  line.eligibleForShowRemain && (isIncomeCategory ? view.incomeShowRemain : view.restShowRemain);

/** Switches between "left" and "spent" for all lines. Income only switches if more of it is expected. */
export function toggledRemain({ categories, incomeShowRemain, restShowRemain }: BudgetMonthData): View {
  const income = categories.find(({ isIncomeCategory }) => isIncomeCategory);
  return {
    incomeShowRemain: income?.eligibleForShowRemain ? !restShowRemain : incomeShowRemain,
    restShowRemain: !restShowRemain,
  };
}

interface Figure {
  /** In dollars. What is earned is positive, and so is what is spent. */
  amount: number;
  text: string;
  label: string;
  tone: 'good' | 'bad' | '';
  /** The figure is the amount that is left. */
  is_left: boolean;
}

type FigureKind = Kind & Pick<BudgetCategoryRow, 'isDebtCategory' | 'isGoal'>;

/** "+$400". Below 0 if more was paid back than earned. */
export const earnedText = (amount: number): string => (Math.round(amount) > 0 ? '+' : '') + dollars(amount);

/** What was earned, spent, paid or saved in a line. */
export function actualOf({ actual }: Pick<BudgetFigures, 'actual'>, kind: FigureKind): Figure {
  const figure = { amount: actual, text: dollars(actual), tone: '', is_left: false } as const;
  if (kind.isGoal) return { ...figure, label: 'saved' };
  // Refunds can exceed the spending in a category.
  const earned = kind.isIncomeCategory ? actual : -actual;
  const tone = Math.round(earned) < 0 ? 'bad' : 'good';
  if (kind.isIncomeCategory || Math.round(earned) > 0)
    return { ...figure, amount: earned, text: earnedText(earned), label: 'earned', tone };
  return { ...figure, label: kind.isDebtCategory ? 'paid' : 'spent' };
}

/** The figure at the end of a line, and its label. */
export function figureOf(line: Line, kind: FigureKind, view: View): Figure {
  if (kind.isGoal || !showsRemain(line, kind, view)) return actualOf(line, kind);
  const { remaining } = line;
  const left = { amount: remaining, text: dollars(remaining), tone: '', is_left: true } as const;
  if (kind.isIncomeCategory) return { ...left, label: 'to come' };
  return Math.round(remaining) < 0 ? { ...left, label: 'over', tone: 'bad' } : { ...left, label: 'remaining' };
}

/** Rows without a budget and without transactions are hidden until the member chooses "Show All Categories". */
export const isShown = ({ isIncomeCategory, isDebtCategory, isGoal, amount, actual }: BudgetCategoryRow): boolean =>
  isIncomeCategory || isDebtCategory || isGoal || amount !== 0 || actual !== 0;

/** Moves hidden rows to the end. Otherwise, the order stays the same. */
export const hiddenLast = (rows: readonly BudgetCategoryRow[]): BudgetCategoryRow[] => [
  ...rows.filter(isShown),
  ...rows.filter((row) => !isShown(row)),
];

/** The income that is left after each row. For past months, this uses the actual amounts instead of the budget. */
export function waterfall(rows: readonly BudgetCategoryRow[], is_over = false): Map<BudgetCategoryRow, number> {
  let left = 0;
  return new Map(
    rows.map((row) => {
      const share = is_over ? row.actual : row.amount;
      return [row, (left += row.isIncomeCategory ? share : -share)];
    }),
  );
}

/** A sentence about the month: how it went, how it is going, or what is planned. */
export function monthMessage(month: BudgetMonthData, first_name: string): string {
  const { active_month_type, current_year_month, is_full, categories, budget_summary } = month;
  const { leftToSpend, actualAmount, leftover } = month;
  const name = first_name.toLowerCase().replace(/(^|[\s-])\p{L}/gu, (letter) => letter.toUpperCase());
  if (active_month_type === 'current')
    return leftToSpend > -1
      ? `You have ${dollars(leftToSpend)} left to spend according to your budget.`
      : `Oops! You seem to have spent ${dollars(-leftToSpend)} over your budget.`;
  // For example, the months before the member joined.
  if (active_month_type === 'previous' && categories.every(({ actual, isGoal }) => isGoal || actual === 0))
    return `We don’t know of any income or spending in ${monthText(current_year_month)}.`;
  // For example, the month in which the member joined, or one whose last days are in a file that isn't imported yet.
  if (active_month_type === 'previous' && !is_full)
    return `We only know part of your income and spending for ${monthText(current_year_month)}.`;
  // Many members only enter what they spend.
  if (active_month_type === 'previous' && budget_summary.actualIncome === 0)
    return `We don’t know of any income in ${monthText(current_year_month)}.`;
  if (active_month_type === 'previous')
    return actualAmount > -1
      ? `Great job, ${name}! You ended the month with ${dollars(actualAmount)} in net income.`
      : `Oops, ${name}! It looks like you've spent ${dollars(-actualAmount)} more than your income.`;
  return leftover < 0
    ? `Budgeted ${dollars(-leftover)} over your income.`
    : `You have ${dollars(leftover)} of remaining income.`;
}

type Line = BudgetCategoryRow | BudgetGroupRow;

export const isPart = (line: Line): line is BudgetGroupRow => 'userSubcategoryId' in line;

/**
 * The name of a line. Transactions without a subcategory are listed under the id of their category, as "Everything
 * else".
 */
export function nameOf(line: Line): string {
  if (!isPart(line)) return line.userCategoryName;
  const has_name =
    line.isDebt || line.isSyncedCreditCard || line.isUncatDebtCategory || line.merchantName || line.goalId;
  return line.userSubcategoryId === line.userCategoryId && !has_name ? 'Everything else' : line.userSubcategoryName;
}

export const targetOf = (line: Line): BudgetTarget => ({
  userCategoryId: line.userCategoryId,
  ...(isPart(line) && {
    userSubcategoryId: line.userSubcategoryId,
    accountId: line.accountId,
    merchantName: line.merchantName,
    goalId: line.goalId,
  }),
});

/** The filter that lists the same transactions as the line; null if there is none. */
export function filterOf(line: Line, row: BudgetCategoryRow): Record<string, string | number> | null {
  const parentCategories = row.userCategoryId;
  if (row.isGoal) return null;
  if (!isPart(line)) return row.isBucket ? null : { parentCategories };
  const { merchantName: merchant, accountId: accounts, userSubcategoryId } = line;
  if (merchant) return row.isBucket ? { merchant } : { merchant, parentCategories };
  // Payments to a card also count as transfers, so the account would find too many. Payments to unknown debts have
  // nothing in common to filter by.
  if (row.isDebtCategory) return accounts && !line.isLinkedCard ? { accounts, parentCategories } : null;
  return row.isBucket ? { parentCategories: userSubcategoryId } : { categories: userSubcategoryId };
}

/** The day of a transaction that is added to a month; none for the current month, where it is today. */
export const dateForNew = ({
  active_month_type,
  current_year_month,
}: Pick<BudgetMonthData, 'active_month_type' | 'current_year_month'>): string | undefined =>
  active_month_type === 'current' ? undefined : `${current_year_month}-01`;

/** The subcategories that the member can put in order. "Everything else" isn't one of them. */
export const sortable = ({ userCategoryId, group }: BudgetCategoryRow): { id: number; name: string }[] =>
  group
    .filter(({ userSubcategoryId }) => userSubcategoryId !== userCategoryId)
    .map((part) => ({ id: part.userSubcategoryId, name: part.userSubcategoryName }));

/** Finds a line by its key, together with its row. */
export function findLine({ categories }: BudgetMonthData, key: string): { row: BudgetCategoryRow; line: Line } | null {
  for (const row of categories) {
    const line = row.idAttr === key ? row : row.group.find(({ idAttr }) => idAttr === key);
    if (line) return { row, line };
  }
  return null;
}
