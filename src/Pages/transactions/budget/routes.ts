import type { PageRow } from '../../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'budget',
    title: 'Budget',
    kind: 'main',
    module: 'modules:/Pages/transactions/budgeting-module',
    shouldRefresh: true,
  },
  {
    path: 'budget/settings',
    title: 'Budget Settings',
    kind: 'sub',
    module: 'modules:/Pages/transactions/budgeting-settings-module',
  },
];
