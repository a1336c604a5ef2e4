import type { AccountKind, LoanGroup, TradelineRecord } from '../../../../contract/report.ts';

export interface LinkingData {
  /** Begins with the partner's widget, to link new banks, … */
  getlinking?: boolean;
  /** … or to repair the link of one. */
  fixlinking?: boolean;
  institutionId?: string;
  /** Begins with the accounts that wait to be matched. */
  showlinking?: boolean;
  /** Changes which loan of the report the account `budgetingId` is. */
  changelinking?: boolean;
  /** Stops following the bank of the account `budgetingId`. */
  deletelinking?: boolean;
  /** Only its transactions: the balance still follows. */
  unsync_transactions?: boolean;
  /** Takes that back. */
  resume_transactions?: boolean;
  budgetingId?: string;
  /** From where the member started. */
  issuer?: string;
  tradelineLogicalId?: string;
  qfLoanType?: string;
  /** The report's accounts that may be matched, and those that are linked already. */
  reportAccounts?: Partial<Record<LoanGroup, TradelineRecord[]>>;
  finicity?: Partial<Record<AccountKind, TradelineRecord[]>>;
  /** Offers to go on with another bank. */
  syncmore?: boolean;
  /** For trying it out: the widget fails with this code, or the matching shows without it. */
  testerror?: string;
  testscreen?: boolean;
}

export type LinkingStatus =
  'refresh' | 'redo' | 'match-change' | 'connect-error' | 'connect-multiple-error' | 'error' | (string & {});

/** What the matching ends with. */
export interface MatchingEnd {
  status?: LinkingStatus;
  /** It was about an account of the report. */
  redirect?: boolean;
  active_id?: string;
  link_fixed?: boolean;
}

export interface LinkingResult {
  status?: LinkingStatus;
  link_fixed?: boolean;
  /** The account to look at. */
  new_id?: string;
}

/** One side of a match. */
export interface Side {
  id: string;
  name: string;
  logo: string | null;
}

export interface ReportAccount extends Side {
  balance: string;
  /** Only after "Show more". */
  hidden: boolean;
  /** The account that it is matched to. */
  linkedaccid?: string;
  linkedacc?: string;
}
