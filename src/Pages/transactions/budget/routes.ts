/*
 * Lists the budget page and its settings page, whose modules are imported when load is called.
 */
import type { PageRow } from '../../../shared/page/area';

export const routes: PageRow[] = [
  {
    path: 'budget',
    title: 'Budget',
    kind: 'main',
    load: () => import('./budgeting-module'),
    shouldRefresh: true,
  },
  {
    path: 'budget/settings',
    title: 'Budget Settings',
    kind: 'sub',
    load: () => import('./budgeting-settings-module'),
  },
];
