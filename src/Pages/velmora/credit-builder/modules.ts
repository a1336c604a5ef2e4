import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/velmora/credit-builder/credit-builder-page': () => import('./credit-builder-page'),
  'modules:/Pages/velmora/credit-builder/credit-builder-confirm': () => import('./credit-builder-confirm'),
  'modules:/Pages/velmora/credit-builder/credit-builder-add-page': () => import('./credit-builder-add-page'),
  'modules:/Pages/velmora/credit-builder/credit-builder-details-page': () => import('./credit-builder-details-page'),
} satisfies ModuleTable;
