/*
 * Maps module keys to functions that import the pages on demand; "satisfies" checks the table but
 * keeps its exact keys.
 */
import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/velmora/accounts-page/accounts-info-page': () => import('./accounts-info-page'),
  'modules:/Pages/velmora/accounts-page/tradeline-match': () => import('./tradeline-match'),
  'modules:/Pages/velmora/accounts-page/tradelines': () => import('./tradelines/tradeline-pages'),
} satisfies ModuleTable;
