import type { Began } from './lists.ts';
import type { TransactionRecord } from './transactions.ts';

export const startingBalance = 'Starting Balance';

/** Whether a transaction holds what was already saved when a goal began. The member may have given it another name. */
export const isStart = ({ virtualTransfer, qfDisplayMerchantName }: TransactionRecord): boolean =>
  virtualTransfer === true && qfDisplayMerchantName === startingBalance;

export interface GoalRecord {
  id: number;
  name: string;
  /** "increase-credit", "pay-debt", or what the member saves for. */
  goalReason: string;
  /** "INDEFINITE_GOAL": the amount is for each month. */
  goalType: 'INDEFINITE_GOAL' | 'TARGET_GOAL';
  /** Dollars or, for a credit score, points. */
  goalAmount: number;
  /** "YYYY-MM-DD". */
  startDate: string;
  goalDate: string | null;
  isCompleted: boolean;
  goalMet: boolean;
  /** The money put aside, the debt paid off, or the score; null if no score is known. */
  currentAmount: number | null;
  /** How much of the goal is reached, from 0 to 1. For a monthly amount, how much of this month's amount. */
  share: number;
  /** For a monthly amount: the dollars that were put aside this month. */
  savedThisMonth?: number;
  /** For savings: the account that holds the money. Missing if it was deleted, until the member chooses another one. */
  accountId?: string;
  /** What was saved when the account was deleted. */
  goalAmountSofar?: number;
  /** For savings, in dollars: the account has this much less than all its goals count on. Missing if it has enough. */
  missing?: number;
  /** For debts: the amount to pay off, and the loans in the report. */
  targetPayoffAmount?: number;
  tradelineLogicalIds?: string[];
  currentDebt?: number;
  /** The newest first. */
  transactions: TransactionRecord[];
  upcoming?: TransactionRecord;
  historyFormatted: { date: string; value: number }[];
}

interface GoalSettings {
  requestId?: string;
  name: string;
}

/** Changes the goal with this id. Fields that are left out stay as they are. */
export type GoalChange<Settings extends GoalSettings> = Partial<Settings> & { id: number };

export interface SavingsGoalSettings extends GoalSettings, Pick<GoalRecord, 'goalReason' | 'goalType' | 'goalAmount'> {
  goalDate: string | null;
  accountId: string;
  /** For a new goal, or one that has lost its account: the money in the account that is already meant for it. */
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
  'POST user/AddGoal': {
    data: (DebtGoalSettings | ScoreGoalSettings | GoalChange<DebtGoalSettings> | GoalChange<ScoreGoalSettings>) &
      Began<Pick<DebtGoalSettings, 'tradelineLogicalIds'>>;
    answer: { id: number };
  };
  'POST user/RemoveGoal': { data: { id: string }; answer: object };
  'POST budget/save-savings-goal': {
    data: SavingsGoalSettings | GoalChange<SavingsGoalSettings>;
    answer: { id: number };
  };
  'POST budget/delete-savings-goal': { data: { goalId: string }; answer: object };
  /** Transfers between the goal's account and another account that may be the transfer that the member describes. */
  'POST budget/goal-transfer-candidates': {
    data: GoalTransfer & { accountId: string; amount: number; date: string };
    answer: { transactions: TransactionRecord[] };
  };
  /** Records a transfer within the goal's own account, where no money moves. */
  'POST budget/create-virtual-transfer': {
    data: GoalTransfer & { amount: number; date: string; requestId: string };
    answer: object;
  };
  'POST budget/link-goal-transfer': { data: GoalTransfer & { transactionId: string }; answer: object };
}
