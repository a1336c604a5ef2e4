/*
 * Lists the addresses of the Credit Builder area and the store, each with a title, a kind and a
 * function that imports its page on demand. The rows point to the same ten page modules as the
 * table in modules.ts, so a page that is added, moved or renamed has to be changed in both places.
 */
import type { PageRow } from '../../../shared/page/area';

export const routes: PageRow[] = [
  {
    path: 'credit-builder',
    title: 'Credit Builder',
    kind: 'main',
    load: () => import('./credit-builder-page'),
    shouldRefresh: true,
  },
  {
    path: 'credit-builder/confirm',
    title: 'Enable Credit Builder',
    kind: 'step',
    // ReportingTab comes here with optional `account`, `consent` and `type` values in the query,
    // which aren't part of the path.
    load: () => import('./credit-builder-confirm'),
  },
  {
    path: 'credit-builder/add',
    title: 'Add a Bill',
    kind: 'step',
    load: () => import('./credit-builder-add-page'),
  },
  {
    path: 'credit-builder/details/:id',
    title: 'Bill',
    kind: 'sub',
    // The `:id` segment is a parameter; the three rows that have one are the ones of kind "sub".
    load: () => import('./credit-builder-details-page'),
  },
  {
    path: 'credit-builder/confirm-account',
    title: 'Open a Credit Account',
    kind: 'step',
    load: () => import('./credit-builder-confirm-account'),
  },
  {
    path: 'credit-builder/payment',
    title: 'Make a Payment',
    kind: 'step',
    load: () => import('./credit-builder-payment'),
  },
  {
    path: 'credit-builder/autopay-settings',
    title: 'Autopay',
    kind: 'step',
    load: () => import('./credit-builder-autopay-settings'),
  },
  {
    path: 'credit-builder/credit-account/:id',
    title: 'Statements',
    kind: 'sub',
    load: () => import('./credit-builder-credit-account'),
  },
  {
    path: 'credit-builder/closed-credit-account/:id',
    title: 'Previous Account',
    kind: 'sub',
    load: () => import('./credit-builder-closed-credit-account'),
  },
  { path: 'store', title: 'Store', kind: 'main', load: () => import('../store/store-page') },
];
