/*
 * Maps module names to lazy imports; satisfies checks the table yet keeps its exact keys in the
 * type.
 */
import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/cheap-car-insurance/cheap-car-insurance-module': () => import('./cheap-car-insurance-module'),
  'modules:/Pages/results/ci-results-web-module': () => import('../results/ci-results-web-module'),
} satisfies ModuleTable;
