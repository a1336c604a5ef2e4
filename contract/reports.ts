import type { BudgetingMode, BudgetTarget } from './budget.ts';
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
  /** Texts of labels; none stands for all transactions. */
  labels: string[];
  /** A part of the name is enough. */
  merchant_name: string;
  /** How the budget is shown; absent: as each month was budgeted. */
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
  /** By month, as `months`. */
  cells: ReportCell[];
  /** Of the whole period; in the report of averages, of a month. */
  total: ReportCell;
}

export interface ReportLine extends ReportSum {
  id: string;
  name: string;
  subs: ReportLine[];
}

export interface ReportMonth {
  /** Its first day. */
  date: string;
  /** "Dec 2026". */
  label: string;
  budgeting_mode?: BudgetingMode;
  totalTransfers?: number;
  transfers?: TransactionRecord[];
}

export interface ReportData {
  /** The newest first. */
  months: ReportMonth[];
  income: ReportLine[];
  expenses: ReportLine[];
  /** In the budget report, where something was put aside or is to be. */
  goals?: ReportLine;
  /** Each transaction once, also where it stands in two lines. */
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
  /** What a cell is made of, the newest first. */
  'POST reports/transactions': {
    data: ReportRequest & { place: ReportPlace };
    answer: { transactions: TransactionRecord[] };
  };
}
