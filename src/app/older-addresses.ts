import type { RedirectRow } from '../shared/page/area';

/** Addresses in old mails, in the service's texts and in people's memory, with the pages that they mean today. */
export const olderAddresses: RedirectRow[] = [
  { path: 'alerts', redirectTo: 'dashboard' },
  { path: 'quill-mark', redirectTo: 'quillmark' },
  { path: 'no-report', redirectTo: 'credit-report' },
  { path: 'future-card-plans', redirectTo: 'marketplace/cards-for-me' },
  { path: 'future-loan-plans', redirectTo: 'marketplace/loans-for-me' },
  { path: 'future-car-plans', redirectTo: 'marketplace/cars-for-me' },
  { path: 'future-home-plans', redirectTo: 'mortgage-rates' },
  { path: 'cc-details/:id', redirectTo: 'd/:id' },
  { path: 'credit-card-calculator', redirectTo: 'credit-card-payoff-calculator' },
  { path: 'car-payment-calculator', redirectTo: 'car-loan-calculator' },
  { path: 'settings/activity', redirectTo: 'settings/security' },
  { path: 'settings/referral', redirectTo: 'settings/invite' },
  { path: 'settings/holiday-budget', redirectTo: 'holiday-budget' },
  { path: 'settings/holidays-savings', redirectTo: 'holiday-budget' },
  { path: 'feedback', redirectTo: 'settings/feedback' },
  { path: 'settings/legal', redirectTo: 'settings/legal/terms' },
  { path: 'terms', redirectTo: 'settings/legal/terms' },
  { path: 'terms/privacy', redirectTo: 'settings/legal/privacy' },
  { path: 'terms/privacy/ccpa', redirectTo: 'settings/legal/ccpa' },
  { path: 'terms/cookie-policy', redirectTo: 'settings/legal/cookie-policy' },
  { path: 'community/guidelines', redirectTo: 'settings/legal/guidelines' },
  { path: 'accessibility', redirectTo: 'settings/legal/accessibility' },
  { path: 'pi-request', redirectTo: 'settings/private-info' },
];
