import type { PageRow } from '../../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'goals',
    title: 'Goals',
    kind: 'main',
    module: 'modules:/Pages/velmora/goal/goals-module',
    shouldRefresh: true,
  },
  {
    path: 'goals/:id',
    title: 'Goal',
    kind: 'sub',
    module: 'modules:/Pages/velmora/goal/goal-details-module',
    shouldRefresh: true,
  },
];
