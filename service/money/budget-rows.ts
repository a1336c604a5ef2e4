/*
 * Turns what budgetMonth calculates for a month, in cents, into the dollar rows and totals that
 * the budget page receives. monthData chooses the type of budget, the order and whether amounts
 * are open, and hands each line to categoryRow. That builds the row of the category and, through
 * groupRow, those of its parts, then replaces the closed defaults that groupRow sets.
 */
import type {
  BudgetCategoryRow,
  BudgetFigures,
  BudgetGroupRow,
  BudgetingMode,
  BudgetMonthData,
} from '../../contract/budget.ts';
import { inPeriod, isFull, usualMonths } from '../figures/spending.ts';
import { goalsRow, roles } from '../records/money-categories.ts';
import type { Member } from '../state.ts';
import { isBucket } from './budget-buckets.ts';
import {
  type BudgetLine,
  budgetMonth,
  type BudgetPart,
  hadBudget,
  keyOf,
  modeIn,
  periodOfMonth,
  thisMonth,
} from './budget-month.ts';

const dollars = (cents: number): number => cents / 100;

/**
 * The difference is taken in whole cents and divided afterwards: 1000 budgeted and 1250 spent give
 * -2.5. Callers that need another eligibleForShowRemain must write it after spreading this.
 */
const figures = ({ budgeted, actual }: { budgeted: number; actual: number }): Omit<BudgetFigures, 'editable'> => ({
  amount: dollars(budgeted),
  actual: dollars(actual),
  remaining: dollars(budgeted - actual),
  eligibleForShowRemain: true,
});

/**
 * A goal's account becomes a numeric goalId, and other parts keep it as accountId. A debt part
 * without an account is the uncategorized one. The last two fields must follow the figures, whose
 * eligibleForShowRemain they override.
 */
const groupRow = (main: number, part: BudgetPart, kind: 'card' | 'debt' | 'goal' | 'subcategory'): BudgetGroupRow => ({
  idAttr: `part ${keyOf(part)}${part.merchant ?? ''}`,
  userCategoryId: main,
  userSubcategoryId: part.category,
  userSubcategoryName: part.name,
  ...(kind === 'goal' ? { goalId: Number(part.account) } : { accountId: part.account }),
  isDebt: kind === 'debt' && part.account !== undefined,
  isSyncedCreditCard: kind === 'card',
  isLinkedCard: part.isCard,
  isUncatDebtCategory: kind === 'debt' && part.account === undefined,
  merchantName: part.merchant,
  ...figures(part),
  eligibleForShowRemain: false,
  editable: false,
});

/**
 * Compares category ids, not rows, so one order serves both categories and their parts. With the
 * order [7, 3], 7 gets place 0, 3 gets 1 and any other id 2; ids with equal places keep the
 * sequence they came in.
 */
type Order = (a: number, b: number) => number;

/** Sorts ids in the member's order. Those that aren't in it come last. */
const byPlace =
  (order: number[] = []): Order =>
  (a, b) =>
    (order.includes(a) ? order.indexOf(a) : order.length) - (order.includes(b) ? order.indexOf(b) : order.length);

/**
 * A category as the budget page shows it. The type of budget decides whether a category or its parts have amounts;
 * debts always have one for each account. `open` means that amounts can be changed.
 */
function categoryRow(
  { category, parts, ...line }: BudgetLine,
  mode: BudgetingMode,
  order: Order,
  open: boolean,
): BudgetCategoryRow {
  const { userCategoryId: id, userCategoryName, icon, iconColor } = category;
  const isIncomeCategory = Boolean(category.income);
  const isDebtCategory = id === roles.debt;
  // In this mode budgeted is set to 0 for the category and its parts, so 4500 cents spent leave
  // -45 remaining, and neither can be edited.
  const simple = mode === 'BY_SIMPLE';
  const isGoal = id === goalsRow;
  const has_parts = isDebtCategory || isGoal;
  const by_part = has_parts || mode === 'BY_SUBCATEGORY';
  // filter returns a new array, so sorting it leaves the line's own parts as they were.
  const named = parts.filter((part) => part.category !== id).sort((a, b) => order(a.category, b.category));
  // The part for everything that fits no subcategory comes last.
  const listed = [...named, ...parts.filter((part) => part.category === id)]
    .filter((part) => part.actual || (by_part && (part.budgeted || !part.isHidden)) || isBucket(id))
    .map((part) => ({
      ...groupRow(
        id,
        simple || !by_part ? { ...part, budgeted: 0 } : part,
        isDebtCategory ? 'debt' : isGoal ? 'goal' : 'subcategory',
      ),
      eligibleForShowRemain: by_part && !simple && !isIncomeCategory && !isGoal && part.budgeted >= 0,
      editable: open && by_part && !simple,
    }));
  // If the only part is the category itself, it isn't listed again.
  const is_whole = listed.length === 1 && listed[0]?.userSubcategoryId === id && !has_parts && !listed[0].merchantName;
  // The editable flag of the category depends on this: by subcategory, an empty group leaves the
  // category's own amount open, while a listed part closes it.
  const group = is_whole ? [] : listed;
  return {
    idAttr: `category ${id}`,
    isBucket: isBucket(id),
    userCategoryId: id,
    userCategoryName,
    icon,
    iconColor,
    isIncomeCategory,
    isDebtCategory,
    isGoal,
    isMixed: Boolean(category.mixed),
    isHidden: category.isHidden,
    isOwnChoice: ![roles.income, roles.debt, roles.uncategorized, goalsRow].includes(id),
    ...figures(simple ? { ...line, budgeted: 0 } : line),
    eligibleForShowRemain:
      !simple && !isGoal && line.budgeted >= 0 && (!isIncomeCategory || (open && line.budgeted > line.actual)),
    editable: open && !simple && !has_parts && !(by_part && group.length),
    group,
  };
}

/**
 * Without `wanted`, the month is shown in the mode of the current month, even if it had another
 * one itself.
 */
export function monthData(member: Member, month: string, wanted?: BudgetingMode): BudgetMonthData {
  const today = thisMonth();
  const current = modeIn(member, today);
  const mode = wanted ?? current;
  const { income, earned, lines, goals, cards, ...sums } = budgetMonth(member, month, mode);
  const { plan, budget, transactions } = member.money;
  const has_budget = hadBudget(member, month);
  // Amounts are for the type of budget that the month has. If it is shown in another one, they can't be changed there, and
  // subcategories have none.
  const is_own = mode === modeIn(member, month);
  // Only the rows use this fallback. The answer still names the requested mode as budgetingMode.
  const shown_by = mode === 'BY_SUBCATEGORY' && !is_own ? 'BY_CATEGORY' : mode;
  const order = byPlace(mode === 'BY_BUCKET' ? plan.bucketOrder : plan.order);
  // Goals are sorted among the other categories, while income stays in front, outside the sort.
  const sorted = [...lines, goals].sort((a, b) => order(a.category.userCategoryId, b.category.userCategoryId));
  // A deleted category stays in the months in which it has a budgeted or actual amount.
  const listed = [...income, ...sorted].filter(
    ({ category, budgeted, actual }) => !category.isDeleted || budgeted || actual,
  );
  // For the leftover, 500000 cents of budgeted income less 420000 budgeted and 30000 for goals
  // give 500 dollars. In BY_SIMPLE the goals aren't subtracted, which gives 800.
  return {
    current_year_month: month,
    real_year_month: today,
    active_month_type: month === today ? 'current' : month < today ? 'previous' : 'next',
    budgetingMode: mode,
    currentBudgetingMode: current,
    originalBudgetingMode: has_budget ? modeIn(member, month) : current,
    is_budget_user: budget.length > 0,
    is_full: isFull(member)(`${month}-01`),
    categories: listed.map((line) => {
      // Amounts are open only from the current month on, and only in the month's own mode.
      const row = categoryRow(line, shown_by, order, is_own && month >= today);
      // Nothing can remain of a budget that the member hadn't made yet.
      if (!has_budget) for (const each of [row, ...row.group]) each.eligibleForShowRemain = false;
      // Cards are added after categoryRow has filtered the parts, so one without any amounts is
      // listed, too. They keep the closed flags of groupRow.
      if (row.isDebtCategory) row.group.push(...cards.map((card) => groupRow(roles.debt, card, 'card')));
      return row;
    }),
    budget_summary: {
      budgeted: dollars(sums.budgeted),
      actual: dollars(sums.actual),
      budgetedIncome: dollars(earned.budgeted),
      actualIncome: dollars(earned.actual),
    },
    leftover: dollars(earned.budgeted - sums.budgeted - (mode === 'BY_SIMPLE' ? 0 : goals.budgeted)),
    leftToSpend: dollars(sums.leftToSpend),
    leftToSpendPerDay: dollars(sums.leftToSpendPerDay),
    actualAmount: dollars(earned.actual - sums.actual),
    transfer_transactions: transactions.length
      ? inPeriod(member, periodOfMonth(month)).filter(
          (transaction) =>
            transaction.userCategoryId === roles.transfer &&
            !transaction.virtualTransfer &&
            !transaction.isSplit &&
            !transaction.goalId,
        )
      : [],
    basis: usualMonths(member).length ? 'months' : transactions.length ? 'days' : 'entered',
    incomeShowRemain: !plan.hideRemainIncome,
    restShowRemain: !plan.hideRemainRest,
    showRemainingIncomeWaterFall: plan.showRemainingIncomeWaterFall,
  };
}
