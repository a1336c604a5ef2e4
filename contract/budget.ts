import type { CategoryRecord } from './categories.ts';
import type { ReviewSettings, TransactionRecord } from './transactions.ts';

/**
 * One amount for all spending, or one for each category, subcategory, or bucket of categories. "BY_MERCHANT" is by
 * category too, with the merchants in each.
 */
export type BudgetingMode = 'BY_SIMPLE' | 'BY_CATEGORY' | 'BY_SUBCATEGORY' | 'BY_BUCKET' | 'BY_MERCHANT';

/** Dollars, as all amounts here. */
export interface BudgetFigures {
  /** Budgeted. */
  amount: number;
  /** Earned in a line of income, else spent; below 0 when more came back. */
  actual: number;
  remaining: number;
  /** There is something to count down from. */
  eligibleForShowRemain: boolean;
  /** The member may set `amount`. Months that are over stay as they were. */
  editable: boolean;
}

/** A part of a row: a subcategory, a category of a bucket, the payments to one account, or what is saved for a goal. */
export interface BudgetGroupRow extends BudgetFigures {
  /** Unique within the month. */
  idAttr: string;
  userCategoryId: number;
  userSubcategoryId: number;
  userSubcategoryName: string;
  accountId?: string;
  isDebt: boolean;
  /** What was bought with it counts already, so what was paid to it doesn't, unless the member wants it to. */
  isSyncedCreditCard: boolean;
  /** Kept up to date by its bank: the member decides whether payments to it count. */
  isLinkedCard: boolean;
  /** Payments that belong to no known debt. */
  isUncatDebtCategory: boolean;
  /** In a budget by merchant; in a bucket: its transactions of this month were moved here from another one. */
  merchantName?: string;
  goalId?: number;
}

export interface BudgetCategoryRow extends BudgetFigures {
  idAttr: string;
  /** Its id and name stand where those of a category would. */
  isBucket: boolean;
  userCategoryId: number;
  userCategoryName: string;
  icon: string;
  iconColor?: string;
  isIncomeCategory: boolean;
  isDebtCategory: boolean;
  /** What is put aside, goal by goal. It has an amount in the budget, but isn't spending. */
  isGoal: boolean;
  /** Both of income and expenses: its amount is below 0 where more is to come in. */
  isMixed: boolean;
  /** Left out of the budget while nothing is in it. */
  isHidden: boolean;
  /** Its name, whether it is hidden and its subcategories are the member's to decide. */
  isOwnChoice: boolean;
  group: BudgetGroupRow[];
}

export interface BudgetMonthData {
  /** "YYYY-MM", as `real_year_month`, which is today's. */
  current_year_month: string;
  real_year_month: string;
  active_month_type: 'previous' | 'current' | 'next';
  /** In which it is shown, in which the member budgets today, and in which this month was budgeted. */
  budgetingMode: BudgetingMode;
  currentBudgetingMode: BudgetingMode;
  originalBudgetingMode: BudgetingMode;
  /** There is a budget. */
  is_budget_user: boolean;
  /** Income first, then in the member's order. */
  categories: BudgetCategoryRow[];
  budget_summary: { budgeted: number; actual: number; budgetedIncome: number; actualIncome: number };
  /** Budgeted income that has no purpose yet; below 0 more is budgeted than earned. */
  leftover: number;
  leftToSpend: number;
  leftToSpendPerDay: number;
  /** What was earned beyond what was spent. */
  actualAmount: number;
  /** Between the member's own accounts: no part of the budget. */
  transfer_transactions: TransactionRecord[];
  incomeShowRemain: boolean;
  restShowRemain: boolean;
  showRemainingIncomeWaterFall: boolean;
}

/** What an amount is for: all spending ("BY_SIMPLE"), a category, one of its subcategories, a debt, or a goal. */
export interface BudgetTarget {
  userCategoryId?: number;
  userSubcategoryId?: number;
  accountId?: string;
  /** Of a category or bucket. */
  merchantName?: string;
  goalId?: number;
}

export interface BudgetSettings {
  budgetingMode: BudgetingMode;
  hideRemainIncome: boolean;
  hideRemainRest: boolean;
  /** Each row says how much income is left after it. */
  showRemainingIncomeWaterFall: boolean;
}

export interface BudgetCalls {
  /** Without a mode in the member's own. */
  'POST budget/month': { data: { yearMonth?: string; budgetingMode?: BudgetingMode }; answer: BudgetMonthData };
  /** Holds for later months too, until one that has an amount of its own. */
  'POST budget/set-amount': { data: BudgetTarget & { yearMonth: string; amount: number }; answer: object };
  'POST budget/set-budgeting-setting': { data: Partial<BudgetSettings>; answer: object };
  /** Of all rows; with `userCategoryId` of the subcategories of that one. */
  'POST budget/save-order': { data: { order: number[]; userCategoryId?: number }; answer: object };
  /** Of all rows of a budget by bucket; with `bucketId` of the categories in that one. */
  'POST budget/save-bucket-order': { data: { order: number[]; bucketId?: number }; answer: object };
  /**
   * Sets the amounts of this month and the later ones anew, from what was spent before; with a `type` they are cleared.
   */
  'POST budget/regenerate-budget': { data: { type?: 'AUTO_CALCULATE' }; answer: object };
  /** Takes a merchant's transactions out of the review, or back in; or changes what needs review. */
  'POST budgeting/transactions/review/update-settings': {
    data: { merchantName: string; excludeMerchant: boolean } | Omit<ReviewSettings, 'excludedMerchants'>;
    answer: ReviewSettings;
  };
  'POST budget/set-name': { data: BudgetTarget & { name: string }; answer: object };
  /** With `userCategoryId` a subcategory of that one, or a category in that bucket. */
  'POST budget/add-category': {
    data: {
      requestId: string;
      userCategoryName: string;
      userCategoryId?: number;
      yearMonth: string;
      amount: number;
    } & Partial<Pick<CategoryRecord, 'icon' | 'iconColor' | 'income' | 'mixed'>>;
    answer: object;
  };
  'POST budget/add-bucket': {
    data: { requestId: string; name: string; yearMonth: string; amount: number };
    answer: object;
  };
  /** One that is empty. */
  'POST budget/delete-bucket': { data: { bucketId: number }; answer: object };
  'POST budget/assign-category-to-bucket': { data: { bucketId: number; userCategoryId: number }; answer: object };
  /** Moves what was bought from a merchant in one month. */
  'POST budget/change-bucket': {
    data: { fromBucketId: number; toBucketId: number; merchantName: string; yearMonth: string };
    answer: object;
  };
  /** Whether payments to a linked card count, too. */
  'POST budget/set-debt-inclusion': { data: { accountId: string; include: boolean }; answer: { success: true } };
  /** The actual amounts of a line in the last months, the oldest first. */
  'POST budget/line-history': {
    data: BudgetTarget & { yearMonth: string };
    answer: { history: { date: string; value: number }[] };
  };
  /** What makes up the actual amount of a line, and what is planned for the rest of the month. */
  'POST budget/line-transactions': {
    data: BudgetTarget & { yearMonth: string };
    answer: { transactions: TransactionRecord[]; upcoming: TransactionRecord[] };
  };
}
