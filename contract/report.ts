import type { AccountAnswers } from './account-pages.ts';
import type { CardTerms } from './card-savings.ts';
import type { DebtToolStatus } from './debt-payoff.ts';

/** The bureau's groups of loans, open and closed alike, in the order in which they are shown. */
export const loanGroups = [
  'credit-card',
  'loc',
  'home',
  'heloc',
  'auto',
  'student',
  'install',
  'revolv',
  'unknown',
  'collections',
] as const;
export type LoanGroup = (typeof loanGroups)[number];

/** The kinds of linked and manual accounts. */
export type AccountKind = Exclude<LoanGroup, 'revolv' | 'collections'> | 'bank' | 'cash' | 'inv';

export interface BureauReport {
  accounts: {
    tradelines: {
      opened: Partial<Record<LoanGroup, TradelineRecord[]>>;
      closed: Partial<Record<LoanGroup, TradelineRecord[]>>;
    };
    other: Partial<Record<AccountKind, TradelineRecord[]>>;
  };
  /** The rent and the utility bills that Credit Builder has reported. They aren't debts, so no other page counts them. */
  bills: TradelineRecord[];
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
  /** The current address comes first. */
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

/** The company behind an entry of the report, and its page in the app if it has one. */
export interface Creditor {
  subscriberCode: string;
  creditorSubInfoUUID?: string;
  creditorSubInfoName?: string;
  creditorSubInfoLink?: string;
}

/** One account in the credit report. Texts are shown as they are. */
export interface TradelineRecord extends Creditor {
  tradeLineLogicalId: string;
  Key: LoanGroup | AccountKind;
  accountName: string;
  /** Whom a debt in collections was owed to first. */
  originalCreditor?: string;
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
  /** For loans: the balance that the lender last reported. `currentBalance` is the same in dollars. */
  balance: string | null;
  currentBalance: number;
  /** Dollars. The highest balance that the lender has reported. */
  highestBalance?: number;
  /** Dollars. Only if we know more than the bureau: of our own credit account, or of a payment that was made since. */
  balanceNow?: number;
  amountPastDue: number;
  /** Only for our own credit account: the day on which the oldest overdue payment was due. */
  pastDueSince?: string;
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
  /** Who is responsible for the debt: "Individual", "Joint" … */
  responsibility?: string;
  budgetingId?: string;
  subscriber?: { cardId: string; cardName: string };
  collectionCreditType?: string;
  /** The newest month of `payStatusHistory`. */
  payStatusStartDate: string;
  /**
   * One character for each month, the newest first: "C" paid as agreed, "U" not reported, "1" to "6" 30 to 180 days
   * late.
   */
  payStatusHistory: string;
  tradeLineUserData: TradelineUserData;
}

/** What the member enters about an account. */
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
  /** An introductory rate applies until this day, in milliseconds. After that, `interestRate` applies. */
  promotionalRate?: boolean;
  promotionalInterestRate?: number | null;
  promotionalPeriod?: number | null;
  promotionalPeriodEndDate?: number | string | null;
  /** The member has excluded the account from the payoff plan, with a reason. */
  skipForDebtPayoff?: boolean;
  reasonWhySkipped?: string;
  skipForDebtPayoffNote?: string;
  /** Dollars a month, if the report has no payment or a different one. */
  monthlyPayment?: number | null;
  /** The kind of the loan, if the report doesn't say it. */
  loanGroup?: LoanGroup;
  /** The amount that a collector has agreed to accept, and the number of months. */
  negotiatedAmount?: number | null;
  negotiatedMonths?: number | null;
  /** For car loans. Mileage and value are codes from `contract/offers.ts`. */
  carYear?: number;
  carMileage?: number;
  carEstimatedValue?: number;
  /** Percent a year: our own estimate, as long as the member hasn't entered the rate. */
  estimatedInterestRate?: number;
  financialAccountUserData?: FinancialAccountUserData;
}

/** The linked or manual account that belongs to the entry. */
export interface FinancialAccountUserData {
  budgetingId: string;
  /** The account's name at the bank. The loan that it is matched to keeps the bureau's name. */
  accountName: string;
  qfAccountType: string;
  qfLoanType: string;
  budgetingBalance: number;
  budgetingBalanceDate: number;
  /** For investment accounts: the balance doesn't follow the holdings. */
  userManualBalance?: boolean;
  /** Percent a year, as the member expects. */
  annualReturn?: number | null;
  synced: boolean;
  connectLinkExpired: boolean;
  /**
   * The last day that the bank has reported, "YYYY-MM-DD", while the member's plan doesn't include updates. The account
   * stays linked.
   */
  pausedSince?: string;
  /** The member's Quillfin Credit Account is paid from this one. */
  paysCreditAccount?: boolean;
  source: string;
  /**
   * What the partner says about the link. "Bank Issue" means that the bank has a problem which neither the member nor
   * we can fix.
   */
  finicityDetails?: { displayStatus: string; tooltipText: string };
}

export interface TimelineEvent {
  id: string;
  category: string;
  /** "true", "auto", "fixed" or "confirmed" once the member has dealt with the alert. */
  accurate: string;
  insertionTs: number;
  updatedDate?: number;
}

/** An alert with everything that its card shows. Texts may have markup. */
export interface TimelineEventRecord extends TimelineEvent {
  eventId: string;
  eventType: string;
  title: string;
  /** `<span hm-tap="OPEN_TRADELINE">` marks the link to the account; "{{2125550142}}" is a phone number. */
  description: string;
  logo?: string;
  /** The account, record or inquiry of the report that it is about. */
  tradelineId?: string;
  details: { name: string; value: string }[];
  scoreChange?: { from: ScoreOfDay; to: ScoreOfDay; changes: string[] };
  nextSteps?: string;
  isStarred: boolean;
  /** The member has achieved something. When they confirm the alert, there are fireworks. */
  celebratory?: boolean;
  /** The bureau didn't say when it happened. */
  other?: boolean;
  /** The event is from before the member joined, so nobody has to confirm it. */
  first_time?: boolean;
  /** When the member gave their verdict. */
  accurateTs?: number;
  mainButton1Text?: string;
  mainButton1Action?: string;
  mainButton2Text?: string;
  mainButton2Action?: string;
  /** The outcome of an alert that the member reported as not accurate, and the buttons that ask for it. */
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

/** The answer to a verdict: the updated alert, and the number of alerts that still wait for one. */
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
  /** true: the alert is right. false: it isn't. null withdraws the verdict. */
  timeline_confirm: { data: { params: { eventID: string; value: boolean | null } }; answer: TimelineVerdict };
  /** The outcome of an alert that wasn't right; null withdraws it. */
  timeline_resolve: {
    data: { params: { eventID: string; value: 'CONFIRMED' | 'FIXED' | 'NOTACCURATE' | 'WORKING_ON' | null } };
    answer: TimelineVerdict;
  };
  /** Records that the timeline was introduced to the member. */
  update_timeline_flags: { answer: object };
  timeline_confirm_all: { data: { ids: string[] }; answer: { unread: number } };
  /**
   * Emails the report to the member's own address. Refused with "TOO_MANY_PDF_EMAILS_PER_MONTH" after five in a month,
   * and with "INVALID_ENTITY" if the file is too big.
   */
  pdf_credit_report_email: { answer: object };
  'POST timeline/SaveAlertStar': { data: { uuid: string; starred: boolean }; answer: object };
}
