const badges: Record<string, string> = {
  excellent: 'Excellent Approval Odds',
  outstanding: 'Outstanding Approval Odds',
  'pre-approved': 'Congrats! You’re Pre Approved',
  'pre-selected': 'Congrats! You’re Pre Selected',
};

/** The badge for these odds of approval; null if they aren't good enough. */
export const approvalBadge = (odds: string): string | null => badges[odds.toLowerCase()] ?? null;
