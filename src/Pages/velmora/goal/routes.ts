/*
 * Registers the list of goals and the page of a single goal, whose guard reads `:id` from the
 * address.
 */
import type { PageRow } from '../../../shared/page/area';

export const routes: PageRow[] = [
  {
    path: 'goals',
    title: 'Goals',
    kind: 'main',
    load: () => import('./goals-module'),
    shouldRefresh: true,
  },
  {
    path: 'goals/:id',
    title: 'Goal',
    kind: 'sub',
    load: () => import('./goal-details-module'),
    shouldRefresh: true,
  },
];
