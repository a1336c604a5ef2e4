import type { PageRow } from '../../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'transactions/recurring',
    title: 'Recurring Transactions',
    module: 'modules:/Pages/transactions/transactions-recurring-module',
    shouldRefresh: true,
  },
  {
    path: 'transactions/categories',
    title: 'Categories',
    module: 'modules:/Pages/transactions/transactions-categories-module',
  },
  {
    path: 'transactions/import',
    title: 'Import Transactions',
    module: 'modules:/Pages/transactions/transactions-import-module',
  },
  {
    path: 'transactions/merchants/:name',
    title: 'Merchant',
    module: 'modules:/Pages/transactions/transactions-merchant-module',
  },
  {
    path: 'transactions/lender/:id',
    title: 'Lender',
    module: 'modules:/Pages/transactions/transactions-merchant-module',
  },
  { path: 'transactions/rules', title: 'Rules', module: 'modules:/Pages/transactions/transactions-rules-module' },
  {
    path: 'transactions/labels',
    title: 'Labels',
    module: 'modules:/Pages/transactions/transactions-labels-module',
  },
];
