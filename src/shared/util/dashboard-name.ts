/** "  Travel  Plans " is stored as "user_Travel__Plans": every white-space character counts. */
export const storedDashboardName = (name: string): string => `user_${name.trim().replace(/\s/g, '_')}`;

/** The names of our layouts, by their stored names and by those under which they are stored as the first page. */
const ours: Readonly<Record<string, string>> = {
  default_MAIN: 'Main',
  default_INVESTMENTS: 'Investing',
  INVESTMENTS: 'Investing',
  spendinginsights: 'Spending',
  SPENDING: 'Spending',
};

export const shownDashboardName = (stored: string): string =>
  ours[stored] ?? stored.replace(/^(user|default)_/, '').replace(/_/g, ' ');
