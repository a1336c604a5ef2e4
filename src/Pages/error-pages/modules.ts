/*
 * Maps the names of the three error page modules to imports, so each is fetched when its function
 * is called.
 */
import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/error-pages/not-found-module': () => import('./not-found-module'),
  'modules:/Pages/error-pages/ip-blocked-module': () => import('./ip-blocked-module'),
  'modules:/Pages/error-pages/blank-module': () => import('./blank-module'),
} satisfies ModuleTable;
