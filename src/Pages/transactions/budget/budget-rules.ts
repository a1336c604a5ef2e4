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
import { formatTotal } from '../../../shared/util/money';

export { modeNames };

const about: Record<BudgetingMode, string> = {
  BY_SIMPLE: 'One amount for all that you spend',
  BY_CATEGORY: 'An amount for each category',
  BY_SUBCATEGORY: 'An amount for each part of a category',
  BY_BUCKET: 'An amount for several categories together',
  BY_MERCHANT: 'An amount for each category, with its merchants',
};

export const modeOptions = (Object.keys(modeNames) as BudgetingMode[]).map((value) => ({
  value,
  name: modeNames[value],
  about: about[value],
}));

export const isMode = (value: unknown): value is BudgetingMode => typeof value === 'string' && value in modeNames;

/** Dollars as the page shows them. What rounds to nothing has no sign. */
export const dollars = (amount: number): string => formatTotal(Math.round(amount) * 100 || 0);

/** Of what is both income and expenses: "+$200" where more is to come in. */
export const signedText = (amount: number): string => (Math.round(amount) < 0 ? '+' : '') + dollars(Math.abs(amount));

/** Whole dollars of such a text; null for what is none. */
export function readSigned(text: string): number | null {
  const [, plus, digits = ''] = /^\s*(\+?)\s*\$?\s*([\d,]+)(?:\.\d*)?\s*$/.exec(text) ?? [];
  const amount = Number(digits.replaceAll(',', ''));
  return digits && amount <= 999_999_999 ? (plus ? -amount : amount) : null;
}

/** "December 2026". */
export const monthText = (month: string): string => `${formatMonth(`${month}-01`)} ${month.slice(0, 4)}`;

/** "YYYY-MM" some months later. */
export const shiftMonth = (month: string, months: number): string => shiftMonths(`${month}-01`, months).slice(0, 7);

/** The used part of a budget and, beyond it, the overspent one: each a share of the bar. Nobody saves too much. */
export function progressOf(
  { amount, actual }: Pick<BudgetFigures, 'amount' | 'actual'>,
  { isGoal }: Pick<BudgetCategoryRow, 'isGoal'>,
): { progressInGreen: number; progressInRed: number } {
  if (isGoal) return { progressInGreen: amount > 0 ? Math.min(1, Math.max(0, actual / amount)) : 0, progressInRed: 0 };
  if (amount < 0) return { progressInGreen: Math.min(1, Math.max(0, actual / amount)), progressInRed: 0 };
  if (actual <= 0) return { progressInGreen: 0, progressInRed: 0 };
  // A few cents over are none on a page of whole dollars.
  if (Math.round(actual - amount) <= 0) return { progressInGreen: Math.min(1, actual / amount), progressInRed: 0 };
  return { progressInGreen: amount / actual, progressInRed: 1 - amount / actual };
}

/** Income that has no purpose yet, or more purposes than income. */
export function leftoverText(leftover: number): string {
  if (leftover > 0) return `You have ${dollars(leftover)} remaining to budget`;
  return leftover < 0 ? `Budgeted ${dollars(-leftover)} over your income` : '';
}

type View = Pick<BudgetMonthData, 'incomeShowRemain' | 'restShowRemain'>;
type Kind = Pick<BudgetCategoryRow, 'isIncomeCategory'>;

const showsRemain = (line: Pick<BudgetFigures, 'eligibleForShowRemain'>, { isIncomeCategory }: Kind, view: View) =>
  line.eligibleForShowRemain && (isIncomeCategory ? view.incomeShowRemain : view.restShowRemain);

/** Both sides change together, but income only where something is still to come. */
export function toggledRemain({ categories, incomeShowRemain, restShowRemain }: BudgetMonthData): View {
  const income = categories.find(({ isIncomeCategory }) => isIncomeCategory);
  return {
    incomeShowRemain: income?.eligibleForShowRemain ? !restShowRemain : incomeShowRemain,
    restShowRemain: !restShowRemain,
  };
}

interface Figure {
  text: string;
  label: string;
  tone: 'good' | 'bad' | '';
  /** It counts down from what is budgeted. */
  is_left: boolean;
}

/** What a line says at its end: an amount, and what it is. */
export function figureOf(
  line: Line,
  kind: Kind & Pick<BudgetCategoryRow, 'isDebtCategory' | 'isGoal'>,
  view: View,
): Figure {
  const { remaining, actual } = line;
  if (kind.isGoal) return { text: dollars(actual), label: 'saved', tone: '', is_left: false };
  if (showsRemain(line, kind, view)) {
    const left = { text: dollars(remaining), tone: '', is_left: true } as const;
    if (kind.isIncomeCategory) return { ...left, label: 'to come' };
    return Math.round(remaining) < 0 ? { ...left, label: 'over', tone: 'bad' } : { ...left, label: 'remaining' };
  }
  // Of a category of spending, too, more can come back than was spent.
  const earned = Math.round(kind.isIncomeCategory ? actual : -actual);
  if (earned > 0 || kind.isIncomeCategory)
    return { text: (earned > 0 ? '+' : '') + dollars(earned), label: 'earned', tone: 'good', is_left: false };
  return { text: dollars(actual), label: kind.isDebtCategory ? 'paid' : 'spent', tone: '', is_left: false };
}

/** Rows with nothing budgeted and nothing spent wait behind "Show All Categories". */
export const isShown = ({ isIncomeCategory, isDebtCategory, isGoal, amount, actual }: BudgetCategoryRow): boolean =>
  isIncomeCategory || isDebtCategory || isGoal || amount !== 0 || actual !== 0;

/** The others keep their order. */
export const hiddenLast = (rows: readonly BudgetCategoryRow[]): BudgetCategoryRow[] => [
  ...rows.filter(isShown),
  ...rows.filter((row) => !isShown(row)),
];

/** What is left of the income once each row has had its share: of a month that is over what it really was. */
export function waterfall(rows: readonly BudgetCategoryRow[], is_over = false): Map<BudgetCategoryRow, number> {
  let left = 0;
  return new Map(
    rows.map((row) => {
      const share = is_over ? row.actual : row.amount;
      return [row, (left += row.isIncomeCategory ? share : -share)];
    }),
  );
}

/** How a month went, goes, or is planned. */
export function monthMessage(
  { active_month_type, leftToSpend, actualAmount, leftover }: BudgetMonthData,
  first_name: string,
): string {
  const name = first_name.toLowerCase().replace(/(^|[\s-])\p{L}/gu, (letter) => letter.toUpperCase());
  if (active_month_type === 'current')
    return leftToSpend > -1
      ? `You have ${dollars(leftToSpend)} left to spend according to your budget.`
      : `Oops! You seem to have spent ${dollars(-leftToSpend)} over your budget.`;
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

/** What fits none of the subcategories is listed under the category's own id. */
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

/** The filter of the list of transactions that finds what is in a line; null where none does. */
export function filterOf(line: Line, row: BudgetCategoryRow): Record<string, string | number> | null {
  const parentCategories = row.userCategoryId;
  if (row.isGoal) return null;
  if (!isPart(line)) return row.isBucket ? null : { parentCategories };
  const { merchantName: merchant, accountId: accounts, userSubcategoryId } = line;
  if (merchant) return row.isBucket ? { merchant } : { merchant, parentCategories };
  // Payments to a card are transfers, too, and those to no known debt have nothing in common.
  if (row.isDebtCategory) return accounts && !line.isLinkedCard ? { accounts, parentCategories } : null;
  return row.isBucket ? { parentCategories: userSubcategoryId } : { categories: userSubcategoryId };
}

/** The parts whose order the member decides. */
export const sortable = ({ userCategoryId, group }: BudgetCategoryRow): { id: number; name: string }[] =>
  group
    .filter(({ userSubcategoryId }) => userSubcategoryId !== userCategoryId)
    .map((part) => ({ id: part.userSubcategoryId, name: part.userSubcategoryName }));

/** A line by its key, with the row that it is or belongs to. */
export function findLine({ categories }: BudgetMonthData, key: string): { row: BudgetCategoryRow; line: Line } | null {
  for (const row of categories) {
    const line = row.idAttr === key ? row : row.group.find(({ idAttr }) => idAttr === key);
    if (line) return { row, line };
  }
  return null;
}
