/*
 * Declares a module table and one route, whose `module` the compiler checks against the keys of
 * that table.
 */
import type { ModuleTable, PageRow } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/velmora/old-velmora-page': () => import('./old-velmora-page'),
} satisfies ModuleTable;

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'older/**', title: 'Quillfin', module: 'modules:/Pages/velmora/old-velmora-page', onePage: true },
];
