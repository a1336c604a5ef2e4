import type { TradelineRecord } from './report.ts';

/** An account that transactions can belong to: linked, manual, or a loan from the credit report. */
export interface BudgetAccountRecord {
  id: string;
  name: string;
  /** "Bank Account", "Credit Card", "Car Loan" …. Upper and lower case don't matter. */
  qfLoanType: string;
  /**
   * Its bank keeps the account up to date. If `connectLinkExpired` is set too, the bank wants the member to sign in
   * again.
   */
  isSynced: boolean;
  isLinked: boolean;
  isManual: boolean;
  connectLinkExpired: boolean;
  hasTransaction: boolean;
  hasInvestmentTransaction?: boolean;
  /** When the member last entered a payment from this account, in the format of a transaction's date. */
  lastUsed: string | null;
  /** The address of an image. */
  logo?: string;
  /**
   * Missing for accounts that can have transactions of their own. The others are only named by payments: a loan that is
   * known from the credit report alone, our own credit, or a closed one. A card from the report becomes a manual account
   * with its first purchase.
   */
  only?: 'reported' | 'own' | 'closed';
}

/** The suggestions of the search box on the transactions page. */
export interface Suggestions {
  accounts: { id: string; name: string }[];
  merchants: MerchantSuggestion[];
}
export interface MerchantSuggestion {
  userDisplayMerchantName: string;
  qfDisplayMerchantName: string;
}

/** How far the update of the synced accounts is. */
export interface SyncStatusRecord {
  accounts: { id: string; name: string; finicityRefreshStatus: 'FINISHED' | 'SYNCING' }[];
  /** The accounts have arrived, but their transactions are still coming in. */
  transactionRefreshFlag: boolean;
  /** How many transactions the refresh has brought so far. */
  transactionRefreshCount: number;
  /** An account has a problem that only the member can fix. */
  syncIssue: boolean;
}

export interface NewAccount {
  requestId: string;
  name: string;
  qfLoanType: string;
  /** Dollars, like all amounts below. */
  balance?: number;
  creditLimit?: number;
}

/** An account, and the loans in the credit report that may be the same account. */
export interface AccountForLinking {
  id: string;
  name: string;
  logo: string | null;
  /** false for an account that the member keeps manually. */
  synced: boolean;
  qfLoanType: string;
  /** The likely matches: loans in the credit report, and accounts that the member keeps manually. */
  tradelines: TradelineRecord[];
  moreTradelines: TradelineRecord[];
}

export interface AccountMatch {
  /** The loan in the credit report, or the id of the manual account that a linked one replaces. */
  tradeLineLogicalId: string;
  /** null undoes the match. */
  budgetingId: string | null;
}

export interface AccountCalls {
  'GET budgeting/accounts/ac': { answer: BudgetAccountRecord[] };
  'GET budgeting/accounts/auto-complete': { answer: Suggestions };
  'POST budgeting/accounts': { data: NewAccount; answer: Pick<BudgetAccountRecord, 'id' | 'qfLoanType' | 'name'> };
  'GET budgeting/accounts/sync-status': { answer: SyncStatusRecord };
  /** Accounts that aren't matched yet, or only the account that is named. */
  'GET budgeting/accounts/tradelines-for-linking': { data: { budgetingId?: string }; answer: AccountForLinking[] };
  /** Saves all matches or none. */
  'POST budgeting/accounts/matches': { data: { matches: AccountMatch[] }; answer: object };
  'POST budgeting/accounts/account-user-data': {
    data: { id: string; qfLoanType: string; modifiedFields: 'qfLoanType'[] };
    answer: object;
  };
  'POST budgeting/accounts/:id/unsync': { params: { id: string }; answer: object };
  /** Stops or resumes the import of transactions. The account stays linked, and its balance still follows the bank. */
  'POST budgeting/accounts/:id/transaction-sync': {
    params: { id: string };
    data: { sync: boolean; delete: boolean };
    answer: object;
  };
  'DELETE budgeting/accounts/:id/transactions': { params: { id: string }; answer: object };
}
