import type { PageRow, RedirectRow } from '../../../shared/page/area';
import { DashboardFetch } from './widgets/dashboard-fetch';

const load = () => {
  // Most dashboards start with these two cards. The second one's code follows the page's, so that it doesn't hold up
  // the first card. If one of them can't be loaded, the error appears when the card is rendered.
  import('./widgets/credit-score/credit-score-widget').catch(() => undefined);
  const page = import('./dashboard-page');
  page.then(() => import('./widgets/account-balances/account-balances')).catch(() => undefined);
  return page;
};

export const routes: PageRow[] = [
  {
    path: 'dashboard',
    title: 'Dashboard',
    kind: 'main',
    load,
    shouldRefresh: true,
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
