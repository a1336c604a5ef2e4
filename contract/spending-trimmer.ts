import type { TransactionRecord } from './transactions.ts';

/**
 * A month, or the current month so far, and the month before it. Days are "YYYY-MM-DD", and the last day is included.
 */
export interface SpendingPeriod {
  /** "December 2026". Requests use this text to name the period. */
  displayDate: string;
  fullMonth: boolean;
  currentStartDate: string;
  currentEndDate: string;
  previousStartDate: string;
  previousEndDate: string;
  currentDateWithOutCurrentYear: string;
  previousDateWithOutCurrentYear: string;
}

/** What a member spends on one thing. All amounts are cents. */
export interface SpendingEntry {
  /** The id of a main category, or the name of a merchant. */
  id: string;
  kind: 'category' | 'merchant';
  name: string;
  /** The icon of its category. */
  icon: string;
  merchantLogo: string | null;
  amount: number;
  /** Compared with the previous period. */
  changeAmount: number;
  /** The months up to this period, the oldest first. */
  months: { date: string; amount: number }[];
}

export interface SpendingHabit {
  id: string;
  name: string;
  you: number;
  /** What other households of the same size spend. */
  peers: number;
}

export interface TrimmerData {
  /** The newest first. */
  periods: SpendingPeriod[];
  period: SpendingPeriod;
  current: number;
  previous: number;
  /** The largest first, like the next list. */
  increases: SpendingEntry[];
  optional: SpendingEntry[];
  /** What one-time payments have cost, which the two lists leave out. */
  once: number;
  habits: SpendingHabit[];
  /** The spending without a category, which the comparison with other households leaves out. */
  unsorted: number;
  householdSize: number;
  /** Without transactions from the previous month, there is nothing to compare. */
  hasPrevious: boolean;
  /** The day of the first transaction, if it is later than the previous period. */
  begins: string | null;
}

export interface SpendingTrimmerCalls {
  /** Without a `displayDate`, the answer is about the last whole month. */
  'POST spending-trimmer/data': { data: { displayDate?: string }; answer: TrimmerData };
  /** The transactions behind an entry in one month, up to the end of the period, the newest first. */
  'POST spending-trimmer/transactions': {
    data: { displayDate: string; kind: SpendingEntry['kind']; id: string; month: string };
    answer: { transactions: TransactionRecord[] };
  };
  'POST spending-trimmer/household-size': { data: { size: number }; answer: object };
}
