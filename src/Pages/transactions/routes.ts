import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'transactions',
    title: 'Transactions',
    kind: 'main',
    module: 'modules:/Pages/transactions/transactions-module',
    shouldRefresh: true,
  },
  {
    path: 'investments',
    title: 'Investment Activity',
    kind: 'sub',
    module: 'modules:/Pages/transactions/investments-module',
    shouldRefresh: true,
  },
];
