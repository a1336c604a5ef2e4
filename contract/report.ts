import type { AccountAnswers } from './account-pages.ts';
import type { CardTerms } from './card-savings.ts';
import type { DebtToolStatus } from './debt-payoff.ts';

/** The bureau's groups of loans, open and closed alike. */
export type LoanGroup =
  'credit-card' | 'loc' | 'home' | 'heloc' | 'auto' | 'student' | 'install' | 'revolv' | 'unknown' | 'collections';

/** Kinds of accounts that are linked or kept by hand. */
export type AccountKind = Exclude<LoanGroup, 'revolv' | 'collections'> | 'bank' | 'cash' | 'inv';

export interface BureauReport {
  accounts: {
    tradelines: {
      opened: Partial<Record<LoanGroup, TradelineRecord[]>>;
      closed: Partial<Record<LoanGroup, TradelineRecord[]>>;
    };
    other: Partial<Record<AccountKind, TradelineRecord[]>>;
  };
  userData: ReportUser;
  inquiries: Inquiry[];
  publicRecords: PublicRecord[];
  consumerStatement: { frozen: boolean; message: (string | { statement: string })[] };
}

export interface ReportUser {
  firstName: string;
  lastName: string;
  standing: string;
  vantageScore: number | null;
  reportStatus: string;
  reportDate: string;
  names: PersonName[];
  /** The current one first. */
  addresses: ReportAddress[];
  employers: { name: string; dateUpdated: string }[];
}

export interface PersonName {
  firstName: string;
  middleName: string;
  lastName: string;
}

export interface ReportAddress {
  houseNumber: string;
  direction: string;
  streetName: string;
  streetType: string;
  unit: string;
  city: string;
  stateCode: string;
  postalCode: string;
}

export interface Inquiry extends Creditor {
  id: string;
  name: string;
  date: string;
  /** The day on which it leaves the report. */
  removedBy: string;
  type: string;
  inquiryContactDetails: string[];
}

export interface PublicRecord {
  id: string;
  type: string;
  classification: string;
  courtName: string;
  dateFiledDisplay: string;
  contactDetails: string[];
}

/** Who is behind an entry of the report, and their page here if they have one. */
export interface Creditor {
  subscriberCode: string;
  creditorSubInfoUUID?: string;
  creditorSubInfoName?: string;
  creditorSubInfoLink?: string;
}

/** One account. What is a text here is shown as it comes. */
export interface TradelineRecord extends Creditor {
  tradeLineLogicalId: string;
  Key: LoanGroup | AccountKind;
  accountName: string;
  accountNumber: string;
  qfLoanType: string;
  qfAccountType: string;
  creditorSubInfoCardId?: string;
  creditorSubInfoIcon?: string;
  creditorSubInfo: string[];
  cardLink?: string;
  cardLinkName?: string;
  ccId?: string;
  displayIcon?: string;
  isCreditBuilderReportAccount?: boolean;
  creditBuilderMerchantUid?: string;
  creditBuilderMerchantName?: string;
  /** Of a loan: what its lender last reported. `currentBalance` is the same in dollars. */
  balance: string | null;
  currentBalance: number;
  /** Dollars. Of our own credit account, which we know better than the bureau. */
  balanceNow?: number;
  amountPastDue: number;
  creditLimit: string;
  monthlyPayment: string;
  termMonths: number;
  dateOpened: string;
  dateClosed: string;
  dateClosedFull: string;
  payStatus: string;
  latePaymentStatus: boolean;
  openClosedSymbol: string;
  latePaymentCount: number;
  sumOfLatePayments: number;
  consolidatedAccountRemarks: string[];
  /** Who answers for it: "Individual", "Joint" … */
  responsibility?: string;
  budgetingId?: string;
  subscriber?: { cardId: string; cardName: string };
  collectionCreditType?: string;
  /** The newest month of `payStatusHistory`. */
  payStatusStartDate: string;
  /** A sign for each month, the newest first: "C" as agreed, "U" not reported, "1" to "6" for 30 to 180 days late. */
  payStatusHistory: string;
  tradeLineUserData: TradelineUserData;
}

/** What the member says about an account. */
export interface TradelineUserData extends AccountAnswers, CardTerms {
  tradeLineLogicalId: string;
  name?: string;
  accountName?: string;
  cardId?: string;
  cardIdName?: string;
  payInFull?: boolean;
  cardInUse?: boolean;
  entryMethod?: string;
  /** Percent a year. */
  interestRate?: number | null;
  /** An intro rate holds until a day, in milliseconds; `interestRate` is the one after it. */
  promotionalRate?: boolean;
  promotionalInterestRate?: number | null;
  promotionalPeriod?: number | null;
  promotionalPeriodEndDate?: number | string | null;
  /** Left out of the payoff plan, and why. */
  skipForDebtPayoff?: boolean;
  reasonWhySkipped?: string;
  skipForDebtPayoffNote?: string;
  /** Dollars a month, where the report has none or another one. */
  monthlyPayment?: number | null;
  /** What kind of loan it is, where the report doesn't say. */
  loanGroup?: LoanGroup;
  /** What a collector has agreed to take, and in how many months. */
  negotiatedAmount?: number | null;
  negotiatedMonths?: number | null;
  /** Of a car loan; mileage and value are codes of their bands (`contract/offers.ts`). */
  carYear?: number;
  carMileage?: number;
  carEstimatedValue?: number;
  /** Per cent a year: our own guess, where the member hasn't told the rate. */
  estimatedInterestRate?: number;
  financialAccountUserData?: FinancialAccountUserData;
}

/** The linked account, or the one kept by hand. */
export interface FinancialAccountUserData {
  budgetingId: string;
  /** As the bank calls it: the loan that it is matched to keeps the bureau's name. */
  accountName: string;
  qfAccountType: string;
  qfLoanType: string;
  budgetingBalance: number;
  budgetingBalanceDate: number;
  /** Of an investment account: its balance doesn't follow what lies in it. */
  userManualBalance?: boolean;
  /** Percent a year, as the member expects it. */
  annualReturn?: number | null;
  synced: boolean;
  connectLinkExpired: boolean;
  source: string;
  /** What the partner says of the link. "Bank Issue": the bank has a problem that nobody here can fix. */
  finicityDetails?: { displayStatus: string; tooltipText: string };
}

export interface TimelineEvent {
  id: string;
  category: string;
  /** "true", "auto", "fixed" or "confirmed" once the member has seen to it. */
  accurate: string;
  insertionTs: number;
  updatedDate?: number;
}

/** An alert with all that its card shows. Texts may hold markup. */
export interface TimelineEventRecord extends TimelineEvent {
  eventId: string;
  eventType: string;
  title: string;
  /** `<span hm-tap="OPEN_TRADELINE">` marks what leads to the account; "{{2125550142}}" is a phone number. */
  description: string;
  logo?: string;
  /** The account, record or inquiry of the report that it is about. */
  tradelineId?: string;
  details: { name: string; value: string }[];
  scoreChange?: { from: ScoreOfDay; to: ScoreOfDay; changes: string[] };
  nextSteps?: string;
  isStarred: boolean;
  /** The member has reached something: once they have seen to it, there are fireworks. */
  celebratory?: boolean;
  /** The bureau didn't say when it happened. */
  other?: boolean;
  /** From before the member came here: nobody has to confirm it. */
  first_time?: boolean;
  /** When the member gave their verdict. */
  accurateTs?: number;
  mainButton1Text?: string;
  mainButton1Action?: string;
  mainButton2Text?: string;
  mainButton2Action?: string;
  /** What has come of one that the member reported as not accurate, and the answers to that question. */
  resolution?: 'NOTACCURATE' | 'WORKING_ON';
  finalQuestionButton1Text?: string;
  finalQuestionButton1Action?: string;
  finalQuestionButton2Text?: string;
  finalQuestionButton2Action?: string;
  finalQuestionButton3Text?: string;
  finalQuestionButton3Action?: string;
  confirmedEventUndoText?: string;
  itsBeenFixedEventUndoText?: string;
}

export interface ScoreOfDay {
  day: string;
  score: number;
}

/** After a verdict: the alert as it is now, and how many still wait for one. */
export interface TimelineVerdict {
  event: TimelineEventRecord;
  unread: number;
}

export interface TimelineEvents {
  events: TimelineEventRecord[];
  total: number;
}

export interface ReportCalls {
  'get-report': { answer: BureauReport };
  'save-tradeline-input': { data: { inputs: TradelineUserData[] }; answer: object };
  'get-debt-tool-eligibility': { answer: DebtToolStatus };
  'get-timeline-events': {
    /** `unread`: only those that the member hasn't confirmed. */
    data: { limit: number; offset: number; newcategories?: string[]; unread?: boolean };
    answer: TimelineEvents;
  };
  /** true: it is right. false: it isn't. null takes that back. */
  timeline_confirm: { data: { params: { eventID: string; value: boolean | null } }; answer: TimelineVerdict };
  /** What came of one that wasn't right; null takes that back. */
  timeline_resolve: {
    data: { params: { eventID: string; value: 'CONFIRMED' | 'FIXED' | 'NOTACCURATE' | 'WORKING_ON' | null } };
    answer: TimelineVerdict;
  };
  /** The timeline has been introduced to the member. */
  update_timeline_flags: { answer: object };
  timeline_confirm_all: { data: { ids: string[] }; answer: { unread: number } };
  /** To the member's own address. At most five a month: "TOO_MANY_PDF_EMAILS_PER_MONTH"; or "INVALID_ENTITY" for one too big. */
  pdf_credit_report_email: { answer: object };
  'POST timeline/SaveAlertStar': { data: { uuid: string; starred: boolean }; answer: object };
}
