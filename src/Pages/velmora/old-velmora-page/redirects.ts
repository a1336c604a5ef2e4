import type { RedirectRow } from '../../../shared/page/area';

/** Addresses of older links, and where their page is now. */
export const redirects: RedirectRow[] = [
  { path: 'alerts', redirectTo: 'dashboard' },
  { path: 'settings/referral', redirectTo: 'settings/invite' },
  { path: 'settings/holiday-budget', redirectTo: 'holiday-budget' },
  { path: 'settings/holidays-savings', redirectTo: 'holiday-budget' },
];
