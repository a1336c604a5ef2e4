/** What the member says of an account that is linked or kept by hand. Loans of the report have "save-tradeline-input". */
export interface AccountInput {
  accountName?: string;
  /** Dollars. Refused while a bank keeps it up to date. */
  budgetingBalance?: number;
  /** Of an investment account: the member keeps its balance, whatever lies in it. */
  userManualBalance?: boolean;
  /** Dollars that are put into it each month. The score counts on them. */
  monthlyContribution?: number | null;
  /** Percent a year. */
  annualReturn?: number | null;
}

/** Dollars, the oldest day first and today's last. */
export type BalanceHistory = { date: string; value: number }[];

/** What the report doesn't say of a card or loan, and its owner can. */
export interface AccountAnswers {
  cardInUse?: boolean;
  payInFull?: boolean;
  /** Dollars. */
  monthlyPayment?: number | null;
  federalStudentLoan?: boolean;
  repaymentPlan?: string;
  rateType?: string;
  prepaymentPenalty?: boolean;
  /** false: a lease. */
  loanLease?: boolean;
  /** The car that it pays for. */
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
  /** Dollars: what the member said, else the estimate. */
  subscriptionAmount: number;
  subscriptionEstimateAmount: number;
  /** "YYYY-MM-DD". */
  subscriptionNextPaymentDate: string;
  /** Only cards have one. */
  subscriptionStatementBalance: number | null;
  /** Its day is over, and no payment was seen. */
  subscriptionPaymentOverdue: boolean;
  /** The newest first. */
  subscriptionPayments: { transactionDatetime: string; amount: number }[];
  subscriptionSendReminder: boolean;
  subscriptionAlertDaysPrior: number;
  subscriptionAlertEmail: boolean;
  subscriptionAlertPush: boolean;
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
  /** It was paid, though no payment was seen. */
  subscriptionForcePaid?: true;
}

export interface AccountPageCalls {
  'POST budgeting/accounts/:id/user-data': { params: { id: string }; data: AccountInput; answer: object };
  /** Of an account or an asset: a year, week by week. */
  'GET budgeting/balances/:id': { params: { id: string }; answer: BalanceHistory };
  /** Its transactions and holdings go with it. A loan stays in the report. */
  'DELETE budgeting/accounts/:id': { params: { id: string }; answer: object };
  /** Those of one account: one, or none. */
  'GET budgeting/rules/subscription-rules/:id': { params: { id: string }; answer: BillRecord[] };
  'POST budgeting/rules/subscription-rules/:id': { params: { id: string }; data: BillChange; answer: BillRecord[] };
  /** Asks the bank for news now. */
  'POST budgeting/accounts/:id/refresh': { params: { id: string }; answer: object };
}
