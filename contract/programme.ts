import type { CardSavings } from './card-savings.ts';
import type { CardRecord } from './cards.ts';

/**
 * Suggestions that could lift a member's credit score. Each appears only while the member can follow it: its rule is in
 * `improvements.ts` or `savings.ts` of `service/credit/`, its card in `src/shared/improvement/alerts/`.
 */
export type ImprovementType =
  | 'timeSimulation'
  | 'balanceTransfer'
  | 'personalLoan'
  | 'paidInFull'
  | 'creditLimitIncrease'
  | 'addCreditCard'
  | 'removeAuthorized'
  | 'recoverFromDelinquency'
  | 'payoffCollectionsAccounts'
  | 'reportRent6Months'
  | 'reportUtility6Months'
  // The following alerts save money, but don't change the score.
  | 'carLoanRefinance'
  | 'loanRefinance'
  | 'quorlanLoanRefinance'
  | 'creditCardRefinance'
  | 'quorlanCreditCardRefinance'
  | 'CreditCardSavings'
  | 'CreditCardDeals';

/** "UNCONFIRMED": the member has asked for help with it. "EXPIRED" ones are answered and don't come back. */
export type AlertStatus = 'ACTIVE' | 'UNCONFIRMED' | 'EXPIRED' | 'DELETED';

/** An account of the credit report that an alert names. */
export interface NamedAccount {
  /** The member's own name for it; may be empty. */
  accountName: string;
  issuerName: string;
  tradelineLogicalId: string;
}

/** Amounts are dollars. */
export interface CardToPay extends NamedAccount {
  originalBalance: number;
  /** The part of the balance that should be paid off. */
  amountToPay?: number;
  phoneNumber?: string;
}

export interface DelinquentAccount extends NamedAccount {
  /** "30 days". */
  daysPastDue: string;
  amountPastDue: number;
  /** Otherwise, it is a card. */
  isLoan?: boolean;
}

export interface AuthorizedAccount extends NamedAccount {
  /** The worst late payment that was reported: "60 days late". */
  maxDelinquencyMOP: string;
}

export interface CollectionsAccount {
  creditorName: string;
  tradelineLogicalId: string;
  currentBalance: number;
  /** What the agency may settle for. */
  discountedCurrentBalance: number;
  /** One amount for each month. After the last payment, the debt is paid off. */
  monthlyPayments: number[];
}

/** The terms of the present loan, or of a possible new one. */
export interface LoanTerms {
  lender: string;
  /** Percent a year. */
  apr: number;
  monthlyPayment: number;
  months: number;
  /** All payments together. The last one can be smaller than the others. */
  total: number;
}

export interface AlertContent {
  /** Points that the step itself brings. What the time brings anyway is only in `creditScoreTo`. */
  riseInScore: number;
  /** The months until the score is reached. */
  timeframe: number;
  /** null for members without a score, whose `creditStanding` is "Thinfile". */
  creditScoreFrom: number | null;
  creditScoreTo: number;
  creditStanding: string;
  newCreditStanding: string;
  /** The offer that is shown first, and the ids of the offers that follow if the member doesn't like it. */
  cardData?: CardRecord[];
  cardIds?: string[];
  creditLimitAmount?: number;
  /** What the member can pay toward collections each month, and what the plan needs in total. */
  discretionaryMonthlyIncome?: number;
  moneyRequired?: number;
  extraInformation: Partial<NamedAccount> & {
    /** The reasons why a member may not want it. */
    dismissOptions?: { value: string; text: string }[] | Record<string, string>;
    creditCardsToTransfer?: CardToPay[];
    delinquentAccounts?: DelinquentAccount[];
    authorizedAccountsToRemove?: AuthorizedAccount[];
    collectionsAccounts?: CollectionsAccount[];
    loanAmount?: number;
    limitIncrease?: number;
    phoneNumber?: string;
    scoreRecoveryMonth?: number;
    currentLoan?: LoanTerms;
    newLoan?: LoanTerms;
    applylink?: string;
  };
}

/** A bonus for new customers, and what the score does when they apply: points up if approved, and down if declined. */
export interface CardDeal {
  /** Dollars. */
  initialBonusAmount: number;
  scoreChangeApproved: number;
  scoreChangeDeclined: number;
}

export interface ImprovementAlertRecord {
  uuid: string;
  alertType: ImprovementType;
  alertSource: string;
  /** Both may hold markup. */
  alertTitle: string;
  alertSubtitle: string;
  alertReadStatus: 'READ' | 'UNREAD';
  alertStatus: AlertStatus;
  alertContent: AlertContent;
  /** Set when a card would cost less than one of the member's: that card, and what it saves. */
  productId?: string;
  creditCardSavingsAlert?: CardSavings;
  dealsAlert?: CardDeal;
}

export interface ProgrammeAnswer {
  creditImprovementAlerts: ImprovementAlertRecord[];
  /** Alerts about ways to save money. */
  ccSavingsAlerts: ImprovementAlertRecord[];
  /** The member has answered some of the announced alerts in the meantime. */
  alreadyConfirmed?: boolean;
  /** The email is so old that its alerts are shown only after signing in. */
  loginRequired?: boolean;
}

export interface AlertFeedback {
  alertSource: string;
  alertType: string;
  uuid: string;
  userAction: 'Feedback' | 'GotIt';
  /** The alert is finished and must not come back. */
  alertExpired: boolean;
  reason?: string;
  cardId?: string;
  /** The alert comes back only when it would bring at least this many points, or dollars. */
  minRiseInScore?: number;
  minSavings?: number;
}

/** Feedback from beside offers of insurance. `alertSource` is the insurance that the member doesn't need. */
export interface HomeFeedback {
  alertSource: 'RentersInsurance' | 'HomeownersInsurance';
  uuid: string;
  userAction: 'Feedback';
  reason: 'I own my home' | 'I rent my home';
}

interface StatusChange {
  alertUuid: string;
  alertStatus: AlertStatus;
  alertType: string;
  alertSource: string;
}

/** What the link in a programme email says about that email. */
interface MailLink {
  thresholdInsertionTsMillis?: string;
  emailTemplateType?: string;
  alertToken?: string;
}

/** Members who come from a programme email aren't signed in. The token in its link identifies them. */
interface ByToken {
  accessToken: string;
}

export interface ProgrammeCalls {
  'get-action-plan-events': { answer: ProgrammeAnswer };
  'get-quillstride-pii': { data: MailLink; answer: ProgrammeAnswer };
  /** `isOwn`: the email was sent to the member who is signed in. */
  'get-quillstride-events': { data: MailLink & ByToken; answer: { isOwn: boolean; response: ProgrammeAnswer } };
  'user-action-feedback': { data: { Request: AlertFeedback | HomeFeedback }; answer: object };
  save_event_feedback_lo: { data: AlertFeedback & ByToken; answer: object };
  update_inside_alert: { data: StatusChange; answer: { expired: boolean } };
  update_inside_alert_lo: { data: StatusChange & ByToken; answer: { expired: boolean } };
  /** Calculates again how collections can be paid off with this many dollars a month. */
  run_payoff_simulation: { data: { DiscretionaryIncome: number }; answer: object };
  run_payoff_simulation_lo: { data: { DiscretionaryIncome: number } & ByToken; answer: object };
  'get-offer-cards': { data: { cardIds: string[] }; answer: { cards: CardRecord[] } };
  update_snapshot_lg: { data: { flag: boolean } & ByToken; answer: { status: boolean } };
}
