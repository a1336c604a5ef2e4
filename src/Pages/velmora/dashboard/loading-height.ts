import type { WidgetType } from '../../../../contract/dashboard.ts';

const heights: Partial<Record<WidgetType, number>> = {
  '#CREDIT_SCORE': 378,
  '#CREDIT_OPPORTUNITIES': 604,
  '#ACCOUNT_BALANCES': 424,
  '#QUILL_MARK': 330,
  '#RECENT_TRANSACTIONS': 420,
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
  '#SPENDING_BREAKDOWN': 406,
  '#SPENDING_MERCHANT': 406,
  '#FREQUENT_MERCHANT': 406,
  '#LARGEST_NICE_TO_HAVE_EXPENSES': 406,
  '#SPENDING_LABEL': 298,
};

/** How high a card usually is: until it has its data it takes that much room, so that nothing moves when it comes. */
export const loadingHeight = (type: WidgetType): number => heights[type] ?? 216;
