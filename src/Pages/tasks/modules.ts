/*
 * Maps a module key to a lazy import of the page.
 */
import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/tasks/tasks-web-module': () => import('./tasks-web-module'),
} satisfies ModuleTable;
