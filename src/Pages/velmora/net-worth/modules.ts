/*
 * Maps module keys to functions that import a page, so this table loads neither page until its
 * function is called.
 */
import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/transactions/portfolio-module': () => import('../../transactions/portfolio/portfolio-module'),
  'modules:/Pages/velmora/net-worth/net-worth-page': () => import('./net-worth-page'),
} satisfies ModuleTable;
