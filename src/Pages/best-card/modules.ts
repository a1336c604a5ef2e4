/*
 * Maps the page module's key to a lazy import.
 */
import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/best-card/best-card-web-module': () => import('./best-card-web-module'),
} satisfies ModuleTable;
