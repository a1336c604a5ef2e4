/*
 * Maps module names to dynamic imports, so that a page's code is requested when its loader is
 * called.
 */
import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/news/news-page': () => import('./news-page'),
  'modules:/Pages/news/news-settings-page': () => import('./news-settings-page'),
  'modules:/Pages/news/news-details-page': () => import('./news-details-page'),
} satisfies ModuleTable;
