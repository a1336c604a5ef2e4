/*
 * Turns each entry of olderPages into a route. They share one page module, imported on demand, and
 * entries with `visitors` get its PublicPageModule instead.
 */
import { type OlderPage, olderPages } from '../../../shared/core/older-pages';
import type { PageRow } from '../../../shared/page/area';

const pages: [string, OlderPage][] = Object.entries(olderPages);
const load = () => import('./old-velmora-page');

export const routes = pages.map(([path, { title, visitors }]): PageRow => ({
  path,
  title,
  kind: 'sub',
  load: visitors ? async () => ({ RoutePageModule: (await load()).PublicPageModule }) : load,
  onePage: true,
}));
