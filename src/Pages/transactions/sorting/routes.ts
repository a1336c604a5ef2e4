import type { PageRow } from '../../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'transactions/recurring',
    title: 'Recurring Transactions',
    kind: 'sub',
    module: 'modules:/Pages/transactions/transactions-recurring-module',
    shouldRefresh: true,
  },
  {
    path: 'transactions/categories',
    title: 'Categories',
    kind: 'sub',
    module: 'modules:/Pages/transactions/transactions-categories-module',
  },
  {
    path: 'transactions/import',
    title: 'Import Transactions',
    kind: 'step',
    module: 'modules:/Pages/transactions/transactions-import-module',
  },
  {
    path: 'transactions/merchants/:name',
    title: 'Merchant',
    kind: 'sub',
    menu: false,
    module: 'modules:/Pages/transactions/transactions-merchant-module',
  },
  {
    path: 'transactions/lender/:id',
    title: 'Lender',
    kind: 'sub',
    menu: false,
    module: 'modules:/Pages/transactions/transactions-merchant-module',
  },
  {
    path: 'transactions/rules',
    title: 'Rules',
    kind: 'sub',
    module: 'modules:/Pages/transactions/transactions-rules-module',
  },
  {
    path: 'transactions/labels',
    title: 'Labels',
    kind: 'sub',
    module: 'modules:/Pages/transactions/transactions-labels-module',
  },
];
