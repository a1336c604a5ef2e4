/*
 * Maps module keys to functions that import the budgeting modules when called.
 */
import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/transactions/budgeting-module': () => import('./budgeting-module'),
  'modules:/Pages/transactions/budgeting-settings-module': () => import('./budgeting-settings-module'),
} satisfies ModuleTable;
