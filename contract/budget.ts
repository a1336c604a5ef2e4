import type { CategoryRecord } from './categories.ts';
import type { ReviewSettings, TransactionRecord } from './transactions.ts';

/**
 * One amount for all spending, or one for each category, subcategory, or bucket of categories. "BY_MERCHANT" is by
 * category too, with the merchants in each.
 */
export type BudgetingMode = 'BY_SIMPLE' | 'BY_CATEGORY' | 'BY_SUBCATEGORY' | 'BY_BUCKET' | 'BY_MERCHANT';

/** All amounts here are dollars. */
export interface BudgetFigures {
  /** The budgeted amount. */
  amount: number;
  /** What was earned in a row of income, or spent in any other row. Below 0 when refunds exceed the spending. */
  actual: number;
  remaining: number;
  /** There is a budgeted amount to count down from, so the remaining amount can be shown. */
  eligibleForShowRemain: boolean;
  /** The member can change `amount`. Past months can't be changed. */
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
  /** Purchases with this card count as spending already, so payments to it don't, unless the member wants them to. */
  isSyncedCreditCard: boolean;
  /** Its bank keeps the card up to date: the member decides whether payments to it count. */
  isLinkedCard: boolean;
  /** The row for payments that belong to no known debt. */
  isUncatDebtCategory: boolean;
  /**
   * Set in a budget by merchant. In a bucket it means that the merchant's transactions of this month were moved here
   * from another bucket.
   */
  merchantName?: string;
  goalId?: number;
}

export interface BudgetCategoryRow extends BudgetFigures {
  idAttr: string;
  /** The row is a bucket: the category fields below hold the bucket's id and name. */
  isBucket: boolean;
  userCategoryId: number;
  userCategoryName: string;
  icon: string;
  iconColor?: string;
  isIncomeCategory: boolean;
  isDebtCategory: boolean;
  /** The row for money put aside for goals. It has an amount in the budget, but isn't spending. */
  isGoal: boolean;
  /** Holds both income and expenses. Its amount is below 0 when more should come in than go out. */
  isMixed: boolean;
  /** The row is left out of the budget while it has no transactions. */
  isHidden: boolean;
  /** The member can rename and hide the category, and edit its subcategories. */
  isOwnChoice: boolean;
  group: BudgetGroupRow[];
}

export interface BudgetMonthData {
  /** "YYYY-MM", like `real_year_month`, which is the current month. */
  current_year_month: string;
  real_year_month: string;
  active_month_type: 'previous' | 'current' | 'next';
  /**
   * The mode in which the month is shown, the mode that the member uses today, and the mode in which the month was
   * budgeted. Before the first budget, that is the one of today.
   */
  budgetingMode: BudgetingMode;
  currentBudgetingMode: BudgetingMode;
  originalBudgetingMode: BudgetingMode;
  /** The member has a budget. */
  is_budget_user: boolean;
  /** The month is over, and we know all of it. */
  is_full: boolean;
  /** Income first, then in the member's order. */
  categories: BudgetCategoryRow[];
  budget_summary: { budgeted: number; actual: number; budgetedIncome: number; actualIncome: number };
  /** Budgeted income that isn't assigned to anything yet. Below 0, more spending than income is budgeted. */
  leftover: number;
  leftToSpend: number;
  leftToSpendPerDay: number;
  /** Income minus spending. */
  actualAmount: number;
  /** Transfers between the member's own accounts, which aren't part of the budget. */
  transfer_transactions: TransactionRecord[];
  /**
   * What new amounts are calculated from: full months, what the member has stated or spent in the last 30 days, or only what they
   * have stated, because there are no transactions.
   */
  basis: 'months' | 'days' | 'entered';
  incomeShowRemain: boolean;
  restShowRemain: boolean;
  showRemainingIncomeWaterFall: boolean;
}

/** What an amount is for: all spending ("BY_SIMPLE"), a category, one of its subcategories, a debt, or a goal. */
export interface BudgetTarget {
  userCategoryId?: number;
  userSubcategoryId?: number;
  accountId?: string;
  /** A merchant within the category or bucket. */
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
  /** Without `budgetingMode`, the month is shown in the member's own mode. */
  'POST budget/month': { data: { yearMonth?: string; budgetingMode?: BudgetingMode }; answer: BudgetMonthData };
  /** The amount also applies to later months, up to the next month that has an amount of its own. */
  'POST budget/set-amount': { data: BudgetTarget & { yearMonth: string; amount: number }; answer: object };
  'POST budget/set-budgeting-setting': { data: Partial<BudgetSettings>; answer: object };
  /** The order of all rows or, with `userCategoryId`, of that category's subcategories. */
  'POST budget/save-order': { data: { order: number[]; userCategoryId?: number }; answer: object };
  /** The order of all rows of a budget by bucket or, with `bucketId`, of the categories in that bucket. */
  'POST budget/save-bucket-order': { data: { order: number[]; bucketId?: number }; answer: object };
  /**
   * Calculates the amounts of this month and later months again from past spending. With a `type` it clears them
   * instead.
   */
  'POST budget/regenerate-budget': { data: { type?: 'AUTO_CALCULATE' }; answer: object };
  /**
   * Excludes a merchant's transactions from review or includes them again, or changes which transactions need review.
   */
  'POST budgeting/transactions/review/update-settings': {
    data: { merchantName: string; excludeMerchant: boolean } | Omit<ReviewSettings, 'excludedMerchants'>;
    answer: ReviewSettings;
  };
  'POST budget/set-name': { data: BudgetTarget & { name: string }; answer: object };
  /** With `userCategoryId`, the new category becomes a subcategory of that category, or part of that bucket. */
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
  /** Refused unless the bucket is empty. */
  'POST budget/delete-bucket': { data: { bucketId: number }; answer: object };
  /** From this month on. */
  'POST budget/assign-category-to-bucket': { data: { bucketId: number; userCategoryId: number }; answer: object };
  /** Moves a merchant's transactions of one month to another bucket. */
  'POST budget/change-bucket': {
    data: { fromBucketId: number; toBucketId: number; merchantName: string; yearMonth: string };
    answer: object;
  };
  /** Decides whether payments to a linked card count as spending. */
  'POST budget/set-debt-inclusion': { data: { accountId: string; include: boolean }; answer: { success: true } };
  /** The actual amounts of a row in the past months, the oldest first. */
  'POST budget/line-history': {
    data: BudgetTarget & { yearMonth: string };
    answer: {
      history: { date: string; value: number }[];
      /** The average of the full months; null if there are none. */
      average: number | null;
    };
  };
  /** The transactions behind a row's actual amount, and those that are planned for the rest of the month. */
  'POST budget/line-transactions': {
    data: BudgetTarget & { yearMonth: string };
    answer: { transactions: TransactionRecord[]; upcoming: TransactionRecord[] };
  };
}
