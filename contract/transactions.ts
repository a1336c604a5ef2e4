import { necessary } from './categories.ts';
import type { Began } from './lists.ts';

export type Priority = 'MUST_HAVE' | 'NICE_TO_HAVE';

/**
 * The priority of an expense until the member chooses one; `categories` are its main category and its subcategory.
 * Nobody is advised to save on food, on their family or on what they owe.
 */
export const usualPriority = (categories: (number | null | undefined)[], is_debt: boolean): Priority =>
  is_debt || Object.values(necessary).some((id) => categories.includes(id)) ? 'MUST_HAVE' : 'NICE_TO_HAVE';

/** A transaction. It may also be planned, or belong to a goal. */
export interface TransactionRecord {
  id: string;
  /** "YYYY-MM-DDTHH:mm:ss", in the member's own time. */
  transactionDatetime: string;
  status: 'posted' | 'pending';
  /** Dollars, never below 0. `income` says whether the money came in. */
  amount: number;
  income: boolean;
  /** In the list of one account: whether a transfer came in there. It then replaces `income`. */
  localIncomeFlag?: boolean | null;

  /** The member's name for the merchant, or else ours. */
  userDisplayMerchantName: string;
  qfDisplayMerchantName: string;
  /** The name as the bank writes it. */
  merchantName: string;
  /** What the line of the file said, if the member has corrected it since, or had entered it before. */
  importedAs?: Pick<TransactionRecord, 'transactionDatetime' | 'amount' | 'income' | 'accountId'>;
  /** The member has entered it, and a file has it, too. */
  inFile?: boolean;
  /** When the member has typed it, whatever its date is. */
  enteredAt?: string;
  useAccountNameAsMerchantName?: boolean;
  merchantLogo: string | null;
  merchantNote?: string;
  note: string;

  userSubcategoryId: number;
  userSubcategoryName: string;
  /** The category that the service chose. */
  qfDisplaySubcategoryId: number;
  userCategoryId: number;
  userCategoryName: string;
  priority?: Priority;
  labels: string[];
  attachments: Receipt[] | null;

  accountId: string;
  /** The account that a transfer went to, or the card or loan that was paid. */
  accountIdTo?: string;
  accountNameTo?: string;
  accountIdFrom?: string;
  accountNameFrom?: string;
  /** Both sides of a transfer are known. */
  paired?: boolean;
  pairedTransaction?: TransactionRecord;
  /** A transaction that was added manually has turned up at the bank. Parts of a split transaction say it as well. */
  merged?: boolean;
  /** The transaction that was added manually. Like the other side of a transfer, it comes only with the details. */
  mergedTransaction?: TransactionRecord;
  /** What this transaction has taken over from the other one. */
  mergeChanges?: { before: Partial<TransactionRecord>; after: Partial<TransactionRecord> };
  goalId?: number;
  goalName?: string;
  isAddToGoal?: boolean;
  /** The transfer was only recorded for a goal, and no money moved. */
  virtualTransfer?: boolean;

  /** Set on the parts of a split transaction. */
  parentId?: string;
  /** Set on the transaction that was split. Its parts count instead of it. */
  isSplit?: boolean;
  /** The member has separated it from a transaction that it was merged with. */
  separated?: boolean;
  ignored: boolean;
  /** An entry that is ignored because the bank has reported the same money under another name. False: it will be soon. */
  replaced?: boolean;
  subscription: boolean;
  subscriptionFrequency: string | null;
  suspicious: boolean;
  userCreated: boolean;
  imported: boolean;
  userOpened: boolean;
  needsConfirmation: boolean;
  isInvestment: boolean;
}

/** An activity of an investment account, with the fields that only such activities have. */
export interface InvestmentTransaction extends TransactionRecord {
  isInvestment: true;
  /** "buy", "sell", "dividend" …: compared without regard to case. */
  investmentTransactionType: string;
  type: string;
  /** The number of shares, and the price of one; for a dividend, the amount paid for each share. */
  unitQuantity: number | null;
  unitPrice: number | null;
  /** For stock splits. */
  sharesBefore: number | null;
  sharesAfter: number | null;
  description: string;
  ticker: string;
  currencySymbol: string;
  securityName: string;
  /** The same types as for a holding. */
  securityType?: string;
}

export interface Receipt {
  url: string;
  name: string;
  thumbnailUrl?: string;
}

export const suggestionKinds = [
  'account',
  'category',
  'hidden category',
  'label',
  'merchant',
  'transaction',
  'symbol',
] as const;

/** The filters for the list of transactions. An empty list means "All". */
export interface TransactionFilter {
  accounts: string[];
  /** A period by name, or "custom" for the two dates. */
  dateText: string;
  /** "YYYY-MM-DD", or empty. */
  dateFrom: string;
  dateTo: string;
  categories: number[];
  /** Each category includes its subcategories. */
  parentCategories: number[];
  importance: Priority[];
  labels: string[];
  other: string[];
  sort: string;
  /** "true", "false", or empty for both. */
  reviewed: string;
  type: string;
  minAmount: number | '';
  maxAmount: number | '';
  searchText: string;
  userDisplayMerchantName: string;
  /** The kind of suggestion that was picked. */
  ac?: (typeof suggestionKinds)[number];
  investmentTypes?: string[];
  symbols?: string[];
  securityTypes?: string[];
}

export interface TransactionSearch extends Partial<TransactionFilter> {
  pendingReview?: boolean;
  excludeVirtualTransfers?: boolean;
  accountIdTo?: string;
  userCategoryId?: string;
  /** Ignores the period and searches all transactions. */
  inUniverse?: boolean;
  isInvestment?: boolean;
  limit?: number;
  offset?: number;
}

/**
 * What a member may change. They can change the amount only if they entered the transaction themselves. Fields that are
 * left out stay as they are.
 */
export type TransactionChanges = Partial<
  Pick<
    TransactionRecord,
    | 'userDisplayMerchantName'
    | 'userSubcategoryId'
    | 'priority'
    | 'labels'
    | 'note'
    | 'ignored'
    | 'amount'
    | 'attachments'
    | 'subscription'
  >
> &
  Began<{ labels: string[]; attachments: Receipt[] }> & {
    /** When and where the money moved, and in which direction. The bank knows that about its own transactions. */
    transactionDatetime?: string;
    accountId?: string;
    income?: boolean;
    /** An empty text removes the account. */
    accountIdTo?: string;
    accountIdFrom?: string;
    /** null removes the goal. */
    goalId?: number | null;
    /** The member has seen the transaction, so it doesn't need a review anymore. */
    reviewed?: true;
  };

/** One part of a split transaction. */
export interface SplitPart extends Pick<
  TransactionRecord,
  'userDisplayMerchantName' | 'userSubcategoryId' | 'amount' | 'accountIdTo' | 'accountIdFrom'
> {
  /** Set for a part that exists already. */
  id?: string;
}

/** A transaction and its parts. It has no parts when it isn't split. */
export interface SplitTransaction {
  item: TransactionRecord;
  children: TransactionRecord[];
}

/** Changes for many transactions at once. Labels are added to those that the transactions have. */
export interface BulkChanges {
  reviewed?: true;
  userSubcategoryId?: number;
  labels?: string[];
  priority?: Priority;
  ignored?: boolean;
  delete?: true;
  /**
   * The accounts to which the list is limited. Of a payment that another account has made to them, only what they have
   * received is deleted.
   */
  accounts?: string[];
}

export type Frequency =
  'WEEKLY' | 'EVERY_TWO_WEEKS' | 'TWICE_A_MONTH' | 'MONTHLY' | 'QUARTERLY' | 'TWICE_A_YEAR' | 'YEARLY';

export const frequencyNames: Record<Frequency, string> = {
  WEEKLY: 'Weekly',
  EVERY_TWO_WEEKS: 'Every two weeks',
  TWICE_A_MONTH: 'Twice a month',
  MONTHLY: 'Monthly',
  QUARTERLY: 'Quarterly',
  TWICE_A_YEAR: 'Twice a year',
  YEARLY: 'Yearly',
};

/** When a recurring payment is due. */
export interface Recurrence {
  subscriptionFrequency?: Frequency;
  /** "1" to "31". */
  subscriptionDay?: string;
  /** "0" for Sundays. */
  subscriptionWeekDay?: string;
  /** "5,20". In a month that is too short, "31" means the last day. */
  subscriptionSemiMonthDays?: string;
  /** "YYYY-MM-DD", or empty. No payment is due before the start or after the end. */
  startDate?: string;
  endDate?: string;
}

/** A transaction that the member enters. */
export interface NewTransaction {
  requestId: string;
  /** "YYYY-MM-DDT23:59:59": only the day is known, so the time is always the end of it. */
  transactionDatetime: string;
  amount: number;
  income: boolean;
  userDisplayMerchantName: string;
  userSubcategoryId: number;
  accountId: string;
  /** The account that a transfer goes to, or the card or loan that is paid. */
  accountIdTo?: string;
  priority?: Priority;
  labels: string[];
  note: string;
  attachments?: Receipt[];
  /** Set for a recurring payment. Its merchant gets a rule with this schedule. */
  recurring?: Recurrence;
}

/** The matching transactions of one merchant, together. */
export interface MerchantEntry {
  userDisplayMerchantName: string;
  logo: string | null;
  /** The day of the newest transaction, and its category. */
  transactionDatetime: string;
  userSubcategoryId: number;
  userSubcategoryName: string;
  /** The number of categories among its transactions, including the one above. */
  otherUserCategoriesCount: number;
  subscription: boolean;
  hasNote: boolean;
  transactionCount: number;
  /** Dollars: income minus spending. null if none of the transactions count, such as transfers and ignored ones. */
  total: number | null;
}

export interface TransactionSummary {
  totalTransactions: number;
  /** Dollars, with cents, up to today. */
  totalIncome: number;
  totalExpenses: number;
  totalSavings: number;
  /** What is planned for the days after today, in dollars with cents. */
  upcoming: { income: number; expenses: number; savings: number };
}

export interface ReviewSettings {
  requireMode:
    | 'NONE'
    | 'ALL'
    | 'ALL_EXCEPT_RULE_APPLIED'
    | 'ALL_EXCEPT_EXCLUDED_MERCHANTS'
    | 'ALL_EXCEPT_RULE_APPLIED_AND_EXCLUDED_MERCHANTS';
  excludedMerchants: string[];
  /** Only transactions with one of these triggers need review. Without a list, all do. */
  reviewOnly?: ReviewTrigger[];
}

export interface NamedReviewSettings extends ReviewSettings {
  /** What the member calls the excluded merchants, by our names. */
  names: Record<string, string>;
}

export type ReviewTrigger = 'newMerchant' | 'transactionWithAlert' | 'transcationWithUncategorized';

/** The cookies that allow a browser to open receipts. */
export interface CfCookies {
  'CloudFront-Policy': string;
  'CloudFront-Signature': string;
  'CloudFront-Key-Pair-Id': string;
}

export interface TransactionCalls {
  'POST budgetingsearch/filter': {
    data: TransactionSearch;
    /** The newest first, and how many there are without `limit`. */
    answer: { transactions: TransactionRecord[]; total: number };
  };
  /** The totals of all transactions that match the filter, regardless of `limit`. */
  'POST budgetingsearch/summary': { data: TransactionSearch; answer: TransactionSummary };
  /** The same transactions grouped by merchant. The merchant with the newest transaction comes first. */
  'POST budgetingsearch/merchants': { data: TransactionSearch; answer: { merchants: MerchantEntry[] } };
  'POST budgetingsearch/merchant-transactions': {
    data: { qfDisplayMerchantName: string };
    answer: { transactions: TransactionRecord[] };
  };
  'GET budgeting/transactions/review/settings': { answer: NamedReviewSettings };
  'POST budgeting/transactions': { data: NewTransaction; answer: { transactions: TransactionRecord[] } };
  /** Only for transactions that the member entered. Those from a bank would come back. */
  'DELETE budgeting/transactions/:id': { params: { id: string }; answer: object };
  'GET budgeting/transactions/:id': { params: { id: string }; answer: TransactionRecord };
  'GET budgeting/transactions/:id/split': { params: { id: string }; answer: SplitTransaction };
  /** The amounts of the parts must add up to the whole, to the cent. */
  'POST budgeting/transactions/:id/split': {
    params: { id: string };
    data: {
      requestId: string;
      parts: SplitPart[];
      /** Other changes of the transaction that was opened. They are saved together with the split, or not at all. */
      changes?: TransactionChanges & { id: string };
    };
    answer: SplitTransaction;
  };
  'DELETE budgeting/transactions/:id/split': { params: { id: string }; answer: SplitTransaction };
  /** Splits the transfer into two separate transactions again. */
  'DELETE budgeting/transactions/:id/pair': { params: { id: string }; answer: TransactionRecord };
  /** Brings back the transaction that was added manually. */
  'DELETE budgeting/transactions/:id/merge': { params: { id: string }; answer: TransactionRecord };
  /** `failedCount` says how many couldn't be changed. `failedReason` is markup. */
  'POST budgeting/transactions/bulk-edit': {
    data: BulkChanges & { transactionIds: string[] };
    answer: { failedCount?: number; failedReason?: string };
  };
  /**
   * Returns the id under which others can see the transaction. Without `allow_edits`, their rights stay as they are.
   */
  'GET budgeting/transactions/create-share/:id': {
    params: { id: string };
    data: { allow_edits?: boolean };
    answer: string;
  };
  'POST budgetingsearch/merchant-details/update/note': {
    data: { userDisplayMerchantName: string; notes: string };
    answer: object;
  };
  /** The receipt is kept only once the transaction is saved with it. `data` is a data URL. */
  'POST attachments/receipts': { data: { requestId: string; name: string; data: string }; answer: Receipt };
  'POST attachments/cf-cookies': { data: object; answer: CfCookies };
}
