import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/homepage/homepage-module': () => import('../homepage/homepage-module'),
  'modules:/Pages/search-page/search-page-module': () => import('./search-page-module'),
} satisfies ModuleTable;
