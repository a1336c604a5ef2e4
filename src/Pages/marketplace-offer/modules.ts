/*
 * Maps module keys to dynamic imports, so code loads when its function is called; `satisfies`
 * checks the table without widening its keys.
 */
import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/marketplace-offer/marketplace-module': () => import('./marketplace-module'),
  'modules:/Pages/marketplace-offer/personal-loans-module': () => import('./personal-loans-module'),
  'modules:/Pages/marketplace-offer/car-loans-module': () => import('./car-loans-module'),
  'modules:/Pages/marketplace-offer/insurance-module': () => import('./insurance-module'),
  'modules:/Pages/marketplace-offer/professionals-module': () => import('./professionals-module'),
} satisfies ModuleTable;
