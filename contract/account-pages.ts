/** What the member can change about a linked or manual account. Loans from the report use "save-tradeline-input". */
export interface AccountInput {
  accountName?: string;
  /** Dollars. Refused while a bank keeps the balance up to date. */
  budgetingBalance?: number;
  /** For investment accounts: the member enters the balance, and it doesn't follow the holdings. */
  userManualBalance?: boolean;
  /** Dollars put into the account each month. The Quillmark score takes them into account. */
  monthlyContribution?: number | null;
  /** Percent a year. */
  annualReturn?: number | null;
}

/** Dollars by day, from the oldest day to today. */
export type BalanceHistory = { date: string; value: number }[];

/** Facts about a card or loan that the credit report lacks and its owner can add. */
export interface AccountAnswers {
  cardInUse?: boolean;
  payInFull?: boolean;
  /** Dollars. */
  monthlyPayment?: number | null;
  federalStudentLoan?: boolean;
  repaymentPlan?: string;
  rateType?: string;
  prepaymentPenalty?: boolean;
  /** false means that the car is leased. */
  loanLease?: boolean;
  /** The car that the loan pays for. */
  assetLogicalId?: string;
  willingSettleDebt?: boolean;
  settlementAmount?: number | null;
  degreeType?: string;
  schoolAttended?: string;
  major?: string;
  accountType?: string;
  billType?: string;
  otherAccountTypeDescription?: string;
}

/** The next payment to a card or loan. */
export interface BillRecord {
  /** Dollars: the amount that the member entered, or else the estimate. */
  subscriptionAmount: number;
  subscriptionEstimateAmount: number;
  /** The amounts are parts of the monthly payment, which the member pays more often. */
  subscriptionInParts?: true;
  /** "YYYY-MM-DD". */
  subscriptionNextPaymentDate: string;
  /** Set only for cards. */
  subscriptionStatementBalance: number | null;
  /** The due date has passed, and no payment was seen. */
  subscriptionPaymentOverdue: boolean;
  /** The newest first. */
  subscriptionPayments: { transactionDatetime: string; amount: number }[];
  subscriptionSendReminder: boolean;
  subscriptionAlertDaysPrior: number;
  subscriptionAlertEmail: boolean;
  subscriptionAlertPush: boolean;
}

/** How many dollars are still to be paid by the next due date: no card asks for more than its statement. */
export function amountDue({
  subscriptionAmount: amount = 0,
  subscriptionStatementBalance: statement,
}: Partial<Pick<BillRecord, 'subscriptionAmount' | 'subscriptionStatementBalance'>>): number {
  return Math.max(0, Math.min(amount, statement ?? Infinity));
}

export interface BillChange extends Partial<
  Pick<
    BillRecord,
    | 'subscriptionAmount'
    | 'subscriptionSendReminder'
    | 'subscriptionAlertDaysPrior'
    | 'subscriptionAlertEmail'
    | 'subscriptionAlertPush'
  >
> {
  /** The member says that the bill was paid, although no payment was seen. */
  subscriptionForcePaid?: true;
}

export interface AccountPageCalls {
  'POST budgeting/accounts/:id/user-data': { params: { id: string }; data: AccountInput; answer: object };
  /** The balances of an account or asset over the past year, one a week. */
  'GET budgeting/balances/:id': { params: { id: string }; answer: BalanceHistory };
  /** Also deletes the account's transactions and holdings. A loan stays in the credit report. */
  'DELETE budgeting/accounts/:id': { params: { id: string }; answer: object };
  /** The bill of one account, if it has one. */
  'GET budgeting/rules/subscription-rules/:id': { params: { id: string }; answer: BillRecord[] };
  'POST budgeting/rules/subscription-rules/:id': { params: { id: string }; data: BillChange; answer: BillRecord[] };
  /** Asks the bank for new data now. */
  'POST budgeting/accounts/:id/refresh': { params: { id: string }; answer: object };
}
