/*
 * Maps a key for each product module to a function that imports it, so a module is loaded only on
 * demand.
 */
import type { ModuleTable } from '../../shared/page/area';

/**
 * `satisfies` checks the table's shape but keeps the exact keys in its type.
 */
export const modules = {
  'modules:/Pages/products/savings-module': () => import('./savings-module'),
  'modules:/Pages/products/checking-accounts-module': () => import('./checking-accounts-module'),
  'modules:/Pages/products/mortgage-rates-module': () => import('./mortgage-rates-module'),
  'modules:/Pages/products/personal-loans-module': () => import('./personal-loans-module'),
  'modules:/Pages/products/car-loans-module': () => import('./car-loans-module'),
  'modules:/Pages/products/home-equity-loan-module': () => import('./home-equity-loan-module'),
} satisfies ModuleTable;
