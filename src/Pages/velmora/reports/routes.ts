/*
 * Lists the paths for reports and the spending trimmer; the code of each page is fetched through a
 * dynamic import when its load function is called.
 */
import type { PageRow } from '../../../shared/page/area';

export const routes: PageRow[] = [
  { path: 'reports', title: 'Reports', kind: 'main', load: () => import('./reports-page') },
  { path: 'reports/:slug', title: 'Report', kind: 'sub', load: () => import('./report-details-page') },
  {
    path: 'spend-trimmer',
    title: 'Spending Trimmer',
    kind: 'main',
    load: () => import('../spending-trimmer/spending-trimmer-page'),
  },
];
