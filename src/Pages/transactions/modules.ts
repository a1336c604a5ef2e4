import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/transactions/transactions-module': () => import('./transactions-module'),
} satisfies ModuleTable;
