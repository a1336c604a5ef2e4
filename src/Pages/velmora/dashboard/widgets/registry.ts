import type { Type } from '@angular/core';
import type { WidgetType } from '../../../../../contract/dashboard.ts';
import type { WidgetBase } from './widget-base';

type Loader = () => Promise<Type<WidgetBase>>;

const balances = () => import('./account-balances/account-balances');
const identity = () => import('./identity-protection/identity-protection-widget');
const investments = () => import('./investments');
const money = () => import('./money');

/** The component for each kind of card. Related cards share a chunk. */
export const registry = {
  '#CREDIT_SCORE': async () => (await import('./credit-score/credit-score-widget')).CreditScoreWidget,
  '#CREDIT_OPPORTUNITIES': async () =>
    (await import('./credit-opportunities/credit-opportunities')).CreditOpportunitiesWidget,
  '#CREDIT_ALERTS': async () => (await import('./credit-alerts/credit-alerts')).CreditAlerts,
  '#SAVINGS_ALERTS': async () => (await import('./savings-alerts/savings-alerts')).SavingsAlert,
  '#QUILL_MARK': async () => (await import('./quill-mark/quill-mark')).QuillMark,
  '#RECENT_TRANSACTIONS': async () => (await import('./recent-transactions/recent-transactions')).RecentTransactions,
  '#ACCOUNT_BALANCES': async () => (await balances()).AccountBalances,
  '#INVESTMENT_ACCOUNT_BALANCES': async () => (await balances()).InvestmentAccountBalances,
  '#INVESTMENT_HOLDINGS': async () => (await investments()).PortfolioHoldings,
  '#INVESTMENT_PERFORMANCE': async () => (await investments()).PerformanceOverTime,
  '#INVESTMENT_TRANSACTIONS': async () => (await investments()).RecentInvestmentTransactions,
  '#CURRENT_DEBT': async () => (await money()).CurrentDebt,
  '#CURRENT_NET_WORTH': async () => (await money()).CurrentNetWorth,
  '#IDENTITY_ALERTS': async () => (await import('./identity-alerts/identity-alerts')).IdentityAlerts,
  '#TRANSACTION_ALERTS': async () => (await import('./identity-alerts/identity-alerts')).TransactionAlerts,
  '#IDENTITY_PROTECTION': async () => (await identity()).IdentityProtectionWidget,
  '#IDENTITY_PROTECTION_SUMMARY': async () => (await identity()).IdentityProtectionWidget,
  '#QUILLFIN_NEWS': async () => (await import('./new-features/quillfin-new-features')).QuillfinNewFeatures,
  '#NEWSFEED_USER_NEWS': async () => (await import('./newsfeed/widget-newsfeed')).WidgetNewsfeed,
  '#TROPHY_CASE': async () => (await import('./trophy-case/trophy-case')).TrophyCase,
  '#LEFT_TO_SPEND': async () => (await money()).LefToSpend,
  '#MONTH_BUDGET': async () => (await money()).MonthBudget,
  '#SPENDING_TIME': async () => (await money()).SpendingOverTime,
  '#INCOME_OVER_TIME': async () => (await money()).IncomeOverTime,
  '#NET_WORTH_OVER_TIME': async () => (await money()).NetWorthOverTime,
  '#INCOME_AFTER_EXPENSES': async () => (await money()).IncomeAfterExpenses,
  '#SPENDING_LATEST': async () => (await money()).SpendingLatest,
  '#SPENDING_BREAKDOWN': async () => (await money()).SpendingBreakdown,
  '#SPENDING_PRIORITY': async () => (await money()).SpendingPriority,
  '#SPENDING_LABEL': async () => (await money()).SpendingLabel,
  '#FREQUENT_MERCHANT': async () => (await money()).FrequentMerchant,
  '#SPENDING_MERCHANT': async () => (await money()).SpendingMerchant,
  '#LARGEST_NICE_TO_HAVE_EXPENSES': async () => (await money()).LargestNiceToHaveExpenses,
} as Partial<Record<WidgetType, Loader>>;
