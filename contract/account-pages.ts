/** What the member says of an account that is linked or kept by hand. Loans of the report have "save-tradeline-input". */
export interface AccountInput {
  accountName?: string;
  /** Dollars. Refused while a bank keeps it up to date. */
  budgetingBalance?: number;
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
  /** Its transactions and holdings go with it. A loan stays in the report. */
  'DELETE budgeting/accounts/:id': { params: { id: string }; answer: object };
  /** Those of one account: one, or none. */
  'GET budgeting/rules/subscription-rules/:id': { params: { id: string }; answer: BillRecord[] };
  'POST budgeting/rules/subscription-rules/:id': { params: { id: string }; data: BillChange; answer: BillRecord[] };
  /** Asks the bank for news now. */
  'POST budgeting/accounts/:id/refresh': { params: { id: string }; answer: object };
}
