/*
 * Makes one route for each entry of `olderPages`, all with the same module.
 */
import { type OlderPage, olderPages } from '../../../shared/core/older-pages';
import type { ModuleTable, PageRow } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/velmora/old-velmora-page': () => import('./old-velmora-page'),
} satisfies ModuleTable;

const pages: [string, OlderPage][] = Object.entries(olderPages);

/**
 * Pages with `visitors` use the export whose guard has the access 'any'. For the others, the
 * spread adds no `export`.
 */
export const routes = pages.map(([path, { title, visitors }]): PageRow<keyof typeof modules> => ({
  path,
  title,
  kind: 'sub',
  module: 'modules:/Pages/velmora/old-velmora-page',
  ...(visitors && { export: 'PublicPageModule' }),
  onePage: true,
}));
