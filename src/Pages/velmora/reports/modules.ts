/*
 * Maps module names to dynamic imports, so pages load on demand. `satisfies` checks the table but
 * keeps its exact keys.
 */
import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/velmora/reports/reports-page': () => import('./reports-page'),
  'modules:/Pages/velmora/reports/report-details-page': () => import('./report-details-page'),
  'modules:/Pages/velmora/spending-trimmer/spending-trimmer-page': () =>
    import('../spending-trimmer/spending-trimmer-page'),
} satisfies ModuleTable;
