/*
 * Maps keys to functions that import the page modules of the settings. The imports sit inside
 * functions, so a module isn't loaded before its function is called, and opening one page doesn't
 * load the others.
 */
import type { ModuleTable } from '../../shared/page/area';

/**
 * The keys are plain strings and needn't match the import paths: the key of `legal-module` has no
 * `legal` folder, and the referral page lies outside the settings. `satisfies` checks the table
 * but keeps its exact keys in the type.
 */
export const modules = {
  'modules:/Pages/settings/login/login-module': () => import('./login/login-module'),
  'modules:/Pages/settings/login/security-module': () => import('./login/security-module'),
  'modules:/Pages/settings/login/sign-in-activity-module': () => import('./login/sign-in-activity-module'),
  'modules:/Pages/settings/main/settings-main-page': () => import('./main/settings-main-page'),
  'modules:/Pages/settings/private-info/private-info-module': () => import('./private-info/private-info-module'),
  'modules:/Pages/settings/more/settings-more-page': () => import('./more/settings-more-page'),
  'modules:/Pages/settings/notifications': () => import('./notifications/notifications'),
  'modules:/Pages/settings/public-info': () => import('./public-info/public-info'),
  'modules:/Pages/settings/more-links': () => import('./more-links/more-links'),
  'modules:/Pages/settings/preferences': () => import('./preferences/preferences'),
  'modules:/Pages/settings/authorized-users': () => import('./authorized-users/authorized-users'),
  'modules:/Pages/settings/feedback/feedback-module': () => import('./feedback/feedback-module'),
  'modules:/Pages/settings/legal-module': () => import('./legal/legal-module'),
  'modules:/Pages/settings/payout-account': () => import('./payout-account'),
  'modules:/Pages/velmora/referral/referral': () => import('../velmora/referral/referral'),
} satisfies ModuleTable;
