/*
 * Maps module names to functions that import the page modules, so a module loads only when its
 * function is called. With satisfies, the table is checked against ModuleTable but keeps its exact
 * keys in its type.
 */
import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/identity-monitoring/identity-monitoring-module': () => import('./identity-monitoring-module'),
  'modules:/Pages/identity-monitoring/breaches-module': () => import('./breaches-module'),
  'modules:/Pages/identity-monitoring/dark-web-module': () => import('./dark-web-module'),
  'modules:/Pages/identity-monitoring/passwords-module': () => import('./passwords-module'),
  'modules:/Pages/identity-monitoring/manage-monitoring-alerts-module': () =>
    import('./manage-monitoring-alerts-module'),
} satisfies ModuleTable;
