/*
 * Maps module names to functions that import the pages for the report, the analysis and the
 * timeline when called.
 */
import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/velmora/credit-report/credit-report-main-module': () => import('./credit-report-main-module'),
  'modules:/Pages/velmora/credit-analysis/credit-analysis-page': () =>
    import('../credit-analysis/credit-analysis-page'),
  'modules:/Pages/velmora/timeline/timeline-page': () => import('../timeline/timeline-page'),
} satisfies ModuleTable;
