import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/velmora/dashboard/dashboard-page': () => import('./dashboard-page'),
} satisfies ModuleTable;
