/*
 * Declares the routes of the net worth page and the portfolio. `load` imports a page when it is
 * called, not when this table is read.
 */
import type { PageRow } from '../../../shared/page/area';

export const routes: PageRow[] = [
  {
    path: 'net-worth',
    title: 'Net Worth',
    kind: 'main',
    load: () => import('./net-worth-page'),
    shouldRefresh: true,
  },
  {
    path: 'portfolio',
    title: 'Portfolio',
    kind: 'main',
    load: () => import('../../transactions/portfolio/portfolio-module'),
    shouldRefresh: true,
  },
];
