import type { Type } from '@angular/core';
import type { WidgetInsight, WidgetType } from '../../../../../contract/dashboard.ts';
// Most dashboards begin with these two, so their code comes with the page's.
import * as balances from './account-balances/account-balances';
import { CreditScoreWidget } from './credit-score/credit-score-widget';
import type { WidgetBase } from './widget-base';

type CardComponent = Type<Omit<WidgetBase, 'data' | 'values'>>;

interface Card {
  /** The usual height of the card. It reserves this space until its data arrives, so that nothing moves then. */
  height: number;
  /** Loads the component. The data that it expects depends on the kind of card. */
  load: () => Promise<CardComponent>;
}

const identity = () => import('./identity-protection/identity-protection-widget');
const investments = () => import('./investments');
const money = () => import('./money');

/** The height and component of each kind of card. Related cards share a chunk. */
const cards = {
  '#CREDIT_SCORE': { height: 378, load: async () => CreditScoreWidget },
  '#CREDIT_OPPORTUNITIES': {
    height: 599,
    load: async () => (await import('./credit-opportunities/credit-opportunities')).CreditOpportunitiesWidget,
  },
  '#CREDIT_ALERTS': { height: 216, load: async () => (await import('./credit-alerts/credit-alerts')).CreditAlerts },
  '#SAVINGS_ALERTS': { height: 216, load: async () => (await import('./savings-alerts/savings-alerts')).SavingsAlert },
  '#QUILL_MARK': { height: 330, load: async () => (await import('./quill-mark/quill-mark')).QuillMark },
  '#RECENT_TRANSACTIONS': {
    height: 428,
    load: async () => (await import('./recent-transactions/recent-transactions')).RecentTransactions,
  },
  '#ACCOUNT_BALANCES': { height: 512, load: async () => balances.AccountBalances },
  '#INVESTMENT_ACCOUNT_BALANCES': { height: 251, load: async () => balances.InvestmentAccountBalances },
  '#INVESTMENT_HOLDINGS': { height: 496, load: async () => (await investments()).PortfolioHoldings },
  '#INVESTMENT_PERFORMANCE': { height: 392, load: async () => (await investments()).PerformanceOverTime },
  '#INVESTMENT_TRANSACTIONS': { height: 360, load: async () => (await investments()).RecentInvestmentTransactions },
  '#CURRENT_DEBT': { height: 494, load: async () => (await money()).CurrentDebt },
  '#CURRENT_NET_WORTH': { height: 249, load: async () => (await money()).CurrentNetWorth },
  '#IDENTITY_ALERTS': {
    height: 216,
    load: async () => (await import('./identity-alerts/identity-alerts')).IdentityAlerts,
  },
  '#TRANSACTION_ALERTS': {
    height: 216,
    load: async () => (await import('./identity-alerts/identity-alerts')).TransactionAlerts,
  },
  '#IDENTITY_PROTECTION': { height: 130, load: async () => (await identity()).IdentityProtectionWidget },
  '#IDENTITY_PROTECTION_SUMMARY': { height: 130, load: async () => (await identity()).IdentityProtectionWidget },
  '#QUILLFIN_NEWS': {
    height: 282,
    load: async () => (await import('./new-features/quillfin-new-features')).QuillfinNewFeatures,
  },
  '#NEWSFEED_USER_NEWS': { height: 470, load: async () => (await import('./newsfeed/widget-newsfeed')).WidgetNewsfeed },
  '#TROPHY_CASE': { height: 216, load: async () => (await import('./trophy-case/trophy-case')).TrophyCase },
  '#LEFT_TO_SPEND': { height: 216, load: async () => (await money()).LefToSpend },
  '#MONTH_BUDGET': { height: 216, load: async () => (await money()).MonthBudget },
  '#SPENDING_TIME': { height: 349, load: async () => (await money()).SpendingOverTime },
  '#INCOME_OVER_TIME': { height: 349, load: async () => (await money()).IncomeOverTime },
  '#NET_WORTH_OVER_TIME': { height: 349, load: async () => (await money()).NetWorthOverTime },
  '#INCOME_AFTER_EXPENSES': { height: 216, load: async () => (await money()).IncomeAfterExpenses },
  '#SPENDING_LATEST': { height: 157, load: async () => (await money()).SpendingLatest },
  '#SPENDING_BREAKDOWN': { height: 442, load: async () => (await money()).SpendingBreakdown },
  '#SPENDING_PRIORITY': { height: 244, load: async () => (await money()).SpendingPriority },
  '#SPENDING_LABEL': { height: 298, load: async () => (await money()).SpendingLabel },
  '#FREQUENT_MERCHANT': { height: 442, load: async () => (await money()).FrequentMerchant },
  '#SPENDING_MERCHANT': { height: 442, load: async () => (await money()).SpendingMerchant },
  '#LARGEST_NICE_TO_HAVE_EXPENSES': { height: 442, load: async () => (await money()).LargestNiceToHaveExpenses },
} satisfies Record<WidgetType, Card>;

/** undefined if the service sends a kind of card that this version of the app doesn't know yet. */
export const cardOf = (type: WidgetType): Card | undefined => cards[type];

/** The first card, and all whose values are sent with the dashboard, are painted together with the page. */
export const comesWithPage = ({ data }: WidgetInsight, place: number): boolean => place === 0 || data !== undefined;

const loaded = new Map<WidgetType, CardComponent>();

/** The component, if its code has already been loaded. */
export const loadedCard = (type: WidgetType): CardComponent | undefined => loaded.get(type);

export async function loadCard(type: WidgetType): Promise<CardComponent | undefined> {
  const component = loaded.get(type) ?? (await cardOf(type)?.load());
  if (component) loaded.set(type, component);
  return component;
}
