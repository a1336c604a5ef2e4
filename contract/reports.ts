import type { BudgetingMode, BudgetTarget } from './budget.ts';
import type { Period } from './periods.ts';
import type { TransactionRecord } from './transactions.ts';

export type ReportSlug = 'income-expenses' | 'spending-label' | 'budget' | 'average-expenses' | 'spending-merchant';

export type ReportPeriod =
  | 'THIS_MONTH'
  | 'LAST_MONTH'
  | 'LAST_3_MONTHS'
  | 'LAST_6_MONTHS'
  | 'LAST_12_MONTHS'
  | 'YEAR_TO_DATE'
  | 'LAST_YEAR'
  | 'CUSTOM_PERIOD';

export interface ReportRequest {
  report: ReportSlug;
  period: ReportPeriod;
  /** "YYYY-MM-DD", both included, for a custom period. */
  startDate: string | null;
  endDate: string | null;
  /** Texts of labels. An empty list means all transactions. */
  labels: string[];
  /** A part of the name is enough. */
  merchant_name: string;
  /** The mode in which the budget is shown. Without it, each month is shown as it was budgeted. */
  budgeting_mode?: BudgetingMode;
}

/** Dollars. */
export interface ReportCell {
  amount: number;
  /** In the budget report. */
  budget?: number;
  /** The budget can be changed here. */
  budgetEdit?: BudgetTarget;
  hasTransactions: boolean;
}

export interface ReportSum {
  /** One cell for each entry of `months`. */
  cells: ReportCell[];
  /** For the whole period; in the report of averages, for one month. */
  total: ReportCell;
}

export interface ReportLine extends ReportSum {
  id: string;
  name: string;
  subs: ReportLine[];
}

export interface ReportMonth {
  /** The first day of the month. */
  date: string;
  /** "Dec 2026". */
  label: string;
  /** The type that the budget had in that month, whichever type the report shows. */
  budgeting_mode?: BudgetingMode;
  totalTransfers?: number;
  transfers?: TransactionRecord[];
}

export interface ReportData {
  /** The newest first. */
  months: ReportMonth[];
  /**
   * The days that the average is based on: full months, if there are any. Only in the report of averages. `once` is what
   * was paid in one go, for example for a loan or a home, and isn't part of the average.
   */
  averaged?: Period & { once?: number };
  income: ReportLine[];
  expenses: ReportLine[];
  /** Only in the budget report, if money was or should be put aside. */
  goals?: ReportLine;
  /** Each transaction counts once, even if two lines include it. */
  totals: { income: ReportSum; expenses: ReportSum };
}

/** One cell of a report. */
export interface ReportPlace {
  id: string;
  sub_id?: string;
  /** The first day of its month; absent for the whole period. */
  month?: string;
}

export interface ReportsCalls {
  'POST reports/data': { data: ReportRequest; answer: ReportData };
  /** The transactions behind a cell, the newest first. */
  'POST reports/transactions': {
    data: ReportRequest & { place: ReportPlace };
    answer: { transactions: TransactionRecord[] };
  };
}
