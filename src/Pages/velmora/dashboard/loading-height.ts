import type { WidgetType } from '../../../../contract/dashboard.ts';

const heights: Partial<Record<WidgetType, number>> = {
  '#CREDIT_SCORE': 378,
  '#CREDIT_OPPORTUNITIES': 599,
  '#ACCOUNT_BALANCES': 424,
  '#QUILL_MARK': 330,
  '#RECENT_TRANSACTIONS': 428,
  '#CURRENT_DEBT': 494,
  '#CURRENT_NET_WORTH': 249,
  '#IDENTITY_PROTECTION': 130,
  '#IDENTITY_PROTECTION_SUMMARY': 130,
  '#QUILLFIN_NEWS': 282,
  '#NEWSFEED_USER_NEWS': 470,
  '#SPENDING_TIME': 349,
  '#INCOME_OVER_TIME': 349,
  '#NET_WORTH_OVER_TIME': 349,
  '#SPENDING_LATEST': 157,
  '#SPENDING_BREAKDOWN': 442,
  '#SPENDING_MERCHANT': 442,
  '#FREQUENT_MERCHANT': 442,
  '#LARGEST_NICE_TO_HAVE_EXPENSES': 442,
  '#SPENDING_PRIORITY': 244,
  '#INVESTMENT_HOLDINGS': 496,
  '#INVESTMENT_PERFORMANCE': 392,
  '#INVESTMENT_TRANSACTIONS': 360,
  '#SPENDING_LABEL': 298,
};

/** The usual height of a card. The card reserves this space until its data arrives, so that nothing moves then. */
export const loadingHeight = (type: WidgetType): number => heights[type] ?? 216;
