/*
 * Lists the pages of this area with their path, title and kind. Each row imports its module inside
 * a function, so the code of a page is requested only when load is called. A part of a path that
 * starts with a colon is a parameter.
 */
import type { PageRow } from '../../../shared/page/area';

export const routes: PageRow[] = [
  {
    path: 'transactions/recurring',
    title: 'Recurring Transactions',
    kind: 'sub',
    load: () => import('./transactions-recurring-module'),
    shouldRefresh: true,
  },
  {
    path: 'transactions/categories',
    title: 'Categories',
    kind: 'sub',
    load: () => import('./transactions-categories-module'),
  },
  {
    path: 'transactions/import',
    title: 'Import Transactions',
    kind: 'step',
    load: () => import('./transactions-import-module'),
  },
  {
    path: 'transactions/merchants/:name',
    title: 'Merchant',
    kind: 'sub',
    menu: false,
    load: () => import('./transactions-merchant-module'),
  },
  {
    path: 'transactions/lender/:id',
    title: 'Lender',
    kind: 'sub',
    menu: false,
    // The same module as for a merchant, reached with an id instead of a name, so it has to cope
    // with either parameter.
    load: () => import('./transactions-merchant-module'),
  },
  {
    path: 'transactions/rules',
    title: 'Rules',
    kind: 'sub',
    load: () => import('./transactions-rules-module'),
  },
  {
    path: 'transactions/labels',
    title: 'Labels',
    kind: 'sub',
    load: () => import('./transactions-labels-module'),
  },
];
