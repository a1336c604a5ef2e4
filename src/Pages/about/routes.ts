/*
 * Declares the `about` route, whose code loads on demand.
 */
import type { PageRow } from '../../shared/page/area';

export const routes: PageRow[] = [
  { path: 'about', title: 'About Quillfin', kind: 'sub', load: () => import('./about-module') },
];
