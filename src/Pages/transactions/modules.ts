/*
 * Maps module keys to import functions, so a page's code is requested when its function is called.
 */
import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/transactions/transactions-module': () => import('./transactions-module'),
  'modules:/Pages/transactions/investments-module': () => import('./investments/investments-module'),
} satisfies ModuleTable;
