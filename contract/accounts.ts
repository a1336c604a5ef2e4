import type { TradelineRecord } from './report.ts';

/** An account that transactions lie on: linked, kept by hand, or a loan of the report. */
export interface BudgetAccountRecord {
  id: string;
  name: string;
  /** "Bank Account", "Credit Card", "Car Loan" …: compared without regard to case. */
  qfLoanType: string;
  /** Kept up to date by its bank, unless `connectLinkExpired` says that the bank wants the member to sign in again. */
  isSynced: boolean;
  isLinked: boolean;
  isManual: boolean;
  connectLinkExpired: boolean;
  hasTransaction: boolean;
  hasInvestmentTransaction?: boolean;
  /** When the member last wrote down a payment from it, as in a transaction. */
  lastUsed: string | null;
  /** An address. */
  logo?: string;
}

/** What the search box of the transactions page suggests. */
export interface Suggestions {
  accounts: { id: string; name: string }[];
  merchants: MerchantSuggestion[];
}
export interface MerchantSuggestion {
  userDisplayMerchantName: string;
  qfDisplayMerchantName: string;
}

/** How far the refresh of the synced accounts is. */
export interface SyncStatusRecord {
  accounts: { id: string; name: string; finicityRefreshStatus: 'FINISHED' | 'SYNCING' }[];
  /** The accounts are there, their transactions still come in. */
  transactionRefreshFlag: boolean;
  /** How many the refresh has brought so far. */
  transactionRefreshCount: number;
  /** An account has a problem that only the member can fix. */
  syncIssue: boolean;
}

export interface NewAccount {
  requestId: string;
  name: string;
  qfLoanType: string;
  /** Dollars, as in all that follows. */
  balance?: number;
  creditLimit?: number;
}

/** A linked account, and the loans of the report that it may be. */
export interface AccountForLinking {
  id: string;
  name: string;
  logo: string | null;
  qfLoanType: string;
  /** The likely ones. One with a `budgetingId` is matched already. */
  tradelines: TradelineRecord[];
  moreTradelines: TradelineRecord[];
}

export interface AccountMatch {
  tradeLineLogicalId: string;
  /** null undoes the match. */
  budgetingId: string | null;
}

export interface AccountCalls {
  'GET budgeting/accounts/ac': { answer: BudgetAccountRecord[] };
  'GET budgeting/accounts/auto-complete': { answer: Suggestions };
  'POST budgeting/accounts': { data: NewAccount; answer: Pick<BudgetAccountRecord, 'id' | 'qfLoanType' | 'name'> };
  'GET budgeting/accounts/sync-status': { answer: SyncStatusRecord };
  /** Those that aren't matched yet, or only the one that is named. */
  'GET budgeting/accounts/tradelines-for-linking': { data: { budgetingId?: string }; answer: AccountForLinking[] };
  /** All or none. */
  'POST budgeting/accounts/matches': { data: { matches: AccountMatch[] }; answer: object };
  'POST budgeting/accounts/account-user-data': {
    data: { id: string; qfLoanType: string; modifiedFields: ['qfLoanType'] };
    answer: object;
  };
  'POST budgeting/accounts/:id/unsync': { params: { id: string }; answer: object };
  /** Leaves the account linked: its balance still follows the bank. */
  'POST budgeting/accounts/:id/transaction-sync': {
    params: { id: string };
    data: { sync: boolean; delete: boolean };
    answer: object;
  };
  'DELETE budgeting/accounts/:id/transactions': { params: { id: string }; answer: object };
}
