import type { AccountKind, LoanGroup, TradelineRecord } from '../../../../contract/report.ts';

export interface LinkingData {
  // Set one of these.
  /** For testing: the widget fails with this code. */
  testerror?: string;
  /** For testing: the matching opens without the widget. */
  testscreen?: boolean;
  /** Stops syncing the account `budgetingId` with its bank. */
  deletelinking?: boolean;
  /** Stops syncing only the transactions. The balance is still updated. */
  unsync_transactions?: boolean;
  /** Syncs the transactions again. */
  resume_transactions?: boolean;
  /** Starts with the partner's widget, to link new banks. */
  getlinking?: boolean;
  /** Starts with the partner's widget, to repair the link to the bank `institutionId`. */
  fixlinking?: boolean;
  /** Changes which loan of the credit report is matched to the account `budgetingId`. */
  changelinking?: boolean;
  /** Starts with the accounts that still have to be matched. */
  showlinking?: boolean;

  institutionId?: string;
  budgetingId?: string;
  /** What else the member should know before the account `budgetingId` stops syncing. */
  warning?: string;
  /** The account from whose page the member started. */
  issuer?: string;
  tradelineLogicalId?: string;
  qfLoanType?: string;
  /** The price of the trial that begins once an account is linked. */
  priceNickname?: string;
  /** The report's accounts that can be matched, and the accounts that are already linked. */
  reportAccounts?: Partial<Record<LoanGroup, TradelineRecord[]>>;
  finicity?: Partial<Record<AccountKind, TradelineRecord[]>>;
  /** Offers to continue with another bank. */
  syncmore?: boolean;
}

export type LinkingStatus =
  'refresh' | 'redo' | 'match-change' | 'connect-error' | 'connect-multiple-error' | 'error' | (string & {});

/** The result of the matching. */
export interface MatchingEnd {
  status?: LinkingStatus;
  /** The member started from an account of the credit report. */
  redirect?: boolean;
  active_id?: string;
  link_fixed?: boolean;
}

export interface LinkingResult {
  status?: LinkingStatus;
  link_fixed?: boolean;
  /** The account to open next. */
  new_id?: string;
}

/** One of the two accounts of a match: the bank's or the report's. */
export interface Side {
  id: string;
  name: string;
  logo: string | null;
}

export interface ReportAccount extends Side {
  balance: string;
  /** Shown only after "Show more". */
  hidden: boolean;
  /** The account that this one is matched to. */
  linkedaccid?: string;
  linkedacc?: string;
}
