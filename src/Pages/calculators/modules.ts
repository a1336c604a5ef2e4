/*
 * Maps module names to functions that import them, so a page's code loads on demand.
 */
import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/calculators/calculators-module': () => import('./calculators-module'),
  'modules:/Pages/calculators/calculators-index-module': () => import('./calculators-index-module'),
} satisfies ModuleTable;
