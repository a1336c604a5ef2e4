/*
 * Maps module names to functions that import them, so that a page's code is requested when its
 * function is called. The satisfies check tests the table against ModuleTable and still keeps the
 * exact names in its type.
 */
import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/transactions/transactions-categories-module': () => import('./transactions-categories-module'),
  'modules:/Pages/transactions/transactions-import-module': () => import('./transactions-import-module'),
  'modules:/Pages/transactions/transactions-labels-module': () => import('./transactions-labels-module'),
  'modules:/Pages/transactions/transactions-merchant-module': () => import('./transactions-merchant-module'),
  'modules:/Pages/transactions/transactions-recurring-module': () => import('./transactions-recurring-module'),
  'modules:/Pages/transactions/transactions-rules-module': () => import('./transactions-rules-module'),
} satisfies ModuleTable;
