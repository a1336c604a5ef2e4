import type { PageRow, RedirectRow } from '../../../shared/page/area';
import type { modules } from './modules';
import { DashboardFetch } from './widgets/dashboard-fetch';

const module = 'modules:/Pages/velmora/dashboard/dashboard-page';

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'dashboard',
    title: 'Dashboard',
    kind: 'main',
    module,
    shouldRefresh: true,
    ahead: () => DashboardFetch('main'),
  },
  {
    path: 'dashboard/investing',
    title: 'Investing',
    kind: 'main',
    module: 'modules:/Pages/velmora/investment/investment-dashboard-page',
    shouldRefresh: true,
  },
  {
    path: 'spending',
    title: 'Spending',
    kind: 'main',
    module: 'modules:/Pages/velmora/spending/spending-page',
    shouldRefresh: true,
  },
  { path: 'dashboard/:name', title: 'Dashboard', kind: 'main', module, shouldRefresh: true },
];

export const redirects: RedirectRow[] = [{ path: 'investing', redirectTo: 'dashboard/investing' }];
