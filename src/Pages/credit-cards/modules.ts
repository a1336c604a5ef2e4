/*
 * Maps module keys to dynamic imports, so that each page's code loads only on demand.
 */
import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/credit-cards/credit-cards-module': () => import('./credit-cards-module'),
  'modules:/Pages/credit-cards/chase-freedom': () => import('./chase-freedom'),
} satisfies ModuleTable;
