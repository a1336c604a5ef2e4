import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/transactions/budgeting-module': () => import('./budgeting-module'),
} satisfies ModuleTable;
