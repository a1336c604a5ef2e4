/*
 * Routes tasks to the same lazily loaded module that modules.ts names.
 */
import type { PageRow } from '../../shared/page/area';

export const routes: PageRow[] = [
  { path: 'tasks', title: 'Your Tasks', kind: 'sub', load: () => import('./tasks-web-module') },
];
