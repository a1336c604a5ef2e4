/*
 * Gives the blocked page and the blank step their addresses and lazy modules.
 */
import type { PageRow } from '../../shared/page/area';

export const routes: PageRow[] = [
  { path: 'ip-blocked', title: 'Blocked', kind: 'sub', load: () => import('./ip-blocked-module') },
  { path: 'blank', title: 'Quillfin', kind: 'step', load: () => import('./blank-module') },
];
