import type { PageRow } from '../../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'reports', title: 'Reports', kind: 'main', module: 'modules:/Pages/velmora/reports/reports-page' },
  { path: 'reports/:slug', title: 'Report', kind: 'sub', module: 'modules:/Pages/velmora/reports/report-details-page' },
  {
    path: 'spend-trimmer',
    title: 'Spending Trimmer',
    kind: 'main',
    module: 'modules:/Pages/velmora/spending-trimmer/spending-trimmer-page',
  },
];
