/*
 * Maps the module addresses of two details pages to imports that load on demand.
 */
import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/cc-details/cc-details-module': () => import('./cc-details-module'),
  'modules:/Pages/chkg-details/chkg-details-module': () => import('../chkg-details/chkg-details-module'),
} satisfies ModuleTable;
