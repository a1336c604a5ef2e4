/*
 * Maps the key of the page's module to its dynamic import.
 */
import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/velmora/debt-payoff-plan/debt-payoff-plan-module': () => import('./debt-payoff-plan-module'),
} satisfies ModuleTable;
