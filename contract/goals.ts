import type { TransactionRecord } from './transactions.ts';

export interface GoalRecord {
  id: number;
  name: string;
  /** "increase-credit", "pay-debt", or what is saved for. */
  goalReason: string;
  /** "INDEFINITE_GOAL": the amount is for each month. */
  goalType: 'INDEFINITE_GOAL' | 'TARGET_GOAL';
  /** Dollars; for a credit score its points. */
  goalAmount: number;
  /** "YYYY-MM-DD". */
  startDate: string;
  goalDate: string | null;
  isCompleted: boolean;
  goalMet: boolean;
  /** What is put aside, what is paid off, or the score; null where no score is known. */
  currentAmount: number | null;
  /** How much of it is reached, from 0 to 1. Of an amount for each month it is this month's. */
  share: number;
  /** Savings: the account that holds the money. */
  accountId?: string;
  /** Debts: what is to be paid off, and which loans of the report. */
  targetPayoffAmount?: number;
  tradelineLogicalIds?: string[];
  currentDebt?: number;
  /** The newest first. */
  transactions: TransactionRecord[];
  upcoming?: TransactionRecord;
  historyFormatted: { date: string; value: number }[];
}

/** With an `id` it changes the goal, without one it begins one: then it carries a `requestId`. */
interface GoalSettings {
  id?: number;
  requestId?: string;
  name: string;
}

export interface SavingsGoalSettings extends GoalSettings, Pick<GoalRecord, 'goalReason' | 'goalType' | 'goalAmount'> {
  goalDate: string | null;
  accountId: string;
  /** Of a new goal: what lies on its account for it already. */
  goalAmountSofar?: number;
}

export interface DebtGoalSettings extends GoalSettings {
  type: 'PAYOFF_DEBT';
  targetPayoffAmount: number;
  tradelineLogicalIds: string[];
  targetDate: string;
}

export interface ScoreGoalSettings extends GoalSettings {
  type: 'INCREASE_CREDIT';
  targetScore: number;
  targetDate: string;
}

/** Money that is put aside for a goal, or taken from it. */
export interface GoalTransfer {
  goalId: number;
  type: 'add' | 'spend';
}

export interface GoalCalls {
  'GET budgeting/goals': { answer: GoalRecord[] };
  'POST user/AddGoal': { data: DebtGoalSettings | ScoreGoalSettings; answer: { id: number } };
  'POST user/RemoveGoal': { data: { id: string }; answer: object };
  'POST budget/save-savings-goal': { data: SavingsGoalSettings; answer: { id: number } };
  'POST budget/delete-savings-goal': { data: { goalId: string }; answer: object };
  /** Transfers between the goal's account and another that could be the one that is meant. */
  'POST budget/goal-transfer-candidates': {
    data: GoalTransfer & { accountId: string; amount: number; date: string };
    answer: { transactions: TransactionRecord[] };
  };
  /** On the goal's own account: no money moves. */
  'POST budget/create-virtual-transfer': {
    data: GoalTransfer & { amount: number; date: string; requestId: string };
    answer: object;
  };
  'POST budget/link-goal-transfer': { data: GoalTransfer & { transactionId: string }; answer: object };
}
