import type {
  BudgetCategoryRow,
  BudgetFigures,
  BudgetGroupRow,
  BudgetingMode,
  BudgetMonthData,
} from '../../contract/budget.ts';
import { clearAmounts, draftAmounts, setAmount, spreadAmounts } from '../budget-amounts.ts';
import { assign, beginBuckets, bucketOf, isBucket } from '../budget-buckets.ts';
import {
  type BudgetLine,
  budgetMonth,
  type BudgetPart,
  cardPayments,
  countedBy,
  keyOf,
  modeIn,
  periodOfMonth,
  thisMonth,
} from '../budget-month.ts';
import { inPeriod } from '../derive.ts';
import { refuse } from '../errors.ts';
import { on } from '../registry.ts';
import { roles } from '../seed/money-categories.ts';
import type { Holder } from '../seed/money-records.ts';

const dollars = (cents: number): number => cents / 100;

const figures = ({ budgeted, actual }: { budgeted: number; actual: number }): Omit<BudgetFigures, 'editable'> => ({
  amount: dollars(budgeted),
  actual: dollars(actual),
  remaining: dollars(budgeted - actual),
  eligibleForShowRemain: true,
});

const groupRow = (main: number, part: BudgetPart, kind: 'card' | 'debt' | 'subcategory'): BudgetGroupRow => ({
  idAttr: `part ${keyOf(part)}`,
  userCategoryId: main,
  userSubcategoryId: part.category,
  userSubcategoryName: part.name,
  accountId: part.account,
  isDebt: kind === 'debt' && part.account !== undefined,
  isSyncedCreditCard: kind === 'card',
  isLinkedCard: part.isCard,
  isUncatDebtCategory: kind === 'debt' && part.account === undefined,
  ...figures(part),
  eligibleForShowRemain: false,
  editable: false,
});

/** Debts have an amount for each account, the others in the mode's way. `open`: the month isn't over. */
function categoryRow({ category, parts, ...line }: BudgetLine, mode: BudgetingMode, open: boolean): BudgetCategoryRow {
  const { userCategoryId: id, userCategoryName, icon, iconColor } = category;
  const isIncomeCategory = id === roles.income;
  const isDebtCategory = id === roles.debt;
  const simple = mode === 'BY_SIMPLE';
  const by_part = isDebtCategory || mode === 'BY_SUBCATEGORY';
  // What fits none of the subcategories comes after them.
  const listed = [...parts.filter((one) => one.category !== id), ...parts.filter((one) => one.category === id)]
    .filter((one) => one.actual || (by_part && !simple) || isBucket(id))
    .map((one) => ({
      ...groupRow(id, simple || !by_part ? { ...one, budgeted: 0 } : one, isDebtCategory ? 'debt' : 'subcategory'),
      eligibleForShowRemain: by_part && !simple && !isIncomeCategory,
      editable: open && by_part && !simple,
    }));
  // A category that is its own only part has none to show.
  const group = listed.length === 1 && listed[0]?.userSubcategoryId === id && !isDebtCategory ? [] : listed;
  return {
    idAttr: `category ${id}`,
    isBucket: isBucket(id),
    userCategoryId: id,
    userCategoryName,
    icon,
    iconColor,
    isIncomeCategory,
    isDebtCategory,
    isHidden: category.isHidden,
    isOwnChoice: ![roles.income, roles.debt, roles.uncategorized].includes(id),
    ...figures(simple ? { ...line, budgeted: 0 } : line),
    eligibleForShowRemain: !simple && (!isIncomeCategory || line.budgeted > line.actual),
    editable: open && !simple && !isDebtCategory && !(by_part && group.length),
    group,
  };
}

export function monthData(holder: Holder, month: string, wanted?: BudgetingMode): BudgetMonthData {
  const today = thisMonth();
  const current = modeIn(holder, today);
  const mode = wanted ?? current;
  const { income, lines, cards, ...sums } = budgetMonth(holder, month, mode);
  const { plan, budget, transactions } = holder.money;
  const place = ({ category }: BudgetLine): number => {
    const at = plan.order.indexOf(category.userCategoryId);
    return at < 0 ? plan.order.length : at;
  };
  const listed = lines.filter(({ category, budgeted, actual }) => !category.isDeleted || budgeted || actual);
  return {
    current_year_month: month,
    real_year_month: today,
    active_month_type: month === today ? 'current' : month < today ? 'previous' : 'next',
    budgetingMode: mode,
    currentBudgetingMode: current,
    originalBudgetingMode: modeIn(holder, month),
    is_budget_user: budget.length > 0,
    categories: [income, ...listed.sort((a, b) => place(a) - place(b))].map((one) => {
      const row = categoryRow(one, mode, month >= today);
      if (row.isDebtCategory) row.group.push(...cards.map((card) => groupRow(roles.debt, card, 'card')));
      return row;
    }),
    budget_summary: {
      budgeted: dollars(sums.budgeted),
      actual: dollars(sums.actual),
      budgetedIncome: dollars(income.budgeted),
      actualIncome: dollars(income.actual),
    },
    leftover: dollars(income.budgeted - sums.budgeted),
    leftToSpend: dollars(sums.leftToSpend),
    leftToSpendPerDay: dollars(sums.leftToSpendPerDay),
    actualAmount: dollars(income.actual - sums.actual),
    transfer_transactions: transactions.length
      ? inPeriod(holder, periodOfMonth(month)).filter(
          (one) => one.userCategoryId === roles.transfer && !one.virtualTransfer && !one.isSplit,
        )
      : [],
    incomeShowRemain: !plan.hideRemainIncome,
    restShowRemain: !plan.hideRemainRest,
    showRemainingIncomeWaterFall: plan.showRemainingIncomeWaterFall,
  };
}

on('POST budget/month', ({ member, data: { yearMonth = thisMonth(), budgetingMode } }) =>
  monthData(member, /^\d{4}-(0[1-9]|1[0-2])$/.test(yearMonth) ? yearMonth : thisMonth(), budgetingMode),
);

on(
  'POST budget/set-amount',
  ({ member, data: { yearMonth, amount, ...target } }) => {
    setAmount(member, yearMonth, target, amount);
    return {};
  },
  { edits: true },
);

on(
  'POST budget/set-budgeting-setting',
  ({ member, data: { budgetingMode: mode, ...settings } }) => {
    const { plan } = member.money;
    const month = thisMonth();
    if (mode) plan.modes = [...plan.modes.filter((one) => one.month < month), { month, mode }];
    if (mode === 'BY_SUBCATEGORY') spreadAmounts(member);
    if (mode === 'BY_BUCKET') beginBuckets(member);
    for (const name of ['hideRemainIncome', 'hideRemainRest', 'showRemainingIncomeWaterFall'] as const)
      plan[name] = settings[name] ?? plan[name];
    return {};
  },
  { edits: true },
);

on(
  'POST budget/save-order',
  ({ member, data: { order } }) => {
    member.money.plan.order = order;
    return {};
  },
  { edits: true },
);

on(
  'POST budget/regenerate-budget',
  ({ member, data: { type } }) => {
    if (type) clearAmounts(member);
    else draftAmounts(member);
    return {};
  },
  { edits: true },
);

on('POST budget/line-transactions', ({ member, data: { yearMonth, ...target } }) => {
  const period = periodOfMonth(yearMonth);
  const { userCategoryId: id, userSubcategoryId: part, accountId: account } = target;
  if (id === roles.debt && part !== undefined) {
    const paid = countedBy(member, period).get(keyOf({ category: id, account }));
    return { transactions: paid ?? cardPayments(member, period).get(account ?? '') ?? [] };
  }
  const counted = [...countedBy(member, period).values()].flat();
  const transactions = counted.filter((one) => {
    if (isBucket(id ?? 0))
      return part === undefined ? bucketOf(member, one.userCategoryId)?.id === id : one.userCategoryId === part;
    return one.userCategoryId === id && (part === undefined || one.userSubcategoryId === part);
  });
  return { transactions: transactions.sort((a, b) => b.transactionDatetime.localeCompare(a.transactionDatetime)) };
});

on(
  'POST budget/set-debt-inclusion',
  ({ member, data: { accountId, include } }) => {
    const { plan } = member.money;
    plan.cards = [...plan.cards.filter((one) => one !== accountId), ...(include ? [accountId] : [])];
    return { success: true };
  },
  { edits: true },
);

on(
  'POST budgeting/transactions/review/update-settings',
  ({ member: { money }, data }) => {
    if ('merchantName' in data) {
      const others = money.review.excludedMerchants.filter((name) => name !== data.merchantName);
      const excludedMerchants = data.excludeMerchant ? [...others, data.merchantName] : others;
      money.review = { ...money.review, excludedMerchants };
    } else {
      const { requireMode, reviewOnly } = data;
      money.review = {
        requireMode,
        excludedMerchants: money.review.excludedMerchants,
        ...(reviewOnly && { reviewOnly }),
      };
    }
    return money.review;
  },
  { edits: true },
);

on(
  'POST budget/assign-category-to-bucket',
  ({ member, data: { bucketId, userCategoryId } }) => {
    if (!member.money.plan.buckets.some(({ id }) => id === bucketId)) refuse('This bucket no longer exists.');
    assign(member, userCategoryId, bucketId);
    return {};
  },
  { edits: true },
);
