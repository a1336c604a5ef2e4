/*
 * Routes invest/s/:id to the lazily loaded page, whose guard reads id.
 */
import type { PageRow } from '../../shared/page/area';

export const routes: PageRow[] = [
  { path: 'invest/s/:id', title: 'Stock', kind: 'sub', load: () => import('./stock-page'), shouldRefresh: true },
];
