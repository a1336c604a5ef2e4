import type { PageRow } from '../../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'net-worth',
    title: 'Net Worth',
    kind: 'main',
    module: 'modules:/Pages/velmora/net-worth/net-worth-page',
    shouldRefresh: true,
  },
  {
    path: 'portfolio',
    title: 'Portfolio',
    kind: 'main',
    module: 'modules:/Pages/transactions/portfolio-module',
    shouldRefresh: true,
  },
];
