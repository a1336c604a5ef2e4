import type { Priority } from './transactions.ts';

/** Transactions and rules carry the text of a label, never its id. */
export interface LabelRecord {
  id: number;
  labelText: string;
}

/** What is done to the transactions of a merchant; with `subscription`, also when the next one is due. */
export interface RuleRecord {
  id: number;
  qfDisplayMerchantName: string;
  userDisplayMerchantName: string;
  /** -1 for none. */
  userSubcategoryId: number;
  userSubcategoryName?: string;
  priority?: Priority;
  labels: string[];
  ignored: boolean;
  accountIdTo?: string;
  accountNameTo?: string;
  accountIdFrom?: string;
  accountNameFrom?: string;
  subscription: boolean;
  subscriptionType?: 'SUBSCRIPTION' | 'BILL' | 'INCOME';
  subscriptionFrequency?: Frequency;
  /** "1" to "31". */
  subscriptionDay?: string;
  subscriptionWeekDay?: string;
  /** "5,20". */
  subscriptionSemiMonthDays?: string;
  subscriptionCreateTransactions?: boolean;
  subscriptionSendReminder?: boolean;
  subscriptionAlertDaysPrior?: number;
  subscriptionAlertEmail?: boolean;
  subscriptionAlertPush?: boolean;
  subscriptionPaymentOverdue?: boolean;
  subscriptionInactive?: boolean;
  subscriptionForceActive?: boolean;
  /** Since when it is inactive, as "YYYY-MM-DD". */
  subscriptionInactiveDate?: string;
  /** "YYYY-MM-DD". */
  subscriptionNextPaymentDate?: string | null;
  cancelSubscriptionInstructions?: string;
  unsubscribed?: boolean;
  /** The account that the payment is taken from. */
  subscriptionEffectiveAccountId?: string;
  subscriptionStatementBalance?: number;
  subscriptionAmount?: number;
  isInactive?: boolean;
  recurringData?: RecurringData;
}

export type Frequency = 'WEEKLY' | 'EVERY_TWO_WEEKS' | 'TWICE_A_MONTH' | 'MONTHLY' | 'QUARTERLY' | 'YEARLY';

/** As the list of recurring payments shows it. */
export interface RecurringData {
  reminder: boolean;
  interval: string;
  date: string;
  inactive_date?: string;
  inactive_date_raw?: number;
}

export interface RuleCalls {
  'GET budgeting/labels': { answer: LabelRecord[] };
  'POST budgeting/labels': { data: { requestId: string; labelText: string }; answer: LabelRecord };
  /** Whatever carries the label follows. */
  'POST budgeting/labels/:id': { params: { id: string }; data: { labelText: string }; answer: LabelRecord };
  'DELETE budgeting/labels/:id': { params: { id: string }; answer: object };
  'GET budgeting/rules': { answer: RuleRecord[] };
  'GET budgeting/rules/subscription-rules': { answer: RuleRecord[] };
}
