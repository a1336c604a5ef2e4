/*
 * Connects the addresses of the dashboards to pages whose code is imported on demand, and adds a
 * redirect from the short address 'investing'.
 */
import type { PageRow, RedirectRow } from '../../../shared/page/area';
import { DashboardFetch } from './widgets/dashboard-fetch';

const load = () => import('./dashboard-page');

/**
 * 'dashboard/investing' also fits the pattern 'dashboard/:name', so it has to stay above that row
 * wherever the first match wins.
 */
export const routes: PageRow[] = [
  {
    path: 'dashboard',
    title: 'Dashboard',
    kind: 'main',
    load,
    shouldRefresh: true,
    // Only this row names its dashboard in advance; under ':name' it depends on the address.
    ahead: () => DashboardFetch('main'),
  },
  {
    path: 'dashboard/investing',
    title: 'Investing',
    kind: 'main',
    load: () => import('../investment/investment-dashboard-page'),
    shouldRefresh: true,
  },
  {
    path: 'spending',
    title: 'Spending',
    kind: 'main',
    load: () => import('../spending/spending-page'),
    shouldRefresh: true,
  },
  { path: 'dashboard/:name', title: 'Dashboard', kind: 'main', load, shouldRefresh: true },
];

export const redirects: RedirectRow[] = [{ path: 'investing', redirectTo: 'dashboard/investing' }];
