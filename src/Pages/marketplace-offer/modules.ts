import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/marketplace-offer/marketplace-module': () => import('./marketplace-module'),
} satisfies ModuleTable;
