/*
 * Maps a module key to a lazy import of the page.
 */
import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/stock/stock-page': () => import('./stock-page'),
} satisfies ModuleTable;
