import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/products/savings-module': () => import('./savings-module'),
  'modules:/Pages/products/checking-accounts-module': () => import('./checking-accounts-module'),
} satisfies ModuleTable;
