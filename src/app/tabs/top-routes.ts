/** The pages that have a tab in the top bar, in this order. */
export const topRoutes: readonly string[] = [
  'dashboard',
  'spending',
  'budget',
  'transactions',
  'credit-analysis',
  'timeline',
  'credit-report',
  'credit-analysis?jump_to=simulator',
  'debt-payoff-plan',
  'net-worth',
  'quillmark',
];
