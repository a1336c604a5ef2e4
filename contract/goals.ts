import type { TransactionRecord } from './transactions.ts';

export interface GoalRecord {
  id: number;
  name: string;
  /** "increase-credit", "pay-debt", or what is saved for. */
  goalReason: string;
  /** "INDEFINITE_GOAL": the amount is for each month. */
  goalType: 'INDEFINITE_GOAL' | 'TARGET_GOAL';
  /** Dollars. */
  goalAmount: number;
  /** "YYYY-MM-DD". */
  goalDate: string | null;
  isCompleted: boolean;
  goalMet: boolean;
  /** Savings: the account that holds the money, and how much of it is the goal's. */
  accountId?: string;
  currentAmount?: number;
  /** Debts: what is to be paid off, and which loans of the report. */
  targetPayoffAmount?: number;
  tradelineLogicalIds?: string[];
  currentDebt?: number;
  /** The newest first. */
  transactions: TransactionRecord[];
  upcoming?: TransactionRecord;
  historyFormatted: { date: string; value: number }[];
}

export interface GoalCalls {
  'GET budgeting/goals': { answer: GoalRecord[] };
}
