import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/transactions/transactions-categories-module': () => import('./transactions-categories-module'),
  'modules:/Pages/transactions/transactions-labels-module': () => import('./transactions-labels-module'),
  'modules:/Pages/transactions/transactions-recurring-module': () => import('./transactions-recurring-module'),
} satisfies ModuleTable;
