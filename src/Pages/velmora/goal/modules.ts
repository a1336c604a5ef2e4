/*
 * Maps the keys of the list of goals and of the single goal to their dynamic imports.
 */
import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/velmora/goal/goals-module': () => import('./goals-module'),
  'modules:/Pages/velmora/goal/goal-details-module': () => import('./goal-details-module'),
} satisfies ModuleTable;
