import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'transactions',
    title: 'Transactions',
    module: 'modules:/Pages/transactions/transactions-module',
    shouldRefresh: true,
  },
  {
    path: 'investments',
    title: 'Investment Activity',
    module: 'modules:/Pages/transactions/investments-module',
    shouldRefresh: true,
  },
];
