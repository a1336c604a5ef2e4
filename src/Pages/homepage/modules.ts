/*
 * Lists the lazy import of app-login under the name that DataGuard passes to importModule.
 */
import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/homepage/app-login': () => import('./app-login'),
} satisfies ModuleTable;
