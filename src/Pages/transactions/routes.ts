/*
 * Lists the addresses of this area with their titles and page kinds. Each page's code is imported
 * when its load function is called.
 */
import type { PageRow } from '../../shared/page/area';

export const routes: PageRow[] = [
  {
    path: 'transactions',
    title: 'Transactions',
    kind: 'main',
    load: () => import('./transactions-module'),
    shouldRefresh: true,
  },
  {
    path: 'investments',
    title: 'Investment Activity',
    kind: 'sub',
    load: () => import('./investments/investments-module'),
    shouldRefresh: true,
  },
];
