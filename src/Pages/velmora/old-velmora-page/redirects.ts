import type { RedirectRow } from '../../../shared/page/area';

/** Redirects from older addresses to the current pages. */
export const redirects: RedirectRow[] = [
  { path: 'alerts', redirectTo: 'dashboard' },
  { path: 'settings/referral', redirectTo: 'settings/invite' },
  { path: 'settings/holiday-budget', redirectTo: 'holiday-budget' },
  { path: 'settings/holidays-savings', redirectTo: 'holiday-budget' },
];
