/*
 * Lists the addresses of the identity protection pages with their titles and the functions that
 * load their modules on demand. The paths have no leading slash, while the addresses passed to
 * navigateTo do.
 */
import type { PageRow } from '../../shared/page/area';

export const routes: PageRow[] = [
  {
    path: 'identity-protection',
    title: 'Identity Protection',
    kind: 'main',
    load: () => import('./identity-monitoring-module'),
    shouldRefresh: true,
  },
  {
    path: 'identity-protection/alerts',
    title: 'Identity Alerts',
    kind: 'sub',
    load: () => import('./breaches-module'),
    shouldRefresh: true,
  },
  {
    path: 'identity-protection/dark-web',
    title: 'Dark Web Monitoring',
    kind: 'sub',
    load: () => import('./dark-web-module'),
  },
  {
    path: 'identity-protection/passwords',
    title: 'Monitored Passwords',
    kind: 'sub',
    load: () => import('./passwords-module'),
  },
  {
    path: 'identity-protection/manage-alerts',
    title: 'Transaction Alerts',
    kind: 'sub',
    // The guard in this module can still redirect to the main page when no account is monitored.
    load: () => import('./manage-monitoring-alerts-module'),
  },
];
