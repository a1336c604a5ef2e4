import type { SyncState } from './account.ts';
import type { Achievements } from './achievements.ts';
import type { HoldingRecord } from './holdings.ts';
import type { CardRecord } from './cards.ts';
import type { InsuranceOffer, InsuranceType } from './insurance.ts';
import type { NewsItemRecord } from './news.ts';
import type { LenderRating, LoanOffer } from './offers.ts';
import type { ImprovementAlertRecord } from './programme.ts';
import type { ScoreEntry } from './quillmark.ts';
import type { TimelineEventRecord, TradelineRecord } from './report.ts';
import type { InvestmentTransaction, TransactionRecord } from './transactions.ts';

/** What a card's menu can offer besides its name, size and removal, which every card has. */
export type WidgetOption = 'time' | 'goal' | 'graph' | 'accounts' | 'accountTypes' | 'category';

export type WidgetGroup =
  'Spending & Income' | 'Credit' | 'Accounts & Debt' | 'Alerts' | 'Investments' | 'Identity & Other';

export type WidgetWidth = 'NORMAL' | 'LARGE';

export interface WidgetKind {
  name: string;
  group: WidgetGroup;
  width: WidgetWidth;
  /** The card's width on the free plan. Without it, the free plan doesn't include the card. */
  free?: WidgetWidth;
  options?: readonly WidgetOption[];
  /** The card has no settings, so a dashboard needs only one of them. */
  once?: true;
}

/**
 * Every kind of card: page, catalog, menu and service read the same row. A new one also needs a component on `WidgetBase`, its
 * row in the dashboard's `registry.ts`, and its values in `service/widget-values.ts`.
 */
export const widgetKinds = {
  '#CREDIT_SCORE': { name: 'Credit score', group: 'Credit', width: 'NORMAL', free: 'NORMAL', once: true },
  '#QUILL_MARK': { name: 'Quillmark', group: 'Credit', width: 'NORMAL', free: 'NORMAL', once: true },
  '#CREDIT_ALERTS': { name: 'Credit alerts', group: 'Alerts', width: 'NORMAL', free: 'LARGE', once: true },
  '#SAVINGS_ALERTS': { name: 'Savings alerts', group: 'Alerts', width: 'NORMAL', free: 'LARGE', once: true },
  '#CREDIT_OPPORTUNITIES': {
    name: 'Credit opportunities',
    group: 'Credit',
    width: 'NORMAL',
    free: 'LARGE',
    once: true,
  },
  '#ACCOUNT_BALANCES': {
    name: 'Account balances',
    group: 'Accounts & Debt',
    width: 'LARGE',
    free: 'LARGE',
    options: ['accountTypes'],
    once: true,
  },
  '#CURRENT_DEBT': { name: 'Debt', group: 'Accounts & Debt', width: 'NORMAL', free: 'NORMAL', once: true },
  '#CURRENT_NET_WORTH': { name: 'Net worth', group: 'Accounts & Debt', width: 'NORMAL', free: 'NORMAL', once: true },
  '#NET_WORTH_OVER_TIME': {
    name: 'Net worth over time',
    group: 'Accounts & Debt',
    width: 'LARGE',
    options: ['time'],
  },
  '#IDENTITY_ALERTS': { name: 'Identity alerts', group: 'Alerts', width: 'NORMAL', free: 'LARGE', once: true },
  '#TRANSACTION_ALERTS': { name: 'Transaction alerts', group: 'Alerts', width: 'NORMAL', free: 'LARGE', once: true },
  '#IDENTITY_PROTECTION': {
    name: 'Identity protection',
    group: 'Identity & Other',
    width: 'NORMAL',
    free: 'NORMAL',
    once: true,
  },
  '#IDENTITY_PROTECTION_SUMMARY': {
    name: 'Identity protection',
    group: 'Identity & Other',
    width: 'NORMAL',
    free: 'LARGE',
    once: true,
  },
  '#QUILLFIN_NEWS': { name: 'New features', group: 'Identity & Other', width: 'LARGE', free: 'LARGE', once: true },
  '#NEWSFEED_USER_NEWS': { name: 'News', group: 'Identity & Other', width: 'LARGE', free: 'NORMAL', once: true },
  '#TROPHY_CASE': { name: 'Achievements', group: 'Identity & Other', width: 'NORMAL', free: 'LARGE', once: true },
  '#LEFT_TO_SPEND': { name: 'Left to spend', group: 'Spending & Income', width: 'NORMAL' },
  '#MONTH_BUDGET': { name: 'Budget', group: 'Spending & Income', width: 'NORMAL', once: true },
  '#SPENDING_TIME': {
    name: 'Spending over time',
    group: 'Spending & Income',
    width: 'LARGE',
    options: ['time', 'goal', 'graph', 'accounts', 'category'],
  },
  '#INCOME_OVER_TIME': {
    name: 'Income over time',
    group: 'Spending & Income',
    width: 'LARGE',
    options: ['time', 'goal', 'graph', 'accounts'],
  },
  '#INCOME_AFTER_EXPENSES': {
    name: 'Income after expenses',
    group: 'Spending & Income',
    width: 'LARGE',
    options: ['goal'],
  },
  '#SPENDING_LATEST': {
    name: 'Latest spending',
    group: 'Spending & Income',
    width: 'NORMAL',
    options: ['time', 'goal', 'accounts', 'category'],
  },
  '#SPENDING_BREAKDOWN': {
    name: 'Spending by category',
    group: 'Spending & Income',
    width: 'NORMAL',
    options: ['time', 'accounts'],
  },
  '#SPENDING_PRIORITY': {
    name: 'Must have, nice to have',
    group: 'Spending & Income',
    width: 'NORMAL',
    options: ['time', 'accounts'],
  },
  '#SPENDING_LABEL': {
    name: 'Spending by label',
    group: 'Spending & Income',
    width: 'NORMAL',
    options: ['time', 'accounts'],
  },
  '#FREQUENT_MERCHANT': {
    name: 'Where you shop most often',
    group: 'Spending & Income',
    width: 'NORMAL',
    options: ['time', 'accounts'],
  },
  '#SPENDING_MERCHANT': {
    name: 'Spending by merchant',
    group: 'Spending & Income',
    width: 'NORMAL',
    options: ['time', 'accounts'],
  },
  '#RECENT_TRANSACTIONS': {
    name: 'Recent transactions',
    group: 'Spending & Income',
    width: 'NORMAL',
    options: ['accounts'],
  },
  '#LARGEST_NICE_TO_HAVE_EXPENSES': {
    name: 'Largest nice-to-have expenses',
    group: 'Spending & Income',
    width: 'NORMAL',
    options: ['time', 'accounts'],
  },
  '#INVESTMENT_ACCOUNT_BALANCES': { name: 'Investment accounts', group: 'Investments', width: 'LARGE' },
  '#INVESTMENT_HOLDINGS': { name: 'Portfolio', group: 'Investments', width: 'LARGE', once: true },
  '#INVESTMENT_PERFORMANCE': {
    name: 'Investment performance',
    group: 'Investments',
    width: 'LARGE',
    options: ['time', 'accounts'],
  },
  '#INVESTMENT_TRANSACTIONS': { name: 'Investment activity', group: 'Investments', width: 'NORMAL', once: true },
} as const satisfies Record<`#${string}`, WidgetKind>;

export type WidgetType = keyof typeof widgetKinds;

export type PeriodKey =
  | 'LAST_7_DAYS'
  | 'LAST_30_DAYS'
  | 'THIS_MONTH'
  | 'LAST_3_MONTHS'
  | 'LAST_6_MONTHS'
  | 'LAST_12_MONTHS'
  | 'THIS_YEAR'
  | 'ALL_TIME';
export type ComparisonKey = 'PREVIOUS_PERIOD' | 'SAME_PERIOD_LAST_YEAR';

export interface WidgetSettings {
  name: string;
  /** The member has renamed the card. */
  customName?: boolean;
  width: WidgetWidth;
  graphDisplayOption?: 'DAILY' | 'CUMMULATIVE';
  goalAmount?: number | null;
  parentCategoryIds?: number[];
  timeFrameOption?: PeriodKey;
  /** What the card compares its period with. Without it, there is no comparison. */
  previousTimeFrameOption?: ComparisonKey | null;
  /** One account, or "all". */
  accountId?: string;
  /** The accounts that the card leaves out. */
  hiddenAccountIds?: string[];
  includeBenchmark?: boolean;
  /** The card's column when there are several, because the order alone doesn't tell. */
  column?: number;
}

/** One card of a dashboard. */
export interface WidgetInsight<T extends WidgetType = WidgetType> {
  id: string;
  type: T;
  sett: WidgetSettings;
  /** The name of the account that the card is limited to. */
  account?: string;
  /** The card's values, if they are sent with the dashboard. */
  data?: WidgetValues[T];
}

/** A card in the list that arranges a dashboard or creates one. */
export interface ListedWidget {
  id?: string;
  type?: WidgetType;
  sett?: Partial<WidgetSettings>;
}

export interface DashboardRecord {
  /** "user_Main", "user_Travel_Plans", or one of our layouts, such as "default_MAIN". */
  dashboardName: string;
  /** It is the member's main dashboard, which can't be deleted. */
  live: boolean;
  widgets: WidgetInsight[];
  /** What each card's menu offers, by the id of the card. */
  globalOptions?: Record<string, { available: Record<string, string> }>;
  /** What the dashboard is limited to. It is empty if all of that was deleted, and null if there is no limit. */
  customizationOptions: { accounts: string[]; labels: string[] } | null;
  /** The names of the accounts and labels in `customizationOptions`. */
  limits?: string[];
  /** The names of the main dashboard of this account, and of those that were created there. */
  dashboards?: string[];
  /** The service's day, which decides what "this month" is. Where the member is, it may still be the day before. */
  today?: string;
}

// Amounts in the values below are dollars, dates "YYYY-MM-DD". The cards format them.

export interface NewsValues {
  items: (Pick<NewsItemRecord, 'url' | 'url_sha1' | 'headline' | 'author' | 'is_video'> & { image_url?: string })[];
  /** Milliseconds. */
  updated: number;
}

export interface CreditScoreValues {
  score: number | null;
  /** Points since the previous report; null if there is none. */
  change: number | null;
  updated: string;
  lock: 'unlocked' | 'locked' | 'frozen' | 'frozen_or_locked';
  /** The report is limited, or there is none. */
  missing?: 'limited' | 'none';
}

export interface CreditAlertValues {
  /**
   * The newest unconfirmed alerts from the credit report, and the ids of all alerts that the member still has to
   * confirm.
   */
  alerts: TimelineEventRecord[];
  waiting: string[];
  /** The most urgent suggestions for a better score. */
  creditImprovementAlerts: ImprovementAlertRecord[];
  creditReportCards: TradelineRecord[];
}

/** Alerts from monitoring the member's personal data or transactions. */
export interface WatchValues {
  /**
   * The newest unconfirmed alerts, the ids of all alerts that the member still has to confirm, and how many there are.
   */
  alerts: TimelineEventRecord[];
  waiting: string[];
  total: number;
  /** Nothing is monitored: the plan doesn't include it, or no account is synced. */
  off?: boolean;
}

export interface BalanceRow {
  uuid: string;
  /** The kind of account, which gives it its icon. */
  Key: TradelineRecord['Key'];
  accountId: string;
  accountName: string;
  creditorSubInfoIcon: string | null;
  qfLoanType: string;
  qfAccountType: string;
  balance: number;
  lastBalanceDiff: number;
  lastBalanceDir: 'up' | 'down';
  /** Green when the change is an improvement. */
  lastBalanceClr: 'color-light-green-3' | 'color-red';
  dateReportedShort: string;
  tradeLineLogicalId?: string;
  link: SyncState;
  canSync: boolean;
  tooltipText?: string;
}

/** A total now, a month ago and a year ago; null where it isn't known. */
export interface TotalThen {
  now: number;
  monthAgo: number | null;
  yearAgo: number | null;
}

export interface ShareValues {
  total: number;
  previousTotal: number | null;
  /** All entries, the largest first. */
  rows: {
    id: string;
    name: string;
    amount: number;
    previous: number | null;
    /** How many purchases that were. Only the card about them has it. */
    times?: number;
  }[];
}

export interface SeriesValues {
  labels: string[];
  /** The labels are days rather than months. */
  asdays: boolean;
  values: number[];
  total: number;
  /** The values of the previous period, day by day or month by month. */
  previous: number[] | null;
  /** Up to the same day of the month, whatever the number of days is. */
  previousTotal: number | null;
  /** The first day for which there are values. */
  availableSince: string | null;
  /** The names of the categories to which the card is limited. */
  categories?: string;
}

export interface IncomeAfterValues extends Pick<SeriesValues, 'labels' | 'values'> {
  income: number[];
  expenses: number[];
}

/** Gains from price changes since the first day, without deposits and purchases. Only linked accounts count. */
export interface PerformanceValues {
  labels: string[];
  accounts: { id: string; name: string; values: number[] }[];
  /** What the same money would have gained in the S&P 500, if the member wants the comparison. */
  benchmark: number[] | null;
  total: number;
  /** The gain in percent of the invested money. */
  percent: number;
  /** Set when the history begins within the period. */
  priorActivityDate: string | null;
  hasManualInvestmentAccounts: boolean;
  hasSyncedInvestmentsAccount: boolean;
}

export interface WidgetValues {
  '#CREDIT_SCORE': CreditScoreValues;
  '#QUILL_MARK': { overall: ScoreEntry; parts: number[] };
  '#CREDIT_ALERTS': CreditAlertValues;
  /** What could cost less, the most important suggestion first. */
  '#SAVINGS_ALERTS': { alerts: ImprovementAlertRecord[]; creditReportCards: TradelineRecord[] };
  '#CREDIT_OPPORTUNITIES': {
    offers: CardRecord[];
    /** Lenders can be asked for offers to this member. */
    loans: boolean;
    /** The best ones, if the member has asked. */
    loan_offers: LoanOffer[];
    ratings: Record<string, LenderRating>;
    insurance: { type: InsuranceType; offers: InsuranceOffer[] };
  };
  '#TROPHY_CASE': Achievements;
  '#ACCOUNT_BALANCES': { accounts: BalanceRow[] };
  '#INVESTMENT_ACCOUNT_BALANCES': { accounts: BalanceRow[] };
  '#INVESTMENT_HOLDINGS': { holdings: HoldingRecord[] };
  '#INVESTMENT_PERFORMANCE': PerformanceValues;
  /** The newest first. */
  '#INVESTMENT_TRANSACTIONS': { transactions: InvestmentTransaction[] };
  '#CURRENT_DEBT': TotalThen & { loans: { title: string; amount: number }[] };
  '#CURRENT_NET_WORTH': TotalThen & { assets: number; debts: number };
  '#IDENTITY_ALERTS': WatchValues;
  '#TRANSACTION_ALERTS': WatchValues;
  '#IDENTITY_PROTECTION': object;
  '#IDENTITY_PROTECTION_SUMMARY': object;
  '#QUILLFIN_NEWS': object;
  '#NEWSFEED_USER_NEWS': NewsValues;
  '#LEFT_TO_SPEND': { leftToSpend: number; leftToSpendPerDay: number } | { empty: true };
  '#MONTH_BUDGET': {
    /** Empty without a budget. `goalsTotalBudgeted` is in cents. */
    summary: { budgeted: number; spent: number; left: number; goalsTotalBudgeted: number } | Record<string, never>;
    budgetUrl: string;
  };
  '#SPENDING_TIME': SeriesValues;
  '#INCOME_OVER_TIME': SeriesValues;
  '#NET_WORTH_OVER_TIME': SeriesValues;
  '#INCOME_AFTER_EXPENSES': IncomeAfterValues;
  '#SPENDING_LATEST': { total: number; previousTotal: number | null; categories: string };
  '#SPENDING_BREAKDOWN': ShareValues;
  '#SPENDING_PRIORITY': ShareValues;
  '#SPENDING_LABEL': ShareValues;
  '#FREQUENT_MERCHANT': ShareValues;
  '#SPENDING_MERCHANT': ShareValues;
  '#LARGEST_NICE_TO_HAVE_EXPENSES': ShareValues;
  /** The newest first. */
  '#RECENT_TRANSACTIONS': { transactions: TransactionRecord[] };
}

interface OneWidget {
  dashboardName: string;
  widgetId: string;
}

/** Every change is answered with the dashboard as it is now, which may also have been changed elsewhere. */
interface Changed {
  dashboard: DashboardRecord;
}

export interface DashboardCalls {
  /** "main" is the member's main dashboard or, if there is none, our default layout. */
  'GET widgets/dashboardsettings/:name': { params: { name: string }; answer: DashboardRecord };
  'GET widgets/dashboardsettings/all': { answer: DashboardRecord[] };
  /**
   * Arranges the cards of a dashboard: of a card with an id, only its place in the list and its column count. It also
   * renames the dashboard (with `oldName`), creates a new one (with `customizationOptions: null`), and turns our layout
   * into the member's own ("user_Main"). Of the options, those that are left out stay as they are.
   */
  'POST widgets/dashboardsettings': {
    data: Pick<DashboardRecord, 'dashboardName' | 'live'> & {
      widgets: ListedWidget[];
      oldName?: string;
      customizationOptions?: Partial<NonNullable<DashboardRecord['customizationOptions']>> | null;
    };
    answer: DashboardRecord;
  };
  'POST widgets/dashboardsettings/widget': {
    data: { dashboardName: string; type: WidgetType; column?: number; requestId: string };
    answer: { widget: WidgetInsight; available: Record<string, string> } & Changed;
  };
  /** Without `changed`, all settings are replaced; with it, only these. One that is missing in `widget` is removed. */
  'POST widgets/dashboardsettings/widget-data': {
    data: OneWidget & {
      widget: WidgetSettings & { id: string; type: WidgetType };
      changed?: (keyof WidgetSettings)[];
    };
    /** The card's new values. */
    answer: { data: WidgetValues[WidgetType] } & Changed;
  };
  'POST widgets/values': { data: OneWidget; answer: { data: WidgetValues[WidgetType] } };
  'DELETE widgets/dashboardsettings/widget/:name/:id': { params: { name: string; id: string }; answer: Changed };
  'DELETE widgets/dashboardsettings/:name': { params: { name: string }; answer: object };
  'POST widgets/dashboardsettings/reset': { data: { dashboardName: string }; answer: DashboardRecord };
}
