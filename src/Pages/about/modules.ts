/*
 * Maps the about page's module path to its lazy import.
 */
import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/about/about-module': () => import('./about-module'),
} satisfies ModuleTable;
