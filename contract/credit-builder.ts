import type { FinancialAccountUserData } from './report.ts';

/**
 * Fields that end in "Str" are shown as they are. Those that end in "Cents" are for comparisons and for the app's own
 * texts.
 */

export type CreditAccountState = 'OPEN' | 'CHARGED_OFF' | 'CLOSED';

/** The facts about the credit account that every page shows. */
export interface CreditAccountMainPageData {
  accountPublicId: string;
  accountStatus: CreditAccountState;
  /** false if the checking account that paid is gone. Nothing is paid until the member has chosen another one. */
  hasPayer: boolean;
  numMonthsInGoodStanding: number;
  creditLimitStr: string;
  currentBalanceStr: string;
  currentMinAmountDueStr: string;
  /** Empty while nothing is due. */
  paymentDueDateStr: string;
  /** The overdue part of the minimum payment, and the day on which the oldest of it was due. */
  pastDueStr?: string;
  pastDueSinceStr?: string;
  /** Whether the newest credit report already says that the account is late. */
  reportedLate?: boolean;
  /** Empty for a closed account. */
  nextStatementDateStr: string;
}

export interface ScheduledPayment {
  /** Enciphered on its way. */
  schedPaymentPublicId: string;
  amountStr: string;
  amountCents: number;
  effectiveDateStr: string;
  status: 'SCHEDULED' | 'CANCELLED';
  done: boolean;
}

export interface CreditStatement {
  /** "YYYY-MM-DD". */
  statementDate: string;
  statementDateStr: string;
  periodStartDate: string;
  periodEndDate: string;
  creditLimitStr: string;
  balanceStr: string;
  newBalanceCents: number;
  minimumAmountDueStr: string;
  minimumAmountDueCents: number;
  paymentDueDateStr: string;
  lastScheduledPaymentDone: boolean;
  lastScheduledPaymentEffectiveDateStr: string;
  nextScheduledPaymentEffectiveDateStr: string;
  /** The minimum was paid in time, or can still be paid in time. */
  inGoodStanding: boolean;
  scheduledPayments: ScheduledPayment[];
  donePayments: ScheduledPayment[];
}

export interface StatementTransaction {
  display_name: string;
  effectiveDateStr: string;
  amountStr: string;
  type: 'PURCHASE' | 'PAYMENT' | 'SCHEDULED_PAYMENT' | 'FAILED_PAYMENT';
  /** The date of the statement that lists the transaction; empty until there is one. */
  statementDate: string;
  /** Set for a payment that can still be cancelled. */
  schedPaymentPublicId?: string;
}

export interface ClosedCreditAccount {
  accountPublicId: string;
  /** "YYYY-MM-DD". */
  openedAt: string;
}

export interface CreditAccountPage {
  /** null while the member has no credit account. */
  creditAccountMainPageData: CreditAccountMainPageData | null;
  /** The same account, but with its id enciphered. */
  creditAccount: { accountPublicId: string } | null;
  selectedStatement: CreditStatement | null;
  /** Transactions since the newest statement, including scheduled payments. */
  latestStatementTransactions: StatementTransaction[];
  statementTransactions: { statement: CreditStatement; transactions: StatementTransaction[] }[];
  closedAccounts: ClosedCreditAccount[];
}

export interface CreditAccountStatements {
  creditAccountMainPageData: CreditAccountMainPageData;
  openedAt: string;
  closedAt: string | null;
  /** The newest first. */
  statements: CreditStatement[];
  transactions: StatementTransaction[];
}

/** A checking account at a bank that is or was linked. */
export interface CheckingAccount {
  display_name: string;
  avatar: string;
  id: string;
  tradeLineLogicalId: string;
  tradeLineUserData: {
    qfLoanType: string;
    qfAccountType: string;
    financialAccountUserData: FinancialAccountUserData;
  };
  /** The bank sends no more updates until the member signs in there again. */
  syncStopped: boolean;
}

export type BillKind = 'RENT' | 'TELCO' | 'WATER' | 'POWER' | 'GAS';

export interface BillAccount {
  id: string;
  approvedDisplayName?: string;
  qfDisplayMerchantNames?: string[];
  accountType: BillKind;
  financialAccountId: string;
  /** Dollars. */
  lastPaymentAmount?: number;
  lastPaymentDate?: string;
  totalOnTimePayments?: number;
  firstReportedPaymentTs?: number;
  lastReportedTs?: number;
  status?: string;
  status_tip?: string;
}

/** The member's bills, grouped by how far their reporting has come. */
export interface ReportingGroups {
  eligible_accounts: BillAccount[];
  enabledAccounts: BillAccount[];
  pausedAccounts: BillAccount[];
  pending_review_accounts: BillAccount[];
  on_hold_accounts: BillAccount[];
  previouslyReportedAccounts: BillAccount[];
}

export interface ReportingPage extends ReportingGroups {
  synced_checking_accounts: CheckingAccount[];
  /** The kinds of bills that can still be added, for example "rent". */
  other_bills: string[];
  consented: boolean;
}

/** How far the member is with opening a credit account. */
export interface CreditAccountStatus {
  infoConfirmed: boolean;
  userAgreedToTerms: boolean;
  kycAmlFlagged: boolean;
  financialAccountId: string;
  paymentInfoConfirmed: boolean;
}

export interface CreditAccountOpening {
  status: CreditAccountStatus;
  /** The details with which the account would be opened. */
  payload: { name: string; birthday: string; ssn: string; phoneNumber: string };
  phoneVerified: boolean;
  /** In years; null without a birthday. */
  age: number | null;
  minimumAge: number;
  accounts: CheckingAccount[];
  autopayDays: number[];
  /** The member already has a credit account. */
  hasAccount: boolean;
}

export type AutopayAmountType = 'AMOUNT_DUE' | 'STATEMENT_BALANCE' | 'CURRENT_BALANCE';

export interface AutopayValues {
  autopayOptIn: boolean;
  autopayDay: number;
  autopayAmountType: AutopayAmountType;
  autopayDays: number[];
  /** The service's current day, "YYYY-MM-DD", or a time on that day. */
  appClockDate: string;
}

export interface PaymentPage extends AutopayValues {
  accountStatus: CreditAccountState;
  currentBalanceStr: string;
  currentMinAmountDueStr: string;
  scheduledPayments: ScheduledPayment[];
  /** Empty if the checking account that paid is gone. */
  financialAccountId: string;
  accounts: CheckingAccount[];
  /** The days of the month on which a payment can be made. */
  payDays: number[];
  upcomingHolidayDates: string[];
}

export interface BillCandidate {
  id: string;
  /** May hold markup. */
  description: string;
  transactions_ui: { date: string; amount: number }[];
  /** Missing when it isn't known. */
  eligibleForRent?: boolean | null;
}

export interface AddBillPage {
  results: BillCandidate[];
  has_mortgage: boolean;
  consented: boolean;
}

export interface BillDetails {
  bill: BillAccount;
  /** Its payments are or were reported. */
  reported: boolean;
  /** Its next payments won't be reported. */
  ended: boolean;
  /** The newest first. Amounts in dollars. */
  transactions: { id: string; name: string; date: string; amount: number }[];
}

export interface StoreItem {
  id: string;
  /** Both may hold markup. */
  name: string;
  displayPrice: string;
  logoUrl?: string;
  tag?: string;
  type: string;
  description: string;
}

export interface StorePageData {
  products: StoreItem[];
  /** The newest first. */
  purchases_products: StoreItem[];
  /** Set if a payment is overdue: since when. Until it is made, nothing can be bought. */
  pastDueSinceStr?: string;
  hasAccount: boolean;
  /** Whether the available credit covers each product, by product id. */
  affordable: Record<string, boolean>;
}

interface Payment {
  data: { schedPaymentPublicId: string };
  answer: object;
  refused: { validationError?: string };
}

export interface CreditBuilderCalls {
  'GET creditaccount/main-page': { answer: CreditAccountPage };
  'GET creditaccount/statements/:id': { params: { id: string }; answer: CreditAccountStatements };
  'credit-builder-download-statement': {
    data: { accountPublicId: string; statement_date: string; return_type: null };
    answer: { base64EncodedPdf: string };
  };
  /** Refused while money is owed. */
  'POST creditaccount/CloseAccount': { answer: object };

  'GET creditaccount/opening': { answer: CreditAccountOpening };
  'POST creditaccount/ConfirmInfo': { answer: object };
  'POST creditaccount/StoreUserAgreement': { answer: object };
  /** The checking account that pays, before the credit account is opened or later. */
  'POST creditaccount/ChooseAccount': { data: { financialAccountId: string }; answer: object };
  /** Opens the account. */
  'POST creditaccount/StorePaymentInfo': { data: { autopayOptIn: boolean; autopayDay?: number }; answer: object };

  'GET creditaccount/payment': { answer: PaymentPage };
  /** The `requestId` makes sure that a repeated request is paid only once. */
  'POST creditaccount/SchedulePayment': {
    data: { amountCents: number; payOnDate: string; requestId: string };
    answer: { payment: ScheduledPayment };
  };
  'POST creditaccount/CancelScheduledPayment': Payment;
  'POST creditaccount/EnableScheduledPayment': Payment;
  /** Settings that are left out stay as they are. */
  'POST creditaccount/UpdateAutopaySettings': {
    data: { autopayOptIn?: boolean; autopayDay?: number; autopayAmountType?: AutopayAmountType };
    answer: object;
  };

  'GET creditaccount/reporting': { answer: ReportingPage };
  /** Also records the member's consent. A member without bills only gives the consent. */
  'POST creditaccount/EnableReporting': { data: { account?: string }; answer: { enabled: number } };
  'POST creditaccount/DisableReporting': { answer: object };
  'GET creditaccount/bill-candidates': { answer: AddBillPage };
  'POST creditaccount/AddBill': {
    /** `document` is the address of a document which proves that payments are rent although they don't look like it. */
    data: { accountType: BillKind; candidate: string; document?: string; requestId: string };
    answer: { id: string };
  };
  'GET creditaccount/bills/:id': { params: { id: string }; answer: BillDetails };

  'GET creditaccount/store': { answer: StorePageData };
  'POST creditaccount/BuyProduct': { data: { productId: string; requestId: string }; answer: object };
  /** Only for members who have bought the product. */
  'POST creditaccount/DownloadProduct': {
    data: { productId: string };
    answer: { fileName: string; type: string; base64: string };
  };
}
