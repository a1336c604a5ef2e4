/*
 * Lists the pages of the settings area with their paths, titles and loaders. Each loader is a
 * function around a dynamic import, so the code of a page is requested only when its loader is
 * called. What a loader delivers has to offer the page as RoutePageModule; two rows rename another
 * export to fit.
 */
import type { PageRow } from '../../shared/page/area';

/**
 * Shared by four rows. Repeated imports of a module give the same instance, so it is loaded and
 * evaluated once.
 */
const links = () => import('./more-links/more-links');

export const routes: PageRow[] = [
  {
    path: 'settings',
    title: 'More',
    kind: 'main',
    menu: false,
    load: () => import('./more/settings-more-page'),
  },
  { path: 'settings/main', title: 'Settings', kind: 'sub', load: () => import('./main/settings-main-page') },
  {
    path: 'settings/private-info',
    title: 'Private Information',
    kind: 'sub',
    load: () => import('./private-info/private-info-module'),
  },
  {
    path: 'settings/login',
    title: 'Login & Security',
    kind: 'sub',
    load: () => import('./login/login-module'),
  },
  {
    path: 'settings/security',
    title: 'Login Activity',
    kind: 'sub',
    load: () => import('./login/security-module'),
  },
  {
    path: 'settings/sign-in-activity',
    title: 'Secure Your Account',
    kind: 'sub',
    load: () => import('./login/sign-in-activity-module'),
  },
  {
    path: 'settings/notifications',
    title: 'Notifications',
    kind: 'sub',
    load: () => import('./notifications/notifications'),
  },
  { path: 'settings/preferences', title: 'Preferences', kind: 'sub', load: () => import('./preferences/preferences') },
  {
    path: 'settings/authorized-users',
    title: 'Authorized Users',
    kind: 'sub',
    load: () => import('./authorized-users/authorized-users'),
  },
  {
    path: 'settings/feedback',
    title: 'Feedback & Support',
    kind: 'sub',
    load: () => import('./feedback/feedback-module'),
  },
  {
    path: 'settings/legal/:document',
    title: 'Legal',
    kind: 'sub',
    // One module serves all legal documents; the last part of the path says which one.
    load: () => import('./legal/legal-module'),
    onePage: true,
  },
  {
    path: 'settings/payout-account',
    title: 'Payout Account',
    kind: 'sub',
    load: () => import('./payout-account'),
  },
  { path: 'settings/public-info', title: 'Public Info', kind: 'sub', load: () => import('./public-info/public-info') },
  { path: 'settings/offers', title: 'Offers', kind: 'sub', load: links },
  {
    path: 'settings/professionals',
    title: 'Professionals',
    kind: 'sub',
    // The module with the links has two pages. Offers and Tools use its RoutePageModule directly,
    // while this row passes on PublicPageModule under the expected name.
    load: async () => ({ RoutePageModule: (await links()).PublicPageModule }),
  },
  {
    path: 'settings/insurance',
    title: 'Insurance',
    kind: 'sub',
    // The same page as for Professionals, so only the path and title tell the two rows apart.
    load: async () => ({ RoutePageModule: (await links()).PublicPageModule }),
  },
  { path: 'settings/tools', title: 'Tools', kind: 'sub', load: links },
  {
    path: 'settings/invite',
    title: 'Invite My Friends',
    kind: 'sub',
    // This page lives outside the settings folder, although its path belongs to the settings.
    load: () => import('../velmora/referral/referral'),
  },
];
