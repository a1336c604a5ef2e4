import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/velmora/reports/reports-page': () => import('./reports-page'),
  'modules:/Pages/velmora/reports/report-details-page': () => import('./report-details-page'),
} satisfies ModuleTable;
