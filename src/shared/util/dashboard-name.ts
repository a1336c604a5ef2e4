/** "  Travel  Plans " is stored as "user_Travel__Plans": every white-space character counts. */
export const storedDashboardName = (name: string): string => `user_${name.trim().replace(/\s/g, '_')}`;

export const shownDashboardName = (stored: string): string => stored.replace(/^(user|default)_/, '').replace(/_/g, ' ');
