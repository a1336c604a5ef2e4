/** What the member says of an account that is linked or kept by hand. Loans of the report have "save-tradeline-input". */
export interface AccountInput {
  accountName?: string;
  /** Dollars. Refused while a bank keeps it up to date. */
  budgetingBalance?: number;
}

export interface AccountPageCalls {
  'POST budgeting/accounts/:id/user-data': { params: { id: string }; data: AccountInput; answer: object };
  /** Its transactions and holdings go with it. A loan stays in the report. */
  'DELETE budgeting/accounts/:id': { params: { id: string }; answer: object };
  /** Asks the bank for news now. */
  'POST budgeting/accounts/:id/refresh': { params: { id: string }; answer: object };
}
