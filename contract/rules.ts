import type { ImportCalls } from './import.ts';
import type { Began } from './lists.ts';
import type { MerchantCalls } from './merchants.ts';
import type { Priority, Recurrence, TransactionRecord } from './transactions.ts';

/** A label. Transactions and rules refer to it by its text, never by its id. */
export interface LabelRecord {
  id: number;
  labelText: string;
}

/** Which of the existing transactions a rule changes. It changes all future ones. */
export interface RuleSelection {
  /** All transactions that the member hasn't edited. */
  applyToAllUnmodified: boolean;
  applyToAllModified: boolean;
  /** Transactions that the member chose one by one. */
  transactionIds: string[];
}

/**
 * What a rule changes in the transactions of a merchant. With `subscription`, it also says when the next payment is
 * due.
 */
export interface RuleRecord extends Partial<RuleSelection>, Recurrence {
  id: number;
  qfDisplayMerchantName: string;
  userDisplayMerchantName: string;
  /** -1 for none. */
  userSubcategoryId: number;
  userSubcategoryName?: string;
  priority?: Priority;
  labels: string[];
  ignored: boolean;
  /** The lender that is paid. */
  accountIdTo?: string;
  accountNameTo?: string;
  /** The other account of a transfer. */
  accountIdFrom?: string;
  accountNameFrom?: string;
  subscription: boolean;
  subscriptionType?: 'SUBSCRIPTION' | 'BILL' | 'INCOME';
  subscriptionCreateTransactions?: boolean;
  subscriptionSendReminder?: boolean;
  subscriptionAlertDaysPrior?: number;
  subscriptionAlertEmail?: boolean;
  subscriptionAlertPush?: boolean;
  subscriptionPaymentOverdue?: boolean;
  subscriptionInactive?: boolean;
  subscriptionForceActive?: boolean;
  /** The day since which it is inactive: "YYYY-MM-DD". */
  subscriptionInactiveDate?: string;
  /** "YYYY-MM-DD". */
  subscriptionNextPaymentDate?: string | null;
  cancelSubscriptionInstructions?: string;
  unsubscribed?: boolean;
  /** The account that the payment is taken from. */
  subscriptionEffectiveAccountId?: string;
  subscriptionStatementBalance?: number;
  subscriptionAmount?: number;
  /** Where the last payment belongs, if the member has entered it and no bank will tell us of the next one. */
  lastEntered?: Pick<TransactionRecord, 'userSubcategoryId' | 'accountId'>;
  isInactive?: boolean;
  recurringData?: RecurringData;
}

/** A rule in the form that the list of recurring payments shows. */
export interface RecurringData {
  reminder: boolean;
  interval: string;
  date: string;
  inactive_date?: string;
  inactive_date_raw?: number;
}

/** When a payment is due again, and how the member is reminded. */
export type RuleSchedule = Pick<
  RuleRecord,
  | 'subscriptionType'
  | keyof Recurrence
  | 'subscriptionCreateTransactions'
  | 'subscriptionSendReminder'
  | 'subscriptionAlertDaysPrior'
  | 'subscriptionAlertEmail'
  | 'subscriptionAlertPush'
>;

/**
 * What a member can set in a rule. Fields that are left out stay as they are. A new rule without a selection changes
 * all existing transactions.
 */
export type RuleChange = Pick<
  RuleRecord,
  'qfDisplayMerchantName' | 'userDisplayMerchantName' | 'userSubcategoryId' | 'labels' | 'ignored'
> &
  Partial<Pick<RuleRecord, 'subscription' | 'accountIdTo' | 'accountIdFrom'> & RuleSchedule & RuleSelection>;

/** How the member corrects what the service flagged by mistake. */
export interface RuleMark {
  subscriptionForcePaid?: true;
  subscriptionForceActive?: true;
}

export interface RuleCalls extends ImportCalls, MerchantCalls {
  'GET budgeting/labels': { answer: LabelRecord[] };
  'POST budgeting/labels': { data: { requestId: string; labelText: string }; answer: LabelRecord };
  /** Renames the label wherever it is used. */
  'POST budgeting/labels/:id': { params: { id: string }; data: { labelText: string }; answer: LabelRecord };
  'DELETE budgeting/labels/:id': { params: { id: string }; answer: object };
  'GET budgeting/rules': { answer: RuleRecord[] };
  /** The rule also applies to existing transactions. */
  'POST budgeting/rules': { data: RuleChange & { requestId: string }; answer: RuleRecord };
  /** With a mark alone, the rule itself stays as it is. */
  'POST budgeting/rules/:id': {
    params: { id: string };
    data: Partial<RuleChange> & RuleMark & Began<Pick<RuleChange, 'labels'>>;
    answer: RuleRecord;
  };
  /** The transactions that a rule for this merchant can change: first those that the member hasn't edited. */
  'POST budgeting/rules/transactions': {
    data: { qfDisplayMerchantName: string };
    answer: { unedited: TransactionRecord[]; edited: TransactionRecord[] };
  };
  /** Undoes the changes of the rule, except in transactions that were edited since. */
  'DELETE budgeting/rules/:id': { params: { id: string }; answer: object };
  'GET budgeting/rules/subscription-rules': { answer: RuleRecord[] };
}
