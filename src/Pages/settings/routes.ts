import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

const links = 'modules:/Pages/settings/more-links';

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'settings',
    title: 'More',
    kind: 'main',
    menu: false,
    module: 'modules:/Pages/settings/more/settings-more-page',
  },
  { path: 'settings/main', title: 'Settings', kind: 'sub', module: 'modules:/Pages/settings/main/settings-main-page' },
  {
    path: 'settings/private-info',
    title: 'Private Information',
    kind: 'sub',
    module: 'modules:/Pages/settings/private-info/private-info-module',
  },
  {
    path: 'settings/login',
    title: 'Login & Security',
    kind: 'sub',
    module: 'modules:/Pages/settings/login/login-module',
  },
  {
    path: 'settings/security',
    title: 'Login Activity',
    kind: 'sub',
    module: 'modules:/Pages/settings/login/security-module',
  },
  {
    path: 'settings/sign-in-activity',
    title: 'Secure Your Account',
    kind: 'sub',
    module: 'modules:/Pages/settings/login/sign-in-activity-module',
  },
  {
    path: 'settings/notifications',
    title: 'Notifications',
    kind: 'sub',
    module: 'modules:/Pages/settings/notifications',
  },
  { path: 'settings/preferences', title: 'Preferences', kind: 'sub', module: 'modules:/Pages/settings/preferences' },
  {
    path: 'settings/authorized-users',
    title: 'Authorized Users',
    kind: 'sub',
    module: 'modules:/Pages/settings/authorized-users',
  },
  {
    path: 'settings/feedback',
    title: 'Feedback & Support',
    kind: 'sub',
    module: 'modules:/Pages/settings/feedback/feedback-module',
  },
  {
    path: 'settings/legal/:document',
    title: 'Legal',
    kind: 'sub',
    module: 'modules:/Pages/settings/legal-module',
    onePage: true,
  },
  {
    path: 'settings/payout-account',
    title: 'Payout Account',
    kind: 'sub',
    module: 'modules:/Pages/settings/payout-account',
  },
  { path: 'settings/public-info', title: 'Public Info', kind: 'sub', module: 'modules:/Pages/settings/public-info' },
  { path: 'settings/offers', title: 'Offers', kind: 'sub', module: links },
  {
    path: 'settings/professionals',
    title: 'Professionals',
    kind: 'sub',
    module: links,
    export: 'PublicPageModule',
  },
  {
    path: 'settings/insurance',
    title: 'Insurance',
    kind: 'sub',
    module: links,
    export: 'PublicPageModule',
  },
  { path: 'settings/tools', title: 'Tools', kind: 'sub', module: links },
  {
    path: 'settings/invite',
    title: 'Invite My Friends',
    kind: 'sub',
    module: 'modules:/Pages/velmora/referral/referral',
  },
];
