export type Priority = 'MUST_HAVE' | 'NICE_TO_HAVE';

/** A movement of money, also one that has only been planned, or that belongs to a goal. */
export interface TransactionRecord {
  id: string;
  /** "YYYY-MM-DDTHH:mm:ss", in the member's own time. */
  transactionDatetime: string;
  status: 'posted' | 'pending';
  /** Dollars, never below 0: `income` says which way they went. */
  amount: number;
  income: boolean;
  /** Seen from the account that was asked for, a transfer can come in. It takes the place of `income` then. */
  localIncomeFlag?: boolean | null;

  /** The member's name for it, else ours. */
  userDisplayMerchantName: string;
  qfDisplayMerchantName: string;
  /** As the bank writes it. */
  merchantName: string;
  useAccountNameAsMerchantName?: boolean;
  merchantLogo: string | null;
  merchantNote?: string;
  note: string;

  userSubcategoryId: number;
  userSubcategoryName: string;
  /** What the service would have chosen. */
  qfDisplaySubcategoryId: number;
  userCategoryId: number;
  userCategoryName: string;
  priority?: Priority;
  labels: string[];
  attachments: Receipt[] | null;

  accountId: string;
  /** Where a transfer went, and the card or loan that a payment was for. */
  accountIdTo?: string;
  accountNameTo?: string;
  accountIdFrom?: string;
  accountNameFrom?: string;
  /** Both sides of a transfer are known. */
  paired?: boolean;
  pairedTransaction?: TransactionRecord;
  /** One that was added by hand has turned up at the bank. */
  merged?: boolean;
  /** The one that was added by hand. As the other side of a transfer, only the details bring it. */
  mergedTransaction?: TransactionRecord;
  goalId?: number;
  goalName?: string;
  isAddToGoal?: boolean;
  /** Only noted for a goal: no money moved. */
  virtualTransfer?: boolean;

  /** Set on the parts of a split transaction. */
  parentId?: string;
  /** Set on the one that was split: its parts count, not itself. */
  isSplit?: boolean;
  ignored: boolean;
  subscription: boolean;
  subscriptionFrequency: string | null;
  suspicious: boolean;
  userCreated: boolean;
  imported: boolean;
  userOpened: boolean;
  needsConfirmation: boolean;
  isInvestment: boolean;
}

/** What an activity of an investment account has beside. */
export interface InvestmentTransaction extends TransactionRecord {
  isInvestment: true;
  /** "buy", "sell", "dividend" …: compared without regard to case. */
  investmentTransactionType: string;
  type: string;
  /** Shares, and the price of one; of a dividend what one has paid. */
  unitQuantity: number | null;
  unitPrice: number | null;
  /** Of a split. */
  sharesBefore: number | null;
  sharesAfter: number | null;
  description: string;
  ticker: string;
  currencySymbol: string;
  securityName: string;
  /** As of a holding. */
  securityType?: string;
}

export interface Receipt {
  url: string;
  name: string;
  thumbnailUrl?: string;
}

/** What the list of transactions is narrowed to. An empty list is "All". */
export interface TransactionFilter {
  accounts: string[];
  /** A period by name, or "custom" for the two dates. */
  dateText: string;
  /** "YYYY-MM-DD", or empty. */
  dateFrom: string;
  dateTo: string;
  categories: number[];
  /** Each stands for its whole group. */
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
  ac?: 'account' | 'category' | 'hidden category' | 'label' | 'merchant' | 'transaction' | 'symbol';
  investmentTypes?: string[];
  symbols?: string[];
  securityTypes?: string[];
}

export interface TransactionSearch extends Partial<TransactionFilter> {
  pendingReview?: boolean;
  excludeVirtualTransfers?: boolean;
  accountIdTo?: string;
  userCategoryId?: string;
  /** Whatever was said of a period: all there are. */
  inUniverse?: boolean;
  isInvestment?: boolean;
  limit?: number;
  offset?: number;
}

/** What a member may change; the amount only where they wrote it down themselves. What is left out stays. */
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
> & {
  /** Empty takes it away. */
  accountIdTo?: string;
  accountIdFrom?: string;
  /** null takes it away. */
  goalId?: number | null;
};

/** One part of a split transaction. */
export interface SplitPart extends Pick<
  TransactionRecord,
  'userDisplayMerchantName' | 'userSubcategoryId' | 'amount' | 'accountIdTo' | 'accountIdFrom'
> {
  /** Of a part that exists already. */
  id?: string;
}

/** The whole, and its parts: none when it isn't split. */
export interface SplitTransaction {
  item: TransactionRecord;
  children: TransactionRecord[];
}

/** What is done to many at once. Labels are added to those that they have. */
export interface BulkChanges {
  reviewed?: true;
  userSubcategoryId?: number;
  labels?: string[];
  priority?: Priority;
  ignored?: boolean;
  delete?: true;
}

export type Frequency = 'WEEKLY' | 'EVERY_TWO_WEEKS' | 'TWICE_A_MONTH' | 'MONTHLY' | 'QUARTERLY' | 'YEARLY';

/** When a payment comes back. */
export interface Recurrence {
  subscriptionFrequency?: Frequency;
  /** "1" to "31". */
  subscriptionDay?: string;
  /** "0" for Sundays. */
  subscriptionWeekDay?: string;
  /** "5,20"; a month that is too short ends before its "31". */
  subscriptionSemiMonthDays?: string;
  /** "YYYY-MM-DD", or empty: none is due before the one, or after the other. */
  startDate?: string;
  endDate?: string;
}

/** One that the member writes down. */
export interface NewTransaction {
  requestId: string;
  /** "YYYY-MM-DDT23:59:59": of a day only the day is known. */
  transactionDatetime: string;
  amount: number;
  income: boolean;
  userDisplayMerchantName: string;
  userSubcategoryId: number;
  accountId: string;
  /** Where a transfer goes, or the card or loan that is paid. */
  accountIdTo?: string;
  priority?: Priority;
  labels: string[];
  note: string;
  attachments?: Receipt[];
  /** It comes back: its merchant gets a rule that says when. */
  recurring?: Recurrence;
}

/** What was found at one merchant. */
export interface MerchantEntry {
  userDisplayMerchantName: string;
  logo: string | null;
  /** Of the newest transaction, as the category. */
  transactionDatetime: string;
  userSubcategoryId: number;
  userSubcategoryName: string;
  /** How many categories its transactions have, the one above included. */
  otherUserCategoriesCount: number;
  subscription: boolean;
  hasNote: boolean;
  transactionCount: number;
  /** Dollars: what came in less what was spent. */
  total: number;
}

export interface TransactionSummary {
  totalTransactions: number;
  /** Dollars, with cents. */
  totalIncome: number;
  totalExpenses: number;
  totalSavings: number;
}

export interface ReviewSettings {
  requireMode:
    | 'NONE'
    | 'ALL'
    | 'ALL_EXCEPT_RULE_APPLIED'
    | 'ALL_EXCEPT_EXCLUDED_MERCHANTS'
    | 'ALL_EXCEPT_RULE_APPLIED_AND_EXCLUDED_MERCHANTS';
  excludedMerchants: string[];
  /** Only these need review; without a list all do. */
  reviewOnly?: ReviewTrigger[];
}

export type ReviewTrigger = 'newMerchant' | 'transactionWithAlert' | 'transcationWithUncategorized';

/** What lets a browser open receipts. */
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
  /** What all that the filter finds comes to, whatever `limit` says. */
  'POST budgetingsearch/summary': { data: TransactionSearch; answer: TransactionSummary };
  /** The same transactions by merchant, the one with the newest first. */
  'POST budgetingsearch/merchants': { data: TransactionSearch; answer: { merchants: MerchantEntry[] } };
  'POST budgetingsearch/merchant-transactions': {
    data: { qfDisplayMerchantName: string };
    answer: { transactions: TransactionRecord[] };
  };
  'GET budgeting/transactions/review/settings': { answer: ReviewSettings };
  'POST budgeting/transactions': { data: NewTransaction; answer: { transactions: TransactionRecord[] } };
  /** Only what the member wrote down: the bank's come again. */
  'DELETE budgeting/transactions/:id': { params: { id: string }; answer: object };
  'GET budgeting/transactions/:id': { params: { id: string }; answer: TransactionRecord };
  /** Answers the record as it now is. */
  'POST budgeting/transactions/:id': {
    params: { id: string };
    data: TransactionChanges;
    answer: TransactionRecord;
  };
  /** `bulk`: other transactions were marked too. */
  'POST budgeting/transactions/:id/viewed': {
    params: { id: string };
    data: { viewed: boolean; previousCategoryId?: number };
    answer: { bulk?: boolean };
  };
  'GET budgeting/transactions/:id/split': { params: { id: string }; answer: SplitTransaction };
  /** The parts make up the whole amount, to the cent. */
  'POST budgeting/transactions/:id/split': {
    params: { id: string };
    data: { requestId: string; parts: SplitPart[] };
    answer: SplitTransaction;
  };
  'DELETE budgeting/transactions/:id/split': { params: { id: string }; answer: SplitTransaction };
  /** Each side of the transfer stands for itself again. */
  'DELETE budgeting/transactions/:id/pair': { params: { id: string }; answer: TransactionRecord };
  /** The one that was added by hand is back. */
  'DELETE budgeting/transactions/:id/merge': { params: { id: string }; answer: TransactionRecord };
  /** What couldn't be changed is counted, and the reason is markup. */
  'POST budgeting/transactions/bulk-edit': {
    data: BulkChanges & { transactionIds: string[] };
    answer: { failedCount?: number; failedReason?: string };
  };
  /** The id under which others see it. Without `allow_edits` they may do what they could before. */
  'GET budgeting/transactions/create-share/:id': {
    params: { id: string };
    data: { allow_edits?: boolean };
    answer: string;
  };
  'POST budgetingsearch/merchant-details/update/note': {
    data: { userDisplayMerchantName: string; notes: string };
    answer: object;
  };
  /** Kept with the transaction only once that is saved with it. `data` is a data URL. */
  'POST attachments/receipts': { data: { requestId: string; name: string; data: string }; answer: Receipt };
  'POST attachments/cf-cookies': { data: object; answer: CfCookies };
}
