import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/velmora/credit-report/credit-report-main-module': () => import('./credit-report-main-module'),
} satisfies ModuleTable;
