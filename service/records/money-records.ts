import type { AssetInput, AssetKind } from '../../contract/assets.ts';
import type { BudgetingMode } from '../../contract/budget.ts';
import type { AutopayAmountType } from '../../contract/credit-builder.ts';
import type { CategoryRecord } from '../../contract/categories.ts';
import type { GoalRecord } from '../../contract/goals.ts';
import type { HoldingRecord } from '../../contract/holdings.ts';
import type { LinkedInstitution, LinkRequest } from '../../contract/linking.ts';
import type { Direction, ImportRequest } from '../../contract/import.ts';
import type { MerchantInfo } from '../../contract/merchants.ts';
import type {
  AccountKind,
  BureauReport,
  FinancialAccountUserData,
  LoanGroup,
  ReportUser,
  TradelineRecord,
  TradelineUserData,
} from '../../contract/report.ts';
import type { LabelRecord, RuleRecord } from '../../contract/rules.ts';
import type { InvestmentTransaction, ReviewSettings, TransactionRecord } from '../../contract/transactions.ts';

/** The link to a bank, or what stands for it in an account that is kept manually. */
export type AccountLink = Omit<FinancialAccountUserData, 'budgetingBalance' | 'pausedSince' | 'paysCreditAccount'> & {
  /** This outlasts the link. */
  bank?: BankRecord;
  /** The member wants no transactions from the bank, only the balance. */
  balanceOnly?: boolean;
  /** For an account that is matched to a loan: what both had before, in case it was the wrong one. */
  matched?: Matched;
};

/**
 * The day of the match, the first day of the account's own balances, and the places that have referred to the loan, as
 * `replaceAccount` names them.
 */
export interface Matched {
  day: string;
  since?: string;
  places: string[];
  /** The balances of an account that the member keeps manually, as they have typed them. */
  typed?: KnownBalances;
}

/**
 * When an account was first linked, the last day that its bank has reported, and the balance that the bank knows, in
 * cents. `received` has the payments from accounts whose own banks haven't reported them yet, by the id that they will
 * have. `told` is what the member has moved between it and each account that is kept by hand, by day, since the balance
 * there that is known for sure. `ahead` has the changes since `until` that other banks have reported, because the link of
 * this account doesn't work.
 */
export interface BankRecord {
  since: string;
  until: string;
  cents: number;
  received?: Record<string, number>;
  told?: Record<string, { since: string; changes: Point[] }>;
  ahead?: Point[];
}

/** An account or a loan as it is kept. Its balances are in `money.history` and `money.followed`, and nowhere else. */
export interface Account extends Omit<
  TradelineRecord,
  'currentBalance' | 'balance' | 'highestBalance' | 'tradeLineUserData'
> {
  tradeLineUserData: Omit<TradelineUserData, 'financialAccountUserData'> & { financialAccountUserData?: AccountLink };
}

/** The credit report, and beside its loans the accounts that the bureau doesn't know. */
export interface Report extends Omit<BureauReport, 'accounts' | 'bills' | 'userData' | 'consumerStatement'> {
  consumerStatement: Omit<BureauReport['consumerStatement'], 'frozen'>;
  userData: Omit<ReportUser, 'standing' | 'vantageScore'>;
  accounts: {
    tradelines: Record<'opened' | 'closed', Partial<Record<LoanGroup, Account[]>>>;
    other: Partial<Record<AccountKind, Account[]>>;
  };
}

/** What the service keeps of a member's money. The accounts themselves are in the report. */
export interface Money {
  /**
   * By the id of an account or an asset: its balance at the end of the days on which it changed, the oldest first, as its
   * bank has told or the member has entered it.
   */
  history: Record<string, Point[]>;
  /**
   * The same for accounts that no bank updates: all their balances, as they follow from `known` and the transactions. They
   * are worked out anew before each answer, so nothing else has to change them.
   */
  followed?: Record<string, Point[]>;
  /** By the id of a loan in the report: what its lender reported, the oldest first. */
  reported: Record<string, Point[]>;
  /** By the id of a loan that was paid since its last report: how many cents are still missing of what was past due. */
  pastDue: Record<string, number>;
  /** By the id of a loan: what a report said of it when something was past due for the first time. */
  firstLate?: Record<string, KnownBalance>;
  /** By the id of a collection: how many cents were paid of it before the member agreed on terms with its agency. */
  paidBefore?: Record<string, number>;
  /** By the id of a collection: what was owed when the member agreed on those terms. */
  agreed?: Record<string, KnownBalance>;
  /** By account, the balances that are known for sure, the newest first. Those of other days follow from the transactions. */
  known: Record<string, KnownBalances>;
  /** By the id in `history`: accounts and assets that were deleted. They still count on the days before that. */
  ended: Record<string, 'assets' | 'debts'>;
  /** What was left in them when they were deleted, which can be the pay of that day. */
  endedWith?: Record<string, number>;
  /** What banks know of accounts that were deleted, by account. They may be linked again. */
  left?: Record<string, BankRecord>;
  assets: Asset[];
  /** The day on which the last home or car was deleted, until another one replaces it. */
  replaceable?: Partial<Record<AssetKind, string>>;
  /** The newest first. Investment activities are stored separately. */
  transactions: TransactionRecord[];
  activities: InvestmentTransaction[];
  holdings: Position[];
  /** For each holding whose purchases aren't all known: what was held when the member began to keep it. */
  heldBefore?: HeldShares[];
  /** Holdings that the member has added or deleted. */
  holdingDays?: HoldingDays[];
  /**
   * The cash in investment accounts that are kept manually, by account: the amount that was known last, its day, and
   * the ids of the activities that were entered since, in that order. They change it.
   */
  cash?: Record<string, KnownCash>;
  /** By the same accounts: what payments have brought there since the day on which we began to look. */
  paidInto?: Record<string, KnownBalance & { changes: Point[] }>;
  categories: CategoryRecord[];
  labels: LabelRecord[];
  rules: Rule[];
  /** What each rule has changed, by rule and transaction. */
  ruled?: Record<string, Record<string, { before: Partial<TransactionRecord>; after: Partial<TransactionRecord> }>>;
  /** The paths of the receipts that were uploaded to this account. */
  receipts?: string[];
  /** For each shared transaction, the id under which others see it, and whether they can change it. */
  shared?: Record<string, { id: string; allow_edits: boolean }>;
  /** What the member entered about the bills of cards, by account. These bills have no rule. */
  bills: Map<string, Bill>;
  goals: Goal[];
  /** Goals that were deleted. The months before that still show what was saved for them. */
  endedGoals: (Goal & { endedOn: string })[];
  budget: BudgetAmount[];
  plan: BudgetPlan;
  /** The steps of the latest imports, by their ids. */
  import?: Record<string, { answers: ImportRequest; /** The request that created the transactions. */ done?: string }>;
  /** The lines of files that the member has imported and then deleted. */
  deletedLines?: TransactionRecord[];
  /** The accounts by their names in the files that were imported. */
  fileAccounts?: Map<string, string>;
  /** By account, the last day in its files, and what the bank had there after each line of that day, in cents. */
  fileEnds?: Map<string, { day: string; balances: number[] }>;
  /** The ids of the categories that the member has matched to those of files. */
  fileCategories?: Map<string, number>;
  /** What the positive amounts in files were, by the names of their columns. */
  fileDirections?: Map<string, Direction>;
  /** What the member entered about merchants, by our name for them, and about lenders, by account. */
  merchants: Map<string, Merchant>;
  review: ReviewSettings;
  /** A refresh of the linked accounts: when it began, and what it will have brought when it ends. */
  sync: { begun: number; arriving: TransactionRecord[]; brought: number } | null;
  /** What the member wants in each open widget for linking accounts, by its ticket, and the banks that were linked last. */
  link: { wishes: Map<string, LinkRequest>; institutions: LinkedInstitution[] } | null;
}

/** Only what can't be calculated is stored. */
export type Goal = Omit<
  GoalRecord,
  | 'transactions'
  | 'upcoming'
  | 'historyFormatted'
  | 'currentAmount'
  | 'currentDebt'
  | 'share'
  | 'savedThisMonth'
  | 'goalMet'
  | 'missing'
> & {
  /** For debts: the cents that were owed when the goal was set. Later payments of that day count. */
  owedAtStart?: number;
};

/** A holding as it is stored. The rest of its record follows from its activities and the market. */
export type Position = Pick<
  HoldingRecord,
  | 'accountId'
  | 'symbol'
  | 'securityId'
  | 'securityName'
  | 'securityType'
  | 'units'
  | 'costBasis'
  | 'marketValue'
  | 'marketValueDate'
  | 'marketValueSource'
>;

/** What was held of a security at the end of a day, and what it had cost in dollars; null if that isn't known. */
export interface HeldShares extends Pick<Position, 'accountId' | 'symbol' | 'units' | 'costBasis'> {
  day: string;
  /** What a share was worth, in dollars. Without a market price, the next trades are compared with it. */
  price?: number | null;
}

/** When a holding was added, and since when it counts. `ended` is the day on which an earlier one was deleted. */
export interface HoldingDays extends Pick<Position, 'accountId' | 'symbol'> {
  added?: string;
  since?: string;
  ended?: string;
}

/** A balance as it was entered. It includes all earlier payments, and of its own day those in `included`. */
export interface KnownBalance {
  cents: number;
  day: string;
  included: string[];
  /** The regular payment of its month is, or may be, part of it. */
  has_payment?: boolean;
  /** What was past due on a loan, in cents. */
  pastDue?: number;
  /** A bank has reported it. What banks report of its day is part of it, even if it arrives later. */
  by_bank?: boolean;
  /**
   * The imported file that begins with this balance, as the text with which the ids of its lines begin. The balance counts
   * while the account has any of them.
   */
  file?: string;
}

/** The newest first. */
export type KnownBalances = [KnownBalance, ...KnownBalance[]];

export interface KnownCash {
  cents: number;
  day: string;
  since: string[];
}

/** "YYYY-MM-DD", and cents. */
export type Point = [day: string, cents: number];

/** What follows from the payments isn't stored: the next one, and whether it is overdue. */
export interface Rule extends Omit<
  RuleRecord,
  | 'subscriptionNextPaymentDate'
  | 'subscriptionPaymentOverdue'
  | 'subscriptionStatementBalance'
  | 'lastEntered'
  | 'isInactive'
> {
  /** Payments that were due up to this day count as made, because the member said so or the schedule is new. */
  settledUntil?: string;
  /** The day and the amount of the transaction that the rule has created in advance. The member may have deleted it. */
  plannedFor?: string;
  /** The newest payment when an account’s transactions were deleted. */
  lastPayment?: Payment;
}

/** What a transaction says about the bill that it has paid. */
export type Payment = Pick<TransactionRecord, 'transactionDatetime' | 'amount' | 'income'> &
  Partial<Pick<TransactionRecord, 'accountId' | 'userCreated' | 'imported' | 'userSubcategoryId'>>;

/** What the member entered about a bill, and its last payment. */
export type Bill = Pick<
  Rule,
  | 'settledUntil'
  | 'lastPayment'
  | 'subscriptionSendReminder'
  | 'subscriptionAlertDaysPrior'
  | 'subscriptionAlertEmail'
  | 'subscriptionAlertPush'
>;

export interface Merchant {
  /** The member's name for the merchant. */
  name?: string;
  /** The member's note. All transactions of the merchant show it. */
  notes?: string;
  rating?: number;
  /** The member has deleted the rule for its recurring payments, so they aren't found again. */
  notRecurring?: boolean;
  /** The merchant is linked to its company. */
  linked?: boolean;
  info?: MerchantInfo;
}

/** What the member owns beside accounts. Its value is in `money.history`. */
export interface Asset extends Omit<AssetInput, 'value'> {
  id: string;
  kind: AssetKind;
  /** The value comes from the home valuation. */
  estimated?: boolean;
}

/** An amount applies from its month on, until a later month has its own. */
export interface BudgetAmount {
  /** "YYYY-MM". */
  month: string;
  /**
   * The id of a subcategory. The first subcategory has the id of its main category. With `account`, the amount is for
   * payments to that account.
   */
  category: number;
  account?: string;
  cents: number;
}

/** How the member wants to budget. */
export interface BudgetPlan {
  /** The amounts are those of a draft: the member hasn't changed any since. */
  isDraft?: boolean;
  /** Each mode applies from its month on, the oldest first. Before the first one, the budget was by category. */
  modes: { month: string; mode: BudgetingMode }[];
  /** The ids of categories and subcategories in the member's order. Those that are missing come last. */
  order: number[];
  /** The same for buckets and the categories in them. */
  bucketOrder?: number[];
  buckets: Bucket[];
  /** Lists of buckets that have changed since. Each applies up to its month, the oldest first. */
  earlierBuckets?: { until: string; buckets: Bucket[] }[];
  /** Merchants that were moved to another bucket for a month, in the order of the moves. */
  moves?: { month: string; merchant: string; from: number; to: number }[];
  /** The linked cards whose payments count as spending. Each list applies from its month on, the oldest first. */
  cards: { month: string; accounts: string[] }[];
  hideRemainIncome: boolean;
  hideRemainRest: boolean;
  showRemainingIncomeWaterFall: boolean;
}

/** Main categories that are budgeted together. */
export interface Bucket {
  id: number;
  name: string;
  categories: number[];
}

/** What was bought or paid with the credit account, in cents, on a day as "YYYY-MM-DD". */
interface Entry {
  id: string;
  day: string;
  cents: number;
}

export interface StoredPurchase extends Entry {
  product: string;
  name: string;
}

/** It is made at the end of its day, unless it was cancelled. */
export interface StoredPayment extends Entry {
  cancelled?: true;
  /** The bank sent it back. */
  failed?: true;
  /** Set on payments that autopay has scheduled. */
  auto?: true;
}

/** The balance and the statements are worked out from what was bought and paid. */
export interface StoredCreditAccount {
  publicId: string;
  openedOn: string;
  closedOn: string | null;
  limit: number;
  /** The checking account that pays. */
  payer: string;
  autopay: { on: boolean; day: number; amountType: AutopayAmountType };
  purchases: StoredPurchase[];
  payments: StoredPayment[];
}

/**
 * A member, as far as most calculations need them. Below `state.ts`, functions take a `Holder` or a `Payer` if that is
 * enough. All others take a `Member`.
 */
export interface Holder {
  report: Report;
  money: Money;
  creditBuilder?: { account: StoredCreditAccount | null; closed: StoredCreditAccount[] };
}
