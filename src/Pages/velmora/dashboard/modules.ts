import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/velmora/dashboard/dashboard-page': () => import('./dashboard-page'),
  'modules:/Pages/velmora/investment/investment-dashboard-page': () =>
    import('../investment/investment-dashboard-page'),
  'modules:/Pages/velmora/spending/spending-page': () => import('../spending/spending-page'),
} satisfies ModuleTable;
