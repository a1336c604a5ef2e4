import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'settings', title: 'More', module: 'modules:/Pages/settings/more/settings-more-page' },
  { path: 'settings/main', title: 'Settings', module: 'modules:/Pages/settings/main/settings-main-page' },
  {
    path: 'settings/private-info',
    title: 'Private Information',
    module: 'modules:/Pages/settings/private-info/private-info-module',
  },
  { path: 'settings/login', title: 'Login & Security', module: 'modules:/Pages/settings/login/login-module' },
  { path: 'settings/security', title: 'Login Activity', module: 'modules:/Pages/settings/login/security-module' },
  {
    path: 'settings/sign-in-activity',
    title: 'Secure Your Account',
    module: 'modules:/Pages/settings/login/sign-in-activity-module',
  },
  { path: 'settings/notifications', title: 'Notifications', module: 'modules:/Pages/settings/notifications' },
  { path: 'settings/preferences', title: 'Preferences', module: 'modules:/Pages/settings/preferences' },
  { path: 'settings/authorized-users', title: 'Authorized Users', module: 'modules:/Pages/settings/authorized-users' },
  {
    path: 'settings/feedback',
    title: 'Feedback & Support',
    module: 'modules:/Pages/settings/feedback/feedback-module',
  },
  { path: 'settings/legal/:document', title: 'Legal', module: 'modules:/Pages/settings/legal-module', onePage: true },
  { path: 'settings/payout-account', title: 'Payout Account', module: 'modules:/Pages/settings/payout-account' },
  { path: 'settings/public-info', title: 'Public Info', module: 'modules:/Pages/settings/public-info' },
  { path: 'settings/offers', title: 'Offers', module: 'modules:/Pages/settings/more-links' },
  {
    path: 'settings/professionals',
    title: 'Professionals',
    module: 'modules:/Pages/settings/more-links',
    export: 'PublicPageModule',
  },
  {
    path: 'settings/insurance',
    title: 'Insurance',
    module: 'modules:/Pages/settings/more-links',
    export: 'PublicPageModule',
  },
  { path: 'settings/tools', title: 'Tools', module: 'modules:/Pages/settings/more-links' },
  { path: 'settings/invite', title: 'Invite My Friends', module: 'modules:/Pages/velmora/referral/referral' },
];
