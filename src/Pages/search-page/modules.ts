/*
 * Maps module names to import functions, so that a module is loaded only when its function is
 * called.
 */
import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/homepage/homepage-module': () => import('../homepage/homepage-module'),
  'modules:/Pages/homepage/homepage-sections': () => import('../homepage/homepage-sections'),
  'modules:/Pages/search-page/search-page-module': () => import('./search-page-module'),
} satisfies ModuleTable;
